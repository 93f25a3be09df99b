#pragma once

#include "engine/scene/Component.h"
#include "foundations/Using.h"

namespace rosarium {

// Lets a doll blink now and then, with the Animator of its node.
class AvatarAnimeContoroller : public Component {
  public:
    // For good.
    void StopAnimation();

  protected:
    void Update() override;

  private:
    int _remainNextAnimFrame = 0;
    bool _isStopping = false;
};

}  // namespace rosarium
