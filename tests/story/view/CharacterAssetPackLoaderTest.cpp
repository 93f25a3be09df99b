/*
 * Shows characters through the loader inside a 700 by 1200 node and looks at which
 * CharacterImage2D is left below it after each request.
 */
#include "story/view/CharacterAssetPackLoader.h"
#include "tests/assets/PackageFixture.h"

using namespace rosarium;

namespace {

TEST_F(PackageFixture, ACharacterStandsInHisRectangle) {
    Node& place = journey.Show("CharacterAssetPackLoader { size: 700 1200 }");
    auto& loader = *place.Get<CharacterAssetPackLoader>();
    ASSERT_TRUE(Result(loader.Prepare()));
    auto show = [&](const char* chara, const char* expression) {
        RoutineHandle showing = loader.StartRoutine(loader.ShowCharacter(chara, expression));
        journey.Until([&] { return !showing.IsRunning(); });
        return place.GetBelow<CharacterImage2D>();
    };
    Ref<CharacterImage2D> count = show("1_sorei_court_front", "smile");
    ASSERT_TRUE(count);
    journey.Picture("character-in-place");
    // A new expression for the same character keeps the component that is already there instead of
    // making another.
    EXPECT_EQ(show("1_sorei_court_front", "sad"), count.Get());

    // Two at once: the one asked for last.
    (void)loader.StartRoutine(loader.ShowCharacter("3_raigo_court_front", "no"));
    // The request before this one is not waited for, so it is overtaken while it runs. Half a
    // second later its character must not have turned up as a second child.
    EXPECT_EQ(show("4_eito_court_front", "no")->Name(), "4_eito_court_front");
    journey.Wait(0.5);
    EXPECT_EQ(place.Children().size(), 1u);
    // An unknown name leaves the place empty, without the character shown before, and reports one
    // error.
    EXPECT_FALSE(show("nobody", "no"));
    EXPECT_EQ(journey.TakeErrors().size(), 1u);
}

}  // namespace
