/*
 * Builds small node trees from text or by hand, lets frames run, and compares what the stage then
 * holds: the hits that Under lists from the top down, the count of drawn frames, or pixels read
 * back from a canvas or target. Where a test needs a frame, the change must come first and the
 * frame after it, because reading pixels back runs no frame of its own. The last Stage tests share
 * Screen, a Play with a fixed scene of several kinds of graphics, and use it to compare partly
 * redrawn screens with whole ones.
 */
#include <gtest/gtest.h>

#include "engine/view/Group.h"
#include "engine/view/SpriteFile.h"
#include "tests/Play.h"

using namespace engine;

namespace {

// Three rules decide who is on top: a later sibling covers an earlier one, within a node that
// sorts by depth the smaller z wins whatever the order, and a graphic without area is passed over.
TEST(Stage, WhatIsSeenOnTopGetsTheTap) {
    Play play;
    Node& tree = play.Show(R"(
        Node { stretch: 0
            Fill { name: low   size: 100 100 }
            Fill { name: high  size: 100 100  scale: -1 1 }
            Node { sort: depth
                Fill { name: near  z: 1  at: 200 0  size: 100 100 }
                Fill { name: far   z: 5  at: 200 0  size: 100 100 }
            }
        })");
    // The first hit is the topmost. Indexing needs at least one hit, so ask only about places that
    // something covers.
    auto top = [&](Vector2 place) { return play.stage.Under(place)[0].graphic->GetNode().Name(); };
    // The scale of -1 mirrors high across its width; it must still be hit, and lie above low,
    // which comes before it.
    EXPECT_EQ(top({375, 667}), "high");
    // The pair sits 200 to the right of the middle, and 375 + 200 = 575. Far comes later in the
    // tree, but its z of 5 loses to the 1 of near.
    EXPECT_EQ(top({575, 667}), "near");
    // At scale 0 high covers nothing, so the same tap falls through to low.
    tree.Find("high")->SetScale(0);
    EXPECT_EQ(top({375, 667}), "low");
}

TEST(Stage, AStillScreenIsNotDrawnAgain) {
    Play play;
    Node& node = play.Show(R"(Fill { size: 100 100 })");
    // The first frames may draw while the scene settles, so the count is taken only after them.
    play.Frame(3);
    int drawn = play.stage.DrawnFrames();
    play.Frame(5);
    EXPECT_EQ(play.stage.DrawnFrames(), drawn);
    node.SetAnchoredPosition({10, 0});
    play.Frame(5);
    // Five frames follow the move, but only one of them may draw: the change is used up by the
    // first drawing.
    EXPECT_EQ(play.stage.DrawnFrames(), drawn + 1);
}

// Two cameras and their canvases: layers, depth, and what happens when one is switched off or exchanged.
TEST(Stage, CamerasShowWhatIsTheirs) {
    Play play;
    Node& scene = play.game.SceneRoot();
    Camera* cameras[2];
    Canvas* canvases[2];
    // Both pictures lie over the same place in the middle, so the order of the hits there shows
    // nothing but the order of cameras and canvases.
    for (int i : {0, 1}) {
        cameras[i] = &scene.AddChild().Add<Camera>();
        cameras[i]->SetDepth(float(i));
        Node& canvas = scene.AddChild();
        canvases[i] = &canvas.Add<Canvas>();
        canvases[i]->SetCamera(cameras[i]);
        Node& picture = canvas.AddChild("canvas " + std::to_string(i));
        picture.Add<Fill>();
        picture.SetSize({100, 100});
    }
    // Gives the names of the hits, topmost first. The default mask has all 32 bits set and so
    // leaves out no layer.
    auto under = [&](uint32_t layers = ~0u) {
        std::vector<std::string> names;
        for (auto& hit : play.stage.Under({375, 667}, layers)) names.push_back(hit.graphic->GetNode().Name());
        return names;
    };
    using Names = std::vector<std::string>;
    EXPECT_EQ(under(), (Names{"canvas 1", "canvas 0"}));
    // Depth 2 now lies above the depth 1 of the other camera, so the order turns round.
    cameras[0]->SetDepth(2);
    EXPECT_EQ(under(), (Names{"canvas 0", "canvas 1"}));
    // A canvas goes out of reach together with its camera, though nothing was done to the canvas
    // itself.
    cameras[0]->SetEnabled(false);
    EXPECT_EQ(under(), (Names{"canvas 1"}));
    // Camera 0 stays off; its canvas is seen again only because it now belongs to camera 1. With
    // one camera for both, the later canvas in the tree is on top. The loop below builds on this
    // state.
    canvases[0]->SetCamera(cameras[1]);
    EXPECT_EQ(under(), (Names{"canvas 1", "canvas 0"}));

    // Sorted by depth or not, a camera leaves out the layers that it does not see.
    for (bool sorts : {false, true}) {
        canvases[1]->GetNode().SetSortsByDepth(sorts);
        canvases[1]->GetNode().Find("canvas 1")->SetLayer(3);
        // Here the caller's mask leaves out layer 3, while the camera still sees it. The next step
        // leaves the caller's mask full and narrows the camera instead, with the same result.
        EXPECT_EQ(under(~(1u << 3)), (Names{"canvas 0"}));
        cameras[1]->SetLayers(~(1u << 3));
        EXPECT_EQ(under(), (Names{"canvas 0"}));
        // With only bit 3 set it is the other way round: the picture in layer 3 remains and the
        // one outside it drops out.
        cameras[1]->SetLayers(1u << 3);
        EXPECT_EQ(under(), (Names{"canvas 1"}));
        // Gives the camera all its layers back, as the first check of the second round relies on
        // them.
        cameras[1]->SetLayers(~0u);
    }
}

TEST(Stage, ShowsTheRestWithoutAFont) {
    Play play;
    // Puts a text service in place that looks for its font in a folder that does not exist, before
    // any label is made.
    play.game.Keep(std::make_shared<Texts>("nowhere"));
    play.Show(R"(Fill { size: 100 100  color: #FF0000  Label { text: "月"  size: 100 100 } })");
    // The label has nothing to draw with, but the red fill around it must still reach the screen.
    EXPECT_EQ(play.Screen().At(375, 667)[0], 255);
    std::vector<std::string> errors = play.TakeErrors();
    // Stops the test here if there is no error, since the next line reads the first one.
    ASSERT_FALSE(errors.empty());
    EXPECT_NE(errors[0].find("the font nowhere/"), std::string::npos) << errors[0];
}

TEST(Stage, ShowsTheRestWithoutAPicture) {
    Play play;
    Node& picture = play.Show(R"(Image { size: 100 100  Fill { size: 100 100  color: #FF0000 } })");
    picture.Get<Image>()->SetSprite(Sprite::Whole(Texture::Load("nowhere.png")));
    // The image has no picture, yet its child is drawn in full red.
    EXPECT_EQ(play.Screen().At(375, 667)[0], 255);
    // Comparing the whole list also demands that the missing file is reported once and that
    // nothing else went wrong.
    EXPECT_EQ(play.TakeErrors(), std::vector<std::string>{"nowhere.png: there is no such file"});
}

// A picture taken in mid-frame shows what has only just been made, as the frame would.
TEST(Stage, ACameraDrawsNowWithAllThatIsNew) {
    // No Frame is called anywhere in this test, so layout and drawing can only come from DrawNow.
    Play play;
    auto target = Texture::Target(75, 100);
    Camera& camera = play.game.SceneRoot().AddChild().Add<Camera>();
    camera.SetTarget(target);
    Node& canvas = play.game.SceneRoot().AddChild();
    canvas.Add<Canvas>().SetCamera(&camera);
    Node& column = play.layouts
                       .Read(R"(
        Column { stretch: 0  padding: 0  fillsAcross: true  Fill { size: 10 10  color: #FF0000  + LayoutItem { share: 1 } } }
    )",
                             "Test")
                       ->Make(canvas);
    camera.DrawNow();
    // The child asks for 10 by 10, but takes the full share downwards and is filled out across. It
    // has the size of the column only if the layout was worked out before drawing.
    EXPECT_EQ(column.Children()[0]->Size(), column.Size());
    Pixels drawn = play.stage.GetRenderer()->Read(target);
    // Both points lie two pixels in from opposite corners of the 75 by 100 target: 74 - 2 = 72 and
    // 99 - 2 = 97. Red at both means that the fill covers the whole of it.
    for (auto [x, y] : {std::pair(2, 2), {72, 97}}) EXPECT_EQ(drawn.At(x, y)[0], 255);
}

// The red of the screen's middle, as the last frame has left it.
int Middle(Play& play) {
    Pixels seen = play.stage.GetRenderer()->Read(play.stage.GetDisplay()->Canvas());
    // On a screen of 200 by 300 this is the pixel at 100, 150.
    return seen.At(seen.width / 2, seen.height / 2)[0];
}

TEST(Stage, ACanvasFollowsItsCameraWithinTheFrame) {
    Play play({200, 300});
    Camera& camera = play.game.SceneRoot().AddChild().Add<Camera>();
    play.Canvas().Get<Canvas>()->SetCamera(&camera);
    play.Show("Fill { size: 20 20 }");
    std::function<void()> change;
    // The camera is changed inside the frame, in the input phase, and not between frames. The
    // check keeps the first frame from calling an empty function, which would throw.
    play.game.At(Game::Phase::Input, [&] {
        if (change) change();
    });
    auto seen = [&] {
        play.Frame();
        return play.stage.GetRenderer()->Read(play.stage.GetDisplay()->Canvas()).bytes;
    };
    auto before = seen();
    // Makes sure that the fill is in the picture at all; two empty screens would also be equal.
    EXPECT_EQ(Middle(play), 255);
    change = [&] { camera.SetHalfHeight(300); };
    // A canvas placed by the camera's old size would come out larger or smaller in this frame.
    // Equal bytes show that it was fitted after the change.
    EXPECT_EQ(seen(), before);
    // The new function replaces the old one, but the half height of 300 stays, so the camera is
    // now both resized and moved.
    change = [&] { camera.GetNode().SetAnchoredPosition({300, 0}); };
    EXPECT_EQ(seen(), before);
}

TEST(Stage, TheLowestCameraBeginsWithAnEmptyScreen) {
    Play play({200, 300});
    play.game.SceneRoot().AddChild().Add<Camera>().SetDepth(-1);
    // This node hangs directly below the scene root and not in a canvas, so it stays in the world
    // when the cameras draw.
    Node& world = play.game.SceneRoot().AddChild();
    world.SetSize({100, 100});
    world.Add<Fill>();
    // Gives the screen's own camera something to draw too, away from the middle that is measured.
    play.Show("Fill { size: 10 10  at: 300 300 }");
    play.Frame();
    EXPECT_EQ(Middle(play), 255) << "the screen's own camera hides what lies below";
    world.SetAnchoredPosition({200, 0});
    play.Frame();
    // Half the fill's width is 50, so a shift of 200 uncovers the middle. It is dark only if the
    // lowest camera wiped the former picture before drawing.
    EXPECT_EQ(Middle(play), 0);
}

TEST(Stage, WhatACameraLeavesOutStillFadesItsChildren) {
    Play play({200, 300});
    Node& top = play.Show("Node { stretch: 0  + Group { alpha: 0 }  Fill { stretch: 0 } }");
    top.Children()[0]->SetLayer(3);
    // The camera now sees layer 3 alone, so it leaves out the parent with the group and keeps the
    // child. The parent's alpha of 0 must reach the child all the same.
    play.stage.ScreenCamera().SetLayers(1u << 3);
    play.Frame();
    EXPECT_EQ(Middle(play), 0);
    top.Get<Group>()->SetAlpha(1);
    play.Frame();
    EXPECT_EQ(Middle(play), 255);
}

TEST(Stage, APictureTakenNowIsSeenAtOnce) {
    Play play({200, 300});
    Camera& camera = play.game.SceneRoot().AddChild().Add<Camera>();
    camera.SetTarget(Texture::Target(8, 8));
    // While the camera is off, frames do not fill its target, and the image that shows the target
    // stays dark until DrawNow.
    camera.SetEnabled(false);
    play.Show("Image { stretch: 0 }").Get<Image>()->SetSprite(Sprite::Whole(camera.Target()));
    play.Frame(3);
    EXPECT_EQ(Middle(play), 0);
    camera.SetBackground(Color::White());
    // Lets a frame pass for the new background, so that DrawNow alone gives the next frame its
    // reason to show something new.
    play.Frame();
    camera.DrawNow();
    play.Frame();
    EXPECT_EQ(Middle(play), 255);
}

// Two sprites share one page whose loader gives nothing. Both must be found, without a texture,
// and the failure must be remembered: a second reading would make the count 2.
TEST(SpriteFile, ReadsABrokenPageOnce) {
    int reads = 0;
    SpriteFile file("page a.png\nsprite moon 0 0 0 1 1 1 1 0 0 0 0\nsprite star 0 0 0 1 1 1 1 0 0 0 0\n",
                    [&](auto&) { return ++reads, nullptr; });
    for (const char* name : {"moon", "star"}) EXPECT_FALSE(file.Find(name)->texture);
    EXPECT_EQ(reads, 1);
}

// Two squares of 100 each, centred on 375, have their middles at 325 and 425. The first takes the
// label's blue; the second must be pure red, since red multiplied by the label's blue would come
// out black.
TEST(Label, LeavesColouredWordsTheirColour) {
    Play play;
    play.Show(R"(Fill { stretch: 0  color: #FFFFFF
        Label { text: "■<color=#FF0000>■</color>"  markup: true  color: #0000FF
                textSize: 100  size: 400 200  align: centre  valign: middle }
    })");
    Pixels screen = play.Screen();
    // Takes the first three bytes of the pixel, its red, green and blue, and leaves out the
    // fourth.
    auto colourAt = [&](int x) { return std::vector<int>(screen.At(x, 667), screen.At(x, 667) + 3); };
    EXPECT_EQ(colourAt(325), (std::vector{0, 0, 255}));
    EXPECT_EQ(colourAt(425), (std::vector{255, 0, 0}));
}

// Eight letters of 28 need 224 across, and the column has only 200, so the first label has to
// shrink. The other needs 3 times 28, or 84, and keeps its size. The height must follow the
// letters as they are shown.
TEST(Label, IsAsHighAsTheLinesThatItShows) {
    Play play;
    Node& column = play.Show(R"(Column { size: 200 600  fillsAcross: true
        Label { text: "月の庭の薔薇の門"  textSize: 28  shrink: 0.5 }
        Label { text: "月の庭"  textSize: 28 }
    })");
    play.Frame();
    EXPECT_LT(column.Children()[0]->Size().y, column.Children()[1]->Size().y);
}

// Fills all four bytes of a pixel alike, alpha too: a brightness of 90 gives a grey that is also
// partly transparent.
Pixels Plain(int side, uint8_t brightness) {
    Pixels pixels(side, side);
    std::ranges::fill(pixels.bytes, brightness);
    return pixels;
}

struct Screen : Play {
    Screen() : Play({200, 300}) {
        Show(R"(Node { stretch: 0
            Fill { stretch: 0  color: #204060 }
            Image { name: picture  size: 200 200  at: -250 400 }
            Fill { name: mark  size: 50 50  at: 250 -400 }
            Label { name: text  text: "月"  size: 400 100 }
            Fill { name: veil  stretch: 0  color: #000000  alpha: 0.3  active: false }
        })");
        Find("picture")->Get<Image>()->SetSprite(Sprite::Whole(texture));
        // Lets the first drawings pass, so that a test begins with a finished screen.
        Frame(2);
    }
    Pixels Seen() { return stage.GetRenderer()->Read(stage.GetDisplay()->Canvas()); }

    // Members are set up after the base class but before the constructor's body, so the texture is
    // there when the body makes a sprite of it.
    std::shared_ptr<Texture> texture = Texture::Create(Plain(8, 255));
};

// Only where something has changed the screen is drawn again; nobody may see that.
TEST(Stage, AChangedScreenLooksAsIfDrawnAnew) {
    Screen screen;
    Node &mark = *screen.Find("mark"), &picture = *screen.Find("picture");
    struct Case {
        const char* name;
        std::function<void()> change;
    };
    // The cases run one after another on the same screen, and several need what an earlier one
    // left: an effect must have begun to go on, and the veil must have come before others can move
    // below it. Mind this when you add or reorder cases.
    for (const auto& [name, change] : std::vector<Case>{
             {"moves", [&] { mark.SetAnchoredPosition({200, -350}); }},
             {"turns", [&] { mark.SetRotation({0, 0, 45}); }},
             {"more letters", [&] { screen.Find("text")->Get<Label>()->SetText("月の庭"); }},
             {"fewer letters", [&] { screen.Find("text")->Get<Label>()->SetVisibleLetters(1); }},
             {"an effect begins", [&] { picture.Get<Image>()->SetEffect({.brightness = 0.5f}); }},
             {"an effect goes on", [&] { picture.Get<Image>()->SetEffect({.brightness = 0.7f}); }},
             {"another picture",
              [&] { picture.Get<Image>()->SetSprite(Sprite::Whole(Texture::Create(Plain(8, 90)))); }},
             {"the first again", [&] { picture.Get<Image>()->SetSprite(Sprite::Whole(screen.texture)); }},
             {"the picture itself changes",
              [&] {
                  // Overwrites the pixels 2 to 5 each way, the middle of the 8 by 8 texture. No
                  // node is touched by this, so the game is told by hand that there is something
                  // to draw.
                  screen.texture->Update(2, 2, Plain(4, 128));
                  screen.game.MarkChanged();
              }},
             {"comes", [&] { screen.Find("text")->Parent()->Find("veil")->SetActive(true); }},
             {"two move a little below the veil",
              [&] {
                  // The veil covers the whole screen, so whatever is redrawn under it must get the
                  // veil on top again, and just once.
                  mark.SetAnchoredPosition({180, -350});
                  picture.SetAnchoredPosition({-200, 380});
              }},
             {"goes", [&] { mark.SetActive(false); }},
             {"comes again while others move",
              [&] {
                  mark.SetActive(true);
                  picture.SetAnchoredPosition({200, 400});
                  screen.Find("text")->SetAnchoredPosition({40, 0});
              }},
         }) {
        Pixels before = screen.Seen();
        change();
        screen.Frame();
        Pixels changed = screen.Seen();
        // A change that cannot be seen would make the comparison below meaningless.
        EXPECT_NE(changed.bytes, before.bytes) << name;
        // Sets the same display once more, so that the next frame draws the whole screen. The
        // result must match, byte for byte, what the partial drawing left.
        screen.stage.SetDisplay(screen.stage.GetDisplay());
        screen.game.MarkChanged();
        screen.Frame();
        EXPECT_EQ(changed.bytes, screen.Seen().bytes) << name;
    }
}

TEST(Stage, TheScreenCanBeDrawnAndReadInMidFrame) {
    Screen screen;
    screen.Find("mark")->SetAnchoredPosition({200, -350});
    screen.Frame();
    screen.Find("text")->Get<Label>()->SetText("月の庭");
    // The new text has not been through a frame yet; DrawNow must lay it out and draw it just as
    // the following frame does.
    screen.stage.ScreenCamera().DrawNow();
    Pixels now = screen.stage.GetRenderer()->Read();
    screen.Frame();
    EXPECT_EQ(now.bytes, screen.Seen().bytes);
}

TEST(Stage, ASmallChangeLeavesTheRestOfTheScreenAlone) {
    Screen screen;
    // Paints the canvas red without the stage's knowledge. Wherever red is left after the next
    // frame, nothing was drawn again.
    screen.stage.GetRenderer()->Draw({}, {.world = {0, 0, 1, 1},
                                          .target = screen.stage.GetDisplay()->Canvas(),
                                          .clear = Color::Hex(0xFF0000)});
    screen.Find("mark")->SetAnchoredPosition({200, -350});
    screen.Frame();
    Pixels seen = screen.Seen();
    EXPECT_EQ(seen.At(100, 100)[0], 255);
    // Here 1334 units are 300 pixels high, about 0.225 each: 100 + 200 * 0.225 = 145 and 150 + 350
    // * 0.225 is about 229. This is the middle of the moved mark, whose white has a blue of 255.
    EXPECT_EQ(seen.At(145, 229)[2], 255);

    // Also when something moves on either side of it, as petals do all over a screen.
    screen.Find("mark")->SetAnchoredPosition({210, -350});
    screen.Find("picture")->SetAnchoredPosition({-250, 390});
    screen.Frame();
    // The picture lies up to the left and the mark down to the right, so one rectangle around both
    // would take in the pixel 100, 100. It is still red only if the two places are redrawn apart.
    // The index is row times width plus column, times four bytes.
    EXPECT_EQ(screen.Seen().bytes[(100 * 200 + 100) * 4], 255);
}

}  // namespace
