#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "engine/text/TextPainter.h"

namespace engine {

// Goes along while a tree is drawn.
struct Painter {
    DrawList& list;
    TextScreen screen;
    float alpha = 1;  // of all groups above
};

// A component that takes part in drawing its node.
class Visual : public Component {
  public:
    virtual void Draw(Painter&) {}  // under the children
    // It changes how everything below its node is drawn, and puts that back after the children.
    virtual bool Wraps() const { return false; }
    virtual void AfterChildren(Painter&) {}
    // False: a tap at this place never reaches the node or what is below it.
    virtual bool Admits(Vector2 worldPoint) const { return true; }

    virtual class Graphic* AsGraphic() { return nullptr; }

  protected:
    void Attached(Node& node) override { node.AddVisual(*this); }
    void Changed();
};

// What a fade can work on.
class Fading {
  public:
    virtual ~Fading() = default;
    virtual float Alpha() const = 0;
    virtual void SetAlpha(float alpha) = 0;
};

}  // namespace engine
