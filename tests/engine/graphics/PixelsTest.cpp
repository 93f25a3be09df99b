/*
 * Checks how pictures are decoded and encoded and how rectangles are packed into a page.
 * DecodePicture gets PNG bytes spelled out in a test, PNGs made by EncodePng and JPEGs made
 * through OrangeJpeg; its result counts as true when it holds a picture, and otherwise carries an
 * error text and empty pixels. The packer test knows no places beforehand: it adds rectangles
 * until one is refused and compares each new place with those before it.
 */
#include <gtest/gtest.h>

#include <cstdio>

#include "engine/graphics/Pixels.h"
// libjpeg wants <cstdio> before it.
#include <jpeglib.h>

#include "engine/graphics/SkylinePacker.h"

namespace engine {
namespace {

std::string OrangeJpeg(int side) {
    jpeg_compress_struct info{};
    jpeg_error_mgr errors{};
    info.err = jpeg_std_error(&errors);
    jpeg_create_compress(&info);
    uint8_t* bytes = nullptr;
    unsigned long size = 0;
    // Given a null pointer, libjpeg allocates the buffer itself and leaves it to the caller, so
    // the bytes are copied into a string before free() gives them back.
    jpeg_mem_dest(&info, &bytes, &size);
    info.image_width = info.image_height = side;
    info.input_components = 3;
    info.in_color_space = JCS_RGB;
    jpeg_set_defaults(&info);
    jpeg_start_compress(&info, TRUE);
    // One row is enough: all rows are alike, and the same one is written until next_scanline
    // reaches the height.
    std::vector<uint8_t> row;
    for (int x = 0; x < side; ++x) row.insert(row.end(), {255, 128, 0});
    for (uint8_t* pixels = row.data(); info.next_scanline < info.image_height;)
        jpeg_write_scanlines(&info, &pixels, 1);
    jpeg_finish_compress(&info);
    jpeg_destroy_compress(&info);
    std::string file(bytes, bytes + size);
    free(bytes);
    return file;
}

TEST(Pixels, APngOfSixteenBitsIsAsBrightAsOneOfEight) {
    // One pixel of half grey, with no word on its gamma.
    const char file[] =
        "\x89\x50\x4e\x47\x0d\x0a\x1a\x0a\x00\x00\x00\x0d\x49\x48\x44\x52\x00\x00\x00\x01\x00\x00\x00\x01"
        "\x10\x00\x00\x00\x00\x6a\xee\x47\x16\x00\x00\x00\x0b\x49\x44\x41\x54\x78\x9c\x63\x68\x68\x00\x00"
        "\x01\x83\x01\x01\x18\x35\x22\x15\x00\x00\x00\x00\x49\x45\x4e\x44\xae\x42\x60\x82";
    // The picture holds zero bytes, so its length comes from sizeof, less the zero that ends the
    // literal.
    DecodedPicture grey = DecodePicture({file, sizeof file - 1});
    ASSERT_TRUE(grey) << grey.error;
    EXPECT_NEAR(grey.pixels.bytes[0], 128, 1);
}

TEST(Pixels, APngOfSixteenBitsMayComeInSevenPasses) {
    // 3 x 3 pixels; red grows to the right, green downwards.
    const char file[] =
        "\x89\x50\x4e\x47\x0d\x0a\x1a\x0a\x00\x00\x00\x0d\x49\x48\x44\x52\x00\x00\x00\x03\x00\x00\x00\x03"
        "\x10\x02\x00\x00\x01\xfe\xdd\xce\x3d\x00\x00\x00\x24\x49\x44\x41\x54\x78\xda\x63\x60\x80\x80\x05"
        "\x0b\x90\x18\x0b\x16\x80\xb9\x01\x01\x60\x91\x80\x00\xa8\x24\x88\x1f\x10\x00\x22\x17\x2c\x00\x91"
        "\x00\x32\x8b\x0b\x41\x53\x0f\x38\x16\x00\x00\x00\x00\x49\x45\x4e\x44\xae\x42\x60\x82";
    DecodedPicture picture = DecodePicture({file, sizeof file - 1});
    ASSERT_TRUE(picture) << picture.error;
    // Each step is worth 80: the pixel at x 2, y 1 must read red 160 and green 80, wherever its
    // pass came in the file.
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x)
            EXPECT_TRUE(picture.pixels.At(x, y)[0] == x * 80 && picture.pixels.At(x, y)[1] == y * 80);
}

TEST(Pixels, PngKeepsPicturesWithTheirAlpha) {
    Pixels pixels(2, 2);
    // The third pixel, 10 20 30 at alpha 40, would come back changed if colours were multiplied by
    // alpha and rounded on the way.
    pixels.bytes = {255, 0, 0, 255, 0, 255, 0, 128, 10, 20, 30, 40, 0, 0, 0, 0};
    DecodedPicture again = DecodePicture(EncodePng(pixels));
    ASSERT_TRUE(again) << again.error;
    EXPECT_EQ(again.pixels.width, 2);
    EXPECT_EQ(again.pixels.bytes, pixels.bytes);
}

TEST(Pixels, ReadsJpeg) {
    DecodedPicture picture = DecodePicture(OrangeJpeg(20));
    ASSERT_TRUE(picture) << picture.error;
    EXPECT_EQ(picture.pixels.width, 20);
    // JPEG is lossy, so colours may be off by 2; it has no alpha, so that must be filled in as
    // 255.
    const uint8_t* last = picture.pixels.At(19, 19);
    EXPECT_NEAR(last[0], 255, 2);
    EXPECT_NEAR(last[1], 128, 2);
    EXPECT_NEAR(last[2], 0, 2);
    EXPECT_EQ(last[3], 255);
}

TEST(Pixels, BrokenPicturesSayWhatIsWrong) {
    Pixels pixels(40, 40);
    std::string png = EncodePng(pixels);
    std::string huge = png;
    // The width is stored highest byte first, so 40 becomes 0x10000028, which is 268435496.
    huge[16] = 0x10;  // the width's highest byte
    std::string wide = EncodePng(Pixels(4097, 4096));
    std::string jpeg = OrangeJpeg(400);
    struct Case {
        std::string_view file, error;
    };
    for (auto [file, error] :
         {Case{"", "neither"}, Case{"GIF89a", "neither"},
          Case{std::string_view(png).substr(0, 60), "broken PNG"}, Case{huge, "PNG"}, Case{wide, "too large"},
          Case{std::string_view(jpeg).substr(0, jpeg.size() / 2), "broken JPEG"}}) {
        DecodedPicture picture = DecodePicture(file);
        EXPECT_NE(picture.error.find(error), std::string::npos) << picture.error;
        EXPECT_TRUE(picture.pixels.Empty());
    }
}

TEST(SkylinePacker, FillsAPageWithoutOverlaps) {
    SkylinePacker packer(64, 64);
    std::vector<std::array<int, 4>> taken;
    int area = 0;
    for (int i = 0;; ++i) {
        // Widths run from 3 to 13 and heights from 2 to 14, in a fixed order: 3 x 2, 10 x 7, 6 x
        // 12 and so on.
        int width = 3 + i * 7 % 11, height = 2 + i * 5 % 13;
        auto place = packer.Add(width, height);
        if (!place) break;
        EXPECT_LE(place->x + width, 64);
        EXPECT_LE(place->y + height, 64);
        for (auto [x, y, w, h] : taken) {
            // Two rectangles are apart if one begins at or beyond the other's end on either axis;
            // touching edges are allowed.
            bool apart =
                place->x >= x + w || x >= place->x + width || place->y >= y + h || y >= place->y + height;
            EXPECT_TRUE(apart);
        }
        taken.push_back({place->x, place->y, width, height});
        area += width * height;
    }
    // By the first refusal more than 3072 of the page's 4096 pixels must be taken.
    EXPECT_GT(area, 64 * 64 * 3 / 4);
    EXPECT_FALSE(packer.Add(65, 1));
}

}  // namespace
}  // namespace engine
