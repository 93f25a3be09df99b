/*
 * Taps a running game and counts the particles below LastingRoot, which have to vanish by
 * themselves and stay away once the effect is switched off.
 */
#include "engine/animation/Particles.h"
#include "tests/Furnished.h"
#include "ui/services/TapEffectManager.h"

using namespace rosarium;

namespace {

TEST(TapEffect, FliesUpAndGoes) {
    Furnished play;
    TapEffectManager::Initialize();
    play.Show(
        "Node { stretch: 0  Fill { stretch: 0 0 375 0  color: background }  Fill { stretch: 375 0 0 0  "
        "color: accent } }");
    auto particles = [&] { return play.game.LastingRoot().GetAllBelow<Particles>().size(); };

    play.Tap({200, 900});
    play.Tap({520, 500});
    play.Wait(0.2);
    play.Picture("tap_effect");
    // Two taps make six, so three for each; 1.2 seconds later none is left.
    EXPECT_EQ(particles(), 6);
    play.Wait(1.2);
    EXPECT_EQ(particles(), 0);

    TapEffectManager::Instance()->SetAvailableTapEffect(false);
    play.Tap({200, 900});
    EXPECT_EQ(particles(), 0);
}

}  // namespace
