/*
 * Merges a layer's colours with the screen's into a new value and leaves both sources unchanged.
 * Opacity and brightness multiply: 0.5 under 0.5 gives 0.25.
 */
#include "story/driver/ColorProperty.h"

namespace rosarium {

ColorProperty ColorProperty::Compose(const ColorProperty& master) const {
    ColorProperty result = *this;
    result.Opacity *= master.Opacity;
    result.Brightness *= master.Brightness;

    float both = MonochromeRatio * master.MonochromeRatio;
    // When only the layer has a ratio above 0, neither branch runs and the copy keeps the layer's
    // own tones.
    if (both > 0) {
        result.MonochromeRatio = both;
        result.BgColor = Lerp(BgColor, master.BgColor, both);
        result.ShadeColor = Lerp(ShadeColor, master.ShadeColor, 0.5f);
    } else if (master.MonochromeRatio > 0) {
        result.MonochromeRatio = master.MonochromeRatio;
        result.BgColor = master.BgColor;
        result.ShadeColor = master.ShadeColor;
    }

    if (master.SaturationFlag) {
        result.SaturationFlag = true;
        result.SaturationColor = Lerp(SaturationColor, master.SaturationColor, 0.5f);
        result.SaturationRatio = (SaturationRatio + master.SaturationRatio) / 2;
    }
    return result;
}

}  // namespace rosarium
