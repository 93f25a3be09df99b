/*
 * Finds the fevers that run for a player and decides which of them to announce. CheckFeverService
 * gathers them from her status and the loaded events when it is made, Check leaves out those
 * announced lately, and SaveShowModalLog notes each one that is shown. The notes live in a few
 * slots of UserConfig per family, so they are reused once their fever is over. Time is taken from
 * the status throughout the service.
 */
#include "events/state/FeverUtility.h"

#include <span>

#include "core/store/UserConfig.h"
#include "events/state/EventManager.h"
#include "events/state/Lookup.h"

namespace rosarium::FeverUtility {
namespace {

constexpr int64_t secondsBetweenAnnouncements = 6 * 60 * 60;

// A fever that was announced, and when.
struct Slot {
    // Both are references to the settings themselves, so a constant Slot can still be used to
    // write them.
    const UserConfig::Text& code;
    const UserConfig::Time& time;
};

// The arrays are static because the spans, and the slots that SlotWith returns, refer into them.
// Every family but Scenario shares the two collect slots.
std::span<const Slot> SlotsOf(EventFamily family) {
    using namespace UserConfig;
    static const Slot scenario[] = {
        {ScenarioEventFeverModalLastShowFeverCode, ScenarioEventFeverModalLastShowTimestamp},
        {ScenarioEventFeverModalLastShowFeverCode02, ScenarioEventFeverModalLastShowTimestamp02},
        {ScenarioEventFeverModalLastShowFeverCode03, ScenarioEventFeverModalLastShowTimestamp03}};
    static const Slot collect[] = {
        {CollectEventFeverModalLastShowFeverCode, CollectEventFeverModalLastShowTimestamp},
        {CollectEventFeverModalLastShowFeverCode02, CollectEventFeverModalLastShowTimestamp02}};
    if (family == EventFamily::Scenario) return scenario;
    return collect;
}

Option<const Slot&> SlotWith(EventFamily family, const std::string& feverCode) {
    std::span slots = SlotsOf(family);
    return FirstOption(slots, [&](const Slot& slot) { return slot.code.Get() == feverCode; });
}

}  // namespace

Option<const Fever&> FindActiveAnyFever(const EventRecord& event, int64_t now) {
    return FirstOption(event.fever_list, [now](const Fever& fever) { return fever.isActive(now); });
}

Option<Fever> FindActiveFever(FeverType type, const EventRecord& event, const UserStatus& status) {
    // The event's own fever goes before the player's, but only the first running one in the list
    // is compared with the type.
    if (auto first = FindActiveAnyFever(event, status.Timestamp); first && first->type == type) return *first;
    auto hers = status.FindCollect(event.event_cd);
    if (!hers) return {};
    // Any type other than Story is looked up in the minigame fields.
    bool isStory = type == FeverType::Story;
    const std::string& code = isStory ? hers->story_fever_cd : hers->minigame_fever_cd;
    // An empty code means that she holds no such fever.
    if (code.empty()) return {};
    int64_t start = isStory ? hers->story_fever_started_at : hers->minigame_fever_started_at;
    int64_t end = isStory ? hers->story_fever_ended_at : hers->minigame_fever_ended_at;
    return event.PrivateFever(code, start, end);
}

bool InAnyFever(const EventRecord& event, const UserStatus& status) {
    return FindActiveFever(FeverType::Story, event, status) ||
           FindActiveFever(FeverType::Minigame, event, status);
}

RemainingTime CalcRemainingTime(int64_t endedAt, int64_t now) {
    int64_t seconds = endedAt - now;
    // Left-over seconds are dropped: 7559 seconds give 2 hours and 5 minutes.
    return {seconds / 3600, seconds % 3600 / 60};
}

CheckFeverService::CheckFeverService(EventFamily family, const UserStatus& status)
    : _family(family), _now(status.Timestamp) {
    if (family == EventFamily::Scenario) {
        for (const UserStatus::Scenario& row : status.scenarioStatus) {
            // Fevers are gathered only for events that she has entered, even those that run for
            // everybody.
            if (!row.IsEntry()) continue;
            AddFeversOf(row.event_cd, {{row.event_fever_cd, row.fever_started_at, row.fever_ended_at}});
        }
        return;
    }
    for (const UserStatus::Collect& row : status.collectStatus) {
        if (!row.IsEntry()) continue;
        AddFeversOf(row.event_cd,
                    {{row.minigame_fever_cd, row.minigame_fever_started_at, row.minigame_fever_ended_at},
                     {row.story_fever_cd, row.story_fever_started_at, row.story_fever_ended_at}});
    }
}

void CheckFeverService::AddFeversOf(const std::string& eventCode, std::initializer_list<Held> privateOnes) {
    auto event = EventManager::Find(_family, eventCode);
    // An event that is unknown or not running adds nothing, not even a private fever.
    if (!event || !event->isActive(_now)) return;
    auto runsForAll = [this](const Fever& fever) { return fever.IsForAll() && fever.isActive(_now); };
    // At most one fever for all is taken from each event, and it stands before the private ones,
    // so it is also announced first.
    if (auto fever = FirstOption(event->fever_list, runsForAll)) _running.push_back(*fever);
    for (const Held& held : privateOnes) {
        // A fever whose end equals now is still kept: with an end of 500 it counts at 500 and is
        // dropped at 501.
        if (held.code.empty() || held.end < _now) continue;
        if (auto fever = event->PrivateFever(held.code, held.start, held.end)) _running.push_back(*fever);
    }
}

std::vector<Fever> CheckFeverService::Check() const {
    // The filter works on a copy, because SaveShowModalLog needs the whole of _running to see
    // which slots are in use.
    std::vector<Fever> due = _running;
    std::erase_if(due, [this](const Fever& fever) { return !CanShowFeverModal(fever.fever_cd); });
    return due;
}

bool CheckFeverService::CanShowFeverModal(const std::string& feverCode) const {
    auto slot = SlotWith(_family, feverCode);
    // A fever without a slot, or with a negative time in it, is due at once. One shown at 1000 is
    // due again from 22600, which is 21600 seconds later.
    return !slot || slot->time.Get() < 0 || _now >= slot->time.Get() + secondsBetweenAnnouncements;
}

void CheckFeverService::SaveShowModalLog(const Fever& fever) const {
    std::span slots = SlotsOf(_family);
    // A slot is free when its code belongs to no running fever, so taking it over loses no waiting
    // time that still matters.
    auto isFree = [this](const Slot& slot) {
        return !FirstWith(_running, &Fever::fever_cd, slot.code.Get());
    };
    // The fever's own slot comes first, so that a repeat renews its time instead of filling a
    // second slot. When it has none and all are in use, nothing is noted, and the next Check finds
    // the fever due again.
    auto slot = SlotWith(_family, fever.fever_cd).OrElse(FirstOption(slots, isFree));
    if (!slot) return;
    slot->code.Set(fever.fever_cd);
    slot->time.Set(_now);
}

}  // namespace rosarium::FeverUtility
