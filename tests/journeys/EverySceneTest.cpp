#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "platform/Folders.h"
#include "tests/journeys/SceneSample.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/services/BasicWebview.h"

using namespace rosarium;

namespace {

const SceneSample nameEntrySample{"NameEntryScene", {}, {.player = "newcomer"}};
const SceneSample prologueSample{"PrologueStoryScene", {}, {.player = "newcomer"}};
const SceneSample simpleStorySample{"SimpleStoryPlayerScene", [] { return SimpleStoryParam{"rehearsal"}; }};
const SceneSample webPageSample{"BasicWebviewScene",
                                [] { return BasicWebviewParam{.url = "about:blank", .title = "お知らせ"}; }};

std::set<std::string> BuiltScenes() {
    std::set<std::string> scenes;
    std::error_code missing;
    for (auto& file : std::filesystem::directory_iterator(Folders::Usual("").content / "layouts", missing))
        if (IsKnownScene(file.path().stem())) scenes.insert(file.path().stem());
    scenes.erase("BootScene");  // every journey begins there
    return scenes;
}

class EveryScene : public testing::TestWithParam<std::string> {};

// An error in the log fails a journey by itself, and so does a key that the table of texts lacks.
TEST_P(EveryScene, OpensAndTakesTaps) {
    auto found = SceneSample::All().find(GetParam());
    const SceneSample* sample = found != SceneSample::All().end() ? found->second : nullptr;
    Journey journey(sample ? sample->setup : JourneySetup());
    ASSERT_TRUE(journey.Open(GetParam(), sample && sample->argument ? sample->argument() : SceneArgument()));
    EXPECT_EQ(journey.Scene(), GetParam()) << "it led on at once: does it need a SceneSample?";
    journey.Wait(1);
    EXPECT_TRUE(journey.Settle());
    EXPECT_FALSE(journey.Find("_forceNoticeModal")) << "a request was refused, or a package did not come";

    static const std::regex rawKey(R"(^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$|\{\d[:}])");
    for (const std::string& text : journey.VisibleTexts())
        EXPECT_FALSE(std::regex_search(text, rawKey)) << text << " is not for a player's eyes";
}

INSTANTIATE_TEST_SUITE_P(Built, EveryScene, testing::ValuesIn(BuiltScenes()),
                         [](auto& scene) { return scene.param; });

TEST(SceneSamples, AreOfScenesThatExist) {
    for (auto& [scene, sample] : SceneSample::All()) EXPECT_TRUE(BuiltScenes().contains(scene)) << scene;
}

}  // namespace
