#include "engine/scene/Game.h"

#include <algorithm>

#include "engine/base/Log.h"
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
    _sceneRoot->Die();
    _lastingRoot->Die();
    _sceneRoot->ReleaseTree();
    _lastingRoot->ReleaseTree();
    _routines.Sweep();
    _sceneRoot.reset();
    _lastingRoot.reset();
    FreeBuried();
    _actions.clear();
    while (!_keptOrder.empty()) {
        std::erase_if(_kept, [&](auto& entry) { return entry.second == _keptOrder.back(); });
        _keptOrder.pop_back();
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
    auto call = [](std::vector<Ref<Component>>& list, bool Component::*wants, bool Component::*listed, auto hook) {
        size_t count = list.size(), kept = 0;
        for (size_t i = 0; i < count; ++i) {
            Component* component = list[i].Get();
            if (component && component->_active) (component->*hook)();
            // It may have been destroyed by its own hook, and the list may have grown.
            component = list[i].Get();
            if (!component) continue;
            if (component->_active && component->*wants) {
                list[kept++] = list[i];
            } else {
                component->*listed = false;
            }
        }
        list.erase(list.begin() + kept, list.begin() + count);
    };
    call(_updating, &Component::_wantsUpdate, &Component::_inUpdates, &Component::Update);
    _routines.Step(false);
    _tweens.Step(_clock.Delta(), static_cast<float>(realSeconds));
    StartNew();
    call(_lateUpdating, &Component::_wantsLateUpdate, &Component::_inLateUpdates, &Component::LateUpdate);
    StartNew();
    ArrangeNow();
    Run(Phase::Draw);
    _routines.Step(true);
    Run(Phase::End);
    _routines.Sweep();
    FreeBuried();
}

void Game::Run(Phase phase) {
    auto& actions = _actions[phase];
    for (size_t i = 0; i < actions.size(); ++i) actions[i]();
}

void Game::Activated(Component& component) {
    if (!component._started) {
        _toStart.push_back(component);
        return;
    }
    if (component._wantsUpdate && !std::exchange(component._inUpdates, true)) _updating.push_back(component);
    if (component._wantsLateUpdate && !std::exchange(component._inLateUpdates, true)) {
        _lateUpdating.push_back(component);
    }
}

void Game::StartNew() {
    // Starting one may activate others: they start in the same sweep.
    for (size_t i = 0; i < _toStart.size(); ++i) {
        Component* component = _toStart[i].Get();
        if (!component || !component->_active || component->_started) continue;
        component->_started = true;
        Activated(*component);
        component->Start();
    }
    _toStart.clear();
}

void Game::AskToArrange(Node& node) { _toArrange.push_back(node); }

void Game::ArrangeNow() {
    // Parents first: what they give their children decides how those are laid out. A few rounds settle every nesting;
    // the limit only guards against two components that contradict each other for ever.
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
        std::sort(waiting.begin(), waiting.end(), [](auto& a, auto& b) {
            return a.depth != b.depth ? a.depth < b.depth : a.node < b.node;
        });
        const Node* last = nullptr;
        for (auto& [depth, node] : waiting) {
            if (std::exchange(last, node) == node) continue;
            for (size_t i = 0; i < node->_arrangers.size(); ++i) {
                if (node->_arrangers[i]->IsActive()) node->_arrangers[i]->Arrange();
            }
        }
        StartNew();
    }
    _toArrange.clear();
}

void Game::FreeBuried() {
    // The end of one may bury others.
    while (!_buried.empty()) std::exchange(_buried, {}).clear();
}

}  // namespace engine
