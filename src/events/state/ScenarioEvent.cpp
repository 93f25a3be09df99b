/*
 * Reads a scenario event with its nested rows out of the server's fields, and answers lookups in
 * the lists so filled. ScenarioEvent::Read starts with the base record and then takes the event's
 * own lists, whose rows bring their own Read. Most keys equal the member names; where they differ,
 * the keys are spelled out as a string. The lookups scan the lists in order and change nothing.
 */
#include "events/state/ScenarioEvent.h"

#include "events/state/Lookup.h"

namespace rosarium {

void ScenarioEvent::EventChara::Read(Fields& fields) {
    fields.Optional(NAMED(chara_cd, event_chara_cd, event_route_cd, route_title, preview));
    fields.Optional(NAMED(prologue_ticket_cd, chara_order_no, base_no, face_type, voice_list));
}

void ScenarioEvent::Chapter::Read(Fields& fields) {
    fields.Optional(NAMED(story_num, ticket_count, chara_cd, title, preview, route_type, mission));
}

void ScenarioEvent::Story::Read(Fields& fields) {
    fields.Optional(NAMED(event_chara_cd, event_route_cd, chapter_list));
    // The route code stands in the story's row and is not read with the chapter, so it is copied
    // down here, after both have been read. ToEndNameString relies on it to find the ending of a
    // lone chapter.
    for (Chapter& chapter : chapter_list) chapter.event_route_cd = event_route_cd;
}

void ScenarioEvent::Bonus::Read(Fields& fields) {
    fields.Optional(NAMED(event_bonus_cd, bonus_name, bonus_type, detail_word, order_no));
    fields.Optional(NAMED(event_chara_cd, vote_chara_cd, from, to));
    // The rewards read from the same fields as the bonus itself: they lie beside its other keys,
    // not in an object of their own.
    rewards.Read(fields);
}

void ScenarioEvent::RouteMission::Read(Fields& fields) {
    fields.Optional(NAMED(mission_cd, route_a_parameter, route_b_parameter, route_c_parameter));
}

void ScenarioEvent::Endname::Read(Fields& fields) {
    fields.Optional(NAMED(event_chara_cd, event_route_cd, route_type, end_name));
}

void ScenarioEvent::VoteChara::Read(Fields& fields) {
    fields.Optional(NAMED(vote_chara_cd, chara_cd, voice_cd, voice_sheet, message_text));
}

void ScenarioEvent::Epilog::Read(Fields& fields) {
    fields.Optional(NAMED(epilog_item_cd, chara_cd, event_chara_cd, digest_ticket_cd, digest_chapter_cd));
    fields.Optional(NAMED(present_item_cd, avatar_item_cd, shop_item_cd, point_price, purchased_only_flg));
    fields.Optional(NAMED(special_story_cd, ticket_cd, chapter_cd, digest_preview, preview));
    fields.Optional(NAMED(letter_cd, still_cd, special_voice_cd, started_at, ended_at, base_no, face_type));
}

void ScenarioEvent::EventEpilog::Read(Fields& fields) {
    // The epilogues arrive under the key chara_list.
    fields.Optional("started_at, ended_at, chara_list", started_at, ended_at, epilog_list);
}

Option<const ScenarioEvent::EventChara&> ScenarioEvent::FindEventChara(std::string_view charaCode) const {
    return FirstWith(event_chara, &EventChara::chara_cd, charaCode);
}

std::vector<ScenarioEvent::ParameterMission> ScenarioEvent::FindParameterMissionMst(
    std::string_view missionCode) const {
    // Several rows may share a mission code, so all of them are given, as copies in the order of
    // the list.
    return AllWith(event_parameter_mission, &ParameterMission::mission_cd, missionCode);
}

std::string ScenarioEvent::Wording(const std::string& key) const {
    return GetOption(event_wording, key).GetOrElse("");
}

void ScenarioEvent::Read(Fields& fields) {
    EventRecord::Read(fields, EventFamily::Scenario);
    std::string type;
    Flag isRevival;
    fields.Optional("event_type, revival_flg, event_prologue_ticket_cd", type, isRevival, prologue_ticket_cd);
    // A missing or unknown word gives Normal, the enum's zero value.
    EventType = ByWord<ScenarioEventType>(
        type, {{"birthday", ScenarioEventType::Birthday}, {"versus", ScenarioEventType::Versus}});
    revival_flg = isRevival;

    fields.Optional(NAMED(minigame_reset_at, epilog_flg, vote_flg, event_chara, story_list, bonus_list));
    fields.Optional(NAMED(event_epilog, route_name_list, end_name_list, event_wording));
    fields.Optional(NAMED(event_parameter_mission, event_route_mission));
    // This has to follow the line that reads vote_flg. Without the flag the list is left alone,
    // even if the server sends one.
    if (vote_flg) fields.Optional(NAMED(vote_chara_list));
}

std::vector<ScenarioEvent::Bonus> BonusFinder::FindByBonusType(const ScenarioEvent& event,
                                                               std::string_view bonusType) {
    return AllWith(event.bonus_list, &ScenarioEvent::Bonus::bonus_type, bonusType);
}

Option<const ScenarioEvent::Bonus&> BonusFinder::FindByBonusCode(const ScenarioEvent& event,
                                                                 std::string_view bonusCode) {
    // Should two bonuses have one code, the earlier in the list is given.
    return FirstWith(event.bonus_list, &ScenarioEvent::Bonus::event_bonus_cd, bonusCode);
}

}  // namespace rosarium
