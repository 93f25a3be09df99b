/*
 * Decides which balance would pay for a story, without changing any balance. Each function tries
 * the means in a fixed order and returns the first that suffices.
 */
#pragma once

#include "story/catalogue/chapters/UserStoryList.h"

// With what the player would pay.
namespace rosarium::VerifyStoryCostService {

enum class Result {
    NotEnough,
    FreeTicket,
    LimitedTicket,
    Ticket,
    Key,
    Point,
    PointSubstitutionForKey,
    NotEnoughPointForPov,
    ReplayPov
};

// What comes back or runs out by itself is spent first.
inline Result VerifyForNormalStory(const Cost& cost, const UserStoryList& user) {
    // One kind must cover the whole count; kinds are not added up. At a count of 2, one free and
    // one limited ticket do not pay, and the next kind is tried.
    if (user.ticket_free >= cost.ticket.count) return Result::FreeTicket;
    if (user.ticket_limited >= cost.ticket.count) return Result::LimitedTicket;
    if (user.ticket >= cost.ticket.count) return Result::Ticket;
    return user.point >= cost.ticket.point ? Result::Point : Result::NotEnough;
}

inline Result VerifyForPovStory(const StoryChapter& chapter, const UserStoryList& user) {
    // Comes before the visibility test, so a bought story can be replayed whatever pov says.
    if (user.IsPurchased(chapter.sub)) return Result::ReplayPov;
    if (!chapter.pov.IsVisible) return Result::NotEnoughPointForPov;
    if (user.key >= chapter.need.key.count) return Result::Key;
    return user.point >= chapter.need.key.RequiredPoint() ? Result::PointSubstitutionForKey
                                                          : Result::NotEnoughPointForPov;
}

}  // namespace rosarium::VerifyStoryCostService
