/*
 * Sets up the ranking screens of three families of events on one template, which ties each screen
 * to an EventRankingController. Plan names the title, the way back and the server actions to call;
 * Build makes an EventRanking for the event and hands it to the controller through Begin, together
 * with the replies. The EventRankingPlace given to the screen says whether it was reached inside
 * the event and which panel comes first, and so picks the title and, for the rankings by
 * character, the action.
 */
#include "engine/layout/Layouts.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "rankings/OutlastingScreen.h"
#include "rankings/events/EventRankingController.h"
#include "records/CharaMst.h"

namespace rosarium::rankings {
namespace {

using namespace ActionNames;

template <class FamilyScene>
class EventRankingScreen : public OutlastingScreen<FamilyScene> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(EventRankingScreen, _ranking)); }

  protected:
    EventRankingPlace& Place() { return this->template Given<EventRankingPlace>(); }

    // The actions are called with the event's code and nothing else. Footer and masters differ
    // from screen to screen, so the callers add them to the plan returned here.
    ScreenPlan RankingPlan(std::string title, std::initializer_list<const char*> actions) {
        ScreenPlan plan =
            this->HeadedPlan(Place().isInsideEvent, std::move(title), Back::Do([this] { GoBack(); }));
        for (const char* action : actions) plan.User(action, {{"event_cd", this->EventCode()}});
        return plan;
    }

    // For the rankings that have one for each character too.
    std::string VoteTitle() {
        return EventRankingController::Title("ELECT_EVENT_TOTAL_RANKING_TITLE", Place());
    }
    // Only the data of the panel that opens first is requested. The controller gets these replies
    // in Begin, so the action chosen here has to fit the panel type in Place().
    const char* FirstAction(const char* total, const char* routeSelect) {
        return Place().panelType == EventRankingPlace::PanelType::Ranking ? total : routeSelect;
    }

    void Begin(EventRanking ranking, const Replies& replies) {
        _isBegun = true;
        _ranking->Begin(*this, std::move(ranking), Place(), replies);
    }

  private:
    // Until Build has called Begin, the controller has no screen or ranking to go back in, so the
    // way back leads straight to MyPageScene. After that the controller decides.
    void GoBack() {
        if (_isBegun) return _ranking->GoBack();
        OpenScene("MyPageScene");
    }

    Ref<EventRankingController> _ranking;
    bool _isBegun = false;
};

class CollectEventRankingController : public EventRankingScreen<CollectEventScene> {
  public:
    static void Describe(Description& d) {
        // This Describe hides the one of the template, so it has to call it, or _ranking would be
        // left out of the description.
        EventRankingScreen::Describe(d);
        d.Has(MEMBERS(CollectEventRankingController, OnClickHistoryButton));
    }

  private:
    // After the event there is no other way to it.
    void OnClickHistoryButton() { SceneMove::MoveToHistory(EventFamily::Collect); }

    ScreenPlan Plan() override {
        auto title =
            Place().isInsideEvent ? "COLLECT_EVENT_RANKING_TITLE" : "COLLECT_EVENT_END_RANKING_TITLE";
        // Both replies are requested whatever the panel type, as this family has no choice of
        // characters here. Build reads the user's status from the first.
        return RankingPlan(Localize(title, Event().use_action), {CollectUserStatus, CollectRankingList})
            .Footer();
    }

    void Build(const Replies& replies) override {
        Begin(RankingOf(Event(), replies.As<collect::UserStatus>(CollectUserStatus)), replies);
    }
};
REGISTER_COMPONENT(CollectEventRankingController);

class ElectEventRankingController : public EventRankingScreen<ElectEventScene> {
    ScreenPlan Plan() override {
        return RankingPlan(VoteTitle(), {FirstAction(CollectRankingList, CollectUserAllRouteRanking)})
            .FooterAsItWas();
    }

    void Build(const Replies& replies) override {
        // The user's status is not among the planned replies here; it comes from
        // GetElectEventUserStatus(), and the reply adds its timestamp.
        Begin(RankingOf(Event(), GetElectEventUserStatus(), replies.Timestamp()), replies);
    }
};
REGISTER_COMPONENT(ElectEventRankingController);

class ScenarioEventRankingController : public EventRankingScreen<ScenarioEventScene> {
    ScreenPlan Plan() override {
        auto title =
            Place().isInsideEvent ? "SCENARIO_EVENT_RANKING_TITLE" : "SCENARIO_EVENT_END_RANKING_TITLE";
        return RankingPlan(title, {EventUserStatus, EventRankingList}).Footer();
    }

    void Build(const Replies& replies) override {
        auto status = replies.As<scenario::UserStatus>(EventUserStatus);
        Begin(TotalRankingOf(Event(), status, replies.Timestamp()), replies);
    }
};
REGISTER_COMPONENT(ScenarioEventRankingController);

// Works on the same events and the same status reply as ScenarioEventRankingController, but makes
// the ranking with CharaRankingOf and may open on the vote status instead of the ranking list.
class ScenarioEventCharaRankingController : public EventRankingScreen<ScenarioEventScene> {
    ScreenPlan Plan() override {
        return RankingPlan(VoteTitle(),
                           {EventUserStatus, FirstAction(EventRankingList, EventRankingVoteStatus)})
            .Masters<CharaMst>()
            .FooterAsItWas();
    }

    void Build(const Replies& replies) override {
        auto status = replies.As<scenario::UserStatus>(EventUserStatus);
        Begin(CharaRankingOf(Event(), status, replies.Timestamp()), replies);
    }
};
REGISTER_COMPONENT(ScenarioEventCharaRankingController);

}  // namespace
}  // namespace rosarium::rankings
