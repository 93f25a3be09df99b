/*
 * Loads two masters in a running game and checks that a spoken line from each is heard.
 */
#include <gtest/gtest.h>

#include "assets/sound/Speak.h"
#include "records/CardMst.h"
#include "records/SpecialvoiceMst.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

TEST(LinesOfTheMasters, AreHeardWithoutTheirPackageInThePlan) {
    Journey journey{JourneySetup{}};
    Node& owner = journey.game.LastingRoot();
    auto load = []() -> Routine<> { co_await Masters::Load<CardMst, SpecialvoiceMst>(); };
    // The load runs as a routine of the game, so the journey has to go on until it ends before
    // rows can be read.
    RoutineHandle loading = journey.game.AllRoutines().Start(owner, load());
    journey.Until([&] { return !loading.IsRunning(); });

    for (const Voice& line : {Masters::Row<CardMst>("raigo_3").messages.at(0).Line(),
                              Masters::Row<SpecialvoiceMst>("voice_eito_1").Line()}) {
        journey.game.AllRoutines().Start(owner, Speak(line));
        EXPECT_TRUE(journey.Until(Voice::IsPlaying)) << line.SoundName();
    }
}

}  // namespace
