/*
 * Builds the monthly ranking screen from the lists of this month and the last, and from the
 * player's own standing in both. Plan names what must be loaded, then Build writes the labels,
 * fills the two panels and selects the tab last. Both panels share one tallying flag and one way
 * to a player's profile, which takes the active tab along so that the way back leads to it.
 */
#include "engine/layout/Layouts.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "players/Routes.h"
#include "rankings/players/MonthlyRankingPanelController.h"
#include "records/MonthlyRankingStatus.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/views/Tabs.h"

namespace rosarium::rankings {
namespace {

// As 202401.
int MonthBefore(int month) { return month % 100 == 1 ? month - 100 + 11 : month - 1; }

// A month without a row gives a default record, so the caller needs no check of its own and the
// panel sees an empty master.
MonthlyRankingMst MasterOfMonth(int month) {
    return FirstWith(Masters::All<MonthlyRankingMst>(), &MonthlyRankingMst::reportMonth, month)
        .GetOrElse(MonthlyRankingMst());
}

// The rank is passed as tallied in every case, so the text is either the number or the label for
// being outside the range.
std::string MonthlyRankText(int64_t rank) {
    return GetRankingText("MONTHLY_RANKING_NUMBER_FORMAT", rank, true, rank != MonthlyRankingStatus::OUTSIDE);
}

std::string ThisMonthlyAttention(UpdateAttentionMessage category) {
    using enum UpdateAttentionMessage;
    switch (category) {
        case AM5Update: return Localize("MONTHLY_RANKING_THIS_MONTHLY_ATTENTION_MESSAGE1");
        case Every10Minutes: return Localize("MONTHLY_RANKING_THIS_MONTHLY_ATTENTION_MESSAGE2");
        case BeforeTheEnd: return Localize("MONTHLY_RANKING_THIS_MONTHLY_ATTENTION_MESSAGE3");
        case Aggregation: break;
    }
    // Reached for Aggregation, which has no notice: the panel then gets an empty text along with
    // its tallying flag.
    return {};
}

class MonthlyRankingSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        using Self = MonthlyRankingSceneController;
        d.Has(
            MEMBERS(Self, _tabs, _thisRankingPanelController, _lastRankingPanelController, _shareController));
        d.Has(MEMBERS(Self, _thisRank, _lastRank, _point, _updatedDate));
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(Reward::Packages())
            .Masters<MonthlyRankingMst>(Reward::Masters())
            .User("monthlyranking/list")
            .User("monthlyranking/status")
            .User("user/status")
            .Header("MONTHLY_RANKING_TITLE", Back::To("MyPageScene"))
            .Footer();
    }

    void Build(const Replies& replies) override {
        auto status = replies.As<MonthlyRankingStatus>("monthlyranking/status");
        ShowStatus(status);
        CreateRankingPanel(replies.As<MonthlyRankingList>("monthlyranking/list"), status,
                           replies.Timestamp());
        // The tab is the one in the arguments that the scene was opened with. ToFriendProfileScene
        // puts it there for the way back.
        _tabs->SwitchTab(int(Given<ScreenPlace>().tab));
    }

    void ShowStatus(const MonthlyRankingStatus& status) {
        _thisRank->SetText(MonthlyRankText(status.this_monthly_list.rank));
        _lastRank->SetText(MonthlyRankText(status.last_monthly_list.rank));
        _point->SetText(Localize("MONTHLY_RANKING_POINT_FORMAT", status.this_monthly_list.monthly_point));
        _updatedDate->SetText(
            UnixTime::GetParameterUpdatedDate(status.this_monthly_list.parameter_updated_date));
    }

    void CreateRankingPanel(const MonthlyRankingList& list, const MonthlyRankingStatus& status, int64_t now) {
        DateTime today = UnixTime::FromUnixTime(now);
        // Months are numbers such as 202401. For that one the remainder is 1, so the month before
        // is 202401 - 100 + 11 = 202312.
        int thisMonth = today.year * 100 + today.month, lastMonth = MonthBefore(thisMonth);
        // Judged by the timestamp of the replies, as the month is, so both panels and their
        // notices agree on one moment.
        UpdateAttentionMessage category = GetDateCategory(now, status);
        bool isTallying = category == UpdateAttentionMessage::Aggregation;
        bool wasRanked = status.last_monthly_list.rank != MonthlyRankingStatus::OUTSIDE;
        OpenPlayer open = [this](const std::string& code) { ToFriendProfileScene(code); };

        // No share controller is given, so the running month has nothing to share.
        _thisRankingPanelController->Init({.master = MasterOfMonth(thisMonth),
                                           .month = list.thisMonth,
                                           .attention = ThisMonthlyAttention(category),
                                           .isTallying = isTallying,
                                           .open = open});
        // The notice names the month by its last two digits, 12 for 202312, and is left out during
        // tallying. Sharing is offered only if the player had a rank in that month.
        _lastRankingPanelController->Init(
            {.master = MasterOfMonth(lastMonth),
             .month = list.lastMonth,
             .attention = isTallying
                              ? ""
                              : Localize("MONTHLY_RANKING_LAST_MONTHLY_ATTENTION_MESSAGE", lastMonth % 100),
             .isTallying = isTallying,
             .open = open,
             .share = wasRanked ? _shareController : Ref<SNSSharingCanvasController>()});
    }

    void ToFriendProfileScene(const std::string& code) {
        OpenProfile(code,
                    Back::To("MonthlyRankingScene", ScreenPlace{.tab = _tabs->ActiveTabIndex()}).action);
    }

    Ref<Tabs> _tabs;
    Ref<MonthlyRankingPanelController> _thisRankingPanelController, _lastRankingPanelController;
    Ref<SNSSharingCanvasController> _shareController;
    Ref<Label> _thisRank, _lastRank, _point, _updatedDate;
};
REGISTER_COMPONENT(MonthlyRankingSceneController);

}  // namespace
}  // namespace rosarium::rankings
