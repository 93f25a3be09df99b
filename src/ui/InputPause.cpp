/*
 * Switches input off while pauses live, and back on when the last of those that overlap ends. They
 * share one Held, found through the weak pointer in Latest, and its destructor does the switching
 * back. Its mark is a node in the scene, so a Held whose mark is gone no longer counts.
 */
#include "ui/InputPause.h"

#include "core/IUIManager.h"
#include "engine/input/Input.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Game.h"

namespace rosarium {

struct InputPause::Held {
    ~Held() {
        if (!sceneMark) return;
        sceneMark->Destroy();
        if (wasOn && !Game::Current().Keep<Scenes>().IsChanging()) UIManager::Instance().InputOK();
    }

    Ref<Node> sceneMark = Game::Current().SceneRoot().AddChild("InputPause");  // goes with the scene
    bool wasOn = false;
};

struct InputPause::Latest {
    std::weak_ptr<Held> held;
};

InputPause::InputPause() {
    std::weak_ptr<Held>& latest = Game::Current().Keep<Latest>().held;
    _held = IsHeld() ? latest.lock() : std::make_shared<Held>();
    latest = _held;
    // Input may have come on since the first of them began: behind the curtain, which has opened.
    if (Game::Current().Keep<Input>().IsOn()) _held->wasOn = true;
    UIManager::Instance().InputNG();
}

bool InputPause::IsHeld() {
    std::shared_ptr<Held> held = Game::Current().Keep<Latest>().held.lock();
    return held && held->sceneMark;
}

void InputPause::SetAside::Begin() {
    if (!IsHeld()) return;
    // With Latest emptied, a pause begun in the dialog makes a Held of its own instead of joining
    // this one.
    _held = std::exchange(Game::Current().Keep<Latest>().held, {});
    UIManager::Instance().InputOK();
}

void InputPause::SetAside::End() {
    std::shared_ptr<Held> held = std::exchange(_held, {}).lock();
    // The pause may have ended, or its scene gone, while the dialog was open; then input is not
    // switched off again.
    if (!held || !held->sceneMark) return;
    Game::Current().Keep<Latest>().held = held;
    UIManager::Instance().InputNG();
}

}  // namespace rosarium
