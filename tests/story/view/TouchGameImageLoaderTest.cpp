/*
 * Asks the card game's loader for backgrounds and characters and checks what it shows, what it
 * keeps hidden for later and what Clear removes. CardStage prepares the loader first, and Finish
 * runs one of its routines to the end, so that a test sees the settled state. Requests that are to
 * be interrupted are started directly instead.
 */
#include <gtest/gtest.h>

#include "story/view/TouchGameImageLoader.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

struct CardStage {
    static constexpr auto count = "1_sorei_court_front";
    static constexpr auto knight = "3_raigo_court_front";

    explicit CardStage(Vector2 shape = Play::phone) : journey({.shape = shape}) {
        // The loader is passed as a parameter, not captured: captures belong to the lambda, which
        // is gone before the coroutine ends.
        Finish([](TouchGameImageLoader& loader) -> Routine<> { co_await loader.Prepare(); }(loader));
    }
    void Finish(Routine<> routine) {
        RoutineHandle running = loader.StartRoutine(std::move(routine));
        journey.Until([&] { return !running.IsRunning(); });
    }
    // Counts hidden characters too, unlike GetCharacterImage2D, which gives just the one on show.
    size_t Kept() { return loader.GetNode().GetAllBelow<CharacterImage2D>(true).size(); }

    Journey journey;
    // Has to stay below journey, which it is made from; members are initialised in the order of
    // their declaration.
    TouchGameImageLoader& loader = *journey.Show("TouchGameImageLoader { }").Get<TouchGameImageLoader>();
};

TEST(TouchGameImageLoader, LoadsEachPictureOnce) {
    CardStage stage;
    TouchGameImageLoader& loader = stage.loader;
    int places = 0;
    // Asking again for the background that is already there doesn't call the function a second
    // time.
    for (int i = 0; i < 2; ++i) stage.Finish(loader.ShowBackground("ballroom", [&](auto*) { ++places; }));
    EXPECT_EQ(places, 1);

    for (const char* who : {CardStage::count, CardStage::knight, CardStage::count}) {
        stage.Finish(loader.ShowBackgroundAndCharacter("ballroom", who, "smile"));
        ASSERT_EQ(loader.GetCharacterImage2D().size(), 1u);
        EXPECT_EQ(loader.GetCharacterImage2D()[0]->Name(), who);
    }
    // Three requests for two different characters: the first was hidden and then shown again, not
    // loaded twice.
    EXPECT_EQ(stage.Kept(), 2u);

    (void)loader.StartRoutine(loader.ShowBackgroundAndCharacter("title", "4_eito_court_front", "no"));
    // Called while a character is still loading; the second of waiting gives him time to arrive if
    // he hadn't been stopped.
    loader.Clear();
    stage.journey.Wait(1);
    EXPECT_EQ(stage.Kept(), 0u) << "neither the hidden one, nor the one who was on his way";
    EXPECT_TRUE(loader.GetNode().GetAllBelow<RawImage2D>(true).empty());
}

TEST(TouchGameImageLoader, AMissingPictureCountsAsLoaded) {
    CardStage stage;
    // The missing background doesn't keep the character from being shown.
    stage.Finish(stage.loader.ShowBackgroundAndCharacter("nowhere", CardStage::count, "no"));
    EXPECT_EQ(stage.loader.GetCharacterImage2D().size(), 1u);

    bool isMissing = false;
    // The function is called for a missing character as well, with null, and the one shown before
    // is gone.
    stage.Finish(stage.loader.ShowCharacter("nobody", "no", [&](auto* image) { isMissing = !image; }));
    EXPECT_TRUE(isMissing);
    EXPECT_TRUE(stage.loader.GetCharacterImage2D().empty());
    stage.journey.TakeErrors();
}

TEST(TouchGameImageLoader, CoversEveryShapeOfScreen) {
    for (auto [name, shape] : Play::shapes) {
        CardStage stage(shape);
        stage.Finish(stage.loader.ShowBackgroundAndCharacter("ballroom", CardStage::count, "smile"));
        stage.journey.Picture(std::string("image-loader-") + name);
        Node& room = stage.loader.GetNode();
        auto* place = room.GetBelow<RawImage2D>()->Get<Image>();
        auto corners = room.WorldCorners();
        // Tested one unit inside two opposite corners, so rounding at the very edge doesn't
        // matter. A picture that covers both covers the room between them.
        EXPECT_TRUE(place->Covers(corners[0] + Vector2(1, 1))) << name;
        EXPECT_TRUE(place->Covers(corners[2] - Vector2(1, 1))) << name;
    }
}

}  // namespace
