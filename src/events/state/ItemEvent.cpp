/*
 * Reads one row of an event with a gathered item and picks the ranking notice for a given moment.
 * Read lets the base record take its fields first, then turns the type word into an enum and the
 * wording objects into one EventWording. GetRankingNotice chooses between two of those merged
 * texts.
 */
#include "events/state/ItemEvent.h"

#include "events/state/Lookup.h"

namespace rosarium {
namespace {

// The texts come spread over several objects; of two with one key the later counts.
ItemEvent::EventWording MergeWording(const std::vector<Json>& objects) {
    ItemEvent::EventWording all;
    for (const Json& object : objects) {
        // The text found so far is the fallback, so an object without the key keeps what an
        // earlier one gave.
        auto take = [&](const char* key, std::string& text) { text = object.GetAsString(key, text); };
        take("ranking_tab_notice", all.ranking_tab_notice);
        take("ranking_notice", all.ranking_notice);
        take("ranking_notice_last10min", all.ranking_notice_last10min);
        take("ranking_tab_help", all.ranking_tab_help);
    }
    return all;
}

}  // namespace

std::string ItemEvent::EventWording::GetRankingNotice(int64_t now, int64_t endedAt) const {
    // With endedAt at 1000 this holds from 400 to 999; from 1000 on the ordinary notice is back.
    bool isClosing = now < endedAt && endedAt <= now + 10 * 60;
    return isClosing && !ranking_notice_last10min.empty() ? ranking_notice_last10min : ranking_notice;
}

void ItemEvent::Read(Fields& fields, EventFamily of) {
    using enum EventType;
    EventRecord::Read(fields, of);
    std::string type;
    std::vector<Json> wording;
    fields.Optional("event_type, event_wording", type, wording);
    // An unknown or missing word gives None, which HomeFamily counts as Collect.
    event_type = ByWord<EventType>(type, {{"touch", Touch}, {"vote", Vote}, {"election", Election}});
    event_wording = MergeWording(wording);

    fields.Optional(NAMED(item_cd, collect_item_name, unit, use_unit, use_action));
    fields.Optional(NAMED(collect_item_coefficient, max_use_count, collect_item_overflow_count));
    fields.Optional(NAMED(revival_flg, election_flg, prologue_ticket_cd, get_collect_item_conf, bonus_list));
}

}  // namespace rosarium
