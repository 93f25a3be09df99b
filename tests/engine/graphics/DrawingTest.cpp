#include <gtest/gtest.h>

#include "engine/graphics/Renderer.h"

namespace engine {
namespace {

constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1}, Black{0, 0, 0, 1};

// A screen of 16 x 16 pixels; one unit is one pixel, the origin is the lower left corner.
class DrawingTest : public testing::Test {
  protected:
    void SetUp() override {
        OpenedDisplay opened = OpenOffscreen(16, 16);
        ASSERT_TRUE(opened.display) << opened.error;
        _display = std::move(opened.display);
        _renderer = std::make_unique<Renderer>(*_display);
    }

    void Show(std::shared_ptr<Texture> target = nullptr) {
        _renderer->BeginFrame();
        _renderer->Draw(_list, {.world = {0, 0, 16, 16}, .target = target, .clear = Black});
        _picture = _renderer->Read(target);
        _renderer->EndFrame();
    }

    // 0xRRGGBB, counted from the lower left corner.
    uint32_t At(int x, int y) const {
        const uint8_t* pixel = _picture.At(x, _picture.height - 1 - y);
        return pixel[0] << 16 | pixel[1] << 8 | pixel[2];
    }

    std::unique_ptr<Display> _display;
    std::unique_ptr<Renderer> _renderer;
    DrawList _list;
    Pixels _picture;
};

TEST_F(DrawingTest, LaterQuadsCoverEarlierOnes) {
    _list.Fill({}, {0, 0, 8, 8}, Red);
    _list.Fill({}, {4, 4, 8, 8}, Blue.WithAlpha(0.5f));
    Show();
    EXPECT_EQ(At(1, 1), 0xFF0000u);
    EXPECT_EQ(At(5, 5), 0x7F0080u);
    EXPECT_EQ(At(10, 10), 0x000080u);
    EXPECT_EQ(At(14, 1), 0x000000u);
}

}  // namespace
}  // namespace engine
