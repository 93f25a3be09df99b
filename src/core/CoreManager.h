#pragma once

#include "engine/scene/Object.h"
#include "foundations/Singleton.h"

namespace rosarium {

class BvRoundManager;
class ResourceDataManager;
class SonarSoundSubSystem;
class UserBadge;

// The services that every screen reaches the same way. Each is made on first use, by the floor that it lives
// on.
class CoreManager : public Singleton<CoreManager> {
  public:
    SonarSoundSubSystem& Sound();
    class ResourceDataManager& ResourceDataManager();
    class UserBadge& UserBadge();
    class BvRoundManager& BvRoundManager();

  private:
    // Those that are components lie on one node, to which the platform sends its messages by name.
    template <class T>
    T& OnNode() {
        if (!_node) _node = Game::Current().LastingRoot().AddChild("CoreManager");
        return _node->GetOrAdd<T>();
    }

    Ref<Node> _node;
};

}  // namespace rosarium
