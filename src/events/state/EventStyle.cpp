/*
 * Turns the JSON that comes with an event into plain colours, places and names, all within the
 * constructor.
 */
#include "events/state/EventStyle.h"

#include <algorithm>

namespace rosarium {
namespace {

Color StyleColor(const Json& color) {
    // Only the low byte counts, and it is scaled to the range from 0 to 1: 255 gives 1, 51 gives
    // 0.2, and 256 wraps to 0.
    auto channel = [&](const char* key) { return float(color.GetAsInt(key, 0) & 0xFF) / 255; };
    return {channel("r"), channel("g"), channel("b"), channel("a")};
}

EventStyle::Logo::Trans StylePlace(const Json& place) {
    auto vector = [](const Json& xy) { return Vector2{xy.GetAsFloat("x", 0), xy.GetAsFloat("y", 0)}; };
    return {vector(place["pos"]), vector(place["size"])};
}

}  // namespace

// The mere presence of "chara" sets isResourceOpt, whatever it contains. A file whose use_chara is
// 0 therefore has isResourceOpt true and chara.use_chara false.
EventStyle::EventStyle(const Json& file)
    : isResourceOpt(
          std::ranges::any_of(file.Members(), [](auto& member) { return member.first == "chara"; })),
      band_base{StyleColor(file["band_base"]["background_color"]),
                StyleColor(file["band_base"]["font_color"])},
      banner{StyleColor(file["banner"]["font_color"])},
      chara{file["chara"].GetAsInt("use_chara", 0) != 0, StyleColor(file["chara"]["color_dodge"])},
      logo{StylePlace(file["logo"]["normal"]), StylePlace(file["logo"]["epilog"])},
      hashTag(file.GetAsString("hashtag")) {
    // The effects keep the order of the file.
    for (const Json& effect : file["mypage_effect"].Elements()) {
        mypageEffect.push_back({effect.GetAsString("name"), StyleColor(effect["color"])});
    }
}

}  // namespace rosarium
