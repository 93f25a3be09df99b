#pragma once

#include <filesystem>
#include <functional>
#include <memory>

#include "engine/graphics/Pixels.h"

namespace engine {

// Mipmapped is for pictures that are often shown at less than half their size.
enum class TextureFilter : uint8_t { Linear, Nearest, Mipmapped };
enum class TextureWrap : uint8_t { Clamp, Repeat };

struct TextureOptions {
    TextureFilter filter = TextureFilter::Linear;
    TextureWrap wrap = TextureWrap::Clamp;
    // Gives its place on the card to others when it has not been seen for a while. Needs a source.
    bool isPassing = false;
};

struct TextureBin;

// A picture for drawing. It goes to the graphics card when it is first drawn, so that any thread may make
// one, and goes there again after the card has lost its memory. Regions are measured in pixels from the top
// left corner.
class Texture {
  public:
    // Gives the same picture again, for instance by decoding its file.
    using Source = std::function<Pixels()>;

    // Without a source the texture keeps its pixels in main memory.
    static std::shared_ptr<Texture> Create(Pixels pixels, TextureOptions options = {}, Source source = {});
    // From a PNG or JPEG file, which has to stay: it is decoded when it is drawn. None, with a log line, when
    // it is no picture.
    static std::shared_ptr<Texture> Load(const std::filesystem::path& file, TextureOptions options = {});
    // Something to draw into. Transparent at first, and again after a lost context.
    static std::shared_ptr<Texture> Target(int width, int height, TextureOptions options = {});

    // How many exist: for whoever measures.
    static int Count();

    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vector2 Size() const { return {float(_width), float(_height)}; }
    Rect Whole() const { return {0, 0, float(_width), float(_height)}; }
    const TextureOptions& Options() const { return _options; }

    // Replaces a region; seen from the next drawing on. Not for targets.
    void Update(int x, int y, const Pixels& part);
    // The same for a region that has not been shown yet.
    void Add(int x, int y, const Pixels& part);
    // Another number whenever that which was shown looks different.
    uint64_t Contents() const { return _contents; }

  private:
    friend class Renderer;
    Texture(int width, int height, TextureOptions options);

    // Brings the card's copy up to date and binds it to the active unit.
    void Bind(const std::shared_ptr<TextureBin>& bin);
    // The same, as the place where drawing goes.
    void BindAsTarget(const std::shared_ptr<TextureBin>& bin);
    // Frees the card's copy.
    void LeaveCard();
    void Upload();
    void UploadChange();

    int _width;
    int _height;
    TextureOptions _options;
    bool _isTarget = false;
    Pixels _pixels;
    Source _source;
    uint64_t _contents = 0;
    uint64_t _seen = 0;  // of a passing one: the renderer's last frame that showed it
    // The part of _pixels that the card has not seen: left, top, right, bottom.
    int _changed[4] = {};

    unsigned _name = 0;
    unsigned _framebuffer = 0;
    std::shared_ptr<TextureBin> _bin;
};

}  // namespace engine
