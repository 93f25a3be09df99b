#pragma once

#include <fmt/format.h>

#include <concepts>
#include <cstdint>
#include <cstdlib>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>

#include "foundations/Using.h"

namespace rosarium {

class FormatArgument {
  public:
    // A long double holds every 64-bit integer exactly; fractions count as the decimals that one would write.
    FormatArgument(std::integral auto number) : _value(static_cast<long double>(number)) {}
    FormatArgument(std::floating_point auto number)
        : _value(std::strtold(fmt::format("{}", number).c_str(), nullptr)) {}
    FormatArgument(std::string_view text) : _value(text) {}
    FormatArgument(const std::string& text) : _value(std::string_view(text)) {}
    FormatArgument(const char* text) : _value(std::string_view(text)) {}

    std::string Text(std::string_view format) const;

  private:
    std::variant<long double, std::string_view> _value;
};

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// Fills the numbered places of a text from the localisation table: Format("{1} has {0:#,0} gold", 12000,
// name). A place may name a width ({0,5}; {0,-5} aligns left) and, for numbers, a form: D2 (at least two
// digits), N0 (thousands in groups), F2 (two decimals), or a picture of digits with parts for positive;
// negative; zero, as in "+#,0;-#,0;". A place that cannot be filled stays as it is written, and is logged.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    return FormatAll(pattern, {FormatArgument(arguments)...});
}

// 12000 as "12,000": how balances, points and ranks are shown.
inline std::string WithCommas(int64_t number) { return Format("{0:#,0}", number); }

}  // namespace rosarium
