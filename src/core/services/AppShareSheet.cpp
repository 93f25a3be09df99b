#include "core/services/AppShareSheet.h"

#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "platform/Platform.h"

namespace rosarium {

void AppShareSheet::ShareImage(const std::string& text, const std::filesystem::path& image) {
    ShareImage(text, Localize("SNS_SHARING_URL"), image);
}

void AppShareSheet::ShareImage(const std::string& text, const std::string& url,
                               const std::filesystem::path& image) {
    Game::Current().Keep<Platform>().device->Share(text, url, image);
}

}  // namespace rosarium
