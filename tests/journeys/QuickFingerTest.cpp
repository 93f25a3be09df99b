/*
 * Drives the game with a finger that hardly waits: back taps along a chain of scenes, and a drag
 * in a dialog that has just appeared. Both tests act through Journey and judge by the scene that
 * is reached or by the list's offset.
 */
#include <gtest/gtest.h>

#include "localgame/Visit.h"
#include "tests/journeys/Journey.h"
#include "ui/views/Picker.h"

using namespace rosarium;

namespace {

// Taps of a player who knows what comes: she doesn't look at it first.
void TapUnseen(Journey& journey, std::string_view name) { journey.Tap(journey.WhereIs(*journey.Find(name))); }

TEST(QuickFinger, GoesBackAndBack) {
    auto journey = Journey::At("ShopScene");
    journey.Open("ItemShopScene");
    journey.Open("GemShopScene");
    for (auto scene : {"ItemShopScene", "ShopScene"}) {
        TapUnseen(journey, "_backButton");
        ASSERT_TRUE(journey.ReachScene(scene, 3));
        journey.Settle();
    }
}

TEST(QuickFinger, ScrollsADialogThatHasOnlyJustOpened) {
    auto journey = Journey::At("MyProfileScene", {}, {.prepare = [](localgame::Server& server) {
                                   server.Change([](auto& visit) { visit.player.birthday.clear(); });
                               }});
    journey.Tap("_birthdayButton");
    journey.Wait(1);
    engine::Vector2 place = journey.WhereIs(*journey.Find("_dayButton"));
    journey.Tap(place);
    ASSERT_TRUE(journey.Until([&] { return journey.Find("_select"); }, 0.1));
    auto& days = *journey.Find("_select")->GetAbove<Picker>()->GetNode().GetBelow<engine::ScrollView>();
    const float before = days.Offset().y;
    // The drag starts where the day button was tapped, without a look at where the list is now. Of
    // the 200 it travels, the list has to follow for more than 100.
    journey.Drag(place, place + engine::Vector2{0, 200});
    EXPECT_GT(days.Offset().y, before + 100);
}

}  // namespace
