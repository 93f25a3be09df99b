#pragma once

#include <cstdint>

#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "engine/view/Label.h"
#include "ui/look/Gauge.h"

// What the missions of the main story and of events show alike.
namespace rosarium {

// A glass orb that is as full as her points, and a line that says how many are missing.
class GaugeView : public Component {
  public:
    static void Describe(Description& d);

    // Rounded down, so that 100 means enough; a requirement of nothing is met.
    static int PercentOf(int64_t points, int64_t required);

    void SetRatio(int64_t points, int64_t required);
    // Fills anew up to there, in the player's sight.
    void Rise();

  private:
    void Draw(float percent);

    int _percent = 0;
    Ref<Node> _gauge;
    Ref<Label> _ratioView;
    Ref<Label> _status;
};

// The way to the lessons, with the stamina that she has for them.
class MinigameButtonView : public Component {
  public:
    static constexpr int MaximumStamina = 100;

    static void Describe(Description& d);
    void SetStamina(int64_t current);

  private:
    Ref<Label> _staminaText;
    Ref<Gauge> _staminaGauge;
};

// The screen of a mission that wants points. While they fall short it leads to where they are raised, and then
// to the mission's end.
//
//     PointsMission { id: _points  balloon.id: _serif  heading.text: "PARAM_MISSION_POINT"
//         items.on.click: ShowItems  _minigameButtonView.button.on.click: GotoMinigame  … }
class PointsMission : public Component {
  public:
    static void Describe(Description& d);

    void Show(const std::string& charaCode, int64_t points, int64_t required, int64_t stamina);
    void Rise() { _gaugeView->Rise(); }

  private:
    Ref<Picture> _character;
    Ref<Label> _myValue, _requiredValue;
    Ref<GaugeView> _gaugeView;
    Ref<MinigameButtonView> _minigameButtonView;
    Ref<Node> _trainingButtons, _challengeButton;
};

// What the partner says to a mission; a tap says it again. Without a line it is hidden.
class BalloonView : public Component {
  public:
    static void Describe(Description& d);

    void SetVoice(Option<Voice> voice);
    void PlayVoice();
    // After a moment, unless somebody speaks then.
    Routine<> PlayVoiceFirst();

  private:
    Option<Voice> _voice;
    Ref<Label> _serif;
};

}  // namespace rosarium
