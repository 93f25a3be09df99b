#pragma once

#include "engine/scene/Object.h"
#include "foundations/Singleton.h"

namespace rosarium {

class BvRoundManager;
class ISoundSubSystem;
class ResourceDataManager;
class UserBadge;

// The services that every screen reaches the same way. Each is made on first use, by the floor that it lives on.
class CoreManager : public Singleton<CoreManager> {
  public:
    ISoundSubSystem& Sound();
    class ResourceDataManager& ResourceDataManager();
    class UserBadge& UserBadge();
    class BvRoundManager& BvRoundManager();
};

}  // namespace rosarium
