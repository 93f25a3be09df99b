#pragma once

#include <string>
#include <string_view>

namespace engine {

constexpr char32_t NoCharacter = 0xFFFD;

// Takes the next character off the front of a text that is not empty. Bytes that are not UTF-8 give
// NoCharacter, one at a time, so that a broken text is still read to its end.
constexpr char32_t TakeCharacter(std::string_view& text) {
    auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    constexpr char32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    unsigned first = byte(0);
    size_t length = first < 0x80 ? 1 : first >> 5 == 6 ? 2 : first >> 4 == 14 ? 3 : first >> 3 == 30 ? 4 : 0;
    char32_t character = length < 2 ? first : first & (0x7Fu >> length);
    bool good = length > 0;
    for (size_t i = 1; i < length; ++i) {
        good = good && byte(i) >> 6 == 2;
        character = character << 6 | (byte(i) & 0x3F);
    }
    good = good && character >= Smallest[length] && character <= 0x10FFFF && character >> 11 != 0x1B;
    text.remove_prefix(good ? length : 1);
    return good ? character : NoCharacter;
}

inline void AppendCharacter(std::string& text, char32_t character) {
    if (character < 0x80) {
        text += static_cast<char>(character);
        return;
    }
    int rest = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    text += static_cast<char>((0xFF80 >> rest) | (character >> (6 * rest)));
    while (rest-- > 0) text += static_cast<char>(0x80 | ((character >> (6 * rest)) & 0x3F));
}

}  // namespace engine
