/*
 * Records shapes into a DrawList, lets a Renderer draw it on a small offscreen display and
 * compares single pixels with colors worked out by hand. The Drawing fixture keeps one list and
 * one picture: a test fills the list, Show draws and reads it back, and At looks up a pixel. Show
 * does not empty the list, so a test that draws something else clears it first. The Window tests
 * open a window through SDL's offscreen driver and handle frames themselves, because they are
 * about what remains from one frame to the next.
 */
#include <SDL_stdinc.h>
#include <gtest/gtest.h>

#include <numbers>

#include "engine/graphics/Renderer.h"

namespace engine {
namespace {

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1}, White, Black{0, 0, 0, 1};
constexpr uint32_t RedPixel = 0xFF0000, GreenPixel = 0x00FF00, BluePixel = 0x0000FF, WhitePixel = 0xFFFFFF;

// One letter a pixel, the upper row first: red, green, blue, white, grey, and . for transparent.
Pixels Painted(const std::vector<std::string>& rows) {
    // The numbers are copied as bytes on a little-endian machine, so the lowest byte is red and
    // the highest alpha: 0xFFFF0000 is blue. The transparent one is white with alpha 0.
    static const std::map<char, uint32_t> colors{{'r', 0xFF0000FF}, {'g', 0xFF00FF00}, {'b', 0xFFFF0000},
                                                 {'w', 0xFFFFFFFF}, {'h', 0xFF808080}, {'.', 0x00FFFFFF}};
    Pixels pixels(int(rows[0].size()), int(rows.size()));
    // The first row sets the width, so the others must be at least as long. An unknown letter
    // throws.
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) std::memcpy(pixels.At(x, y), &colors.at(rows[y][x]), 4);
    return pixels;
}

std::shared_ptr<Texture> Picture(const std::vector<std::string>& rows) {
    // Nearest filtering keeps hard edges when a picture is enlarged, so that pixels can be
    // compared exactly.
    return Texture::Create(Painted(rows), {.filter = TextureFilter::Nearest});
}

// Turns anticlockwise, then moves. With 90 degrees and place (4, 8) the point (x, y) goes to (4 -
// y, 8 + x), so a square from 0 to 4 lands on x 0 to 4, y 8 to 12.
Affine Turned(float degrees, Vector2 place) {
    float angle = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle), -std::sin(angle), std::cos(angle), place.x, place.y};
}

// A black screen of 16 x 16 pixels; one unit is one pixel, the origin is the lower left corner.
class Drawing : public testing::Test {
  protected:
    void SetUp() override {
        OpenedDisplay opened = OpenOffscreen(16, 16);
        ASSERT_TRUE(opened.display) << opened.error;
        _display = std::move(opened.display);
        _renderer = std::make_unique<Renderer>(*_display);
    }

    void Show(const std::shared_ptr<Texture>& target = nullptr, std::optional<Color> clear = Black) {
        _renderer->BeginFrame();
        _renderer->Draw(_list, {.world = {0, 0, 16, 16}, .target = target, .clear = clear});
        // The picture has to be read before the frame ends.
        _picture = _renderer->Read(target);
        _renderer->EndFrame();
    }

    // 0xRRGGBB, counted from the lower left corner.
    uint32_t At(int x, int y) const {
        // Rows of the picture count from the top: with a height of 16, y = 0 reads row 15.
        const uint8_t* pixel = _picture.At(x, _picture.height - 1 - y);
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    }

    // Members are destroyed in reverse order, so the renderer goes before the display it was made
    // with.
    std::unique_ptr<Display> _display;
    std::unique_ptr<Renderer> _renderer;
    DrawList _list;
    Pixels _picture;
};

TEST_F(Drawing, BlendsInPaintersOrder) {
    _list.Fill({}, {0, 0, 8, 8}, Red);
    _list.Fill({}, {4, 4, 8, 8}, Blue.WithAlpha(0.6f));
    _list.SetBlend(Blend::Additive);
    _list.Fill({}, {0, 0, 2, 2}, Green.WithAlpha(0.6f));
    Show();
    EXPECT_EQ(At(3, 1), RedPixel);
    // Blue at 0.6 over red leaves 0.4 * 255 = 102 (0x66) of red and adds 153 (0x99) of blue.
    // Additive green below keeps the red whole: 0xFF9900.
    EXPECT_EQ(At(5, 5), 0x660099u);
    EXPECT_EQ(At(10, 10), 0x000099u);
    EXPECT_EQ(At(1, 1), 0xFF9900u);
    EXPECT_EQ(At(14, 1), 0u);
    // The change of blend mode does not split the batch.
    EXPECT_EQ(_renderer->Counts().draws, 1);
}

// Pictures stand upright, whether they are drawn plain, mirrored or turned.
TEST_F(Drawing, PlacesThePictureInTheWorld) {
    auto picture = Picture({"rg", "bw"});
    _list.Quad(picture, {}, {0, 0, 4, 4}, picture->Whole(), White);
    // x becomes 12 - x, so the mirrored picture covers 8 to 12 with its right side on the left.
    _list.Quad(picture, {-1, 0, 0, 1, 12, 0}, {0, 0, 4, 4}, picture->Whole(), White);
    _list.Quad(picture, Turned(90, {4, 8}), {0, 0, 4, 4}, picture->Whole(), White);
    // Source regions count from the upper left of the picture, so pixel (1, 0) is the green one.
    _list.Quad(picture, {}, {8, 8, 4, 4}, {1, 0, 1, 1}, White);
    // A quad without a texture draws nothing.
    _list.Quad(nullptr, {}, {12, 12, 4, 4}, {}, White);
    Show();
    EXPECT_EQ(At(0, 0), BluePixel);
    EXPECT_EQ(At(0, 3), RedPixel);
    EXPECT_EQ(At(3, 3), GreenPixel);
    EXPECT_EQ(At(8, 0), WhitePixel);
    EXPECT_EQ(At(11, 3), RedPixel);
    EXPECT_EQ(At(0, 8), RedPixel);
    EXPECT_EQ(At(3, 11), WhitePixel);
    EXPECT_EQ(At(9, 9), GreenPixel);
    EXPECT_EQ(At(13, 13), 0u);
}

TEST_F(Drawing, TakesEightTexturesIntoOneBatch) {
    std::vector<std::shared_ptr<Texture>> pictures;
    for (int i = 0; i < 9; ++i) {
        Pixels one(1, 1);
        std::fill(one.bytes.begin(), one.bytes.end(), 255);
        // The red value tells the textures apart, from 100 to 108.
        one.bytes[0] = uint8_t(100 + i);
        pictures.push_back(Texture::Create(std::move(one)));
    }
    auto row = [&](int y, int count) {
        for (int i = 0; i < count; ++i)
            _list.Quad(pictures[i], {}, {float(i), float(y), 1, 1}, {0, 0, 1, 1}, White);
    };
    row(0, 8);
    // The same eight textures again need no more room in the batch; only the ninth, in the third
    // row, opens another.
    row(1, 8);
    EXPECT_EQ(_list.Batches(), 1);
    row(2, 9);
    EXPECT_EQ(_list.Batches(), 2);
    Show();
    EXPECT_EQ(_renderer->Counts().draws, 2);
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 8; ++x) EXPECT_EQ(At(x, y) >> 16, 100u + x) << x << ", " << y;
    EXPECT_EQ(At(8, 2) >> 16, 108u);
}

TEST_F(Drawing, DrawsMoreQuadsThanOneDrawHolds) {
    for (int i = 0; i < 40000; ++i) _list.Fill({}, {0, 0, 1, 1}, Red);
    _list.Fill({}, {1, 0, 1, 1}, Green);
    Show();
    EXPECT_EQ(At(0, 0), RedPixel);
    EXPECT_EQ(At(1, 0), GreenPixel);
    // For 40001 quads to take three draws, a full one must hold between 13334 and 20000. The green
    // quad comes last and proves that the remainder is drawn too.
    EXPECT_EQ(_renderer->Counts().draws, 3);
}

TEST_F(Drawing, ClipsCutPicturesWithoutMovingThem) {
    auto picture = Picture({"rgbw", "rgbw"});
    _list.PushClip({}, {2, 0, 8, 8});
    _list.PushClip({}, {0, 2, 6, 20});
    // Nested clips intersect: x from 2 to 6 and y from 2 to 8.
    EXPECT_EQ(*_list.ClipBounds(), (Rect{2, 2, 4, 6}));
    for (Rect place : {Rect{0, 0, 8, 8}, Rect{0, 7, 8, 8}, Rect{12, 4, 2, 2}})
        _list.Quad(picture, {}, place, picture->Whole(), White);
    _list.PopClip();
    _list.PopClip();
    _list.Fill({}, {15, 15, 1, 1}, White);
    // The quad at (12, 4) lies wholly outside the clip and is not even recorded; the two cut ones
    // and the white fill remain.
    EXPECT_EQ(_list.Quads(), 3);
    EXPECT_EQ(_list.Batches(), 1);
    Show();
    EXPECT_EQ(At(1, 4), 0u);
    EXPECT_EQ(At(2, 1), 0u);
    // Each color is two units wide, so green starts at x = 2 as it would without the clip. The cut
    // shortens the source region along with the quad.
    EXPECT_EQ(At(2, 2), GreenPixel);
    EXPECT_EQ(At(5, 7), BluePixel);
    EXPECT_EQ(At(6, 7), 0u);
    EXPECT_EQ(At(3, 8), 0u);
    EXPECT_EQ(At(15, 15), WhitePixel);
}

// A side of 8 * sqrt(2), about 11.3, gives a diagonal of 16. A point is inside where its distances
// from 8 in x and y add up to less than 8: the center of pixel (7, 1) has 0.5 + 6.5 = 7, that of
// (1, 1) has 13.
TEST_F(Drawing, ClipsMayBeTurned) {
    // A diamond with its corners in the middle of the screen's sides.
    _list.PushClip(Turned(45, {8, 0}),
                   {0, 0, 8 * std::numbers::sqrt2_v<float>, 8 * std::numbers::sqrt2_v<float>});
    auto picture = Picture({"rg"});
    _list.Quad(picture, {}, {0, 0, 16, 16}, picture->Whole(), White);
    Show();
    EXPECT_EQ(At(1, 1), 0u);
    EXPECT_EQ(At(14, 1), 0u);
    EXPECT_EQ(At(7, 1), RedPixel);
    EXPECT_EQ(At(8, 1), GreenPixel);
    EXPECT_EQ(At(1, 8), RedPixel);
    EXPECT_EQ(At(14, 8), GreenPixel);
    EXPECT_EQ(At(14, 14), 0u);
}

// A clip inside of one that lies out of sight shows nothing either.
TEST_F(Drawing, ClipsThatDoNotMeetHideAll) {
    for (float degrees : {0, 45}) {
        // One outer clip misses the first, the other has no area. The larger clip pushed
        // afterwards must not bring anything back.
        for (Rect outer : {Rect{20, 0, 10, 10}, Rect{4, 4, 0, 0}}) {
            _list.Clear();
            _list.PushClip(Turned(degrees, {}), {0, 0, 10, 10});
            _list.PushClip({}, outer);
            _list.Fill({}, {-8, -8, 30, 30}, White);
            _list.PushClip(Turned(degrees, {}), {0, 0, 30, 30});
            _list.Fill({}, {0, 0, 30, 30}, White);
            EXPECT_EQ(_list.Quads(), 0) << degrees;
        }
    }
}

TEST_F(Drawing, CutsColorsAndMeshesToo) {
    _list.PushClip({}, {8, 0, 8, 16});
    auto plain = Picture({"w"});
    // The corner colors go round the quad: the first and last are on the left, the middle two on
    // the right.
    _list.Quad(plain, {}, {0, 0, 16, 8}, plain->Whole(), {Black, White, White, Black});
    MeshPoint triangle[] = {{{0, 8}, {}, Red}, {{16, 8}, {}, Red}, {{16, 16}, {}, Red}};
    // Unlike a quad, a mesh without a texture is drawn in its plain colors.
    _list.Triangles(nullptr, {}, triangle);
    Show();
    EXPECT_EQ(At(7, 2), 0u);
    // The cut edge starts with the color in between, not with black: 8.5 / 16 * 255 is about 135.
    EXPECT_NEAR(At(8, 2) & 255, 135, 2);
    EXPECT_NEAR(At(15, 6) & 255, 247, 2);
    EXPECT_EQ(At(7, 9), 0u);
    // The slanted side runs along y = 8 + x / 2, which is 12.75 at x = 9.5, so (9, 9) is inside
    // and (9, 14) above it. Pixel (7, 9) would be inside too, but is clipped.
    EXPECT_EQ(At(9, 9), RedPixel);
    EXPECT_EQ(At(9, 14), 0u);
}

TEST_F(Drawing, NinePatchKeepsItsBorder) {
    auto frame = Picture({"rbg", "bwb", "grb"});
    Insets border{1, 1, 1, 1};
    // One border pixel at scale 2 makes corners of 2 x 2 units, leaving 4 x 2 for the stretched
    // middle.
    _list.NinePatch(frame, {}, {0, 0, 8, 6}, frame->Whole(), border, 2, White);
    _list.NinePatch(frame, {}, {10, 0, 2, 6}, frame->Whole(), border, 2, White);
    Show();
    EXPECT_EQ(At(1, 1), GreenPixel);
    EXPECT_EQ(At(2, 1), RedPixel);
    EXPECT_EQ(At(5, 1), RedPixel);
    EXPECT_EQ(At(6, 1), BluePixel);
    EXPECT_EQ(At(2, 2), WhitePixel);
    EXPECT_EQ(At(5, 3), WhitePixel);
    EXPECT_EQ(At(0, 5), RedPixel);
    EXPECT_EQ(At(7, 4), GreenPixel);
    // Too narrow for the border, which therefore meets in the middle.
    EXPECT_EQ(At(10, 5), RedPixel);
    // Both borders would need 4 units but have 2, so each shrinks to 1.
    EXPECT_EQ(At(11, 5), GreenPixel);
    EXPECT_EQ(At(10, 3), BluePixel);
}

TEST_F(Drawing, ChangesPicturesByEffects) {
    // The effect, and what the lower left and upper right quarter of the picture then show.
    struct Case {
        const char* name;
        PictureEffect effect;
        uint32_t lowerLeft, upperRight;
    };
    // The plain quarters are blue and grey 0x80. Tint 0.6 makes grey 0.4 * 128 + 0.6 * 255 = 204
    // (0xCC) in red and 51 (0x33) elsewhere; dodge 0.5 divides by 1 - 0.5, lifting 0x80 to full.
    // Offsets wrap round within the source region, so the upper right shows red instead of the
    // transparent neighbor.
    const Case cases[] = {
        {"none", {}, 0x0000FF, 0x808080},
        {"grey", PictureEffect::Grey(), 0x1D1D1D, 0x808080},
        {"two tones", {.monochrome = 1, .dark = Blue, .light = White}, 0x1D1DFF, 0x8080FF},
        {"tint", {.tintRatio = 0.6f, .tint = Red}, 0x990066, 0xCC3333},
        {"brightness", {.brightness = 1.5f}, 0x0000FF, 0xC0C0C0},
        {"opacity", {.opacity = 0.6f}, 0x000099, 0x4D4D4D},
        {"dodge", {.dodge = {0.5f, 0, 0, 1}}, 0x0000FF, 0xFF8080},
        {"other region", {.other = {2, 0}, .otherRatio = 0.6f}, 0x990066, 0x333333},
        {"offset to the right", {.offset = {0.5f, 0}}, 0x00FF00, 0xFF0000},
        {"offset upwards", {.offset = {0, 0.5f}}, 0xFF0000, 0x00FF00},
        {"turned", {.rotation = 90}, 0xFF0000, 0x00FF00},
    };
    auto picture = Picture({"rh..", "bgrw"});
    for (const Case& c : cases) {
        _list.Clear();
        // Only the left 2 x 2 pixels are the source; the right ones serve as the other region,
        // which starts at (2, 0).
        _list.Quad(picture, {}, {0, 0, 8, 8}, {0, 0, 2, 2}, White, c.effect);
        Show();
        // Allows each channel to be one step off, for rounding.
        auto near = [](uint32_t a, uint32_t b) {
            for (int shift : {0, 8, 16})
                if (std::abs(int(a >> shift & 255) - int(b >> shift & 255)) > 1) return false;
            return true;
        };
        EXPECT_TRUE(near(At(1, 1), c.lowerLeft)) << fmt::format("{}: {:06X}", c.name, At(1, 1));
        EXPECT_TRUE(near(At(6, 6), c.upperRight)) << fmt::format("{}: {:06X}", c.name, At(6, 6));
    }
}

TEST_F(Drawing, EachPictureHasItsOwnEffect) {
    auto picture = Picture({"w"});
    for (int i = 0; i < 20; ++i)
        _list.Quad(picture, {}, {float(i % 16), float(i / 16), 1, 1}, picture->Whole(), White,
                   {.brightness = i / 51.0f});
    _list.Fill({}, {0, 5, 1, 1}, White);
    // Twenty different effects and the plain fill share three batches, so one batch carries
    // several effects and each quad must find its own.
    EXPECT_EQ(_list.Batches(), 3);
    Show();
    // Brightness i / 51 of white is 255 * i / 51 = 5 * i, and 0x010101 repeats it in all three
    // channels.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(At(i % 16, i / 16), i * 5 * 0x010101u) << i;
    EXPECT_EQ(At(0, 5), WhitePixel);
}

TEST_F(Drawing, TargetsAreDrawnIntoAndShown) {
    auto target = Texture::Target(8, 8, {.filter = TextureFilter::Nearest});
    // The world stays 16 units wide on a target of 8 pixels, so this covers only the lower left 4
    // x 4 pixels.
    _list.Fill({}, {0, 0, 8, 8}, Red.WithAlpha(0.6f));
    Show(target, std::nullopt);
    EXPECT_EQ(At(1, 1), RedPixel);  // Read back with straight alpha.
    EXPECT_EQ(_picture.At(1, 6)[3], 153);
    EXPECT_EQ(_picture.At(1, 1)[3], 0);

    _list.Clear();
    _list.Quad(target, {}, {0, 0, 16, 16}, target->Whole(), White);
    Show();
    // The alpha counts once: red comes out as 0.6 * 255 = 153 (0x99), neither full nor darkened
    // twice.
    EXPECT_EQ(At(1, 1), 0x990000u);
    EXPECT_EQ(At(9, 1), 0u);
    EXPECT_EQ(At(1, 9), 0u);
}

TEST_F(Drawing, ViewportsShowAndClearOnlyTheirPart) {
    Show(nullptr, Blue);
    _list.Fill({}, {0, 0, 50, 100}, Red);
    // The world of 100 x 100 is squeezed into 8 x 4 pixels from x = 8, so the red half ends at x =
    // 12. Clearing to green must also stay within these pixels.
    _renderer->Draw(_list, {.world = {0, 0, 100, 100}, .viewport = {8, 0, 8, 4}, .clear = Green});
    _picture = _renderer->Read();
    EXPECT_EQ(At(7, 0), BluePixel);
    EXPECT_EQ(At(8, 3), RedPixel);
    EXPECT_EQ(At(12, 0), GreenPixel);
    EXPECT_EQ(At(12, 4), BluePixel);
}

TEST_F(Drawing, UpdatesPartsOfATexture) {
    // An Alpha8 texture holds only coverage; the color comes from the quad.
    auto page = Texture::Create(Pixels(4, 4, PixelFormat::Alpha8), {.filter = TextureFilter::Nearest});
    _list.Quad(page, {}, {0, 0, 4, 4}, page->Whole(), Red);
    Show();
    EXPECT_EQ(At(1, 1), 0u);

    Pixels letter(2, 1, PixelFormat::Alpha8);
    letter.bytes = {255, 153};
    page->Update(0, 0, letter);
    // The letter is two pixels wide and the page ends after one, so the second is cut off. The
    // list recorded earlier shows the new content without being filled again.
    page->Update(3, 3, letter);
    Show();
    EXPECT_EQ(At(0, 3), RedPixel);
    EXPECT_EQ(At(1, 3), 0x990000u);
    EXPECT_EQ(At(2, 3), 0u);
    EXPECT_EQ(At(3, 0), RedPixel);
}

TEST_F(Drawing, TexturesComeBackAfterALostContext) {
    int decoded = 0;
    // The function passed last supplies the pixels again after a loss. The texture below has none,
    // so its pixels must be kept, including later updates.
    auto fromFile = Texture::Create(Painted({"r"}), {}, [&] {
        ++decoded;
        return Painted({"r"});
    });
    auto kept = Texture::Create(Painted({"bb"}), {.filter = TextureFilter::Nearest});
    kept->Update(1, 0, Painted({"g"}));
    _list.Quad(fromFile, {}, {0, 0, 1, 1}, fromFile->Whole(), White);
    _list.Quad(kept, {}, {1, 0, 2, 1}, kept->Whole(), White);
    for (int life = 0; life < 2; ++life) {
        Show();
        EXPECT_EQ(At(0, 0), RedPixel);
        EXPECT_EQ(At(1, 0), BluePixel);
        EXPECT_EQ(At(2, 0), GreenPixel);
        // Nothing is decoded for the first drawing, and once after each lost context.
        EXPECT_EQ(decoded, life);
        _display->RenewContext();
        _renderer->Restore();
    }
}

TEST_F(Drawing, PassingTexturesMakeRoomWhenUnseenAndComeBack) {
    // Each texture takes 1024 * 1024 * 4 bytes, and there are two more than fit into the room for
    // unseen ones.
    constexpr int side = 1024, fitting = Renderer::roomForUnseen / (side * side * 4);
    std::vector<int> decoded(fitting + 2);
    std::vector<std::shared_ptr<Texture>> textures;
    for (int& count : decoded) {
        // Holds a reference to its counter, so the vector must not change its size from here on.
        auto decode = [&count] {
            ++count;
            Pixels pixels(side, side);
            pixels.Paste(Painted({"rr", "rr"}), 0, 0);
            return pixels;
        };
        textures.push_back(Texture::Create(decode(), {.isPassing = true}, decode));
    }
    auto show = [&](const auto& shown) {
        _list.Clear();
        for (auto& texture : shown) _list.Quad(texture, {}, {0, 0, 1, 1}, {0, 0, 1, 1}, White);
        Show();
        EXPECT_EQ(At(0, 0), RedPixel);
    };

    // What is seen stays, however much it is.
    show(textures);
    show(textures);
    // The single decoding is the call that made each texture.
    EXPECT_EQ(decoded, std::vector(textures.size(), 1));

    // When the last is shown alone, fitting + 1 others are unseen, one too many, so the first one
    // shown gives way. The counters are then reset to count only what follows.
    for (auto& texture : textures) show(std::array{texture});
    std::ranges::fill(decoded, 0);
    show(std::array{textures[1]});
    show(std::array{textures[0]});
    EXPECT_EQ(decoded[1], 0);
    EXPECT_EQ(decoded[0], 1) << "it had been unseen for the longest time";
}

TEST(Window, ShowsTheSameAsAPicture) {
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    OpenedDisplay opened = OpenWindow("test", 20, 10);
    ASSERT_TRUE(opened.display) << opened.error;
    EXPECT_EQ(opened.display->Width(), 20);
    Renderer renderer(*opened.display);
    auto picture = Picture({"rg", "bw"});
    DrawList list;
    list.Quad(picture, {}, {0, 0, 4, 4}, picture->Whole(), White);
    for (int life = 0; life < 2; ++life) {
        renderer.BeginFrame();
        renderer.Draw(list, {.world = {0, 0, 20, 10}, .clear = Black});
        // This region counts from the top: its first row is row 5, just above the picture, and its
        // second is row 6, where x = 3 is green and x = 4 is already outside.
        Pixels part = renderer.Read(nullptr, {3, 5, 2, 3});
        renderer.EndFrame();
        EXPECT_EQ(std::vector(part.At(0, 0), part.At(0, 2)),
                  (std::vector<uint8_t>{0, 0, 0, 255, 0, 0, 0, 255,  //
                                        0, 255, 0, 255, 0, 0, 0, 255}));
        opened.display->RenewContext();
        renderer.Restore();
    }
}

TEST(Window, OpensOnlyWhereSomebodySeesIt) {
    unsetenv("SDL_VIDEODRIVER");
    unsetenv("WAYLAND_DISPLAY");
    // Together with the variables removed above, this leaves only an X display that is not
    // expected to exist.
    SDL_setenv("DISPLAY", ":998", 1);
    OpenedDisplay opened = OpenWindow("test", 20, 10);
    EXPECT_FALSE(opened.display);
    EXPECT_EQ(opened.error, "no display answers");
}

// It forgets its picture with every frame.
TEST(Window, ShowsAllWhenOnlyAPartChanges) {
    // Set again in each test, because another one removes it.
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    OpenedDisplay opened = OpenWindow("test", 20, 10);
    ASSERT_TRUE(opened.display) << opened.error;
    Renderer renderer(*opened.display);
    // What is seen then inside the part and beside it: red, green and blue.
    auto show = [&](Color color, Rect part) {
        renderer.BeginFrame();
        if (!part.Empty()) renderer.ChangeOnly({part});
        renderer.Draw({}, {.world = {0, 0, 20, 10}, .clear = color});
        renderer.EndFrame();
        renderer.BeginFrame();
        // Nothing is drawn in this second frame, so the reading shows what was kept from the one
        // before.
        Pixels seen = renderer.Read();
        return std::pair(std::vector(seen.At(2, 8), seen.At(2, 8) + 3),
                         std::vector(seen.At(2, 1), seen.At(2, 1) + 3));
    };
    const std::vector<uint8_t> red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};
    constexpr Rect lowest{0, 0, 20, 4};
    EXPECT_EQ(show(Red, {}), std::pair(red, red));
    EXPECT_EQ(show(Green, lowest), std::pair(green, green)) << "nothing has been kept yet";
    // From here on the rest keeps the green of the last complete drawing, while only the lowest
    // four rows take the new color.
    EXPECT_EQ(show(Blue, lowest), std::pair(blue, green));
    EXPECT_EQ(show(Red, lowest), std::pair(red, green));
    EXPECT_EQ(show(Blue, {}), std::pair(blue, blue));
}

// An edge in the middle of a pixel falls to the same side, whether all or only a part is drawn.
TEST(Window, LooksTheSameWhenOnlyAPartChanges) {
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    OpenedDisplay opened = OpenWindow("test", 20, 10);
    ASSERT_TRUE(opened.display) << opened.error;
    Renderer renderer(*opened.display);
    DrawList list;
    // The edges lie on half pixels, and the changed part ends at y = 4, in the middle of this
    // shape.
    list.Fill({}, {2.5f, 2.5f, 10, 4}, Red);
    auto show = [&](bool part) {
        renderer.BeginFrame();
        if (part) renderer.ChangeOnly({{0, 0, 20, 4}});
        renderer.Draw(list, {.world = {0, 0, 20, 10}, .clear = Black});
        Pixels seen = renderer.Read();
        renderer.EndFrame();
        return seen.bytes;
    };
    auto whole = show(false);
    EXPECT_EQ(show(true), whole);
    // The first partial frame may still draw everything, having no kept picture; this second one
    // truly draws only the part.
    EXPECT_EQ(show(true), whole);
}

}  // namespace
}  // namespace engine
