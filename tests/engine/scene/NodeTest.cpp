/*
 * Checks nodes, their components and the frame that drives them: the order of hooks, copying,
 * placing, reparenting, and changes made in the middle of a frame. A Witness reports its hooks
 * through the global `lived` into the fixture's `told`, which a test empties with Take() between
 * steps. Its optional onStart and onUpdate let a test act from inside a hook. The last test uses a
 * game of its own, without the fixture.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

using namespace engine;

namespace {

std::vector<std::string>* lived = nullptr;

// Tells what happens to it, and refers to another part of its tree.
class Witness : public Component {
  public:
    // Only `other` is described. `state` is not, and the copy test still expects its value in the
    // copy.
    static void Describe(Description& d) { d.Field("friend", &Witness::other); }
    Ref<Node> other;
    int state = 0;
    std::function<void()> onStart, onUpdate;
    Signal<> changed;
    RoutineHandle routine;
    Tween::Handle tween;

    void Created() override { Tell("created"); }
    void Enabled() override { Tell("enabled"); }
    void Start() override {
        Tell("start");
        if (onStart) onStart();
    }
    void Update() override {
        Tell("update");
        if (onUpdate) onUpdate();
    }
    void Disabled() override { Tell("disabled"); }
    void Destroyed() override { Tell("destroyed"); }

  private:
    void Tell(const char* what) {
        // Silent while no fixture listens, as during the teardown of its game.
        if (lived) lived->push_back(what);
    }
};
REGISTER_COMPONENT(Witness);

class NodeTest : public testing::Test {
  protected:
    NodeTest() { lived = &told; }
    // Runs before the members are destroyed, so the hooks called while `game` goes down no longer
    // write into `told`.
    ~NodeTest() override { lived = nullptr; }
    // Empties the record as it returns it, so each check sees what happened since the one before.
    std::vector<std::string> Take() { return std::exchange(told, {}); }

    std::vector<std::string> told;
    Game game;
    Node& root = game.SceneRoot();
};

using Told = std::vector<std::string>;

// Created comes with Add, even on a hidden node; enabled and disabled come within SetActive. Start
// waits for the next frame and comes once, so hiding and showing again brings only enabled and
// update.
TEST_F(NodeTest, ComponentsLiveInOrder) {
    Node& node = root.AddChild("node");
    node.SetActive(false);
    node.Add<Witness>();
    EXPECT_EQ(Take(), Told{"created"});
    game.Frame(0.1);
    EXPECT_EQ(Take(), Told{});
    node.SetActive(true);
    EXPECT_EQ(Take(), Told{"enabled"});
    game.Frame(0.1);
    // The extra parentheses keep the macro from splitting its arguments at the comma inside the
    // braces.
    EXPECT_EQ(Take(), (Told{"start", "update"}));
    node.SetActive(false);
    node.SetActive(true);
    game.Frame(0.1);
    EXPECT_EQ(Take(), (Told{"disabled", "enabled", "update"}));
    node.Destroy();
    EXPECT_EQ(Take(), (Told{"disabled", "destroyed"}));
}

TEST_F(NodeTest, WhatBecomesActiveInAFrameStartsBeforeItIsDrawn) {
    Node& first = root.AddChild();
    first.Add<Witness>().onUpdate = [&] {
        // The size check makes this happen once: afterwards the root has two children.
        if (root.Children().size() == 1) root.AddChild().Add<Witness>();
    };
    bool startedBeforeDrawing = false;
    // Counted inside the Draw phase, because after the frame it could no longer be told whether
    // the second start came before or after drawing.
    game.At(Game::Phase::Draw, [&] { startedBeforeDrawing = std::ranges::count(told, "start") == 2; });
    game.Frame(0.1);
    EXPECT_TRUE(startedBeforeDrawing);
}

// As a screen does that measures itself, or takes a picture, before it makes its rows.
TEST_F(NodeTest, WhatComesAfterEverythingWasMadeReadyStartsAsWell) {
    Ref<Witness> late;
    root.AddChild().Add<Witness>().onStart = [&] {
        // Called from within a Start, this makes the two witnesses below ready early. The one
        // added next comes after that pass and must not be missed by the one still under way.
        game.MakeReady();
        late = root.AddChild().Add<Witness>();
    };
    root.AddChild().Add<Witness>();
    root.AddChild().Add<Witness>();
    game.Frame(0.1);
    // Four witnesses, four starts and four updates: one left out or run twice would change the
    // sum.
    EXPECT_EQ(std::ranges::count(told, "start"), 4);
    EXPECT_EQ(std::ranges::count(told, "update"), 4);
}

TEST_F(NodeTest, AnObjectMayDestroyItselfAndGoOn) {
    Node& node = root.AddChild();
    Witness& witness = node.Add<Witness>();
    Ref<Witness> ref = witness;
    std::string after;
    // The function belongs to the witness it destroys. `text` is part of that function and is read
    // after Destroy(), so the object has to stay in memory until the call returns, though the Ref
    // is empty after the frame.
    witness.onUpdate = [&, text = std::string("captured, and long enough to live on the heap")] {
        witness.GetNode().Destroy();
        after = text;
    };
    game.Frame(0.1);
    EXPECT_FALSE(ref);
    EXPECT_EQ(after, "captured, and long enough to live on the heap");
    EXPECT_TRUE(root.Children().empty());
}

TEST_F(NodeTest, ACopyKeepsStateAndRefersToItsOwnParts) {
    Node& outside = root.AddChild("outside");
    Node& tree = root.AddChild("tree");
    Node& leaf = tree.AddChild("leaf");
    Witness& inner = tree.Add<Witness>();
    inner.state = 7;
    // This reference points inside the copied tree and has to lead to the copy's own leaf; the one
    // set on the leaf points outside and has to stay as it is.
    inner.other = leaf;
    leaf.Add<Witness>().other = outside;
    int heard = 0;
    inner.changed.Subscribe(inner, [&] { ++heard; });
    // The lambda captures nothing, so its routine may outlive the temporary it was called on. Nine
    // seconds keep it and the tween from ending by themselves during the test.
    inner.routine = inner.StartRoutine([]() -> Routine<> { co_await Seconds(9); }());
    inner.tween = Tween(inner).Scale(2, 9).Play();

    Node& copy = tree.Copy();
    Witness& copied = *copy.Get<Witness>();
    EXPECT_EQ(copied.state, 7);
    EXPECT_EQ(copied.other.Get(), copy.Children()[0].get());
    EXPECT_EQ(copy.Children()[0]->Get<Witness>()->other.Get(), &outside);
    EXPECT_EQ(&copied.GetNode(), &copy);
    // What was added at run time stays with the old one.
    copied.changed();
    // Had the copy taken over the handles, stopping them would stop the routine and the tween of
    // the original.
    copied.routine.Stop();
    copied.tween.Stop();
    EXPECT_EQ(heard, 0);
    EXPECT_TRUE(inner.routine.IsRunning() && inner.tween.IsPlaying());
    // With the original gone, a reference that still led into its tree would be empty.
    tree.Destroy();
    game.Frame(0.1);
    EXPECT_TRUE(copied.other);
}

TEST_F(NodeTest, PlacesFollowAnchorsAtOnce) {
    Node& screen = root.AddChild();
    screen.SetSize({750, 1334});
    Node& bar = screen.AddChild();
    // The insets are left, top, right, bottom: 750 - 10 - 30 = 710 and 1334 - 20 - 40 = 1274. The
    // screen is centred on the origin, so the lower left corner is at -375 + 10 = -365 and -667 +
    // 40 = -627.
    bar.Stretch(10, 20, 30, 40);
    EXPECT_EQ(bar.Size(), (Vector2{710, 1274}));
    EXPECT_EQ(bar.WorldCorners()[0], (Vector2{-365, -627}));
    screen.SetSize({1024, 1366});
    EXPECT_EQ(bar.Size(), (Vector2{984, 1306}));

    Node& corner = screen.AddChild();
    // Anchor and pivot both sit in the upper right corner, at (512, 683) on a screen of 1024 by
    // 1366. Eight less each way gives (504, 675), and a pivot at the origin lies (-512, -683) from
    // the anchor.
    corner.SetAnchors({1, 1}, {1, 1});
    corner.SetPivot({1, 1});
    corner.SetSize({100, 50});
    corner.SetAnchoredPosition({-8, -8});
    EXPECT_EQ(corner.WorldCorners()[2], (Vector2{504, 675}));
    corner.SetWorldPosition({0, 0, 0});
    EXPECT_EQ(corner.AnchoredPosition(), (Vector2{-512, -683}));
}

TEST_F(NodeTest, ReparentingKeepsTheWorldPlaceWhenAsked) {
    Node& turned = root.AddChild();
    turned.SetLocalPosition({100, 50, 4});
    turned.SetRotation(90);
    turned.SetScale(2);
    Node& parent = turned.AddChild();
    // Plain, mirrored and uneven scales. A mirrored x equals a mirrored y with half a turn, so the
    // rotation and the sign of the scale are checked as well as the matrix.
    for (Vector3 scale : {Vector3{1, 1, 1}, Vector3{-1, 1, 1}, Vector3{0.5f, -3, 2}}) {
        Node& node = root.AddChild();
        node.SetLocalPosition({120, 50, 10});
        node.SetScale(scale);
        Affine before = node.World();
        node.SetParent(parent, true);
        Affine after = node.World();
        for (auto part : {&Affine::a, &Affine::b, &Affine::c, &Affine::d, &Affine::tx, &Affine::ty}) {
            EXPECT_NEAR(after.*part, before.*part, 0.001f);
        }
        EXPECT_NEAR(node.WorldDepth(), 10, 0.001f);
        // Depth 10 under a parent at 4 with scale 2 is (10 - 4) / 2 = 3.
        EXPECT_EQ(node.LocalPosition().z, 3) << "all scales above count";
        EXPECT_NEAR(node.Rotation().z, -90, 0.001f) << "mirrored, not turned around";
        node.SetParent(root, true);
        EXPECT_NEAR(node.Scale().x, scale.x, 0.001f);
        EXPECT_NEAR(node.Scale().z, scale.z, 0.001f);
    }
    std::vector<std::string> errors;
    LogListener listener([&](auto, auto, std::string_view text) { errors.emplace_back(text); });
    // `parent` is a child of `turned`, so this would close a ring. The move is refused: `turned`
    // stays under the root and one error is logged.
    turned.SetParent(parent);
    EXPECT_EQ(turned.Parent(), &root);
    EXPECT_EQ(errors.size(), 1u);
}

TEST(Game, PartsOfTheFrameAndManagersMayAskForOthers) {
    struct Late {};
    struct Manager {
        // Runs while the game is being torn down, so Game::Current() and Keep() have to work until
        // the last manager is gone.
        ~Manager() { Game::Current().Keep<Late>(); }
    };
    Game game;
    game.Keep<Late>();
    game.Keep<Manager>();
    std::string told;
    game.At(Game::Phase::Begin, [&, text = std::string("long enough to live on the heap")] {
        // Nine handlers join the phase whose handler is running. If the list grew by moving that
        // handler, `text`, read afterwards, would be lost. The new ones run in the same frame,
        // after the present one, hence nine dots behind the text.
        for (int i = 0; i < 9; ++i) Game::Current().At(Game::Phase::Begin, [&] { told += "."; });
        told += text;
    });
    game.Frame(0.1);
    EXPECT_EQ(told, "long enough to live on the heap.........");
}

}  // namespace
