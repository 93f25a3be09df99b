#pragma once

#include "engine/view/Graphic.h"

namespace engine {

// An image that something outside the game paints.
class LiveImage : public Image {
  protected:
    void Show(const Pixels& picture);

  private:
    Fresh<std::shared_ptr<Texture>> _texture;
};

}  // namespace engine
