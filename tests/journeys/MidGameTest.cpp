/*
 * Checks two ways to start past the title: in a named scene as the regular player, and again from
 * the folder of an earlier journey.
 */
#include <gtest/gtest.h>

#include "core/store/UserConfig.h"
#include "localgame/Visit.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

TEST(MidGame, BeginsAtASceneAsTheRegularPlayer) {
    auto journey = Journey::At("NameEntryScene", {}, {.shape = Play::tablet});
    EXPECT_EQ(journey.Scene(), "NameEntryScene");
    EXPECT_TRUE(journey.input.IsOn());
    EXPECT_EQ(UserConfig::PlayerName.Get(), "ひより");
    EXPECT_EQ(journey.Server().Count("user/gamestart"), 0) << "only what the scene asked is counted";
    EXPECT_EQ(journey.Screen().width, 1024);
}

TEST(MidGame, GoesOnFromTheSameFolder) {
    engine::TemporaryFolder folder;
    auto rename = [](localgame::Server& server) {
        server.Change([](localgame::Visit& visit) { visit.player.nickname = "あおい"; });
    };
    {
        // The block ends this journey, and with it its server and client, before the second one
        // opens the same folder.
        Journey first(JourneySetup{.folder = folder.Path(), .prepare = rename});
        UserConfig::StoryTextSpeed.Set(5);
    }
    // Runs before the client starts, so it tests the server's own memory; the text speed below
    // tests the device's.
    auto recognise = [](localgame::Server& server) { EXPECT_EQ(server.GetPlayer().nickname, "あおい"); };
    Journey second(JourneySetup{.folder = folder.Path(), .prepare = recognise});
    EXPECT_EQ(UserConfig::PlayerName.Get(), "あおい");
    EXPECT_EQ(UserConfig::StoryTextSpeed.Get(), 5);
}

}  // namespace
