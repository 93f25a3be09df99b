/*
 * Builds the bonus list screens of three kinds of event on one template. Each controller names in
 * Plan the replies it needs and turns them in BuildRoutine into two lists and their notices, which
 * Show puts on the screen. An action read in BuildRoutine has to be named in Plan too, or its
 * reply is not there. The cells that draw the rows are registered elsewhere.
 */
#include "engine/layout/Layouts.h"
#include "events/shell/FamilyScreens.h"
#include "events/state/ActionNames.h"
#include "events/state/FamilyRow.h"
#include "foundations/LanguageManager.h"
#include "rankings/bonuses/BonusRows.h"
#include "rankings/bonuses/SampleAvatarShow.h"
#include "ui/views/List.h"

namespace rosarium::rankings {
namespace {

template <class FamilyScene>
class BonusListScreen : public FamilyScene {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(BonusListScreen, _ground, _first, _second, _firstNotice, _secondNotice, _samples));
    }

  protected:
    // Each action becomes a request for this event's code. The masters and packages of rewards are
    // asked for as well, because the rows show rewards of many kinds.
    ScreenPlan BonusPlan(std::initializer_list<const char*> actions) {
        ScreenPlan plan = this->EventPlan(Family().Key("BONUS_LIST_TITLE"), Back::To(Family().mypageScene));
        for (const char* action : actions) plan.User(action, {{"event_cd", this->EventCode()}});
        return plan.Masters(Reward::Masters()).Packages(Reward::Packages()).Footer();
    }

    // No coroutine itself: lists and notices are set during the call, and only the loading of the
    // samples is left to the routine returned.
    Routine<> Show(BonusLists pages, std::string firstNotice, std::string secondNotice) {
        this->Files().Show(*_ground, "common/bg_pattern.png");
        _first->Show(std::move(pages.first));
        _second->Show(std::move(pages.second));
        _firstNotice->SetText(firstNotice);
        _secondNotice->SetText(secondNotice);
        return _samples->Load(this->Files());
    }

    // For the collect event and the vote event.
    Routine<> ShowItemEvent(auto status, const Replies& replies) {
        // The event's own words go before the general text of its family, and the same notice then
        // stands at both lists.
        std::string help = this->Event().event_wording.ranking_tab_help;
        if (help.empty()) help = Localize(Family().Key("BONUS_LIST_HELP_TEXT"));
        auto early = replies.As<collect::BonusEarlylist>(ActionNames::CollectBonusEarlylist);
        return Show(BonusesOf(this->Event(), status, early), help, help);
    }

  private:
    // Looked up by the family in the event's record, so title, help text and the way back follow
    // the event and not the class.
    const FamilyRow& Family() const { return RowOf(this->Record().family); }

    Ref<Picture> _ground;
    Ref<List> _first, _second;
    Ref<Label> _firstNotice, _secondNotice;
    Ref<SampleAvatarShow> _samples;
};

class CollectEventBonusListController : public BonusListScreen<CollectEventScene> {
    ScreenPlan Plan() override {
        // The user's status comes from the server along with the early list, since ShowItemEvent
        // needs both.
        return BonusPlan({ActionNames::CollectBonusEarlylist, ActionNames::CollectUserStatus});
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        return ShowItemEvent(replies.As<collect::UserStatus>(ActionNames::CollectUserStatus), replies);
    }
};
REGISTER_COMPONENT(CollectEventBonusListController);

class ElectEventBonusListController : public BonusListScreen<ElectEventScene> {
    // Only the early list is requested; the status comes from GetElectEventUserStatus.
    ScreenPlan Plan() override { return BonusPlan({ActionNames::CollectBonusEarlylist}); }

    Routine<> BuildRoutine(const Replies& replies) override {
        return ShowItemEvent(GetElectEventUserStatus(), replies);
    }
};
REGISTER_COMPONENT(ElectEventBonusListController);

class ScenarioEventBonusListController : public BonusListScreen<ScenarioEventScene> {
    ScreenPlan Plan() override {
        return BonusPlan({ActionNames::EventBonusSpecialitem, ActionNames::EventUserStatus});
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // Here the two lists have different notices, and only that of the second can be replaced
        // by the event's wording.
        std::string rankingNotice = Event().Wording("ranking_tab_notice");
        if (rankingNotice.empty()) rankingNotice = Localize("SCENARIO_EVENT_BONUS_RANKING_TAB_TITLE_TEXT");
        return Show(BonusesOf(Event(), replies.As<scenario::UserStatus>(ActionNames::EventUserStatus),
                              replies.As<scenario::BonusSpecialitem>(ActionNames::EventBonusSpecialitem)),
                    Localize("SCENARIO_EVENT_BONUS_LIST_HELP_TEXT"), rankingNotice);
    }
};
REGISTER_COMPONENT(ScenarioEventBonusListController);

}  // namespace
}  // namespace rosarium::rankings
