/*
 * Draws recorded lists with OpenGL ES 3 onto the screen or into a texture. A frame goes from
 * BeginFrame, perhaps through ChangeOnly, to the Draw calls and EndFrame; Draw sets the target,
 * copies the vertices into the frame's buffer and issues the batches. If little changes, the
 * screen's picture is kept in a texture, drawing is confined to the changed parts, and EndFrame
 * copies the result to the window. GL names that gather in the shared bin are deleted at both ends
 * of a frame.
 */
#include "engine/graphics/Renderer.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstring>
#include <utility>

#include "engine/base/Log.h"
#include "engine/graphics/Shaders.h"
#include "engine/graphics/TextureBin.h"

namespace engine {
namespace {

// As many as 16-bit indices reach.
constexpr size_t QuadsInDraw = 65536 / 4;
constexpr size_t FirstBufferSize = 256 * 1024;

// The head is a string of its own in front, as GLSL wants #version before everything else. A
// shader that fails is logged and still returned.
GLuint Compile(GLenum kind, const std::string& head, const char* source) {
    const char* parts[] = {head.c_str(), source};
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        char text[1024] = {};
        glGetShaderInfoLog(shader, sizeof text, nullptr, text);
        LOG_ERROR("shader: {}", text);
    }
    return shader;
}

GLuint Link(const std::string& head) {
    GLuint program = glCreateProgram();
    for (auto [kind, source] :
         {std::pair(GL_VERTEX_SHADER, VertexShader), {GL_FRAGMENT_SHADER, FragmentShader}}) {
        GLuint shader = Compile(kind, head, source);
        glAttachShader(program, shader);
        // Just marks it: the shader lives on as long as it is attached to the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    return program;
}

// Graphics cards shade several triangles at once and then cannot look up textures by number, they need a
// branch for each. Drawing in software takes one triangle at a time, but walks through all branches: four
// times the work.
std::string ShaderHead() {
    auto card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    GLint major = 0, minor = 0;
    glGetIntegerv(GL_MAJOR_VERSION, &major);
    glGetIntegerv(GL_MINOR_VERSION, &minor);
    bool software = card && std::strstr(card, "llvmpipe");
    // Version 3.1 counts as 31 and stays with the branches. llvmpipe is Mesa's driver for drawing
    // in software.
    return software && major * 10 + minor >= 32 ? "#version 320 es\n#define INDEXED\n" : "#version 300 es\n";
}

}  // namespace

// One variant of the shaders. Name 0 means that ProgramFor hasn't linked it yet.
struct Renderer::Program {
    GLuint name = 0;
    GLint toClip = -1;
    GLint effects = -1;
};

// Filled from the front during a frame: the next list goes to used. Both numbers are bytes.
struct Renderer::Buffer {
    GLuint name = 0;
    size_t size = 0;
    size_t used = 0;
};

// The one white pixel is bound in DrawBatch wherever a batch has no texture in a slot.
Renderer::Renderer(Display& display) : _display(display) {
    Pixels white(1, 1);
    std::fill(white.bytes.begin(), white.bytes.end(), 255);
    _plain = Texture::Create(std::move(white));
    Create();
}

Renderer::~Renderer() = default;

void Renderer::Restore() { Create(); }

// Old GL names are forgotten here without being deleted, which suits a new context, where they
// mean nothing. The fresh bin lets Bind notice passing textures that last belonged to another one.
void Renderer::Create() {
    _screen = _display.Canvas();
    _kept = nullptr;
    _passing.clear();
    _bin = std::make_shared<TextureBin>();
    _programs.assign(4, {});
    // Three, so that none is written which the card may still be reading.
    _buffers.assign(3, {});
    // Bound before the rest, because it remembers the enabled attributes and the index buffer;
    // Draw then gets both back with one call.
    glGenVertexArrays(1, &_layout);
    glBindVertexArray(_layout);
    for (GLuint attribute = 0; attribute < 4; ++attribute) glEnableVertexAttribArray(attribute);

    // Two triangles a quad: the second quad gets 4 5 6 4 6 7. The last index is 65535, just within
    // 16 bits.
    std::vector<uint16_t> indices;
    indices.reserve(QuadsInDraw * 6);
    for (size_t quad = 0; quad < QuadsInDraw; ++quad)
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(quad * 4 + corner);
    glGenBuffers(1, &_indices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof indices[0], indices.data(), GL_STATIC_DRAW);

    glEnable(GL_BLEND);
    // Expects premultiplied colours. With alpha 0 the background stays whole and the source is
    // added to it, so additive drawing needs no change of state.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Renderer::BeginFrame() {
    _counts = {};
    _screen = _display.Canvas();
    // Send computes the same remainder, so the frame's lists share this buffer. Its storage stays;
    // only the filling starts over.
    _buffers[++_frame % _buffers.size()].used = 0;
    EmptyBin();
}

// The parts count only if the target already holds the last picture. For a window the first such
// frame makes a new copy, leaves _parts empty and draws everything; the next one finds the copy in
// _kept and confines itself. The lists must therefore cover the whole screen.
void Renderer::ChangeOnly(std::vector<Rect> parts) {
    if (parts.empty()) return;
    float width = float(_display.Width()), height = float(_display.Height()), area = 0;
    for (Rect part : parts) area += part.width * part.height;
    // A window forgets its picture, so a copy is kept beside it. That doesn't pay when most of it is new.
    if (!_screen && area < width * height / 2) {
        bool fits = _kept && _kept->Size() == Vector2{width, height};
        _screen = fits ? _kept : Texture::Target(int(width), int(height));
    }
    // A canvas that was replaced, for instance by a resize, doesn't hold the last picture and
    // fails this comparison.
    if (_screen && _screen == _kept) _parts = std::move(parts);
}

void Renderer::EndFrame() {
    if (_screen && !_display.Canvas()) ShowOnWindow();
    // Null after a frame drawn straight to the window, since an older copy would no longer match
    // what is shown.
    _kept = _screen;
    _parts.clear();
    _display.Present();
    DismissUnseen();
    EmptyBin();  // on a still screen the next frame is far away
}

void Renderer::ShowOnWindow() {
    _screen->BindAsTarget(_bin);
    // Switches just the drawing side, so that reading stays with the texture.
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // The scissor would cut the copy too, and SetTarget may have left it on.
    glDisable(GL_SCISSOR_TEST);
    int width = _screen->Width(), height = _screen->Height();
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

// The lock keeps out others who add names meanwhile. Deleting needs the thread that has the
// context.
void Renderer::EmptyBin() {
    std::lock_guard guard(_bin->lock);
    glDeleteTextures(_bin->textures.size(), _bin->textures.data());
    glDeleteFramebuffers(_bin->framebuffers.size(), _bin->framebuffers.data());
    _bin->textures.clear();
    _bin->framebuffers.clear();
}

void Renderer::Bind(const std::shared_ptr<Texture>& texture) {
    if (texture->_options.isPassing) {
        // Compared before the texture's own Bind is given our bin. The list holds weak pointers
        // and keeps no texture alive.
        if (texture->_bin != _bin) _passing.push_back(texture);
        texture->_seen = _frame;
    }
    texture->Bind(_bin);
}

// Those that were seen longest ago go first.
void Renderer::DismissUnseen() {
    std::erase_if(_passing, [](const auto& texture) { return texture.expired(); });
    std::ranges::sort(_passing, std::greater(), [](const auto& texture) { return texture.lock()->_seen; });
    size_t unseen = 0;
    // Relies on the sorting: textures of this frame come first and cost nothing, then the others
    // add four bytes a pixel. With room for 10 MB and three unseen ones of 4 MB, the third brings
    // the sum to 12 and leaves the card.
    std::erase_if(_passing, [&](const auto& passing) {
        std::shared_ptr<Texture> texture = passing.lock();
        if (texture->_seen != _frame) unseen += size_t(texture->Width()) * texture->Height() * 4;
        if (unseen > roomForUnseen) texture->LeaveCard();
        return unseen > roomForUnseen;
    });
}

void Renderer::Upload(Texture& texture) { texture.Bind(_bin); }

void Renderer::SetTarget(const View& view) {
    // With neither a target nor a _screen, drawing goes to the window's framebuffer 0.
    const std::shared_ptr<Texture> target = view.target ? view.target : _screen;
    int width = target ? target->Width() : _display.Width(),
        height = target ? target->Height() : _display.Height();
    if (target)
        target->BindAsTarget(_bin);
    else
        glBindFramebuffer(GL_FRAMEBUFFER, 0);

    Rect port = view.viewport.Empty() ? Rect{0, 0, float(width), float(height)} : view.viewport;
    bool topFirst = HasTopFirst(view.target);
    _open.clear();
    // The changed parts concern the screen; a view with its own target is drawn in full.
    if (view.target || _parts.empty())
        _open.push_back(port);
    else
        for (Rect part : _parts) _open.push_back(port.Cut(part));
    std::erase_if(_open, [](Rect part) { return part.Empty(); });
    // Turns the rectangles over where the top row is stored first: in a target 100 high, 10 to 30
    // becomes 70 to 90. The negative scale below turns the vertices to match.
    if (topFirst) {
        port.y = height - port.Top();
        for (Rect& part : _open) part.y = height - part.Top();
    }
    // Needed for a smaller viewport as well, because glClear heeds the scissor but not the
    // viewport.
    bool isWhole = _open == std::vector{Rect{0, 0, float(width), float(height)}};
    (isWhole ? glDisable : glEnable)(GL_SCISSOR_TEST);
    glViewport(port.x, port.y, port.width, port.height);
    // Scale and shift from the world to -1..1. A world from x = 0 to 200 gets 0.01 and -1, so 200
    // lands on 1.
    _toClip[0] = 2 / view.world.width;
    _toClip[1] = (topFirst ? -2 : 2) / view.world.height;
    _toClip[2] = -view.world.Centre().x * _toClip[0];
    _toClip[3] = -view.world.Centre().y * _toClip[1];

    if (!view.clear) return;
    const Color& clear = *view.clear;
    glClearColor(clear.r * clear.a, clear.g * clear.a, clear.b * clear.a, clear.a);
    InEachPart([] { glClear(GL_COLOR_BUFFER_BIT); });
}

// Draws once for each open part, so the parts shouldn't overlap: translucent quads would be
// blended twice there.
void Renderer::InEachPart(const auto& draw) {
    for (Rect part : _open) {
        glScissor(part.x, part.y, part.width, part.height);
        draw();
    }
}

// Gives the place in the buffer where the list's vertices begin.
size_t Renderer::Send(const DrawList& list) {
    Buffer& buffer = _buffers[_frame % _buffers.size()];
    size_t size = list._count * sizeof(DrawList::Vertex);
    if (!buffer.name) glGenBuffers(1, &buffer.name);
    glBindBuffer(GL_ARRAY_BUFFER, buffer.name);
    // New storage instead of waiting: draws already issued keep the old one until the card is
    // done. Doubling makes this rarer as the lists grow.
    if (buffer.used + size > buffer.size) {
        buffer.size = std::max({FirstBufferSize, buffer.size * 2, size});
        buffer.used = 0;
        glBufferData(GL_ARRAY_BUFFER, buffer.size, nullptr, GL_STREAM_DRAW);
    }
    // Unsynchronized mapping doesn't wait for the card. It relies on lists getting separate ranges
    // within a frame and on the buffers taking turns.
    GLbitfield how = GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_RANGE_BIT | GL_MAP_UNSYNCHRONIZED_BIT;
    if (void* room = glMapBufferRange(GL_ARRAY_BUFFER, buffer.used, size, how)) {
        std::memcpy(room, list._vertices.data(), size);
        glUnmapBuffer(GL_ARRAY_BUFFER);
    }
    return std::exchange(buffer.used, buffer.used + size);
}

void Renderer::Draw(const DrawList& list, const View& view) {
    // Comes before the test for an empty list, so that such a view is still cleared.
    SetTarget(view);
    if (list._count == 0) return;
    _counts.quads += list.Quads();
    glBindVertexArray(_layout);
    size_t offset = Send(list);
    for (size_t batch = 0; batch < list._batches.size(); ++batch) DrawBatch(list, batch, offset);
}

void Renderer::DrawBatch(const DrawList& list, size_t number, size_t bufferOffset) {
    using Vertex = DrawList::Vertex;
    const DrawList::Batch& batch = list._batches[number];
    size_t end = batch.firstVertex + list.VerticesOf(number).size();
    if (end == batch.firstVertex) return;

    const Program& program = ProgramFor(batch);
    glUseProgram(program.name);
    glUniform4fv(program.toClip, 1, _toClip);
    // A ShaderEffect is seven groups of four floats; region is merely where the first one begins.
    if (batch.withEffect)
        glUniform4fv(program.effects, batch.effects * 7, list._effects[batch.firstEffect].region);
    for (int slot = 0; slot < batch.textures; ++slot) {
        glActiveTexture(GL_TEXTURE0 + slot);
        Bind(batch.texture[slot] ? batch.texture[slot] : _plain);
    }
    // Indices reach 65536 vertices, so for longer batches the attribute pointers move on and the
    // indices start at 0 again. 20000 quads become draws of 16384 and 3616.
    for (size_t first = batch.firstVertex; first < end; first += QuadsInDraw * 4) {
        auto at = [&](size_t member) {
            return reinterpret_cast<const void*>(bufferOffset + first * sizeof(Vertex) + member);
        };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, x)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, u)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
        glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), at(offsetof(Vertex, kind)));
        size_t quads = std::min(QuadsInDraw, (end - first) / 4);
        InEachPart([&] { glDrawElements(GL_TRIANGLES, quads * 6, GL_UNSIGNED_SHORT, nullptr); });
        ++_counts.draws;
    }
}

const Renderer::Program& Renderer::ProgramFor(const DrawList::Batch& batch) {
    bool oneTexture = batch.textures == 1;
    // Effects count 2 and a single texture 1, which gives the places 0 to 3.
    Program& program = _programs[batch.withEffect * 2 + oneTexture];
    if (program.name) return program;
    program.name = Link(ShaderHead() + (batch.withEffect ? "#define EFFECTS\n" : "") +
                        (oneTexture ? "#define ONE_TEXTURE\n" : ""));
    program.toClip = glGetUniformLocation(program.name, "toClip");
    program.effects = glGetUniformLocation(program.name, "effects");
    glUseProgram(program.name);
    GLint units[DrawList::MaxTextures];
    // Sampler and unit have the same number, as DrawBatch binds them. The program remembers this,
    // so once is enough.
    for (int unit = 0; unit < DrawList::MaxTextures; ++unit) units[unit] = unit;
    glUniform1iv(glGetUniformLocation(program.name, "textures"), DrawList::MaxTextures, units);
    return program;
}

Pixels Renderer::Read(const std::shared_ptr<Texture>& wanted, Rect part) {
    const std::shared_ptr<Texture> target = wanted ? wanted : _screen;
    if (target)
        target->BindAsTarget(_bin);
    else
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
    int height = target ? target->Height() : _display.Height();
    if (part.Empty()) part = {0, 0, float(target ? target->Width() : _display.Width()), float(height)};
    Pixels pixels(int(part.width), int(part.height));
    bool topFirst = HasTopFirst(wanted);
    // The part counts from the top, but GL from the bottom row unless the top is stored first: 20
    // rows from 10 on in a height of 100 begin at 100 - 10 - 20 = 70.
    int first = topFirst ? int(part.y) : height - int(part.y) - pixels.height;
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(int(part.x), first, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE,
                 pixels.bytes.data());
    // These rows arrived bottom first and are swapped in pairs; an odd middle row stays.
    if (!topFirst)
        for (int row = 0; row < pixels.height / 2; ++row)
            std::swap_ranges(pixels.At(0, row), pixels.At(0, row + 1), pixels.At(0, pixels.height - 1 - row));
    // Blending leaves premultiplied colours. Without the flag Unpremultiply would return at once.
    pixels.premultiplied = true;
    pixels.Unpremultiply();
    return pixels;
}

}  // namespace engine
