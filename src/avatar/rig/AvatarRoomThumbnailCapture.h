#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "avatar/rig/AvatarView.h"

namespace rosarium {

// Pictures of the avatar room: one for each saved outfit, and a temporary one of the room as it is. They lie
// on the device only, and are made again when they are missing.
class AvatarRoomThumbnailCapture : public Component {
  public:
    static void Describe(Description& d);

    // These draw the room out of sight, below the screen's node. False when there is no new file.
    static Routine<bool> Capture(Ref<Node> screen, const AvatarDataManager& room, int outfitId);
    static Routine<bool> CaptureTemp(Ref<Node> screen, const AvatarDataManager& room);
    // Into the temporary file too: larger, and with the game's name on it.
    static Routine<bool> CaptureShare(Ref<Node> screen, const AvatarDataManager& room);

    static std::filesystem::path GetSavePath(int outfitId);
    static std::filesystem::path GetTempSavePath();
    static bool Exists(int outfitId);
    static void TempToUserAvatarThumbnail(int outfitId);
    // None when there is no such picture.
    static SpriteRef LoadTexture(const std::filesystem::path& path);

    // The temporary picture stays too.
    static void DeleteAllBut(const std::vector<int>& outfitIds);
    static void DeleteAll();

  private:
    enum class Purpose { Outfit, Sharing };

    static Routine<bool> Draw(Ref<Node> screen, const AvatarDataManager& room, Purpose purpose,
                              std::filesystem::path path);
    static std::filesystem::path GetSaveDirectory();

    Ref<AvatarView> _room;
    Ref<Node> _roomThumbnailCopyright;
};

}  // namespace rosarium
