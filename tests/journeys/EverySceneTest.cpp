/*
 * Opens each scene that SceneSample lists in a journey of its own, and checks that it stays there,
 * settles, and shows neither the notice nor a raw text key. A second test goes the other way, from
 * the samples to the scenes.
 */
#include <gtest/gtest.h>

#include <regex>

#include "tests/journeys/SceneSample.h"

using namespace rosarium;

namespace {

class EveryScene : public testing::TestWithParam<std::string> {};

// An error in the log fails a journey by itself, and so does a key that the table of texts lacks.
TEST_P(EveryScene, OpensAndTakesTaps) {
    const SceneSample& sample = SceneSample::Of(GetParam());
    Journey journey(sample.setup);
    ASSERT_TRUE(journey.Open(GetParam(), sample.Argument()));
    EXPECT_EQ(journey.Scene(), GetParam()) << "it led on at once: does it need a SceneSample?";
    journey.Wait(1);
    EXPECT_TRUE(journey.Settle());
    EXPECT_FALSE(journey.Find("_forceNoticeModal")) << "a request was refused, or a package did not come";

    // Finds a text such as SHOP_BUY_1, and a placeholder left open such as {0} or {0:N}. A single
    // word such as OK has no underscore and passes.
    static const std::regex rawKey(R"(^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$|\{\d[:}])");
    for (const std::string& text : journey.VisibleTexts())
        EXPECT_FALSE(std::regex_search(text, rawKey)) << text << " is not for a player's eyes";
}

// The scene's name becomes part of the test's name, where gtest takes only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Built, EveryScene, testing::ValuesIn(SceneSample::Scenes()),
                         [](auto& scene) { return scene.param; });

TEST(SceneSamples, AreOfScenesThatExist) {
    for (auto& [scene, sample] : SceneSample::All())
        EXPECT_TRUE(SceneSample::Scenes().contains(scene)) << scene;
}

}  // namespace
