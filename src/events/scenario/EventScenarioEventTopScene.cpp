/*
 * Builds the entry screen of the scenario event and leads on from it. BuildRoutine sends a player
 * who has already entered straight to the mypage. For anyone else it fills the pictures, the band
 * and the banners, and the guide is shown once the screen has opened. The entry button sends the
 * entry request and, when that succeeds, opens the choice of partner.
 */
#include "assets/packages/Picture.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "events/scenario/Routes.h"
#include "events/shell/EventBand.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ScenarioRules.h"
#include "events/state/SceneMove.h"

namespace rosarium::scenario {
namespace {

// The invitation to the event. Who has accepted it never sees it again.
class ScenarioEventTopController : public ScenarioEventScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ScenarioEventTopController, _pattern, _background, _entryButton, _band, _banners,
                      OnClickEntryButton, OnClickShopButton, OnClickMenuButton));
    }

  private:
    ScreenPlan Plan() override { return EventPlan().Footer(); }

    Routine<> BuildRoutine(const Replies&) override {
        // Stands before the pictures are shown, so nothing is filled in for a screen that is left
        // at once.
        if (IsEntried()) co_return OpenScene(MypageRoute);

        Files().Show(*_pattern, "common/bg_pattern.png");
        Files().Show(*_background, "scenes/top/bg.png");
        Files().Show(*_entryButton, "scenes/top/entry_btn.png");
        _band->Show(Event(), Style());
        co_await InitBanners(_banners);
    }

    Routine<> OpenedRoutine() override { co_await ShowGuide(GuideKind::Top); }

    Routine<> OnClickEntryButton() {
        // Secret ends seen in an earlier event would otherwise count as announced in this one.
        // This runs before the request, so the marks are gone even if the entry fails.
        UserConfig::DeleteScenarioEventSecretEndIsOpen();  // their keys name no event
        UIManager::Instance().InputNG();
        if (co_await EntryRequest(EventCode())) OpenScene(ChangePartnerScene);
    }

    void OnClickShopButton() { SceneMove::MoveToCombinedsaleScene(Event()); }
    void OnClickMenuButton() { ShowMenuModal(); }

    Ref<Picture> _pattern, _background, _entryButton;
    Ref<EventBand> _band;
    Ref<BannerRow> _banners;
};
REGISTER_COMPONENT(ScenarioEventTopController);

}  // namespace
}  // namespace rosarium::scenario
