#pragma once

#include "foundations/Using.h"

namespace rosarium {

// Pictures of the avatar room, one for each saved outfit. They lie on the device only, and are made again when they
// are missing.
class AvatarRoomThumbnailCapture {
  public:
    static void DeleteAll();
};

}  // namespace rosarium
