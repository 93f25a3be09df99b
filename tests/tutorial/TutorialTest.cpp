/*
 * Plays the first-use explanations and the choice of a partner in a Journey, whose test server
 * counts the requests it gets. Begin starts a routine such as ShowFirstUse and keeps its handle in
 * waiting; the test then taps through the pages and reads the outcome from that handle, from the
 * request counts and from UserConfig::TutorialFlags. Counts and flags carry on from step to step
 * within a test, so the order of the steps matters. One test opens a story through a RouteReader
 * instead of the fixture.
 */
#include <gmock/gmock.h>

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Voice.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "localgame/Player.h"
#include "tests/journeys/RouteReader.h"
#include "tutorial/ChooseFirstPartner.h"
#include "tutorial/TutorialPage.h"
#include "ui/OpenScene.h"

namespace rosarium {
namespace {

struct FirstUseTest : testing::Test {
    Journey journey;
    RoutineHandle waiting;

    FirstUseTest() {
        journey.PlayUnseen();
        journey.Idle();
        journey.Wait(1);
    }
    // Replaces the handle in waiting, so later checks speak of the newest routine. The second
    // afterwards gives it time to ask the server and open its first page, or to end when there is
    // nothing to show.
    void Begin(Routine<> routine) {
        waiting = journey.game.AllRoutines().Start(journey.game.SceneRoot(), std::move(routine));
        journey.Wait(1);
    }
    // The pause lets a page turn or a closing finish before the test looks again.
    void Tap(std::string_view what) {
        journey.Tap(what);
        journey.Wait(0.6);
    }
    int Saves() { return journey.Server().Count("tutorial/savefirstuse"); }
    int Questions() { return journey.Server().Count("tutorial/getfirstuse"); }
    bool Says(const std::string& line) {
        return CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice, line);
    }
};

TEST_F(FirstUseTest, EachHasItsTextsAndPicturesAndShowsOnce) {
    // Relies on FirstUse being numbered from 0 without gaps, with MypageTakeover as the last
    // number to visit.
    for (int number = 0; number <= int(FirstUse::MypageTakeover); ++number) {
        auto type = FirstUse(number);
        if (type == FirstUse::AvatarPrince) continue;
        const Tutorial& tutorial = Tutorial::Of(type);
        SCOPED_TRACE(tutorial.key);
        Begin(ShowFirstUse(type));
        // One tap a page: with two emblems the routine must still run before the first and the
        // second tap, and have ended after the second.
        for (size_t page = 0; page < tutorial.emblems.size(); ++page) {
            ASSERT_TRUE(waiting.IsRunning());
            // A text key left on the screen in place of its text would be caught here.
            EXPECT_FALSE(journey.Sees("TUTORIAL_"));
            EXPECT_TRUE(journey.Find("_emblem")->Get<Image>()->GetSprite());
            EXPECT_LE(journey.Find(tutorial.Text(page))->Get<Label>()->Layout().Lines().size(), 3) << page;
            Tap("_next");
        }
        EXPECT_FALSE(waiting.IsRunning());

        // Taken after the first showing, so the difference below counts what the second one asks.
        int questions = Questions();
        Begin(ShowFirstUse(type));
        EXPECT_FALSE(waiting.IsRunning());
        // The comparison on the right counts as 1 or 0: MypageTakeover asks the server once more,
        // the others not at all.
        EXPECT_EQ(Questions() - questions, type == FirstUse::MypageTakeover) << "the device knows all others";
    }
}

TEST_F(FirstUseTest, CountsAsSeenFromItsLastPageOn) {
    Begin(ShowFirstUse(FirstUse::StoryList));
    journey.Picture("tutorial");
    Tap("close");
    // Holds only if all three are false: the routine has ended, nothing is recorded, and no voice
    // talks on after the closing.
    EXPECT_FALSE(waiting.IsRunning() || HasSeenFirstUse(FirstUse::StoryList) || Voice::IsPlaying());

    Begin(ShowFirstUse(FirstUse::StoryList));
    Tap("_next");
    // The count runs from the start of the test, so 1 also proves that closing on the first page
    // saved nothing. The second page is still open at this point.
    EXPECT_EQ(Saves(), 1);
    EXPECT_EQ(UserConfig::TutorialFlags.Get(), "storyListFlg");
    Tap("_next");

    // The device forgets storyListFlg while the server still has it. The next call has to end
    // without a page and merge both: the empty pieces between the commas go, friendFlg stays,
    // storyListFlg is added behind it.
    UserConfig::TutorialFlags.Set(",friendFlg,,");  // another device
    Begin(ShowFirstUse(FirstUse::StoryList));
    EXPECT_FALSE(waiting.IsRunning());
    EXPECT_EQ(UserConfig::TutorialFlags.Get(), "friendFlg,storyListFlg");
    EXPECT_TRUE(journey.input.IsOn());
}

// It opens while she taps from page to page, and would never come back.
TEST_F(FirstUseTest, IsNotClosedByATapThatWasMeantForTheStory) {
    // Started without Begin, whose wait of a second would fall into the time measured here.
    waiting =
        journey.game.AllRoutines().Start(journey.game.SceneRoot(), ShowFirstUse(FirstUse::StoryChoices));
    ASSERT_TRUE(journey.Until([&] { return journey.Find("_emblem"); }));
    // The clock starts with the first emblem. Hasty taps may close the explanation no sooner than
    // one second later; the limit of five seconds ends the loop if they don't close it at all.
    const double opened = journey.game.Time().Now();
    while (waiting.IsRunning() && journey.game.Time().Now() < opened + 5) journey.Tap(Vector2{20, 300});
    const double seconds = journey.game.Time().Now() - opened;
    EXPECT_GE(seconds, 1);
    EXPECT_LE(seconds, 1.4 + Line::Lateness());
}

TEST_F(FirstUseTest, AScreenIsNotInSightBeforeItIsKnownWhetherItHasToBeExplained) {
    // A request can carry several actions, so it is held back as soon as one of them is the
    // question.
    journey.Line().holdsBack = [](const HttpRequest& request) {
        return std::ranges::count(Line::ActionsOf(request), "tutorial/getfirstuse") > 0;
    };
    OpenScene("PresentBoxScene");
    journey.Wait(5);
    EXPECT_FALSE(journey.IsCurtainOpen());
    // With the answer let through, the scene can settle, and the explanation is already there when
    // it does.
    journey.Line().holdsBack = nullptr;
    ASSERT_TRUE(journey.Settle());
    EXPECT_TRUE(journey.Find("_emblem"));
    EXPECT_EQ(Questions(), 1);
}

TEST(FirstUseOnAnotherDevice, IsAskedForOnceAVisit) {
    RouteReader reader([](auto& visit) { RouteReader::PlaceAt(visit, "sorei_2_1"); });
    // Two things could be explained here, and the server knows that she has seen both.
    UserConfig::TutorialFlags.Set("");
    // Taken before the scene opens, so questions from the way there don't count. Two explanations
    // must share one question.
    int questions = reader.Server().Count("tutorial/getfirstuse");
    ASSERT_TRUE(reader.Open("StoryScene"));
    EXPECT_EQ(reader.Server().Count("tutorial/getfirstuse") - questions, 1);
}

TEST_F(FirstUseTest, ShowsThePresentThatTheServerGives) {
    Begin(ShowFirstUse(FirstUse::StoryListHisStory));
    EXPECT_FALSE(journey.Find("_present"));
    // Read before the tap, because the tap on the last page is what makes the server pay. With 500
    // gems here, the labels must say 500 and 600.
    int64_t gems = journey.Server().GetPlayer().wallet.Gems();
    Tap("_next");
    ASSERT_TRUE(journey.Find("_present"));
    EXPECT_EQ(journey.Find("before")->Get<Label>()->Text(), std::to_string(gems));
    EXPECT_EQ(journey.Find("after")->Get<Label>()->Text(), std::to_string(gems + 100));
    EXPECT_EQ(journey.Server().GetPlayer().wallet.Gems(), gems + 100);
    EXPECT_THAT(journey.Find("_itemNameText")->Get<Label>()->Text(), testing::HasSubstr("ジェム"));
    journey.Picture("tutorial-present");
}

TEST_F(FirstUseTest, ThePartnerIsChosenAgainWhileThereIsNone) {
    std::string saved;
    // A routine itself, since ChooseFirstPartner takes its saving step as one. It writes to saved,
    // which outlives both rounds.
    auto save = [&](std::string charaCd) -> Routine<> { co_return void(saved = charaCd); };
    for (int choice : {3, 1}) {
        Begin(ChooseFirstPartner(true, save));
        Tap("_next");
        Tap("_next");
        ASSERT_TRUE(journey.Find("_charaButtons")) << "nobody is chosen yet";
        // Another character is tapped first, so the saved code proves that the later tap counts.
        // Codes start at 1 and children at 0: choice 3 taps child 3, then child 2, and must save
        // "3".
        journey.Tap(*journey.Find("_charaButtons")->Children()[3]);
        journey.Tap(*journey.Find("_charaButtons")->Children()[choice - 1]);
        journey.Wait(0.5);
        journey.Picture(fmt::format("tutorial-choice-{}", choice));
        // Journey's own Tap, without the fixture's pause, so that the wait for the voice begins at
        // once: for choice 3 it is VOICE_STORY/3008.
        journey.Tap("_next");
        journey.Until([&] { return Says(fmt::format("VOICE_STORY/{}008", choice)); }, 2);
        journey.Wait(0.6);
        journey.Picture(fmt::format("tutorial-chosen-{}", choice));
        EXPECT_EQ(saved, std::to_string(choice));
        // Checked in both rounds against the count of the whole test, so the second round must add
        // nothing to the first.
        EXPECT_EQ(Saves(), 1) << "a forced one records nothing";
        Tap("_next");
    }
}

TEST_F(FirstUseTest, TheTakeOverLinkLeavesWithoutClosing) {
    bool wentOn = false;
    // The closure holds the reference to wentOn, so it needs a name and must stay alive while the
    // routine is suspended.
    auto popUps = [&]() -> Routine<> {
        co_await ShowFirstUse(FirstUse::MypageTakeover);
        wentOn = true;
    };
    waiting = journey.game.AllRoutines().Start(*journey.game.SceneRoot().Children()[0], popUps());
    journey.Wait(1);
    journey.Picture("tutorial-takeover");
    Tap(Localize("TUTORIAL_TAKEOVER_LINK"));
    journey.Wait(1);
    EXPECT_EQ(AppSceneManager::Instance().GetLastSceneHistory()->sceneName, "TakeOverSettingScene");
    // ShowFirstUse must not return to its caller when the link is taken, or whatever waits behind
    // it would open on the way out.
    EXPECT_FALSE(wentOn);
}

}  // namespace
}  // namespace rosarium
