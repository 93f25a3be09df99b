/*
 * Checks the length and content rules of typed player texts, and how a friend's record is read
 * from replies that spell the same thing in different ways.
 */
#include <gtest/gtest.h>

#include "players/Friend.h"
#include "players/TypedText.h"

using namespace rosarium;

namespace {

std::string Times(int count, std::string_view text) {
    std::string all;
    while (count-- > 0) all += text;
    return all;
}

TEST(TypedText, IsMeasuredByItsOwnRule) {
    // An empty problem means the text is accepted. Sixty "a" with sixty newlines pass where 31
    // wide characters fail. Blank messages are judged before long ones: 101 spaces count as too
    // short, while 99 letters and two spaces are over.
    const struct {
        std::string_view (*problemOf)(std::string_view);
        std::string text;
        std::string_view problem;
    } cases[] = {{NicknameProblem, "ひらがな六つ", ""},
                 {NicknameProblem, "sevenxx", "NICKNAME_CAUTION2"},
                 {NicknameProblem, "\u3000 ", "NICKNAME_CAUTION2"},
                 {NicknameProblem, "a😀", "NICKNAME_CAUTION1"},
                 {IntroductionProblem, Times(60, "a\n"), ""},
                 {IntroductionProblem, Times(31, "あ"), "SELF_INTRO_CAUTION1"},
                 {IntroductionProblem, "\n\n", "SELF_INTRO_CAUTION1"},
                 {MessageProblem, Times(25, "😀"), ""},
                 {MessageProblem, Times(99, "a") + "  ", "FRIEND_WARNING_STRING_OVER"},
                 {MessageProblem, Times(101, " "), "FRIEND_MESSAGE_SHORT_ANNOUNCE"},
                 {MessageProblem, "", "FRIEND_MESSAGE_SHORT_ANNOUNCE"}};
    for (auto& [problemOf, text, problem] : cases) EXPECT_EQ(problemOf(text), problem) << text;
}

TEST(FriendRecord, ReadsEverySpelling) {
    auto read = [](const char* json) { return Json::Parse(json).As<Friend>().Get(); };
    // The second spelling counts only while minigame_point is 0.
    EXPECT_EQ(read(R"({"minigame_point": 0, "avatar_p": 7})").avatar_point, 7);
    EXPECT_EQ(read(R"({"minigame_point": 5, "avatar_p": 7})").avatar_point, 0);
    EXPECT_EQ(read(R"({"nickname": "a", "friend_nickname": "b"})").nickname, "b");
    // A flag of 2 is not set.
    EXPECT_FALSE(read(R"({"greeting_flg": 2})").greeting_flg);
    EXPECT_TRUE(read(R"({"friend_status": 7})").IsStranger());
    // The highest rank is the smallest number, and -1 stands for none.
    EXPECT_EQ(read(R"({"ranking_data": [{"rank": 5}, {"rank": 2}]})").GetHighestRank(), 2);
    EXPECT_EQ(read("{}").GetHighestRank(), -1);
}

}  // namespace
