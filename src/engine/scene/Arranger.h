#pragma once

#include "engine/scene/Component.h"

namespace engine {

// A component that places its node's children, or gives the node its size. Runs in the layout step of the
// frame.
class Arranger : public Component {
  public:
    virtual void Arrange() = 0;

  protected:
    void Attached(Node& node) override;
};

// How large a node would like to be: texts, pictures and groups answer.
class Measured {
  public:
    virtual ~Measured() = default;
    virtual float WantedWidth() = 0;
    virtual float WantedHeight(float width) = 0;
};

}  // namespace engine
