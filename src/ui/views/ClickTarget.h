#pragma once

#include "engine/input/Input.h"
#include "foundations/Using.h"

namespace rosarium {

// Beside a graphic: answers a tap with its sound, and goes on when that has been heard.
//
//     TapArea { stretch: 0  + ClickTarget { once: true  on.click: OnStart } }
class ClickTarget : public Component, public Touched {
  public:
    static constexpr float WaitSeconds = 0.4f;

    static void Describe(Description& d);

    Signal<> onClick;
    // One that answers only once does so again.
    void Reset() { _fired = false; }

    void OnClick(const Touch&) override;

  private:
    Routine<> FireAfterSound();

    bool _doPlayClickSound = true;  // without it, it goes on at once
    bool _once = false;
    bool _fired = false;
};

}  // namespace rosarium
