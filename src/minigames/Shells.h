#pragma once

#include <string>
#include <type_traits>

#include "assets/sound/SoundPlayers.h"
#include "events/shell/FamilyScreens.h"
#include "minigames/MinigameRules.h"
#include "ui/Screen.h"

// The frame around a game's screens: the common one or the event's, behind the same few words.
namespace rosarium::minigames {

// Its scene's layout has the music.
class MainShell : public Screen {
  protected:
    ScreenPlan BarePlan() { return {}; }
    ScreenPlan FramedPlan(std::string title, Back back) {
        return BarePlan().Header(std::move(title), std::move(back)).Footer();
    }
    JsonValue::Object Parameters() const { return {}; }
    StatusHandlers Errors() const { return {}; }
    void PlayBgm() { GetNode().Get<SonarSoundPlayer>()->Play(); }
};

class EventShell : public ScenarioEventScene {
  protected:
    ScreenPlan BarePlan() { return EventPlan(); }
    ScreenPlan FramedPlan(std::string title, Back back) {
        return EventPlan(std::move(title), std::move(back)).Footer();
    }
    JsonValue::Object Parameters() const { return {{"event_cd", EventCode()}}; }
};

template <const MinigameRules& rules>
using ShellOf = std::conditional_t<rules.venue.isEvent, EventShell, MainShell>;

}  // namespace rosarium::minigames
