#include "ui/shell/TirelaUIManager.h"

#include <algorithm>
#include <utility>

#include "core/AppSceneManager.h"
#include "core/Const.h"
#include "core/TirelaAppManager.h"
#include "core/net/WWWClient.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Stage.h"
#include "foundations/LanguageManager.h"
#include "platform/Platform.h"
#include "ui/shell/ModelessController.h"

namespace rosarium {

REGISTER_COMPONENT(TirelaUIManager);

namespace {

void Do(const std::function<void()>& action) {
    if (action) action();
}

void LoadTitle() { AppSceneManager::Instance().LoadScene("TitleScene", false); }

}  // namespace

ScreenManager::DeviceWidthType ScreenManager::CurrentWidthType() const {
    Vector2 screen = Game::Current().Keep<Stage>().ScreenSize();
    return screen.x / screen.y > StandardAcpectRatio ? DeviceWidthType::Horizontal : DeviceWidthType::Vertical;
}

void TirelaUIManager::Describe(Description& d) {
    using This = TirelaUIManager;
    d.Part("_parentRoot", &This::_parentRoot)
        .Part("_loadingDisplay", &This::_loadingDisplay)
        .Part("_connectingDisplay", &This::_connectingDisplay)
        .Part("_forceNoticeModal", &This::_forceNoticeModal)
        .Part("_modelessController", &This::_modelessController);
}

IUIManager* TirelaUIManager::Create() {
    Game& game = Game::Current();
    return &game.Keep<Layouts>().Find("UIManager")->Make<TirelaUIManager>(game.LastingRoot());
}

// --- header and footer ---

template <class Bar>
void TirelaUIManager::CreateBar(Ref<Bar>& bar, const char* layout) {
    if (!bar) bar = GetGame().Keep<Layouts>().Find(layout)->Make<Bar>(*_parentRoot);
}

template <class Bar>
void TirelaUIManager::DeleteBar(Ref<Bar>& bar) {
    if (bar) bar->GetNode().Destroy();
}

Routine<> TirelaUIManager::CreateHeaderFooter(Action done) {
    CreateBar(_header, "Header");
    CreateBar(_footer, "Footer");
    co_await EndOfFrame();
    Do(done);
}

Routine<> TirelaUIManager::CreateHeader(Action done) {
    bool isNew = !_header;
    CreateBar(_header, "Header");
    if (isNew) co_await EndOfFrame();
    Do(done);
}

Routine<> TirelaUIManager::CreateFooter(Action done) {
    bool isNew = !_footer;
    CreateBar(_footer, "Footer");
    if (isNew) co_await EndOfFrame();
    Do(done);
}

Routine<> TirelaUIManager::DeleteHeaderFooter(Action done) {
    DeleteBar(_header);
    DeleteBar(_footer);
    co_await NextFrame();
    Do(done);
}

Routine<> TirelaUIManager::DeleteHeader(Action done) {
    DeleteBar(_header);
    co_await NextFrame();
    Do(done);
}

Routine<> TirelaUIManager::DeleteFooter(Action done) {
    DeleteBar(_footer);
    co_await NextFrame();
    Do(done);
}

Routine<> TirelaUIManager::ReloadFrameTexture() {
    LOG_INFO("the home frame's pictures are not there yet");
    co_return;
}

// --- curtain, indicator, toasts ---

void TirelaUIManager::FadeOut(Action done, SandTimerOption option) {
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

void TirelaUIManager::ShowConnectingDisplay(bool displayBackground) { _connectingDisplay->Show(displayBackground); }
void TirelaUIManager::CloseConnectingDisplay() { _connectingDisplay->Close(); }

void TirelaUIManager::ShowModeless(const ModelessParam& modelessParam) {
    _modelessController->AddModelessParam(modelessParam);
}

// --- input ---

void TirelaUIManager::InputNG() { GetGame().Keep<Input>().SetOn(false); }
void TirelaUIManager::InputOK() { GetGame().Keep<Input>().SetOn(true); }

void TirelaUIManager::OnBackKey() {
    // While a notice is up, taps work.
    bool inputWorks = GetGame().Keep<Input>().IsOn() || _forceNoticeModal->IsShowing();
    if (!inputWorks || _loadingDisplay->IsShowing() || !_availableBackKey) return;
    const std::string& scene = AppSceneManager::Instance().ActiveScene();
    if (std::ranges::find(Const::DontFinishSceneByBackKey, scene) != std::end(Const::DontFinishSceneByBackKey)) return;
    TirelaAppManager::ShowFinishDialog();
}

// --- notices ---

// Texts, and what the button does on its way to the title.
struct TirelaUIManager::Notice {
    const char* title;
    const char* message;
    const char* button;
    bool curtain = false;
    bool manifest = false;
    bool history = false;
    float delay = 0;
};

void TirelaUIManager::Show(const Notice& notice) {
    ShowNotice(Localize(notice.title), Localize(notice.message), Localize(notice.button), [=, this] { Leave(notice); });
}

void TirelaUIManager::ShowNotice(const std::string& title, const std::string& message, const std::string& button,
                                 Action leave) {
    _forceNoticeModal->SetData(title, message, button, std::move(leave));
    _forceNoticeModal->Show();
}

void TirelaUIManager::Leave(const Notice& notice) {
    InputNG();
    auto go = [notice] {
        if (notice.manifest) Do(Game::Current().Keep<NoticeWays>().forgetManifest);
        if (notice.history) AppSceneManager::Instance().ClearSceneHistory();
        LoadTitle();
    };
    if (notice.curtain) return FadeOut(go, SandTimerOption::Default);
    if (notice.delay == 0) return go();
    Tween(GetNode()).Wait(notice.delay).Call(go).Play();
}

void TirelaUIManager::ShowResourceUpdateNotice() {
    if (AppSceneManager::Instance().ActiveScene() != "DownLoadingScene") {
        return Show({"FORCE_NOTICE_RESOURCE_UPDATE_TITLE", "FORCE_NOTICE_RESOURCE_UPDATE_MESSAGE",
                     "FORCE_NOTICE_RESOURCE_UPDATE_BUTTON", true, true, true});
    }
    auto hold = [](bool waits) {
        if (auto& scene = Game::Current().Keep<NoticeWays>().holdDownloadScene) scene(waits);
    };
    hold(true);
    ShowNotice(Localize("FORCE_NOTICE_RESOURCE_UPDATE_TITLE"),
               Localize("FORCE_NOTICE_DOWNLOAD_SCENE_RESOURCE_UPDATE_MESSAGE"), Localize("OK"), [hold] { hold(false); });
}

void TirelaUIManager::ShowMaintenanceNotice(const std::string& title, const std::string& message) {
    Notice notice{"", "", "", true, false, true};
    ShowNotice(title.empty() ? Localize("FORCE_NOTICE_MAINTENANCE_TITLE") : title,
               Localize("FORCE_NOTICE_MAINTENANCE_MESSAGE") + message, Localize("FORCE_NOTICE_MAINTENANCE_BUTTON"),
               [=, this] { Leave(notice); });
}

void TirelaUIManager::ShowVersionUpdateNotice(const std::string& binaryUrl, const std::string& minimumOsVersion) {
    const NoticeWays& ways = GetGame().Keep<NoticeWays>();
    if (ways.isOpeningContactPage()) return;
    _forceNoticeModal->SetData(
        Localize("FORCE_NOTICE_VERSION_UPDATE_TITLE"),
        Localize("FORCE_NOTICE_VERSION_UPDATE_MESSAGE", minimumOsVersion), Localize("TITLE_CONTACTUS"),
        Localize("FORCE_NOTICE_VERSION_UPDATE_BUTTON"), [=, this, &ways](bool toStore) {
            InputNG();
            if (!toStore) {
                GetGame().Keep<AppStart>().stopVoices();
                return Do(ways.openContactPage);
            }
            FadeOut(
                [=, this] {
                    GetGame().Keep<Platform>().device->OpenInBrowser(binaryUrl);
                    AppSceneManager::Instance().ClearSceneHistory();
                    LoadTitle();
                },
                SandTimerOption::Default);
        });
    _forceNoticeModal->Show();
}

void TirelaUIManager::showUncachedNetworkErrorNotice() {
    Show({"UNCATCHED_NETWORK_ERR_NOTICE_TITLE", "UNCATCHED_NETWORK_ERR_NOTICE_MESSAGE",
          "UNCATCHED_NETWORK_ERR_NOTICE_BUTTON"});
}
void TirelaUIManager::showCollectEventBVIDErrorNotice() {
    Show({"COLLECT_EVENT_BVID_ERR_NOTICE_TITLE", "COLLECT_EVENT_BVID_ERR_NOTICE_MESSAGE",
          "COLLECT_EVENT_BVID_ERR_NOTICE_BUTTON"});
}
void TirelaUIManager::showCollectEventResetMarathonErrorNotice() {
    Show({"COLLECT_EVENT_RESET_MARATHON_ERR_NOTICE_TITLE", "COLLECT_EVENT_RESET_MARATHON_ERR_NOTICE_MESSAGE",
          "COLLECT_EVENT_RESET_MARATHON_ERR_NOTICE_BUTTON"});
}
void TirelaUIManager::showCollectEventElectionTicketNumErrorNotice() {
    Show({"COLLECT_EVENT_ELECTION_TICKET_NUM_ERR_NOTICE_TITLE", "COLLECT_EVENT_ELECTION_TICKET_NUM_ERR_NOTICE_MESSAGE",
          "COLLECT_EVENT_ELECTION_TICKET_NUM_ERR_NOTICE_BUTTON"});
}
void TirelaUIManager::showCollectEventNetworkErrorNotice() {
    Show({"COLLECT_EVENT_NETWORK_ERR_NOTICE_TITLE", "COLLECT_EVENT_NETWORK_ERR_NOTICE_MESSAGE",
          "COLLECT_EVENT_NETWORK_ERR_NOTICE_BUTTON"});
}
void TirelaUIManager::showNetworkRetryLimitNotice() {
    Show({"NETWORK_RETRY_LIMIT_NOTICE_TITLE", "NETWORK_RETRY_LIMIT_NOTICE_MESSAGE", "NETWORK_RETRY_LIMIT_NOTICE_BUTTON",
          false, false, false, 1});
}
void TirelaUIManager::ShowCanNotReadResourceNotice() {
    Show({"CANNOT_READ_RESOURCE_ERROR_TITLE", "CANNOT_READ_RESOURCE_ERROR_MESSAGE", "CANNOT_READ_RESOURCE_ERROR_BUTTON",
          true, true, true});
}
void TirelaUIManager::ShowEventPeriodErrorModal() {
    Show({"EVENT_PERIOD_ERROR_TITLE", "EVENT_PERIOD_ERROR_MESSAGE", "EVENT_PERIOD_ERROR_BUTTON", true, true, true});
}

void TirelaUIManager::showNetworkRetryNotice(WWWClient& client) {
    _wwwClients.push_back(client);
    ShowNotice(Localize("NETWORK_RETRY_NOTICE_TITLE"), Localize("NETWORK_RETRY_NOTICE_MESSAGE"),
               Localize("NETWORK_RETRY_NOTICE_BUTTON"), [this] { Retry(); });
}

// Requests whose screen is gone stay unsent: nobody wants that old purchase any more.
void TirelaUIManager::Retry() {
    for (auto& client : std::exchange(_wwwClients, {})) {
        if (client) client->Request();
    }
}

}  // namespace rosarium
