#pragma once

#include <string>

#include "avatar/rig/AvatarController.h"
#include "avatar/rig/RoomPicture.h"

namespace rosarium {

// Her face before her room's background, as other players will see it: PNG files in Base64.
struct AvatarSnapshot {
    std::string image;
    std::string halfImage;
};

class ThumbnailCapture : public Component {
  public:
    static void Describe(Description& d);

    // Made out of sight, below the screen's node. Both are empty where nothing can be drawn.
    static Routine<AvatarSnapshot> Take(Ref<Node> screen, const AvatarDataManager& data);

  private:
    static constexpr int Width = 360;
    static constexpr int Height = 360;

    std::string CreateImageBySize(int width, int height);

    Ref<RoomPicture> _captureBg;
    Ref<AvatarController> _captureMyAvatar;
};

}  // namespace rosarium
