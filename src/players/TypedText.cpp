/*
 * Tests typed names, introductions and messages, and answers with the key of the first problem
 * found, or with an empty view. A name is measured in characters, the other two in the width that
 * MyProfileUnicodeUtil gives. Blank text fails in all three, and a limit itself still passes.
 */
#include "players/TypedText.h"

#include "engine/text/Utf8.h"
#include "foundations/MyProfileUnicodeUtil.h"

namespace rosarium {
namespace {

constexpr int maxNicknameLength = 6;
constexpr int maxIntroductionWidth = 60;
constexpr int MaxFriendMessageLength = 100;

// Nothing but white space and control characters.
bool IsBlank(std::string_view text) {
    constexpr std::u32string_view spaces = U"\u0085\u00A0\u1680\u2028\u2029\u202F\u205F\u3000";
    // Empty text never enters the loop and so counts as blank.
    while (!text.empty()) {
        char32_t character = engine::TakeCharacter(text);
        bool isSpace = character <= U' ' || (character >= 0x2000 && character <= 0x200A) ||
                       spaces.find(character) != spaces.npos;
        if (!isSpace) return false;
    }
    return true;
}

}  // namespace

std::string_view NicknameProblem(std::string_view name) {
    int length = 0;
    for (std::string_view rest = name; !rest.empty(); ++length) {
        // One such character anywhere decides at once, before length or blankness is looked at, so
        // this key wins over the other.
        if (engine::TakeCharacter(rest) > 0xFFFF) return nicknameHasEmoji;
    }
    return IsBlank(name) || length > maxNicknameLength ? "NICKNAME_CAUTION2" : "";
}

std::string_view IntroductionProblem(std::string_view introduction) {
    bool isTooWide = MyProfileUnicodeUtil(introduction).Width() > maxIntroductionWidth;
    return IsBlank(introduction) || isTooWide ? "SELF_INTRO_CAUTION1" : "";
}

std::string_view MessageProblem(std::string_view message) {
    if (IsBlank(message)) return "FRIEND_MESSAGE_SHORT_ANNOUNCE";
    return MyProfileUnicodeUtil(message).Width() > MaxFriendMessageLength ? "FRIEND_WARNING_STRING_OVER" : "";
}

}  // namespace rosarium
