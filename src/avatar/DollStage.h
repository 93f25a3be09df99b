#pragma once

#include <string_view>

#include "avatar/rig/AvatarController.h"
#include "avatar/rig/RoomPicture.h"

namespace rosarium::avatar {

// One doll, large, before the room's background: what is seen above the drawer while dressing and shopping.
class DollStage : public Component {
  public:
    static void Describe(Description& d);

    // Hers or his. Before a partner has been chosen, nobody stands there for him.
    RoutineHandle Show(const AvatarDataManager& data, std::string_view avatarType);
    AvatarController& Doll() const { return *_doll; }
    // She has something new on.
    void Sparkle();

  private:
    static Routine<> WaitFor(RoutineHandle background, RoutineHandle doll);

    Ref<RoomPicture> _bgAvatar;
    Ref<AvatarController> _doll;
    Ref<Node> _soles;
    TemplateRef _sparkle;
};

}  // namespace rosarium::avatar
