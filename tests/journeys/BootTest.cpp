/*
 * Plays a newcomer's first start from the title through the terms, the download and the name entry
 * to the scene after it, taking pictures on the way. The steps hang together: a tap needs the page
 * that the one before has brought, so waits for a text or a scene stand between them. At the end
 * the name is read back from UserConfig.
 */
#include <gtest/gtest.h>

#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/input/Button.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

// Agrees to the terms as soon as their page is there.
void PassTerms(Journey& journey) {
    // A failed ASSERT leaves only this function; the test that called it goes on with its next
    // line.
    ASSERT_TRUE(journey.Until([&] { return journey.Sees("同意する"); }));
    // The text can be there before the button can be pressed, so this waits for the button itself;
    // a missing node counts as not yet.
    journey.Until([&] {
        engine::Node* agree = journey.Find("_agreeButton");
        return agree && agree->Get<engine::Button>()->IsInteractable();
    });
}

TEST(Entry, ANewPlayerComesFromTheSplashToThePrologue) {
    Journey journey;
    journey.ReachScene("TitleScene");
    journey.Wait(1.5);
    journey.Picture("title-notice-1");
    journey.Tap({375, 600});
    journey.Wait(0.5);
    journey.Picture("title-notice-2");
    PassTerms(journey);
    journey.Picture("title-terms");
    journey.Tap("_agreeButton");
    journey.Until([&] { return journey.Sees("タップして物語をはじめる"); });
    journey.Wait(1);
    journey.Picture("title");
    journey.Tap({375, 700});

    journey.ReachScene("DownLoadingScene");
    journey.Until([&] { return journey.Sees("MBのデータ"); });
    journey.Wait(0.5);
    journey.Picture("download-size");
    journey.Tap("はじめる");
    journey.Until([&] { return journey.Sees("スキップ"); });
    journey.Wait(4);
    journey.Picture("download-movie");
    journey.Tap("スキップ");
    journey.Wait(0.5);
    journey.Tap("はい");
    journey.Wait(1);
    journey.Picture("download");
    journey.Until([&] { return journey.Sees("つぎへ"); });
    journey.Drag({600, 700}, {200, 700});
    journey.Wait(1);
    journey.Picture("download-page");
    journey.Tap("つぎへ");

    journey.ReachScene("NameEntryScene");
    journey.Wait(1);
    journey.Picture("name");
    journey.Tap("_nameText");
    journey.input.Type("😀");
    journey.Frame();
    journey.Tap("決める");
    EXPECT_TRUE(journey.Sees("絵文字"));
    journey.Picture("name-refused");
    journey.Tap("_nameText");
    // One press has to take away the whole emoji, though it is four bytes long in UTF-8. A remnant
    // would stand between 「 and the new name, and the text awaited below would not come.
    journey.input.Press(engine::Key::Backspace);
    journey.input.Type("リリアーナ");
    journey.Frame();
    journey.Wait(1);
    journey.Tap("決める");
    journey.Until([&] { return journey.Sees("「リリアーナ」さん"); });
    journey.Wait(0.5);
    journey.Picture("name-confirm");
    journey.Tap("はい");
    journey.Wait(1);
    journey.Picture("name-done");
    journey.Tap({375, 500});
    journey.Until([&] { return journey.Scene() == "PrologueStoryScene" || journey.Scene() == "ComingScene"; });
    EXPECT_EQ(UserConfig::PlayerName.Get(), "リリアーナ");
}

}  // namespace
