#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "engine/input/TextField.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "events/state/EventManager.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "platform/Platform.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"
#include "ui/actions/ActionRunner.h"
#include "ui/views/List.h"

// The small tools of the debug scene.
namespace rosarium::devtools {
namespace {

// Plays as somebody else until the program ends; the device keeps its own identity.
class AccountModeController : public Component {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(AccountModeController, _uuidField, ChangeUuid)); }

  private:
    void Enabled() override { _uuidField->SetText(WWWClientConf::Instance().uuid); }

    void ChangeUuid() {
        WWWClientConf::Instance().SetUuid(_uuidField->Text());
        UserConfig::ClearByInitUser();
    }

    Ref<TextField> _uuidField;
};
REGISTER_COMPONENT(AccountModeController);

class EventModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventModeController, ChangeToEventTopScene, ChangeToEventMyPage, ClearGuideStatus));
    }

  private:
    Routine<> ChangeToEventTopScene() { return OpenOfRunningEvent("EventScenarioEventTopScene"); }
    Routine<> ChangeToEventMyPage() { return OpenOfRunningEvent("EventScenarioEventMypageScene"); }
    void ClearGuideStatus() { UserConfig::ScenarioEventGuideStatus.Delete(); }

    Routine<> OpenOfRunningEvent(std::string scene) {
        InputPause pause;
        if (!co_await EventManager::SetUp(EventFamily::Scenario)) co_return;
        auto event = ScenarioEventManager::DuringTheEvent(UnixTime::Now());
        if (!event) co_return LOG_WARNING("no scenario event is running");
        EventManager::SwitchEvent(EventFamily::Scenario, event->Code());
        CoreManager::Instance().Sound().Stop(SoundChannelKind::Bgm);
        OpenScene(scene);
    }
};
REGISTER_COMPONENT(EventModeController);

// The settings hold secrets, so they are neither shown nor logged.
class PrefsListModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(PrefsListModeController, _dataList, _copyButton, OnClickCopyButton));
    }

  private:
    static constexpr auto PrefsData = "<color=#ff00ffff>Need Development Build.</color>";

    void Enabled() override { _copyButton->SetInteractable(true); }
    void Start() override { _dataList->SetText(PrefsData); }

    void OnClickCopyButton() {
        GetGame().Keep<Platform>().device->SetClipboard(PrefsData);
        _copyButton->SetInteractable(false);
        LOG_INFO("{}", PrefsData);
    }

    Ref<Label> _dataList;
    Ref<Button> _copyButton;
};
REGISTER_COMPONENT(PrefsListModeController);

// The pages that tell of our other games.
class RoundPlayPageListModeController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(RoundPlayPageListModeController, _pages, OnClickCellButton));
    }

  private:
    struct ListItemData {
        const char* contentName;
        const char* contentCode;
    };
    static constexpr ListItemData listItemData[] = {{"月夜の手紙", "moonlight_letters"}};
    static constexpr int backToTitle = 3;

    void Start() override {
        std::vector<std::string> names;
        for (const ListItemData& page : listItemData) names.push_back(page.contentName);
        _pages->Show(std::move(names));
    }

    void OnClickCellButton(int index) {
        JsonValue page{{"code", listItemData[index].contentCode},
                       {"title", Localize("ROUND_WEBVIEW_TITLE")},
                       {"back_id", backToTitle}};
        ActionRunner::Run(ActionRunner::Parameter("round", page), *this);
    }

    Ref<List> _pages;
};
REGISTER_COMPONENT(RoundPlayPageListModeController);

}  // namespace
}  // namespace rosarium::devtools
