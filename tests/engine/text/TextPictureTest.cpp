/*
 * Draws text through the real renderer into an offscreen display and checks the pixels or the
 * number of quads and batches. Write() lays out a text and adds it to the fixture's draw list;
 * Show() renders that list, reads the picture back and keeps it under a name. The list collects
 * until it is cleared, so a test that compares or counts has to clear it first.
 */
#include <gtest/gtest.h>

#include "engine/graphics/Renderer.h"
#include "engine/text/TextPainter.h"
#include "tests/KeepPicture.h"

namespace engine {
namespace {

constexpr int Width = 750, Height = 1334;

// Sets a page as the game would, and keeps a picture of it.
class TextPicture : public testing::Test {
  protected:
    void SetUp() override {
        OpenedDisplay opened = OpenOffscreen(Width, Height);
        // A fatal failure in SetUp() makes the test body be skipped, so no test goes on without a
        // display.
        ASSERT_TRUE(opened.display) << opened.error;
        _display = std::move(opened.display);
        _renderer = std::make_unique<Renderer>(*_display);
        _list.Fill({}, {0, 0, Width, Height}, Color::Hex(0xFBF5EC));
    }

    // `top` is counted from the upper edge.
    float Write(std::string_view text, float top, TextStyle style, float x = 65, float width = 620) {
        TextLayout layout(_fonts, text, style, {width, 0});
        // y points up in the scene, hence the subtraction. The default x of 65 and width of 620
        // leave 65 on the right of 750 too.
        Vector2 corner{x, Height - top};
        _painter.Draw(_list, layout, {}, corner, Color::White(), {});
        // The lower edge, again from above, so that calls can be chained with a gap added between
        // them.
        return top + layout.Size().y;
    }

    Pixels Show(const std::string& name) {
        _renderer->BeginFrame();
        _renderer->Draw(_list, {.world = {0, 0, Width, Height}, .clear = Color::White()});
        // Read before EndFrame(), while the frame that was drawn is still open.
        Pixels picture = _renderer->Read();
        _renderer->EndFrame();
        KeepPicture(name, EncodePng(picture));
        return picture;
    }

    Fonts _fonts;
    TextPainter _painter{_fonts};
    DrawList _list;
    // Declared before the renderer, which is made from it, so that the renderer is destroyed
    // first.
    std::unique_ptr<Display> _display;
    std::unique_ptr<Renderer> _renderer;
};

TEST_F(TextPicture, Page) {
    TextStyle title{.family = FontFamily::Mincho,
                    .bold = true,
                    .size = 36,
                    .letterSpacing = 3,
                    .align = TextAlign::Centre};
    // Twenty squares of 31 fill the width of 620 exactly.
    TextStyle story{.family = FontFamily::Mincho, .size = 31, .lineHeight = 54, .align = TextAlign::Justify};
    TextStyle body{.size = 28, .lineHeight = 44, .markup = true};
    float y = Write("第三章　月の鍵", 40, title);
    y = Write(
        "　薔薇の門をくぐると、噴水の音がふいに遠くなった。「……来ると思っていたよ」と、彼は振り向かずに言った"
        "。"
        "銀の鎖の先で、小さな鍵が揺れている。\n"
        "「『宵月のロザリウム』。その名を、どこで聞いた？」\n"
        "　わたしは答えられなかった。胸のポケットには、祖母の残したノートが一冊。Lumière 1897 "
        "と書かれた表紙を、"
        "指先でそっと押さえる。",
        y + 20, story);
    y = Write(
        "スタミナは<color=#B23A63><b>5分</b></color>ごとに1ずつ回復します。ショップでは<size=36>1,200</"
        "size>ジェムで"
        "「特別チケット」を購入できます（1日3回まで）。<i>お見逃しなく！</i> 表示できない字: \U0001F339",
        y + 30, body);
    // Fills from the lower edge up to 30 below the last line of the body.
    _list.Fill({}, {0, 0, Width, Height - y - 30}, Color::Hex(0x5F4E91));
    y = Write("宵月のロザリウム", y + 60,
              {.family = FontFamily::Mincho,
               .bold = true,
               .size = 64,
               .color = Color::Hex(0xFFF9EC),
               .letterSpacing = 4,
               .align = TextAlign::Centre,
               .shadow = {.offset = {0, -4}, .blur = 10, .color = Color::Hex(0x2A1838, 0.8f)}});
    Write("タップしてはじめる", y + 20,
          {.bold = true,
           .size = 36,
           .align = TextAlign::Centre,
           .rim = {.width = 6, .color = Color::Hex(0xFFF9EC)}});
    // Fills, both families, the shadow and the rim all have to go out in a single batch; anything
    // that needs a change of state between them would raise the count.
    EXPECT_EQ(_list.Batches(), 1);
    Show("text-page");
}

TEST_F(TextPicture, LettersAtRestStandOnWholePixels) {
    TextStyle style{.family = FontFamily::Mincho, .size = 31};
    Write("宵月のロザリウム", 100, style, 65);
    Pixels whole = Show("text-sharp");
    // Without clearing, the second text would be drawn over the first. The background has to be
    // put back, since it was cleared too.
    _list.Clear();
    _list.Fill({}, {0, 0, Width, Height}, Color::Hex(0xFBF5EC));
    // A top of 99.9 puts y at 1234.1 and x is 65.4; both round to the 1234 and 65 of the first
    // picture, so the bytes must be the same.
    Write("宵月のロザリウム", 99.9f, style, 65.4f);
    EXPECT_TRUE(Show("text-sharp").bytes == whole.bytes);
}

TEST_F(TextPicture, DrawsTheLinesInsideAClip) {
    std::string text;
    for (int i = 0; i < 40; ++i) text += "薔薇の門\n";
    TextLayout layout(_fonts, text, {.lineHeight = 40}, {600, 0});
    // Drops the background from SetUp(), which would count as a quad.
    _list.Clear();
    // The clip runs from -180 to -100. With lines of 40, the fourth lies from -120 to -160, the
    // third and fifth are half inside, and the rest are skipped: 3 lines of 4 letters are 12
    // quads.
    _list.PushClip({}, {0, -100 - 80, 600, 80});  // one line whole, half of its neighbours
    _painter.Draw(_list, layout, {}, {}, Color::White(), {});
    EXPECT_EQ(_list.Quads(), 12);
}

TEST_F(TextPicture, ShowsLetterByLetter) {
    TextLayout layout(_fonts, "月の\n鍵 と", {.rim = {.width = 2}}, {600, 0});
    auto quads = [&](int visible) {
        _list.Clear();
        _painter.Draw(_list, layout, {}, {}, Color::White(), {}, visible);
        return _list.Quads() / 2;  // each with its rim
    };
    EXPECT_EQ(quads(0), 0);
    // The line break does not count as a letter, or three would show only the two of the first
    // line.
    EXPECT_EQ(quads(3), 3);
    // The space uses up one of the four but draws nothing.
    EXPECT_EQ(quads(4), 3);  // a space
    EXPECT_EQ(quads(TextPainter::All), 4);
}

}  // namespace
}  // namespace engine
