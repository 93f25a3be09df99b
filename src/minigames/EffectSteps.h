#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/scene/Component.h"
#include "foundations/Option.h"

namespace rosarium::minigames {

struct EffectStep {
    size_t root = 0;
    size_t animation = 0;

    // Steps are numbered from 1 through all roots, which have so many each. None after the last.
    static Option<EffectStep> At(std::span<const int> counts, int number);
    bool operator==(const EffectStep&) const = default;
};

// Plays the motions of several roots in turn. A tap or a motion's end goes a step on; a voice holds the next
// step back until it has been said, or the player taps.
//
//     + EffectSteps { roots: _cards _cutins  counts: 2 3  sounds: "2003" "2007" }
class EffectSteps : public Component {
  public:
    static void Describe(Description& d);

    Animator& Root(size_t index) const { return *_roots.at(index); }
    // The cues that the motions call by {“voice”: “1”} and “2”.
    void Begin(std::string firstVoice, std::string secondVoice);

    Signal<> onEnd;  // once

  private:
    void OnTapButton();
    void Advance();
    Routine<> ProcessAnimation();
    void PlaySound(std::string text);

    std::vector<Ref<Animator>> _roots;
    std::vector<int> _counts;
    std::vector<std::string> _sounds;  // as the steps begin, for as many as there are

    std::string _firstVoice, _secondVoice, _voiceCode;
    int _currentAnimationPlayNum = 0;
    bool _isRunning = false;
    RoutineHandle _playingVoice;
    RoutineHandle _comingStep;
};

void CallSE(const std::string& seCode);
// For a screen that ends: nothing of it is heard on the next.
void StopSeAndVoice();

}  // namespace rosarium::minigames
