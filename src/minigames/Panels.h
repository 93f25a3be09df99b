#pragma once

#include <vector>

#include "avatar/rig/ThumbnailLoader.h"
#include "engine/scene/Component.h"
#include "engine/view/Label.h"
#include "minigames/Models.h"
#include "rewards/Thumbnail.h"
#include "ui/look/Gauge.h"

// The views that the games' screens share.
namespace rosarium::minigames {

// One side of a lesson: her face, her deck and her figures.
class PartnerController : public Component {
  public:
    static void Describe(Description& d);
    // Without a player the panel says that nobody is there.
    void SetPlayer(const Venue& venue, const Option<Player>& player);

  private:
    Ref<Node> _present, _absent;
    Ref<PlayerThumbnail> _avatar;
    Ref<Label> _nickname, _charm, _pointName, _point;
    Ref<Thumbnail> _mainCard, _subCard;
    Ref<Node> _mainGain, _subGain;
};

// A crown for each excellent result.
class ExcellentCountController : public Component {
  public:
    static void Describe(Description& d);
    void SetExcellentCount(int64_t count);

  private:
    std::vector<Ref<Node>> _crowns;
};

class MinigamePowerMeterController : public Component {
  public:
    static void Describe(Description& d);
    void SetMinigamePower(int64_t stamina);

  private:
    Ref<Gauge> _gauge;
    Ref<Label> _counter;
};

// An empty card hides its place.
void SetPartnerImage(Thumbnail& thumbnail, const Card& card);

}  // namespace rosarium::minigames
