/*
 * Reads the touch and scratch event and answers which pattern or stage applies. The nested types
 * read themselves, and CollectEvent::Read starts with the common part of ItemEvent before its own
 * fields. During a stage, the count of remaining touches is turned into the number of the touch
 * just made, which selects the pattern.
 */
#include "events/state/CollectEvent.h"

#include <algorithm>

#include "events/state/Lookup.h"

namespace rosarium {

void CollectEvent::TouchBase::Read(Fields& fields) {
    fields.Optional(NAMED(effect_cd, effect_se_sheet, effect_se_cd));
    fields.Optional(NAMED(message_text, voice_sheet, voice_cd, base_no, face_type));
}

void CollectEvent::Pattern::Read(Fields& fields) {
    fields.Optional(NAMED(touch_count));
    // Named with its type because Pattern::Read hides it; a plain Read would call itself.
    TouchBase::Read(fields);
}

Option<const CollectEvent::Pattern&> CollectEvent::Stage::GetPatternByRemainCount(int remain) const {
    // In a stage of 5 patterns, 2 remaining touches look for touch_count 3. With all 5 remaining
    // it looks for 0, which normal patterns counted from 1 do not have, so the result may be
    // empty.
    return FirstWith(pattern_list, &Pattern::touch_count, int64_t{NumRequiredTouches()} - remain);
}

CollectEvent::CharaBase CollectEvent::Stage::GetCharaPatternByRemainCount(int remain) const {
    auto pattern = GetPatternByRemainCount(remain);
    // Where no pattern fits, as before the first touch, the stage's own look is used.
    return pattern ? CharaBase{pattern->base_no, pattern->face_type} : chara_base;
}

void CollectEvent::Stage::Read(Fields& fields) {
    fields.Optional(NAMED(stage_no, stage_name, bg_img_hash, bgm_cd, chara_base, bulk_touch));
    fields.Optional(NAMED(pattern_list, marker_list, voice_cd, voice_sheet, voice_text));
}

bool CollectEvent::Route::IsLastStage(int stageNo) const {
    // Goes by the highest stage_no, not by position, so the list need not be sorted. An empty list
    // answers false.
    auto last = std::ranges::max_element(stage_list, {}, &Stage::stage_no);
    return last != stage_list.end() && last->stage_no == stageNo;
}

void CollectEvent::Route::Read(Fields& fields) {
    fields.Optional(NAMED(route_cd, route_name, chara_cd, base_no, face_type, stage_list));
}

void CollectEvent::ScratchChara::Read(Fields& fields) {
    fields.Optional(NAMED(chara_cd, before_base_no, after_base_no, bg_img_hash, bgm_cd, finish_action));
}

std::string CollectEvent::GetSoundName(const std::string& sheet, const std::string& code) {
    return sheet.empty() || code.empty() ? "" : sheet + "/" + code;
}

Option<const CollectEvent::Route&> CollectEvent::FindRouteByRouteCode(std::string_view routeCode) const {
    return FirstWith(route_list, &Route::route_cd, routeCode);
}

void CollectEvent::Read(Fields& fields) {
    // Must come before the loop below, which changes the inherited bonus_list.
    ItemEvent::Read(fields, EventFamily::Collect);
    fields.Optional(NAMED(use_unit_count, scratch_flg, route_list, scratch_chara_list));
    for (BonusList::Bonus& bonus : bonus_list.bonus) {
        // Relies on the order of the enum: EarlySpecial to VoteGroup are 7 to 10, and the kinds of
        // this event are 1 to 6. An enumerator added after them would be reset to Unknown as well.
        bool isOfVotes = bonus.bonus_group_type >= BonusGroupType::EarlySpecial;
        if (isOfVotes) bonus.bonus_group_type = BonusGroupType::Unknown;
    }
}

}  // namespace rosarium
