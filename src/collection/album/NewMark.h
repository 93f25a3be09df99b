#pragma once

#include <memory>

#include "engine/scene/Node.h"
#include "foundations/Using.h"

namespace rosarium::collection {

// Whether the player has yet to look at something. Copies share it, so a list need not be made anew when
// it goes.
class NewMark {
  public:
    explicit NewMark(bool isNew = false) : _state(std::make_shared<State>(isNew)) {}

    bool IsNew() const { return _state->isNew; }
    // For the cell that shows the record now.
    void ShowOn(Node& stamp) const {
        _state->stamp = stamp;
        stamp.SetActive(IsNew());
    }
    void Clear() const {
        _state->isNew = false;
        if (_state->stamp) _state->stamp->SetActive(false);
    }

  private:
    struct State {
        bool isNew;
        Ref<Node> stamp;
    };
    std::shared_ptr<State> _state;
};

}  // namespace rosarium::collection
