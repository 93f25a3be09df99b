#include "ui/InputPause.h"

#include <vector>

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
    bool wasOn = Game::Current().Keep<Input>().IsOn();
};

struct InputPause::Pauses {
    static std::vector<std::weak_ptr<Held>>& OfThisScene() {
        auto& all = Game::Current().Keep<Pauses>().all;
        std::erase_if(all, [](auto& held) { return held.expired() || !held.lock()->sceneMark; });
        return all;
    }

    std::vector<std::weak_ptr<Held>> all;
};

// Inside a pause a dialog may have got input; what it sends gives that back to it.
InputPause::InputPause() {
    auto& pauses = Pauses::OfThisScene();
    if (pauses.empty() || Game::Current().Keep<Input>().IsOn()) {
        pauses.push_back(_held = std::make_shared<Held>());
    } else {
        _held = pauses.back().lock();
    }
    UIManager::Instance().InputNG();
}

bool InputPause::IsHeld() { return !Pauses::OfThisScene().empty(); }

}  // namespace rosarium
