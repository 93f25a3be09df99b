#pragma once

#include <vector>

#include "engine/input/Button.h"
#include "engine/scene/Tween.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// Fades what has no node of its own in common; what has one fades with `Tween(node).Fade`. Whatever is ahead
// of the others waits for them.
//
//     Node { + BulkFader { buttons: _yes _no  images: _frame  texts: _hint  duration: 0.3 } … }
class BulkFader : public Component {
  public:
    static void Describe(Description& d);

    void StartFadeIn();
    void StartFadeOut();
    bool IsBusy() const { return _fade.IsPlaying(); }
    // Brings each alpha between these two; a button's caption follows its drawing.
    void SetOpacity(float lower, float upper);

  private:
    void Run(Tween::Step step);

    std::vector<Ref<Button>> _buttons;
    std::vector<Ref<Image>> _images;
    std::vector<Ref<Label>> _texts;
    float _duration = 0.3f;
    Tween::Handle _fade;
};

}  // namespace rosarium
