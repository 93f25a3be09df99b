/*
 * Works out for each listed chapter whether it is open, read or current, and which letter, point
 * of view, mission and extra stories it offers. CreateList finds the current chapter's number,
 * fills each status by one of two rules, for the running story or for looking back after an
 * ending, and sorts the result. AddWhatItOffers has to come after either rule, because it reads
 * the IsEnabled, IsCleared and IsCurrent that the rule has set.
 */
#include "story/catalogue/chapters/UserChapterStatus.h"

#include <algorithm>
#include <tuple>

namespace rosarium {
namespace {

// While the story is being read, or looked back on before its first ending.
UserChapterStatus MainChapterStatus(const StoryChapter& chapter, const UserStoryList& user, int currentNumber,
                                    bool isSelectingRoute) {
    bool isCommon = RouteType::IsCommon(chapter.route_type);
    // A branch chapter can be reached on the player's own route alone. With chapter 5 current, 5
    // itself is reached and 6 is not.
    bool isReached = (isCommon || chapter.route_type == user.route) && currentNumber >= chapter.story_num;
    UserChapterStatus status{.Master = chapter};
    status.IsNew = status.IsCurrent = user.IsCurrentChapter(chapter);
    status.IsEnabled = isReached;
    status.IsCleared = chapter.story_num < currentNumber;
    // With chapter 3 current at ticket 4, chapter 2 of the same route shows AllRead, chapter 3
    // shows 4 and chapter 4 shows 0.
    status.Progression = status.IsCurrent ? user.ticket_no : isReached ? UserChapterStatus::AllRead : 0;
    // While the route is being chosen she is on neither branch, so the test above fails for both;
    // their chapters are opened here at ticket 1.
    if (!isCommon && isSelectingRoute) {
        status.IsEnabled = true;
        status.Progression = 1;
    }
    return status;
}

// Looked back on after an ending.
UserChapterStatus CollectionChapterStatus(const StoryChapter& chapter, const UserStoryList& user,
                                          int currentNumber) {
    UserChapterStatus status{.Master = chapter};
    // When no listed chapter is the current one, currentNumber is 0 and the chapter numbered 1
    // stands in as current.
    status.IsCurrent = user.IsCurrentChapter(chapter) || (currentNumber == 0 && chapter.story_num == 1);
    bool isCommon = RouteType::IsCommon(chapter.route_type);
    if (isCommon || user.IsClearedRoute(chapter.route_type)) {
        status.IsEnabled = true;
        // On a cleared route the number does not matter. A common chapter ahead of the current one
        // is open, but not cleared in this round.
        status.IsCleared = !isCommon || chapter.story_num < currentNumber;
        status.SetProgressioLastTicketNoInChapter();
    } else {
        status.IsEnabled = chapter.route_type == user.route;
        status.Progression = status.IsCurrent ? std::max(0, user.ticket_no) : 0;
    }
    return status;
}

// `isBehindHer`: in this round or an earlier one, she has read to the chapter's end.
LetterStatus GetLetterStatus(const UserChapterStatus& status, const LetterCollection& letters,
                             bool isBehindHer) {
    const Chapters::Letter& letter = status.Master.letter;
    if (!letter.IsVisible) return LetterStatus::None;
    // Tested before anything else about her progress, so a letter from an earlier round stays
    // readable while its chapter is closed.
    if (letters.contains(letter.letter_cd))
        return status.IsEnabled ? LetterStatus::Readable : LetterStatus::ReadableByPastReceived;
    return isBehindHer ? LetterStatus::Locked : LetterStatus::Inactive;
}

PovStatus GetPovStatus(const UserChapterStatus& status, const UserStoryList& user, bool isBehindHer) {
    const Chapters::PointOfView& pov = status.Master.pov;
    if (!pov.IsVisible) return PovStatus::None;
    if (user.IsPurchased(status.Master.sub))
        return status.IsEnabled ? PovStatus::Readable : PovStatus::ReadableByPastPurchasement;
    int64_t clearCount = user.clear_count;
    // Asked with one clear more than she has: if the view would be locked even then, it shows as
    // Locked before she has read the chapter.
    if (pov.IsLocked(clearCount + 1)) return PovStatus::Locked;
    // With open_ticket_num 3, an open chapter that is not yet behind her offers the view from
    // ticket 4 on.
    bool isOffered = isBehindHer || (status.IsEnabled && user.ticket_no > pov.open_ticket_num);
    if (!isOffered) return PovStatus::Inactive;
    // A cleared chapter counts as one more clear: with clear_count 1 the question is asked with 2,
    // otherwise with 1.
    return pov.IsLocked(clearCount + status.IsCleared) ? PovStatus::Locked : PovStatus::CanBuy;
}

void AddWhatItOffers(UserChapterStatus& status, const UserStoryList& user, const LetterCollection& letters,
                     bool isLaterRound) {
    const StoryChapter& chapter = status.Master;
    // One mission may stand in the list several times with different clear types, so any matching
    // entry will do, not just the first.
    auto isClearedAs = [&](bool (ClearMission::*how)() const) {
        return std::ranges::any_of(user.clear_mission_list, [&](const ClearMission& cleared) {
            return cleared.mission_cd == chapter.mission.mission_cd && (cleared.*how)();
        });
    };
    bool isRouteCleared = RouteType::IsCommon(chapter.route_type) || user.IsClearedRoute(chapter.route_type);
    // In a later round a common chapter ahead of her is not cleared, yet she read it before; the
    // second half covers that case.
    bool isBehindHer = status.IsCleared || (isLaterRound && isRouteCleared);
    status.PureProgression = status.IsCurrent ? std::max(0, user.ticket_no) : 0;
    // Widened before the addition, so the sum of two large int values cannot overflow.
    status.LovePoint = int64_t{user.love_p1} + user.love_p2;
    status.Letter = GetLetterStatus(status, letters, isBehindHer);
    status.Pov = GetPovStatus(status, user, isBehindHer);
    status.ClearedMission = user.FindClearMission(chapter.mission);
    status.IsMissionActive = chapter.mission.EqualsTo(user.mission_cd);
    status.IsPremiumStoryAvailable = chapter.HasPremiumStory() && isClearedAs(&ClearMission::IsClearPremium);
    status.IsSecretStoryAvailable = chapter.sub.IsVisible() && isClearedAs(&ClearMission::IsClearSecret);
}

}  // namespace

std::vector<UserChapterStatus> CreateUserChapterStatusListService::CreateList(
    const std::vector<StoryChapter>& chapters, const UserStoryList& user, const LetterCollection& letters,
    Situation situation) {
    int currentNumber = FirstOption(chapters, [&](auto& chapter) { return user.IsCurrentChapter(chapter); })
                            .Map(&StoryChapter::story_num)
                            .GetOrElse(0);
    // Looking back before the first ending, with clear_count 0, still goes by the rules of the
    // running story.
    bool isLaterRound = situation.IsCollectionMode && user.clear_count > 0;
    bool listsAll = situation.IsCollectionMode || RouteType::IsCommon(user.route);

    std::vector<UserChapterStatus> statuses;
    for (const StoryChapter& chapter : chapters) {
        if (!listsAll && !RouteType::IsCommon(chapter.route_type) && chapter.route_type != user.route)
            continue;
        statuses.push_back(isLaterRound
                               ? CollectionChapterStatus(chapter, user, currentNumber)
                               : MainChapterStatus(chapter, user, currentNumber, situation.IsSelectingRoute));
        AddWhatItOffers(statuses.back(), user, letters, isLaterRound);
    }
    // Chapters with equal route and number keep the order in which they came.
    std::ranges::stable_sort(statuses, {}, [](const UserChapterStatus& status) {
        return std::tie(status.Master.route_type, status.Master.story_num);
    });
    return statuses;
}

}  // namespace rosarium
