/*
 * Reads the tags of a marked-up text and keeps the look that the letters behind them get. Take
 * measures one tag at the front of the text: an opening tag is stacked and laid over the look, a
 * closing one is taken off the stack and the look built anew from the base. The stacked tags are
 * views into the text that was passed in, so that text must outlive them.
 */
#include "engine/text/TextMarkup.h"

#include <charconv>

#include "engine/base/ParseColor.h"

namespace engine {
namespace {

constexpr size_t LongestTag = 32;
constexpr float LargestSize = 512;

float ParseSize(std::string_view text, float otherwise) {
    float size = 0;
    const char* end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data(), end, size);
    return error == std::errc() && stop == end && size > 0 ? std::min(size, LargestSize) : otherwise;
}

}  // namespace

size_t TextMarkup::Take(std::string_view text) {
    // The caller must already stand at a '<', since the first character is skipped unseen. A '>'
    // beyond the first 32 bytes does not count.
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
    // Only an opening color or size has a value, and it must have one: "<b=1>", "<size>" and
    // "</size=3>" all stay plain text.
    if ((plain || closing) != (equals == inside.size())) return 0;

    if (!closing) {
        _open.push_back(tag);
        Apply(tag);
        return end + 1;
    }
    auto last =
        std::find_if(_open.rbegin(), _open.rend(), [&](const Tag& open) { return open.name == tag.name; });
    if (last == _open.rend()) return end + 1;
    // The innermost tag of that name goes, even if others were opened after it: "<b><i></b>"
    // leaves italic on. The base of a reverse iterator lies one behind its element, hence the
    // step.
    _open.erase(std::next(last).base());
    _look = _base;
    for (const Tag& open : _open) Apply(open);
    return end + 1;
}

void TextMarkup::Apply(const Tag& tag) {
    if (tag.name == "b") _look.bold = true;
    if (tag.name == "i") _look.italic = true;
    if (tag.name == "color") _look.color = ParseColor(tag.value).value_or(_look.color);
    if (tag.name == "size") _look.size = ParseSize(tag.value, _look.size);
}

}  // namespace engine
