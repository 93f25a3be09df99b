/*
 * Pins down the rules behind the story list without opening a scene: which chapters can be read
 * and how far, when his view, the letter and the bonus stories open, and which balance pays.
 * Chapters and a user record go into CreateList, and the resulting statuses are compared as short
 * text or field by field. The later tests check the cost rules, the strict parsing of the user
 * record and the lookup of voice codes. The tables hold the rules, so a change of behaviour shows
 * up as a changed row.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "story/catalogue/StoryVoices.h"
#include "story/catalogue/chapters/UserChapterStatus.h"
#include "story/catalogue/chapters/VerifyStoryCostService.h"

using namespace rosarium;

namespace {

using CreateUserChapterStatusListService::CreateList;
using CreateUserChapterStatusListService::Situation;

// The route stays empty for chapters that both routes share, and fields not named here keep their
// defaults. Tests that need a mission, a view or a letter add it themselves.
StoryChapter ChapterOf(std::string code, int number, std::string route = "") {
    return {.story_num = number, .main_chapter_cd = std::move(code), .route_type = std::move(route)};
}

// "2*3+": chapter 2 is current, at ticket 3, and can be tapped; "!" is cleared.
std::string Describe(const std::vector<UserChapterStatus>& statuses) {
    std::string all;
    for (const UserChapterStatus& status : statuses) {
        all += fmt::format("{}{}{}{}{}{}", all.empty() ? "" : " ", status.ChapterCode(),
                           status.IsCurrent ? "*" : ":", status.Progression, status.IsEnabled ? "+" : "",
                           status.IsCleared ? "!" : "");
    }
    return all;
}

TEST(ChapterStatus, FollowsWhereThePlayerStands) {
    // Deliberately out of order: the expected texts list 1, 2, a, b, so they also check the
    // sorting by number and, for the two chapters numbered 3, the order of the routes.
    const std::vector chapters{ChapterOf("b", 3, "b"), ChapterOf("2", 2), ChapterOf("a", 3, "a"),
                               ChapterOf("1", 1)};
    // With the player in chapter 2 at ticket 3, chapter 1 lies behind and counts as 6 and cleared,
    // while both endings stay at 0. An unknown chapter code leaves everything at 0. Selecting a
    // route opens both endings at 1. Being on route a drops b from the list unless collection mode
    // keeps it. With a clear behind her, the unknown code makes chapter 1 current instead, and the
    // clear list counts just the entry of her character "1", so b is cleared and a is not. A
    // negative ticket number shows as 0.
    const struct {
        UserStoryList user;
        Situation situation;
        const char* expected;
    } cases[] = {
        {{.chapter_cd = "2", .ticket_no = 3}, {}, "1:6+! 2*3+ a:0 b:0"},
        {{.chapter_cd = "lost", .ticket_no = 3}, {}, "1:0 2:0 a:0 b:0"},
        {{.chapter_cd = "2", .ticket_no = 5}, {.IsSelectingRoute = true}, "1:6+! 2*5+ a:1+ b:1+"},
        {{.chapter_cd = "a", .ticket_no = 2, .route = "a"}, {}, "1:6+! 2:6+! a*2+"},
        {{.chapter_cd = "a", .ticket_no = 2, .route = "a"},
         {.IsCollectionMode = true},
         "1:6+! 2:6+! a*2+ b:0"},
        {{.chara_cd = "1",
          .chapter_cd = "lost",
          .clear_count = 1,
          .clear_chara_list = {{"1", "b"}, {"2", "a"}}},
         {.IsCollectionMode = true},
         "1*6+ 2:6+ a:0 b:6+!"},
        {{.chapter_cd = "a", .ticket_no = -2, .route = "a", .clear_count = 1},
         {.IsCollectionMode = true},
         "1:6+! 2:6+! a*0+ b:0"},
    };
    for (const auto& [user, situation, expected] : cases)
        EXPECT_EQ(Describe(CreateList(chapters, user, {}, situation)), expected);
}

TEST(ChapterStatus, OffersHisPointOfViewAndTheLetter) {
    using Pov = PovStatus;
    using Letter = LetterStatus;
    // The rows describe chapter 2, whose view opens after its ticket 3: at ticket 3 it is
    // inactive, at ticket 4 it is on sale. Being past the chapter helps with the needed clears: in
    // chapter 3 with no clear, a need of 1 is met, but with one clear a need of 3 is not.
    // Collection mode allows buying from chapter 1 again after a clear. What she owns stays
    // readable even when the clears would not suffice or the chapter lies ahead of her.
    const struct {
        const char* standsIn;
        int ticket, clears, neededClears;
        bool owns, isCollection;
        Pov pov;
        Letter letter;
    } cases[] = {
        {"1", 5, 0, 0, false, false, Pov::Inactive, Letter::Inactive},
        {"2", 3, 0, 0, false, false, Pov::Inactive, Letter::Inactive},
        {"2", 4, 0, 0, false, false, Pov::CanBuy, Letter::Inactive},
        {"2", 4, 0, 1, false, false, Pov::Locked, Letter::Inactive},
        {"3", 1, 0, 1, false, false, Pov::CanBuy, Letter::Locked},
        {"3", 1, 1, 3, false, false, Pov::Locked, Letter::Locked},
        {"1", 1, 1, 1, false, true, Pov::CanBuy, Letter::Locked},
        {"3", 1, 0, 3, true, false, Pov::Readable, Letter::Readable},
        {"1", 1, 1, 0, true, false, Pov::ReadableByPastPurchasement, Letter::ReadableByPastReceived},
    };
    for (const auto& each : cases) {
        // The distance from the start of the table is the row number, which a failure then prints,
        // as the rows have no names.
        SCOPED_TRACE(&each - cases);
        std::vector chapters{ChapterOf("1", 1), ChapterOf("2", 2), ChapterOf("3", 3)};
        chapters[1].pov = {true, each.neededClears, 3};
        chapters[1].sub = {"his", "his_1"};
        chapters[1].letter = {true, 0, "letter"};
        UserStoryList user{.chapter_cd = each.standsIn, .ticket_no = each.ticket, .clear_count = each.clears};
        if (each.owns) user.buy_chapter_cd_list = {"his"};
        // Owning sets two separate things: the bought code "his" in the user record and the
        // letter's code in the third argument. Otherwise "other" is passed, so a letter that
        // belongs to something else must not count. Index 1 is chapter 2.
        UserChapterStatus status = CreateList(chapters, user, {each.owns ? "letter" : "other"},
                                              {.IsCollectionMode = each.isCollection})[1];
        EXPECT_EQ(status.Pov, each.pov);
        EXPECT_EQ(status.Letter, each.letter);
    }
}

TEST(ChapterStatus, OpensPremiumAndSecretStoriesByTheClearedMission) {
    // The premium story needs the chapter's own mission cleared with "p"; clearing it with "n" or
    // clearing another mission does not open it, nor does a chapter that has a view. The secret
    // story opens by its own type of mission, here in a chapter with a view.
    const struct {
        ClearMission cleared;
        bool hasPov, isPremium, isSecret;
    } cases[] = {{{"m", "avatar", "p"}, false, true, false},
                 {{"m", "avatar", "n"}, false, false, false},
                 {{"other", "avatar", "p"}, false, false, false},
                 {{"m", "avatar", "p"}, true, false, false},
                 {{"m", "special_story_announcement", ""}, true, false, true}};
    for (const auto& [cleared, hasPov, isPremium, isSecret] : cases) {
        // The chapter's mission takes its type from the row, so type and chapter agree and what
        // varies is the mission code, the third field and the view.
        StoryChapter chapter{.mission = {true, cleared.type, "m"}, .pov = {hasPov}, .sub = {"c", "t"}};
        UserChapterStatus status = CreateList({chapter}, {.clear_mission_list = {cleared}}, {}, {})[0];
        EXPECT_EQ(status.IsPremiumStoryAvailable, isPremium);
        EXPECT_EQ(status.IsSecretStoryAvailable, isSecret);
    }
}

TEST(StoryCost, TakesWhatRunsOutFirstAndMultipliesOnlyTheKeys) {
    using namespace VerifyStoryCostService;
    // A story costs 2 tickets or 100 points in total, his view 3 keys or 10 points for each key,
    // so 30. That is why 100 points buy the ticket story although two tickets are needed, and 99
    // do not. Holding 2 keys and 29 points fails for the view: keys on hand do not lower the 30
    // points. One free and one ordinary ticket are not added up to two, so that row pays with
    // points. A view already bought is replayed whatever the balance.
    const StoryChapter chapter{
        .pov = {true}, .need = {.ticket = {2, 100}, .key = {3, 10}}, .sub = {"his", "t"}};
    const struct {
        UserStoryList user;
        Result ticket, pov;
    } cases[] = {
        {{.ticket_free = 2, .ticket_limited = 2, .ticket = 2, .key = 3}, Result::FreeTicket, Result::Key},
        {{.ticket_free = 1, .ticket_limited = 2, .ticket = 2, .point = 29, .key = 2},
         Result::LimitedTicket,
         Result::NotEnoughPointForPov},
        {{.ticket = 2, .point = 30}, Result::Ticket, Result::PointSubstitutionForKey},
        {{.ticket_free = 1, .ticket = 1, .point = 100}, Result::Point, Result::PointSubstitutionForKey},
        {{.point = 99, .buy_chapter_cd_list = {"his"}}, Result::NotEnough, Result::ReplayPov},
    };
    for (const auto& [user, ticket, pov] : cases) {
        EXPECT_EQ(VerifyForNormalStory(chapter.need, user), ticket);
        EXPECT_EQ(VerifyForPovStory(chapter, user), pov);
    }
}

TEST(UserStoryList, IsRefusedWholeWhenSomethingIsMissing) {
    // The doubled braces are literal ones for fmt, and the single pair near the end takes the
    // rest. The template leaves out "key" and the mission list, so each call decides whether they
    // are there.
    auto isRead = [](std::string_view rest) {
        return UserStoryList::Create(
                   Json::Parse(fmt::format(
                       R"({{"chara_cd": "1", "chapter_cd": "c", "ticket_cd": "t", "ticket_no": 1, "route": "",
            "mission_cd": "", "selection_id": -1, "love_p1": 0, "need_love_p1": 0, "love_p2": 0, "need_love_p2": 0,
            "love_p_max": 9, "clear_count": 0, "ticket_free": 0, "ticket_limited": 0, "ticket_limited_item_cd": "",
            "ticket": 0, "point": 0, "buy_chapter_cd_list": [], {}}})",
                       rest)))
            .NonEmpty();
    };
    // A mission without its third field is accepted. Without "key", or with one mission lacking
    // its type, the whole record is refused rather than filled with defaults.
    EXPECT_TRUE(isRead(R"("key": 0, "clear_mission_list": [{"mission_cd": "m", "type": "avatar"}])"));
    EXPECT_FALSE(isRead(R"("clear_mission_list": [])"));
    EXPECT_FALSE(isRead(R"("key": 0, "clear_mission_list": [{"mission_cd": "m"}])"));
}

TEST(StoryVoices, KnowTheCodeOfEachLine) {
    // Deriving from StoryVoices lets the test search the table of a section by character. "none"
    // stands for a character without an entry, which the last two checks expect.
    struct Table : StoryVoices {
        std::string CodeOf(const std::string& section, const std::string& character) const {
            for (const VoiceInfo& info : GetVoiceInfo(section))
                if (info.Key == character) return info.VoiceCode;
            return "none";
        }
    } table;
    EXPECT_EQ(table.CodeOf("not_satisfied", "10"), "10114");
    EXPECT_EQ(table.CodeOf("special_story_not_satisfied", "4"), "400040");
    EXPECT_EQ(table.CodeOf("special_story_satisfied", "15"), "15393");
    EXPECT_EQ(table.CodeOf("clear", "1"), "none");
    EXPECT_EQ(table.CodeOf("clear_b", "16"), "none");
}

}  // namespace
