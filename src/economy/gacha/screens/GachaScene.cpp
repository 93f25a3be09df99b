/*
 * Shows the running gachas in two lists, one for events and one for the rest, and opens on the tab
 * and row that the caller asked for. BuildRoutine sorts the gachas into an array by tab, shows
 * both lists and then moves to the wanted place; GoTo and CreateAnnounce read the same array. For
 * a player without medals it also fetches a sale, which is offered once the screen has opened.
 */
#include <algorithm>
#include <array>

#include "assets/packages/Packages.h"
#include "economy/gacha/Routes.h"
#include "economy/gacha/screens/GachaTopCell.h"
#include "economy/gacha/views/GachaStatusController.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "engine/view/Group.h"
#include "purchase/sales/AppealCombinedsaleUtil.h"
#include "records/UserStatus.h"
#include "ui/Screen.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::gacha {
namespace {

// The running gachas: those of events on one tab, the others on the second.
class GachaTopController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(GachaTopController, _status, _tab, _eventGachaListView, _normalGachaListView,
                      _gachaTopAnnounce, CreateAnnounce));
    }

  private:
    // These values index the array of offers and are passed to the tabs as well, so their order
    // has to match both.
    enum Tab { EventTab, NormalTab };

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureGacha)
            .Masters(GachaMasters())
            .User("gacha/list")
            .User("user/statusmin")
            .Header("GACHA_TOP_TITLE", Back::None())
            .Footer()
            .Tutorial(FirstUse::GachaList);
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        UserStatus status = UserStatus::Of(replies);
        _status->SetGachaStatusText(status);
        // Banners are awaited one after the other, so the rows keep the order of the running
        // gachas.
        for (const Gacha& gacha : RunningGachas(replies)) {
            SpriteRef banner =
                co_await PackageTextureGacha.LoadSprite(gacha.Code + "/" + gacha.TopImage + ".png");
            _offered[gacha.EventFlg ? EventTab : NormalTab].push_back(
                {gacha, status, banner, gacha.IsNew(replies.Timestamp())});
        }
        // The lists need their rows before GoTo can move to one of them.
        for (int tab : {EventTab, NormalTab}) ListOf(tab).Show(_offered[tab]);
        // Without a given place no tab counts as chosen, and GoTo picks one itself.
        co_await GoTo(GivenAny().As<ScreenPlace>() ? Given(GachaRoute)
                                                   : ScreenPlace{.tab = NonSelectTabIndex});

        _balances = rosarium::UserStatus(replies);
        // With a medal in hand no sale is asked for; the option stays empty and OpenedRoutine
        // offers nothing.
        if (!status.HasAnyMedal())
            _appeal =
                co_await AppealCombinedsaleUtil::ApiAppealCombinedSaleGet(AppealCombinedsaleUtil::GACHA);
    }

    Routine<> OpenedRoutine() override {
        CreateAnnounce(_tab->ActiveTabIndex());
        // When Show yields true this scene is opened anew, which fetches the gachas and the
        // balances again.
        if (_appeal && co_await AppealCombinedsaleUtil::Show(*_appeal, _balances)) OpenScene(GachaRoute.name);
    }

    Routine<> GoTo(ScreenPlace place) {
        // Events come first unless there are none.
        int opened = _offered[EventTab].empty() ? NormalTab : EventTab;
        for (int tab : {EventTab, NormalTab}) {
            auto named = std::ranges::find(_offered[tab], place.code,
                                           [](auto& offered) { return offered.gacha.Code; });
            if (place.code.empty() || named == _offered[tab].end()) continue;
            // The tab of the named gacha counts only if the caller chose none. A code found among
            // the normal ones opens the second tab; with the event tab asked for, the normal list
            // still moves to its row, but the event tab is shown in the end.
            if (place.tab == NonSelectTabIndex) opened = tab;
            _tab->SwitchTab(tab);
            co_await EndOfFrame();  // a list knows its rows once it has been seen
            ListOf(tab).GoTo(int(named - _offered[tab].begin()));
        }
        // Also undoes the switches made above just to reach a row. A tab value that is neither of
        // the two falls back to the one worked out here.
        _tab->SwitchTab(place.tab == EventTab || place.tab == NormalTab ? int(place.tab) : opened);
    }

    // One gacha fills the list, so she is told that there are more.
    void CreateAnnounce(int tab) {
        constexpr float DISP_SEC = 3, FADE_SEC = 0.3f;
        // An earlier announcement may still be running, and its fade and its hiding would hit the
        // new one.
        _announcing.Stop();
        _gachaTopAnnounce->SetActive(_offered[tab].size() > 1);
        // The last fade may have left it transparent.
        _gachaTopAnnounce->Get<Group>()->SetAlpha(1);
        auto hide = [this] { _gachaTopAnnounce->SetActive(false); };
        // Gone after 3.3 seconds: three in full view, then the fade.
        _announcing = Tween(*_gachaTopAnnounce).Wait(DISP_SEC).Fade(0, FADE_SEC).Call(hide).Play();
    }

    List& ListOf(int tab) const { return tab == EventTab ? *_eventGachaListView : *_normalGachaListView; }

    std::array<std::vector<OfferedGacha>, 2> _offered;  // by tab
    Option<AppealCombinedsaleGet> _appeal;
    rosarium::UserStatus _balances;  // what the appeal's set is paid from
    Tween::Handle _announcing;
    Ref<GachaStatusController> _status;
    Ref<Tabs> _tab;
    Ref<List> _eventGachaListView;
    Ref<List> _normalGachaListView;
    Ref<Node> _gachaTopAnnounce;
};
REGISTER_COMPONENT(GachaTopController);

}  // namespace
}  // namespace rosarium::gacha
