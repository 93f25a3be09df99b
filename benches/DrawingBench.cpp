/*
 * Compares the cost of recording and drawing many textured quads in the engine with the same work
 * in SDL's renderer. Easel fixes the geometry that OurEasel and SdlEasel share, so that both sides
 * get equal input. Record times only the issuing of quads, while Draw times a whole frame up to a
 * pixel read back. OurScreen measures the same recording through a tree of nodes instead of direct
 * calls.
 */
#include <SDL.h>

#include <chrono>

#include "benches/Bench.h"
#include "engine/graphics/Renderer.h"
#include "engine/view/Stage.h"

namespace rosarium::benches {
namespace {

using namespace engine;

constexpr int Quads = 16000, Side = 1000, PictureSide = 256;

double SecondsOf(const Bench::Work& work) {
    auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

// Both draw the same pieces of the same picture to the same places of a window that nobody sees, smoothly
// filtered. One pixel is read back at the end, so that the drawing has really happened.
class Easel {
  public:
    explicit Easel(float pieceSide) : _piece(pieceSide) { SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1); }

  protected:
    // 125 columns 8 pixels apart fill the width of 1,000. Quad 130 lies in column 5 of row 1, at
    // (40, 8). The 128 rows wrap at the bottom, so row 125 starts again at the top.
    Rect PlaceOf(int i) const { return {float(i % 125 * 8), float(i / 125 * 8 % Side), _piece, _piece}; }
    // Offsets go up to 120 in both directions, so even a piece of 32 pixels ends at 152, inside
    // the picture of 256.
    Rect SourceOf(int i) const { return {float(i % 16 * 8), float(i / 16 % 16 * 8), _piece, _piece}; }

  private:
    float _piece;
};

class OurEasel : public Easel {
  public:
    using Easel::Easel;

    double Record() {
        // The list is kept between calls; without this each call would add another 16,000 quads to
        // the last.
        _list.Clear();
        // A transformation of its own for each, as every node has.
        return SecondsOf([&] {
            for (int i = 0; i < Quads; ++i) {
                Rect place = PlaceOf(i);
                _list.Quad(_picture, {1, 0, 0, 1, place.x, place.y}, {0, 0, place.width, place.height},
                           SourceOf(i), Color::White());
            }
        });
    }
    double Draw() {
        // Both easels live in one process, and the rival's renderer may have left its own context
        // current.
        SDL_GL_MakeCurrent(_window, _context);
        return SecondsOf([&] {
            // The list is built anew within the timed part, as the rival also issues its copies
            // there. The inner time is dropped.
            Record();
            _renderer.BeginFrame();
            _renderer.Draw(_list, {.world = {0, 0, Side, Side}, .clear = Color::Hex(0)});
            Keep(_renderer.Read(nullptr, {0, 0, 1, 1}));
        });
    }

  private:
    // The order of these members matters: opening the window makes its context current, and the
    // next two lines pick up what is current. The renderer and the texture need that context too.
    std::unique_ptr<Display> _display = OpenWindow("ours", Side, Side).display;
    SDL_Window* _window = SDL_GL_GetCurrentWindow();
    SDL_GLContext _context = SDL_GL_GetCurrentContext();
    Renderer _renderer{*_display};
    std::shared_ptr<Texture> _picture = Texture::Create(Pixels(PictureSide, PictureSide));
    DrawList _list;
};

class SdlEasel : public Easel {
  public:
    explicit SdlEasel(float pieceSide) : Easel(pieceSide) {
        // Off by default where a driver was chosen.
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        // SDL reads this hint when a texture is created, so it has to be set before
        // SDL_CreateTexture.
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        _window = SDL_CreateWindow("rival", 0, 0, Side, Side, 0);
        _renderer = SDL_CreateRenderer(_window, -1, SDL_RENDERER_ACCELERATED);
        if (!_renderer) throw std::runtime_error(SDL_GetError());
        _picture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC,
                                     PictureSide, PictureSide);
        Pixels pixels(PictureSide, PictureSide);
        SDL_UpdateTexture(_picture, nullptr, pixels.bytes.data(), int(pixels.RowSize()));
        SDL_SetTextureBlendMode(_picture, SDL_BLENDMODE_BLEND);
    }
    ~SdlEasel() {
        // Destroying the renderer frees its textures as well, so the picture needs no call of its
        // own.
        SDL_DestroyRenderer(_renderer);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    double Record() {
        double seconds = Copy();
        Finish();  // else it is still drawn while others are measured
        return seconds;
    }
    double Draw() {
        return SecondsOf([&] {
            SDL_RenderClear(_renderer);
            Copy();
            Finish();
        });
    }

  private:
    // Reading a pixel forces SDL to flush its batched copies and to wait for their result.
    void Finish() {
        SDL_Rect corner{0, 0, 1, 1};
        uint32_t pixel = 0;
        SDL_RenderReadPixels(_renderer, &corner, SDL_PIXELFORMAT_ABGR8888, &pixel, 4);
    }
    double Copy() {
        return SecondsOf([&] {
            for (int i = 0; i < Quads; ++i) {
                Rect place = PlaceOf(i), source = SourceOf(i);
                SDL_Rect from{int(source.x), int(source.y), int(source.width), int(source.height)};
                SDL_FRect to{place.x, place.y, place.width, place.height};
                // Source rectangles are whole pixels and targets are floats; all offsets are
                // multiples of 8, so the cast loses nothing.
                SDL_RenderCopyF(_renderer, _picture, &from, &to);
            }
        });
    }

    SDL_Window* _window = nullptr;
    SDL_Renderer* _renderer = nullptr;
    SDL_Texture* _picture = nullptr;
};

// A full screen of images below one node, which moves each time.
class OurScreen {
  public:
    OurScreen() {
        Node& canvas = _game.SceneRoot().AddChild();
        canvas.Add<Canvas>();
        _list = canvas.AddChild("List");
        auto sprite = Sprite::Whole(Texture::Create(Pixels(8, 8)));
        for (int i = 0; i < Nodes; ++i) {
            Node& node = _list->AddChild();
            node.Add<Image>().SetSprite(sprite);
            node.SetSize({8, 8});
            // 90 images to a row, 8 units apart: image 95 sits at (40, 8), and the last one, 1999,
            // is in row 22.
            node.SetAnchoredPosition({float(i % 90 * 8), float(i / 90 * 8)});
        }
        // One frame before any timing, so that the work of the first frame is not measured.
        _game.Frame(0);
    }
    // For one quad.
    double Record() {
        // 16,000 / 2,000 makes 8 rounds, which record as many quads as the rival copies. Dividing
        // by Quads then gives the time of one.
        return SecondsOf([&] {
                   for (int i = 0; i < Quads / Nodes; ++i) {
                       _list->SetAnchoredPosition(_list->AnchoredPosition() + Vector2{0, 1});
                       _stage.Record(_stage.ScreenCamera(), _drawn);
                   }
               }) /
               Quads;
    }

  private:
    static constexpr int Nodes = 2000;

    Game _game;
    Stage& _stage = _game.Keep<Stage>();
    Ref<Node> _list;
    DrawList _drawn;
};

BENCH("recording one of 2,000 nodes that have all moved, against SDL_RenderCopyF", 1) {
    OurScreen ours;
    SdlEasel rival(8);
    // Ours is already the time of one quad; only the rival's total still has to be divided.
    bench.Figure("s", [&] { return ours.Record(); }, [&] { return rival.Record() / Quads; });
}

BENCH("recording a quad, against SDL_RenderCopyF", 1) {
    OurEasel ours(8);
    SdlEasel rival(8);
    bench.Figure("s", [&] { return ours.Record() / Quads; }, [&] { return rival.Record() / Quads; });
}

BENCH("drawing 16,000 quads of 8 pixels, against SDL's renderer", 1) {
    OurEasel ours(8);
    SdlEasel rival(8);
    bench.Figure("s", [&] { return ours.Draw(); }, [&] { return rival.Draw(); });
}

// Each piece covers 16 times the pixels of the bench before, while the places stay 8 apart. The
// pieces therefore overlap and filling weighs more against recording.
BENCH("drawing 16,000 quads of 32 pixels, against SDL's renderer", 1) {
    OurEasel ours(32);
    SdlEasel rival(32);
    bench.Figure("s", [&] { return ours.Draw(); }, [&] { return rival.Draw(); });
}

}  // namespace
}  // namespace rosarium::benches
