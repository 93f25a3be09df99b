/*
 * Checks when scenes replace each other and when a scene is given a canvas. Layout files in a
 * temporary folder serve as scenes, found by their file names. Load only notes the wish and tells
 * whether the scene exists; the change itself happens in the next Frame, which removes the old
 * scene, reports it and then reports the new one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/layout/Layouts.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/view/Camera.h"
#include "platform/Folders.h"

using namespace engine;

namespace {

// Has the last word: another scene, and something that is to outlive its own.
class Leaver : public Component {
    // Runs in the middle of a change of scenes. Its Load must wait for the following frame, and
    // the node it adds must not be cleared away with the scene that is going.
    void Destroyed() override {
        GetGame().Keep<Scenes>().Load("Third");
        GetGame().SceneRoot().AddChild("farewell");
    }
};
REGISTER_COMPONENT(Leaver);

TEST(Scenes, TakeEachOthersPlaceInTheNextFrame) {
    TemporaryFolder folder;
    std::ofstream(folder.Path() / "First.ui") << "Leaver { }";
    for (auto name : {"Second.ui", "Third.ui"}) std::ofstream(folder.Path() / name) << "Node { }";
    Game game;
    game.Keep<Layouts>().AddFolder(folder.Path());
    Scenes& scenes = game.Keep<Scenes>();
    std::vector<std::string> told;
    // The handlers belong to the lasting root, as anything below a scene would go with it.
    scenes.onUnloaded.Subscribe(game.LastingRoot(), [&](auto& name) { told.push_back("-" + name); });
    scenes.onActiveChanged.Subscribe(game.LastingRoot(), [&](auto&, auto& name) { told.push_back(name); });

    EXPECT_TRUE(scenes.Load("First"));
    EXPECT_EQ(scenes.Active(), "");
    game.Frame(0.1);
    EXPECT_EQ(scenes.Active(), "First");
    scenes.Load("Third");
    scenes.Load("Second");
    game.Frame(0.1);
    // Leaver has asked for the third scene during this frame, but that does not displace the
    // second, which was already on its way.
    EXPECT_EQ(scenes.Active(), "Second") << "the last one asked for";
    EXPECT_TRUE(game.SceneRoot().Find("farewell"));
    game.Frame(0.1);
    EXPECT_THAT(told, testing::ElementsAre("First", "-First", "Second", "-Second", "Third"));
    // An unknown name is refused and leaves the active scene as it is.
    EXPECT_FALSE(scenes.Load("Nowhere"));
    game.Frame(0.1);
    EXPECT_EQ(scenes.Active(), "Third");
}

TEST(Scenes, GetACanvasUnlessTheyArrangeTheirOwn) {
    // A canvas at the root or directly below it counts as the scene's own arrangement; one deeper
    // down does not, and the scene gets another.
    for (auto [layout, getsOne] : {std::pair{"Node { }", true},
                                   {"Node { Node { Canvas { } } }", true},
                                   {"Node { Canvas { } }", false},
                                   {"Canvas { }", false}}) {
        TemporaryFolder folder;
        std::ofstream(folder.Path() / "Garden.ui") << layout;
        Game game;
        game.Keep<Layouts>().AddFolder(folder.Path());
        // Counts the canvases of the bare layout, so that the check needs just one more or none:
        // the second case has 1 and must end with 2.
        size_t own = game.Keep<Layouts>().Find("Garden")->Root().MakeCopy()->GetAllBelow<Canvas>(true).size();
        game.Keep<Scenes>().Load("Garden");
        game.Frame(0.1);
        EXPECT_EQ(game.SceneRoot().GetAllBelow<Canvas>().size(), own + getsOne) << layout;
    }
}

}  // namespace
