#pragma once

#include <deque>
#include <functional>

namespace rosarium {

// What a screen shows when it opens, one thing after the other. Each calls Next when it has gone.
//
//     _opening.Add([this] { _stamps->Show([this] { _opening.Next(); }); });
//     _opening.Next();
//
// For steps that tell their end by a callback. Routines need no queue: they wait for each other.
class InitInsertWindowController {
  public:
    void Add(std::function<void()> action) { _actions.push_back(std::move(action)); }
    bool HasNext() const { return _cursor < _actions.size(); }
    void Next() {
        if (!HasNext()) {
            _finish = true;
            return;
        }
        // On first: it may be over before it returns.
        _actions[_cursor++]();
    }
    // The last one has gone, too.
    bool IsFinish() const { return _finish; }

  private:
    std::deque<std::function<void()>> _actions;  // stays in place while more are added
    size_t _cursor = 0;
    bool _finish = false;
};

}  // namespace rosarium
