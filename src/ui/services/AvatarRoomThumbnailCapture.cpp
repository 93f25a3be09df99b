/*
 * Deletes the "outfit" folder in the persistent folder, with all it holds.
 */
#include "ui/services/AvatarRoomThumbnailCapture.h"

#include <filesystem>

#include "engine/scene/Game.h"
#include "platform/Folders.h"

namespace rosarium {

void AvatarRoomThumbnailCapture::DeleteAll() {
    // Takes a filesystem error in place of an exception. A missing folder is no error.
    std::error_code gone;
    std::filesystem::remove_all(Game::Current().Keep<Folders>().persistent / "outfit", gone);
}

}  // namespace rosarium
