#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "records/Mission.h"

namespace rosarium {

// "story/completemission": what a cleared mission has given, and the ticket with which the story goes on.
struct CompleteMissionResult {
    std::string MissionCode;
    MissionType Type = MissionType::Avatar;
    std::vector<std::string> Presents;
    std::string StoryCode;
    int32_t ChapterOrderNo = 0;
    int32_t TicketOrderNo = 0;
    int32_t LastTicketOrderNo = 0;
    std::string CompleteMessage;
    std::string TicketCode;
    std::string ChapterCode;
    int32_t TicketNo = 0;
    // The story that an avatar mission unlocks.
    Option<std::string> BonusStoryTicketCode;
    Option<std::string> BonusStoryChapterCode;
    MissionClearType AvatarMissionClearType = MissionClearType::None;

    static CompleteMissionResult Create(const Json& data);
};

}  // namespace rosarium
