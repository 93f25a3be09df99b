/*
 * Keeps a picture in main memory, or a source that can make it again, and brings it to the
 * graphics card when it is bound. Create, Load and Target make no GL calls; Bind uploads the whole
 * picture when the texture doesn't belong to the given bin, else just the rectangle that Add has
 * marked as changed. Bind and BindAsTarget need the drawing context to be current. Giving the
 * card's copy up only puts its names into the bin, under a lock, so that a texture can die on any
 * thread.
 */
#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>

#include <atomic>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/graphics/TextureBin.h"

namespace engine {
namespace {

std::atomic<int> existingTextures = 0;  // they outlive games, and die on any thread

GLenum GlFormat(PixelFormat format) { return format == PixelFormat::Rgba8 ? GL_RGBA : GL_RED; }

void SetTextureOptions(const TextureOptions& options, PixelFormat format) {
    bool nearest = options.filter == TextureFilter::Nearest;
    bool mipmapped = options.filter == TextureFilter::Mipmapped;
    GLint wrap = options.wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    // Only the filter for shrinking knows mipmaps; GL takes nothing but nearest or linear for
    // enlarging.
    GLint smaller = mipmapped ? GL_LINEAR_MIPMAP_LINEAR : nearest ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, nearest ? GL_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (format != PixelFormat::Alpha8) return;
    // Reads as premultiplied white, like every other picture.
    for (GLenum channel :
         {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
        glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
}

Pixels ReadPicture(const std::filesystem::path& path, DecodedPicture (*read)(std::string_view)) {
    std::optional<std::string> file = ReadFile(path);
    DecodedPicture picture = file ? read(*file) : DecodedPicture{.error = "there is no such file"};
    if (!picture) LOG_ERROR("{}: {}", path.string(), picture.error);
    return std::move(picture.pixels);
}

}  // namespace

std::shared_ptr<Texture> Texture::Create(Pixels pixels, TextureOptions options, Source source) {
    auto texture = std::shared_ptr<Texture>(new Texture(pixels.width, pixels.height, options));
    pixels.Premultiply();
    texture->_pixels = std::move(pixels);
    texture->_source = std::move(source);
    return texture;
}

// Reads just the measure now, with a width of 0 standing for failure. The decoding waits in the
// source, which holds its own copy of the path because it runs long after this call.
std::shared_ptr<Texture> Texture::Load(const std::filesystem::path& file, TextureOptions options) {
    Pixels size = ReadPicture(file, MeasurePicture);
    if (size.width == 0) return nullptr;
    return Create(std::move(size), options, [file] { return ReadPicture(file, DecodePicture); });
}

std::shared_ptr<Texture> Texture::Target(int width, int height, TextureOptions options) {
    auto texture = std::shared_ptr<Texture>(new Texture(width, height, options));
    texture->_isTarget = true;
    // Nothing makes the smaller levels anew after something has been drawn into a target, so with
    // mipmaps it would show old content when shrunk.
    if (options.filter == TextureFilter::Mipmapped) texture->_options.filter = TextureFilter::Linear;
    return texture;
}

int Texture::Count() { return existingTextures; }

Texture::Texture(int width, int height, TextureOptions options)
    : _width(width), _height(height), _options(options) {
    ++existingTextures;
}

Texture::~Texture() {
    --existingTextures;
    LeaveCard();
}

void Texture::LeaveCard() {
    // Taking the bin away makes a second call do nothing, and makes the next Bind upload the
    // picture again under a new name.
    std::shared_ptr<TextureBin> bin = std::exchange(_bin, nullptr);
    if (!bin) return;
    std::lock_guard guard(bin->lock);
    if (_name) bin->textures.push_back(_name);
    if (_framebuffer) bin->framebuffers.push_back(_framebuffer);
}

void Texture::Update(int x, int y, const Pixels& part) {
    ++_contents;
    Add(x, y, part);
}

void Texture::Add(int x, int y, const Pixels& part) {
    if (_isTarget) return LOG_ERROR("a target is drawn into, not updated");
    // A target's pixels live on the card alone, so there is nothing here to paste into.
    if (_pixels.Empty() && _source) {
        // The whole picture has to be there before a part is pasted, and the source is dropped
        // right after. From then on _pixels is the only full copy and stays in main memory.
        _pixels = _source();
        _pixels.Premultiply();
    }
    _source = {};  // It no longer gives what this texture shows.
    Pixels own;
    if (!part.premultiplied && part.format == PixelFormat::Rgba8) {
        own = part;
        own.Premultiply();
    }
    _pixels.Paste(own.Empty() ? part : own, x, y);
    // The far edges come before x and y are clamped: a part 20 wide at x -5 ends at 15, where a
    // clamped x would give 20.
    int right = std::min(_width, x + part.width), bottom = std::min(_height, y + part.height);
    x = std::max(0, x);
    y = std::max(0, y);
    // An empty rectangle has its right edge at or before its left. Otherwise the old and new parts
    // are joined into one that holds both: columns 0 to 10 and 50 to 60 become 0 to 60, and what
    // lies between is sent again too.
    bool first = _changed[2] <= _changed[0];
    _changed[0] = first ? x : std::min(_changed[0], x);
    _changed[1] = first ? y : std::min(_changed[1], y);
    _changed[2] = first ? right : std::max(_changed[2], right);
    _changed[3] = first ? bottom : std::max(_changed[3], bottom);
}

void Texture::Bind(const std::shared_ptr<TextureBin>& bin) {
    // Names count only within the life of one context, which the bin stands for. The framebuffer's
    // name is forgotten as well, so that BindAsTarget makes a new one.
    if (_bin != bin) {
        _bin = bin;
        _framebuffer = 0;
        glGenTextures(1, &_name);
        glBindTexture(GL_TEXTURE_2D, _name);
        return Upload();
    }
    glBindTexture(GL_TEXTURE_2D, _name);
    if (_changed[2] > _changed[0]) UploadChange();
}

void Texture::Upload() {
    if (_pixels.Empty() && _source) {
        _pixels = _source();
        _pixels.Premultiply();
    }
    // What was drawn into a target is not kept here, so it starts from a blank picture in each new
    // context.
    if (_isTarget) _pixels = Pixels(_width, _height);
    PixelFormat format = _pixels.format;
    SetTextureOptions(_options, format);
    GLint inner = format == PixelFormat::Rgba8 ? GL_RGBA8 : GL_R8;
    // A source may have changed its mind about the size since; then the picture stays empty.
    bool fits = _pixels.width == _width && _pixels.height == _height;
    if (!fits) LOG_ERROR("a texture's picture could not be made again");
    // Rows lie close together. With GL's usual alignment of 4, a one-byte picture 5 wide would be
    // read in steps of 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, inner, _width, _height, 0, GlFormat(format), GL_UNSIGNED_BYTE,
                 fits ? _pixels.bytes.data() : nullptr);
    if (_options.filter == TextureFilter::Mipmapped) glGenerateMipmap(GL_TEXTURE_2D);
    std::fill(std::begin(_changed), std::end(_changed), 0);
    // What can be made again needs no second copy in main memory. Without a source the pixels
    // stay, for later changes and for a new context.
    if (_source || _isTarget) _pixels = {};
}

void Texture::UploadChange() {
    auto [left, top, right, bottom] = _changed;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // The rows of the part lie a whole picture's width apart in memory. The setting belongs to the
    // context, not to this texture, so it goes back to 0 below, or later uploads would read their
    // rows wrongly.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, _width);
    glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, right - left, bottom - top, GlFormat(_pixels.format),
                    GL_UNSIGNED_BYTE, _pixels.At(left, top));
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    if (_options.filter == TextureFilter::Mipmapped) glGenerateMipmap(GL_TEXTURE_2D);
    std::fill(std::begin(_changed), std::end(_changed), 0);
}

void Texture::BindAsTarget(const std::shared_ptr<TextureBin>& bin) {
    ++_contents;
    // Has to come before the framebuffer is looked at: in a new context it sets that to 0 and
    // makes the texture that is attached below. The attachment stays with the framebuffer, so once
    // is enough.
    Bind(bin);
    bool first = _framebuffer == 0;
    if (first) glGenFramebuffers(1, &_framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    if (first) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _name, 0);
}

}  // namespace engine
