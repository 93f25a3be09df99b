#include "engine/scene/Game.h"

#include <algorithm>

#include "engine/base/Guarded.h"
#include "engine/scene/Arranger.h"

namespace engine {

Game::Game() {
    _current = this;
    ObjectTable::_current = &_objects;
    for (auto* root : {&_sceneRoot, &_lastingRoot}) {
        *root = std::make_unique<Node>();
        (*root)->BecomeLive();
        (*root)->RefreshActive();
    }
}

Game::~Game() {
    for (auto* root : {&_sceneRoot, &_lastingRoot}) (*root)->Die();
    for (auto* root : {&_sceneRoot, &_lastingRoot}) (*root)->ReleaseTree();
    while (_routines.Count() > 0) _routines.Sweep();
    _tweens = {};
    _sceneRoot.reset();
    _lastingRoot.reset();
    FreeBuried();
    _actions.clear();
    while (!_keptOrder.empty()) {
        // Its end may ask for others, which are then made once more.
        std::shared_ptr<void> last = std::move(_keptOrder.back());
        _keptOrder.pop_back();
        std::erase_if(_kept, [&](auto& entry) { return entry.second == last; });
    }
    _current = nullptr;
    ObjectTable::_current = nullptr;
}

void Game::Frame(double realSeconds) {
    _clock.Advance(realSeconds);
    Run(Phase::Begin);
    Run(Phase::Deliver);
    Run(Phase::Input);
    StartNew();
    Run(_updates);
    _routines.Step(false);
    _tweens.Step(_clock);
    StartNew();
    Run(_lateUpdates);
    MakeReady();
    Run(Phase::Draw);
    _routines.Step(true);
    Run(Phase::End);
    _routines.Sweep();
    FreeBuried();
}

void Game::Run(Phase phase) {
    auto& actions = _actions[phase];
    for (size_t i = 0; i < actions.size(); ++i) Guarded("a part of the frame", actions[i]);
}

void Game::Run(Calls& calls) {
    auto& list = calls.components;
    size_t count = list.size(), kept = 0;
    for (size_t i = 0; i < count; ++i) {
        Component* component = list[i].Get();
        if (component && component->_active) component->RunHook(calls.hook);
        // It may have been destroyed by its own hook, and the list may have grown.
        component = list[i].Get();
        if (!component) continue;
        if (component->_active && component->*calls.wanted) {
            list[kept++] = list[i];
        } else {
            component->*calls.listed = false;
        }
    }
    list.erase(list.begin() + kept, list.begin() + count);
}

void Game::Activated(Component& component) {
    if (!component._started) {
        _toStart.push_back(component);
        return;
    }
    for (Calls* calls : {&_updates, &_lateUpdates}) {
        if (component.*calls->wanted && !std::exchange(component.*calls->listed, true)) {
            calls->components.push_back(component);
        }
    }
}

void Game::StartNew() {
    // Starting one may activate others, or ask for everything to be ready: all start in the same sweep.
    while (!_toStart.empty()) {
        Component* component = _toStart.front().Get();
        _toStart.pop_front();
        if (!component || !component->_active || std::exchange(component->_started, true)) continue;
        Activated(*component);
        component->RunHook(&Component::Start);
    }
}

void Game::AskToArrange(Node& node) { _toArrange.push_back(node); }

void Game::ArrangeNow() {
    // Parents first: what they give their children decides how those are laid out. A few rounds settle every
    // nesting; the limit only guards against two components that contradict each other for ever.
    for (int round = 0; round < 16 && !_toArrange.empty(); ++round) {
        struct Waiting {
            int depth;
            Node* node;
        };
        std::vector<Waiting> waiting;
        for (auto& ref : std::exchange(_toArrange, {})) {
            Node* node = ref.Get();
            if (!node || node->_arrangers.empty() || !node->_activeInTree) continue;
            int depth = 0;
            for (Node* above = node->Parent(); above; above = above->Parent()) ++depth;
            waiting.push_back({depth, node});
        }
        std::sort(waiting.begin(), waiting.end(),
                  [](auto& a, auto& b) { return a.depth != b.depth ? a.depth < b.depth : a.node < b.node; });
        const Node* last = nullptr;
        for (auto& [depth, node] : waiting) {
            if (std::exchange(last, node) == node) continue;
            for (size_t i = 0; i < node->_arrangers.size(); ++i) {
                Arranger* arranger = node->_arrangers[i];
                if (arranger->IsActive()) Guarded("a layout", [&] { arranger->Arrange(); });
            }
        }
        StartNew();
    }
    _toArrange.clear();
}

void Game::MakeReady() {
    StartNew();
    ArrangeNow();
}

void Game::FreeBuried() {
    // The end of one may bury others.
    while (!_buried.empty()) std::exchange(_buried, {}).clear();
}

}  // namespace engine
