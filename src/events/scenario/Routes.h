#pragma once

#include <functional>
#include <string>
#include <vector>

#include "events/state/ScenarioStory.h"
#include "ui/OpenScene.h"

// The ways between the screens of the scenario event.
namespace rosarium::scenario {

struct MypageParam {
    std::vector<std::string> entry_bonus_cd_list;  // just granted; emptied once they are shown
};

struct StorySceneParam {
    enum class Scene { StoryList = 1, CompleteTicket = 2 };

    Scene scene = Scene::StoryList;
    std::string eventRouteCode;

    // Of the ticket that has been read.
    StoryCompleteticket CompleteTicket;
    bool IsClearMission = false;
    std::string CharaCd;  // who stood at that mission; empty: her partner
};

struct LoveMissionParam {
    bool startMissionEffect = false;
};

// Where the finish dialogs of the love items lead on to; without it, home.
struct LoveItemParam {
    std::function<void()> cb;
    std::string buttonText;
};

inline constexpr auto TopScene = "EventScenarioEventTopScene";
inline constexpr auto ChangePartnerScene = "EventScenarioEventChangePartnerScene";
inline constexpr auto EpilogShopScene = "EventScenarioEventEpilogShopScene";
inline constexpr auto LessonScene = "EventScenarioEventMinigameTopScene";
inline constexpr SceneRoute<MypageParam> MypageRoute{"EventScenarioEventMypageScene"};
inline constexpr SceneRoute<StorySceneParam> EventStoryRoute{"EventScenarioEventStoryScene"};
inline constexpr SceneRoute<LoveMissionParam> LoveMissionRoute{"EventScenarioEventMissionScene"};
inline constexpr SceneRoute<LoveItemParam> LoveItemRoute{"EventScenarioEventLoveItemScene"};

inline void OpenStoryList(std::string routeCode) {
    OpenScene(EventStoryRoute, {.eventRouteCode = std::move(routeCode)});
}

}  // namespace rosarium::scenario
