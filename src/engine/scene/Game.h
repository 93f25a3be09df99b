#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/scene/Clock.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"

namespace engine {

// One running game: everything that the process keeps hangs on it. `main` and every test make one anew.
class Game {
  public:
    Game();
    ~Game();
    Game(const Game&) = delete;

    static Game& Current() { return *_current; }

    // The process-wide instance of T, made on first use and destroyed in reverse order with the game.
    template <class T>
    T& Keep() {
        auto& place = _kept[typeid(T)];
        if (!place) {
            auto made = std::make_shared<T>();
            _kept[typeid(T)] = made;
            _keptOrder.push_back(made);
        }
        return *static_cast<T*>(_kept[typeid(T)].get());
    }
    // Puts a given object in T's place: a service chosen by `main` or by a test.
    template <class T>
    T& Keep(std::shared_ptr<T> given) {
        _keptOrder.push_back(given);
        _kept[typeid(T)] = given;
        return *given;
    }
    template <class T>
    T* Find() const {
        auto found = _kept.find(typeid(T));
        return found == _kept.end() ? nullptr : static_cast<T*>(found->second.get());
    }

    // The present scene's tree, and what survives scene changes; the latter is drawn on top.
    Node& SceneRoot() { return *_sceneRoot; }
    Node& LastingRoot() { return *_lastingRoot; }
    std::vector<Node*> Roots() { return {_sceneRoot.get(), _lastingRoot.get()}; }

    const Clock& Time() const { return _clock; }
    Routines& AllRoutines() { return _routines; }
    Tweens& AllTweens() { return _tweens; }

    // --- one frame ---
    // What the rest of the engine does at its fixed place in each frame, in the order of registration.
    enum class Phase { Begin, Deliver, Input, Draw, End };
    void At(Phase phase, std::function<void()> action) { _actions[phase].push_back(std::move(action)); }
    void Frame(double realSeconds);

    // Something visible is different from the last drawn frame.
    void MarkChanged() { _changed = true; }
    bool TakeChanged() { return std::exchange(_changed, false); }

    // --- for nodes and components ---
    void Bury(std::unique_ptr<Object> object) { _buried.push_back(std::move(object)); }
    void Activated(Component& component);
    void AskToArrange(Node& node);
    // Lays out now what waits for the frame's layout step.
    void ArrangeNow();
    // The same after whatever is new has started, as before each frame is drawn.
    void MakeReady();

  private:
    // The components that a hook is called on in every frame.
    struct Calls {
        void (Component::*hook)();
        bool Component::* wanted;
        bool Component::* listed;
        std::vector<Ref<Component>> components = {};
    };

    void Run(Phase phase);
    void Run(Calls& calls);
    void StartNew();
    void FreeBuried();

    ObjectTable _objects;
    Clock _clock;
    Routines _routines{_clock};
    Tweens _tweens;
    std::unordered_map<std::type_index, std::shared_ptr<void>> _kept;
    std::vector<std::shared_ptr<void>> _keptOrder;
    std::map<Phase, std::deque<std::function<void()>>> _actions;  // they may add others while they run

    std::deque<Ref<Component>> _toStart;
    Calls _updates{&Component::Update, &Component::_wantsUpdate, &Component::_inUpdates};
    Calls _lateUpdates{&Component::LateUpdate, &Component::_wantsLateUpdate, &Component::_inLateUpdates};
    std::vector<Ref<Node>> _toArrange;
    std::vector<std::unique_ptr<Object>> _buried;
    bool _changed = true;

    std::unique_ptr<Node> _sceneRoot;
    std::unique_ptr<Node> _lastingRoot;

    static inline Game* _current = nullptr;
};

}  // namespace engine
