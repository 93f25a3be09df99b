#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"

namespace rosarium {

// How a button looks in the home frame that the player has chosen. Without a frame, or where the frame has no
// picture for it, `own` is shown:
//
//     Image { id: _own  sprite: … }
//     FramePicture { button: menu  own: _own  stretch: 0 }
class FramePicture : public Image {
  public:
    static void Describe(Description& d);

    enum class Of { Menu, Card, Story, NewStory, Lesson, Avatar, Event, Shop, Home, Collection, Gacha };

    // All below the node, side by side; run it on a component of that node. A package that cannot be loaded
    // leaves them as they are.
    static Routine<> LoadAll(Node& node);
    // The same for a frame that she only tries on.
    static Routine<> LoadAll(Node& node, std::string frame);

  private:
    Routine<> Load(std::string frame);

    Of _button = Of::Menu;
    Ref<Node> _own;
};

}  // namespace rosarium
