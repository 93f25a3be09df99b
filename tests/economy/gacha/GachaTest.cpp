/*
 * Plays the gacha through its scenes against the local server, from the top over the confirmation
 * and the reveal to the result and the present box. The longer tests set items and wallet with
 * Have, tap their way through and compare the player on the server with what the screen shows.
 * Payment and prizes are settled by gacha/exec before the reveal starts, so skipping or killing
 * the reveal changes only what is seen. Other tests open the reveal or the result directly with
 * hits made up by Drawn and Hit.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "economy/gacha/Routes.h"
#include "economy/items/presentbox/PresentPagingController.h"
#include "engine/animation/Animator.h"
#include "engine/base/Files.h"
#include "foundations/Random.h"
#include "localgame/Visit.h"
#include "tests/KeepPicture.h"
#include "tests/journeys/GachaDraws.h"
#include "tests/journeys/Journey.h"
#include "tests/journeys/Spending.h"
#include "ui/views/Tabs.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium::gacha {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct GachaPlayer : Journey {
    explicit GachaPlayer(const JourneySetup& setup = {}) : Journey(setup) {}

    // Replaces items and wallet whole and empties the present box, so that presents found later
    // come from the test's own draws.
    void Have(std::map<std::string, int64_t> items, int64_t freeGems, int64_t purchasedGems = 0) {
        Server().Change([&](localgame::Visit& visit) {
            visit.player.items = items;
            visit.player.wallet = {.point_free = freeGems, .point_purchased = purchasedGems};
            visit.player.presents.clear();
        });
    }
    // NonSelectTabIndex leaves the choice of the tab to the code.
    void OpenTop(const std::string& code = "moon_rose") {
        Open("GachaScene", rosarium::ScreenPlace{NonSelectTabIndex, code});
    }
    void Press(std::string_view button) {
        Tap(button);
        Wait(0.4);
    }
    // A failed ASSERT_TRUE leaves only this function: the test is marked as failed, but the caller
    // goes on with its next step.
    void Reach(const std::string& scene) { ASSERT_TRUE(ReachScene(scene) && Settle()); }
    void SkipToResult() {
        Reach("GachaAnimationScene");
        // Skipping leads to the closing display, not out of the scene; it takes the tap on
        // _tapArea to end that.
        Press("_skip");
        Tap("_tapArea");
        Reach("GachaResultScene");
    }
    // Which root plays, and "!" while the closing display waits.
    std::string Step() {
        // The step is the last digit of the root's name, so _animationController02 gives 2.
        for (const char* root :
             {"_animationController01", "_animationController02", "_animationController03"})
            if (Find(root))
                return std::string(1, std::string_view(root).back()) + (Find("_tapAnnounce") ? "!" : "");
        return "none";
    }
    int Tab() { return game.SceneRoot().GetBelow<Tabs>()->ActiveTabIndex(); }
    localgame::Player Her() { return Server().GetPlayer(); }
};

void GiveOnlyGems(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) {
        visit.player.items.clear();
        visit.player.wallet = {.point_free = 2345};
    });
}

SceneArgument MoonRose() { return ScreenPlace{NonSelectTabIndex, "moon_rose"}; }

// Each row is a case for the shared Spends tests: the scene, the taps up to the paying button, the
// request behind it and, where something is paid, the balance. The first row has to take her
// medals away, since they would pay before the gems. The last has no balance and shows instead,
// after the kill, that the free draw has been used.
const Spending gachaSpendings[] = {{.name = "TenForGems",
                                    .setup = {.prepare = GiveOnlyGems},
                                    .scene = "GachaScene",
                                    .argument = MoonRose,
                                    .taps = {"_playTenButton"},
                                    .button = "_yes",
                                    .action = "gacha/exec",
                                    .balance = "gem"},
                                   {.name = "OneForAChosenMedal",
                                    .scene = "GachaScene",
                                    .argument = MoonRose,
                                    .taps = {"_playOneButton", "_normal"},
                                    .button = "_buttonOK",
                                    .action = "gacha/exec",
                                    .balance = "gacha_point"},
                                   {.name = "TenAgainFromTheResult",
                                    .scene = "GachaResultScene",
                                    .argument = [] { return Drawn({Hit("eito_2", 2)}); },
                                    .taps = {"_playTenButton"},
                                    .button = "_yes",
                                    .action = "gacha/exec",
                                    .balance = "gacha_point"},
                                   {.name = "TheFreeOneOfTheDay",
                                    .scene = "GachaScene",
                                    .argument = MoonRose,
                                    .taps = {"無料で1回"},
                                    .button = "_yes",
                                    .action = "gacha/exec",
                                    .afterKill = [](Customer& she) {
                                        she.Open("GachaScene", MoonRose());
                                        EXPECT_TRUE(she.Sees("お得に1回"));
                                        EXPECT_FALSE(she.Sees("無料で1回"));
                                    }}};
INSTANTIATE_TEST_SUITE_P(Gacha, Spends, testing::ValuesIn(gachaSpendings), Spending::NameOf);

TEST(GachaJourney, DrawsTenForGemsThenAgainFromTheResultAndShares) {
    GachaPlayer player;
    player.Have({}, 900, 250);
    player.OpenTop();
    player.Press("_playTenButton");
    // 900 + 250 = 1150 before and 150 after. Free gems go first, so the ten takes all 900 and 100
    // of the purchased ones.
    EXPECT_THAT(player.VisibleTexts(), testing::IsSupersetOf({"1150", "150"}));
    player.Picture("gacha-confirm");
    player.Tap("_yes");
    // A second tap on the same button must not pay again: the request count below stays 1.
    player.Tap("_yes");
    player.Reach("GachaAnimationScene");
    ASSERT_TRUE(player.Until([&] { return player.Step() == "3!"; }, 90));
    player.Tap("_tapArea");
    player.Reach("GachaResultScene");
    EXPECT_EQ(player.Server().Count("gacha/exec"), 1);
    EXPECT_EQ(player.Her().wallet.point_purchased, 150);
    EXPECT_EQ(player.Her().presents.size(), 10u);
    EXPECT_TRUE(player.Sees("で出会いました")) << "of the first";
    player.Picture("gacha-result-ten");

    player.PlaySeen();
    player.Press("シェア");
    player.PlayUnseen();
    EXPECT_THAT(player.Phone().calls, Contains(HasSubstr("ガチャを10回引いて")));
    KeepPicture("gacha-shared", engine::ReadFile(TemporaryTextureCapture::DefaultTexturePath()).value());

    player.Press("_playTenButton");
    EXPECT_TRUE(player.Sees("ジェムが850個足りません。"));
    player.Press("閉じる");
    EXPECT_EQ(player.Server().Count("gacha/exec"), 1);

    // The 150 left are purchased gems: the free draw takes none, the discount 30 and the single
    // draw 100.
    for (auto [button, gemsLeft] : {std::pair{"無料で1回", 150}, {"お得に1回", 120}, {"1回引く", 20}}) {
        player.Press(button);
        player.Tap("_yes");
        player.SkipToResult();
        EXPECT_EQ(player.Her().wallet.Gems(), gemsLeft) << button;
    }
    player.Press("お得に1回");
    EXPECT_FALSE(player.Find("_yes")) << "once a day";
    player.Picture("gacha-result-one");
    player.Tap("プレゼントへ");
    player.Reach("PresentBoxScene");
    // The newest present has to be the first row, which proves the order as well as the tab.
    EXPECT_EQ(player.game.SceneRoot().GetBelow<presents::PresentPagingController>()->Row(0).Id,
              player.Her().presents.back().user_present_id)
        << "the tab of her last prize";
}

TEST(GachaJourney, MedalsPayBeforeGemsAndLimitedOnesFirst) {
    GachaPlayer player;
    // Nine lasting medals and three limited ones. The ten takes the three first and then seven, so
    // 9+3 becomes 2+0, and an item that reaches zero leaves the map.
    player.Have({{"nml_010_001", 9}, {"nml_010_101", 3}, {"nml_012_002", 1}}, 5000);
    player.OpenTop("starry_dress");
    player.Press("_playTenButton");
    EXPECT_THAT(player.VisibleTexts(), testing::IsSupersetOf({"9+3", "2+0"}));
    player.Tap("_yes");
    player.SkipToResult();
    EXPECT_THAT(player.Her().items, ElementsAre(std::pair("nml_010_001", 2), std::pair("nml_012_002", 1)));

    player.OpenTop();
    player.Press("_playOneButton");
    // With no four-star medal this choice does not take, and OK sends nothing; the count of 1 is
    // the ten from before.
    player.Press("_over4");
    player.Press("_buttonOK");
    EXPECT_EQ(player.Server().Count("gacha/exec"), 1) << "she has none of these, so nothing is chosen";
    player.Press("_normal");
    // The later choice replaces _normal: the five-star medal pays, and the two ordinary ones and
    // the gems remain.
    player.Press("_over5");
    player.Picture("gacha-medals");
    player.Tap("_buttonOK");
    player.SkipToResult();
    EXPECT_THAT(player.VisibleTexts(), Contains(HasSubstr("★5「")));
    EXPECT_THAT(player.Her().items, ElementsAre(std::pair("nml_010_001", 2)));
    EXPECT_EQ(player.Her().wallet.Gems(), 5000);
}

TEST(GachaJourney, APurchasedTenEndsAtItsLimit) {
    GachaPlayer player;
    player.Have({{"nml_010_001", 50}}, 5000, 4000);
    player.OpenTop("rose_vow");
    player.Picture("gacha-top-purchased");
    // Three tens at 1000 leave 1000 of the 4000. These would pay for a fourth, so it is the limit
    // that closes the button, not a lack of gems.
    for (int round = 0; round < 3; ++round) {
        player.Press("_playPurchasedTenButton");
        player.Tap("_yes");
        player.SkipToResult();
    }
    player.Press("_playPurchasedTenButton");
    EXPECT_FALSE(player.Find("_yes"));
    EXPECT_EQ(player.Her().wallet.point_purchased, 1000);
    EXPECT_EQ(player.Her().wallet.point_free, 5000);
}

TEST(GachaJourney, EachTapEndsOneStepAndSkipEndsAll) {
    GachaPlayer player;
    OpenScene(AnimationRoute, Drawn({Hit("yorin_4", 4)}));
    // Catches the moment when the opening already plays behind the closed curtain; after Settle it
    // would be past.
    player.Until([&] {
        Node* opening = player.Find("_animationController01");
        return opening && opening->Get<Animator>()->IsPlaying();
    });
    EXPECT_FALSE(player.IsCurtainOpen()) << "a still picture comes first";
    player.Settle();
    std::vector<std::string> steps;
    // The first tap leaves step 1 in place, the next two move on to 2 and 3, and the fourth brings
    // the closing display.
    for (int taps = 0; taps < 4; ++taps) {
        player.Tap("_tapArea");
        steps.push_back(player.Step());
    }
    EXPECT_THAT(steps, ElementsAre("1", "2", "3", "3!"));
    // Long enough for the end of an earlier step to fire late, had the tap not cancelled it.
    player.Wait(70);
    EXPECT_EQ(player.Step(), "3!") << "no step that was cut short ends again";

    player.Open("GachaAnimationScene", TenOfAllKinds());
    // After the first tap each hit takes three, so 31 taps end at the close of the tenth and do
    // not yet leave the scene.
    for (int taps = 0; taps < 1 + 10 * 3; ++taps) player.Tap("_tapArea");
    EXPECT_TRUE(player.Find("_hit10"));
    EXPECT_EQ(player.Scene(), "GachaAnimationScene");

    player.Open("GachaAnimationScene", TenOfAllKinds());
    for (int taps = 0; taps < 8; ++taps) player.Tap("_tapArea");
    player.Tap("_skip");
    // Skipping shows the third root first; its closing display follows a moment later.
    EXPECT_EQ(player.Step(), "3");
    player.Wait(2);
    EXPECT_EQ(player.Step(), "3!");
    player.Picture("gacha-closing-ten");
    player.Tap("_tapArea");
    player.Reach("GachaResultScene");
}

TEST(GachaJourney, ARarerCardGetsALongerAndRicherReveal) {
    GachaPlayer player;
    // Counts the frames until the closing display, 600 at most, with a picture at every
    // eighteenth. The seed is set once the scene is open, so that numbers drawn while opening it
    // do not shift the reveal.
    auto watch = [&](const std::string& card, int rarity, int seed) {
        player.Open("GachaAnimationScene", Drawn({Hit(card, rarity)}));
        Random().seed(seed);
        int frames = 0;
        for (; player.Step() != "3!" && frames < 600; ++frames) {
            if (frames % 18 == 0)
                player.Picture(fmt::format("gacha-reveal-{}-{}-{:03}", rarity, seed, frames));
            player.Frame();
        }
        return frames;
    };
    constexpr int usualSeed = 1, specialSeed = 7, aSecond = 30;
    // One star with the special seed still ends more than a second before five stars with the
    // usual one, and five with the special seed last more than a second longer.
    int rarest = watch("sorei_5", 5, usualSeed);
    EXPECT_LT(watch("eito_1", 1, specialSeed) + aSecond, rarest);
    EXPECT_GT(watch("sorei_5", 5, specialSeed), rarest + aSecond);
}

TEST(GachaJourney, KilledDuringTheAnimationSheFindsHerPrizesInThePresentBox) {
    // Outlives both players: the inner scope ends the first game, and the second starts from the
    // same folder.
    engine::TemporaryFolder kept;
    {
        GachaPlayer player({.folder = kept.Path()});
        player.Have({{"nml_010_001", 10}}, 0);
        player.OpenTop();
        player.Press("_playTenButton");
        player.Tap("_yes");
        player.Reach("GachaAnimationScene");
    }
    GachaPlayer again({.folder = kept.Path()});
    EXPECT_THAT(again.Her().presents,
                testing::AllOf(testing::SizeIs(10),
                               testing::Each(testing::Field(&localgame::BoxedPresent::present_item_cd,
                                                            testing::StartsWith("gacha_")))));
    EXPECT_TRUE(again.Her().items.empty());

    again.Server().SetData(localgame::Endpoint::User, "reward/list", "{}");
    int shown = 0;
    for (int tab : {0, 1, 2}) {
        again.Open("PresentBoxScene", ScreenPlace{.tab = tab});
        // Counted before they are taken. An empty tab is passed over, and the three together must
        // show all ten.
        int prizes = again.game.SceneRoot().GetBelow<presents::PresentPagingController>()->Count();
        if (prizes == 0) continue;
        shown += prizes;
        again.Picture(fmt::format("gacha-presents-{}", tab));
        again.Press("まとめて受け取る");
        again.Press("_yes");
        again.Wait(1);
        again.Press("閉じる");
    }
    EXPECT_EQ(shown, 10);
    EXPECT_TRUE(again.Her().presents.empty());
}

TEST(GachaJourney, AGachaThatHasEndedTakesNothingAndLeadsToTheTitle) {
    GachaPlayer player;
    player.Have({{"nml_010_001", 10}}, 0);
    player.OpenTop("starry_dress");
    player.Press("_playTenButton");
    // The time passes while the confirmation is open, so the end of the gacha is noticed only at
    // the request. All ten medals must remain.
    player.Server().PassTime(std::chrono::days(9));
    player.Tap("_yes");
    ASSERT_TRUE(player.Until([&] { return player.Sees("タイトルへ"); }));
    player.Wait(0.4);
    player.Tap("タイトルへ");
    EXPECT_TRUE(player.ReachScene("TitleScene"));
    EXPECT_EQ(player.Her().items.at("nml_010_001"), 10);
}

TEST(GachaJourney, OddDrawsSkipTheAnimation) {
    GachaPlayer player;
    GachaResult::Present stamps = Hit("stamps_1", 1), unknown = Hit("nothing", 9);
    // No reveal is played for a single hit that is no card, for an unknown one, for none at all,
    // or for 3 or 11 hits. The result then shows ten at most, so 11 give 10.
    for (const auto& hits : {std::vector{stamps},
                             {unknown},
                             {},
                             std::vector(3, Hit("eito_1", 1)),
                             std::vector(11, Hit("eito_1", 1))}) {
        // Leaves the result of the round before; otherwise ReachScene could find it still open and
        // pass at once.
        player.Open("GachaScene");
        OpenScene(AnimationRoute, Drawn(hits));
        ASSERT_TRUE(player.ReachScene("GachaResultScene", 3) && player.Settle()) << hits.size();
        EXPECT_EQ(player.game.SceneRoot().Find("_hits")->Children().size(),
                  std::min<size_t>(hits.size(), 10));
    }
}

TEST(GachaJourney, ARareCardSpeaksAndATradedOneTurnsOver) {
    GachaPlayer player;
    auto speaks = [] {
        // The cue is the character's number 2 with the 148 of four stars.
        return CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice, "VOICE_GACHA/2148");
    };
    GachaResult result = Drawn({Hit("yorin_4", 4)});
    player.Open("GachaResultScene", result);
    EXPECT_FALSE(player.Find("_resultObject"));
    player.Press("_front");
    EXPECT_TRUE(player.Until(speaks, 1));
    EXPECT_TRUE(player.Sees("詳細"));
    player.Press("_close");

    // What is given now differs from what was hit: the card counts as traded, so it has no details
    // and no marks, and once turned over it shows the 15 given for it.
    result.Presents[0].GivePresentCode = "gacha_stamps_4";
    player.Open("GachaResultScene", result);
    player.Press("_front");
    EXPECT_FALSE(player.Sees("詳細") || player.Find("_newMark") || player.Find("_voiceMark"));
    player.Wait(1);
    EXPECT_TRUE(player.Sees("交換 ×15"));
}

TEST(GachaJourney, OpensOnTheTabThatWasAskedFor) {
    GachaPlayer player;
    // A valid tab wins over the code; without one the code decides, and an unknown code leads to
    // tab 0. The last index would become 1 if cut to 32 bits, but it has to count as out of range.
    for (auto [place, tab] : {std::pair<ScreenPlace, int>{{-1, "rose_vow"}, 1},
                              {{-1, "over"}, 0},
                              {{1, ""}, 1},
                              {{0, "rose_vow"}, 0},
                              {{(1LL << 32) + 1, ""}, 0}}) {
        player.Open("GachaScene", place);
        EXPECT_EQ(player.Tab(), tab) << place.tab << place.code;
    }
    // 4294967296 is 2 to the power of 32 and would be 0 in 32 bits, which would put late first. By
    // order_no the normal ones stand as early, second, third, late, unlike in the reply.
    player.Server().SetData(localgame::Endpoint::User, "gacha/list", R"({"medal": 1, "gacha_list": [
        {"gacha_cd": "late", "order_no": 4294967296, "price": {"one": 222}, "purchased_ten_flg": 1},
        {"gacha_cd": "third", "order_no": 7}, {"gacha_cd": "second", "order_no": 6},
        {"gacha_cd": "early", "gacha_name": "先のガチャ", "order_no": 5,
         "present_list": [{"present_cd": "missing"}, {"present_cd": "gacha_r_friend_cat"}]}]})");
    player.Open("GachaScene");
    EXPECT_EQ(player.Tab(), 1) << "no event gacha runs";
    player.Tap("ラインナップ");
    player.Reach("GachaItemListScene");
    EXPECT_TRUE(player.Sees("先のガチャ"));
    EXPECT_EQ(player.Tab(), 1) << "it has no cards";

    player.OpenTop("second");
    List& list = *player.Find("_normalGachaListView")->Get<List>();
    ASSERT_TRUE(list.CellAt(1));
    // By its order_no second is at index 1, and the list has to open scrolled until that cell's
    // corner is level with its own.
    EXPECT_NEAR(list.CellAt(1)->WorldCorners()[1].y, list.GetNode().WorldCorners()[1].y, 1);
}

TEST(GachaJourney, ShowsItsLineupItsOddsAndAResultInAllShapes) {
    // Each shape gets a game of its own, and its name goes into the picture's, so that the shapes
    // do not overwrite each other.
    for (auto [name, shape] : Play::shapes) {
        GachaPlayer player({.shape = shape});
        auto picture = [&, name = name](const char* what) {
            player.Picture(fmt::format("gacha-{}-{}", what, name));
        };
        player.Open("GachaScene");
        picture("event");
        player.Press("ノーマル");
        picture("top");
        player.Tap("ラインナップ");
        player.Reach("GachaItemListScene");
        picture("lineup");
        player.Press("提供割合");
        player.Press("★4以上");
        EXPECT_THAT(player.VisibleTexts(), Contains(HasSubstr("蒼き月の誓い")));
        picture("odds");
        player.Press("close");
        player.Press("_pickupFrame");
        EXPECT_THAT(player.VisibleTexts(), Contains(HasSubstr("蒼き月の誓い\n★5")));
        picture("item");
        player.Press("_close");
        player.Open("GachaResultScene", TenOfAllKinds());
        player.Wait(1.5);
        picture("result");
    }
}

}  // namespace
}  // namespace rosarium::gacha
