/*
 * Tries small views one at a time in a plain journey: banner row, character filter, click target,
 * pulses and formatted figures. A test shows a view from a short description, drives it by taps,
 * drags, waiting or direct calls, and compares what it tells its subscribers or what can be read
 * on the screen. Most of the care goes into timing, such as taps during a movement or before a
 * sound is over.
 */
#include <set>

#include "core/AppSceneManager.h"
#include "tests/journeys/Journey.h"
#include "ui/views/BannerRow.h"
#include "ui/views/CharaFilter.h"
#include "ui/views/ClickTarget.h"
#include "ui/views/FeverRemainingTimeView.h"
#include "ui/views/MyPageStatusControl.h"

using namespace rosarium;

namespace {

class SmallViews : public testing::Test {
  protected:
    // Marks the first banner alone as important and revival, so the two labels tell whether it is
    // in front. The count must be at least 1. The width of 408 is what the drags below are
    // measured in.
    BannerRow& ShowBanners(size_t count) {
        std::vector<BannerInfo> banners(count, {.scene = ActionRunner::Parameter("combinedsale")});
        banners[0].isImportant = banners[0].isRevival = true;
        auto& row = *journey.Show("BannerRow { size: 408 122  at: 0 300 }").Get<BannerRow>();
        row.Init(banners, PackageTextureBanner);
        journey.Frame();
        return row;
    }

    Journey journey{JourneySetup{}};
};

TEST_F(SmallViews, BannersTurnByThemselvesAndAppealOnlyInFront) {
    BannerRow& row = ShowBanners(3);
    // Each wait brings one turn, and the fourth round proves that the row goes from index 2 back
    // to 0.
    for (int front : {0, 1, 2, 0}) {
        EXPECT_EQ(row.CurrentIndex(), front);
        EXPECT_EQ(journey.Sees("注目"), front == 0);
        EXPECT_EQ(journey.Sees("復刻"), front == 0);
        journey.Wait(11);
    }
}

TEST_F(SmallViews, BannersSnapAndTakeNoTapsMeanwhile) {
    BannerRow& row = ShowBanners(4);
    // This drag of 0.35 widths, about 143, falls back to banner 0. The later one of 0.45, about
    // 184, goes on to banner 1.
    journey.Drag(row.GetNode(), {-0.35f * 408, 0});
    EXPECT_FALSE(journey.Sees("注目"));
    EXPECT_TRUE(journey.Sees("復刻"));
    journey.Wait(1);
    EXPECT_EQ(row.CurrentIndex(), 0);

    auto isInShop = [] {
        auto* last = AppSceneManager::Instance().GetLastSceneHistory();
        return last && last->sceneName == "CombinedsaleScene";
    };
    journey.Drag(row.GetNode(), {-0.45f * 408, 0});
    // The row is still snapping at this moment, so the tap must open nothing, even after two
    // seconds.
    journey.Tap(row.GetNode());
    journey.Wait(2);
    ASSERT_FALSE(isInShop());
    EXPECT_EQ(row.CurrentIndex(), 1);
    row.SetScroll();
    journey.Frame();
    journey.Tap(row.GetNode());
    EXPECT_TRUE(journey.Until(isInShop, 3)) << "a banner that turns by itself can be tapped";
}

TEST_F(SmallViews, ABannerThatIsCaughtGoesOnFromWhereItIs) {
    BannerRow& row = ShowBanners(4);
    float moved = 0;
    row.onMove.Subscribe(row, [&](float way) { moved += way; });
    row.SetScroll();
    journey.Wait(0.1);
    float caught = moved;
    // These bounds prove that the row was caught on its way: it has started, but has not covered
    // its 408.
    EXPECT_LT(caught, -1);
    EXPECT_GT(caught, -400);
    engine::Touch touch;
    // The same unmoved touch begins and continues the drag, so a change in the sum could only come
    // from a jump at the catch.
    row.OnDragBegin(touch);
    row.OnDrag(touch);
    EXPECT_FLOAT_EQ(moved, caught);
    row.OnDragEnd(touch);
}

TEST_F(SmallViews, CharaFilterTellsOnlyOfAnotherChoice) {
    auto& filter = *journey.Show("CharaFilter { at: 0 300 }").Get<CharaFilter>();
    std::vector<std::string> told;
    filter.onChoose.Subscribe(filter, [&](const std::string& code) { told.push_back(code); });
    filter.Offer({"1", "3"}, "3");
    EXPECT_FALSE(filter.Keeps("1"));
    auto answer = [&](std::initializer_list<const char*> taps) {
        journey.Wait(1.1);
        journey.Tap(filter.GetNode());
        journey.Wait(0.5);
        for (const char* tap : taps) journey.Tap(tap);
        journey.Wait(0.5);
    };
    // Confirming the 3 that is chosen already and closing the choice both have to stay silent.
    answer({"_select"});
    answer({"close"});
    EXPECT_THAT(told, testing::IsEmpty());
    answer({"すべて", "_select"});
    // The entry for all is told as 0, and from then on the filter keeps 1 as well.
    EXPECT_THAT(told, testing::ElementsAre("0"));
    EXPECT_TRUE(filter.Keeps("1"));
    EXPECT_TRUE(filter.GetNode().GetBelow<Picture>()->GetSprite());
}

TEST_F(SmallViews, ClickTargetWaitsForItsSound) {
    struct Case {
        const char* fields;
        int atOnce, later;
    };
    // Two quick taps fire twice after the sound, once if the target works once, or twice at once
    // without sounds.
    for (auto [fields, atOnce, later] : {Case{"", 0, 2}, {"once: true", 0, 1}, {"sounds: false", 2, 2}}) {
        SCOPED_TRACE(fields);
        Node& node = journey.Show(fmt::format("TapArea {{ stretch: 0  + ClickTarget {{ {} }} }}", fields));
        ClickTarget& target = *node.Get<ClickTarget>();
        int fired = 0;
        target.onClick.Subscribe(target, [&] { ++fired; });
        journey.Tap(node);
        journey.Tap(node);
        EXPECT_EQ(fired, atOnce);
        journey.Wait(0.5);
        EXPECT_EQ(fired, later);
        // Reset makes a used target ready again: the one that fires once goes from 1 to 2, the
        // others from 2 to 3.
        target.Reset();
        journey.Tap(node);
        journey.Wait(0.5);
        EXPECT_EQ(fired, later + 1);
        // The area stretches over the screen, so it has to go before the next case shows its own.
        node.Destroy();
    }
}

TEST_F(SmallViews, PulsesSwingFromWhatTheyBeginWith) {
    Node& node = journey.Show("Image { alpha: 0.5  scale: 2  + AlphaUpDown { }  + ScaleUpDown { } }");
    // The sets are ordered, so their first and last entries are the lowest and highest values seen
    // in 60 frames. Alpha starts at its top and falls to 0.15, scale starts at its bottom and
    // grows to 3.
    std::set<float> alphas, scales;
    for (int frame = 0; frame < 60; ++frame) {
        journey.Frame();
        alphas.insert(node.Get<Image>()->Alpha());
        scales.insert(node.Scale().x);
    }
    EXPECT_NEAR(*alphas.begin(), 0.15, 0.01);
    EXPECT_NEAR(*alphas.rbegin(), 0.5, 0.01);
    EXPECT_NEAR(*scales.begin(), 2, 0.01);
    EXPECT_NEAR(*scales.rbegin(), 3, 0.01);
}

TEST_F(SmallViews, FiguresAreWrittenForPeople) {
    journey.Show("MyPageStatusControl { }").Get<MyPageStatusControl>()->SetMoney(1234567);
    EXPECT_TRUE(journey.Sees("1,234,567"));
    auto& fever = *journey.Show("FeverRemainingTimeView { }").Get<FeverRemainingTimeView>();
    // Both effects have to read as 2, which is rounding a half to the even number; rounding halves
    // up would turn 2.5 into 3.
    for (float effect : {1.5f, 2.5f}) {
        fever.SetText(true, effect, 1, 5);
        EXPECT_TRUE(journey.Sees("マイフィーバー 2倍　あと1時間5分"));
    }
}

}  // namespace
