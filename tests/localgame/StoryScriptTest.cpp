/*
 * Compiles small story scripts together with a JSON table of names and checks either the scenes
 * that come out or the faults that are told. Scripts that are meant to be right go through Scenes,
 * which puts two opening lines in front, expects no fault and hands back the scenes of the
 * compiled ticket. Each scene carries the whole stage as it stands at one message, so most checks
 * compare neighbouring scenes. Wrong scripts go straight to CompileStory, and the line number at
 * the start of each fault counts the opening too.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "localgame/StoryScript.h"

namespace localgame {
namespace {

using rosarium::Json;
using testing::ElementsAre;
using testing::HasSubstr;

// The scripts may use only what is listed here. A name before 「 is looked up by "name" (ソレイ), a
// command by its key (@sorei), and "calm" becomes the bgm_cd 1003.
const char* const people = R"({
    "who": {"sorei": {"name": "ソレイ", "code": "1", "drawing": "1_sorei_court_front", "voice_sheet": "VOICE_STORY"},
            "yorin": {"name": "ヨリン", "code": "2", "drawing": "2_yorin_court_front", "voice_sheet": "VOICE_STORY_2"}},
    "others": ["%NAME%"], "expressions": {"smile": "smile", "sad": "sad"}, "voices": ["joy"],
    "music": {"calm": "1003"}, "sounds": {"door": "3001"}})";
const std::string opening = "@background gate\n@music calm\n";

// A fault only marks the test as failed and the ticket is parsed all the same, so look at the
// reported faults before any later mismatch.
Json Scenes(const std::string& script) {
    CompiledStory story = CompileStory("t", opening + script, Json::Parse(people));
    EXPECT_THAT(story.faults, ElementsAre());
    return Json::Parse(story.ticket.Text())["scenes"];
}

TEST(StoryScript, CarriesTheStageFromMessageToMessage) {
    Json scenes = Scenes(R"(
@sorei left
@cutin letter
ソレイ(smile joy)「来たか。
　待っていた。」
風が吹いた。
@sorei fade-out
@cutin off to-top
さようなら。
だれもいない。
)");
    ASSERT_EQ(scenes.Size(), 4u);
    // The line break inside 「」 reaches the client as a backslash and an n, two characters, and the
    // wide space that indents the second line is dropped.
    EXPECT_EQ(scenes[0].GetAsString("story_text"), "「来たか。\\n待っていた。」");
    EXPECT_EQ(scenes[0].GetAsString("name_window_text"), "ソレイ");
    EXPECT_EQ(scenes[0].GetAsString("voice_cd"), "sorei_joy");
    EXPECT_EQ(scenes[0]["characters"][0].GetAsInt("chara_effect", 0), 3);
    EXPECT_EQ(scenes[0].GetAsString("bgm_cd"), "1003");

    EXPECT_EQ(scenes[1]["background"].GetAsString("img_hash"), "gate.jpg");
    EXPECT_EQ(scenes[1]["characters"][0].GetAsInt("position_type", 0), 2);
    EXPECT_EQ(scenes[1]["characters"][0].GetAsString("changed_face_img"), "1_sorei_court_front_smile.png");
    EXPECT_EQ(scenes[1].GetAsInt("cut_in_effect", 0), 1) << "a cut-in that stays is shown";
    // Unlike the background, the people and the cut-in, these belong to one message and are not
    // carried into the next.
    for (auto once : {"name_window_text", "voice_cd", "bgm_cd"})
        EXPECT_TRUE(scenes[1][once].IsNull()) << once;

    // A fade-out still needs the person in the scene where it plays; only the scene after it has
    // nobody left.
    EXPECT_EQ(scenes[2]["characters"][0].GetAsInt("chara_effect", 0), 4);
    EXPECT_EQ(scenes[2].GetAsInt("cut_in_effect", 0), 11);
    EXPECT_EQ(scenes[3]["characters"].Size(), 0u);
    EXPECT_TRUE(scenes[3]["cut_in_file"].IsNull());
    // The last message leads nowhere, which is written as an empty code. The fallback "none" keeps
    // an absent key from passing for it.
    EXPECT_EQ(scenes[3].GetAsString("next_scene_cd", "none"), "");
}

TEST(StoryScript, ShowsAPictureInsteadOfTheStageAndPutsEverythingBack) {
    Json scenes = Scenes(R"(
@filter dark
@sorei left
はじまる。
@picture rose
薔薇がひらく。
ソレイ(smile)「きれいだ。」
@picture off
もどる。
)");
    struct Shown {
        const char* background;
        int effect;
        const char* filter;
        size_t people;
    };
    constexpr int none = 0, fadeIn = 3, fadeOut = 4;
    // One row for each message. The picture takes the background's place and drops the filter;
    // sorei is listed once more to fade out, then is gone. He speaks and smiles unseen in the
    // third, and the fourth brings back gate, filter and sorei, now with that smile.
    Shown expected[] = {{"gate.jpg", 1, "kuro", 1},
                        {"picture_rose.jpg", fadeIn, "", 1},
                        {"picture_rose.jpg", none, "", 0},
                        {"gate.jpg", fadeIn, "kuro", 1}};
    ASSERT_EQ(scenes.Size(), std::size(expected));
    for (size_t i = 0; i < scenes.Size(); ++i) {
        SCOPED_TRACE(i);
        EXPECT_EQ(scenes[i]["background"].GetAsString("img_hash"), expected[i].background);
        // The fallback is -1 because 0 is a real value here, the one for no effect.
        EXPECT_EQ(scenes[i]["background"].GetAsInt("effect", -1), expected[i].effect);
        EXPECT_EQ(scenes[i].GetAsString("filter"), expected[i].filter);
        EXPECT_EQ(scenes[i]["characters"].Size(), expected[i].people);
    }
    EXPECT_EQ(scenes[1]["characters"][0].GetAsInt("chara_effect", 0), fadeOut);
    EXPECT_EQ(scenes[3]["characters"][0].GetAsInt("chara_effect", 0), fadeIn);
    EXPECT_EQ(scenes[3]["characters"][0].GetAsString("changed_face_img"), "1_sorei_court_front_smile.png");
}

// The client draws the smaller number nearer.
TEST(StoryScript, PutsWhoeverIsInFrontBeforeTheOthers) {
    // The people come in the order they were named, so sorei is first and needs the greater number
    // to stand behind yorin.
    Json people = Scenes("@sorei center\n@yorin right in-front\nはい。")[0]["characters"];
    EXPECT_GT(people[0].GetAsInt("z_order", 0), people[1].GetAsInt("z_order", 0));
}

TEST(StoryScript, FollowsTheWaysOfAChoice) {
    // Messages are numbered through the script from t_001, whatever way they belong to: right
    // holds t_002 and t_003, left t_004, and meet is t_005. Yorin has to hide before meet, since
    // both ways must arrive there with the same stage.
    Json scenes = Scenes(R"(
どちらへ。
? 右 -> right
? 左 -> left
= right
@yorin
右だ。
@yorin hide
ひとりだ。
-> meet
= left
左だ。
= meet
着いた。
)");
    ASSERT_EQ(scenes.Size(), 5u);
    EXPECT_EQ(scenes[0]["answers"][0].GetAsString("next_scene_cd"), "t_002");
    EXPECT_EQ(scenes[0]["answers"][1].GetAsString("next_scene_cd"), "t_004");
    EXPECT_EQ(scenes[0]["answers"][1].GetAsInt("answer_no", 0), 2);
    EXPECT_EQ(scenes[2].GetAsString("next_scene_cd"), "t_005");
    EXPECT_EQ(scenes[3]["characters"].Size(), 0u) << "the left way begins as the question left the stage";
    // No arrow is written here: a way without one runs on into the message below it.
    EXPECT_EQ(scenes[3].GetAsString("next_scene_cd"), "t_005");
}

TEST(StoryScript, TellsEveryFaultWithItsLine) {
    std::pair<const char*, const char*> cases[] = {
        {"@backgruond hall", "3: '@backgruond'"},
        {"@sorei left twirl", "3: not understood: twirl"},
        {"@dress rags\n@sorei\nはい。", "5: sorei has no dress 'rags'"},
        {"@sorei\n@yorin center\nはい。", "4: sorei stands there already"},
        {"ソレエ「はい。」", "3: nobody is called 'ソレエ'"},
        {"ソレイ(smile)「はい。」", "3: ソレイ is not on the stage"},
        {"@music loud\nはい。", "3: 'loud' is not among the music"},
        {"はい。\n-> nowhere", "4: there is no message at 'nowhere'"},
        {"はい。\n? a -> x\nまだ。", "5: nobody comes here"},
        {"@background starlight\nはい。", "3: 'starlight' would count as extra wide"},
        {"@picture rose\nはい。\n@background hall\nはい。", "5: a picture is shown"},
        {"@picture off\nはい。", "3: no picture is shown"},
        {"@sorei\n風が吹いた。\n? a -> x\n= x\nはい。", "5: the choice shows ソレイ beside the line above"},
        {"はい。\n? a -> x\n? b -> y\n= x\n@yorin\nx\n-> y\n= y\ny",
         "9: whoever comes to 'y' from here sees"},
    };
    for (auto [script, fault] : cases) {
        auto faults = CompileStory("t", opening + script, Json::Parse(people)).faults;
        // Checked before faults[0] is read, which would be out of range in an empty list.
        ASSERT_FALSE(faults.empty()) << script;
        EXPECT_THAT(faults[0], HasSubstr(fault)) << script;
    }
    // The first fault does not end the compiling; both bad lines are told.
    EXPECT_EQ(CompileStory("t", "@x\n@y\n", Json::Parse(people)).faults.size(), 2u);
}

}  // namespace
}  // namespace localgame
