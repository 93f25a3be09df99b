#pragma once

#include "ui/Ask.h"

namespace rosarium {

// A new day has begun, and the game starts it at the title. For a screen that notices so by itself; where the
// server refuses what is out of date, the common notice says it. There is no other way out:
//
//     co_await Ask<Am5DialogController>();
class Am5DialogController : public Modal {
  public:
    static constexpr float FadeSpeed = 0.4f;

    static void Describe(Description& d);
    void Show() override;

  private:
    float FadeSeconds() const override { return FadeSpeed; }
    Routine<> Appear();
    Routine<> OnReturnToTopButton();
};

}  // namespace rosarium
