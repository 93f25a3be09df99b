#pragma once

#include <string_view>

namespace rosarium {

// How wide a text that a player typed is: a narrow character counts 1, a wide one 2. The limits of
// introductions and messages are given in this measure.
class MyProfileUnicodeUtil {
  public:
    explicit MyProfileUnicodeUtil(std::string_view text);

    int Width() const { return _width; }
    // Only symbols and dingbats count as such.
    bool IsIncludingEmoji() const { return _isIncludingEmoji; }

  private:
    static constexpr char32_t AsciiLetter = 0x20;
    static constexpr char32_t GenericFullWidth = 0x2000;
    static constexpr char32_t EastAsianWidth = 0xFF60;  // the half-width forms
    static constexpr char32_t Others = 0xFFA0;

    static int GetCharacterWidth(char32_t character);
    static bool IsEmoji(char32_t character) { return character >= 0x2600 && character <= 0x27BF; }

    int _width = 0;
    bool _isIncludingEmoji = false;
};

}  // namespace rosarium
