/*
 * Collects the log lines that name a source folder while a scene, a dialog and a notice open, and
 * checks that all three are among them.
 */
#include <gtest/gtest.h>

#include "core/IUIManager.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

// Whoever sees a screen finds its files by the log.
TEST(TheLog, SaysWhereAllThatOpensLies) {
    std::vector<std::string> places;
    LogListener log([&](LogLevel, std::string_view, std::string_view text) {
        if (text.find(" (src/") != text.npos) places.emplace_back(text);
    });
    // Comes after the listener, since the line for the scene is written while the journey gets
    // there.
    Journey journey = Journey::At("GachaScene");
    journey.Tap("1回引く");
    journey.Wait(1);
    UIManager::Instance().showUncachedNetworkErrorNotice();
    journey.Wait(1);
    EXPECT_THAT(places, testing::IsSupersetOf({"GachaScene (src/economy/gacha/screens)",
                                               "GachaExecModalController (src/economy/gacha/views)",
                                               "ForceNoticeModalController (src/ui/shell)"}));
}

}  // namespace
