/*
 * Runs single effects against a stage of fakes and compares the state they leave on a layer's
 * picture, then checks the arithmetic beneath them: easing curves, mixed colours and places on the
 * screen. An effect is started with the driver's context, updated until it is no longer busy, or
 * flushed as by a tap. Its step comes from DeltaTime in that context, so a test sets this before
 * it updates an effect that runs by time. Expected places follow from the fixed rectangles of the
 * fake screen and picture.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "foundations/Random.h"
#include "platform/ScriptedPlatform.h"
#include "story/driver/effects/ColorEffects.h"
#include "story/driver/effects/MovementEffects.h"
#include "tests/story/driver/FakeStage.h"

namespace rosarium {
namespace {

struct Effects : testing::Test, stage::FakeStage {
    // A layer with a picture that has a place, a size and colours of its own.
    void Prepare() {
        // Several tests and loops prepare more than once, so whatever the last effect left on the
        // layers has to go first.
        Restart();
        Random().seed(7);  // by chance a shake may throw nothing aside
        center.SetImage(*images.Create("chara", "aoi", 0));
        center.SetPosition({10, 20, 5});
        center.SetScale({2, 2, 1});
    }
    // Puts the picture's state into one line, so that a single comparison also catches a property
    // the effect should have left alone. Without a picture there is nothing to read but the
    // layer's own opacity. A tint counts as 0 while its flag is off, whatever ratio is left
    // behind.
    std::string Describe() const {
        if (!center.GetImage()) return fmt::format("gone, opacity {}", center.Property().Opacity);
        const stage::FakeImage& image = center.Image();
        return fmt::format("at {:.0f} {:.0f} {:.0f}, scale {:.1f}, turned {}, opacity {}, tones {}, tint {}",
                           image.position.x, image.position.y, image.position.z, image.scale.x,
                           image.rotation.z, image.color.Opacity, image.color.MonochromeRatio,
                           image.color.SaturationFlag ? image.color.SaturationRatio : 0);
    }
};

TEST_F(Effects, EndInTheSameWayByThemselvesAndByATap) {
    const std::string untouched = "at 10 20 5, scale 2.0, turned 0, opacity 1, tones 0, tint 0";
    struct Case {
        // A factory and not an effect, because each case runs twice and needs a fresh one each
        // time.
        std::function<std::unique_ptr<IEffect>()> make;
        float seconds;
        std::string end;
        // Empty when a tap leads to the same state as waiting. Fading out differs: the picture is
        // gone either way, but the layer's opacity is 0 after waiting and 1 after a tap.
        std::string flushed = {};
    };
    const std::vector<Case> cases{
        {[] { return std::make_unique<FadeEffect>("center", 0, 0.5f, 1); }, 1,
         "at 10 20 5, scale 2.0, turned 0, opacity 0.5, tones 0, tint 0"},
        {[] { return std::make_unique<FadeEffect>("center", 1, 0, 1); }, 1, "gone, opacity 0",
         "gone, opacity 1"},
        {[] { return std::make_unique<FlashEffect>("center", 0.6f); }, 0.6f, untouched},
        {[] { return std::make_unique<MonochromeEffect>("center", Color::White(), Color(), 1); }, 1,
         "at 10 20 5, scale 2.0, turned 0, opacity 1, tones 1, tint 0"},
        {[] { return std::make_unique<SaturationEffect>("center", Color::White(), 0, 0.5f, 1); }, 1,
         "at 10 20 5, scale 2.0, turned 0, opacity 1, tones 0, tint 0.5"},
        {[] { return std::make_unique<SaturationEffect>("center", Color::White(), 1, 0, 1); }, 1, untouched},
        {[] { return std::make_unique<MoveEffect>("center", ImagePosition::RightOfOutside, 1); }, 1,
         "at 475 -567 5, scale 2.0, turned 0, opacity 1, tones 0, tint 0"},
        {[] { return std::make_unique<BezierMoveEffect>("center", ImagePosition::RightOfOutside, 1); }, 1,
         untouched},
        {[] {
             // The end is worked out from the fake rectangles: the screen's right edge at 375 less
             // half the width of 200 gives 275, and the base at -667 plus the 100 that the picture
             // reaches below its own origin gives -567. The depth of 5 stays. The shorter form
             // above, with one place, returns to where it began.
             return std::make_unique<BezierMoveEffect>("center", ImagePosition::LeftFit,
                                                       ImagePosition::TopFit, ImagePosition::RightFit, 1);
         },
         1, "at 275 -567 5, scale 2.0, turned 0, opacity 1, tones 0, tint 0"},
        {[] {
             return std::make_unique<ZoomEffect>("center", Vector3{1, 1}, Vector3{3, 3}, 1, Easing::Linear);
         },
         1, "at 10 20 5, scale 3.0, turned 0, opacity 1, tones 0, tint 0"},
        {[] { return std::make_unique<TranslateShakeEffect>("center", 50, 50, 0.5f, 0.016f); }, 0.5f,
         untouched},
        {[] { return std::make_unique<RotateShakeEffect>("center", 2, 2, 0.05f); }, 0.4f, untouched},
    };
    for (size_t i = 0; i < cases.size(); ++i) {
        auto& [make, seconds, end, flushed] = cases[i];
        // The first round lets the effect run out and measures its time, the second flushes it
        // half way.
        for (bool isFlushed : {false, true}) {
            Prepare();
            auto effect = make();
            Context().DeltaTime = 0.01f;
            effect->Start(Context());
            float time = 0;
            // The limit of 60 seconds turns an effect that never ends into a failed time check
            // instead of a test that hangs.
            for (; effect->IsBusy() && time < (isFlushed ? seconds / 2 : 60); time += 0.01f)
                effect->Update(Context());
            if (isFlushed) {
                // Half way the picture has to differ from the end, or the flush below would prove
                // nothing.
                EXPECT_NE(Describe(), end) << i;
                effect->Flush(Context());
            } else {
                EXPECT_NEAR(time, seconds, 0.1f) << i;
            }
            EXPECT_EQ(Describe(), isFlushed && !flushed.empty() ? flushed : end) << i;
        }
    }
}

TEST_F(Effects, MoveInAnArcThroughThePlaceHalfWay) {
    Prepare();
    BezierMoveEffect effect("center", ImagePosition::LeftFit, ImagePosition::TopFit, ImagePosition::RightFit,
                            1);
    effect.Start(Context());
    Context().DeltaTime = 0.25f;
    // The middle place lies on the curve and does not merely pull at it. Height follows 567 - 1134
    // * (2t - 1)^2: at a quarter that is 567 - 283.5 = 283.5, at the half 567, and at the end
    // -567.
    for (Vector3 place : {Vector3{-137.5f, 283.5f, 5}, {0, 567, 5}, {137.5f, 283.5f, 5}, {275, -567, 5}}) {
        effect.Update(Context());
        EXPECT_EQ(center.Image().position, place) << place.x;
    }
}

TEST_F(Effects, ShakeUntilATapWhenNoTimeIsGiven) {
    Prepare();
    // This form takes no duration. A thousand seconds pass below and it is still busy; the flush
    // has to bring back the original place.
    TranslateShakeEffect effect("center", 50, 50, 0.016f);
    effect.Start(Context());
    Context().DeltaTime = 10;
    for (int i = 0; i < 100; ++i) effect.Update(Context());
    EXPECT_TRUE(effect.IsBusy());
    effect.Flush(Context());
    EXPECT_EQ(center.Image().position, Vector3(10, 20, 5));
}

TEST_F(Effects, VibrateOnceUnlessEndedBefore) {
    auto phone = std::make_shared<ScriptedPhone>();
    game.Keep<Platform>().device = phone;
    // Both rounds share one phone whose calls add up, so the round that expects none has to come
    // first. It also shows that Start alone does not vibrate.
    for (bool isEnded : {true, false}) {
        VibrationEffect effect;
        effect.Start(Context());
        if (isEnded) effect.Flush(Context());
        for (int i = 0; i < 2; ++i) effect.Update(Context());
        EXPECT_FALSE(effect.IsBusy());
        EXPECT_EQ(phone->calls.size(), isEnded ? 0 : 1);
    }
}

TEST_F(Effects, AreOverAtOnceOnALayerThatCannotDoIt) {
    // One layer exists but is a cover without a place to set, the other does not exist. Neither
    // may leave the effect busy, even before its first update.
    for (const char* layer : {"filter", "nowhere"}) {
        MoveEffect effect(layer, ImagePosition::Origin, 1);
        effect.Start(Context());
        EXPECT_FALSE(effect.IsBusy());
    }
}

TEST_F(Effects, RepeatACharactersMovement) {
    Prepare();
    AnimationEffect effect("center", "Nod", 3);
    effect.Start(Context());
    // The fake animator never reports that it is playing, so a repeat need not wait. Ten updates
    // are more than three repeats take, which shows that the effect stops by itself.
    for (int i = 0; i < 10; ++i) effect.Update(Context());
    EXPECT_EQ(center.Image().animator.played, (std::vector<std::string>{"Nod", "Nod", "Nod"}));
}

TEST_F(Effects, OfTheWholeScreenReachEveryPictureInFrontOfTheBackground) {
    Prepare();
    bg.SetImage(*images.Create("bg", "room", 0));
    center.SetOpacity(0.5f);
    master.SetOpacity(0.5f);
    master.SetRotation({0, 0, 2});
    // The opacities of layer and screen multiply, 0.5 * 0.5 = 0.25, while the background keeps its
    // own.
    EXPECT_EQ(center.Image().color.Opacity, 0.25f);
    EXPECT_EQ(center.Image().rotation.z, 2);
    EXPECT_EQ(bg.Image().color.Opacity, 1);
    EXPECT_EQ(bg.Image().rotation.z, 0);
}

TEST(Easing, RunsAlongItsCurves) {
    using namespace Easing;
    struct Case {
        Map map;
        std::array<float, 5> values;  // at 0, 1/4, 1/2, 3/4 and the end
    };
    const float half = std::sqrt(0.5f);
    for (auto& [map, values] : {
             Case{Linear, {0, 0.25f, 0.5f, 0.75f, 1}},
             Case{EaseOutSine, {0, 0.38268f, half, 0.92388f, 1}},
             Case{EaseInSine, {1, 0.92388f, half, 0.38268f, 0}},
             Case{EaseUpCos, {0, 0.14645f, 0.5f, 0.85355f, 1}},
             Case{EaseDownCos, {1, 0.85355f, 0.5f, 0.14645f, 0}},
             Case{EaseSemiCircle, {0, half, 1, half, 0}},
             Case{EaseTriangle(0.25f), {0, 1, 2 / 3.0f, 1 / 3.0f, 0}},
             Case{Cyclic, {0, 1, 0, -1, 0}},
             Case{Fixed(0.3f), {0.3f, 0.3f, 0.3f, 0.3f, 0.3f}},
         }) {
        // Five steps of half a second against a duration of two: the values are read at 0, 0.5, 1,
        // 1.5 and 2, and the last update goes past the end.
        DurationFunction duration(2);
        for (float value : values) {
            EXPECT_NEAR(Interpolate(map, 1.0f, 3.0f, duration), 1 + 2 * value, 1e-4f);
            duration.Update(0.5f);
        }
        EXPECT_TRUE(duration.IsFinished());
    }
}

TEST(ColorProperty, MixesTheTonesOfLayerAndScreen) {
    ColorProperty layer{.MonochromeRatio = 0.5f, .BgColor = Color::Hex(0), .ShadeColor = Color::Hex(0)};
    ColorProperty screen{.MonochromeRatio = 0.5f, .BgColor = Color::White(), .ShadeColor = Color::White()};
    ColorProperty both = layer.Compose(screen);
    // The two ratios multiply. Of black and white, BgColor takes a quarter from the screen but
    // ShadeColor a half.
    EXPECT_EQ(both.MonochromeRatio, 0.25f);
    EXPECT_EQ(both.BgColor.r, 0.25f);
    EXPECT_EQ(both.ShadeColor.r, 0.5f);
    EXPECT_EQ(ColorProperty().Compose(screen).BgColor, Color::White());
    // A default property changes nothing when it is laid over another.
    EXPECT_EQ(layer.Compose({}), layer);
}

TEST(ImagePosition, PlacesAPicture) {
    // The screen reaches from -375 to 375 and from -667 to 667. The origin shifts a picture by a
    // share of the full width, so 0.1 adds 75 and turns 100 into 175; places at or beyond an edge
    // ignore it. Vertically the picture's own edges count: TopFit is 667 - 500 = 167,
    // BeneathTheBase is -667 - 500 = -1167. A depth given in the position is not passed on.
    constexpr Rect screen{-375, -667, 750, 1334}, picture{-100, 0, 200, 500};
    using P = ImagePosition;
    struct Case {
        P position;
        Vector2 origin;
        Vector3 expected;
    };
    for (auto& [position, origin, expected] : {
             Case{P::Origin, {0, 0}, {100, -667}},
             Case{P::Origin.OverrideYPosition(0.5f), {0, 0}, {100, 0}},
             Case{P::Origin, {0.1f, 0}, {175, -667}},
             Case{P::RightOfOutside, {0.1f, 0}, {475, -667}},
             Case{P::LeftOfOutside, {0, 0}, {-475, -667}},
             Case{P::RightFit, {0, 0}, {275, -667}},
             Case{P::LeftFit, {0, 0}, {-275, -667}},
             Case{P::BeneathTheBase, {0.1f, 0}, {175, -1167}},
             Case{P::AboveTheCeiling, {0, 0}, {100, 667}},
             Case{P::TopFit, {0, 0}, {100, 167}},
             Case{P::BottomFit, {0, 0}, {100, -667}},
             Case{P::NormalizedPosition({0.28125f, 0}), {0.1f, 0}, {105.46875f, -667}},
             Case{P::NormalizedPosition({0, 0.1f}), {0, 0}, {0, -592}},
             Case{P(Vector3{10, 20, 5}), {0, 0}, {110, -647}},
         }) {
        EXPECT_EQ(position.GetRealPosition(screen, origin, picture), expected)
            << expected.x << " " << expected.y;
    }
    // A short screen, whose ground lies below what is seen.
    EXPECT_EQ(P::Origin.OverrideYPosition(0.2f).GetRealPosition({-375, -700, 750, 1200}, {}, picture),
              Vector3(100, -300));
}

}  // namespace
}  // namespace rosarium
