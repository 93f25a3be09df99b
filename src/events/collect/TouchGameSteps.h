#pragma once

#include <string>

#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

// The steps that the touch game and the scratch game are made of. A tap cuts each of them short.
namespace rosarium::collect {

// False when a tap has ended the step. The tap that began it never does.
Routine<bool> Skippable(Component& owner, Routine<> step);
// Ends with the sound; at once when there is no such sound, or when it does not start.
Routine<bool> PlaySkippableSe(Component& owner, std::string name);
void PlayStageBgm(const std::string& name);
void StopStageBgm();

// Plays one of its effects over its node.
class TouchGameEffectController : public Component {
  public:
    static constexpr auto TitleEffect = "title", TitleEffect2 = "title2", BulkTouchEffect = "bulk_touch",
                          ClearEffect = "clear", CompleteEffect = "complete";

    static void Describe(Description&) {}
    Routine<bool> Show(std::string effectCode, std::string caption = {});
};

// The partner's words, with their voice.
class SerifView : public Component {
  public:
    static void Describe(Description& d);
    // Fades in, speaks, and begins to fade out.
    Routine<> Say(std::string serif, std::string sheet, std::string voiceCode);

  private:
    Routine<> Show(std::string sheet, std::string voiceCode);
    void FadeTo(float alpha);

    Ref<Label> _serif;
    Ref<Node> _voiceIcon;
    Tween::Handle _tween;
};

}  // namespace rosarium::collect
