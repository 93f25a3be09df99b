/*
 * Turns one chapter of a scenario event into a row of the chapter list, and draws that row. The
 * chapter's state is settled first, from her status and ticket number; the mission marks and the
 * progression are then read off that state, so the order of these steps matters. The cell copies
 * the finished row onto its nodes and decides little itself. A tap goes back through the row's
 * onRead, which the owner of the list has to fill in.
 */
#include "events/scenario/story/ScenarioEventStoryChapterListViewModel.h"

#include <algorithm>
#include <limits>

#include "engine/input/Button.h"
#include "events/state/ScenarioRules.h"
#include "foundations/LanguageManager.h"
#include "foundations/ParseNumber.h"
#include "story/catalogue/views/ProgressionGauge.h"
#include "ui/views/List.h"

namespace rosarium::scenario {
namespace {

class ScenarioEventStoryChapterListViewCell : public ListViewCell<ScenarioEventStoryChapterListViewModel> {
  public:
    static void Describe(Description& d) {
        using Self = ScenarioEventStoryChapterListViewCell;
        d.Field("missionInDicators", &Self::_missionInDicators)
            .Has(MEMBERS(Self, _plate, _number, _endName, _gauge, _prompt, _cover, _secret, _secretText))
            .Has(MEMBERS(Self, _loveMission, _loveMissionClear, _loveMissionOccur, Read));
    }

    // Sets the nodes in both directions, on and off, so a cell that is filled again keeps nothing
    // of its former row.
    void UpdateContent(const ScenarioEventStoryChapterListViewModel& row) override {
        _number->SetText(Localize("SCENARIO_EVENT_STORY_CHAPTER_NUMBER_FORMAT", row.number));
        _plate->SetEnabled(row.state.isCurrent);
        _prompt->SetActive(row.state.isCurrent);
        _cover->SetActive(row.state.IsCovered());
        const bool isSecret = !row.secretDescription.empty();
        _endName->SetText(isSecret ? "" : row.endName);
        _secret->SetActive(isSecret);
        _secretText->SetText(row.secretDescription);
        _gauge->Show(row.progression, row.ticketCount);
        ShowMissions(row.missions);
    }

  private:
    void ShowMissions(const ChapterMissions& missions) {
        // Runs over the indicators, not the missions: with three indicators and places {4, 9} the
        // marks are 4, 9 and 0, and missions beyond the last indicator get none.
        for (size_t i = 0; i < _missionInDicators.size(); ++i)
            _gauge->Mark(*_missionInDicators[i], i < missions.places.size() ? missions.places[i] : 0);
        _loveMission->SetActive(missions.hasLoveMission);
        _loveMissionOccur->SetActive(missions.IsMissionOccurred);
        _loveMissionClear->SetActive(missions.IsLoveMissionCleared);
    }

    void Read() { Item().onRead(); }

    Ref<Button> _plate;
    Ref<Label> _number, _endName, _secretText;
    Ref<ProgressionGauge> _gauge;
    std::vector<Ref<Node>> _missionInDicators;
    Ref<Node> _prompt, _cover, _secret, _loveMission, _loveMissionClear, _loveMissionOccur;
};
REGISTER_COMPONENT(ScenarioEventStoryChapterListViewCell);

}  // namespace

ChapterState ChapterState::Of(const ScenarioEvent::Chapter& chapter, const UserStatus& status, int ticketNo) {
    const bool isCommon = chapter.route_type.empty();
    // Once the route has branched, numbers no longer count: the chapter of her route is current,
    // common ones are cleared, and those of other routes are neither, so they are covered.
    if (status.IsBranched()) return {chapter.route_type == status.route_type, isCommon};

    // The status names the last chapter that she has begun, and a first ticket begins the next.
    const int64_t begun = ParseNumber(status.story_status).GetOrElse(0);
    // With nothing begun, or a status that is no number, begun is 0 and chapter 1 is current.
    bool isCurrent = chapter.story_num == std::max<int64_t>(begun, 1);
    // With begun = 2, ticket 1 makes chapter 3 current, while ticket 4 leaves it at chapter 2.
    if (ticketNo == 1 && isCommon) isCurrent = chapter.story_num == begun + 1;
    // A chapter under way can be both: with begun = 2 and ticket 4, chapter 2 is current and
    // cleared. Callers must therefore ask for isCurrent first.
    return {isCurrent, chapter.story_num <= begun};
}

ChapterMissions ChapterMissions::Of(const ScenarioEvent::Chapter& chapter, ChapterState state,
                                    const StoryList& stories) {
    ChapterMissions marks;
    for (const ScenarioEvent::Chapter::Mission& mission : chapter.mission) {
        const bool isLove = mission.mission_type == StoryConfig::MissionGroupCodeLoveMission;
        const bool isFork = mission.mission_type == StoryConfig::MissionGroupCodeSelectRouteMission;
        marks.places.push_back(mission.order_no);
        marks.hasLoveMission |= isLove;
        marks.IsMissionOccurred |= (isLove || isFork) && mission.mission_cd == stories.mission_cd;
    }
    // The maximum below needs at least one place.
    if (marks.places.empty()) return marks;
    // Within the current chapter the ticket must have passed the last mission: for places {3, 7},
    // ticket 7 is not enough and ticket 8 is.
    marks.IsLoveMissionCleared =
        state.isCurrent ? std::ranges::max(marks.places) < stories.ticket_no : state.isCleared;
    return marks;
}

ScenarioEventStoryChapterListViewModel ScenarioEventStoryChapterListViewModel::Of(
    const ScenarioEvent::Chapter& chapter, const ScenarioEvent& event, const Standing& standing) {
    const StoryList& stories = standing.storyList;
    auto name = [&](const char* ending) { return ToEndNameString(event, chapter, ending); };

    ScenarioEventStoryChapterListViewModel row{
        .number = chapter.story_num, .ticketCount = chapter.ticket_count, .endName = name("")};
    row.state = ChapterState::Of(chapter, standing.eventStatus, stories.ticket_no);
    row.missions = ChapterMissions::Of(chapter, row.state, stories);
    // Were isCleared asked first, a chapter under way would get the progression of a finished one.
    if (row.state.isCurrent)
        row.progression = stories.ticket_no;
    else if (row.state.isCleared)
        row.progression = std::numeric_limits<int>::max();

    const bool isSecret = chapter.route_type == UserStatus::RouteTypeC;
    // If one of these conditions fails, the description stays empty, which the cell takes as the
    // sign to show the end name and hide the secret.
    if (isSecret && row.state.IsCovered() && !IsOpenRouteEndC(event, standing.eventStatus, stories)) {
        row.secretDescription =
            Localize("SCENARIO_EVENT_STORY_SECRET_END_UNLOCK_DESCRIPTION", name("c"), name("a"), name("b"));
    }
    return row;
}

}  // namespace rosarium::scenario
