/*
 * Plays through the collection from its hub: albums, saved stories, the record of routes and the
 * movies, against a local server whose player and master data the tests change and whose requests
 * they count. Collector supplies the steps; Enter opens the hub anew and presses a tile, and the
 * other helpers act on the page then in sight. Many tests share one path: give the player
 * something unseen, find the new mark, open the thing, enter again and find the mark gone. Others
 * build SavedStory or StrategyChara directly, or replace the character master before a scene
 * opens.
 */
#include <gtest/gtest.h>

#include "collection/album/PictureAlbum.h"
#include "collection/replay/CollectionStrategyScene.h"
#include "collection/stories/SavedStoryComplete.h"
#include "localgame/Files.h"
#include "tests/journeys/RouteReader.h"
#include "tests/journeys/Spending.h"
#include "tests/records/Seasons.h"
#include "ui/SceneArguments.h"

namespace rosarium::collection {
namespace {

using localgame::Endpoint;
using localgame::Visit;

struct Collector : RouteReader {
    using RouteReader::RouteReader;

    // Begins at the hub even when the album is already open. Tests rely on this to have the page
    // built again, as a mark may outlast the opening of its item until then.
    void Enter(std::string_view tile) {
        Open("CollectionScene");
        Press(tile);
        Settle();
    }
    void ChooseChara(const std::string& code) {
        Shown<CharaFilter>()->Choose(code);
        Wait(0.7);
    }
    // The choice is only applied by _select, so the three presses belong together and in this
    // order.
    void Refine(std::string_view choice) {
        Press("_refine");
        Press(choice);
        Press("_select");
    }
    std::string Counter() { return Shown<AlbumShelf>()->Counter().Text(); }
    // Finds the cell by the full path of its thumbnail: "sorei_5" matches "thumbnail/sorei_5.png"
    // and nothing longer. Without a match it taps nothing and reports nothing, so the caller has
    // to check what opened.
    void PressPicture(const std::string& code) {
        for (auto* cell : game.SceneRoot().GetAllBelow<GridViewCell<AlbumPicture>>())
            if (cell->Item().thumbnail.path == "thumbnail/" + code + ".png") Tap(cell->GetNode());
        Wait(1.2);
    }
    // On the page in sight.
    bool ShowsNewMark() { return Find("_newImage"); }
    // Expects a story that is already on its way, skips it and waits for the completion page;
    // leaving that page is up to the caller.
    void ReadToTheEnd() {
        AwaitStory();
        Skip();
        AwaitCompletion();
        Wait(1);
    }
};

TEST(Collection, AGainedCardIsNewUntilOpenedAndCanGoOnTheHomeScreen) {
    Collector she([](Visit& visit) { visit.Grant(localgame::Reward{"card", "sorei_5"}); });
    she.Enter("カード");
    EXPECT_EQ(she.Counter(), "4 / 5");  // her partner's
    EXPECT_TRUE(she.ShowsNewMark());

    she.PressPicture("sorei_3");  // not hers
    EXPECT_FALSE(she.Find("_home"));
    she.Picture("collection-card-missing");
    she.Press("close");

    she.PressPicture("sorei_5");
    she.Picture("collection-card-details");
    // The enlarged card lies over the details and has to be closed before _home can be pressed.
    she.Press("_enlarge");
    she.Press("_buttonClose");
    she.Press("_home");
    she.Wait(1);
    she.Press("_decide");
    she.Wait(1);
    EXPECT_TRUE(she.Find("設定完了"));
    she.Picture("collection-card-set");
    EXPECT_EQ(she.Server().GetPlayer().card_list.center, "sorei_5");
    she.Press("close");

    she.Enter("カード");
    EXPECT_FALSE(she.ShowsNewMark());
    // Two pictures were opened but one report was sent: the card she does not own is not reported
    // as read.
    EXPECT_EQ(she.Server().Count("card/read"), 1);
    she.ChooseChara(CharaFilter::SelectAll);
    EXPECT_EQ(she.Counter(), "11 / 20");
    she.Picture("collection-cards");
    she.Refine("所持のみ");
    // Refining to what she owns changes the total as well, from 20 to 11. The counter of the
    // stories behaves differently.
    EXPECT_EQ(she.Counter(), "11 / 11");
}

TEST(Collection, ADrawnCardIsNewOnceSheHasTakenItFromThePresentBox) {
    Collector she([](Visit& visit) {
        visit.player.cards.clear();  // so that none of the draw becomes stamps
        // Forgets which cards were seen, or a drawn card seen earlier would come without a mark.
        visit.player.seen.erase("card/read");
        // With the box emptied first, what is taken from it later is the draw alone.
        visit.player.presents.clear();
        visit.player.items.clear();
        visit.player.wallet.point_free = 1000;
    });
    she.Open("GachaScene", ScreenPlace{.tab = -1, .code = "moon_rose"});
    she.Press("_playTenButton");
    she.Tap("_yes");
    ASSERT_TRUE(she.ReachScene("GachaAnimationScene") && she.Settle());
    she.Press("_skip");
    she.Tap("_tapArea");
    ASSERT_TRUE(she.ReachScene("GachaResultScene") && she.Settle());
    EXPECT_TRUE(she.Server().GetPlayer().cards.empty()) << "they still wait in the box";

    she.Tap("プレゼントへ");
    ASSERT_TRUE(she.ReachScene("PresentBoxScene") && she.Settle());
    she.Press("カード");
    she.Settle();
    she.Press("まとめて受け取る");
    she.Press("_yes");
    she.Settle();
    // Taken once after the presents are accepted; the count and the loop below both go by this
    // list.
    const auto cards = she.Server().GetPlayer().cards;
    ASSERT_FALSE(cards.empty());

    auto enterOwnedCards = [&] {
        she.Enter("カード");
        she.ChooseChara(CharaFilter::SelectAll);
        she.Refine("所持のみ");
    };
    enterOwnedCards();
    EXPECT_EQ(she.Counter(), fmt::format("{0} / {0}", cards.size()));
    // The mark is asked for before each card is opened, so opening one must not clear the others.
    // Only after the last may the page be without it.
    for (const auto& card : cards) {
        EXPECT_TRUE(she.ShowsNewMark()) << card.code;
        she.PressPicture(card.code);
        she.Press("close");
    }
    enterOwnedCards();
    EXPECT_FALSE(she.ShowsNewMark());
}

TEST(Collection, WhatARouteBringsIsNewUntilItIsOpened) {
    Collector she([](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_1_2");
        visit.player.seen.erase("still/read");
        visit.player.seen.erase("letter/read");
    });
    // Sets the progress straight to the wanted ticket instead of playing up to it, then reads it
    // by way of its chapter. The affection is set anew each time, so what an earlier ticket added
    // does not matter.
    auto readTicketOf = [&](const char* ticket, const char* chapter) {
        she.Server().Change([&](Visit& visit) {
            localgame::routes::ProgressWith(visit, "1") = {.ticket_cd = ticket};
            visit.player.love = {40, 40};
        });
        she.Open("StoryScene");
        she.PressChapter(chapter);
        she.ReadOn("読む", 0);
    };
    readTicketOf("sorei_1_2", "sorei_1");
    // The first ticket is followed by an avatar mission, which has to be out of the way before the
    // next one is read; the other two end on the completion page.
    she.ClearAvatarMission();
    readTicketOf("sorei_2_2", "sorei_2");
    she.AwaitCompletion();
    readTicketOf("sorei_3_2", "sorei_3");
    she.AwaitCompletion();

    // Each album has its own way to open an item: a still by its picture, a letter by its button,
    // and a story only by being read to the end.
    const std::pair<const char*, std::function<void()>> albums[] = {
        {"スチル", [&] { she.PressPicture("sorei_1"); }},
        {"手紙", [&] { she.Press("_readButton"); }},
        {"物語", [&] {
             // Leaves only the stories she owns, so that the first _readButton belongs to one she
             // can read.
             she.Refine("所持のみ");
             she.Tap("_readButton");
             she.ReadToTheEnd();
         }}};
    for (const auto& [album, open] : albums) {
        she.Enter(album);
        EXPECT_TRUE(she.ShowsNewMark()) << album;
        open();
        she.Enter(album);
        EXPECT_FALSE(she.ShowsNewMark()) << album;
    }
}

TEST(Collection, AStillShowsHerNameAndKeepsItsWordsHidden) {
    Collector she([](Visit& visit) {
        // The name looks like markup and has to appear letter for letter in the text below, with
        // <b> neither dropped nor applied.
        visit.player.nickname = "<b>ひより";
        visit.player.seen.erase("still/read");
    });
    she.Enter("スチル");
    EXPECT_TRUE(she.ShowsNewMark());
    she.PressPicture("sorei_1");
    EXPECT_TRUE(
        she.Find("月明かりの生け垣で、白い薔薇がひらく。\n花は、幼い<b>ひよりのことを話しはじめた。"));
    she.Picture("collection-still");
    // Hides the words, and the choice outlasts the popup: opened again, the still comes without
    // its details.
    she.Press("_toggle");
    she.Press("_buttonClose");
    she.PressPicture("sorei_1");
    EXPECT_TRUE(she.Find("_imageStill"));
    EXPECT_FALSE(she.Find("_detailsStill"));
    she.Press("_buttonClose");
    // The still was opened twice and reported once, unlike a letter, which is reported at each
    // reading.
    EXPECT_EQ(she.Server().Count("still/read"), 1);

    // She does not own this one, so its details page opens in place of the large picture.
    she.PressPicture("sorei_2");
    EXPECT_TRUE(she.Find("スチル詳細"));
    she.Picture("collection-still-missing");
    she.Enter("スチル");
    EXPECT_FALSE(she.ShowsNewMark());
}

TEST(Collection, ALetterIsReportedEachTimeAndOneWithoutAWriterIsUnderAll) {
    Collector she([](Visit& visit) {
        visit.player.seen.erase("letter/read");
        // No character has this code, so the letter cannot be found under one. It is missing from
        // the single letter counted first and is among the three under SelectAll.
        visit.player.letters.push_back({"unknown", visit.now});
    });
    she.Enter("手紙");
    EXPECT_EQ(she.Shown<PagedCollection>()->Shown().Count(), 1);
    EXPECT_TRUE(she.ShowsNewMark());
    // The mark is gone after the first reading, yet the second is reported too: the count follows
    // the readings, not the change from new to read.
    for (int times = 1; times <= 2; ++times) {
        she.Press("_readButton");
        she.Wait(0.5);
        EXPECT_TRUE(she.Find("_textLetter"));
        EXPECT_EQ(she.Server().Count("letter/read"), times);
        she.Enter("手紙");
        EXPECT_FALSE(she.ShowsNewMark());
    }
    she.ChooseChara(CharaFilter::SelectAll);
    EXPECT_EQ(she.Shown<PagedCollection>()->Shown().Count(), 3);
    she.Picture("collection-letters");
    she.Refine("未読のみ");
    // Of the three letters one has been read above, however often, which leaves two.
    EXPECT_EQ(she.Shown<PagedCollection>()->Shown().Count(), 2);
}

TEST(Collection, AVoiceStaysNewUntilTheNextVisit) {
    Collector she([](Visit& visit) { visit.player.voices.push_back({"unknown", visit.now}); });
    she.Enter("ボイス");
    she.Wait(0.5);
    // Entering the album is enough to report the voices, without playing any. The marks on this
    // page stay all the same, and are gone when it is entered again.
    EXPECT_EQ(she.Server().Count("specialvoice/read"), 1);
    EXPECT_TRUE(she.ShowsNewMark());
    she.ChooseChara(CharaFilter::SelectAll);
    EXPECT_EQ(she.Shown<PagedCollection>()->Shown().Count(), 1);
    std::string heard = she.Find("_voiceText")->Get<Label>()->Text();
    EXPECT_NE(heard.find('\n'), heard.npos) << "its lines are broken as the master has them";
    she.Picture("collection-voices");
    she.Press("_playButton");
    EXPECT_TRUE(Voice::IsPlaying());
    she.Enter("ボイス");
    EXPECT_FALSE(she.ShowsNewMark());
}

TEST(Collection, AFrameIsSetFromHere) {
    Collector she;
    she.Enter("フレーム");
    she.ChooseChara(CharaFilter::SelectAll);
    EXPECT_EQ(she.Counter(), "2 / 3");
    she.PressPicture("mypageframe_moonlight");
    she.Picture("collection-frame");
    she.Press("_setMyPageButton");
    she.Wait(1);
    she.Press("変更する");
    she.Wait(1);
    EXPECT_EQ(she.Server().GetPlayer().mypageframe_cd, "moonlight");
    // The frame has to be known as seen by now, so that it does not come up as new again.
    EXPECT_TRUE(she.Server().GetPlayer().HasSeen("mypageframe/read", "moonlight"));
}

TEST(Collection, ASavedStoryIsReadAndLeadsBackToItsList) {
    Collector she;
    she.Enter("物語");
    EXPECT_EQ(she.Counter(), "1 / 5");
    she.Picture("collection-stories");
    she.Refine("所持のみ");
    // The list shrinks to her one story, but the counter keeps the full total of 5.
    EXPECT_EQ(she.Counter(), "1 / 5");
    EXPECT_TRUE(she.ShowsNewMark());

    she.Tap("_readButton");
    she.ReadToTheEnd();
    // A saved story is reported by a request of its own. It must not complete a ticket, which
    // would touch the progress of the route.
    EXPECT_EQ(she.Server().Count("story/readspecial"), 1);
    EXPECT_EQ(she.Server().Count("story/completeticket"), 0);
    she.Picture("collection-story-complete");
    she.Press("一覧へもどる");
    she.Settle();
    // One story and not five: the way back keeps the refinement chosen before reading. Enter, used
    // further down, starts afresh.
    EXPECT_EQ(she.Shown<PagedCollection>()->Shown().Count(), 1);  // still refined
    EXPECT_TRUE(she.Find("物語"));
    she.Enter("物語");
    EXPECT_FALSE(she.ShowsNewMark());
}

TEST(Collection, ASavedStoryKnowsItsTab) {
    using enum SavedStory::Types;
    // Only prl and his count as main stories. A word without a tab of its own, such as nml,
    // becomes Unlisted instead of failing.
    const std::tuple<const char*, SavedStory::Types, bool> cases[] = {
        {"prl", PRL, true}, {"his", HIS, true}, {"extra", EXT, false}, {"nml", Unlisted, false}};
    for (auto& [word, type, isMain] : cases) {
        Json row = Json::Parse(JsonValue{{"special_story_cd", "s"}, {"type", word}}.Text());
        // The second argument tells what she has, by story code. With "s" entered as 2 the story
        // is hers but not yet read.
        SavedStory story(*row.As<StorySpecial>(), {{"s", 2}});
        EXPECT_EQ(story.TypeIndex, type) << word;
        EXPECT_EQ(story.MainFlag, isMain) << word;
        EXPECT_TRUE(story.GetFlag && !story.ReadFlag);
    }
}

TEST(Collection, EachKindOfSavedStoryHasItsEnding) {
    Journey journey(JourneySetup{});
    // Set before the scene opens, so that the scene meets these two characters: 1 is its own
    // original, while 1002 goes back to 1001.
    journey.Server().SetData(Endpoint::Master, "chara/mst",
                             R"([{"chara_cd": "1", "original_chara_cd": "1"},
                                 {"chara_cd": "1002", "original_chara_cd": "1001"}])");
    journey.Open("CollectionSavedStoryScene");
    const struct {
        const char *type, *chara, *lead;
    } cases[] = {
        {"his", "1002", "READ_COMPLETE_POV_STORY"},    {"prl", "1002", "READ_COMPLETE_PROLOGUE_STORY"},
        {"evt", "1002", "READ_COMPLETE_COMMON_STORY"}, {"evt", "1", "READ_COMPLETE_EVENT_STORY"},
        {"buy", "1", "READ_COMPLETE_BUY_STORY"},       {"epi", "1", "READ_COMPLETE_SECRET_STORY"},
        {"extra", "1", "READ_COMPLETE_PREMIUM_STORY"}, {"other", "1", "READ_COMPLETE_PREMIUM_STORY"}};
    // The ending depends on type and character together: evt leads to the common story for 1002
    // and to the event story for 1. A type that is not known, like other, ends as extra does.
    for (const auto& [type, chara, lead] : cases)
        EXPECT_STREQ(EndingOf(SavedStory({.chara_cd = chara, .type = type}, {})).lead, lead) << type;
}

// From the hub to the first character's chapters, through both stories there, and back.
void ReadBesideTheRoute(Collector& she, const std::string& pictures) {
    // Kept as a base, because a test may have read tickets of the route before it comes here.
    // Opening a chapter from the record must not add to it.
    const auto ticketsPaid = she.Server().Count("story/validmain");
    she.Enter("攻略の記録");
    she.Picture(pictures + "-routes");
    she.Tap(*she.Shown<Grid>()->CellAt(1));  // never her partner
    she.Wait(1);
    // The tap on the second cell has to lead nowhere, so the list is still in sight. A failure
    // here leaves only this helper; the calling test goes on after it.
    ASSERT_TRUE(she.Find("攻略の記録"));
    she.Tap(*she.Shown<Grid>()->CellAt(0));
    she.Wait(1);
    she.Settle();
    she.Picture(pictures + "-chapters");
    she.PressChapter("sorei_1");
    EXPECT_EQ(she.Server().Count("story/validmain"), ticketsPaid);

    for (const char* story : {"_povFace", "_storyButton"}) {
        she.Press(story);
        // The button is worded differently for the two stories, so whichever is present is tapped.
        she.Tap(she.Find("特別編を読む") ? "特別編を読む" : "読む");
        she.ReadToTheEnd();
        she.Press("_nextButton");
        she.Settle();
    }
    // An exact count, not a difference: a test that calls this must not have opened such a story
    // before.
    EXPECT_EQ(she.Server().Count("story/validspecial"), 2);
    she.Press("_backButton");
    she.Settle();
    EXPECT_TRUE(she.Find("攻略の記録"));
}

TEST(Collection, TheStoriesBesideARouteAreReadAgain) {
    Collector she([](Visit& visit) { visit.Grant(localgame::Reward{"story", "sorei_pov"}); });
    ReadBesideTheRoute(she, "collection");
}

TEST(Collection, AClearedRouteStaysOpenWhenSheHasMovedOnToAnother) {
    Collector she([](Visit& visit) {
        visit.Grant(localgame::Reward{"story", "sorei_pov"});
        // Near the end of route a, so that one reading brings the ending that clears the route.
        localgame::routes::ProgressWith(visit, "1") = {.ticket_cd = "sorei_a_2", .route = "a"};
    });
    she.PressChapter("sorei_a");
    she.Read("読む");
    she.Server().Change([](Visit& visit) {
        // Checked before the partner changes: without a recorded ending the rest would not show
        // that a cleared route stays open.
        EXPECT_EQ(visit.player.Part<localgame::routes::Routes>().endings.size(), 1u);
        visit.player.chara_cd = "3";
    });
    ReadBesideTheRoute(she, "collection-cleared");
    // Reading in the record of the first character must not make him her partner again.
    EXPECT_EQ(she.Server().GetPlayer().chara_cd, "3");
}

// Takes a plain Journey, so that it serves a Collector, a Customer and the spending case below
// alike.
void OpenFirstRoute(Journey& she) {
    she.Tap(*she.game.SceneRoot().GetBelow<Grid>()->CellAt(0));
    she.Wait(1);
    she.Settle();
}

// No chapter of the list leads there, so the test does.
TEST(Collection, ATicketThatIsReadAgainLeadsBackToTheChapters) {
    Collector she([](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_1_1");
        localgame::routes::ProgressWith(visit, "1").is_paid = true;
    });
    she.Enter("攻略の記録");
    OpenFirstRoute(she);
    // Passes the codes the scene needs to play the ticket: character 1, chapter sorei_1, ticket
    // sorei_1_1.
    she.Shown<ReadingModes>()->ChangeMode(
        StorySceneId::PlayStory,
        MainSceneData{.CharaCode = "1", .ChapterCode = "sorei_1", .TicketCode = "sorei_1_1"});
    she.AwaitStory();
    she.Skip();
    she.Answer(0);
    she.AwaitCompletion();
    // Reading again completes the ticket on the server, but the answer given on the way is not
    // sent.
    EXPECT_EQ(she.Server().Count("story/completeticket"), 1);
    EXPECT_EQ(she.Server().Count("story/answerscene"), 0);
    // Goes through however many pages follow, but at most ten, so a button that never leaves
    // cannot hang the test.
    for (int pages = 0; pages < 10 && she.Find("_nextButton"); ++pages) she.Press("_nextButton");
    she.Settle();
    EXPECT_TRUE(she.Shown<ChapterViewCell>());
    EXPECT_EQ(she.Scene(), "CollectionStrategyScene");
}

void GiveAKeyBehindChapterThree(localgame::Server& server) {
    server.Change([](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_a_1", {50, 22});
        localgame::routes::ProgressWith(visit, "1").route = "a";
        // Replaces all her items, so this one key is the only thing there is to spend.
        visit.player.items = {{localgame::routes::keyItem, 1}};
    });
}

// The same face now offers 読む where it asked for the key before, and the story starts without
// another unlock request.
void ReadsHisViewWithoutPaying(Customer& she) {
    she.Open("CollectionStrategyScene");
    OpenFirstRoute(she);
    she.Press("_povFace");
    she.Tap("読む");
    EXPECT_TRUE(she.Until([&] { return she.game.SceneRoot().GetBelow<StoryPlayer>(); }));
    EXPECT_EQ(she.Server().Count("story/unlockspecial"), 0);
}

// Adds one row to the shared tests for spending: the way and the tap on _povFace lead to the
// button that uses up the key, and afterKill looks at the story once more.
INSTANTIATE_TEST_SUITE_P(Collection, Spends,
                         testing::Values(Spending{.name = "HisViewFromTheRecord",
                                                  .setup = {.prepare = GiveAKeyBehindChapterThree},
                                                  .scene = "CollectionStrategyScene",
                                                  .way = OpenFirstRoute,
                                                  .taps = {"_povFace"},
                                                  .button = "鍵でひらく",
                                                  .action = "story/unlockspecial",
                                                  .afterKill = ReadsHisViewWithoutPaying}),
                         Spending::NameOf);

TEST_F(Seasons, ARouteCanBeReadAgainOnlyAfterItsStart) {
    using enum StrategyChara::Type;
    // Being in the set of codes is enough for Selected; the time 0 lies before any start and does
    // not matter.
    EXPECT_EQ(StrategyChara(Row("21"), {"21"}, 0).ShowType, Selected);
    for (bool isOut : {false, true}) {
        // The flag adds 0 or 1. At secondSeason itself the character is not out yet; one later it
        // is, so the boundary belongs to the time before.
        int64_t now = secondSeason + isOut;
        std::vector all{StrategyChara(Row("1"), {}, now), StrategyChara(Row("21"), {}, now)};
        // Runs only when both are built, since it looks among all of them for the other season.
        all[0].SetSeasonChara(all);
        EXPECT_EQ(all[1].ShowType, isOut ? NotSelected : NotDerivered);
        EXPECT_EQ(all[0].HasSeason, isOut);
        EXPECT_EQ(all[0].CheckSeasonCharaShowType(NotSelected), isOut);
    }
}

TEST(Collection, SevenStandsBehindTenAndSeasonsLeadToEachOther) {
    Journey journey(JourneySetup{});
    // Three reasons to be left out of the list: 2 has not started, 21 is a later season of 1, and
    // 31 is both.
    journey.Server().SetData(Endpoint::Master, "chara/mst", R"([
        {"chara_cd": "7", "original_chara_cd": "7", "season": 1, "start": 1},
        {"chara_cd": "1", "original_chara_cd": "1", "season": 1, "start": 1},
        {"chara_cd": "10", "original_chara_cd": "10", "season": 1, "start": 1},
        {"chara_cd": "2", "original_chara_cd": "2", "season": 1, "start": 0},
        {"chara_cd": "21", "original_chara_cd": "1", "season": 2, "start": 1},
        {"chara_cd": "31", "original_chara_cd": "1", "season": 3, "start": 0}])");
    journey.Open("CollectionStrategyScene");
    const StrategyCast& cast = journey.game.SceneRoot().GetBelow<CollectionStrategySceneController>()->cast;
    std::vector<std::string> order;
    for (const StrategyChara& chara : cast.Offered()) order.push_back(chara.chara_cd);
    // Neither the master's order, 7, 1, 10, nor that of the numbers, 1, 7, 10: the codes stand as
    // text, where "10" comes before "7".
    EXPECT_EQ(order, (std::vector<std::string>{"1", "10", "7"}));
    // The link works both ways between 1 and 21. Season 3 has not started and is passed over; 10
    // has no other season at all.
    EXPECT_EQ(cast.OtherSeasonOf("1")->chara_cd, "21");
    EXPECT_EQ(cast.OtherSeasonOf("21")->chara_cd, "1");
    EXPECT_FALSE(cast.OtherSeasonOf("10"));

    journey.Tap(*journey.game.SceneRoot().GetBelow<Grid>()->CellAt(0));
    journey.Wait(1);
    journey.Tap("シーズン3");  // has no entry
    journey.Wait(1);
    // The tap on season 3 did nothing, so the choice is still open and season 1 can be taken from
    // it.
    EXPECT_TRUE(journey.Find("シーズン選択"));
    journey.Tap("シーズン1");
    journey.Wait(1);
    journey.Settle();
    EXPECT_TRUE(journey.Find("_seasonButton"));
}

TEST(Collection, ANewcomerIsToldWhatIsEmpty) {
    Collector she({}, {.player = "newcomer"});
    she.Enter("手紙");
    EXPECT_TRUE(she.Find("手紙はまだ届いていません。"));
    she.Enter("ボイス");
    EXPECT_TRUE(she.Find("ボイスはまだありません。"));
    // With no voices there is nothing to report, so entering sends no request, unlike a visit that
    // finds one.
    EXPECT_EQ(she.Server().Count("specialvoice/read"), 0);
    she.Enter("スチル");
    EXPECT_TRUE(she.Counter().starts_with("0 / "));
    she.Enter("用語集");
    EXPECT_TRUE(she.Find("ロザリウム"));
    she.Picture("collection-glossary");
    she.Open("CollectionScene");
    she.Picture("collection-hub");
}

TEST(Collection, EachMovieOpensAPageOfTheSite) {
    Collector she;
    she.Enter("ムービー");
    she.Picture("collection-movies");
    Grid& movies = *she.Shown<Grid>();
    ASSERT_EQ(movies.Count(), 4) << "the time of the fifth is over";
    const auto pages = localgame::BesideTheProgram() / "pages";
    // What follows this beginning in the recorded call is the name of the page: "Open", the
    // address and "web/" are cut off, and the rest must exist as a file in pages.
    const std::string opening = "Open " + she.Server().Url("web/");
    for (int i = 0; i < movies.Count(); ++i) {
        she.Tap(*movies.CellAt(i));
        she.Wait(0.7);
        // The newest call, read right after the tap; the reference is not kept beyond this round,
        // as the next tap adds to the list.
        const std::string& call = she.Phone().calls.back();
        ASSERT_TRUE(call.starts_with(opening)) << call;
        EXPECT_TRUE(std::filesystem::exists(pages / call.substr(opening.size()))) << call;
    }
}

TEST(Collection, WhatCanNoLongerBeWonSaysSo) {
    Collector she;
    // Replaced before an album is entered. Two deadlines lie a day back and one a day ahead.
    she.Server().SetData(Endpoint::Master, "card/mst", R"([
        {"card_cd": "sorei_3", "chara_cd": "1", "deadline_at": "{day-1}"},
        {"card_cd": "sorei_4", "chara_cd": "1", "deadline_at": "{day-1}"},
        {"card_cd": "sorei_5", "chara_cd": "1", "deadline_at": "{day+1}"}])");
    // Both stills are given to character 1, so they stand in the list without choosing another. A
    // deadline of 0 means none, and not one long past.
    she.Server().SetData(Endpoint::Master, "still/mst", R"([
        {"still_cd": "sorei_2", "chara_cd": "1", "deadline_at": "{day-1}"},
        {"still_cd": "yorin_2", "chara_cd": "1", "deadline_at": 0}])");
    // The note needs both a deadline that is over and an item she lacks: sorei_3 has it, sorei_4
    // is just as late but hers, and sorei_5 can still be won.
    const struct {
        const char *album, *code;
        bool isTooLate;
    } cases[] = {{"カード", "sorei_3", true},
                 {"カード", "sorei_4", false},  // hers
                 {"カード", "sorei_5", false},
                 {"スチル", "sorei_2", true},
                 {"スチル", "yorin_2", false}};
    for (const auto& [album, code, isTooLate] : cases) {
        she.Enter(album);
        she.PressPicture(code);
        // Makes sure the details are open; otherwise the missing note would pass for the three
        // cases that expect none.
        ASSERT_TRUE(she.Find("close")) << code;
        EXPECT_EQ(bool(she.Find("_deadlineText")), isTooLate) << code;
    }
}

TEST(Collection, SixteenCardsAndThePageArrowsFitEveryShape) {
    for (auto [name, shape] : {std::pair{"tall", Play::tallPhone}, std::pair{"tablet", Play::tablet}}) {
        // A new journey for each shape, as the shape is part of the setup.
        Collector she({}, {.shape = shape});
        she.Open("CollectionScene");
        she.Picture(std::string("collection-hub-") + name);
        she.Enter("カード");
        she.ChooseChara(CharaFilter::SelectAll);
        she.Picture(std::string("collection-cards-") + name);
        // Opening the last of the sixteen shows that it lies within reach of a tap on this shape.
        she.PressPicture("eito_1");  // the sixteenth
        EXPECT_TRUE(she.Find("カード詳細")) << name;
    }
}

}  // namespace
}  // namespace rosarium::collection
