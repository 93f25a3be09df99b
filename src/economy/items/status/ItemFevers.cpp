/*
 * Decides whether a fever item can be used, for which event, and whether it would overlap with a
 * fever for everybody. Two sources are joined throughout: the player's status, which names her
 * private fevers, and the event from EventManager, which lists the others with their times.
 * IsInFever brings both together, and FeverHindrance and CollectEventFor rest on it.
 */
#include "economy/items/status/ItemFevers.h"

#include <algorithm>
#include <cmath>

#include "events/state/EventManager.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"

namespace rosarium::items {
namespace {

// A private fever settles it without the event. An event that is not found then counts as having
// no fever.
bool IsInFever(ItemFever kind, const std::string& eventCd, const UserStatus& status) {
    if (!PrivateFeverCode(kind, eventCd, status).empty()) return true;
    auto event = EventManager::Find(FamilyOf(kind), eventCd);
    return event && std::ranges::any_of(event->fever_list, [&](const Fever& fever) {
               // A fever of the other type does not block a collect item, but one for both
               // minigame and story blocks either.
               bool isOtherKind = (kind == ItemFever::CollectMinigame && fever.type == FeverType::Story) ||
                                  (kind == ItemFever::CollectStory && fever.type == FeverType::Minigame);
               return !isOtherKind && fever.isActive(status.Timestamp);
           });
}

template <class Rows>
bool IsAllInFever(ItemFever kind, const Rows& events, const UserStatus& status) {
    // Events she has not entered are passed over, so this is also true when she has entered none.
    // FeverHindrance therefore checks for an entry first.
    return std::ranges::all_of(events, [&](const auto& event) {
        return !event.IsEntry() || IsInFever(kind, event.event_cd, status);
    });
}

// For a scenario item the fever has to be for all; for a collect item, its type has to cover the
// item's own.
bool RivalsItem(const Fever& fever, ItemFever kind) {
    if (kind == ItemFever::Scenario) return fever.IsForAll();
    FeverType own = kind == ItemFever::CollectStory ? FeverType::Story : FeverType::Minigame;
    return fever.type == own || fever.type == FeverType::MinigameAndStory;
}

}  // namespace

EventFamily FamilyOf(ItemFever fever) {
    return fever == ItemFever::Scenario ? EventFamily::Scenario : EventFamily::Collect;
}

const char* FeverHindrance(ItemFever fever, const UserStatus& status) {
    if (fever == ItemFever::Scenario) {
        if (!status.IsEntryScenarioEvent()) return "ATTENTION_EVENT_CLOSED";
        return IsAllInFever(fever, status.scenarioStatus, status) ? "ATTENTION_FEVER_TIME" : nullptr;
    }
    if (!status.IsEntryCollectEvent()) return "ATTENTION_COLLECT_EVENT_CLOSED";
    return IsAllInFever(fever, status.collectStatus, status) ? "ATTENTION_FEVER_TIME" : nullptr;
}

std::string CollectEventFor(ItemFever fever, const UserStatus& status) {
    using Collect = UserStatus::Collect;
    auto canBegin = [&](const Collect& row) {
        return row.IsEntry() && !IsInFever(fever, row.event_cd, status);
    };
    // If all entered events are in a fever, the first entered one is still named.
    return FirstOption(status.collectStatus, canBegin)
        .OrElse(FirstOption(status.collectStatus, std::mem_fn(&Collect::IsEntry)))
        .Map(&Collect::event_cd)
        .GetOrElse("");
}

std::string GetAttentionFeverOverlapText(const UserItem& item, const std::string& eventCd, int64_t now) {
    if (item.Fever() == ItemFever::None) return {};
    auto event = EventManager::Find(FamilyOf(item.Fever()), eventCd);
    if (!event) return {};
    // The effect is a duration here, rounded to a whole number. Used at 1000 with an effect of
    // 1800, the item lasts until 2800.
    double end = double(now) + std::nearbyint(item.item_effect);
    auto rival = FirstOption(event->fever_list, [&](const Fever& fever) {
        // Two spans overlap when each begins before the other ends. Up to 2800, a fever from 2700
        // counts and one from 2800 does not; one that ends exactly now is over.
        return RivalsItem(fever, item.Fever()) && double(fever.started_at) < end && now < fever.ended_at;
    });
    if (!rival) return {};
    return UnixTime::LocalizeEnd("MODAL_TEXT_ITEM_USE_ATTENTION_FEVER_OVERLAP", rival->started_at,
                                 event->title);
}

std::string PrivateFeverCode(ItemFever fever, const std::string& eventCd, const UserStatus& status) {
    if (fever == ItemFever::Scenario)
        return status.FindScenario(eventCd).Map(&UserStatus::Scenario::event_fever_cd).GetOrElse("");
    auto code = fever == ItemFever::CollectStory ? &UserStatus::Collect::story_fever_cd
                                                 : &UserStatus::Collect::minigame_fever_cd;
    return status.FindCollect(eventCd).Map(code).GetOrElse("");
}

}  // namespace rosarium::items
