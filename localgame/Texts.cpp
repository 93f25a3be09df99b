#include "localgame/Texts.h"

#include <fmt/format.h>

#include <regex>

#include "localgame/Envelope.h"

namespace localgame {
namespace {

size_t CountUtf16(std::string_view text) {
    size_t units = 0;
    for (unsigned char c : text) units += (c & 0xC0) != 0x80 ? (c >= 0xF0 ? 2 : 1) : 0;
    return units;
}

bool IsBlank(std::string_view text) {
    constexpr std::string_view wideSpace = "\u3000";
    while (!text.empty()) {
        if (text.starts_with(wideSpace))
            text.remove_prefix(wideSpace.size());
        else if (static_cast<unsigned char>(text.front()) <= ' ')
            text.remove_prefix(1);
        else
            return false;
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

void CheckText(std::string_view text, TextRule rule, const Data& masters) {
    if (IsBlank(text)) throw Refusal{"0207", "TextNotInput", "文字を入力してください。"};
    // The patterns go one call deeper with every letter.
    constexpr size_t mostForPatterns = 1000;
    size_t length = CountUtf16(text);
    if (length > mostForPatterns) throw TooLong(rule);
    if (Matches(text, R"([\w.+-]+@[\w-]+\.\w)"))
        throw Refusal{"0201", "TextContainsEmailAddr", "メールアドレスは使用できません。"};
    if (Matches(text, R"(https?://|www\.)"))
        throw Refusal{"0205", "TextContainsURL", "URLは使用できません。"};
    if (Matches(text, R"(\d{2,4}-?\d{2,4}-?\d{4})"))
        throw Refusal{"0202", "TextContainsPhoneNumber", "電話番号は使用できません。"};
    if (Matches(text, "[\xF0-\xF4]")) throw Refusal{"0203", "TextContainsEmoji", "絵文字は使用できません。"};
    for (const Json& word : masters.Find("forbidden_words").Elements())
        if (text.find(*word.As<std::string>()) != text.npos)
            throw Refusal{"0204", "TextContainsNgWord", "使用できない言葉が含まれています。"};
    if (length > rule.most) throw TooLong(rule);
}

}  // namespace localgame
