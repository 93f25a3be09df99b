/*
 * Holds the differences between the four kinds of play as constant data. A Venue carries what a
 * lesson and its bonus share: scenes, request actions and JSON keys. A MinigameRules row refers to
 * one Venue and adds what differs between those two. Model code takes a row or its venue as an
 * argument, while the result screen takes the row as a template argument, so isEvent and isBonus
 * can steer it at compile time.
 */
#pragma once

#include <cstdint>

#include "events/state/ActionNames.h"

// A lesson and its bonus play exist in the main game and in the scenario event. All four are one build over
// these rows.
namespace rosarium::minigames {

namespace MinigameConfig {
constexpr int ExcellentMax = 5;  // so many excellent results earn a bonus play
// A full meter of 100 pays for 100 / 20 = 5 plays.
constexpr int MinimumRequiredStaminaPerPlay = 20;
constexpr int FullStamina = 100;
constexpr int MINIGAME_EXEC_ONCE = 0;
constexpr int MINIGAME_EXEC_SUMMARY = 1;
constexpr auto VOICE_SHEET_NAME = "VOICE_MINIGAME";
constexpr auto SE_SHEET_NAME = "BUILDIN_SE";
// Sound cues for a result: ResultScreen plays one of the three, the last for every bonus play.
constexpr auto MINIGAME_RESULT_DRAW_CODE = "2017";
constexpr auto MINIGAME_RESULT_WIN = "2018";
constexpr auto BONUS_MINIGAME_RESULT_CODE = "2019";
}  // namespace MinigameConfig

// The limit itself counts: 4 gives a lesson, 5 and above a bonus play.
constexpr bool IsBonusMinigameMode(int64_t excellentCount) {
    return excellentCount >= MinigameConfig::ExcellentMax;
}

// Where a game is played: what a lesson and its bonus play share.
struct Venue {
    // Picks the shell around a screen at compile time, and decides whether the profile is read
    // from the deck reply or from a reply of its own.
    bool isEvent;
    const char *lessonScene, *bonusScene, *historyScene;
    const char *deckAction, *rivalAction, *historyAction;
    const char *charmKey, *pointKey;          // of a player
    const char *addPointKey, *afterPointKey;  // of a play
    const char* pointName;                    // the key of a text
    int deckTab;
};

// Rows are passed by reference as template arguments, which needs objects of static storage; a
// local copy of a row would not compile there.
struct MinigameRules {
    const Venue& venue;
    bool isBonus;
    const char* execAction;
    const char *effectScene, *resultScene;
};

inline constexpr Venue MainVenue{.isEvent = false,
                                 .lessonScene = "MinigameTopScene",
                                 .bonusScene = "BonusMinigameTopScene",
                                 .historyScene = "MiniGameHistoryScene",
                                 .deckAction = "deck/get",
                                 .rivalAction = "deck/rival",
                                 .historyAction = "minigame/history",
                                 .charmKey = "avatar_point",
                                 .pointKey = "minigame_point",
                                 .addPointKey = "add_minigame_p",
                                 .afterPointKey = "after_minigame_p",
                                 .pointName = "MINIGAME_LESSON_POINT",
                                 .deckTab = 0};

inline constexpr Venue EventVenue{.isEvent = true,
                                  .lessonScene = "EventScenarioEventMinigameTopScene",
                                  .bonusScene = "EventScenarioEventBonusMinigameTopScene",
                                  .historyScene = "EventScenarioEventMiniGameHistoryScene",
                                  .deckAction = ActionNames::EventDeckGet,
                                  .rivalAction = ActionNames::EventDeckRival,
                                  .historyAction = ActionNames::EventMinigameHistory,
                                  .charmKey = "avatar_p",
                                  .pointKey = "event_parameter",
                                  .addPointKey = "add_event_parameter",
                                  .afterPointKey = "after_event_parameter",
                                  .pointName = "MINIGAME_EVENT_POINT",
                                  .deckTab = 1};

// Initialised by position, so the order must follow the struct: venue, isBonus, execAction,
// effectScene, resultScene.
inline constexpr MinigameRules Lesson{MainVenue, false, "minigame/exec", "MinigameEffectScene",
                                      "MinigameResultScene"};
inline constexpr MinigameRules Bonus{MainVenue, true, "minigame/execbonus", "BonusMinigameEffectScene",
                                     "BonusMinigameResultScene"};
inline constexpr MinigameRules EventLesson{EventVenue, false, ActionNames::EventMinigameExec,
                                           "EventScenarioEventMinigameEffectScene",
                                           "EventScenarioEventMinigameResultScene"};
inline constexpr MinigameRules EventBonus{EventVenue, true, ActionNames::EventMinigameExecBonus,
                                          "EventScenarioEventBonusMinigameEffectScene",
                                          "EventScenarioEventBonusMinigameResultScene"};

}  // namespace rosarium::minigames
