#pragma once

#include "engine/graphics/Display.h"
#include "engine/scene/Game.h"

namespace engine {

// How fast the frames follow each other; may change at any time.
struct Pace {
    int framesPerSecond = 30;   // without vertical sync
    bool verticalSync = false;
};

// Shows the game on the display and hands its events on, until the player closes the window or the game asks for its
// end. Returns the number of frames shown.
int RunLoop(Game& game, Display& display);

// What the window tells and whoever wants to hears.
struct AppEvents {
    Signal<bool> onFocus;  // true: got it
    Signal<bool> onPause;  // true: went to the background
    Signal<> onQuit;
    Signal<> onLowMemory;
    bool asksForEnd = false;
};

}  // namespace engine
