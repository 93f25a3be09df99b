/*
 * Follows toasts from the call to ShowModeless until they are gone: how they queue, what holds
 * them back, and which callbacks they run. Each test first brings a journey to rest on an idle
 * screen. Waits are measured from ModelessParam::SHOW_TIME_SEC with some seconds added for coming
 * and going, so they follow a change of that constant.
 */
#include "core/IUIManager.h"
#include "tests/journeys/Journey.h"
#include "ui/services/ExpireDateThumbnail.h"
#include "ui/shell/ModelessController.h"

using namespace rosarium;

namespace {

TEST(Toast, OneFollowsTheOtherWhateverTheServerSays) {
    Journey journey;
    journey.PlayUnseen();
    journey.Idle();
    journey.Wait(1);
    SpriteRef key = journey.layouts.FindSprite("ZOR_common_icon_key");
    // One request for the item list fails and the next gets the data. The first toast has to
    // appear all the same, and the second one shows the expiry date.
    journey.Server().Disturb("item/mst", {.httpStatus = 500, .times = 1});
    journey.Server().SetData("item/mst", R"([{"item_cd": "key", "use_end": 1939000000}])");
    int opened = 0;
    for (const char* title : {"銀の鍵", "金の鍵"}) {
        UIManager::Instance().ShowModeless({.Title = title,
                                            .Message = "プレゼントに届きました",
                                            .Thumbnail = key,
                                            .ItemCode = "key",
                                            .OnClick = [&] { ++opened; }});
    }
    journey.Wait(0.5);
    EXPECT_TRUE(journey.Sees("銀の鍵"));
    EXPECT_FALSE(journey.Sees("金の鍵"));
    journey.TakeErrors();
    journey.Wait(ModelessParam::SHOW_TIME_SEC + 1);
    EXPECT_TRUE(journey.Sees("金の鍵"));
    EXPECT_TRUE(journey.game.LastingRoot().GetBelow<ExpireDateThumbnail>());
    journey.Wait(ModelessParam::SHOW_TIME_SEC + 1);
    // Both titles end in these characters, so one check covers the two toasts.
    EXPECT_FALSE(journey.Sees("の鍵"));
    EXPECT_EQ(opened, 0);
}

TEST(Toast, WaitsForTheCurtain) {
    Journey journey;
    journey.PlayUnseen();
    journey.Idle();
    journey.Wait(1);
    UIManager::Instance().FadeOut();
    UIManager::Instance().ShowModeless({.Title = "銀の鍵"});
    // Longer than a toast stays, so one whose time ran behind the curtain would be gone when the
    // curtain lifts.
    journey.Wait(ModelessParam::SHOW_TIME_SEC + 2);
    UIManager::Instance().FadeIn();
    journey.Wait(1);
    EXPECT_TRUE(journey.Sees("銀の鍵"));
}

TEST(Toast, OneWithoutItsPictureHoldsNobodyUp) {
    Journey journey;
    journey.PlayUnseen();
    journey.Idle();
    journey.Wait(1);
    UIManager::Instance().ShowModeless({.Title = "銀の鍵", .LoadThumbnail = []() -> Routine<SpriteRef> {
                                            // The failure comes a frame later, while the toast is
                                            // waiting for its picture. The next toast must be on
                                            // screen within half a second.
                                            co_await NextFrame();
                                            throw std::runtime_error("no such picture");
                                        }});
    UIManager::Instance().ShowModeless({.Title = "金の鍵"});
    journey.Wait(0.5);
    EXPECT_EQ(journey.TakeErrors().size(), 1);
    EXPECT_TRUE(journey.Sees("金の鍵"));
}

TEST(Toast, TellsWhatBecomesOfIt) {
    Journey journey;
    journey.PlayUnseen();
    journey.Idle();
    journey.Wait(1);
    std::string told;
    auto tell = [&](const char* word) { return [&told, word] { told += word; }; };
    ModelessParam toast{.Title = "銀の鍵",
                        .OnClickClose = tell("closed "),
                        .OnShowStart = tell("comes "),
                        .OnShowEnd = tell("is here "),
                        .OnHideStart = tell("goes "),
                        .OnHideEnd = tell("is gone ")};
    UIManager::Instance().ShowModeless(toast);
    journey.Wait(ModelessParam::SHOW_TIME_SEC + 1);
    // Exchange also empties the string for the second round; the callbacks refer to this same
    // string, so the toast can be shown again as it is.
    EXPECT_EQ(std::exchange(told, ""), "comes is here goes is gone ");
    UIManager::Instance().ShowModeless(toast);
    journey.Wait(0.2);
    journey.Tap(*journey.game.LastingRoot().GetBelow<Modeless>()->GetNode().Find("cross"));
    journey.Wait(ModelessParam::SHOW_TIME_SEC + 1);
    // The cross is tapped 0.2 seconds after the call, before the toast has fully arrived. So the
    // words for having arrived and for starting to go are both missing, while the last one still
    // comes.
    EXPECT_EQ(told, "comes closed is gone ");
}

TEST(Toast, LeadsThereButNotAwayFromAPage) {
    Journey journey;
    journey.PlayUnseen();
    journey.Idle();
    journey.Wait(1);
    int opened = 0;
    UIManager::Instance().ShowModeless({.Title = "銀の鍵", .OnClick = [&] { ++opened; }});
    // While this page is open a tap on the toast neither runs its callback nor sends it away. Once
    // the page is destroyed, the same tap does both.
    Node& page = journey.Show("QVWebViewObject { size: 100 100 }");
    journey.Wait(0.5);
    journey.Picture("toast");
    journey.Tap("銀の鍵");
    EXPECT_EQ(opened, 0);
    EXPECT_TRUE(journey.Sees("銀の鍵"));
    page.Destroy();
    journey.Wait(1);
    journey.Tap("銀の鍵");
    EXPECT_EQ(opened, 1);
    journey.Wait(1);
    EXPECT_FALSE(journey.Sees("銀の鍵"));
}

}  // namespace
