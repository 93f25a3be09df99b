#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// The finger or the mouse, as it is during one frame. Places are in pixels from the screen's lower left
// corner.
struct Pointer {
    Vector2 place;
    bool down = false;      // touches the screen
    bool pressed = false;   // began to in this frame
    bool released = false;  // ended it in this frame
    float wheel = 0;        // turned this far in this frame, upwards positive
};

}  // namespace engine
