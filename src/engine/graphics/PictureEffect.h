#pragma once

#include "engine/base/Geometry.h"

namespace engine {

// How a picture is changed while it is drawn. The steps work in the order of these members.
struct PictureEffect {
    // The picture moves and turns inside its rectangle; what leaves on one side comes back on the other.
    Vector2 offset;      // where its lower left corner takes its pixel from, in widths and heights, y upwards
    float rotation = 0;  // degrees, against the clock

    // Mixed with another region of the same texture, for instance closed eyes.
    Vector2 other;  // from this region to the other one, in pixels of the texture, y downwards
    float otherRatio = 0;

    // Dark parts take the first colour, light parts the second.
    float monochrome = 0;
    Color dark = Color::Hex(0x000000);
    Color light = Color::Hex(0xFFFFFF);

    // The colour that the picture fades to.
    float tintRatio = 0;
    Color tint;

    // Lightens as if by that light; black changes nothing.
    Color dodge = Color::Hex(0x000000);

    float brightness = 1;
    float opacity = 1;

    static PictureEffect Grey(float ratio = 1) { return {.monochrome = ratio}; }
    // All but the opacity is as without it.
    bool OnlyFades() const {
        return brightness == 1 && otherRatio == 0 && monochrome == 0 && tintRatio == 0 && rotation == 0 &&
               offset == Vector2() && dodge == Color::Hex(0x000000);
    }
    // The picture looks as it would without it.
    bool None() const { return OnlyFades() && opacity == 1; }
    friend constexpr bool operator==(const PictureEffect&, const PictureEffect&) = default;
};

}  // namespace engine
