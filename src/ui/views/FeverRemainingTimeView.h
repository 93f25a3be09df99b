#pragma once

#include <cstdint>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// Tells what a fever brings and how long it lasts.
class FeverRemainingTimeView : public Component {
  public:
    static void Describe(Description& d);

    void SetText(bool isUserFever, float effect, int64_t hour, int64_t minute);

  private:
    Ref<Label> _text;
};

}  // namespace rosarium
