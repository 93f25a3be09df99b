/*
 * Plays motions and particles written as layout text and checks the nodes, the texts heard and the
 * pictures drawn. The movement tests build a small tree, start a motion by name and let time pass
 * by frames or seconds. A motion changes nodes only while it has hold of them: the next motion or
 * Stop puts the earlier values back. The particle tests watch drawing from outside, by screen
 * pixels, drawn frames and quads.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/input/Button.h"
#include "tests/Play.h"

namespace engine {
namespace {

using testing::ElementsAre;

struct Movements : testing::Test, Play {
    // Wraps the motions into a layout with one star at (5, 5), and records each text and the end
    // in heard, in the order of their arrival.
    void Have(const std::string& motions) {
        root = Show("Node { + Animator { motions: Motions { " + motions +
                    " } }  Image { id: _star  at: 5 5  + Button {} } }");
        animator = root->Get<Animator>();
        star = root->Find("_star");
        animator->onText.Subscribe(*root, [this](auto& text) { heard.push_back(text); });
        animator->onEnd.Subscribe(*root, [this] { heard.push_back("end"); });
    }

    Ref<Node> root, star;
    Ref<Animator> animator;
    std::vector<std::string> heard;
};

TEST_F(Movements, GlidesFromKeyToKeyAndNeverBeyond) {
    Have(R"(rise {
        _star { at: 0 0 0, 1 0 100, 2 0 110, 3 0 60  alpha: 0 0, 3 1  interactable: 0 true, 1.48 false }
    })");
    ASSERT_TRUE(animator->Play("rise"));
    float highest = 0;
    for (int i = 0; i < 90; ++i) {
        Frame();
        highest = std::max(highest, star->AnchoredPosition().y);
        // Thirty frames make a second, so after the frame with i = 29 the time is 1 and the star
        // is at the key of 100.
        if (i == 29) EXPECT_NEAR(star->AnchoredPosition().y, 100, 2);
        // The frame with i = 43 ends at 44 / 30 = 1.467, still before 1.48; the next one ends at
        // 1.5 and switches the button off.
        EXPECT_EQ(star->Get<Button>()->IsInteractable(), i < 44) << i;
    }
    // A curve drawn smoothly through 100, 110 and 60 could swing above 110; the highest key has to
    // remain the highest point.
    EXPECT_NEAR(highest, 110, 0.5f);
    EXPECT_NEAR(star->AnchoredPosition().y, 60, 0.5f);
    EXPECT_FLOAT_EQ(star->Get<Image>()->Alpha(), 1);
}

TEST_F(Movements, KeepsTheTexturesThatItWasGiven) {
    root = Show(
        "Node { + Animator { textures: _back _star  motions: Motions { rise { _star { at: 0 0 0, 1 0 9 } } } "
        "}"
        "  Image { id: _star }  Image { id: _back } }");
    animator = root->Get<Animator>();
    auto picture = std::make_shared<const Sprite>();
    animator->Play("rise");
    animator->SetTexture(1, picture);
    // Two names are listed, so 2 is beyond the last index: setting it does nothing and reading it
    // gives null.
    animator->SetTexture(2, picture);
    animator->Stop();
    EXPECT_EQ(root->Find("_star")->Get<Image>()->GetSprite(), picture);
    EXPECT_THAT((std::array{animator->GetTexture(0), animator->GetTexture(1), animator->GetTexture(2)}),
                ElementsAre(nullptr, picture, nullptr));
}

TEST_F(Movements, TellsItsTextsInEachRoundAndItsEndOnce) {
    Have("ring { texts: 0.1 \"bell\"  length: 0.3 }");
    animator->Play("ring", 3);
    // Three rounds of 0.3 take 0.9 seconds, so all of them are over well within two.
    Wait(2);
    EXPECT_THAT(heard, ElementsAre("bell", "bell", "bell", "end"));
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_FALSE(animator->Play("sing"));
}

TEST_F(Movements, SaysNothingMoreOnceATextHasStoppedIt) {
    // Both times lie within the first frame of 1 / 30 second, so Stop has to hold back a text
    // already due in the same frame. It also brings no "end".
    Have("ring { texts: 0.01 \"one\", 0.02 \"two\"  length: 0.3 }");
    animator->onText.Subscribe(*root, [this](auto&) { animator->Stop(); });
    animator->Play("ring");
    Wait(1);
    EXPECT_THAT(heard, ElementsAre("one"));
}

TEST_F(Movements, BeginsWithEverythingAsItWasBeforeTheLastOne) {
    Have(R"(hide { next: turn  _star { active: 0.1 false } }
            turn { loops: true  steady: true  _star { rotation: 0 0, 1 360 } }
            jump { when: choice 2  _star { at: 0 0 50 } })");
    animator->Play("hide");
    Wait(0.1);
    EXPECT_FALSE(star->IsActive());
    Wait(5);
    // By now hide has given way to turn, and its change to the star's activity was undone on the
    // way.
    EXPECT_TRUE(star->IsActive());
    EXPECT_TRUE(animator->IsPlaying());
    // The condition of jump asks for 2, so 1 leaves turn running.
    animator->SetNumber("choice", 1);
    EXPECT_NE(star->Rotation().z, 0);
    // The matching number starts jump at once, without a frame between: the rotation of turn is
    // undone and the key at time 0 applied.
    animator->SetNumber("choice", 2);
    EXPECT_EQ(star->Rotation().z, 0);
    EXPECT_EQ(star->AnchoredPosition(), (Vector2{0, 50}));
    animator->Stop();
    EXPECT_EQ(star->AnchoredPosition(), (Vector2{5, 5}));
    // Neither passing on to the next motion nor Stop counts as an end.
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(Movements, TellsWhatIsWrongInALayout) {
    Have(
        "fall { lenght: 2  _moon { at: 0 0 0 }  _star { at: 0 0, 1 1  alpha: 1 0, 0.5 1  size: 0 1 } }  rest "
        "{ next: fal }");
    std::string problems = testing::PrintToString(TakeErrors());
    // PrintToString escapes quotes, so the last pattern includes the closing quote after fal and
    // cannot be met by the name "fall".
    for (const char* problem :
         {"lenght", "_moon", "each key of 'at'", "the times must rise", "size", "fal\\\""})
        EXPECT_THAT(problems, testing::HasSubstr(problem));
}

struct ParticlesTest : testing::Test {
    ParticlesTest() {
        // Any sprite name gives the same white square, so the layouts need no picture files.
        play.layouts.AddSprites([](std::string_view) {
            Pixels white(4, 4);
            std::ranges::fill(white.bytes, 255);
            return Sprite::Whole(Texture::Create(std::move(white)));
        });
    }

    Play play;
};

TEST_F(ParticlesTest, FlyAndVanish) {
    Node& node = play.Show("Particles { sprites: spark  burst: 20  life: 0.5 1  speed: 50 100  grain: 1 3 }");
    play.Show("Particles { before: 99999999999 }");  // is there at once all the same
    Pixels still = play.Screen();
    play.Frame(5);
    EXPECT_NE(play.Screen().bytes, still.bytes);
    EXPECT_FALSE(node.Get<Particles>()->IsEmpty());
    // The longest life is one second, and five frames have already passed.
    play.Wait(1);
    EXPECT_TRUE(node.Get<Particles>()->IsEmpty());
    int drawn = play.stage.DrawnFrames();
    play.Frame(10);
    // Once empty, the particles must stop asking for new drawings; one more is allowed for the
    // last of them disappearing.
    EXPECT_LE(play.stage.DrawnFrames(), drawn + 1);
}

TEST_F(ParticlesTest, AreNeverMoreThanAMachineCanShow) {
    for (const char* wrong : {"burst: 2000000000", "rate: 99999999999"}) {
        // A life of an hour keeps particles from dying during the five frames, so only the limit
        // can hold their number down.
        Node& node = play.Show(fmt::format("Particles {{ sprites: spark  life: 3600 3600  {} }}", wrong));
        play.Frame(5);
        DrawList list;
        Painter painter{list};
        node.Get<Particles>()->Draw(painter);
        EXPECT_GT(list.Quads(), 0) << wrong;
        EXPECT_LT(list.Quads(), 10'000) << wrong;
    }
}

}  // namespace
}  // namespace engine
