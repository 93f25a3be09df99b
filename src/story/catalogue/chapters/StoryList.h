#pragma once

#include <map>
#include <string>
#include <vector>

#include "records/Letter.h"
#include "records/Mission.h"
#include "story/catalogue/StoryVoices.h"
#include "story/catalogue/chapters/UserChapterStatus.h"

namespace rosarium {

inline constexpr const char* StoryListAction = "story/list";  // of both endpoints

// A partner's chapters, and where the player stands in them.
//
//     Option<StoryList> list = co_await StoryList::Request();
//
// With it the masters of characters, letters, missions and special stories are loaded.
struct StoryList {
    // Without parameters, of the present partner. None when the progress or the chapters cannot be read;
    // when a notice takes over, the waiting routine ends.
    static Routine<Option<StoryList>> Request(JsonValue::Object parameters = {});
    // Its second half alone.
    static Routine<Option<std::vector<StoryChapter>>> RequestChapters(std::string charaCode);
    // For the balances. A reply that cannot be read leaves all as it was, and gives false.
    Routine<bool> UpdateUserStoryList();

    std::vector<UserChapterStatus> Statuses(bool isCollectionMode = false) const;
    Option<const Mission&> PendingMission() const;
    bool IsPending(MissionType type) const;

    JsonValue::Object Parameters;  // with which it was asked for
    UserStoryList Progress;
    std::vector<StoryChapter> StoryChapters;
    std::map<std::string, Letter> Letters;  // that she has received, by their codes
    StoryVoices Voices;
};

}  // namespace rosarium
