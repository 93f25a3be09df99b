/*
 * Builds the screen that holds the newcomer's board, an event's board and the daily tasks, each in
 * its own tab. The plan names the data to load, and BuildRoutine picks the first fitting entry of
 * each kind and sets up its contents one after another. Only then are the tabs shown, because the
 * choice of the first tab depends on what the boards' statuses said.
 */
#include <algorithm>
#include <array>

#include "assets/packages/Packages.h"
#include "missions/panels/DailymissionContents.h"
#include "missions/panels/PanelmissionContents.h"
#include "records/PresentMst.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/views/Tabs.h"

namespace rosarium::missions {
namespace {

// The newcomer's board, that of an event, and the daily tasks: a tab for each that is there.
class PanelmissionController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(PanelmissionController, _tabview, _pages, _newcommer, _campaign, _daily, _empty));
    }

  private:
    // The values index both the tabs and the array given to ShowTabs, so their orders must match.
    // TabCount also stands for no tab at all.
    enum Tab { NewcomerTab, EventTab, DailyTab, TabCount };

    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTexturePanelmission, PackageTextureItem, PackageTextureAvatar,
                      PackageTextureCard, PackageTextureChara, PackageVoiceCommon)
            .Masters<Panelmission, Dailymission, PresentMst>(
                Reward::Masters({RewardKind::Item, RewardKind::Avatar, RewardKind::Card}))
            .User("user/statusmin")
            .Header("PANELMISSION_SCENE_TITLE", Back::None())
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // The periods are measured by the time of the server's reply, and one value serves all
        // checks.
        const int64_t now = replies.Timestamp();
        const auto& boards = Masters::All<Panelmission>();
        auto newcomer = FirstOption(boards, [](auto& board) { return board.IsForNewcomers(); });
        auto event = FirstOption(boards, [now](auto& board) { return board.IsRunningEvent(now); });
        auto daily =
            FirstOption(Masters::All<Dailymission>(), [now](auto& group) { return group.IsRunning(now); });

        // The newcomer's board lends its code for the pictures in the daily dialogs; without that
        // board the code is empty.
        if (daily) co_await _daily->SetUpContentsDaily(*daily, newcomer ? newcomer->Code : "");
        if (newcomer) co_await SetUpContents(*newcomer, _newcommer, now);
        if (event) co_await SetUpContents(*event, _campaign, now);
        ShowTabs({newcomer.NonEmpty(), event.NonEmpty(), daily.NonEmpty()});
    }

    Routine<> SetUpContents(Panelmission board, Ref<PanelmissionContents> contents, int64_t now) {
        constexpr auto action = "panelmission/get";
        Replies replies = co_await Send(User(action, {{"panelmission_cd", board.Code}}));
        auto status = replies[action].As<PanelmissionStatus>().GetOrElse(PanelmissionStatus());
        _isRookieMissionFinished = status.IsFinished();
        contents->Initialize(board, status, now);
    }

    void ShowTabs(std::array<bool, TabCount> isThere) {
        for (int tab = 0; tab < TabCount; ++tab) _tabview->Tab(tab)->GetNode().SetActive(isThere[tab]);
        int64_t tab = WantedTab(isThere[EventTab]);
        // A wanted tab that is out of range or not there gives way to the first one that is. With
        // only event and daily present, a wish for 0 becomes 1. With none present the search ends
        // at 3, which equals TabCount, and `_empty` is shown. The range is tested first, so that
        // the array is not read past its end.
        if (tab >= TabCount || !isThere[tab]) tab = std::ranges::find(isThere, true) - isThere.begin();
        _pages->SetActive(tab < TabCount);
        _empty->SetActive(tab == TabCount);
        _tabview->SwitchTab(int(tab));
    }

    // A tab named by the caller of the scene goes first, and a negative one counts as no wish. The
    // result may be a tab that is not there; ShowTabs sorts that out.
    int64_t WantedTab(bool hasEventBoard) {
        if (auto place = GivenAny().As<ScreenPlace>(); place && place->tab >= 0) return place->tab;
        if (_isRookieMissionFinished) return DailyTab;
        return hasEventBoard ? EventTab : NewcomerTab;
    }

    bool _isRookieMissionFinished = false;  // of the board that was set up last
    Ref<Tabs> _tabview;
    Ref<Node> _pages;
    Ref<PanelmissionContents> _newcommer;
    Ref<PanelmissionContents> _campaign;
    Ref<DailymissionContents> _daily;
    Ref<Node> _empty;
};
REGISTER_COMPONENT(PanelmissionController);

}  // namespace
}  // namespace rosarium::missions
