#pragma once

#include <set>
#include <string>
#include <vector>

#include "story/catalogue/chapters/UserStoryList.h"

namespace rosarium {

enum class LetterStatus { None, Inactive, Locked, Readable, ReadableByPastReceived };
enum class PovStatus { None, Inactive, Locked, CanBuy, Readable, ReadableByPastPurchasement };

// A chapter as the list shows it to this player.
struct UserChapterStatus {
    static constexpr int LastTicketNoInChapter = StoryChapter::UsualTicketCount;
    static constexpr int AllRead = LastTicketNoInChapter + 1;

    StoryChapter Master;
    bool IsCurrent = false;
    bool IsEnabled = false;
    bool IsCleared = false;
    bool IsNew = false;
    int Progression = 0;      // what the gauge shows: 0 not yet open, the ticket that comes next, or AllRead
    int PureProgression = 0;  // where she really stands, in the current chapter
    PovStatus Pov = PovStatus::None;
    LetterStatus Letter = LetterStatus::None;
    Option<ClearMission> ClearedMission;
    bool IsMissionActive = false;
    bool IsPremiumStoryAvailable = false;
    bool IsSecretStoryAvailable = false;
    int64_t LovePoint = 0;  // of both routes

    void SetProgressioLastTicketNoInChapter() { Progression = AllRead; }

    const std::string& ChapterCode() const { return Master.main_chapter_cd; }
    int Number() const { return Master.story_num; }
    const std::string& RouteType() const { return Master.route_type; }
    bool IsLetterAvailable() const { return LovePoint >= Master.letter.need_param; }
    bool IsSpecialStoryAvailable() const { return LovePoint >= Master.special_story.need_param; }
};

// The codes of the letters that the player has received.
using LetterCollection = std::set<std::string>;

namespace CreateUserChapterStatusListService {

struct Situation {
    bool IsSelectingRoute = false;  // the pending mission is the choice of a route
    bool IsCollectionMode = false;  // the story is looked back on: no route is left out
};

// The common route first, then a and b, each by its numbers.
std::vector<UserChapterStatus> CreateList(const std::vector<StoryChapter>& chapters,
                                          const UserStoryList& user, const LetterCollection& letters,
                                          Situation situation);

}  // namespace CreateUserChapterStatusListService

}  // namespace rosarium
