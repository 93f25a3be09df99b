/*
 * Keeps one set of colours and sends each setter through Change, which edits it and then calls
 * ApplyColorProperty once. The derived layer reads the result through Property() and passes it on,
 * to its own picture or to other layers.
 */
#pragma once

#include "story/driver/Layers.h"

namespace rosarium {

// The colour operations of a layer over one property; the layer says what follows from a change.
class ColorLayer : public virtual IColorOperationLayer {
  public:
    const ColorProperty& Property() const override { return _property; }
    void ResetColor() override {
        Change([](auto& p) { p = {}; });
    }
    void SetOpacity(float opacity) override {
        Change([&](auto& p) { p.Opacity = opacity; });
    }
    void SetBrightness(float brightness) override {
        Change([&](auto& p) { p.Brightness = brightness; });
    }
    // The two tones stay as they were last set, so the ratio can be faded alone.
    void SetMonochromeRatio(float ratio) override {
        Change([&](auto& p) { p.MonochromeRatio = ratio; });
    }
    void SetMonochrome(Color backColor, Color shadeColor, float ratio) override {
        Change([&](auto& p) {
            p.BgColor = backColor;
            p.ShadeColor = shadeColor;
            p.MonochromeRatio = ratio;
        });
    }
    void SetSaturation(Color color, float ratio) override {
        Change([&](auto& p) {
            p.SaturationFlag = true;
            p.SaturationColor = color;
            p.SaturationRatio = ratio;
        });
    }
    // Only the flag goes; colour and ratio stay stored until SetSaturation or ResetColor.
    void UnsetSaturation() override {
        Change([](auto& p) { p.SaturationFlag = false; });
    }

  protected:
    virtual void ApplyColorProperty() = 0;

  private:
    // The edit has to come first, because ApplyColorProperty reads the property.
    void Change(auto&& change) {
        change(_property);
        ApplyColorProperty();
    }

    ColorProperty _property;
};

}  // namespace rosarium
