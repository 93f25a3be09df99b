/*
 * Fills patterns such as "{0,8:N0}" with texts and numbers. FormatAll walks through the pattern
 * and gives each place to FillPlace, which finds the argument, has it written by Text and pads it.
 * Numbers go on to WriteNumber, which knows the short forms D, N and F and leaves any other form
 * to DrawNumber as a picture. Both end in WriteDigits, which sees only the magnitude, so the sign
 * is added by its callers.
 */
#include "foundations/Format.h"

#include <charconv>
#include <cmath>
#include <span>

#include "engine/base/Log.h"
#include "foundations/Option.h"

namespace rosarium {
namespace {

std::string WriteDigits(long double magnitude, size_t wholeDigits, int decimals, bool grouped) {
    long double scale = std::pow(10.0L, decimals);
    // Rounded beforehand so that halves go away from zero: 2.5 without decimals becomes 3, where
    // formatting alone would give 2.
    std::string text = fmt::format("{:.{}f}", std::round(magnitude * scale) / scale, decimals);
    size_t whole = std::min(text.find('.'), text.size());
    // A picture without any 0 before the point, such as "#", shows nothing for zero.
    if (wholeDigits == 0 && text == "0") return {};
    if (whole < wholeDigits) {
        text.insert(0, wholeDigits - whole, '0');
        whole = wholeDigits;
    }
    // Runs from the right so that the places still to come do not shift: 1234567 becomes 1234,567
    // and then 1,234,567. Zeros padded above are grouped too.
    for (size_t at = whole; grouped && at > 3;) text.insert(at -= 3, 1, ',');
    return text;
}

// Digits stand where the picture has 0 (always) and # (where needed); a comma among them asks for groups.
std::string DrawNumber(long double number, std::string_view picture) {
    // Up to three parts, split at semicolons: for positive numbers, negative ones and zero. Zero
    // uses the first part unless there is a third.
    std::string_view parts[3] = {picture, "", ""};
    for (int i = 0; i < 2; ++i) {
        size_t end = parts[i].find(';');
        if (end == parts[i].npos) break;
        parts[i + 1] = parts[i].substr(end + 1);
        parts[i] = parts[i].substr(0, end);
        if (i == 1 && number == 0) return DrawNumber(0, parts[2]);
    }
    // A negative part of its own replaces the minus sign: -2.5 in "0.0;(0.0)" gives (2.5). If that
    // part is empty, the first one is used with a minus.
    bool ownNegative = number < 0 && !parts[1].empty();
    std::string_view part = parts[ownNegative ? 1 : 0];

    size_t first = part.find_first_of("0#");
    // A part without digit signs is plain text and stands for the number as it is.
    if (first == part.npos) return std::string(part);
    size_t end = part.find_last_of("0#") + 1;
    std::string_view digits = part.substr(first, end - first);
    // For "#,##0.00" the point is at 5, which leaves 2 decimals, one required whole digit and
    // groups: 1234.5 becomes 1,234.50.
    size_t point = std::min(digits.find('.'), digits.size());
    int decimals = static_cast<int>(digits.size() - std::min(point + 1, digits.size()));
    auto whole = digits.substr(0, point);
    return fmt::format("{}{}{}{}", number < 0 && !ownNegative ? "-" : "", part.substr(0, first),
                       WriteDigits(std::abs(number), std::ranges::count(whole, '0'), decimals,
                                   whole.find(',') != whole.npos),
                       part.substr(end));
}

std::string WriteNumber(long double number, std::string_view format) {
    if (format.empty()) {
        if (number == std::round(number)) return fmt::format("{:.0f}", number);
        // Back to double, since the shortest digits of a wider type could show the inexact tail of
        // a number like 0.1.
        return fmt::format("{}", static_cast<double>(number));
    }
    int count = 0;
    auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), count);
    // Only a letter with nothing but a number behind it is a short form. "N" alone also passes,
    // but leaves an error in from_chars, which is how it gets 2 decimals while "N0" gets none.
    bool standard = end == format.data() + format.size() && count <= 30;
    const char* sign = number < 0 ? "-" : "";
    switch (standard ? format[0] | 0x20 : 0) {
        case 'd': return sign + WriteDigits(std::abs(number), std::max(count, 1), 0, false);
        case 'n': return sign + WriteDigits(std::abs(number), 1, error == std::errc() ? count : 2, true);
        case 'f': return sign + WriteDigits(std::abs(number), 1, error == std::errc() ? count : 2, false);
        default: return DrawNumber(number, format);
    }
}

// "{index,width:form}" without its braces.
Option<std::string> FillPlace(std::string_view place, std::span<const FormatArgument> arguments) {
    size_t index = 0;
    int width = 0;
    const char* end = place.data() + place.size();
    auto [at, error] = std::from_chars(place.data(), end, index);
    if (error != std::errc() || index >= arguments.size()) return {};
    if (at != end && *at == ',') {
        auto aligned = std::from_chars(at + 1, end, width);
        if (aligned.ec != std::errc()) return {};
        at = aligned.ptr;
    }
    if (at != end && *at != ':') return {};
    std::string text = arguments[index].Text(at == end ? "" : std::string_view(at + 1, end));
    // Taking the larger of the two keeps the subtraction from going below zero when the text is
    // wider than its place. A positive width pads on the left, a negative one on the right: 42 in
    // "{0,-5}" gets 3 spaces behind it.
    size_t missing = std::max<size_t>(std::abs(width), text.size()) - text.size();
    return text.insert(width > 0 ? 0 : text.size(), missing, ' ');
}

}  // namespace

std::string FormatArgument::Text(std::string_view format) const {
    // A text ignores the form behind the colon.
    if (auto* text = std::get_if<std::string_view>(&_value)) return std::string(*text);
    return WriteNumber(std::get<long double>(_value), format);
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
    std::string result;
    while (!pattern.empty()) {
        size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
        result += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        // Must come before the search for a place, so that "{{0}}" gives {0} and not an argument.
        if (pattern.starts_with("{{") || pattern.starts_with("}}")) {
            result += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }
        if (pattern.empty()) break;
        size_t end = pattern[0] == '{' ? pattern.find('}') : pattern.npos;
        auto text =
            end == pattern.npos ? Option<std::string>() : FillPlace(pattern.substr(1, end - 1), arguments);
        if (!text) LOG_WARNING("nothing to put into \"{}\" with {} arguments", pattern, arguments.size());
        // What cannot be filled stays in the result as written: "{9}" with one argument remains,
        // and a lone brace is copied by itself. At least one sign is removed each time, so the
        // loop ends.
        std::string_view place = pattern.substr(0, end == pattern.npos ? 1 : end + 1);
        result += text.GetOrElse(place);
        pattern.remove_prefix(place.size());
    }
    return result;
}

}  // namespace rosarium
