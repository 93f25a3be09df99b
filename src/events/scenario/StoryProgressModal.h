#pragma once

#include "events/scenario/Standing.h"
#include "ui/Modal.h"
#include "ui/views/List.h"

namespace rosarium::scenario {

// Her love and rank, and how far she has come on each route.
class StoryProgressModal : public Modal {
  public:
    static void Describe(Description& d);
    void SetUP(const ScenarioEvent& event, const Standing& standing);

  private:
    Ref<Label> _love, _rank;
    Ref<List> _routes;
};

}  // namespace rosarium::scenario
