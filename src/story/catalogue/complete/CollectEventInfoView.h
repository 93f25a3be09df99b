#pragma once

#include "events/state/CollectEventMainPart.h"

namespace rosarium {

// What a running collect event has to say to a ticket that has been read: its fever, what reading brings, and
// the items that she has just gained.
class CollectEventInfoView : public Component {
  public:
    static void Describe(Description& d);

    // Behind the curtain.
    Routine<> Setup();
    // When it has opened.
    void ShowModeless();

  private:
    Ref<CollectEventCollectItemAppielPopup> _collectEventInfo;
    Replies _collectItemInfo;
};

}  // namespace rosarium
