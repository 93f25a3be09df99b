#pragma once

#include <functional>
#include <string>
#include <vector>

#include "events/scenario/Standing.h"

namespace rosarium::scenario {

// What a chapter is to the player. One that is neither current nor cleared is covered.
struct ChapterState {
    bool isCurrent = false, isCleared = false;

    static ChapterState Of(const ScenarioEvent::Chapter& chapter, const UserStatus& status, int ticketNo);
    bool IsCovered() const { return !isCurrent && !isCleared; }
};

// What its row says of a chapter's missions.
struct ChapterMissions {
    std::vector<int> places;  // the tickets before which they stand
    bool hasLoveMission = false;
    bool IsMissionOccurred = false;  // one of them holds the story up now
    bool IsLoveMissionCleared = false;

    static ChapterMissions Of(const ScenarioEvent::Chapter& chapter, ChapterState state,
                              const StoryList& stories);
};

// The record of a ScenarioEventStoryChapterListViewCell.
struct ScenarioEventStoryChapterListViewModel {
    int number = 0;
    int ticketCount = 0;
    int progression = 0;  // the ticket that she reads next: 0 before the chapter, beyond the count after it
    ChapterState state;
    ChapterMissions missions;
    std::string endName;
    std::string secretDescription;  // how it is opened, while it is the closed secret end
    std::function<void()> onRead;

    static ScenarioEventStoryChapterListViewModel Of(const ScenarioEvent::Chapter& chapter,
                                                     const ScenarioEvent& event, const Standing& standing);
};

}  // namespace rosarium::scenario
