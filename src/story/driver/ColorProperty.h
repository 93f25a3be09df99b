#pragma once

#include "engine/base/Geometry.h"
#include "foundations/Using.h"

namespace rosarium {

// How layers and effects colour a picture: as drawn, unless told otherwise.
struct ColorProperty {
    float Opacity = 1;
    float Brightness = 1;
    float MonochromeRatio = 0;  // towards two tones
    Color BgColor = Color::White();
    Color ShadeColor = {0, 0, 0, 1};
    bool SaturationFlag = false;  // towards one colour
    Color SaturationColor = Color::White();
    float SaturationRatio = 0;
    Color Dodge = {0, 0, 0, 1};  // lightens as if by that light

    // This layer's colours under those of the whole screen.
    ColorProperty Compose(const ColorProperty& master) const;

    friend bool operator==(const ColorProperty&, const ColorProperty&) = default;
};

// The two tones of old photographs.
enum class MonochromeColorType { Sepia, Grayscale };

struct MonochromeColorSet {
    Color BackColor;
    Color ShadeColor;
};

constexpr MonochromeColorSet ToColorSet(MonochromeColorType type) {
    if (type == MonochromeColorType::Sepia) return {Color::Hex(0x6B4A2B), Color::Hex(0xD8BA9B)};
    return {Color::Hex(0x000000), Color::Hex(0xFFFFFF)};
}

}  // namespace rosarium
