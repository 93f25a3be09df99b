/*
 * Lists past plays, for the main lessons and for the event's, with one template for the screen and
 * one cell for both. Plan asks the venue's history action, Build reads the reply under that same
 * name into History records, and the list hands each record to a cell. The cell goes by the
 * record's own IsOfEvent, not by the screen.
 */
#include <vector>

#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"
#include "minigames/Models.h"
#include "minigames/Shells.h"
#include "ui/views/List.h"

namespace rosarium::minigames {
namespace {

// A gain is shown as the amounts before and after it: from 1200 to 1500 reads "1,200", the
// localized word between, then "1,500".
std::string FlowText(const Gain& gain) {
    return Format("{0:#,0}{1}{2:#,0}", gain.Before(), Localize("SCENARIO_EVENT_MINIGAME_HISTORY_FLOW"),
                  gain.after);
}

class MinigameHistoryListViewCell : public ListViewCell<History> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(MinigameHistoryListViewCell, _resultCategoryText, _resultStatusText, _timestampText,
                      _pointName, _pointText, _additionsText, _goldText, _staminaText));
    }

    void UpdateContent(const History& play) override {
        _resultCategoryText->SetText(play.ResultCategory);
        _resultStatusText->SetText(play.ResultStatus);
        _timestampText->SetText(play.DispDateTime());
        _pointName->SetText(Localize((play.IsOfEvent ? EventVenue : MainVenue).pointName));
        _pointText->SetText(FlowText(play.Point));
        _goldText->SetText(FlowText(play.Gold));
        _staminaText->SetText(FlowText(play.Stamina));
        // Set for both kinds of row, so that a cell that showed an event play hides the line again
        // for a main one.
        _additionsText->GetNode().SetActive(play.IsOfEvent);
        _additionsText->SetText(
            Localize("SCENARIO_EVENT_MINIGAME_ADD_FRIEND_PARAMETER", play.FriendAddEventP) + "　" +
            Localize("SCENARIO_EVENT_MINIGAME_ADD_GAIN_PARAMETER", play.GainAddEventP));
    }

    // Must go by the same condition as the additions line above: only rows that show it ask for
    // the greater height.
    float WantedHeight(const History& play) override { return play.IsOfEvent ? heightWithAdditions : 0; }

  private:
    static constexpr float heightWithAdditions = 212;

    Ref<Label> _resultCategoryText, _resultStatusText, _timestampText;
    Ref<Label> _pointName, _pointText, _additionsText, _goldText, _staminaText;
};
REGISTER_COMPONENT(MinigameHistoryListViewCell);

template <const MinigameRules& rules>
class HistoryScreen : public ShellOf<rules> {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(HistoryScreen, _list)); }

  private:
    // Bound at compile time, so each screen has its venue before any reply arrives.
    static constexpr const Venue& venue = rules.venue;

    ScreenPlan Plan() override {
        // The event's history leads back to its lesson scene by name; the main one goes back
        // through the scenes visited.
        ScreenPlan plan = venue.isEvent ? this->FramedPlan("SCENARIO_EVENT_MINIGAME_HISTORY_TITLE",
                                                           Back::To(venue.lessonScene))
                                        : this->FramedPlan("TITLE_MINIGAME_HISTORY", Back::Through());
        return plan.User(venue.historyAction, this->Parameters());
    }

    void Build(const Replies& replies) override {
        // Emptied first, so that building again does not list the plays twice. The order of the
        // reply is kept.
        _historyList.clear();
        for (const Json& row : replies[venue.historyAction]["histories"].Elements())
            _historyList.push_back(History::Of(venue, row));
        _list->Show(_historyList);
    }

    std::vector<History> _historyList;
    Ref<List> _list;
};

// Only the lesson rules get a history screen here, one class for each venue.
class MinigameHistorySceneController : public HistoryScreen<Lesson> {};
class EventMinigameHistorySceneController : public HistoryScreen<EventLesson> {};
REGISTER_COMPONENT(MinigameHistorySceneController);
REGISTER_COMPONENT(EventMinigameHistorySceneController);

}  // namespace
}  // namespace rosarium::minigames
