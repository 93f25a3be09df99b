/*
 * Opens web pages, in the game's own screen or in the device's browser. The two inquiry pages
 * first ask the server for the player's name there, put it into the address and then go through
 * ChangeScene like other pages. Their routine and the notice about a failed browser run at the
 * game's lasting root, not in a component of the caller.
 */
#include "ui/services/BasicWebview.h"

#include "core/AppSceneManager.h"
#include "core/Const.h"
#include "core/IUIManager.h"
#include "engine/scene/Game.h"
#include "foundations/LanguageManager.h"
#include "foundations/Url.h"
#include "platform/Platform.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {
namespace {

// One handle for both inquiry pages, so the check for a running one answers for either.
struct Inquiry {
    RoutineHandle opening;
};

// The form knows the player by a name of its own.
Routine<> OpenForPlayer(std::string title, std::string address, std::function<void()> onPressBackButton) {
    Replies status = co_await Send(User("user/status"));
    // Without a name in the reply, the form gets the one for unidentified players.
    std::string identity =
        status["user/status"].GetAsString("contactus_identity", Const::ContactusUnidentifiedUserId);
    // The name is escaped because it becomes part of the address. The false at the end is
    // saveHistory.
    BasicWebview::ChangeScene({.url = Format(address, Url::EscapePath(identity)),
                               .title = Localize(title),
                               .onPressBackButton = std::move(onPressBackButton),
                               .from = QVWebViewObject::From::Elsewhere},
                              false);
}

void StartOpening(Routine<> opening) {
    Game& game = Game::Current();
    game.Keep<Inquiry>().opening = game.AllRoutines().Start(game.LastingRoot(), std::move(opening));
}

Routine<> TellThatNoneOpens() {
    co_await Ask<MessageDialog>({.title = "BROWSER_FAILED_TITLE", .message = "BROWSER_FAILED"});
}

const Const::Services& Services() { return Game::Current().Keep<Const::Services>(); }

}  // namespace

void BasicWebview::ChangeScene(BasicWebviewParam param, bool saveHistory) {
    // The parameters are moved into the argument that the callback holds, as `param` itself may be
    // gone when the callback runs.
    UIManager::Instance().FadeOut([param = SceneArgument(std::move(param)), saveHistory] {
        AppSceneManager::Instance().LoadScene("BasicWebviewScene", saveHistory, param);
    });
}

void BasicWebview::ChangeSceneToContactUS(std::function<void()> onPressBackButton) {
    StartOpening(
        OpenForPlayer("HELP_MENU_TITLE_CONTACTUS", Services().ContactusURL, std::move(onPressBackButton)));
}

void BasicWebview::ChangeSceneToSuggestion(std::function<void()> onPressBackButton) {
    StartOpening(
        OpenForPlayer("HELP_MENU_TITLE_SUGGESTION", Services().SuggestionURL, std::move(onPressBackButton)));
}

bool BasicWebview::IsProseccingChangeSceneToContactUS() {
    // Turns false once the routine has called ChangeScene, which does not mean that the page has
    // loaded.
    return Game::Current().Keep<Inquiry>().opening.IsRunning();
}

void BasicWebview::OpenInBrowser(const std::string& url) {
    Game& game = Game::Current();
    // Only a false from the device leads to the notice. It is started and not waited for, so this
    // returns at once.
    if (game.Keep<Platform>().device->OpenInBrowser(url)) return;
    (void)game.AllRoutines().Start(game.LastingRoot(), TellThatNoneOpens());
}

}  // namespace rosarium
