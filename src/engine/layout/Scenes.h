#pragma once

#include <string>

#include "engine/layout/Template.h"
#include "engine/scene/Signal.h"

namespace engine {

// One scene at a time, each a layout by that name; the next one takes its place when the next frame begins.
class Scenes {
  public:
    Scenes();

    bool Has(const std::string& name) const;
    // False, and nothing changes, when there is no such scene.
    bool Load(const std::string& name);
    const std::string& Active() const { return _active; }
    bool IsChanging() const { return !_next.empty(); }

    Signal<const std::string&> onUnloaded;
    Signal<const std::string&, const std::string&> onActiveChanged;  // from, to

  private:
    void Change();

    std::string _active;
    std::string _next;
};

}  // namespace engine
