/*
 * Plays the missions that stand between two parts of a story: one asks for lesson points
 * (sorei_2), the other for an outfit (sorei_1). The helpers place the reader at or just before a
 * mission and walk the stretches that several tests share. Much turns on the CompleteTicketResult
 * that the device keeps under chapter and ticket number: it is there while the mission is pending,
 * spares a request for story/completetickethistory, and must be gone once used. Tests about being
 * killed run several readers one after the other on one folder, so that only what was written
 * there carries over.
 */
#include <gtest/gtest.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "avatar/rig/BuyAvatarDialogController.h"
#include "core/CoreManager.h"
#include "missions/panels/PanelmissionGridViewCell.h"
#include "missions/story/ParamUpItem.h"
#include "purchase/GoodsRow.h"
#include "story/catalogue/Routes.h"
#include "story/catalogue/mission/MissionViews.h"
#include "tests/journeys/RouteReader.h"

using namespace rosarium;
using localgame::Endpoint;
using localgame::Visit;
using localgame::routes::ProgressWith;

namespace {

void BeforeTheLesson(Visit& visit) { RouteReader::PlaceAt(visit, "sorei_2_1"); }
void BeforeTheOutfit(Visit& visit) {
    RouteReader::PlaceAt(visit, "sorei_1_2");
    // She owns the normal item, but does not wear it.
    for (auto& owned : visit.player.avatars)
        if (owned.avatar_item_cd == "m_dress_0003") owned.equip_flg = false;
}

// As if the ticket had been read on another device.
RouteReader::Change AtMission(const char* ticket, const char* mission, int64_t base = 0) {
    // Captures the pointers and not the text, so callers pass literals. An empty mission means
    // that none is pending, and base sets the level from which lesson points are counted.
    return [=](Visit& visit) {
        RouteReader::PlaceAt(visit, ticket);
        ProgressWith(visit, "1").mission_cd = mission;
        ProgressWith(visit, "1").minigame_p_base = base;
    };
}

bool IsMusic(const char* name) {
    // Jingles such as BUILDIN_SE/2004 are asked for here too: they play on the Bgm channel in
    // place of the music, so a jingle and the music are never both reported.
    return CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Bgm, name);
}

bool Wears(RouteReader& reader, const std::string& code) {
    // Asks the server, so an outfit that is only being tried on does not count, nor does one that
    // is owned but not worn.
    return std::ranges::any_of(reader.Server().GetPlayer().avatars,
                               [&](auto& owned) { return owned.equip_flg && owned.avatar_item_cd == code; });
}

// On one of the pages that close the reading; those before it are turned.
bool TellsOf(RouteReader& reader, const char* text) {
    // Stops at the page with the text and leaves it open. The limit of ten turns keeps a page that
    // never goes away from looping forever; the last look then decides the result.
    for (int page = 0; page < 10 && !reader.Sees(text) && reader.Find("次へ"); ++page) reader.Press("次へ");
    return reader.Sees(text);
}

// From the chapter list to the start screen.
void ReadIntoMission(RouteReader& reader, const char* chapter) {
    reader.PressChapter(chapter);
    reader.ReadOn("読む", 0);
    reader.ReachScene("MissionScene");
    reader.Settle();
}

// From the lesson mission to the shop and back.
void BuyTheCake(RouteReader& reader) {
    reader.Tap("アイテム");
    reader.ReachScene("FriendshipItemScene");
    reader.Settle();
    reader.Press("お店の品");
    Node* cake = reader.Find("ごほうびローズケーキ");
    // In a helper, ASSERT leaves only the helper; the calling test records the failure but goes on
    // from the shop.
    ASSERT_TRUE(cake);
    // Every row has a _button of its own, so the search goes from the label up to its GoodsRow and
    // down again from there.
    reader.Tap(*cake->GetAbove<GoodsRow>()->GetNode().Find("_button"));
    reader.Wait(1);
    reader.Press("_yes");
    reader.Settle();
    reader.Tap("ミッションへ");
    reader.ReachScene("MissionScene");
    reader.Settle();
}

// Expects that one of the two outfits has already been chosen. It buys nothing: the outfit must be
// owned, otherwise the button offers a purchase instead of 着がえる.
void ChangeAndChallenge(RouteReader& reader) {
    reader.Press("着がえる");
    reader.Settle();
    reader.Press("_nextButton");
    reader.Press("_yes");
    reader.AwaitMissionClear();
}

TEST(StoryMission, LessonPointsAreRaisedAndTheStoryGoesOn) {
    RouteReader reader(BeforeTheLesson);
    ReadIntoMission(reader, "sorei_2");
    EXPECT_TRUE(IsMusic("BUILDIN_SE/2004"));
    // The start screen still hides the mission. After StartMission the collection appears, and the
    // music replaces the opening jingle.
    EXPECT_FALSE(reader.Sees("コレクション"));
    reader.Wait(1.4);
    reader.Picture("mission-start");
    reader.StartMission();
    EXPECT_TRUE(IsMusic("BUILDIN_BGM/1004"));
    EXPECT_TRUE(reader.Sees("コレクション"));
    EXPECT_TRUE(reader.Sees("あと 300 pt"));
    // Points are still missing, so there is nothing to challenge with; the way to clear the
    // mission opens only after the purchase.
    EXPECT_FALSE(reader.Find("_challengeButton"));

    BuyTheCake(reader);
    // Coming back from the shop must lead straight to the mission and not through its start screen
    // once more.
    EXPECT_FALSE(reader.Sees("タップしてはじめる"));
    reader.Wait(1);
    reader.Picture("mission-parameter-met");
    reader.Tap("ミッションをクリアする");
    reader.AwaitMissionClear();
    EXPECT_TRUE(IsMusic("BUILDIN_SE/2024"));
    // The kept completion is used up as soon as the mission is cleared, before _next is tapped.
    // What follows runs on the copy in memory, which is why no history is asked for further down.
    EXPECT_FALSE(CompleteTicketResult::Restore("sorei_2", 1));
    reader.Wait(1);
    reader.Picture("mission-clear");
    reader.Tap("_next");

    reader.AwaitCompletion();
    EXPECT_EQ(reader.Server().Count("story/completetickethistory"), 0);
    EXPECT_TRUE(reader.Sees("レッスンミッションをクリア"));
    reader.LeaveCompletion("つづきを読む");
    reader.Read("読む", 0);
    EXPECT_EQ(reader.LastAsked("story/completeticket").GetAsString("ticket_cd"), "sorei_2_2");
}

TEST(StoryMission, ALessonMissionSurvivesBeingKilledTwice) {
    engine::TemporaryFolder kept;
    {
        RouteReader reader(BeforeTheLesson, {.folder = kept.Path()});
        ReadIntoMission(reader, "sorei_2");
        reader.StartMission();
        // The first kill comes here, with the points bought and the mission not yet cleared.
        // Leaving the block destroys the reader, while kept lives on outside it.
        BuyTheCake(reader);
    }
    {
        // The empty change places her nowhere, so everything found from here on comes from the
        // folder.
        RouteReader reader({}, {.folder = kept.Path()});
        EXPECT_TRUE(CompleteTicketResult::Restore("sorei_2", 1));
        reader.PressChapter("sorei_2");
        reader.Tap("ミッションへ");
        reader.ReachScene("MissionScene");
        reader.Settle();
        reader.Tap("ミッションをクリアする");
        reader.AwaitMissionClear();
        // The completion restored from the device was enough, so the server was not asked for it.
        EXPECT_EQ(reader.Server().Count("story/completetickethistory"), 0);
    }
    // The second kill fell between clearing the mission and tapping _next. Nothing is pending any
    // more, and the chapter simply goes on with the next ticket.
    RouteReader reader({}, {.folder = kept.Path()});
    reader.PressChapter("sorei_2");
    reader.Read("読む", 0);
    EXPECT_EQ(reader.LastAsked("story/completeticket").GetAsString("ticket_cd"), "sorei_2_2");
}

TEST(StoryMission, TellsWhatItHasBroughtForAnEventHoweverLate) {
    RouteReader reader(AtMission("sorei_2_1", "sorei_2_lesson"));
    reader.Server().SetData(Endpoint::User, "collect/item/info", R"({"event_cd": "rose_tea",
        "item_cd": "nml_016_001", "acquisition_list": [{"acquisition_text": "A"}]})");
    reader.Open("MissionScene");
    // Any request that carries banner/list is kept waiting, even if it carries other actions as
    // well. The mission can thus be cleared and left before the answer arrives.
    reader.Line().holdsBack = [](const engine::HttpRequest& request) {
        return std::ranges::count(Line::ActionsOf(request), "banner/list") > 0;
    };
    reader.Tap("ミッションをクリアする");
    reader.AwaitMissionClear();
    reader.Server().SetData(Endpoint::User, "collect/item/info", "{}");  // what follows has nothing to tell
    reader.Tap("_next");
    reader.Wait(2);
    // Lets the held request through two seconds after the clear screen was left; the item must
    // still be told of, on whatever screen she has reached.
    reader.Line().holdsBack = nullptr;
    EXPECT_TRUE(reader.Until([&] { return reader.Sees("月光蝶を手に入れました"); }));
}

TEST(StoryMission, ACompletionThatTheDeviceLacksIsFetched) {
    for (bool isKnown : {true, false}) {
        RouteReader reader(AtMission("sorei_2_1", "sorei_2_lesson"));
        // The mission is opened directly, so the device has kept no completion. An empty object
        // still counts as one that the server knows, while an empty array means that there is
        // none.
        reader.Server().SetData(Endpoint::User, "story/completetickethistory", isKnown ? "{}" : "[]");
        reader.Open("MissionScene");
        reader.Tap("ミッションをクリアする");
        reader.AwaitMissionClear();
        EXPECT_EQ(reader.LastAsked("story/completetickethistory").GetAsString("chapter_cd"), "sorei_2");
        reader.Tap("_next");
        reader.ReachScene("StoryScene");
        auto completed = AppSceneManager::GetArgument().As<TicketCompleteParam>();
        // Without a completion the StoryScene is still reached, only with no result to show.
        ASSERT_EQ(bool(completed), isKnown);
        if (!completed) continue;
        // The history answered just "{}", so neither the next ticket nor the reward can come from
        // it; they have to be filled in from what is known about the mission.
        EXPECT_EQ(completed->Result.NextTicketCode, "sorei_2_2");
        EXPECT_EQ(completed->Result.MissionCompleteRewards, std::vector<std::string>{"story_tickets_2"});
    }
}

TEST(StoryMission, AChallengeWithoutAnOutcomeGivesInputBack) {
    RouteReader reader(AtMission("sorei_2_1", "sorei_2_lesson"));
    // An empty array instead of an object stands for an answer without an outcome.
    reader.Server().SetData(Endpoint::User, "story/completemission", "[]");
    reader.Open("MissionScene");
    reader.Press("ミッションをクリアする");
    reader.Wait(1);
    reader.Press("ミッションをクリアする");
    // The second press reaches the server only if the first failure has given the button back. The
    // missing _next shows that the mission was not taken for cleared.
    EXPECT_EQ(reader.Server().Count("story/completemission"), 2);
    EXPECT_FALSE(reader.Find("_next"));
}

TEST(StoryMission, WithoutAScreenTheStoryGoesOn) {
    // Neither an empty mission nor sorei_secret has a screen to show. In the first row a
    // completion is given but no mission is pending, so it is not passed on; in the second there
    // is none to pass; in the third both are there, and the StoryScene receives it.
    const struct {
        const char *ticket, *mission;
        bool comesWithCompletion, completes;
    } cases[] = {{"sorei_1_1", "", true, false},
                 {"sorei_3_1", "sorei_secret", false, false},
                 {"sorei_3_1", "sorei_secret", true, true}};
    for (auto [ticket, mission, comesWithCompletion, completes] : cases) {
        RouteReader reader(AtMission(ticket, mission));
        MissionSceneParam given{.ChapterCode = "sorei_3", .TicketNo = 1};
        if (comesWithCompletion) given.CompleteTicket = CompleteTicketResult::Create(Json::Parse("{}"));
        // Saved under the same chapter and number as in the parameter, in order to see that the
        // kept copy is removed even though no mission was played.
        if (comesWithCompletion) CompleteTicketResult::Save("sorei_3", 1, *given.CompleteTicket);
        OpenScene(MissionRoute, given);
        reader.ReachScene("MissionScene");
        reader.ReachScene("StoryScene");
        EXPECT_EQ(bool(AppSceneManager::GetArgument().As<TicketCompleteParam>()), completes) << mission;
        // Left behind, a kept completion would make the chapter offer the way back to a mission
        // that is over.
        EXPECT_FALSE(CompleteTicketResult::Restore("sorei_3", 1));
    }
}

TEST(StoryMission, TheNormalItemLeadsThroughItsShortStory) {
    RouteReader reader(BeforeTheOutfit);
    ReadIntoMission(reader, "sorei_1");
    reader.StartMission();
    reader.Picture("mission-avatar");

    // What she only tries on is not saved.
    reader.Press("_premiumAvatar");
    reader.Picture("mission-avatar-premium");
    reader.Press("_normalAvatar");  // it has made way
    EXPECT_TRUE(reader.Sees("購入する"));
    reader.Press("やめる");
    reader.Press("_normalAvatar");
    reader.Tap("着がえる");
    reader.Tap("_applyNormal");
    reader.Until([&] { return reader.Find("_nextButton"); });
    reader.Wait(1);
    reader.Picture("mission-avatar-changed");
    // The premium dress was tried on and put back without a request, so the one save is that of
    // the normal dress. The body item must still be worn afterwards: saving an outfit must not
    // drop the rest.
    EXPECT_EQ(reader.Server().Count("avatar/save"), 1);
    EXPECT_TRUE(Wears(reader, "m_dress_0003"));
    EXPECT_TRUE(Wears(reader, "m_body_0001"));
    reader.Press("閉じる");
    EXPECT_TRUE(reader.Sees("着ています"));

    reader.Press("_normalAvatar");
    reader.Press("挑戦する");
    reader.Picture("mission-avatar-confirm");
    reader.Press("_yes");
    reader.AwaitMissionClear();
    // 0 stands for the normal item and 1 for the premium one. The default of -1 tells a field that
    // was not sent from a genuine 0.
    EXPECT_EQ(reader.LastAsked("story/completemission").GetAsInt("select_avatar", -1), 0);
    reader.Tap("_next");
    reader.AwaitStory();
    EXPECT_EQ(TicketProgression::Load()->TicketCode, "sorei_normal");
    reader.Skip();
    reader.AwaitCompletion();
    EXPECT_TRUE(TellsOf(reader, "名前の薔薇がひらく夜"));
    // Clearing with the normal item opens only sorei_normal; the premium story has to be earned by
    // the other way.
    EXPECT_FALSE(Has(reader.Server().GetPlayer().stories, "sorei_premium"));
    EXPECT_FALSE(CompleteTicketResult::Restore("sorei_1", 2));

    // The event's board has counted her change of clothes.
    reader.Open("PanelmissionScene");
    auto panels = reader.game.SceneRoot().GetAllBelow<missions::PanelmissionGridViewCell>();
    auto dress = FirstOption(panels, [](auto* cell) { return cell->Item().picture == "soiree_dress"; });
    ASSERT_TRUE(dress);
    EXPECT_EQ((*dress)->Item().state, missions::PanelState::Waiting);
}

TEST(StoryMission, WhatHasNoPriceInGoldIsSoldForGemsOnly) {
    RouteReader reader;
    // The price is passed as a parameter and not captured: a coroutine keeps its parameters in its
    // own frame, whereas captures would live in this temporary lambda, which is gone before the
    // dialog is answered.
    for (int price : {0, 300}) {
        (void)reader.game.AllRoutines().Start(reader.game.SceneRoot(), [](int gold) -> Routine<> {
            BuyAvatarInfo info{.Avatar = {.gold_price = gold, .point_price = 50}};
            co_await Ask<BuyAvatarDialogController>({.info = info});
        }(price));
        reader.Wait(1);
        EXPECT_TRUE(reader.Find("_pointButton"));
        // A gold price of 0 means that gold is not accepted, not that the item is free, so only
        // the button for gems remains.
        EXPECT_EQ(reader.Find("_goldButton") != nullptr, price > 0);
        reader.Press("close");
    }
}

TEST(StoryMission, ThePremiumWaySurvivesBeingKilledTwice) {
    engine::TemporaryFolder kept;
    {
        RouteReader reader(BeforeTheOutfit, {.folder = kept.Path()});
        ReadIntoMission(reader, "sorei_1");
        reader.StartMission();
        const int64_t gems = reader.Server().GetPlayer().wallet.Gems();
        reader.Press("_premiumAvatar");
        reader.Press("購入する");
        reader.Settle();
        reader.Press("_pointCost");
        reader.Settle();
        // The server has taken the price exactly once. The next press on the same item offers 着がえる
        // instead of a purchase, which shows that the client knows she owns it now.
        EXPECT_EQ(reader.Server().GetPlayer().wallet.Gems(), gems - 300);
        reader.Press("閉じる");
        reader.Press("_premiumAvatar");
        EXPECT_TRUE(reader.Sees("着がえる"));
    }
    {
        RouteReader reader({}, {.folder = kept.Path()});
        reader.PressChapter("sorei_1");
        reader.Tap("ミッションへ");
        reader.ReachScene("MissionScene");
        reader.Settle();
        // The item bought before the kill is still hers, so she can change at once without buying
        // it again.
        reader.Press("_premiumAvatar");
        ChangeAndChallenge(reader);
        EXPECT_EQ(reader.LastAsked("story/completemission").GetAsInt("select_avatar", -1), 1);
        EXPECT_EQ(reader.Server().Count("story/completetickethistory"), 0);
    }
    RouteReader reader({}, {.folder = kept.Path()});
    reader.Wait(1);
    // The game was closed on the clear screen, before _next. The bonus story must already have
    // been noted as the ticket to resume, or it would be lost here.
    EXPECT_EQ(TicketProgression::Load()->TicketCode, "sorei_premium");
    reader.Read("つづきから");
    EXPECT_TRUE(TellsOf(reader, "名前の薔薇がひらく夜"));  // the still of the ticket before the mission
    EXPECT_TRUE(Has(reader.Server().GetPlayer().stories, "sorei_premium"));
    EXPECT_TRUE(reader.Server().GetPlayer().HasSeen("story/readspecial", "sorei_premium"));
    // A bonus story is not a ticket of the chapter, so reading it must not complete one.
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 0);
}

TEST(StoryMission, TheShortStoryCanBeResumedToo) {
    engine::TemporaryFolder kept;
    {
        RouteReader reader(BeforeTheOutfit, {.folder = kept.Path()});
        ReadIntoMission(reader, "sorei_1");
        reader.StartMission();
        reader.Press("_normalAvatar");
        // Killed at the same point as on the premium way, after the clear screen and before _next,
        // but with the normal item and its short story pending.
        ChangeAndChallenge(reader);
    }
    RouteReader reader({}, {.folder = kept.Path()});
    reader.Wait(1);
    reader.Read("つづきから");
    EXPECT_TRUE(TellsOf(reader, "名前の薔薇がひらく夜"));
}

TEST(StoryMission, WithoutABonusStoryTheChapterListFollows) {
    RouteReader reader(AtMission("sorei_1_2", "sorei_outfit"));
    // The answer names the mission but no bonus story, so there is nothing to play next.
    reader.Server().SetData(Endpoint::User, "story/completemission", R"({"mission_cd": "sorei_outfit"})");
    CompleteTicketResult::Save("sorei_1", 2, CompleteTicketResult::Create(Json::Parse("{}")));
    reader.Open("MissionScene");
    // She already wears the normal item here, unlike after BeforeTheOutfit, so 挑戦する is offered
    // without changing first.
    reader.Press("_normalAvatar");
    reader.Press("挑戦する");
    reader.Press("_yes");
    reader.AwaitMissionClear();
    reader.Tap("_next");
    reader.ReachScene("StoryScene");
    EXPECT_FALSE(AppSceneManager::GetArgument().As<ChangeToPlaySceneData>());
    // Neither a ticket to resume nor a kept completion may remain, since the reading ends here.
    EXPECT_FALSE(TicketProgression::Load());
    EXPECT_FALSE(CompleteTicketResult::Restore("sorei_1", 2));
}

TEST(StoryMission, TwoQuickTapsOpenTheTutorialOnce) {
    Journey journey({.player = "newcomer"});
    journey.Server().Change([](Visit& visit) {
        // AtMission writes its progress for "1", so the newcomer has to be given the same one.
        visit.player.chara_cd = "1";
        AtMission("sorei_2_1", "sorei_2_lesson")(visit);
    });
    // Passing a completion makes the scene begin with its start screen; without one it opens
    // directly on the mission.
    journey.Open("MissionScene", MissionSceneParam{.CompleteTicket = CompleteTicketResult()});
    // Both taps come without a wait between them, so the second arrives while the first is still
    // being handled.
    journey.Tap("_clickTarget");
    journey.Tap("_clickTarget");
    journey.Wait(2);
    EXPECT_EQ(std::ranges::count(journey.VisibleTexts(), "次へ"), 1) << "the button of one guide";
}

TEST(StoryMission, TheGaugeIsFullOnlyWithEnough) {
    // The share is rounded down, so 999 of 1000 gives 99 and a gauge never looks full too soon. 29
    // of 100 catches arithmetic in fractions, where 0.29 times 100 falls just below 29 and would
    // be cut to 28. More than enough stops at 100, nothing required counts as full, and negative
    // points give 0.
    for (auto [points, required, percent] : {std::tuple{150, 200, 75},
                                             {999, 1000, 99},
                                             {29, 100, 29},
                                             {200, 200, 100},
                                             {900, 200, 100},
                                             {0, 0, 100},
                                             {-5, 10, 0}})
        EXPECT_EQ(GaugeView::PercentOf(points, required), percent) << points << " of " << required;
}

TEST(StoryMission, ListsTheItemsThatRaiseLessonPoints) {
    Journey journey({.prepare = [](localgame::Server& server) {
        // Only goods whose item_target is minigame_p belong in the list, so the second is left
        // out. Of the other two, one is priced for gold and one for gems.
        server.SetData(Endpoint::Master, "shop/item", R"([
            {"shop_item_cd": "1", "item_cd": "nml_003_001", "item_target": "minigame_p", "point_gold": 300, "gold_price": 1},
            {"shop_item_cd": "2", "item_cd": "nml_002_001", "item_target": "stamina_p"},
            {"shop_item_cd": "3", "item_cd": "nml_003_002", "item_target": "minigame_p", "point_price": 40}])");
        server.SetData(Endpoint::User, "item/list",
                       R"({"item_list": [{"item_cd": "nml_003_002", "item_count": 4}]})");
    }});
    auto* list = journey.Show("List { row: ItemCell }").Get<List>();
    std::vector<missions::ParamUpItem> items;
    // The routine reads its captures by reference while it runs, so both this lambda and items
    // must outlive it; the wait below makes sure of that.
    auto request = [&]() -> Routine<> {
        co_await PackageSet{PackageTextureItem}.Need();
        items = *co_await missions::UserItems::Request();
    };
    RoutineHandle asked = list->StartRoutine(request());
    journey.Until([&] { return !asked.IsRunning(); });
    // An ASSERT, because the lines below index into the list.
    ASSERT_EQ(items.size(), 2u);
    // An item that the user's list does not mention is owned zero times and is still offered.
    EXPECT_EQ(items[0].OwnQt, 0);
    EXPECT_EQ(items[1].OwnQt, 4);
    list->Show(items);
    journey.Wait(0.2);
    // The 300 shown comes from point_gold, since the gold_price of that item is 1.
    for (const char* text : {"ゴールド", "300", "ジェム", "40"}) EXPECT_TRUE(journey.Find(text)) << text;
}

TEST(StoryMission, LooksRightInEveryShape) {
    for (auto [name, shape] : Play::shapes) {
        // The raised base leaves more than a thousand points to go, so the pictures also show a
        // number with its separator.
        RouteReader reader(AtMission("sorei_2_1", "sorei_2_lesson", 4700), {.shape = shape});
        reader.Open("MissionScene");
        reader.Wait(1);
        EXPECT_TRUE(reader.Sees("あと 1,140 pt"));
        reader.Picture(std::string("mission-parameter-") + name);
        // Moves her to the outfit mission on the server while the game keeps running; the scene
        // has to fetch the new mission when it is opened again.
        reader.Server().Change(AtMission("sorei_1_2", "sorei_outfit"));
        reader.Open("MissionScene", MissionSceneParam{.CompleteTicket = CompleteTicketResult()});
        reader.Wait(1.5);
        reader.Picture(std::string("mission-start-") + name);
        reader.StartMission();
        reader.Picture(std::string("mission-avatar-") + name);
        for (const char* tap : {"_normalAvatar", "挑戦する", "_yes"}) reader.Press(tap);
        reader.AwaitMissionClear();
        reader.Wait(1);
        reader.Picture(std::string("mission-clear-") + name);
    }
}

}  // namespace
