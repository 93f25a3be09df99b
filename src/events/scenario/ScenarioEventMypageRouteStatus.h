#pragma once

#include <string>
#include <vector>

#include "engine/scene/Description.h"
#include "engine/view/Label.h"

namespace rosarium::scenario {

// One ending of a route on its plate.
class RouteEndView : public Component {
  public:
    struct Content {
        std::string name;  // without one there is no such ending
        bool isLit = false;
        bool isCleared = false;
        bool isLocked = false;
    };

    static void Describe(Description& d);
    void Show(const Content& ending);
    // The lock bursts; it takes that many seconds.
    float Unlock();

  private:
    Ref<Label> _name;
    Ref<Node> _lit, _clear, _lock, _heart, _burst;
};

// A route as its three lamps, and the endings that it branches into.
class ScenarioEventMypageRouteStatus : public Component {
  public:
    static void Describe(Description& d);
    void Show(const std::string& routeName, int litLamps);
    // In the order of `Endings`.
    RouteEndView& End(size_t index) const { return *_ends.at(index); }

  private:
    Ref<Label> _routeName;
    std::vector<Ref<Node>> _lamps;
    std::vector<Ref<RouteEndView>> _ends;
};

}  // namespace rosarium::scenario
