#pragma once

#include "engine/view/Visual.h"

namespace engine {

// Fades its node and all below it together, and decides whether taps work there.
class Group : public Visual, public Fading {
  public:
    static void Describe(Description& d);

    float Alpha() const override { return _alpha; }
    void SetAlpha(float alpha) override;

    // False: buttons below it do not work, and look as they did.
    bool TakesTaps() const { return _takesTaps; }
    void SetTakesTaps(bool takes) { _takesTaps = takes; }
    void SetBlocksTaps(bool blocks) { _blocksTaps = blocks; }

    void Draw(Painter& painter) override;
    void AfterChildren(Painter& painter) override;
    bool Wraps() const override { return true; }
    bool Admits(Vector2) const override { return _blocksTaps; }

  private:
    float _alpha = 1;
    float _alphaAbove = 1;
    bool _takesTaps = true;
    bool _blocksTaps = true;
};

// What fades a node: its graphic or its group. It gets a group when it has neither.
Fading& FadingOf(Node& node);

// Shows its children only inside its rectangle.
class Clip : public Visual {
  public:
    void Draw(Painter& painter) override;
    void AfterChildren(Painter& painter) override;
    bool Wraps() const override { return true; }
    bool Admits(Vector2 worldPoint) const override;
};

}  // namespace engine
