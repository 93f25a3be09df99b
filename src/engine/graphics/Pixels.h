#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

enum class PixelFormat : uint8_t { Rgba8, Alpha8 };

// A picture in main memory, the top row first.
struct Pixels {
    int width = 0;
    int height = 0;
    PixelFormat format = PixelFormat::Rgba8;
    // Colours are already multiplied with alpha, as drawing wants them.
    bool premultiplied = false;
    std::vector<uint8_t> bytes;

    Pixels() = default;
    // All zero, which is transparent.
    Pixels(int width, int height, PixelFormat format = PixelFormat::Rgba8);

    bool Empty() const { return bytes.empty(); }
    size_t PixelSize() const { return format == PixelFormat::Rgba8 ? 4 : 1; }
    size_t RowSize() const { return PixelSize() * width; }
    uint8_t* At(int x, int y) { return bytes.data() + y * RowSize() + x * PixelSize(); }
    const uint8_t* At(int x, int y) const { return bytes.data() + y * RowSize() + x * PixelSize(); }

    // Both do nothing where the work is done already.
    void Premultiply();
    void Unpremultiply();
    // Copies `part` with its top left corner to x, y; the formats must be the same. What sticks out is left
    // away.
    void Paste(const Pixels& part, int x, int y);
};

struct DecodedPicture {
    Pixels pixels;
    std::string error;  // empty when all went well

    explicit operator bool() const { return error.empty(); }
};

// PNG or JPEG, told apart by content. Any thread may call these.
DecodedPicture DecodePicture(std::string_view file);
// Only width and height, which takes no time.
DecodedPicture MeasurePicture(std::string_view file);
std::string EncodePng(const Pixels& pixels);

}  // namespace engine
