#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Template.h"
#include "foundations/Using.h"

namespace rosarium {

// The cells of a view: one for each place in sight, used again for others when they leave it.
class Cells {
  public:
    // `place` puts a cell where it belongs, `fill` gives it what it shows there.
    using Act = std::function<void(Node& cell, int index)>;
    void Show(int begin, int end, const Act& place, const Act& fill);
    // What they show is out of date: the next Show fills all again.
    void Outdate() { _outdated = true; }

    // None while that place is out of sight.
    Node* At(int index) const;
    int IndexOf(const Node& cell) const;  // −1: none of these, or spare
    size_t Count() const { return _cells.size(); }
    // Any cell, to measure with.
    Node& Sample();
    // Before the first use. `made` gets each new cell once.
    void Begin(TemplateRef layout, Node& parent, std::function<void(Node&)> made = {});

  private:
    struct Cell {
        Ref<Node> node;
        int index = -1;
    };

    Cell Make();

    TemplateRef _layout;
    Ref<Node> _parent;
    std::function<void(Node&)> _made;
    std::vector<Cell> _cells;  // those in sight in their order, then the spare ones
    int _begin = 0;
    int _end = 0;
    bool _outdated = true;
};

}  // namespace rosarium
