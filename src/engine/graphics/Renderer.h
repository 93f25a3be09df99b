#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/graphics/Display.h"
#include "engine/graphics/DrawList.h"

namespace engine {

// What a camera sees, and where that is shown.
struct View {
    Rect world;
    // Where on the target, in its pixels from the lower left corner; the whole target when empty.
    Rect viewport;
    std::shared_ptr<Texture> target;  // none: the screen
    std::optional<Color> clear;       // none: drawn over what is there

    friend bool operator==(const View&, const View&) = default;
};

struct FrameCounts {
    int draws = 0;  // each once, in however many parts of the screen
    int quads = 0;
};

// Draws lists, each at once, so that a picture can also be made in the middle of a frame. One for each
// display: what it brings to the graphics card stays there as long as the display's drawing context.
class Renderer {
  public:
    // So many bytes of passing textures stay on the card unseen: a screen's ground or two, for the way back.
    static constexpr size_t roomForUnseen = 12 << 20;

    explicit Renderer(Display& display);
    ~Renderer();

    void BeginFrame();
    // The screen still shows what it did, but for these parts of it: in pixels from the lower left corner.
    // Only there it is drawn anew. None may overlap another, or what is translucent there would show twice.
    // Every frame that names none counts as new all over.
    void ChangeOnly(std::vector<Rect> parts);
    void Draw(const DrawList& list, const View& view);
    void EndFrame();
    // Of the frame that has ended last, or is being drawn.
    const FrameCounts& Counts() const { return _counts; }

    // What the screen (before the frame ends) or a target shows, with straight alpha. The part is measured
    // from the top left corner; all when empty.
    Pixels Read(const std::shared_ptr<Texture>& target = nullptr, Rect part = {});
    // Brings a texture to the graphics card now, so that its first drawing doesn't wait for it.
    void Upload(Texture& texture);

    // After the display has lost its context and has a new one. Textures come back by themselves.
    void Restore();

  private:
    struct Program;
    struct Buffer;

    void Create();
    void EmptyBin();
    void Bind(const std::shared_ptr<Texture>& texture);
    void DismissUnseen();
    void SetTarget(const View& view);
    void InEachPart(const auto& draw);
    size_t Send(const DrawList& list);
    void DrawBatch(const DrawList& list, size_t batch, size_t bufferOffset);
    const Program& ProgramFor(const DrawList::Batch& batch);

    void ShowOnWindow();
    // Pictures have their top row first, the window its lowest. So has what is kept of the window: an edge in
    // the middle of a pixel would else fall to the other side there.
    bool HasTopFirst(const std::shared_ptr<Texture>& target) const { return target || _display.Canvas(); }

    Display& _display;
    FrameCounts _counts;
    std::shared_ptr<TextureBin> _bin;
    std::shared_ptr<Texture> _plain;
    std::vector<Program> _programs;
    std::vector<Buffer> _buffers;
    std::vector<std::weak_ptr<Texture>> _passing;  // those on the card
    uint64_t _frame = 0;
    unsigned _indices = 0;
    unsigned _layout = 0;
    float _toClip[4] = {};

    std::shared_ptr<Texture> _screen;  // where the present frame is drawn; none: straight into the window
    std::shared_ptr<Texture> _kept;    // what holds the last frame, if anything does
    std::vector<Rect> _parts;          // of the screen, when only those are drawn
    std::vector<Rect> _open;           // where the present target is drawn on, from its first row on
};

}  // namespace engine
