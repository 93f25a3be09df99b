#pragma once

#include <chrono>
#include <string>

#include "engine/graphics/Display.h"
#include "engine/scene/Game.h"

namespace engine {

// How fast the frames follow each other; may change at any time.
struct Pace {
    int framesPerSecond = 30;  // without vertical sync
    bool verticalSync = false;
    // Set in a frame: the next one follows at once. For work in several steps that the player only waits for.
    bool hurries = false;
};

// Runs the game's frames by the real clock. Those that a hurry puts between the others are not drawn.
class Pacer {
  public:
    explicit Pacer(Game& game) : _game(game) {}

    void WaitForFrame() const;
    // `isSynced`: showing a picture waits for the display.
    void Frame(bool isSynced = false);

  private:
    using Time = std::chrono::steady_clock;

    Game& _game;
    Time::time_point _last = Time::now();
    Time::time_point _next = _last;
    Time::time_point _nextDrawn = _last;
};

// Shows the game on the display and hands its events on, until the player closes the window or the game asks
// for its end. Returns the number of frames shown.
int RunLoop(Game& game, Display& display);

// What she has copied, here or in another program. There has to be a window.
std::string CopiedText();

// What the window tells and whoever wants to hears.
struct AppEvents {
    Signal<bool> onFocus;  // true: got it
    Signal<bool> onPause;  // true: went to the background
    Signal<> onQuit;
    Signal<> onLowMemory;
    bool asksForEnd = false;
};

}  // namespace engine
