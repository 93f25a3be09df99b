/*
 * Makes and removes the header and footer, moves the curtain and puts up the notices that
 * interrupt the player. Curtain, connecting display and toasts are handed on to their own
 * controls. The notices share one modal, and _notice remembers the kind shown last, which decides
 * whether a staying notice may replace it and whether the exit question can be taken back. Notices
 * that lead away pass through Show and Leave to the title scene. Those that stay end in GoOn,
 * which lets the waiting requests and the download continue.
 */
#include "ui/shell/TirelaUIManager.h"

#include <algorithm>
#include <utility>

#include "assets/packages/ResourceDataManager.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/AppSceneManager.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/TirelaAppManager.h"
#include "core/net/WWWClient.h"
#include "engine/input/Input.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Stage.h"
#include "foundations/LanguageManager.h"
#include "platform/Platform.h"
#include "ui/services/BasicWebview.h"
#include "ui/shell/ModelessController.h"

namespace rosarium {

REGISTER_COMPONENT(TirelaUIManager);

namespace {

// Callers may pass an empty action, and calling an empty std::function would throw.
void Do(const std::function<void()>& action) {
    if (action) action();
}

void LoadTitle() { AppSceneManager::Instance().LoadScene("TitleScene", false); }

// Does nothing unless a hold has been set in NoticeWays.
void HoldDownloadScene(bool waits) {
    if (auto& hold = Game::Current().Keep<NoticeWays>().holdDownloadScene) hold(waits);
}

}  // namespace

ScreenManager::DeviceWidthType ScreenManager::CurrentWidthType() const {
    Vector2 screen = Game::Current().Keep<Stage>().ScreenSize();
    // 768 x 1024 gives 0.75, above the standard 0.562, and is Horizontal. 1170 x 2532 gives 0.46
    // and is Vertical, as is a screen of exactly the standard ratio.
    return screen.x / screen.y > StandardAcpectRatio ? DeviceWidthType::Horizontal
                                                     : DeviceWidthType::Vertical;
}

void TirelaUIManager::Describe(Description& d) {
    d.Has(MEMBERS(TirelaUIManager, _parentRoot, _loadingDisplay, _connectingDisplay, _forceNoticeModal,
                  _modelessController));
}

IUIManager* TirelaUIManager::Create() {
    Game& game = Game::Current();
    TirelaUIManager& manager = game.Keep<Layouts>().Make<TirelaUIManager>("UIManager", game.LastingRoot());
    // A window has no dialogs of its own, as a phone does.
    game.Keep<Platform>().native->Provide("Activity", "beforeAppFinishDialog",
                                          [&manager](const NativeArguments& texts) {
                                              manager.AskToFinish(texts);
                                              return NativeValue();
                                          });
    return &manager;
}

// --- header and footer ---

// Gives what is still to be waited for.
template <class Bar>
RoutineHandle TirelaUIManager::MakeBar(Ref<Bar>& bar, const char* layout) {
    // A bar that is there already is neither made nor loaded again, and the empty handle leaves
    // nothing to wait for.
    if (bar) return {};
    bar = GetGame().Keep<Layouts>().Make<Bar>(layout, *_parentRoot);
    return bar->LoadFrameTexture();
}

Routine<> TirelaUIManager::CreateHeaderFooter(Action done) {
    // Both bars start loading before either is waited for, so the two loads overlap.
    RoutineHandle header = MakeBar(_header, "Header"), footer = MakeBar(_footer, "Footer");
    co_await EndOfFrame();
    co_await header;
    co_await footer;
    Do(done);
}

Routine<> TirelaUIManager::CreateHeader(Action done) {
    // With a header in place, done runs at once and no frame is waited for.
    if (!_header) {
        co_await MakeBar(_header, "Header");
        co_await EndOfFrame();
    }
    Do(done);
}

Routine<> TirelaUIManager::CreateFooter(Action done) {
    if (!_footer) {
        co_await MakeBar(_footer, "Footer");
        co_await EndOfFrame();
    }
    Do(done);
}

Routine<> TirelaUIManager::DeleteHeaderFooter(Action done) {
    // The header is removed without a callback, so done runs once, after both bars have gone.
    co_await DeleteHeader({});
    co_await DeleteFooter(std::move(done));
}

Routine<> TirelaUIManager::DeleteHeader(Action done) {
    if (_header) {
        _header->GetNode().Destroy();
        // After a removal done comes a frame later; without a header it comes at once.
        co_await NextFrame();
    }
    Do(done);
}

Routine<> TirelaUIManager::DeleteFooter(Action done) {
    if (_footer) {
        _footer->GetNode().Destroy();
        co_await NextFrame();
    }
    Do(done);
}

Routine<> TirelaUIManager::ReloadFrameTexture() {
    // One after the other here, unlike in CreateHeaderFooter, and a missing bar is passed over.
    if (_footer) co_await _footer->LoadFrameTexture();
    if (_header) co_await _header->LoadFrameTexture();
}

// --- curtain, indicator, toasts ---

void TirelaUIManager::FadeOut(Action done, SandTimerOption option) {
    // Every option but Disable lets the curtain show that something loads. The last argument tells
    // whether it closes without a fade.
    _loadingDisplay->Show(std::move(done), option != SandTimerOption::Disable, false);
}
void TirelaUIManager::FadeIn(Action done) { _loadingDisplay->Close(std::move(done), false); }
void TirelaUIManager::ShowLoadingDisplay(Action done, SandTimerOption option) {
    _loadingDisplay->Show(std::move(done), option != SandTimerOption::Disable, true);
}
void TirelaUIManager::CloseLoadingDisplay(Action done) { _loadingDisplay->Close(std::move(done), true); }
void TirelaUIManager::SetLoadiingDisplayTipsMst(const LoadingTipsMst& tips) {
    _loadingDisplay->SetLoadingTipsMst(tips);
}

void TirelaUIManager::ShowConnectingDisplay(bool displayBackground) {
    _connectingDisplay->Show(displayBackground);
}
void TirelaUIManager::CloseConnectingDisplay() { _connectingDisplay->Close(); }

void TirelaUIManager::ShowModeless(const ModelessParam& modelessParam) {
    _modelessController->AddModelessParam(modelessParam);
}

// --- input ---

void TirelaUIManager::InputNG() { GetGame().Keep<Input>().SetOn(false); }
void TirelaUIManager::InputOK() { GetGame().Keep<Input>().SetOn(true); }

void TirelaUIManager::OnBackKey() {
    // While a notice is up, taps work there.
    bool inputWorks = GetGame().Keep<Input>().IsReached(_forceNoticeModal->GetNode());
    // The key is ignored while input does not reach the notice's node, while the curtain moves and
    // while a screen has made the key unavailable.
    if (!inputWorks || _loadingDisplay->IsShowing() || !_availableBackKey) return;
    const std::string& scene = AppSceneManager::Instance().ActiveScene();
    // In the scenes of this list the key must not lead to the exit question.
    if (std::ranges::find(Const::DontFinishSceneByBackKey, scene) !=
        std::end(Const::DontFinishSceneByBackKey))
        return;
    TirelaAppManager::ShowFinishDialog();
}

// The key that asked also takes the question back. Notices have to be answered first.
void TirelaUIManager::AskToFinish(const NativeArguments& texts) {
    auto answer = [this](bool isYes) {
        GetGame().Keep<Platform>().native->Send("AppManager", "permissionRequestResultsCallBack",
                                                isYes ? "AppFinish" : "AppStay");
    };
    // With any notice up the answer is to stay. Only an exit question is closed by this; other
    // notices remain.
    if (_forceNoticeModal->IsUp()) {
        if (_notice == NoticeKind::Question) _forceNoticeModal->Close();
        return answer(false);
    }
    _notice = NoticeKind::Question;
    // Throws if a text is missing or is no string, so the caller has to send four.
    auto text = [&](size_t place) { return std::get<std::string>(texts.at(place)); };
    // The modal takes the left label before the right one, and the right button answers true. So
    // text 2 is the label for yes and text 3 the one for no.
    _forceNoticeModal->SetData(text(0), text(1), text(3), text(2), answer);
    _forceNoticeModal->Show();
}

// --- notices ---

// Its texts, KEY_TITLE, KEY_MESSAGE and KEY_BUTTON, and what the button does on its way to the title.
struct TirelaUIManager::Notice {
    // Must stay the first member: title and message are built from it, and members are initialized
    // in the order of their declaration.
    std::string key;
    bool curtain = false;
    bool manifest = false;
    bool history = false;
    float delay = 0;
    std::string title = Localize(key + "_TITLE");
    std::string message = Localize(key + "_MESSAGE");
};

void TirelaUIManager::Show(const Notice& notice) {
    _notice = NoticeKind::LeadsAway;
    // The lambda holds a copy of the notice, as the one passed in is often a temporary that is
    // gone before the button is pressed.
    _forceNoticeModal->SetData(notice.title, notice.message, Localize(notice.key + "_BUTTON"),
                               [this, notice] { Leave(notice); });
    _forceNoticeModal->Show();
}

void TirelaUIManager::Leave(const Notice& notice) {
    // Input goes off first, so that no further tap comes in during the fade or the delay.
    InputNG();
    // Manifest and history are cleared before the title is loaded. With a curtain, all of this
    // happens as the callback of the fade.
    auto go = [notice] {
        if (notice.manifest) CoreManager::Instance().ResourceDataManager().ClearManifestData();
        if (notice.history) AppSceneManager::Instance().ClearSceneHistory();
        LoadTitle();
    };
    if (notice.curtain) return FadeOut(go, SandTimerOption::Default);
    if (notice.delay == 0) return go();
    // Only a notice without a curtain gets here, so a delay has no effect together with one.
    Tween(GetNode()).Wait(notice.delay).Call(go).Play();
}

// After it the player is where he was. One that leads away stays: the screen behind it may never get its
// answers.
void TirelaUIManager::ShowStaying(const std::string& title, const std::string& message,
                                  const std::string& button) {
    // What the caller has queued or held before this stays so until a later GoOn.
    if (_forceNoticeModal->IsUp() && _notice == NoticeKind::LeadsAway) return;
    _notice = NoticeKind::Stays;
    _forceNoticeModal->SetData(title, message, button, [this] { GoOn(); });
    _forceNoticeModal->Show();
}

// One of these notices may have taken the place of another, so all that waits for the player goes on.
// Requests whose screen is gone stay unsent: nobody wants that old purchase any more.
void TirelaUIManager::GoOn() {
    HoldDownloadScene(false);
    // The list is emptied before the first request goes out. A client that comes back during the
    // loop lands in the new list and waits for the next notice.
    for (auto& client : std::exchange(_wwwClients, {})) {
        if (client) client->Request();
    }
}

void TirelaUIManager::showNetworkRetryNotice(WWWClient& client) {
    // Queued before the notice is shown, so several failed requests share one notice and a single
    // press sends them all again.
    _wwwClients.push_back(client);
    ShowStaying(Localize("NETWORK_RETRY_NOTICE_TITLE"), Localize("NETWORK_RETRY_NOTICE_MESSAGE"),
                Localize("NETWORK_RETRY_NOTICE_BUTTON"));
}

void TirelaUIManager::ShowResourceUpdateNotice() {
    // Elsewhere the player is led to the title with the manifest cleared. In the download scene he
    // stays, and the download is held until GoOn releases it.
    if (AppSceneManager::Instance().ActiveScene() != "DownLoadingScene") {
        return Show(
            {.key = "FORCE_NOTICE_RESOURCE_UPDATE", .curtain = true, .manifest = true, .history = true});
    }
    HoldDownloadScene(true);
    ShowStaying(Localize("FORCE_NOTICE_RESOURCE_UPDATE_TITLE"),
                Localize("FORCE_NOTICE_DOWNLOAD_SCENE_RESOURCE_UPDATE_MESSAGE"), Localize("OK"));
}

void TirelaUIManager::ShowMaintenanceNotice(const std::string& title, const std::string& message) {
    Notice notice{.key = "FORCE_NOTICE_MAINTENANCE", .curtain = true, .history = true};
    if (!title.empty()) notice.title = title;
    // The given message is added to the localized one, whereas a given title replaces the
    // localized title.
    notice.message += message;
    Show(notice);
}

void TirelaUIManager::ShowVersionUpdateNotice(const std::string& binaryUrl,
                                              const std::string& minimumOsVersion) {
    // The way to the inquiry form asks the server, which says so once more.
    if (BasicWebview::IsProseccingChangeSceneToContactUS()) return;
    // Holds its own copy of the address, since it runs only after the button is pressed and the
    // curtain has closed.
    auto toStore = [binaryUrl] {
        Game::Current().Keep<Platform>().device->OpenInBrowser(binaryUrl);
        AppSceneManager::Instance().ClearSceneHistory();
        LoadTitle();
    };
    auto toInquiry = [] {
        SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
        // Removed before the voice is stopped, so that stopping cannot call it.
        sound.CompletionDelegate = nullptr;
        sound.Stop(SoundChannelKind::Voice);
        BasicWebview::ChangeSceneToContactUS(LoadTitle);
    };
    _notice = NoticeKind::LeadsAway;
    _forceNoticeModal->SetData(Localize("FORCE_NOTICE_VERSION_UPDATE_TITLE"),
                               Localize("FORCE_NOTICE_VERSION_UPDATE_MESSAGE", minimumOsVersion),
                               Localize("TITLE_CONTACTUS"), Localize("FORCE_NOTICE_VERSION_UPDATE_BUTTON"),
                               [=, this](bool isRight) {
                                   InputNG();
                                   // The right button goes to the store behind the curtain. The
                                   // left one opens the inquiry without a fade and hands on
                                   // LoadTitle.
                                   isRight ? FadeOut(toStore, SandTimerOption::Default) : toInquiry();
                               });
    _forceNoticeModal->Show();
}

void TirelaUIManager::ShowCanNotReadResourceNotice() {
    Show({.key = "CANNOT_READ_RESOURCE_ERROR", .curtain = true, .manifest = true, .history = true});
}
void TirelaUIManager::ShowEventPeriodErrorModal() {
    Show({.key = "EVENT_PERIOD_ERROR", .curtain = true, .manifest = true, .history = true});
}
void TirelaUIManager::showNetworkRetryLimitNotice() {
    // No curtain here: the title is loaded one second after the button is pressed.
    Show({.key = "NETWORK_RETRY_LIMIT_NOTICE", .delay = 1});
}
// Neither curtain nor delay: the button loads the title at once, and manifest and scene history
// are kept. The notices below do the same.
void TirelaUIManager::showUncachedNetworkErrorNotice() { Show({.key = "UNCATCHED_NETWORK_ERR_NOTICE"}); }
void TirelaUIManager::showCollectEventBVIDErrorNotice() { Show({.key = "COLLECT_EVENT_BVID_ERR_NOTICE"}); }
void TirelaUIManager::showCollectEventResetMarathonErrorNotice() {
    Show({.key = "COLLECT_EVENT_RESET_MARATHON_ERR_NOTICE"});
}
void TirelaUIManager::showCollectEventElectionTicketNumErrorNotice() {
    Show({.key = "COLLECT_EVENT_ELECTION_TICKET_NUM_ERR_NOTICE"});
}
void TirelaUIManager::showCollectEventNetworkErrorNotice() {
    Show({.key = "COLLECT_EVENT_NETWORK_ERR_NOTICE"});
}

}  // namespace rosarium
