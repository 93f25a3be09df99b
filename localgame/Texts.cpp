/*
 * Decides whether a text typed by a player may be used. CheckText goes through its rules in a
 * fixed order and throws a Refusal for the first one broken, so the player is told one reason at a
 * time. Narrow turns wide letters into plain ones and drops blanks.
 */
#include "localgame/Texts.h"

#include <fmt/format.h>

#include <regex>

#include "engine/text/Fonts.h"
#include "engine/text/Utf8.h"
#include "localgame/Envelope.h"
#include "localgame/Files.h"

namespace localgame {
namespace {

size_t CountUtf16(std::string_view text) {
    size_t units = 0;
    // Continuation bytes count nothing, and a character of four bytes counts 2, as it takes a
    // surrogate pair: "あ" is 1, an emoji such as "😀" is 2.
    for (unsigned char c : text) units += (c & 0xC0) != 0x80 ? (c >= 0xF0 ? 2 : 1) : 0;
    return units;
}

bool IsBlank(char32_t letter) { return letter <= ' ' || letter == U'\u3000'; }

// What none of the game's fonts has shows as an empty box.
bool IsShown(std::string_view text) {
    engine::Fonts fonts(BesideTheProgram() / "fonts");
    while (!text.empty()) {
        const engine::FontLetter& letter = fonts.Find(engine::FontFace::Gothic, engine::TakeCharacter(text));
        const bool takesInk =
            letter.kind != engine::LetterKind::Hidden && letter.kind != engine::LetterKind::Space;
        if (takesInk && letter.face == engine::FontFace::None) return false;
    }
    return true;
}

bool Matches(std::string_view text, const char* pattern) {
    return std::regex_search(text.begin(), text.end(), std::regex(pattern, std::regex::icase));
}

Refusal TooLong(TextRule rule) {
    return {"0208", "TextLengthIsOutOfRange", fmt::format("{}文字以内で入力してください。", rule.most)};
}

}  // namespace

std::string Narrow(std::string_view typed) {
    std::string narrow;
    while (!typed.empty()) {
        char32_t letter = engine::TakeCharacter(typed);
        if (letter >= U'！' && letter <= U'～') letter -= U'！' - U'!';
        if (!IsBlank(letter)) engine::AppendCharacter(narrow, letter);
    }
    return narrow;
}

void CheckText(std::string_view text, TextRule rule, const Data& masters) {
    if (Narrow(text).empty()) throw Refusal{"0207", "TextNotInput", "文字を入力してください。"};
    // The patterns go one call deeper with every letter.
    constexpr size_t mostForPatterns = 1000;
    size_t length = CountUtf16(text);
    // Has to stand before the first pattern, whatever the rule allows.
    if (length > mostForPatterns) throw TooLong(rule);
    if (Matches(text, R"([\w.+-]+@[\w-]+\.\w)"))
        throw Refusal{"0201", "TextContainsEmailAddr", "メールアドレスは使用できません。"};
    if (Matches(text, R"(https?://|www\.)"))
        throw Refusal{"0205", "TextContainsURL", "URLは使用できません。"};
    // Hyphens are optional, so eight digits in a row are enough: 2 + 2 + 4.
    if (Matches(text, R"(\d{2,4}-?\d{2,4}-?\d{4})"))
        throw Refusal{"0202", "TextContainsPhoneNumber", "電話番号は使用できません。"};
    if (!IsShown(text)) throw Refusal{"0203", "TextContainsEmoji", "絵文字や特殊な文字は使えません。"};
    for (const Json& word : masters.Find("forbidden_words").Elements())
        if (text.find(*word.As<std::string>()) != text.npos)
            throw Refusal{"0204", "TextContainsNgWord", "使用できない言葉が含まれています。"};
    // Last, so that a text which is too long and holds a forbidden word is refused for the word.
    if (length > rule.most) throw TooLong(rule);
}

}  // namespace localgame
