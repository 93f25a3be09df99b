/*
 * Opens one chosen scene directly. It requests the game start, then fetches status, used tutorials
 * and loading tips in a single call, puts them into UserConfig and the UI manager, and opens the
 * scene last, when all of that is in place. If either request fails, the routine ends there and no
 * scene is opened.
 */
#include "entry/DirectStart.h"

#include <fmt/ranges.h>

#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "core/services/GameStartRequest.h"
#include "core/store/UserConfig.h"
#include "ui/OpenScene.h"
#include "ui/shell/LoadingDisplayControl.h"

namespace rosarium {

// Leaves on the device what the title and her earlier visits would have.
Routine<> DirectStart::Run() const {
    Replies started = co_await GameStartRequest::Request();
    if (!started) co_return;  // a notice leads on
    Replies replies =
        co_await Call(User("user/statusmin").And("tutorial/getfirstuse"), Master("loadingtips/mst"));
    if (!replies) co_return;
    Json status = replies["user/statusmin"];
    UserConfig::FriendSearchCode.Set(status.GetAsString("friend_search_code"));
    UserConfig::PlayerName.Set(status.GetAsString("nickname"));
    auto tutorials = replies.List<std::string>("tutorial/getfirstuse", "key_name_list");
    // Joined by commas without spaces: the names "a" and "b" are kept as "a,b".
    UserConfig::TutorialFlags.Set(fmt::format("{}", fmt::join(tutorials, ",")));
    UIManager::Instance().SetLoadiingDisplayTipsMst(
        LoadingTipsMst(replies.List<LoadingTipsMst::Tips>("loadingtips/mst"), replies.Timestamp()));
    AppSceneManager::Instance().SetSceneHistory("MyPageScene");
    OpenScene(scene, argument);
}

}  // namespace rosarium
