#pragma once

#include <string>

#include "core/store/TicketProgression.h"
#include "story/catalogue/CompleteTicket.h"
#include "ui/OpenScene.h"

// The ways into the partner's story, and from there to its missions.
namespace rosarium {

// A reading that the server has allowed.
struct MainSceneData {
    rosarium::StoryKind StoryKind = StoryKind::Normal;
    std::string CharaCode;
    std::string ChapterCode;
    std::string TicketCode;
    Option<std::string> SceneCode;  // where it goes on; none: at the ticket's beginning
    int TicketNoInChapter = 0;
    std::string Route;
    Option<int> SelectionId;  // the answer that the server has already
    bool IsJustPurchased = false;

    // For the device to remember, until the story itself keeps the place.
    TicketProgression Progression() const {
        return {StoryKind, ChapterCode, TicketCode, SceneCode.GetOrElse(""), TicketNoInChapter};
    }
};

// What has just been read, for the screens that close a reading.
struct TicketCompleteParam {
    StoryKind Kind = StoryKind::Normal;
    std::string CharaCode;
    std::string ChapterVoiceCharaCode;
    std::string TicketCode;
    std::string Route;
    CompleteTicketResult Result;  // empty for the stories beside the route
    bool IsJustPurchased = false;
};

struct ChangeToPlaySceneData {
    std::string chapterVoiceCharaCd;
    MainSceneData mainSceneData;
};

// Without an argument the scene shows the chapters.
inline constexpr const char* StorySceneName = "StoryScene";
inline constexpr SceneRoute<TicketCompleteParam> TicketCompleteRoute{StorySceneName};
inline constexpr SceneRoute<ChangeToPlaySceneData> PlayStoryRoute{StorySceneName};

struct MissionSceneParam {
    std::string CharaCode;
    std::string ChapterCode;
    std::string TicketCode;
    std::string Route;
    std::string MissionCode;
    int TicketNo = 0;
    int LovePointA = 0;
    int LovePointB = 0;
    Option<CompleteTicketResult> CompleteTicket;  // when the ticket before the mission has just been read

    // For the first of the missions that this reading has brought; there has to be one.
    static MissionSceneParam After(const MainSceneData& read, const CompleteTicketResult& result) {
        return {.CharaCode = read.CharaCode,
                .ChapterCode = read.ChapterCode,
                .TicketCode = read.TicketCode,
                .Route = read.Route,
                .MissionCode = result.Missions.front(),
                .TicketNo = result.TicketOrderNo,
                .LovePointA = result.LovePoint.B,
                .LovePointB = result.LovePoint.A,
                .CompleteTicket = result};
    }
};
inline constexpr SceneRoute<MissionSceneParam> MissionRoute{"MissionScene"};

}  // namespace rosarium
