#include "engine/text/TextMarkup.h"

#include <charconv>
#include <optional>

namespace engine {
namespace {

constexpr size_t LongestTag = 32;
constexpr float LargestSize = 512;

template <typename Number, typename... Format>
std::optional<Number> ReadWhole(std::string_view text, Format... format) {
    Number number{};
    auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number, format...);
    if (error != std::errc() || stop != text.data() + text.size()) return {};
    return number;
}

std::optional<Color> ReadTagColor(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    auto value = ReadWhole<uint32_t>(text.substr(1), 16);
    if (!value) return {};
    return text.size() == 7 ? Color::Hex(*value) : Color::Hex(*value >> 8, float(*value & 255) / 255);
}

}  // namespace

size_t TextMarkup::Take(std::string_view text) {
    size_t end = text.substr(0, LongestTag).find('>');
    if (end == text.npos) return 0;
    std::string_view inside = text.substr(1, end - 1);
    bool closing = inside.starts_with('/');
    if (closing) inside.remove_prefix(1);

    size_t equals = std::min(inside.find('='), inside.size());
    Tag tag{inside.substr(0, equals), inside.substr(std::min(equals + 1, inside.size()))};
    if (tag.value.size() > 1 && tag.value.starts_with('"') && tag.value.ends_with('"')) {
        tag.value = tag.value.substr(1, tag.value.size() - 2);
    }
    bool plain = tag.name == "b" || tag.name == "i";
    if (!plain && tag.name != "color" && tag.name != "size") return 0;
    if ((plain || closing) != (equals == inside.size())) return 0;

    if (!closing) {
        _open.push_back(tag);
        Apply(tag);
        return end + 1;
    }
    auto last =
        std::find_if(_open.rbegin(), _open.rend(), [&](const Tag& open) { return open.name == tag.name; });
    if (last == _open.rend()) return end + 1;
    _open.erase(std::next(last).base());
    _look = _base;
    for (const Tag& open : _open) Apply(open);
    return end + 1;
}

void TextMarkup::Apply(const Tag& tag) {
    if (tag.name == "b") _look.bold = true;
    if (tag.name == "i") _look.italic = true;
    if (tag.name == "color") _look.color = ReadTagColor(tag.value).value_or(_look.color);
    if (tag.name == "size") {
        float size = ReadWhole<float>(tag.value).value_or(_look.size);
        if (size > 0) _look.size = std::min(size, LargestSize);
    }
}

}  // namespace engine
