#include <gtest/gtest.h>

#include "Client.h"
#include "engine/layout/Layouts.h"
#include "platform/ScriptedPlatform.h"
#include "tests/Play.h"

using namespace engine;

namespace {

// Every layout file can be read without a complaint and built on every shape of screen.
class AllLayouts : public testing::TestWithParam<Play::Shape> {};

TEST_P(AllLayouts, CanBeBuilt) {
    Play play(GetParam().size);
    rosarium::StartClient(play.game, Platform::Scripted(), {});
    for (const std::string& name : play.layouts.Names()) {
        SCOPED_TRACE(name);
        TemplateRef layout = play.layouts.Find(name);
        ASSERT_TRUE(layout);
        Node& node = layout->Make(play.Canvas());
        play.game.ArrangeNow();
        node.Destroy();
    }
    play.TakeErrors();  // some blocks miss what only their users give them
    EXPECT_THAT(play.layouts.Problems(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Shapes, AllLayouts, testing::ValuesIn(Play::shapes));

}  // namespace
