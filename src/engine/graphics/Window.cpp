/*
 * Puts a window with an OpenGL ES 3.0 context behind the Display interface by means of SDL.
 * OpenWindow hands the object out only when Open got as far as a context, else the error text that
 * SDL holds. Width and Height are pixels of the drawing surface, while SDL sizes windows in units
 * of its own; Density is the ratio between the two. ShowMessage needs no such window.
 */
#include <SDL.h>

#include <csignal>

#include "engine/base/Log.h"
#include "engine/graphics/Display.h"

namespace engine {
namespace {

// When no display answers, SDL takes a picture in memory for one, and the program would run on unseen.
bool IsUnseen() {
    // Whoever asks for a driver by the hint gets it, even the unseen one; it is refused only when
    // SDL came to it by itself.
    const char* wanted = SDL_GetHint(SDL_HINT_VIDEODRIVER);
    return (!wanted || !*wanted) && SDL_GetCurrentVideoDriver() == std::string_view("offscreen");
}

class Window : public Display {
  public:
    ~Window() override {
        // The context goes before its window, and both before the video system. Either may be null
        // when Open stopped halfway.
        if (_context) SDL_GL_DeleteContext(_context);
        if (_window) SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    bool Open(const std::string& title, int width, int height) {
        // Else a click is lost that brings the window forward, or that a slow frame finds together with the
        // focus.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
        // SDL_SetError returns -1, so this gives false and leaves the text for OpenWindow to
        // fetch.
        if (IsUnseen()) return SDL_SetError("no display answers") == 0;
        // SDL reads these while it makes the window and the context, so they have to be set before
        // both.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
        _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                                   height, flags);
        if (_window) _context = SDL_GL_CreateContext(_window);
        return _context != nullptr;
    }

    int Width() const override { return PixelSize().first; }
    int Height() const override { return PixelSize().second; }
    void Resize(int width, int height) override {
        float density = Density();
        // From pixels to window units: 1600 pixels at a density of 2 ask for 800.
        SDL_SetWindowSize(_window, std::lround(width / density), std::lround(height / density));
    }
    float Density() const override {
        int width = 0;
        SDL_GetWindowSize(_window, &width, nullptr);
        return width > 0 ? float(Width()) / width : 1;
    }

    bool NextEvent(SDL_Event& event) override { return SDL_PollEvent(&event); }
    bool SetVerticalSync(bool on) override {
        // Tells whether sync is on now, not whether the call went well: switching it off gives
        // false too.
        if (SDL_GL_SetSwapInterval(on) == 0) return on;
        LOG_WARNING("vertical sync cannot be set: {}", SDL_GetError());
        return false;
    }
    void Present() override { SDL_GL_SwapWindow(_window); }

    void RenewContext() override {
        // Everything that lived in the old context is gone after this, so the renderer has to be
        // restored before it draws again.
        SDL_GL_DeleteContext(_context);
        _context = SDL_GL_CreateContext(_window);
    }

  private:
    std::pair<int, int> PixelSize() const {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(_window, &width, &height);
        return {width, height};
    }

    SDL_Window* _window = nullptr;
    SDL_GLContext _context = nullptr;
};

}  // namespace

OpenedDisplay OpenWindow(const std::string& title, int width, int height) {
    auto window = std::make_unique<Window>();
    if (!window->Open(title, width, height)) return {nullptr, SDL_GetError()};
    return {std::move(window), {}};
}

void ShowMessage(const std::string& title, const std::string& text) {
    // SDL makes events of them, which nobody takes while the box is open.
    for (int wish : {SIGINT, SIGTERM}) std::signal(wish, SIG_DFL);
    if (SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_WARNING, title.c_str(), text.c_str(), nullptr) != 0)
        LOG_INFO("no message box: {}", SDL_GetError());
}

}  // namespace engine
