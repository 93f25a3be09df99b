/*
 * Reads a partner's story on the simulated phone against the local server, through prices,
 * choices, missions, completions and the fork between two endings. A test prepares the player on
 * the server through a change of a Visit, drives the screens with RouteReader and then compares
 * what is shown with the wallet, the requests and the stored progress. Much of it is about
 * interruptions: a kill, a refused request or a mission in between must neither charge her twice
 * nor lose her place. Tests that restart the game share a folder, and the end of a reader's scope
 * is the kill.
 */
#include <gtest/gtest.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "core/store/TicketProgression.h"
#include "core/store/UserConfig.h"
#include "localgame/Server.h"
#include "localgame/StoryScript.h"
#include "story/catalogue/ReadingModes.h"
#include "tests/journeys/RouteReader.h"

using namespace rosarium;
using localgame::Endpoint;
using localgame::Visit;
using namespace localgame::routes;

namespace {

void SpendAll(Visit& visit, std::initializer_list<const char*> codes) {
    // Spends exactly what is held, so each balance ends at zero whatever the player began with.
    for (const char* code : codes) visit.Spend({code, visit.Holds(code)});
}
void SpendAllTickets(Visit& visit) { SpendAll(visit, {"ticket", ticketItem, limitedTicketItem}); }

// The number beside that name on the screen.
std::string TextOf(RouteReader& reader, const char* name) {
    // An absent node gives an empty text, so a comparison fails with a readable message instead of
    // crashing.
    Node* node = reader.Find(name);
    return node ? node->Get<Label>()->Text() : "";
}

void ExpectServersLove(RouteReader& reader) {
    // Compares the screen with the server's own record and not with fixed numbers, so it can be
    // used after any number of tickets.
    localgame::Love love = reader.Server().GetPlayer().love;
    EXPECT_EQ(TextOf(reader, "_pointBeloved"), std::to_string(love.a));
    EXPECT_EQ(TextOf(reader, "_pointLoving"), std::to_string(love.b));
}

// Takes a picture of the page, which has to say that, and turns it.
void ExpectPage(RouteReader& reader, const char* text, const std::string& picture,
                const char* button = "次へ") {
    EXPECT_TRUE(reader.Sees(text)) << text;
    reader.Wait(8);  // until the event's toast has gone
    reader.Picture("reading-" + picture);
    reader.Press(button);
    // The next page has to be at rest before the following call checks its text, as that check
    // does not wait.
    reader.Settle();
}

// The last ticket of chapter 3 is read and the mission of the route is pending, so the list shows
// the two branches. The given love decides which of them can be taken.
void AtTheFork(Visit& visit, localgame::Love love) {
    RouteReader::PlaceAt(visit, "sorei_3_2", love);
    ProgressWith(visit, "1").mission_cd = "sorei_route";
}

TEST(Route, IsReadFromTheFirstChapterToEndingA) {
    RouteReader reader([](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_1_1");
        // Without any ticket, the first price can be paid only in gems.
        SpendAllTickets(visit);
    });
    const int64_t gems = reader.Server().GetPlayer().wallet.Gems();

    reader.PressChapter("sorei_1");
    EXPECT_TRUE(reader.Sees("ジェム50個を使います"));
    reader.Picture("reading-price-gems");
    reader.Read("ジェムで読む", 0);
    EXPECT_EQ(reader.LastAsked("story/validmain").GetAsString("pay_type"), "gem");
    EXPECT_EQ(reader.Server().GetPlayer().wallet.Gems(), gems - 50 + 50);  // the first ticket gives as many
    EXPECT_EQ(TextOf(reader, "_pointBeloved"), "8");
    reader.Until([&] { return reader.Sees("月光蝶を手に入れました"); });
    EXPECT_TRUE(reader.Sees("物語を読むと、月光蝶"));
    ExpectServersLove(reader);
    reader.Press("次へ");
    ExpectPage(reader, "その1", "welcome");
    reader.Press("次へ");
    EXPECT_TRUE(reader.Sees("第1話　その2"));
    // This ticket came with the first completion and pays for the next part.
    EXPECT_EQ(TextOf(reader, "_ticketQt"), "1");

    reader.ReadOn("チケットで読む", 0);
    reader.ClearAvatarMission();
    EXPECT_EQ(reader.LastAsked("story/validmain").GetAsString("pay_type"), "ticket");
    ExpectPage(reader, "もう一度、名を呼んで", "love");
    ExpectPage(reader, "名前の薔薇がひらく夜", "still");
    ExpectPage(reader, "物語チケット×2", "bonus");
    // Ten hours on the server's clock fill the free tickets up to the five that the next dialog
    // shows, so the following chapters need no gems.
    reader.Server().PassTime(std::chrono::hours(10));  // the free tickets come back
    ExpectPage(reader, "第2話の予告", "outline", "物語の一覧へ");

    reader.PressChapter("sorei_2");
    EXPECT_TRUE(reader.Sees("無料チケット:5"));
    EXPECT_TRUE(reader.Sees("宛名しか書けていない"));  // 24 of 30
    reader.Picture("reading-price-letter");
    reader.ReadOn("読む", 1);
    reader.ClearLessonMission();
    ExpectPage(reader, "レッスンミッションをクリア", "mission");
    reader.LeaveCompletion("つづきを読む");
    // The letter was still short of its 30 points at the start of the chapter; by now they are
    // reached, and it arrives with the next completion.
    EXPECT_TRUE(reader.Sees("手紙に封をした"));
    reader.Read("読む", 0);
    reader.Press("次へ");
    ExpectPage(reader, "手紙が届きました", "letter");
    reader.LeaveCompletion("物語の一覧へ");

    reader.PressChapter("sorei_3");
    reader.Read("読む", 0);
    reader.LeaveCompletion("つづきを読む");
    reader.Read("読む", 0);
    // The end of chapter 3 opens several things at once, and these pages have to come in this
    // order: the secret story, the fork, then his view.
    reader.Press("次へ");
    ExpectPage(reader, "秘密編がひらきました", "secret");
    reader.Press("次へ");
    ExpectPage(reader, "「月明かりの結末」への", "fork");
    ExpectPage(reader, "四十一通目", "pov", "物語の一覧へ");

    reader.Wait(1);
    ExpectServersLove(reader);
    reader.Picture("reading-route-select");
    // The first button just shows where the branch leads; the choice is made with the second.
    reader.Press("_peepingAButton");
    reader.Picture("reading-route-peep");
    reader.Press("この道を選ぶ");
    reader.Wait(1);
    EXPECT_TRUE(reader.Sees("「月明かりの結末」に決まり"));
    reader.Picture("reading-price-route");
    reader.ReadOn("読む");
    // Branch A is sent as 0 and branch B as 1. The -1 is the fallback for a request without the
    // field, so a missing choice cannot pass as A.
    EXPECT_EQ(reader.LastAsked("story/completemission").GetAsInt("select_route", -1), 0);
    reader.ClearLessonMission();
    reader.LeaveCompletion("つづきを読む");
    reader.Read("チケットで読む");
    reader.Press("_shareButton");
    reader.Settle();
    // The scripted phone records the call instead of sharing anything, and the text has to name
    // the ending.
    EXPECT_TRUE(std::ranges::any_of(reader.Phone().calls, [](const std::string& call) {
        return call.starts_with("Share ソレイとの物語で「月明かりの結末」");
    }));
    EXPECT_EQ(reader.Server().Count("not_packages/NotPackageTextureStoryBg/1/to0126afin.jpg"), 1);
    ExpectPage(reader, "君の名を書く手が", "ending");
    for (int page = 0; page < 3; ++page) reader.Press("次へ");
    ExpectPage(reader, "もうひとつの結末", "appeal", "ホームへ");

    localgame::Player player = reader.Server().GetPlayer();
    EXPECT_EQ(player.Part<Routes>().endings, (std::vector<Ending>{{"1", "a"}}));
    EXPECT_EQ(player.stills.size(), 3u);
    EXPECT_EQ(player.letters.size(), 2u);
    // Six answers for the six reads above that pass an answer: two in each of the chapters 1, 2
    // and 3. The tickets of the branch ask nothing.
    EXPECT_EQ(reader.Server().Count("story/answerscene"), 6);
    EXPECT_FALSE(TicketProgression::Load());
}

TEST(Route, TakesBranchBAndRewardsBothEndings) {
    RouteReader reader([](Visit& visit) {
        // Love of 35 is one short for branch A, which the list says, while 36 is enough for B.
        // Ending a is already recorded, so reading B completes the pair and brings the reward for
        // both.
        AtTheFork(visit, {35, 36});
        visit.player.Part<Routes>().endings = {{"1", "a"}};
    });
    reader.Wait(1);
    EXPECT_TRUE(reader.Sees("月の親密度があと1"));
    reader.Press("_peepingBButton");
    reader.Press("この道を選ぶ");
    reader.Wait(1);
    reader.Tap("読む");
    reader.AwaitStory();
    EXPECT_EQ(reader.LastAsked("story/completemission").GetAsInt("select_route", -1), 1);
    // The stored place has to name the chosen branch, or a restart would resume in the wrong
    // chapter.
    EXPECT_EQ(TicketProgression::Load()->ChapterCode, "sorei_b");
    reader.Skip();
    reader.ClearLessonMission();
    reader.LeaveCompletion("つづきを読む");
    reader.Read("読む");
    EXPECT_TRUE(reader.Sees("「夜明けの結末」を読み終えました"));
    reader.Press("次へ");
    ExpectPage(reader, "どちらの道でも", "both");
    EXPECT_TRUE(reader.Sees("ジェム×300"));
    EXPECT_TRUE(Has(reader.Server().GetPlayer().cards, "sorei_5"));
}

TEST(Route, ABranchWithoutEnoughLoveLeadsToTheShopAndBack) {
    // The same love as above: A lacks one point, so its button leads to the shop.
    RouteReader reader([](Visit& visit) { AtTheFork(visit, {35, 36}); });
    reader.Wait(1);
    reader.Press("_peepingAButton");
    reader.Press("月薔薇を買いに");
    reader.Wait(1);
    // The story list has to remain in the history below the shop, or there would be no way back.
    // The choice itself must not have been sent.
    EXPECT_TRUE(AppSceneManager::Instance().GetSceneHistory("StoryScene"));
    EXPECT_TRUE(AppSceneManager::Instance().GetSceneHistory("ItemShopScene"));
    EXPECT_EQ(reader.Server().Count("story/completemission"), 0);
}

TEST(Route, GoesOnAtTheSceneWhereTheGameWasKilled) {
    // Holds what the game stores across the three readers below. The first is killed in the middle
    // of a ticket, the second finishes it and the third finds nothing left to resume.
    engine::TemporaryFolder kept;
    std::string scene;
    {
        RouteReader reader([](Visit& visit) { SpendAll(visit, {ticketItem, limitedTicketItem}); },
                           {.folder = kept.Path()});
        // Leaves her one free ticket, which pays for the part she is about to read.
        reader.Server().Change([](Visit& visit) { visit.Spend({"ticket", 4}); });
        reader.PressChapter("sorei_3");
        reader.Tap("読む");
        reader.AwaitStory();
        reader.Skip();
        // Comparing the codes as text works because their numbers are padded with zeros to the
        // same length.
        reader.Until([] { return TicketProgression::Load()->SceneCode >= "sorei_3_1_005"; });
        scene = TicketProgression::Load()->SceneCode;
    }
    {
        RouteReader reader({}, {.folder = kept.Path()});
        // Taken before resuming. The request then names gems, as the last ticket is gone, yet the
        // wallet must not change, because this part was paid for before the kill.
        const int64_t gems = reader.Server().GetPlayer().wallet.Gems();
        reader.Wait(1);
        reader.Picture("reading-resume");
        reader.Tap("つづきから");
        reader.AwaitStory();
        EXPECT_EQ(TicketProgression::Load()->SceneCode, scene);
        EXPECT_EQ(reader.LastAsked("story/validmain").GetAsString("pay_type"), "gem");  // she has no ticket
        EXPECT_EQ(reader.Server().GetPlayer().wallet.Gems(), gems);
        reader.Skip();
        reader.Answer(0);
        reader.AwaitCompletion();
    }
    RouteReader reader({}, {.folder = kept.Path()});
    reader.Wait(1);
    EXPECT_FALSE(reader.Sees("つづきから"));
    EXPECT_EQ(TextOf(reader, "_totalPoint"), "58");
    reader.PressChapter("sorei_3");
    // The finished part is no longer covered by the old payment, so the next one has its price
    // again.
    EXPECT_TRUE(reader.Sees("ジェムで読む"));
}

TEST(Route, OffersWhatWasPaidWhenTheGameWasKilledBeforeItBegan) {
    engine::TemporaryFolder kept;
    {
        RouteReader reader(
            [](Visit& visit) {
                SpendAll(visit, {ticketItem, limitedTicketItem, "gem"});
                // Leaves exactly one free ticket and no gems, so she could not pay a second time.
                visit.Spend({"ticket", visit.Holds("ticket") - 1});
            },
            {.folder = kept.Path()});
        reader.PressChapter("sorei_3");
        reader.Tap("読む");
        // Stops in the narrow gap after the progress has been stored and before the story is on
        // the screen, which the next check confirms.
        reader.Until([&] { return TicketProgression::Load().NonEmpty(); });
        EXPECT_FALSE(reader.Shown<StoryPlayer>());
    }
    RouteReader reader({}, {.folder = kept.Path()});
    reader.Wait(1);
    // Nothing is left to pay with, so the story can open only if the earlier payment still counts.
    reader.Tap("つづきから");
    reader.AwaitStory();
}

TEST(Route, TheNextTicketDoesNotInheritAnAnswer) {
    RouteReader reader([](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_1_2");
        // An answer left on the server's progress. If it were carried into the next ticket, the
        // reader would start behind a choice she has not made there.
        ProgressWith(visit, "1").selection_id = 1;  // of the ticket before
    });
    auto firstOfTwo = Json::Parse(R"({"ticket_order_no": 1, "last_ticket_order_no": 2})");
    reader.Open("StoryScene",
                TicketCompleteParam{.CharaCode = "1", .Result = CompleteTicketResult::Create(firstOfTwo)});
    reader.LeaveCompletion("つづきを読む");
    reader.Tap("読む");
    reader.AwaitStory();

    const MainSceneData reading = reader.Shown<ReadingModes>()->Reading();
    EXPECT_EQ(reading.TicketCode, "sorei_1_2");
    // The ticket is the right one, and the stored answer was not taken over.
    EXPECT_FALSE(reading.SelectionId.NonEmpty());
}

TEST(Route, EachChoiceOfATicketReachesTheServerOnce) {
    // Two questions in a row, and both answers to each lead to the same place, so the way through
    // does not depend on which is chosen.
    constexpr auto script = R"(
@background palace_garden_day
@music calm
どちらへ？
? 庭へ -> garden
? 門へ -> garden
= garden
だれと？
? ひとりで -> home
? ふたりで -> home
= home
おしまい。
)";
    const auto story =
        localgame::CompileStory("sorei_3_1", script, Json::Parse(R"({"music": {"calm": "1003"}})"));
    // A script with faults would make the checks below meaningless, so the test ends here in that
    // case.
    ASSERT_EQ(story.faults, std::vector<std::string>());
    RouteReader reader;
    reader.Server().SetData(Endpoint::Master, "story/ticket", story.ticket.Text());
    reader.PressChapter("sorei_3");
    reader.ReadOn("読む", 1);
    // Set after the first answer, so this holds back the request of the second one. Until the
    // server has replied, the story must not show the question again.
    reader.Line().holdsBack = [](const engine::HttpRequest&) { return true; };
    reader.Answer(0);
    reader.Until([&] { return reader.Line().IsHolding(); });
    reader.Frame(10);
    EXPECT_FALSE(reader.Sees("だれと？")) << "the line that she has answered";
    reader.Line().holdsBack = nullptr;
    reader.AwaitCompletion();

    std::vector<int> answers;
    for (const auto& request : reader.Server().Requests())
        if (request.what == "story/answerscene")
            answers.push_back(Json::Parse(request.data).GetAsInt("selection", 0));
    // The first question has the numbers 1 and 2, the second 3 and 4. Answer 1 there is number 2,
    // and answer 0 here is number 3. A repeated request would add an entry.
    EXPECT_EQ(answers, (std::vector{2, 3}));  // a ticket numbers all its answers through
}

TEST(Route, KnowsItsGuideBeforeTheCurtainOpensAndIsSilentBeforeItCloses) {
    RouteReader reader(
        [](Visit& visit) { visit.player.seen["tutorial/savefirstuse"].erase("storyChoicesFlg"); });
    // The guide has to be unknown in both places: the flag is erased on the server above and the
    // phone's own copy is emptied here, so the game has to ask.
    UserConfig::TutorialFlags.Set("");
    reader.PressChapter("sorei_3");
    reader.ReadOn("読む");
    // Asked once by the time the story can be read; the second count shows that reaching the
    // choice does not ask again.
    EXPECT_EQ(reader.Server().Count("tutorial/getfirstuse"), 1);
    reader.Until([&] { return reader.Find("_emblem"); });
    reader.Wait(1);
    reader.Press("_next");
    reader.Answer(0);
    EXPECT_EQ(reader.Server().Count("tutorial/getfirstuse"), 1);
    EXPECT_NE(CoreManager::Instance().Sound().Music(), "");
    reader.Until([&] { return !reader.IsCurtainOpen(); });
    // By the time the curtain has closed the music must have stopped already, not merely be
    // fading.
    EXPECT_EQ(CoreManager::Instance().Sound().Music(), "");
}

TEST(Route, AnAnswerThatFailsIsNotSentAgain) {
    RouteReader reader;
    reader.Server().Disturb("story/answerscene", {.status = "0101"});
    reader.PressChapter("sorei_3");
    reader.Tap("読む");
    reader.AwaitStory();
    reader.Skip();
    reader.Answer(0);
    reader.Wait(3);
    // After three more seconds there is still one request and no completion: a failed answer
    // neither repeats itself nor lets the ticket count as read.
    EXPECT_EQ(reader.Server().Count("story/answerscene"), 1);
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 0);
    reader.TakeErrors();
}

TEST(Route, ARefusedTicketIsExplainedOnTheList) {
    RouteReader reader([](Visit& visit) {
        SpendAll(visit, {"ticket", "gem"});
        // The gems are emptied first because Grant adds to the balance; this way the dialog can be
        // compared with an exact number, commas included.
        visit.Grant(localgame::Reward::Balance("gem", 123456));
    });
    reader.PressChapter("sorei_1");
    EXPECT_FALSE(reader.Sees("やめる"));  // only the current chapter can be read
    reader.PressChapter("sorei_3");
    EXPECT_TRUE(reader.Sees("月夜の物語チケット"));
    EXPECT_EQ(TextOf(reader, "_pointQt"), "123,456");
    reader.Picture("reading-price-limited");
    // Takes the tickets away on the server while the dialog still offers one. The request
    // therefore names the limited ticket, and the refusal comes from the server.
    reader.Server().Change(SpendAllTickets);
    reader.Press("チケットで読む");
    EXPECT_EQ(reader.LastAsked("story/validmain").GetAsString("ticket_limited_item_cd"), limitedTicketItem);
    EXPECT_TRUE(reader.Sees("物語チケットが足りません"));
    reader.Tap("タイトルへ");
    EXPECT_TRUE(reader.ReachScene("TitleScene"));
}

TEST(Route, AVideoEarnsAFreeTicketUnlessItIsClosedEarly) {
    RouteReader reader([](Visit& visit) {
        // With neither tickets nor gems, the dialog can offer no payment and shows the video
        // instead.
        SpendAllTickets(visit);
        SpendAll(visit, {"gem"});
    });
    reader.PressChapter("sorei_3");
    EXPECT_TRUE(reader.Sees("ジェム50個が必要です"));
    reader.Picture("reading-price-short");
    reader.Press("動画を見る");
    reader.Wait(1);
    reader.Press("_close");
    reader.Settle();
    // Closing the video early must not report it as watched. The second time it runs to its end
    // and brings one free ticket.
    EXPECT_EQ(reader.Server().Count("rewardads/save"), 0);

    reader.Press("動画を見る");
    reader.Until([&] { return reader.Sees("無料チケットを1枚受け取りました"); });
    reader.Wait(1);
    reader.Press("閉じる");
    EXPECT_TRUE(reader.Sees("無料チケット:1"));
}

// She stands at the first ticket of branch A, so chapter 3 is behind her and his view of it can be
// offered.
void BehindChapterThree(Visit& visit) {
    RouteReader::PlaceAt(visit, "sorei_a_1", {50, 22});
    ProgressWith(visit, "1").route = "a";
}

TEST(Route, HisPointOfViewIsBoughtOnce) {
    RouteReader reader([](Visit& visit) {
        BehindChapterThree(visit);
        SpendAll(visit, {"gem"});
        // One gem short of the price of 100, so the dialog states the price and no unlocking may
        // be sent.
        visit.Grant(localgame::Reward::Balance("gem", 99));
    });
    reader.Press("彼目線");
    EXPECT_TRUE(reader.Sees("ジェム100個が必要です"));
    reader.Picture("reading-price-pov");
    reader.Press("やめる");
    EXPECT_EQ(reader.Server().Count("story/unlockspecial"), 0);

    reader.Server().Change([](Visit& visit) { visit.Grant(localgame::Reward::Item(keyItem)); });
    // Opened afresh so that the list learns of the key that was granted on the server.
    reader.Open("StoryScene");
    // Fails once, and it is the request after the unlocking: the key is spent but the story does
    // not open.
    reader.Server().Disturb("story/validspecial", {.status = "0601", .times = 1});
    reader.Press("彼目線");
    reader.Press("鍵でひらく");
    reader.Wait(1);
    EXPECT_FALSE(reader.Shown<StoryPlayer>());
    reader.Press("彼目線");
    EXPECT_EQ(TextOf(reader, "_keyQt"), "0");
    reader.Read("読む");
    // The second attempt reads without unlocking again, so one key was used, the 99 gems are
    // untouched, and the item is removed from her belongings instead of staying at zero.
    EXPECT_EQ(reader.Server().Count("story/unlockspecial"), 1);
    EXPECT_EQ(reader.Server().GetPlayer().wallet.Gems(), 99);
    EXPECT_FALSE(reader.Server().GetPlayer().items.contains(keyItem));
    ExpectPage(reader, "彼目線「四十一通目」", "pov-again", "物語の一覧へ");
}

TEST(Route, TheGemsThatComeWithTheGuideToHisPointOfViewPayForIt) {
    RouteReader reader([](Visit& visit) {
        BehindChapterThree(visit);
        SpendAll(visit, {"gem"});
        visit.player.seen["tutorial/savefirstuse"].erase("storyListHisStoryFlg");
    });
    // The guide to the list counts as seen, so what appears is the guide to his view, which was
    // erased on the server.
    UserConfig::TutorialFlags.Set("storyListFlg");
    reader.Open("StoryScene");
    reader.Wait(1);
    for (int page = 0; page < 2; ++page) reader.Press("_next");
    reader.Press("彼目線");
    // The wallet was emptied before, so the gems for this offer can have come only with the guide,
    // and the list has to know of them without being opened again.
    EXPECT_TRUE(reader.Sees("ジェムで読む"));
}

TEST(Route, IsEnteredFromHomeAndSellsHisPointOfViewForGems) {
    RouteReader reader(BehindChapterThree);
    reader.QuietenHome();
    const int64_t gems = reader.Server().GetPlayer().wallet.Gems();
    reader.Open("MyPageScene");
    reader.Tap("物語を読む");
    // Settle runs only if the scene was reached, and the test ends here otherwise, as nothing
    // below could work.
    ASSERT_TRUE(reader.ReachScene("StoryScene") && reader.Settle());

    reader.Press("彼目線");
    reader.Read("ジェムで読む");
    EXPECT_EQ(reader.Server().GetPlayer().wallet.Gems(), gems - 100);
    // Leaving and opening it again must find the view owned: the second reading costs nothing.
    reader.LeaveCompletion("物語の一覧へ");
    reader.Press("彼目線");
    reader.Read("読む");
    EXPECT_EQ(reader.Server().GetPlayer().wallet.Gems(), gems - 100) << "it is hers now";
}

TEST(Route, HisPointOfViewShowsItsPresentWhenBoughtFromTheCompletion) {
    RouteReader reader([](Visit& visit) { RouteReader::PlaceAt(visit, "sorei_3_2"); });
    reader.PressChapter("sorei_3");
    reader.Read("読む", 0);
    while (reader.Find("次へ")) reader.Press("次へ");
    // The loop above stops at the page without a button to go on, which is the one that offers his
    // view.
    reader.Press("ひらく");
    reader.Read("鍵でひらく");
    ExpectPage(reader, "物語チケット×2", "pov-present", "物語の一覧へ");
}

TEST(Route, PremiumAndSecretStoriesCostNothing) {
    RouteReader reader([](Visit& visit) {
        BehindChapterThree(visit);
        // The outfit mission cleared with "p" opens the premium story, the announcement opens the
        // secret one.
        visit.player.Part<Routes>().cleared_missions = {{"sorei_outfit", "avatar", "p"},
                                                        {"sorei_secret", "special_story_announcement", ""}};
    });
    reader.Picture("reading-chapters-late");
    reader.Press("特別編");
    reader.Read("特別編を読む");
    ExpectPage(reader, "ふたりきりの舞踏会", "premium", "物語の一覧へ");
    reader.Press("秘密編");
    reader.Read("秘密編を読む");
    EXPECT_TRUE(reader.Sees("木曜日の植木屋"));
    // Bonus stories do not finish a ticket, so that request must not be sent. The loop below goes
    // through her counted deeds and finds no spending.
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 0);
    for (const auto& [deed, times] : reader.Server().GetPlayer().counts)
        EXPECT_FALSE(deed.starts_with("spend:"));
}

TEST(Route, AMissionThatStandsInTheWayGetsTheStoredCompletion) {
    RouteReader reader;
    // Replaces the server's reply, so the completion names a mission that has to be passed before
    // it can be shown.
    reader.Server().SetData(Endpoint::User, "story/completeticket",
                            R"({"ticket_order_no": 1, "mission_list": [{"mission_cd": "sorei_outfit"}]})");
    reader.PressChapter("sorei_3");
    reader.Tap("読む");
    reader.AwaitStory();
    reader.Skip();
    reader.Answer(0);
    reader.Until([] { return bool(AppSceneManager::GetArgument().As<MissionSceneParam>()); }, 120);
    EXPECT_TRUE(AppSceneManager::GetArgument().As<MissionSceneParam>()->CompleteTicket);
    // The result waits under the chapter and the ticket number, while the progress of the story is
    // already gone: the ticket itself is read and must not be resumed.
    ASSERT_TRUE(CompleteTicketResult::Restore("sorei_3", 1));
    EXPECT_FALSE(TicketProgression::Load());

    // The mission is cleared; its bonus story was left, and ends in that completion.
    CompleteTicketResult stored = *CompleteTicketResult::Restore("sorei_3", 1);
    stored.RemoveMission("sorei_outfit");
    reader.AwaitCompletion();  // the server knows of no such mission, so its scene has passed it over
    // The copy was taken before the completion was shown and is written back here, so the stored
    // result is there for the bonus story whatever that completion did with it.
    CompleteTicketResult::Save("sorei_3", 1, stored);
    // Chapter and ticket number match the key of the stored result; that is how the end of the
    // bonus story finds its completion.
    TicketProgression{StoryKind::BonusPremium, "sorei_3", "sorei_premium", "", 1}.Save();
    reader.Wait(2);
    reader.Open("StoryScene");
    reader.Wait(1);
    reader.Read("つづきから");
    EXPECT_TRUE(reader.Sees("特別編を保存しました"));
    // Still the one request from the first reading: the completion came from the store, which is
    // emptied once it has been shown.
    EXPECT_EQ(reader.Server().Count("story/completeticket"), 1);
    EXPECT_FALSE(CompleteTicketResult::Restore("sorei_3", 1));
}

TEST(Route, APendingMissionComesBeforeThePrice) {
    RouteReader reader([](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_2_1");
        // The ticket cannot go on before this mission is cleared, so the dialog leads there and
        // does not ask for a payment.
        ProgressWith(visit, "1").mission_cd = "sorei_2_lesson";
    });
    reader.PressChapter("sorei_2");
    EXPECT_TRUE(reader.Sees("レッスンミッションに挑戦中"));
    reader.Picture("reading-mission-waits");
    reader.Tap("ミッションへ");
    reader.Until([] { return bool(AppSceneManager::GetArgument().As<MissionSceneParam>()); });
    EXPECT_EQ(AppSceneManager::GetArgument().As<MissionSceneParam>()->MissionCode, "sorei_2_lesson");
}

TEST(Route, WithoutReadableChaptersOrProgressLeadsHome) {
    // One case has a chapter list without a usable entry, the other a player without progress.
    // Neither can be shown, so both have to end at home.
    for (auto [endpoint, data] :
         {std::pair{Endpoint::Master, R"([{"story_num": 1}, 7])"}, {Endpoint::User, "{}"}}) {
        Journey journey(JourneySetup{});
        journey.Server().SetData(endpoint, "story/list", data);
        // Without this, a home scene left in the history from before would satisfy the wait below.
        AppSceneManager::Instance().ClearSceneHistory();
        OpenScene("StoryScene");
        journey.Until([] { return AppSceneManager::Instance().GetSceneHistory("MyPageScene"); });
        journey.TakeErrors();
    }
}

TEST(Route, ACompletionShowsCountBonusesAndNeedsItsStory) {
    RouteReader reader;
    auto result = CompleteTicketResult::Create(Json::Parse(R"({"count_complete_bonus": [
        {"type": "item", "item_cd": "nml_001_001", "item_count": 1, "bonus_description": "十話読了"}]})"));
    reader.Open("StoryScene", TicketCompleteParam{.CharaCode = "1", .Result = result});
    reader.Wait(1);
    EXPECT_TRUE(reader.Sees("十話読了"));

    // No story has this code. The completion cannot be shown, and she has to end up at the list of
    // chapters and not on an empty page.
    reader.Shown<ReadingModes>()->Complete(StorySceneId::PremiumStoryComplete, {.TicketCode = "lost"});
    EXPECT_TRUE(reader.Until([&] { return reader.Shown<ChapterViewCell>(); }));
    reader.Settle();
}

TEST(Route, LooksRightInEveryShape) {
    for (auto [name, shape] : Play::shapes) {
        // Without free tickets the dialog has a different ticket to show, besides the letter and
        // the love.
        RouteReader reader([](Visit& visit) { SpendAll(visit, {"ticket"}); }, {.shape = shape});
        reader.Picture(std::string("reading-chapters-") + name);
        reader.PressChapter("sorei_3");  // the fullest of the dialogs
        reader.Picture(std::string("reading-price-") + name);
        reader.Press("_moreButton");
        reader.Picture(std::string("reading-more-love-") + name);
        // The dialogs lie on top of each other and are closed from the top down, so that the
        // letter's button can be reached again.
        reader.Press("もどる");
        reader.Press("やめる");
        reader.Press("_letterButton");
        EXPECT_TRUE(reader.Sees("毛布について"));
        // Reading the letter is reported once; the count starts anew with each shape, as each has
        // its own reader.
        EXPECT_EQ(reader.Server().Count("letter/read"), 1);

        // Rewards that no master knows, and a step outside the chapter.
        auto result =
            CompleteTicketResult::Create(Json::Parse(R"({"chapter_order_no": 3, "ticket_order_no": 9,
            "last_ticket_order_no": 5, "completed_mission_type": "avatar", "complete_mission_rewards": ["lost"]})"));
        reader.Open("StoryScene",
                    TicketCompleteParam{.CharaCode = "2", .ChapterVoiceCharaCode = "2", .Result = result});
        // Step 9 of 5 and the unknown reward leave nothing to announce, but the page still has to
        // appear and offer the way on.
        EXPECT_TRUE(reader.Sees("つづきを読む"));
        reader.Picture(std::string("reading-no-news-") + name);
    }
}

}  // namespace
