#include "foundations/MyProfileUnicodeUtil.h"

#include "engine/text/Utf8.h"

namespace rosarium {

MyProfileUnicodeUtil::MyProfileUnicodeUtil(std::string_view text) {
    while (!text.empty()) {
        char32_t character = engine::TakeCharacter(text);
        _width += GetCharacterWidth(character);
        _isIncludingEmoji |= IsEmoji(character);
    }
}

int MyProfileUnicodeUtil::GetCharacterWidth(char32_t character) {
    if (character < AsciiLetter) return 0;
    if (character < GenericFullWidth || (character >= EastAsianWidth && character < Others)) return 1;
    // What takes two 16-bit units counts as two wide characters.
    return character > 0xFFFF ? 4 : 2;
}

}  // namespace rosarium
