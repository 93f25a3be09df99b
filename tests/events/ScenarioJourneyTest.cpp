/*
 * Plays the scenario event from end to end through its screens, by button names and visible texts,
 * against a local server whose state the tests read and change. SoireeGuest clears her part of the
 * event for a fresh start and adds the steps for reading, closing dialogs and going through a
 * route again. One test follows the invitation, a love mission, an ending and its epilogue, then
 * two more endings; the other, run for two screen shapes, comes from the home banner and stays
 * until the event is over. Each press needs the screen that the step before it left, so steps
 * can't be reordered alone.
 */
#include <gtest/gtest.h>

#include "foundations/LanguageManager.h"
#include "localgame/Events.h"
#include "tests/journeys/RouteReader.h"
#include "ui/ForemostCanvasController.h"
#include "ui/views/BannerRow.h"
#include "ui/views/Tabs.h"

namespace {

struct SoireeGuest : RouteReader {
    explicit SoireeGuest(engine::Vector2 shape = phone)
        : RouteReader(
              [](localgame::Visit& visit) {
                  // What is assigned to hers has to reach the visit itself, so the event handed
                  // out here stands for the stored state and is no detached copy of it.
                  localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0).hers = {};
              },
              {.shape = shape}) {}

    void Step(std::string_view button) {
        Press(button);
        Wait(1);
        Settle();
    }
    void CloseDialogs() {
        // Closing one dialog may let another open, hence the second between the rounds. Five
        // rounds are the limit, so a dialog that keeps coming back can't hang the test.
        for (int i = 0; i < 5 && rosarium::ForemostCanvasController::Instance().IsActiveChildren(); ++i) {
            rosarium::ForemostCanvasController::Instance().DestroyAllChild();
            Wait(1);
        }
    }
    // Through guides and news by their own buttons. How many pages that were.
    int ReadDialogs() {
        int pages = 0;
        // The comma runs the wait before each check, so a page still on its way in after the last
        // tap is counted too. A page with neither button gets a tap close to the edge, at x = 4,
        // and twenty pages end the loop in any case.
        for (; Wait(1.5), HasDialog() && pages < 20; ++pages)
            Find("_nextButton") ? Tap("_nextButton")
            : Find("閉じる")    ? Tap("閉じる")
                                : Tap(engine::Vector2{4, 700});
        return pages;
    }
    bool HasDialog() { return rosarium::ForemostCanvasController::Instance().IsActiveChildren(); }
    void OpenFromMenu(std::string_view entry) {
        Step("menuButton");
        Step(entry);
    }
    void ReadUntil(std::string_view button, std::string_view sign) {
        ReadOn(button);
        // A reading may stop at a choice before the sign appears. The first answer is then taken,
        // once: a second choice before the sign would use up the second wait.
        Until([&] { return Find(sign) || Shown<rosarium::DefaultSelectItemController>(); }, 120);
        if (!Find(sign)) Answer(0);
        Until([&] { return Find(sign); }, 120);
        Settle();
    }
    // From the my page after an ending, through the whole route again.
    void ReachEnding(std::string_view card) {
        for (auto button : {"次の物語へ", "彼と過ごす", "_yes", "物語を読む"}) Step(button);
        CloseDialogs();
        ReadUntil("_prompt", "つづきを読む");
        ReadUntil("つづきを読む", "_clickTarget");
        for (auto button : {"_clickTarget", "_challengeButton", "_next", "物語の一覧へ"}) Step(button);
        ReadUntil("_prompt", "物語の一覧へ");
        // The braced list holds const char pointers, so card goes in through data() and must end
        // in a null, as the literals "_b" and "_c" do.
        for (auto button : {"物語の一覧へ", "_prompt", card.data(), "この結末へ"}) Step(button);
        ReadUntil("_yes", "_shareButton");
        LeaveCompletion("イベントトップへ");
        Wait(3);
        CloseDialogs();
    }
};

TEST(ScenarioJourney, FromTheInvitationThroughTheLoveMissionToAnEpilogue) {
    SoireeGuest her;
    // Taken before anything is read, since the check near the end looks at the difference and not
    // at the player's whole count.
    const int64_t readBefore = her.Server().GetPlayer().counts["read"];
    her.Open("EventScenarioEventMypageScene");
    her.Wait(1);
    her.CloseDialogs();
    her.Picture("scenario-1-top");
    her.Step("_entryButton");
    her.Picture("scenario-2-partner");
    her.Step("彼と過ごす");
    her.Step("_yes");
    EXPECT_TRUE(her.Sees("参加ボーナス"));
    her.CloseDialogs();
    her.Picture("scenario-3-mypage");
    her.Step("物語を読む");
    her.Picture("scenario-4-list");
    her.ReadUntil("_prompt", "つづきを読む");
    her.ReadUntil("つづきを読む", "_clickTarget");
    her.Step("_clickTarget");
    her.CloseDialogs();
    her.Picture("scenario-5-mission");
    // She can't take the mission yet: the button is pressed only after she has used one item and
    // the server has applied another.
    EXPECT_FALSE(her.Find("_challengeButton"));

    her.Step(rosarium::Localize("PARAM_MISSION_ITEM"));
    her.Step("_button");
    her.Step("_yes");
    her.Step("ミッションへ");
    EXPECT_TRUE(her.Sees("100 pt"));
    EXPECT_FALSE(her.Find("_clickTarget"));
    // Changed on the server without a request from the screens, so the mission scene is opened
    // again before the challenge is pressed.
    her.Server().Change([](localgame::Visit& visit) { visit.Apply("nml_008_002", 1); });
    her.Step("_backButton");
    EXPECT_TRUE(her.Find("_prompt")) << "the chapters, and not the last reading's news";
    her.Open("EventScenarioEventMissionScene");
    her.Step("_challengeButton");
    her.Step("_next");
    her.Step("物語の一覧へ");
    her.ReadUntil("_prompt", "物語の一覧へ");
    her.Step("物語の一覧へ");
    her.Step("_prompt");
    her.Picture("scenario-6-fork");
    her.Step("_a");
    her.Step("この結末へ");
    her.ReadUntil("_yes", "次へ");
    her.Picture("scenario-7-complete");
    her.LeaveCompletion("エピローグへ");
    her.Picture("scenario-8-epilogue");
    her.ReadUntil("_digest", "_purchase");
    her.Step("_purchase");
    her.Step("_yes");
    her.Step("_stay");
    EXPECT_TRUE(her.Find("_purchased"));
    her.Step("_purchased");
    her.Picture("scenario-9-collection");
    // The title and the button are different branches of one row, so the search climbs from the
    // title to the nearest ancestor that holds a "_readButton". If the title is missing or no
    // ancestor has the button, row ends as null and the assertion stops the test before it is
    // used.
    engine::Node* row = her.Find("朝の灯籠ひろい");
    while (row && !row->Find("_readButton")) row = row->Parent();
    ASSERT_TRUE(row);
    her.Tap(*row->Find("_readButton"));
    her.AwaitStory();
    her.Skip();
    her.AwaitCompletion();

    her.Open("EventScenarioEventLoveItemScene");
    her.Shown<rosarium::Tabs>()->SwitchTab(1);
    her.Wait(1);
    for (auto button : {"_button", "_yes", "_stay"}) her.Step(button);
    // One purchase was the epilogue, the other is the love item bought just now from the second
    // tab.
    EXPECT_EQ(her.Server().Count("shop/buyitem"), 2);
    her.Step("_backButton");
    EXPECT_FALSE(her.HasDialog());
    EXPECT_EQ(her.Server().GetPlayer().counts["read"] - readBefore, 4) << "for the panels, as any reading";
    // ReachEnding neither buys nor uses love items, so what both further rounds need is applied
    // beforehand.
    her.Server().Change([](localgame::Visit& visit) { visit.Apply("nml_008_002", 2); });
    her.Open("EventScenarioEventMypageScene");
    her.CloseDialogs();
    her.ReachEnding("_b");
    // The second ending has to open the lock, or the card "_c" could not be chosen in the next
    // round.
    EXPECT_FALSE(her.Find("_lock"));
    her.ReachEnding("_c");
    // One for each of the endings behind "_a", "_b" and "_c".
    EXPECT_EQ(std::ranges::count(her.VisibleTexts(), "クリア"), 3);
}

class ScenarioVisit : public testing::TestWithParam<engine::Vector2> {};

TEST_P(ScenarioVisit, BeginsAtTheHomeBannerReplaysNothingAndEndsWithTheEvent) {
    SoireeGuest her(GetParam());
    // The height goes into the name, so the pictures of the two shapes don't overwrite each other.
    auto picture = [&](const char* name) { her.Picture(fmt::format("scenario-{}-{}", name, GetParam().y)); };
    her.Open("MyPageScene");
    her.CloseDialogs();
    her.Shown<rosarium::BannerRow>()->SetCurrentIndex(0);  // after long greetings another may be in front
    her.Step("_banners");
    ASSERT_EQ(her.Scene(), "EventScenarioEventTopScene");
    int guidePages = her.ReadDialogs();
    picture("top");
    her.Step("_entryButton");
    guidePages += her.ReadDialogs();
    picture("partner");
    for (auto button : {"彼と過ごす", "_yes"}) her.Step(button);
    // The pages are summed over three places, so the test asks for at least three guides in all
    // and not for a certain number on one screen.
    EXPECT_GT(guidePages + her.ReadDialogs(), 2);
    picture("mypage");

    // Dialogs of the visited screen itself are read first and don't count. What is judged is the
    // my page after the way back, with two seconds for an unwanted dialog to open.
    auto comesBackQuietly = [&] {
        her.ReadDialogs();
        picture(her.Scene().c_str());
        her.Step("_backButton");
        her.Wait(2);
        return her.Scene() == "EventScenarioEventMypageScene" && !her.HasDialog();
    };
    her.Step("物語を読む");
    EXPECT_TRUE(comesBackQuietly());
    for (auto entry : {"_route", "_epilog"}) {
        her.OpenFromMenu(entry);
        EXPECT_TRUE(comesBackQuietly()) << entry;
    }

    her.OpenFromMenu("_route");
    her.Drag(engine::Vector2{650, 1000}, engine::Vector2{100, 1000});
    her.Wait(1.5);
    for (auto button : {"彼と過ごす", "_yes"}) her.Step(button);
    her.ReadDialogs();
    her.Server().Change([](localgame::Visit& visit) {
        EXPECT_EQ(localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0).hers.route,
                  "lantern_yorin");
    });

    // The event ends while its page is still open, so the next tap has to bring the notice instead
    // of the story list.
    her.Server().PassTime(std::chrono::days(30));
    her.Tap("物語を読む");
    ASSERT_TRUE(her.Until([&] { return her.Sees("イベント終了"); }));
    her.Wait(1);
    her.Tap("タイトルへ");
    EXPECT_TRUE(her.ReachScene("TitleScene"));
}

INSTANTIATE_TEST_SUITE_P(Shapes, ScenarioVisit, testing::Values(Play::tallPhone, Play::tablet));

}  // namespace
