#pragma once

#include <string>

#include "core/net/Call.h"
#include "records/CompleteMissionResult.h"
#include "records/UserStatus.h"
#include "story/catalogue/CompleteTicket.h"

namespace rosarium::missions {

// Where the player stands, and the mission in her way. All of it is the server's word, whatever the screen
// before has said.
struct MissionSceneContext {
    std::string CharaCode;
    std::string ChapterCode;
    std::string ChapterVoiceCharaCode;
    std::string TicketCode;
    std::string Route;
    std::string MissionCode;
    int TicketNo = 0;
    int LovePointA = 0;
    int LovePointB = 0;
    rosarium::Mission Mission;
    UserStatus Status;  // with her events
    Replies Voices;     // the masters of the characters' lines

    void Read(Fields& fields) {
        fields.Optional("chara_cd, chapter_cd, ticket_cd, route", CharaCode, ChapterCode, TicketCode, Route);
        fields.Optional("mission_cd, ticket_no, love_p1, love_p2", MissionCode, TicketNo, LovePointA,
                        LovePointB);
    }
};

namespace CurrentMission {

// None when no mission is pending, or her chapter is not known. When a notice takes over, the waiting routine
// ends.
Routine<Option<MissionSceneContext>> Request();

}  // namespace CurrentMission

namespace UpdateCompleteTicketResultService {

// Writes a mission's outcome into the completion of the ticket before it.
void Update(CompleteTicketResult& ticket, const CompleteMissionResult& mission);

}  // namespace UpdateCompleteTicketResultService

}  // namespace rosarium::missions
