#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Texture.h"

union SDL_Event;

namespace engine {

// Where frames go: a window, or a picture in memory that needs neither screen nor graphics card. Both make a
// drawing context and keep it current on the thread that opened them.
class Display {
  public:
    virtual ~Display() = default;

    // In pixels.
    virtual int Width() const = 0;
    virtual int Height() const = 0;
    virtual void Resize(int width, int height) = 0;
    // Pixels to one unit of pointer events.
    virtual float Density() const = 0;

    // False when no event is waiting.
    virtual bool NextEvent(SDL_Event& event) = 0;
    // Whether Present() waits for the screen from now on; not every display can.
    virtual bool SetVerticalSync(bool on) = 0;
    virtual void Present() = 0;

    // Throws the drawing context away with all that it held, as phones do, and makes a new one. The renderer
    // has to be told.
    virtual void RenewContext() = 0;
    // What stands for the screen; none when that is the window itself.
    virtual std::shared_ptr<Texture> Canvas() const { return nullptr; }
};

struct OpenedDisplay {
    std::unique_ptr<Display> display;
    std::string error;  // why there is none
};

// The size is in the units of the desktop.
OpenedDisplay OpenWindow(const std::string& title, int width, int height);
OpenedDisplay OpenOffscreen(int width, int height);
// A small box of the desktop's own, for what keeps the window from opening. Waits until it is closed; without a
// screen nothing comes.
void ShowMessage(const std::string& title, const std::string& text);

}  // namespace engine
