/*
 * Lists the first-use tutorials by key and opens the tapped one, seen or not. Rows and FirstUse
 * values share their numbering, so a tapped index is cast straight to the enum. One reserved index
 * deletes this device's tutorial flags instead.
 */
#include "devtools/TutorialSampleScene.h"

#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/base/Log.h"
#include "tutorial/TutorialControllerBase.h"
#include "ui/Screen.h"
#include "ui/views/List.h"

namespace rosarium::devtools {

void TutorialSampleScene::ChangeScene() {
    UIManager::Instance().FadeOut([] { AppSceneManager::Instance().LoadScene("TutorialSampleScene", true); });
}

namespace {

class TutorialSampleSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(TutorialSampleSceneController, _list, OnButton, Leave));
    }

  private:
    static constexpr int IndexResetData = 99;

    ScreenPlan Plan() override {
        return ScreenPlan().Header("チュートリアル サンプル", Back::None(), false).Footer();
    }

    void Build(const Replies&) override {
        std::vector<std::string> keys;
        // Starts at 0 and skips nothing, because OnButton takes a row's index for the enum value.
        // A value added after MypageTakeover shows up only when this bound is moved.
        for (int type = 0; type <= int(FirstUse::MypageTakeover); ++type)
            keys.push_back(Tutorial::Of(FirstUse(type)).key);
        _list->Show(std::move(keys));
    }

    Routine<> OnButton(int index) {
        LOG_INFO("OnButton index:{}", index);
        // Tested before the cast below. The list has to stay shorter than 100 rows, or its row 99
        // would reset the flags instead of opening a tutorial.
        if (index == IndexResetData) {
            LOG_INFO("reset save data");
            co_return UserConfig::TutorialFlags.Delete();
        }
        LOG_INFO("OnButton Type:{}", Tutorial::Of(FirstUse(index)).key);
        // Forced, since the server remembers what the player has seen even when this device has forgotten it.
        co_await TutorialControllerBase::ForceOpenModal(FirstUse(index), true, {});
        LOG_INFO("CompleteTutorial");
    }

    void Leave() { OpenScene("DebugScene"); }

    Ref<List> _list;
};
REGISTER_COMPONENT(TutorialSampleSceneController);

}  // namespace
}  // namespace rosarium::devtools
