#pragma once

#include <vector>

#include "engine/scene/Tween.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {

// The tickets of a chapter as flowers on a line: those that were read, a rose where the player stands, buds.
class ProgressionGauge : public Component {
  public:
    static void Describe(Description& d);

    // `step` counts from 1. Below that nothing is read, beyond `count` all.
    void Show(int step, int count);
    // The same where a step has to be one of the chapter's: any other lights nothing.
    void SetProgression(int step, int count) { Show(step <= count ? step : 0, count); }
    // A pointer at one step, whatever is lit; there is none for a step outside the chapter.
    void Mark(int step) { Mark(*_currentPosition, step); }
    // The same with a mark of one's own, which lies in the line's block.
    void Mark(Node& mark, int step) const;

  protected:
    void Start() override;

  private:
    float PlaceOf(int step) const;
    void Put(Node& node, int step) const;

    std::vector<Ref<Node>> _buds;
    std::vector<Ref<Node>> _flowers;
    Ref<Node> _read;
    Ref<Node> _rose;
    Ref<Node> _currentPosition;
    int _count = 1;
};

}  // namespace rosarium
