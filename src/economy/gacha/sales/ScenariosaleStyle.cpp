/*
 * Turns parsed style JSON into a style value. Two small readers convert a colour and a position;
 * the factory calls the colour reader directly for the text colours and passes both readers to Map
 * for the optional band fields.
 */
#include "economy/gacha/sales/ScenariosaleStyle.h"

#include <algorithm>

namespace rosarium::sales {
namespace {

Color StyleColor(const Json& color) {
    // The mask keeps the low byte, so a part stays within 0 to 1: 255 gives 1, 128 about 0.5, and
    // 256 wraps round to 0.
    auto part = [&](const char* key) { return float(color.GetAsInt(key, 0) & 0xFF) / 255; };
    return {part("r"), part("g"), part("b"), part("a")};
}

Vector2 StylePlace(const Json& place) {
    constexpr float farthest = 10'000;
    // 25000 ends up as 10000.
    auto part = [&](const char* key) { return std::clamp(place.GetAsFloat(key, 0), -farthest, farthest); };
    return {part("x"), part("y")};
}

}  // namespace

ScenariosaleStyle ScenariosaleStyle::Of(const Json& file) {
    if (!file.IsObject()) return {};
    Json appeal = file["appeal_text"], band = file["band_base"];
    return {.appealText = appeal.GetAsString("text"),
            .appealTextColor = StyleColor(appeal["color"]),
            .appealTextBgColor = StyleColor(appeal["bg_color"]),
            .descriptionColor = StyleColor(file["description"]["color"]),
            .isDispPeriod = band.GetAsInt("disp_flg", 0) != 0,
            .periodBandColor = band["background_color"].As<Json>().Map(StyleColor),
            .periodFontColor = band["font_color"].As<Json>().Map(StyleColor),
            .periodPos = band["pos"].As<Json>().Map(StylePlace)};
}

}  // namespace rosarium::sales
