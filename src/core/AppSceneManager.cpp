/*
 * Changes scenes and keeps the history that leads back. LoadScene turns input off, starts the load
 * and, if asked, records the scene with its argument; LoadPreviousScene takes entries off that
 * history and loads again through LoadScene. The latest argument is also kept apart from the
 * history, for GetArgument. A change of the active scene puts frame rate and sleep timeout back to
 * their defaults.
 */
#include "core/AppSceneManager.h"

#include <algorithm>

#include "core/IUIManager.h"
#include "core/TirelaAppManager.h"
#include "engine/layout/Scenes.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {

AppSceneManager& AppSceneManager::Instance() { return Game::Current().Keep<AppSceneManager>(); }

AppSceneManager::AppSceneManager() {
    Game& game = Game::Current();
    _owner = game.LastingRoot().AddChild("AppSceneManager");
    Scenes& scenes = game.Keep<Scenes>();
    scenes.onActiveChanged.Subscribe(*_owner, [this](auto&, auto&) { KeepPace(); });
    scenes.onUnloaded.Subscribe(*_owner, [](auto&) {
        if (TirelaAppManager::Isinitialized()) Game::Current().Keep<AppStart>().stopVoices();
    });
    // The subscription covers later changes; this call covers the scene that is already there.
    KeepPace();
}

// What a scene changes of these holds only until the next one.
void AppSceneManager::KeepPace() {
    Game& game = Game::Current();
    game.Keep<Pace>() = {DefaultSceneFrameRate, DefaultSceneVSync != 0};
    if (auto* platform = game.Find<Platform>()) platform->device->SetSleepTimeout(DefaultSleepTimeout);
}

const std::string& AppSceneManager::ActiveScene() const { return Game::Current().Keep<Scenes>().Active(); }

void AppSceneManager::LoadScene(const std::string& sceneName, bool isAddScene, SceneArgument param) {
    UIManager::Instance().InputNG();
    // Returns before the history and _sceneArgument are touched, so both stay as they were before
    // the call.
    if (!Game::Current().Keep<Scenes>().Load(sceneName)) return RecoverFromUnknownScene();
    if (isAddScene) {
        // Loading the recorded scene again replaces its entry: A, B and then B gives A, B and not
        // A, B, B.
        if (!_arguments.empty() && _arguments.back().sceneName == sceneName) _arguments.pop_back();
        SetParam(sceneName, param);
    }
    _sceneArgument = std::move(param);
}

// The player stays where he is: the curtain opens when the change would have happened, since it ignores a
// fade that is asked for inside the callback of another.
void AppSceneManager::RecoverFromUnknownScene() {
    // Captures nothing, since the lambda itself is gone when its routine goes on after NextFrame.
    auto recover = []() -> Routine<> {
        co_await NextFrame();
        UIManager::Instance().FadeIn([] { UIManager::Instance().InputOK(); });
    };
    Game::Current().AllRoutines().Start(*_owner, recover());
}

void AppSceneManager::SupplyArgument(const SceneArgument& param) {
    if (_arguments.empty()) return;
    Argument& last = _arguments.back();
    if (last.sceneName == ActiveScene() && last.param.IsNone()) last.param = param;
}

// From A, B, C it drops C, copies B, drops B too and loads it; LoadScene records it anew, which
// leaves A, B. With C alone the history runs empty and withoutHistory is loaded.
void AppSceneManager::LoadPreviousScene(const std::string& withoutHistory) {
    DeleteLastSceneHistory();
    Argument previous{withoutHistory, SceneArgument(std::monostate())};
    if (!_arguments.empty()) previous = _arguments.back();
    DeleteLastSceneHistory();
    LoadScene(previous.sceneName, true, previous.param);
}

void AppSceneManager::SetParam(const std::string& sceneName, SceneArgument param) {
    _arguments.push_back({sceneName, std::move(param)});
    onRecorded();
}

void AppSceneManager::DeleteLastSceneHistory() {
    if (!_arguments.empty()) _arguments.pop_back();
}

const AppSceneManager::Argument* AppSceneManager::GetSceneHistory(const std::string& sceneName) const {
    auto found = std::ranges::find(_arguments, sceneName, &Argument::sceneName);
    return found == _arguments.end() ? nullptr : &*found;
}

// Removes the oldest entry of that name: A, B, A becomes B, A.
void AppSceneManager::DeleteSceneHistory(const std::string& sceneName) {
    auto found = std::ranges::find(_arguments, sceneName, &Argument::sceneName);
    if (found != _arguments.end()) _arguments.erase(found);
}

}  // namespace rosarium
