#pragma once

#include <string>

namespace rosarium::gacha {

// A label's colour tints its coloured words too. So one with such words is white, and gets its text through
// this.
inline std::string InInk(const std::string& markup) { return "<color=#3A2144>" + markup + "</color>"; }

}  // namespace rosarium::gacha
