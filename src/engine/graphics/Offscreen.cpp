/*
 * Draws without a window: an EGL context is made current with no surface, and a texture serves as
 * the canvas. OpenOffscreen hands the display out if EGL, canvas and context all came up in Open,
 * else an error text. Events, vertical sync and presenting do nothing here, so the picture has to
 * be fetched from the canvas.
 */
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <fmt/format.h>

#include "engine/graphics/Display.h"

namespace engine {
namespace {

class Offscreen : public Display {
  public:
    ~Offscreen() override { DropContext(); }

    bool Open(int width, int height) {
        _egl = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        // Never closed again: the library gives the same one to everybody in this process.
        if (!eglInitialize(_egl, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API)) return false;
        Resize(width, height);
        return MakeContext();
    }

    int Width() const override { return _canvas->Width(); }
    int Height() const override { return _canvas->Height(); }
    // Open comes by here before there is a context; MakeContext then makes its own current.
    void Resize(int width, int height) override {
        _canvas = Texture::Target(width, height);
        // Another display may have been opened since.
        if (_context) eglMakeCurrent(_egl, EGL_NO_SURFACE, EGL_NO_SURFACE, _context);
    }
    float Density() const override { return 1; }

    bool NextEvent(SDL_Event&) override { return false; }
    bool SetVerticalSync(bool) override { return false; }
    void Present() override {}
    void RenewContext() override {
        DropContext();
        MakeContext();
    }
    std::shared_ptr<Texture> Canvas() const override { return _canvas; }

  private:
    bool MakeContext() {
        // A surface type of 0 asks for none; left out, EGL would insist on configurations that can
        // draw to windows.
        const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, 0, EGL_NONE};
        const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint found = 0;
        if (!eglChooseConfig(_egl, wanted, &config, 1, &found) || found == 0) return false;
        _context = eglCreateContext(_egl, config, EGL_NO_CONTEXT, version);
        return _context && eglMakeCurrent(_egl, EGL_NO_SURFACE, EGL_NO_SURFACE, _context);
    }
    void DropContext() {
        if (!_context) return;
        // EGL puts off destroying a context that is still current, so it is released first.
        eglMakeCurrent(_egl, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(_egl, _context);
        _context = nullptr;
    }

    EGLDisplay _egl = nullptr;
    EGLContext _context = nullptr;
    std::shared_ptr<Texture> _canvas;
};

}  // namespace

OpenedDisplay OpenOffscreen(int width, int height) {
    auto display = std::make_unique<Offscreen>();
    // The error is read before the display is destroyed, whose own EGL calls would overwrite it.
    if (!display->Open(width, height))
        return {nullptr, fmt::format("no drawing without a window (EGL error {:#x})", eglGetError())};
    return {std::move(display), {}};
}

}  // namespace engine
