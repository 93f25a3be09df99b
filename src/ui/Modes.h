#pragma once

#include <string>
#include <type_traits>

#include "engine/scene/Component.h"
#include "ui/OpenScene.h"

namespace rosarium {

// A scene that shows one of several screens at a time. The scene's class derives from this, chooses the first
// mode in Start, and holds what its modes share; they reach it with
// `GetNode().GetAbove<StorySceneController>()`. A mode is a layout, mostly of a Screen, which starts as in a
// scene of its own.
class Modes : public Component {
  public:
    // Closes the curtain, and puts that layout in place of the present one. An unknown one leads to the
    // title.
    void Switch(std::string layout, SceneArgument argument = {});
    template <class Argument>
    void Switch(SceneRoute<Argument> mode, std::type_identity_t<Argument> argument = {}) {
        Switch(mode.name, std::move(argument));
    }
    const SceneArgument& ModeArgument() const { return _argument; }

  private:
    void Replace(const std::string& layout, SceneArgument argument);

    Ref<Node> _mode;
    SceneArgument _argument;
};

}  // namespace rosarium
