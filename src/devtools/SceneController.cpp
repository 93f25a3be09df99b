#include <stdexcept>

#include "assets/packages/Packages.h"
#include "core/LocalNotification.h"
#include "core/net/ResponseCacheManager.h"
#include "core/store/UserConfig.h"
#include "devtools/TutorialSampleScene.h"
#include "engine/base/Log.h"
#include "engine/input/Toggle.h"
#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"
#include "ui/Screen.h"

namespace rosarium::devtools {
namespace {

const Setting<int> DebugInfoViewOnKey{"DebugInfoViewOnKey_5c1e7a90d3b64f28a7e04b19c6d2f853"};
constexpr int EnableDebugInfoView = 1;

// The menu of the developers' tools.
class SceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Field("modes", &SceneController::_modes)
            .Has(MEMBERS(SceneController, _infoView, _done, ActivateMode, Open, OpenTutorialSample,
                         ExitDebugMode, RemoveTutorialFlg, SwitchDebugInfoView, ForceLocalPush,
                         ClearMasterCache, BeaconCrashReportTest));
    }

  private:
    ScreenPlan Plan() override { return ScreenPlan().Packages(PackageBGMBuildin, PackageSEBuildin); }
    void Build(const Replies&) override {
        _infoView->SetOn(DebugInfoViewOnKey.Get() == EnableDebugInfoView, false);
    }

    void ActivateMode(std::string modeName) {
        for (const Ref<Node>& mode : _modes) mode->SetActive(mode->Name() == modeName);
    }
    void Open(std::string scene) { OpenScene(scene); }
    void OpenTutorialSample() { TutorialSampleScene::ChangeScene(); }
    void ExitDebugMode() { OpenScene("TitleScene"); }

    void RemoveTutorialFlg() {
        UserConfig::TutorialFlags.Delete();
        _done->SetText("この端末の既読を消しました。");
    }

    void SwitchDebugInfoView(bool isOn) { DebugInfoViewOnKey.Set(isOn ? EnableDebugInfoView : 0); }

    void ForceLocalPush() {
        constexpr int seconds = 1;
        BindLocalNotification::RegisterLocalNotification(
            BindLocalNotification::StaminaMax, seconds, Localize("LOCAL_NOTIFICATION_AT_STAMINA_MAX_TITLE"),
            Localize("LOCAL_NOTIFICATION_AT_STAMINA_MAX_MESSAGE"));
        LOG_INFO("スタミナ全回復時間を{}秒後に設定しました", seconds);
        _done->SetText("通知を登録しました。");
    }

    void ClearMasterCache() {
        ResponseCacheManager::DeleteCacheAll();
        LOG_INFO("Delete Master Data Cache");
        _done->SetText("マスターを消しました。");
    }

    void BeaconCrashReportTest() { throw std::runtime_error("crash test"); }

    std::vector<Ref<Node>> _modes;
    Ref<Toggle> _infoView;
    Ref<Label> _done;  // for the buttons that change nothing in sight
};
REGISTER_COMPONENT(SceneController);

}  // namespace
}  // namespace rosarium::devtools
