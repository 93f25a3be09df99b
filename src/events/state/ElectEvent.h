#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "events/state/ItemEvent.h"

namespace rosarium {

// The event in which the player votes for partners.
struct ElectEvent : ItemEvent {
    struct VoteChara {
        std::string vote_chara_cd, chara_cd, vote_group_cd;
        std::string message_text, voice_sheet, voice_cd;

        void Read(Fields& fields);
    };
    struct VoteGroup {
        std::string vote_group_cd, group_name;

        void Read(Fields& fields) { fields.Optional(NAMED(vote_group_cd, group_name)); }
    };
    // What a vote is cast for.
    struct VoteCategory {
        std::string category_cd, category_name;

        void Read(Fields& fields) { fields.Optional(NAMED(category_cd, category_name)); }
    };

    struct VoiceInfo {
        std::string voice_text, voice_sheet, voice_cd;
    };
    // How a partner looks on the event's first page, from a number of the player's votes on.
    struct Pattern {
        int32_t from = 0, to = 0;
        std::string bg_img_hash;  // empty: the usual background
        std::string base_no, face_type;
        std::string effect_cd, effect_se_sheet, effect_se_cd;
        VoiceInfo voice_info;

        void Read(Fields& fields);
    };
    struct Mypage {
        std::string vote_chara_cd;
        std::vector<Pattern> pattern_list;

        void Read(Fields& fields) { fields.Optional(NAMED(vote_chara_cd, pattern_list)); }
    };

    bool vote_group_flg = false;
    std::vector<VoteChara> vote_chara_list;
    std::vector<VoteGroup> vote_group_list;
    std::vector<Mypage> mypage_list;
    std::vector<VoteCategory> vote_category_list;

    Option<const VoteChara&> FindVoteChara(std::string_view voteCharaCode) const;
    // The highest look that these votes reach; the first when they reach none.
    Option<const Pattern&> FindMypagePattern(std::string_view voteCharaCode, int votes) const;
    // The lines of all looks that they reach, the highest last.
    std::vector<VoiceInfo> GetMypageVoiceInfoList(std::string_view voteCharaCode, int votes) const;
    void Read(Fields& fields);
};

}  // namespace rosarium
