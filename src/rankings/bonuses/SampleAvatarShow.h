#pragma once

#include <vector>

#include "engine/view/Graphic.h"
#include "events/state/EventFiles.h"

namespace rosarium::rankings {

// The clothes of an event on a doll, one picture after the other without end. A single one stands still.
class SampleAvatarShow : public Component {
  public:
    static void Describe(Description& d);

    // Ends when the first picture is there.
    Routine<> Load(EventFiles files);

  private:
    Routine<> Turn(EventFiles files, int count);

    Ref<Image> _picture;
};

}  // namespace rosarium::rankings
