/*
 * Covers the choice of a partner from the records up to the whole scene. The first tests build
 * characters by hand and check who is listed, in which order and under which page index. The later
 * ones go through the scene as a player and look at the "chara/save" request, the local server's
 * player and what the screen says. Much turns on the difference between starting a route,
 * continuing one and beginning a cleared one again.
 */
#include <gmock/gmock.h>

#include "core/store/UserConfig.h"
#include "engine/input/Button.h"
#include "engine/view/Stage.h"
#include "home/PartnerList.h"
#include "localgame/Visit.h"
#include "localgame/actions/Routes.h"
#include "tests/home/HomeVisitor.h"
#include "tests/journeys/Spending.h"
#include "tests/records/Seasons.h"
#include "ui/SceneArguments.h"

using namespace rosarium;
using localgame::Endpoint;
using testing::ElementsAre;

namespace {

// The moment at which the lists are made. Starts in the rows below are set against it, so listedAt
// + 1 is someone still to come.
constexpr int64_t listedAt = 100;

// Without an original the character is his own, which makes him a first-season partner. The
// default start of 1 lies before listedAt, so he is out unless a test says otherwise.
Chara Listed(std::string code, std::string original = {}, int season = 1, int64_t storyStart = 0,
             int64_t start = 1) {
    CharaMst master{.chara_cd = code,
                    .original_chara_cd = original.empty() ? code : original,
                    .season = season,
                    .start = start,
                    .story_start = storyStart};
    return Chara(master, {}, listedAt);
}

std::vector<std::string> CharaCodes(const std::vector<Chara>& charas) {
    std::vector<std::string> codes;
    for (const Chara& chara : charas) codes.push_back(chara.chara_cd);
    return codes;
}

TEST_F(Seasons, APartnerHasNoProgressBeforeHisStoryIsOut) {
    CharaStoryStatus status{.clear_a_flg = 1, .clear_b_flg = 2, .current = {3, 1}};
    for (bool isOut : {false, true}) {
        // The negation counts as 1 or 0, so the first round is one second before the second season
        // and the next exactly at its start.
        std::vector all{Chara(Row("1"), {}, 0), Chara(Row("21"), status, secondSeason - !isOut)};
        // Given the whole list, so that the first character can find his later season in it.
        all[0].SetSeasonChara(all);
        EXPECT_EQ(all[1].hasInterruptionData(), isOut);
        EXPECT_EQ(all[1].isClear, isOut);
        EXPECT_EQ(all[0].IsStoryReleaseSeasonChara(), isOut);
        // The picture does not wait for the story. It also shows that only the value 1 counts as
        // cleared, since the flag of b is 2.
        EXPECT_EQ(all[1].OutlineImageName(), "only_a_cleared.png");
        for (int index : {-1, 0, 1}) EXPECT_EQ(all[0].getVoiceInfo(index).NonEmpty(), index == 0);
    }
}

TEST(PartnerList, HoldsThoseWhoAreOutInTheirOrder) {
    // Left out are "2" with a start of 0, "3" which begins a second too late, and the repeated
    // "1". "21" is a later season of "1" and gets no place of its own, while "50", whose original
    // is "1001", goes to the common list.
    home::PartnerList list({Listed("7"), Listed("1"), Listed("2", "", 1, 0, 0),
                            Listed("3", "", 1, 0, listedAt + 1), Listed("10"), Listed("11"), Listed("1"),
                            Listed("1001"), Listed("50", "1001", 2), Listed("21", "1", 2)},
                           listedAt);
    EXPECT_THAT(CharaCodes(list.main), ElementsAre("1", "10", "7", "11"));
    EXPECT_THAT(CharaCodes(list.common), ElementsAre("50"));
    // The order is not that of the input, nor fixed for a pair: "1" comes before "7" in the fuller
    // list above and after it here.
    EXPECT_THAT(CharaCodes(home::PartnerList({Listed("1"), Listed("7")}, listedAt).main),
                ElementsAre("7", "1"));
}

TEST(PartnerList, FindsPagesAndSeasons) {
    home::PartnerList list({Listed("1"), Listed("2"), Listed("32", "2", 3), Listed("22", "2", 2),
                            Listed("21", "1", 2, listedAt + 1), Listed("50", "1001", 2)},
                           listedAt);
    auto codeOf = [](Option<const Chara&> chara) { return chara ? chara->chara_cd : ""; };
    // The last two digits are the place in the main list and the hundreds the season after the
    // first: 101 is the second season of place 1, so "22", and 201 its third. From 1000 on the
    // common list is counted. 100 falls back to "1", because "21" is not out yet.
    std::pair<int, const char*> pages[] = {{0, "1"}, {101, "22"}, {201, "32"}, {100, "1"}, {1000, "50"},
                                           {-1, ""}, {2, ""},     {102, ""},   {1001, ""}};
    for (auto [index, code] : pages) EXPECT_EQ(codeOf(list.Find(index)), code) << index;

    EXPECT_EQ(codeOf(list.OtherSeasonOf(*list.Find(0))), "");
    EXPECT_EQ(codeOf(list.OtherSeasonOf(*list.Find(1))), "22");
    EXPECT_EQ(codeOf(list.OtherSeasonOf(*list.Find(101))), "2");
    // The third season leads to the second and not to the first, while the first and second lead
    // to each other.
    EXPECT_EQ(codeOf(list.OtherSeasonOf(*list.Find(201))), "22");
    EXPECT_EQ(codeOf(list.OtherSeasonOf(*list.Find(1000))), "");
}

TEST(PartnerChoice, KeepsHerPlaceAndLoveWithTheOneBefore) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    // Kept to compare at the end, when she returns to the partner she leaves here.
    int64_t love = she.Server().GetPlayer().love.a;
    UserConfig::LastMypageCardIndex.Set(0);  // she has leafed through her cards
    she.Open("ChangePartnerScene");
    she.Picture("partner-list");
    she.Press("ソレイ");
    EXPECT_TRUE(she.Sees("いまのパートナー"));
    she.Press("previousChara");
    EXPECT_TRUE(she.Sees("物語は準備中です")) << "the last one stands before the first";
    she.Picture("partner-preparing");
    // Three swipes lead from the last partner past the first to ライゴ. The pause lets each page come
    // to rest before the next swipe.
    for (int i = 0; i < 3; ++i) she.Drag(Vector2{600, 700}, Vector2{300, 700}), she.Wait(0.4);
    EXPECT_TRUE(she.Until([&] { return she.Hears("VOICE_COMMON/raigo_greeting"); }, 3));
    she.Picture("partner");

    she.Press("_changeCharaButton");
    she.Press("決める");
    // Backing out at the last question must not have sent anything, so the count below is still 0.
    she.Press("やめる");
    EXPECT_EQ(she.Server().Count("chara/save"), 0);
    for (auto button : {"_changeCharaButton", "決める", "_yes"}) she.Press(button);
    she.PlaySeen();  // for the picture that she shares
    she.Press("share");
    she.PlayUnseen();
    EXPECT_THAT(she.Phone().calls, testing::Contains(testing::HasSubstr("ライゴと恋をはじめました")));
    ASSERT_TRUE(she.GoesTo("ホームへ", "MyPageScene"));
    EXPECT_EQ(she.Server().GetPlayer().chara_cd, "3");
    EXPECT_THAT(she.Server().GetPlayer().card_list.center, testing::StartsWith("raigo"));
    EXPECT_EQ(UserConfig::LastMypageCardIndex.Get(), 1) << "another one greets her";
    // The new route starts without love. The former value must come back only with the former
    // partner.
    EXPECT_EQ(she.Server().GetPlayer().love.a, 0);

    she.Open("ChangePartnerScene", ScreenPlace{.tab = 0});
    she.Press("_changeCharaButton");
    she.Picture("partner-continue");
    she.Press("第3話のつづきから");
    she.Picture("partner-attention");
    she.Press("_yes");
    // The default of -1 tells a flag that was not sent from a real 0. Here 0 means that the route
    // goes on where it stopped.
    EXPECT_EQ(she.LastAsked("chara/save").GetAsInt("reset_flg", -1), 0);
    EXPECT_FALSE(she.Sees("記念のカード"));
    EXPECT_EQ(she.Server().GetPlayer().love.a, love);
}

// Serves as the afterKill step of the spending below: the choice must still stand when the scene
// is opened anew on his page.
void FindsYorinAsHerPartner(Customer& she) {
    she.Open("ChangePartnerScene", ScreenPlace{.tab = 1});
    EXPECT_TRUE(she.Sees("いまのパートナー"));
}

// It costs nothing, but it can give up a route, and it brings a card.
INSTANTIATE_TEST_SUITE_P(Partner, Spends,
                         testing::Values(Spending{.name = "AnotherPartner",
                                                  .scene = "ChangePartnerScene",
                                                  .taps = {"ヨリン", "_changeCharaButton", "決める"},
                                                  .button = "_yes",
                                                  .action = "chara/save",
                                                  .afterKill = FindsYorinAsHerPartner}),
                         Spending::NameOf);

TEST(PartnerChoice, IsWhereHomeLeadsAfterAnEndingAndOffersHimAgain) {
    HomeVisitor she(JourneySetup{});
    she.QuietenHome();
    she.Server().Change([](localgame::Visit& visit) {
        // Puts her where an ending leaves her: the ending is recorded and the progress of that
        // route is emptied. Home then offers a new love instead of the story.
        visit.player.Part<localgame::routes::Routes>().endings.push_back({"1", "a"});
        localgame::routes::ProgressWith(visit, "1") = {};
    });
    she.Open("MyPageScene");
    she.ClosePopups();
    ASSERT_TRUE(she.GoesTo("新しい恋へ", "ChangePartnerScene"));
    for (auto button : {"ソレイ", "_changeCharaButton", "決める", "_yes"}) she.Press(button);
    ASSERT_TRUE(she.GoesTo("ホームへ", "MyPageScene"));
    EXPECT_TRUE(she.Find("物語を読む"));
}

TEST(PartnerChoice, BeginsAClearedRouteAgainAndBearsAPresentWithoutACard) {
    HomeVisitor she(JourneySetup{});
    // The current chapter is already cleared, so going on from chapter 4 has to send a reset_flg
    // of 1, unlike the unfinished route in the test above.
    she.Server().SetData(
        "story/status",
        R"({"chara_list": [{"chara_cd": "2", "current": {"chapter_no": 4, "clear_flg": 1}}]})");
    // The reply names a present but no card. The closing message must appear all the same, without
    // the card's object.
    she.Server().SetData("chara/save", R"({"present_item_cd": "welcome_gems"})");
    // No page has this number, and the list with ヨリン in it must still be there to tap.
    she.Open("ChangePartnerScene", ScreenPlace{.tab = 77});
    she.Press("ヨリン");
    for (auto button : {"_changeCharaButton", "第4話のつづきから", "_yes"}) she.Press(button);
    EXPECT_EQ(she.LastAsked("chara/save").GetAsInt("reset_flg", -1), 1);
    EXPECT_TRUE(she.Sees("パートナーをヨリンに変更しました"));
    EXPECT_FALSE(she.Find("_cardObject"));
}

TEST(PartnerChoice, WarnsOfALaterSeasonAndGoesHomeWithoutTheGuide) {
    HomeVisitor she(JourneySetup{});
    she.Server().Change([](localgame::Visit& visit) { visit.player.tutorial_id = 1007; });
    // "2" is a later season of "1". The original of "3" has no row here, so he stands alone and
    // has no next one to turn to.
    she.Server().SetData(Endpoint::Master, "chara/mst", R"([
        {"chara_cd": "1", "original_chara_cd": "1", "season": 1, "start": 1, "chara_name": "ソレイ"},
        {"chara_cd": "2", "original_chara_cd": "1", "season": 2, "start": 1, "chara_name": "冬の庭"},
        {"chara_cd": "3", "original_chara_cd": "1001", "season": 2, "start": 1, "chara_name": "祝祭"}])");
    she.Open("ChangePartnerScene", ScreenPlace{.tab = 0});
    she.Wait(1);
    she.Press("会いにいく");
    she.Press("祝祭");
    EXPECT_FALSE(she.Find("nextChara"));
    she.Press("_backButton");
    she.Press("ソレイ");
    she.Find("_seasonButton")->Get<engine::Button>()->Click();  // the local game has no picture for it
    EXPECT_TRUE(she.Find("_movieButton"));
    she.Press("_changeCharaButton");
    EXPECT_TRUE(she.Sees("ソレイの本編のつづき"));
    she.Press("次へ");
    she.Press("決める");
    // The season's own code is sent, not that of the original character.
    EXPECT_EQ(she.LastAsked("chara/save").GetAsString("chara_cd"), "2");
    EXPECT_TRUE(she.GoesTo("次へ", "MyPageScene"));
}

}  // namespace
