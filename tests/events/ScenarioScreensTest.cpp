/*
 * Opens single screens of the scenario event with unusual server replies, master data or progress,
 * and checks that each shows the right thing and still leaves her a way on. SoireeVisitor changes
 * the master, opens scenes without their dialogs and finds what was shared; soiree::At chooses the
 * place on the route, and NewsOf gives the story screen a finished ticket to report. Data has to
 * be changed before the scene that reads it is opened. At the end, the event's payments are handed
 * to the Spends suite as a table.
 */
#include <gtest/gtest.h>

#include <ranges>

#include "events/scenario/Routes.h"
#include "foundations/LanguageManager.h"
#include "foundations/ReplaceAll.h"
#include "rewards/Thumbnail.h"
#include "tests/events/Soiree.h"
#include "tests/journeys/Spending.h"
#include "ui/ForemostCanvasController.h"

// The screens of the scenario event, one by one, where the server's word is not the usual one.
namespace rosarium::scenario {
namespace {

using localgame::Endpoint;

struct SoireeVisitor : Customer {
    using Customer::Customer;

    // The events' master with other words in it.
    void Reword(std::string_view words, std::string_view others) {
        std::string master;
        // The text is only copied out inside Change; the replaced master is set after Change has
        // returned.
        Server().Change([&](localgame::Visit& visit) { master = visit.masters.Find("event/mst").Text(); });
        // Without this check a master with other wording would be left as it is, and the test
        // would run on ordinary data without anyone noticing. The assertion leaves only Reword:
        // the calling test goes on, but counts as failed.
        ASSERT_NE(master.find(words), master.npos) << words;
        Server().SetData(Endpoint::Master, "event/mst", ReplaceAll(master, words, others));
    }
    // The second gives greetings and guides time to open, so that they are all there to be
    // destroyed; a later one would lie over the page.
    void OpenQuietly(const std::string& scene, SceneArgument argument = {}) {
        Open(scene, std::move(argument));
        Wait(1);
        ForemostCanvasController::Instance().DestroyAllChild();
        Wait(0.5);
    }
    // The text of what she has shared last, if its picture is there.
    std::string Shared() {
        // Searched from the newest call back. The picture's path is what follows the last blank,
        // so it may contain none itself. While the file is not on the disk the call doesn't count,
        // which lets a test wait for this to be no longer empty.
        for (const std::string& call : Phone().calls | std::views::reverse) {
            if (call.starts_with("Share ") && std::filesystem::exists(call.substr(call.rfind(' ') + 1)))
                return call;
        }
        return "";
    }
};

StorySceneParam NewsOf(StoryCompleteticket ticket) {
    // Opens the story screen as if a ticket of Sorei's route had just been read, without playing
    // the reading.
    return {StorySceneParam::Scene::CompleteTicket, "lantern_sorei", std::move(ticket)};
}

TEST(ScenarioScreens, WithoutARouteTheFirstPageOnlyLeadsToTheChoice) {
    SoireeVisitor her;
    her.Server().Change([](localgame::Visit& visit) { soiree::Of(visit).hers.route = ""; });
    her.Open(MypageRoute.name);
    EXPECT_EQ(her.Scene(), ChangePartnerScene);
    EXPECT_FALSE(her.Find("_backButton"));
    // She is sent on before the visit is reported, so the server must not have counted one.
    EXPECT_EQ(her.Server().Count("event/user/mypagevisited"), 0);
}

TEST(ScenarioScreens, TheRoutesTurnBothWaysWithoutEndAndTellHerProgress) {
    SoireeVisitor her(soiree::At(soiree::afterFirstEnd));
    her.Open(ChangePartnerScene);
    EXPECT_TRUE(her.Find("_epilogButton")->Get<Button>()->IsInteractable());
    // There are two routes and all three drags go the same way, so getting each name in turn is
    // possible only if the row closes into a ring.
    for (const char* name : {"ヨリン", "ソレイ", "ヨリン"}) {
        her.Drag(Vector2{100, 1000}, Vector2{650, 1000});
        her.Wait(1);
        EXPECT_TRUE(her.Find(name)) << name;
    }
    EXPECT_FALSE(her.Find("_epilogButton")->Get<Button>()->IsInteractable()) << "she has no ending with him";

    her.Press("_progressButton");
    her.Picture("scenario-progress");
    // The love that soiree::At gives when a test names no other amount, with the separator of
    // thousands.
    EXPECT_TRUE(her.Sees("8,400"));
    EXPECT_EQ(std::ranges::count(her.VisibleTexts(), "クリア"), 1);
}

TEST(ScenarioScreens, AChapterThatCannotGoOnGivesTheTapsBack) {
    SoireeVisitor unreadable;
    unreadable.Server().SetData(Endpoint::User, "event/story/valid", R"({"readable_flg": 0})");
    unreadable.Open(EventStoryRoute.name);
    unreadable.Tap("_prompt");
    // The second tap comes while the first is still being dealt with and must not send another
    // request: the count below stays at one.
    unreadable.Tap("_prompt");
    unreadable.Wait(1);
    EXPECT_EQ(unreadable.Server().Count("event/story/valid"), 1);
    EXPECT_EQ(unreadable.TakeErrors().size(), 1u);
    EXPECT_TRUE(unreadable.input.IsOn());

    // The next ticket names a mission that does not exist. That has to end as an error with the
    // taps given back, and not in an empty dialog.
    unreadable.Server().SetData(Endpoint::User, "event/story/nextticket",
                                R"({"mission_cd": "gone", "mission_group_cd": "117"})");
    unreadable.Open(EventStoryRoute.name);
    unreadable.Press("_prompt");
    // One again and not two, as the errors taken above are no longer in the list.
    EXPECT_EQ(unreadable.TakeErrors().size(), 1u);
    EXPECT_TRUE(unreadable.input.IsOn());
    EXPECT_FALSE(ForemostCanvasController::Instance().IsActiveChildren());
}

TEST(ScenarioScreens, AMissionOutsideItsChapterHasNoMark) {
    SoireeVisitor her;
    // Moves the fork from place 2 to 9, outside the chapter. Its mark has to go, while the first
    // one stays.
    her.Reword(R"("lantern_sorei_fork","order_no":2)", R"("lantern_sorei_fork","order_no":9)");
    her.Open(EventStoryRoute.name);
    EXPECT_TRUE(her.Find("_mark1"));
    EXPECT_FALSE(her.Find("_mark2"));
}

TEST(ScenarioScreens, WhoLacksLoveAtTheForkBuysItAndComesBack) {
    // With 700 she lacks 300 for the ending, which puts its price at 1,000.
    SoireeVisitor her(soiree::At(soiree::atFork, 700));
    // An unusual number, so that 1234 and, after one use, 1233 can hardly be mistaken for another
    // text on the screen.
    her.Server().Change([](localgame::Visit& visit) { visit.player.items["nml_008_001"] = 1234; });
    her.Open(EventStoryRoute.name);
    her.Press("_prompt");
    EXPECT_TRUE(her.Sees("あと300"));
    her.Press("_c");
    EXPECT_FALSE(her.Find("_go")) << "the secret end is locked";
    // Chosen, put back and chosen again, as the glimpse has to open a second time after it was
    // closed.
    for (auto button : {"_b", "_back", "_b"}) her.Press(button);
    her.Picture("scenario-glimpse");
    her.Press("_go");
    // ASSERT and not EXPECT, because the presses that follow mean nothing on another screen.
    ASSERT_TRUE(her.ReachScene(LoveItemRoute.name) && her.Settle());

    her.Press("_button");
    EXPECT_EQ(her.Find("_remark")->Get<Label>()->Text(), "所持数 1234");
    her.Picture("scenario-love-use");
    her.Press("_yes");
    EXPECT_TRUE(her.Find("使いました"));
    her.Picture("scenario-love-used");
    her.Press("_stay");
    EXPECT_TRUE(her.Sees("所持数 1233")) << "closing the report shows what is left";
    her.Press("お店の品");
    her.PressRowOf("星の金平糖の瓶");
    her.Press("_yes");
    her.Picture("scenario-love-bought");
    // Her 700, one used item and the jar come to 1,300, which is past the 1,000 of the ending.
    EXPECT_TRUE(her.Find("1,300"));
    her.Press("物語の一覧へ");
    ASSERT_TRUE(her.ReachScene(EventStoryRoute.name) && her.Settle());
    her.Press("_prompt");
    EXPECT_TRUE(her.Sees("夜明けの結末へ進めます"));
    // The prompt only tells her that the way is open; the mission is not completed before she
    // decides.
    EXPECT_EQ(her.Server().Count("event/story/completemission"), 0);
}

TEST(ScenarioScreens, ALoveItemThatTheMasterLacksIsSkippedAndOnlyTheCurrencyThatPaysIsTested) {
    SoireeVisitor her;
    // She owns an item and the shop sells one that the items' master does not know. The page has
    // to open without either.
    her.Server().SetData(Endpoint::User, "item/list",
                         R"({"item_list": [{"item_cd": "gone", "item_count": 1}]})");
    // "Both" has two prices: 250 points, which are paid in gems, and a gold price far out of
    // reach. If the gold were tested as well, the purchase would be refused and the gems would not
    // fall by 250.
    her.Server().SetData(Endpoint::Master, "shop/item", R"([
        {"shop_item_cd": "a", "shop_item_name": "Gone", "item_cd": "gone", "shop_category_cd": "10", "show_flg": 1},
        {"shop_item_cd": "b", "shop_item_name": "Both", "item_cd": "nml_008_001", "shop_category_cd": "10",
         "show_flg": 1, "point_price": 250, "gold_price": 9999999, "item_count": 1, "one_time_limit_count": 1}])");
    her.Open(LoveItemRoute.name);
    EXPECT_FALSE(her.Sees("Gone"));
    const int64_t gems = her.Player().wallet.Gems();
    her.PressRowOf("Both");
    for (auto button : {"_yes", "_stay"}) her.Press(button);
    EXPECT_EQ(her.Find("_gems")->Get<Label>()->Text(), WithCommas(gems - 250));
}

TEST(ScenarioScreens, AMissionWithoutALineHasNoBalloon) {
    SoireeVisitor her(soiree::At(soiree::atLoveMission, 600));
    // The balloon's line is found by its timing. Under another word there is none for the opening,
    // and the balloon has to be left out without taking the button along.
    her.Reword("mission_open", "never");
    her.OpenQuietly(LoveMissionRoute.name);
    EXPECT_FALSE(her.Find("_serif"));
    EXPECT_TRUE(her.Find("_challengeButton")) << "just what it takes is enough";
}

TEST(ScenarioScreens, NewsWithoutPagesOrWithOddNumbersStillHaveAWayOn) {
    SoireeVisitor her;
    // Ticket 9 of 7 is past the end, and neither bonus code exists, so there is no page to show.
    // The button back to the list must come all the same.
    her.Open(
        EventStoryRoute.name,
        NewsOf({.ticket_order_no = 9, .last_ticket_order_no = 7, .route_clear_bonus = {"gone", "lost"}}));
    EXPECT_FALSE(her.Find("_shareButton"));
    her.Press("物語の一覧へ");
    EXPECT_TRUE(her.Until([&] { return her.Find("_prompt"); }));
}

TEST(ScenarioScreens, HisFaceBringsASpecialStory) {
    SoireeVisitor her;
    // The bonus now brings a special story in place of a present, and its code has no entry to
    // take a picture from.
    her.Reword(
        R"("present_list":[{"type":"avatar","present_cd":"soiree_p_hair_0005","avatar_item_cd":"p_hair_0005"}])",
        R"("special_story_list":[{"special_story_cd":"gone"}])");
    her.Open(EventStoryRoute.name, NewsOf({.route_clear_bonus = {"soiree_sorei_a"}}));
    SpriteRef shown = her.Find("_thumbnail")->Get<Thumbnail>()->GetPicture().GetSprite();
    // A missing picture and the general story icon both count as failure.
    EXPECT_TRUE(shown && shown != her.layouts.FindSprite("home_story"));
}

TEST(ScenarioScreens, HisLineIsWholeHoweverLong) {
    SoireeVisitor her;
    std::string beginning = R"("message_text":")", much;
    // Twelve times eight characters, 96 in all, set before each message text, so that whichever
    // line the page picks begins with them and is too long for a short label.
    for (int i = 0; i < 12; ++i) much += "夜会の夜は長い。";
    her.Reword(beginning, beginning + much);
    her.OpenQuietly(MypageRoute.name);
    std::string line = her.Find("_messageText")->Get<Label>()->Text();
    EXPECT_TRUE(line.starts_with(much) && !line.ends_with("…")) << line;
    her.Picture("scenario-long-line");
}

TEST(ScenarioScreens, HerPartnerAndHerEndingAreShared) {
    SoireeVisitor her(soiree::At(soiree::afterFirstEnd));
    her.Open(EventStoryRoute.name, NewsOf({.route_end = true}));
    her.PlaySeen();
    her.Tap("_shareButton");
    // Shared stays empty until the picture's file exists, so this waits for the call and the file
    // together.
    her.Until([&] { return !her.Shared().empty(); });
    EXPECT_NE(her.Shared().find("ソレイと月明かりの結末"), std::string::npos);
    her.PlayUnseen();

    her.Press("イベントトップへ");
    ASSERT_TRUE(her.ReachScene(MypageRoute.name) && her.Settle());
    EXPECT_FALSE(her.Find("_shareButton")) << "after an ending she has no partner";
    // The setup is used again in the middle of the test to put her back on the route, since the
    // ending has taken her partner away.
    soiree::At({}).prepare(her.Server());
    her.OpenQuietly(MypageRoute.name);
    // Otherwise the sharing of the ending, whose text also has his name, would pass for the new
    // one.
    her.Phone().calls.clear();
    her.PlaySeen();
    her.Tap("_shareButton");
    her.Until([&] { return !her.Shared().empty(); });
    EXPECT_NE(her.Shared().find("ソレイ"), std::string::npos);
    EXPECT_TRUE(her.input.IsOn());
}

TEST(ScenarioScreens, TheEpiloguesBeginWithHerPartnersAndTheLastBringsTheBonusForAll) {
    // A copy of the common place with an ending of the second route added, so that the shop has
    // two epilogues for sale.
    localgame::ScenarioWay withBoth = soiree::afterFirstEnd;
    withBoth.ends.insert("lantern_yorin/b");
    SoireeVisitor her(soiree::At(withBoth));
    // At leaves her without this route as the current one; setting it makes his epilogue the first
    // in the shop.
    her.Server().Change([](localgame::Visit& visit) { soiree::Of(visit).hers.route = "lantern_yorin"; });
    her.Open(EpilogShopScene);
    EXPECT_TRUE(her.Sees("アンコールは朝に"));
    her.Press("_purchase");
    EXPECT_TRUE(her.Sees("1個"));
    her.Picture("scenario-epilogue-question");
    for (auto button : {"_yes", "_stay"}) her.Press(button);
    // One of the two is still unsold, so the bonus for all may not appear yet.
    EXPECT_FALSE(her.Sees("全購入ボーナス"));
    her.Drag(Vector2{650, 1000}, Vector2{100, 1000});
    her.Wait(1);
    for (auto button : {"_purchase", "_yes", "_stay"}) her.Press(button);
    EXPECT_TRUE(her.Sees("全購入ボーナス"));
}

// --- spending ---

void ChooseInTheShop(Customer& her, std::string_view item) {
    // One of the names used with this is the beginning of the other, "星の金平糖" and "星の金平糖の瓶", and
    // they are paid in different currencies. The row has to be the one with the whole name.
    her.Press("お店の品");
    her.PressRowOf(item);
}

void ChooseAVote(Customer& her) {
    her.Wait(1);
    // A greeting in front would take the tap meant for the vote button.
    ForemostCanvasController::Instance().DestroyAllChild();
    her.Wait(1);
    her.Press("_voteButton");
    her.Tap(*her.Find("_charas")->Get<List>()->CellAt(0));
    her.Wait(0.5);
}

// Each entry tells how to get to the confirmation, by taps or by a function of its own, which
// button pays, which request that sends and which balance pays for it. Epilogue and Vote name no
// balance and look at the result themselves in afterKill.
INSTANTIATE_TEST_SUITE_P(
    Scenario, Spends,
    testing::Values(Spending{.name = "LoveItemUsed",
                             .scene = LoveItemRoute.name,
                             .taps = {"_button"},
                             .button = "_yes",
                             .action = "item/use",
                             .balance = "nml_008_001"},
                    Spending{.name = "LoveForGold",
                             .scene = LoveItemRoute.name,
                             .way = [](Customer& her) { ChooseInTheShop(her, "星の金平糖"); },
                             .button = "_yes",
                             .action = "shop/buyitem",
                             .balance = "gold"},
                    Spending{.name = "LoveForGems",
                             .scene = LoveItemRoute.name,
                             .way = [](Customer& her) { ChooseInTheShop(her, "星の金平糖の瓶"); },
                             .button = "_yes",
                             .action = "shop/buyitem",
                             .balance = "gem"},
                    Spending{.name = "Epilogue",
                             .setup = soiree::At(soiree::afterFirstEnd),
                             .scene = EpilogShopScene,
                             .taps = {"_purchase"},
                             .button = "_yes",
                             .action = "shop/buyitem",
                             .afterKill =
                                 [](Customer& her) {
                                     her.Open(EpilogShopScene);
                                     // Both halves matter: the epilogue is marked as bought, and
                                     // it can't be bought a second time.
                                     EXPECT_TRUE(her.Find("_purchased") && !her.Find("_purchase"));
                                 }},
                    Spending{.name = "Vote",
                             .scene = MypageRoute.name,
                             .way = ChooseAVote,
                             .taps = {"_decide"},
                             .button = "_yes",
                             .action = "event/parameter/vote",
                             .afterKill =
                                 [](Customer& her) {
                                     her.Open(MypageRoute.name);
                                     ChooseAVote(her);
                                     int64_t left = 0;
                                     her.Server().Change(
                                         [&](localgame::Visit& visit) { left = soiree::Of(visit).Held(); });
                                     // Less than the 6,400 she could spend before shows that the
                                     // vote was counted; the next check compares the dialog with
                                     // the server's own number.
                                     EXPECT_LT(left, 6400);
                                     EXPECT_TRUE(her.Sees(WithCommas(left)));
                                 }}),
    Spending::NameOf);

}  // namespace
}  // namespace rosarium::scenario
