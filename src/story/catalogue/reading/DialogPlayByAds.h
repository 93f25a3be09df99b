#pragma once

#include "engine/scene/Signal.h"
#include "engine/view/Label.h"
#include "purchase/videos/RewardAdsUtil.h"

namespace rosarium {

// Offers a video for free tickets, or says why there is none. It is hidden until it has an answer of the
// server.
class DialogPlayByAds : public Component {
  public:
    static void Describe(Description& d);

    // The message is a key, and takes the number of tickets.
    void Offer(RewardAdsGet offer, const char* message);

    Signal<int> onEarned;  // with the tickets

  private:
    Routine<> OnPlayMovieButtonClicked();

    RewardAdsGet _offer;
    Ref<Label> _adsMessageText;
    Ref<Node> _adsButton;
};

}  // namespace rosarium
