/*
 * Builds a small scene from a layout string and checks that its label carries the player's friend
 * search code while no footer exists.
 */
#include <gtest/gtest.h>

#include "core/IUIManager.h"
#include "localgame/Player.h"
#include "tests/journeys/Journey.h"

namespace {

TEST(TakeOverInnerScene, ShowsHerCodeWithoutAFooter) {
    auto journey = Journey::At("ConfigHelpScene");
    journey.Show("Label { id: _code  + TakeOverInnerScene { friendSearchCodeText: _code } }");
    journey.Wait(0.5);
    EXPECT_TRUE(journey.Find(journey.Server().GetPlayer().friend_search_code));
    EXPECT_FALSE(rosarium::UIManager::Instance().Footer());
}

}  // namespace
