/*
 * Reads what an election consists of and picks how a partner looks and speaks for a number of
 * votes. Both pickers first find the partner's page by his code, then compare the votes with each
 * pattern's from. They do not consult to.
 */
#include "events/state/ElectEvent.h"

#include <algorithm>

#include "events/state/Lookup.h"

namespace rosarium {

void ElectEvent::VoteChara::Read(Fields& fields) {
    fields.Optional(NAMED(vote_chara_cd, chara_cd, vote_group_cd, message_text, voice_sheet, voice_cd));
}

void ElectEvent::Pattern::Read(Fields& fields) {
    fields.Optional(NAMED(from, to, bg_img_hash, base_no, face_type));
    fields.Optional(NAMED(effect_cd, effect_se_sheet, effect_se_cd));
    // The names in the text pair with the members by position, so message_text fills voice_text;
    // keep both in the same order.
    fields.Optional("message_text, voice_sheet, voice_cd", voice_info.voice_text, voice_info.voice_sheet,
                    voice_info.voice_cd);
}

Option<const ElectEvent::VoteChara&> ElectEvent::FindVoteChara(std::string_view voteCharaCode) const {
    return FirstWith(vote_chara_list, &VoteChara::vote_chara_cd, voteCharaCode);
}

Option<const ElectEvent::Pattern&> ElectEvent::FindMypagePattern(std::string_view voteCharaCode,
                                                                 int votes) const {
    auto page = FirstWith(mypage_list, &Mypage::vote_chara_cd, voteCharaCode);
    if (!page) return {};
    Option<const Pattern&> best;
    for (const Pattern& pattern : page->pattern_list) {
        // With looks from 0, 10 and 50, 30 votes take 0, replace it by 10 and pass over 50. Of two
        // with the same from, the earlier stays.
        if (pattern.from <= votes && (!best || pattern.from > best->from)) best = pattern;
    }
    return best.OrElse(FirstOption(page->pattern_list));
}

std::vector<ElectEvent::VoiceInfo> ElectEvent::GetMypageVoiceInfoList(std::string_view voteCharaCode,
                                                                      int votes) const {
    auto page = FirstWith(mypage_list, &Mypage::vote_chara_cd, voteCharaCode);
    if (!page) return {};
    // Sorted as a copy, because FindMypagePattern falls back on the first look in the order of the
    // list. There is no such fallback here: votes that reach no look give an empty list.
    std::vector<Pattern> looks = page->pattern_list;
    std::ranges::stable_sort(looks, {}, &Pattern::from);
    return SelectSome(looks, [votes](const Pattern& pattern) {
        return pattern.from <= votes ? Option<VoiceInfo>(pattern.voice_info) : Option<VoiceInfo>();
    });
}

void ElectEvent::Read(Fields& fields) {
    ItemEvent::Read(fields, EventFamily::Elect);
    fields.Optional(NAMED(vote_group_flg, vote_chara_list, vote_group_list, mypage_list, vote_category_list));
}

}  // namespace rosarium
