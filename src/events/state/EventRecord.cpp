/*
 * Reads events and their fevers from the masters and answers questions about their times, music
 * and private fevers. Reading an event also stamps its code on each of its fevers, so a fever can
 * later be passed around alone and still lead back to its event.
 */
#include "events/state/EventRecord.h"

#include <fmt/format.h>

#include "events/state/Lookup.h"
#include "foundations/Period.h"

namespace rosarium {

bool Fever::isActive(int64_t now) const { return InPeriod(now, started_at, ended_at, PeriodEnd::Inside); }

void Fever::Read(Fields& fields) {
    using enum FeverType;
    std::string word;
    // This word becomes the enum that tells story from minigame. The separate fever_type stays a
    // string, which IsForAll compares.
    fields.Optional("type", word);
    type = ByWord<FeverType>(word, {{"story", Story}, {"minigame", Minigame}, {"both", MinigameAndStory}});
    fields.Optional(NAMED(fever_type, fever_cd, fever_text, coefficient_minigame, coefficient_story));
    fields.Optional(NAMED(started_at, ended_at));
    // The scenario event has other words for code and times.
    fields.Optional("event_fever_cd, fever_started_at, fever_ended_at", fever_cd, started_at, ended_at);
    fields.Optional(NAMED(fever_grant_gold, fever_grant_parameter, chara_select_fever_time, order_no));
}

bool EventRecord::isActive(int64_t now) const {
    return InPeriod(now, started_at, ended_at, PeriodEnd::Inside);
}

Option<const Bgm&> EventRecord::FindBgm(std::string_view sceneName, std::string_view state) const {
    // The two parts are joined as "Scene:State" and compared whole, so a matching scene with
    // another state finds nothing.
    return FirstWith(bgm_list, &Bgm::scene, fmt::format("{}:{}", sceneName, state));
}

Option<Fever> EventRecord::PrivateFever(const std::string& feverCode, int64_t start, int64_t end) const {
    // The lambda takes the fever by value, so the list keeps its own times. An entry that runs
    // from 100 to 200, asked for with 150 and 180, comes back as a copy that runs from 150 to 180.
    return FirstWith(fever_list, &Fever::fever_cd, feverCode).Map([&](Fever fever) {
        fever.started_at = start;
        fever.ended_at = end;
        fever.is_user_fever = true;
        return fever;
    });
}

void EventRecord::Read(Fields& fields, EventFamily of) {
    family = of;
    fields.Optional(NAMED(event_cd, title, started_at, ended_at, ranking_started_at, ranking_ended_at));
    fields.Optional(NAMED(combinedsale_cd, fever_list, bgm_list));
    // This has to follow the reading of both event_cd and fever_list, as Fever::Read does not fill
    // the event's code.
    for (Fever& fever : fever_list) fever.event_cd = event_cd;
}

}  // namespace rosarium
