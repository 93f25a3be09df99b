#pragma once

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Game.h"
#include "foundations/TypeName.h"

namespace rosarium {

// A manager of which a game has one, made when it is first asked for.
//     class BadgeManager : public Singleton<BadgeManager> { … };
//     BadgeManager::Instance().Refresh();
template <class T>
class Singleton {
  public:
    static T& Instance() { return Game::Current().Keep<T>(); }
};

// A component of which a game has one at a time: it stands in some layout and goes with its node. A second
// one takes itself off its node again.
template <class T>
class SingletonComponent : public Component {
  public:
    // None, with a warning, while no layout has brought one.
    static T* Instance() {
        T* present = Present().Get();
        if (!present) LOG_WARNING("{}is nothing", TypeName<T>());
        return present;
    }

  protected:
    void Created() override { CheckInstance(); }
    // False when there is another one already, and this one goes.
    bool CheckInstance() {
        auto* self = static_cast<T*>(this);
        Ref<T>& present = Present();
        if (!present) present = self;
        if (present == self) return true;
        Destroy();
        return false;
    }

  private:
    struct Place {
        Ref<T> component;
    };
    static Ref<T>& Present() { return Game::Current().Keep<Place>().component; }
};

}  // namespace rosarium
