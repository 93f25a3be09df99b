#pragma once

#include <string>
#include <vector>

#include "rewards/Reward.h"

namespace rosarium {

// All that a bonus of an event gives. The lists lie in the bonus itself, so its Read calls this one's.
struct RewardLists {
    struct LetterEntry {
        std::string letter_cd;
        int32_t new_disp_flg = 0;
        void Read(Fields& fields) { fields.Optional(NAMED(letter_cd, new_disp_flg)); }
    };
    struct StoryEntry {
        std::string special_story_cd;
        int32_t new_disp_flg = 0;
        void Read(Fields& fields) { fields.Optional(NAMED(special_story_cd, new_disp_flg)); }
    };
    struct VoiceEntry {
        std::string special_voice_cd;
        int32_t new_disp_flg = 0;
        void Read(Fields& fields) { fields.Optional(NAMED(special_voice_cd, new_disp_flg)); }
    };
    struct Entry : Reward {
        bool isNew = false;
    };

    std::vector<PresentInfo> present_list;
    std::vector<LetterEntry> letter_list;
    std::vector<StoryEntry> special_story_list;
    std::vector<VoiceEntry> special_voice_list;
    // A present is new for 1 only. So is the rest where this is set; elsewhere for anything but 0.
    bool isNewForOneOnly = false;

    // List after list. The counts come from the loaded "present/mst".
    std::vector<Entry> All(int64_t countOfUnknownPresent = 1) const;
    void Read(Fields& fields) {
        fields.Optional(NAMED(present_list, letter_list, special_story_list, special_voice_list));
    }
};

}  // namespace rosarium
