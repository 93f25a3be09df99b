/*
 * Translates the colours of a story picture into the effect it is drawn with, for characters and
 * single pictures alike.
 */
#pragma once

#include "engine/graphics/PictureEffect.h"
#include "story/driver/ColorProperty.h"

namespace rosarium {

// How a picture is drawn that has these colours.
inline PictureEffect ToPictureEffect(const ColorProperty& property) {
    // Without SaturationFlag the tint is 0, even if SaturationRatio says 0.8.
    return {.monochrome = property.MonochromeRatio,
            .dark = property.BgColor,
            .light = property.ShadeColor,
            .tintRatio = property.SaturationFlag ? property.SaturationRatio : 0,
            .tint = property.SaturationColor,
            .dodge = property.Dodge,
            .brightness = property.Brightness,
            .opacity = property.Opacity};
}

}  // namespace rosarium
