#pragma once

#include <string>

#include "engine/base/Geometry.h"
#include "foundations/Json.h"
#include "foundations/Using.h"

namespace rosarium::sales {

// How a story sale colours its screen: "style.json" in its folder.
struct ScenariosaleStyle {
    std::string appealText;
    Color appealTextColor = Color::White();
    Color appealTextBgColor{0, 0, 0, 1};
    Color descriptionColor{0, 0, 0, 1};
    bool isDispPeriod = false;
    // Where these are missing, the layout holds.
    Option<Color> periodBandColor;
    Option<Color> periodFontColor;
    Option<Vector2> periodPos;

    // What is no object leaves all as above; in one, a colour that is missing is no colour at all.
    static ScenariosaleStyle Of(const Json& file);
};

}  // namespace rosarium::sales
