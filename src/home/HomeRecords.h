#pragma once

#include "foundations/Record.h"
#include "rewards/CommonBonusGetModal.h"
#include "ui/actions/ActionRunner.h"

namespace rosarium::home {

// "user/mypage"
struct UserMypage {
    int32_t ButtonNo = 0;
    std::vector<CommonBonusInfo> RangeLoginBonusList;

    // In place of the story, which she has read to its end.
    bool LeadsToPartnerChoice() const { return ButtonNo == 5; }

    void Read(Fields& fields) {
        fields.Optional("button_no, range_login_bonus_list", ButtonNo, RangeLoginBonusList);
    }
};

// "entryflash/get": a story that meets the player at the door, and where it leads her.
struct EntryFlash {
    std::string EntryFlashCd;
    std::string StoryTicketCd;
    ActionRunner::Parameter Scene;

    bool IsEmpty() const { return EntryFlashCd.empty(); }

    void Read(Fields& fields) {
        fields.Optional("entryflash_cd, story_ticket_cd, scene", EntryFlashCd, StoryTicketCd, Scene);
    }
};

}  // namespace rosarium::home
