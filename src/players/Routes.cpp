#include "players/Routes.h"

#include "core/IUIManager.h"
#include "core/store/UserConfig.h"

namespace rosarium {

void OpenProfile(const std::string& friendSearchCode, std::function<void()> back, ProfileKind kind) {
    ProfileParam param{friendSearchCode, std::move(back)};
    if (friendSearchCode != UserConfig::FriendSearchCode.Get())
        return OpenScene(kind == ProfileKind::Main ? FriendProfileRoute : EventFriendProfileRoute, param);

    // From the menu her own profile is recorded in the history; from here it is not.
    UIManager::Instance().FadeOut(
        [param] { AppSceneManager::Instance().LoadScene(MyProfileRoute.name, false, param); });
}

}  // namespace rosarium
