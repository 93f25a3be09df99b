#pragma once

#include <functional>
#include <string>

#include "assets/packages/Picture.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "records/Mission.h"

namespace rosarium {

// A title over the whole screen that plays its jingle and waits for a tap. It is hidden until it is shown.
class MissionMoment : public Component {
  public:
    static void Describe(Description& d);

    // Above the title, for the logo of an event.
    Picture& Logo() const { return *_logo; }

  protected:
    void Appear(MissionType type);
    // Motion and jingle; `playMusic` comes a moment after the jingle's end.
    void Begin(std::function<void()> playMusic);
    // True when that tap has cut the jingle short, and its music has not begun.
    Routine<bool> WaitForTap();

  private:
    Routine<> PlaySound(std::function<void()> playMusic);
    void GotoNext() { _isTapped = true; }

    std::string _jingle;
    float _mutingSeconds = 0.4f;
    bool _isTapped = false;
    RoutineHandle _bgmObserver;
    Ref<Animator> _rays;
    Ref<Picture> _logo;
    Ref<Label> _title;
    Ref<Node> _avatarEmblem;
    Ref<Node> _parameterEmblem;
    Ref<Node> _loveEmblem;
};

// Announces a mission. Its screen has no footer in its plan.
//
//     MissionStartController { id: _startScreen }
//
//     _startScreen->Show(mission.Type);                        // behind the curtain
//     co_await _startScreen->Play([this] { PlayMusic(); });    // once that is open
class MissionStartController : public MissionMoment {
  public:
    static constexpr float FadeSeconds = 0.1f;

    void Show(MissionType type) { Appear(type); }
    // Ends when it has been tapped and is gone; the music plays then, and the footer is there.
    Routine<> Play(std::function<void()> playMusic);
};

// Celebrates a cleared mission. It stays until the scene is left.
//
//     MissionClearController { id: _clearScreen }
//
//     co_await _clearScreen->Show(mission.Type);
//     co_await _clearScreen->Completion();
class MissionClearController : public MissionMoment {
  public:
    // The curtain closes, and opens on it without header and footer.
    Routine<> Show(MissionType type);
    // Ends when the player has tapped on.
    Routine<> Completion() { co_await WaitForTap(); }
};

}  // namespace rosarium
