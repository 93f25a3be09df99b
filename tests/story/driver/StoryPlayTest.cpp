/*
 * Plays short stories through the driver on a fake stage and checks what a reader would see, hear
 * and find in the backlog. Most tests write scenes as JSON text and hand them to Play, which
 * builds the ticket, records each scene that starts and runs one update of zero length; Tap and
 * Watch then carry the story on. Other tests drive single commands by hand, or resume a ticket in
 * the middle. Loops over cases begin each round with Restart or a fresh stage, so that nothing is
 * left over from the round before.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "localgame/StoryScript.h"
#include "story/driver/commands/FlowCommands.h"
#include "story/driver/commands/SelectCommands.h"
#include "story/driver/commands/SoundCommand.h"
#include "story/driver/commands/TextCommands.h"
#include "story/driver/ticket/ResumeSceneService.h"
#include "tests/story/driver/FakeStage.h"
#include "tests/story/driver/TicketText.h"

namespace rosarium {
namespace {

using stage::FakeImageLayer;
using Texts = std::vector<std::string>;

// Gives a bare member without braces, to be joined to others with commas. The text goes in
// unescaped, so a quote in it would break the JSON.
std::string Text(const std::string& text) { return fmt::format(R"("story_text": "{}")", text); }

// Puts one character at position 1, which the tests read back as center. The doubled braces are
// how fmt writes a single one.
std::string Character(int effect, const std::string& more = {}) {
    return fmt::format(
        R"("characters": [{{"position_type": 1, "chara_cd": "7", "main_chara_img": "aoi", "z_order": 0,
                           "chara_effect": {}{}{}}}])",
        effect, more.empty() ? "" : ", ", more);
}

// Holds the ticket being played, which tests question after the driver has run. Play does not
// clear the list of started scenes, so a test that plays several times and compares the whole list
// has to clear it.
struct StoryPlay : testing::Test, stage::FakeStage {
    void Play(const std::vector<std::string>& scenes) {
        ticket = MakeTicket(scenes);
        ticket->ForceToPause = false;
        // Has to be set before the driver gets the ticket, or the start of the first scene would
        // be missing from the list.
        ticket->OnSceneStart = [&](auto& scene) { started.push_back(scene.Code); };
        driver->SetCommandProvider(ticket);
        // No time passes here, so a test finds every movement and the typing of the text at their
        // very beginning.
        driver->Update(0);
    }

    std::shared_ptr<StoryTicket> ticket;
    Texts started;
};

TEST_F(StoryPlay, TypesEachMessageAndWaitsForTheReader) {
    Context().BlackBoard["NAME"] = "ひなた";
    Play({SceneText("a", "b", Text("%NAME%、おはよう") + R"(, "name_window_text": "葵")"),
          SceneText("b", "", Text("うん"))});
    EXPECT_EQ(ui.Seen(), "");
    EXPECT_EQ(ui.name, "葵");
    // The name is filled in before the letters are counted, so two letters are the first two of
    // ひなた and not of the placeholder.
    Watch(0.06f);
    EXPECT_EQ(ui.Seen(), "ひな");
    // While letters are still coming, a tap only completes the line; the next one turns the page.
    Tap();
    EXPECT_EQ(ui.Seen(), "ひなた、おはよう");
    EXPECT_TRUE(ui.isPromptOpen);
    Watch(10);
    EXPECT_EQ(started, Texts{"a"});
    // A line that is fully shown is not yet in the backlog; Rows stays empty while the reader is
    // still on it.
    EXPECT_TRUE(Context().TextLog.Rows().empty());

    Tap();
    EXPECT_EQ(started, (Texts{"a", "b"}));
    EXPECT_FALSE(ui.isPromptOpen);
    EXPECT_FALSE(ui.isNameOpen);
    // The last scene takes two taps as well, and the ticket is finished only after the second.
    Tap();
    EXPECT_FALSE(ticket->IsFinished());
    Tap();
    EXPECT_TRUE(ticket->IsFinished());
    ASSERT_EQ(Context().TextLog.Rows().size(), 2);
    EXPECT_EQ(Context().TextLog.Rows()[1].Index, 2);
}

// Splits the start of a scene in two: picture and music come first, while text, sound effect and
// voice wait until the pause is lifted.
TEST_F(StoryPlay, KeepsSoundAndTextBackUntilTheCurtainIsOpen) {
    images.isSlow = true;
    Play({SceneText("a", "",
                    Text("はじまり") + R"(, "bgm_effect": 1, "bgm_sheet": "B", "bgm_cd": "1", "se_effect": 1,
                    "se_sound_cd": "9", "voice_sheet": "V", "voice_cd": "1")")});
    // Play has cleared this flag, so it is set again while the picture is still loading. The pause
    // must not take hold before the picture is there.
    ticket->ForceToPause = true;
    Watch(1);
    EXPECT_FALSE(Context().IsPaused);
    images.isSlow = false;
    Watch(1);
    EXPECT_TRUE(Context().IsPaused);
    EXPECT_TRUE(bg.Image().isShown);
    EXPECT_EQ(sound.playing,
              (std::map<SoundChannelKind, std::string>{{SoundChannelKind::Bgm, "B/1 again and again"}}));
    EXPECT_EQ(ui.Seen(), "");

    // ForceToPause asks for the pause and IsPaused is the pause itself, so both are cleared.
    Context().IsPaused = ticket->ForceToPause = false;
    Watch(1);
    EXPECT_EQ(sound.playing[SoundChannelKind::Se], "BUILDIN_SE/9");
    EXPECT_EQ(sound.playing[SoundChannelKind::Voice], "V/1");
    EXPECT_EQ(ui.Seen(), "はじまり");
}

// Follows one question to each of its three answers. The third names a scene that does not exist,
// which ends the story.
TEST_F(StoryPlay, GoesWhereTheAnswerLeads) {
    std::string answers = R"("selection_view_flg": 1, "answers": [
        {"answer_no": 1, "answer_word": "はい、%NAME%", "next_scene_cd": "yes"},
        {"answer_no": 2, "answer_word": "いいえ", "next_scene_cd": "no"},
        {"answer_no": 3, "answer_word": "……", "next_scene_cd": "nowhere"}])";
    for (auto& [answer, way] : {std::pair{0, Texts{"a", "yes"}}, {1, {"a", "no"}}, {2, {"a"}}}) {
        Restart();
        started.clear();
        Context().BlackBoard["NAME"] = "葵";
        Play({SceneText("a", "", Text("どっち？") + ", " + Character(1) + ", " + answers),
              SceneText("yes", ""), SceneText("no", "")});
        bool isAccepted = false;
        SelectItemParam sent;
        // The return value decides whether the story may go on. Both locals are captured by
        // reference, so the test can change the verdict later and see what was sent last.
        ticket->OnSelectItem = [&](auto& param) {
            sent = param;
            return isAccepted;
        };
        Tap();
        Tap();
        ASSERT_TRUE(ui.IsModal());
        EXPECT_EQ(ui.choices.Items, (Texts{"はい、葵", "いいえ", "……"}));
        EXPECT_EQ(ui.choices.CharaCode, "7");
        // A tap is no answer: the Id that was sent stays 0 until something is chosen.
        Tap();
        Watch(1);
        EXPECT_EQ(sent.Id, 0);

        ui.Choose(answer);
        Watch(1);
        // Choose counts from zero but the Id is the answer_no, so choosing 0 sends 1.
        EXPECT_EQ(sent.Id, answer + 1);
        EXPECT_EQ(started, Texts{"a"});
        // Nothing is chosen again here. The refused answer is offered anew on a later update, and
        // now it leads on.
        isAccepted = true;
        Watch(1);
        EXPECT_EQ(started, way);
        EXPECT_EQ(ticket->IsFinished(), answer == 2);
    }
}

// Auto mode waits for the voice to end and then for a short while more, somewhere between 0.3 and
// 0.5 seconds.
TEST_F(StoryPlay, PagesByItselfInAutoMode) {
    std::string voice = R"("voice_sheet": "V", "voice_cd": "1")";
    Play({SceneText("a", "b", Text("あ") + ", " + voice), SceneText("b", "c"), SceneText("c", "d"),
          SceneText("d", "")});
    Context().AutoPagingMode = true;
    Watch(5);
    EXPECT_EQ(started, Texts{"a"});
    // Emptying the map stands for the end of the voice; until then five seconds were not enough to
    // turn the page.
    sound.playing.clear();
    Watch(0.3f);
    EXPECT_EQ(started, Texts{"a"});
    Watch(0.2f);
    EXPECT_EQ(started, (Texts{"a", "b"}));

    // A tap in auto mode switches the mode off and does not turn the page, so b stays however long
    // one watches.
    Tap();
    Watch(5);
    EXPECT_FALSE(Context().AutoPagingMode);
    EXPECT_EQ(started, (Texts{"a", "b"}));

    Context().AutoPagingMode = true;
    Watch(5);
    EXPECT_EQ(started, (Texts{"a", "b", "c", "d"}));
    // On reaching the last scene the mode switches itself off and leaves the final tap to the
    // reader.
    EXPECT_FALSE(Context().AutoPagingMode);
    EXPECT_FALSE(ticket->IsFinished());
}

TEST_F(StoryPlay, ATapBringsHiddenWindowsBackBeforeItReadsOn) {
    Play({SceneText("a", "b", Text("あいう")), SceneText("b", "")});
    ui.HideUserInterfaces();
    Watch(1);
    EXPECT_EQ(ui.Seen(), "");
    // The first tap only brings the windows back, and it takes a second one to complete the line.
    Tap();
    EXPECT_FALSE(ui.isHidden);
    Tap();
    EXPECT_EQ(ui.Seen(), "あいう");
}

TEST_F(StoryPlay, EndsWhenTheReaderLeaves) {
    Play({SceneText("a", "b", R"("se_effect": 3, "se_sound_cd": "rain")"), SceneText("b", "")});
    // Sound stops at once, before any further update. Later taps start no scene, and an aborted
    // ticket does not count as finished.
    driver->SetAbortFlag();
    EXPECT_TRUE(sound.playing.empty());
    Tap();
    Watch(1);
    EXPECT_TRUE(ticket->IsAborted());
    EXPECT_FALSE(ticket->IsFinished());
    EXPECT_EQ(started, Texts{"a"});
}

// Puts a layer into one line that can be compared: rounded x and y, scale, then a word if it is
// not fully opaque or not shown. An image at 474.6, -567 with scale 1 and opacity 0.5 gives "475
// -567 x1.0 faint". The test for an image comes first because the rest reads from it.
std::string Describe(const FakeImageLayer& layer) {
    if (!layer.GetImage()) return "gone";
    const stage::FakeImage& image = layer.Image();
    return fmt::format("{} {} x{:.1f}{}{}", std::lround(image.position.x), std::lround(image.position.y),
                       image.scale.x, image.color.Opacity == 1 ? "" : " faint",
                       image.isShown ? "" : " hidden");
}

TEST_F(StoryPlay, BringsCharactersInAndOut) {
    // Where each effect leaves the character at the end, effect 1 first, hence the minus one at
    // the lookup. Effects 9 to 12 end at the places where 5 to 8 begin, as the next test shows.
    const Texts expected = {"0 -567 x1.0",    "gone",           "0 -567 x1.0", "gone",
                            "0 -567 x1.0",    "0 -567 x1.0",    "0 -567 x1.0", "0 -567 x1.0",
                            "475 -567 x1.0",  "-475 -567 x1.0", "0 767 x1.0",  "0 -767 x1.0",
                            "0 -567 x1.0",    "0 -567 x1.0",    "0 -567 x1.0", "0 -567 x1.0",
                            "-105 -567 x1.0", "105 -567 x1.0",  "0 -567 x1.0"};
    // A tap cuts the movement short, and it has to leave the character exactly where waiting
    // would.
    for (bool isTapped : {false, true}) {
        for (int effect = 1; effect <= 19; ++effect) {
            Restart();
            // Scene a brings the same character in first, so that the effects that take it away
            // have something to work on.
            Play({SceneText("a", "b", Character(1)), SceneText("b", "", Character(effect))});
            Tap();
            ASSERT_EQ(started.back(), "b");
            isTapped ? Tap() : Watch(2);
            EXPECT_EQ(Describe(center), expected[effect - 1]) << effect << (isTapped ? " tapped" : "");
        }
    }
}

// Looks at the character straight after Play. No time has passed, so the layer still stands at the
// start of its movement; 13 and 14 begin too large and too small, and both settle at 1.0.
TEST_F(StoryPlay, BeginsWhereACharacterComesFrom) {
    for (auto& [effect, place] : {std::pair{5, "475 -567 x1.0"},
                                  {6, "-475 -567 x1.0"},
                                  {7, "0 767 x1.0"},
                                  {8, "0 -767 x1.0"},
                                  {13, "0 -567 x1.2"},
                                  {14, "0 -567 x0.8"}}) {
        Restart();
        Play({SceneText("a", "", Character(effect))});
        EXPECT_EQ(Describe(center), place) << effect;
    }
}

TEST_F(StoryPlay, BringsCutInsInAndOut) {
    // The picture's middle is at half the screen's height.
    const Texts expected = {"0 0 x1.0",    "0 0 x1.0",   "gone",       "0 0 x1.0", "gone",
                            "0 0 x1.0",    "0 0 x1.0",   "0 0 x1.0",   "0 0 x1.0", "475 0 x1.0",
                            "-475 0 x1.0", "0 767 x1.0", "0 -767 x1.0"};
    std::string cutIn = R"("cut_in_file": "letter.png", "cut_in_effect": )";
    // The effect is itself the index into the list, since 0 counts here too. Effects 2 and 4 take
    // the picture away.
    for (int effect = 0; effect <= 12; ++effect) {
        Restart();
        Play({SceneText("a", "b", cutIn + "0"), SceneText("b", "c", cutIn + std::to_string(effect)),
              SceneText("c", "")});
        Tap();
        Watch(1);
        EXPECT_EQ(Describe(cutin), expected[effect]) << effect;
        Tap();
        // Scene c names no cut-in, so whatever the effect has left on the layer must go.
        EXPECT_EQ(Describe(cutin), "gone");
    }
}

TEST_F(StoryPlay, ShowsACutInAsLargeAsItWasDrawn) {
    Play({SceneText("a", "b", R"("shake": 3)"), SceneText("b", "", R"("cut_in_file": "letter.png")")});
    Watch(5);
    // The shake leaves the whole stage enlarged for as long as the scene lasts, so the next scene
    // has to bring the scale back to 1 before its picture is seen.
    EXPECT_EQ(master.scale.x, 3);
    Tap();
    EXPECT_EQ(master.scale.x, 1);
}

TEST_F(StoryPlay, ShowsANewPictureAsItWasDrawn) {
    auto scene = [](auto code, auto next, const char* image, int effect) {
        return fmt::format(R"({{"scene_cd": "{}", "next_scene_cd": "{}",
                                "background": {{"img_hash": "{}", "effect": {}}}}})",
                           code, next, image, effect);
    };
    for (int leaving : {4, 5}) {  // fading away, turning white
        Restart();
        // The middle scene names the same picture again and only changes how it leaves; the third
        // brings a different one.
        Play({scene("a", "b", "room", 1), scene("b", "c", "room", leaving), scene("c", "", "st_garden", 1)});
        Tap();
        Watch(5);
        // The two effects end differently: 4 removes the image, while 5 keeps it, fully saturated.
        // The new picture must take over neither state.
        EXPECT_TRUE(leaving == 4 ? !bg.GetImage() : bg.Image().color.SaturationRatio == 1);
        Tap();
        EXPECT_EQ(bg.Image().name, "/st_garden");
        EXPECT_EQ(bg.Image().color.Opacity, 1);
        EXPECT_FALSE(bg.Image().color.SaturationFlag);
        EXPECT_TRUE(bg.Image().isShown);
        EXPECT_TRUE(bg.isExpanded);
    }
}

TEST_F(StoryPlay, FadesInABackgroundThatMoves) {
    Play({R"({"scene_cd": "a", "next_scene_cd": "",
              "background": {"img_hash": "room", "effect": 3, "init_position": "left", "move_direction": "right"}})"});
    EXPECT_EQ(bg.clearest, 0);
    Watch(1);
    EXPECT_EQ(bg.clearest, 1);
    // Fade and movement run together. Describe would add "faint" if the opacity had not reached 1
    // by now.
    EXPECT_EQ(Describe(bg), "275 -567 x1.0");
}

// The smaller depth is nearer.
TEST_F(StoryPlay, PutsTheHighestCharacterBehindTheOthers) {
    auto character = [](int position, int height) {
        return fmt::format(
            R"({{"position_type": {}, "chara_cd": "1", "main_chara_img": "aoi", "z_order": {}}})", position,
            height);
    };
    // The huge z_order belongs to the center character, which must end up behind the others
    // without its depth running out of range. The other two share a z_order and still need
    // different depths, the left one being nearer.
    Play({SceneText("a", "",
                    fmt::format(R"("characters": [{}, {}, {}])", character(1, 999'999'999), character(2, 0),
                                character(3, 0)))});
    EXPECT_LT(left.Image().position.z, right.Image().position.z);
    EXPECT_LT(right.Image().position.z, center.Image().position.z);
}

TEST_F(StoryPlay, IgnoresAColourThatIsNone) {
    for (auto& [color, expected] :
         {std::pair{"FF8000", 0xFF8000}, {"orange", 0xFFFFFF}, {"12 34", 0xFFFFFF}}) {
        Restart();
        // White is set beforehand, so a colour that cannot be read shows itself by leaving white
        // untouched. The scene goes on with its background all the same.
        ui.color = Color::White();
        Play({fmt::format(R"({{"scene_cd": "a", "next_scene_cd": "",
                               "background": {{"img_hash": "room", "base_color": "{}"}}}})",
                          color)});
        EXPECT_EQ(ui.color, Color::Hex(expected)) << color;
        EXPECT_TRUE(bg.GetImage());
    }
}

TEST_F(StoryPlay, KeepsTheScreensTonesFromSceneToScene) {
    Play({SceneText("a", "b", Character(1) + R"(, "change_color": "mono")"),
          SceneText("b", "c", Character(1) + R"(, "change_color": "sepia")"),
          SceneText("c", "", Character(1))});
    Watch(0.1f);
    EXPECT_EQ(center.Image().color.MonochromeRatio, 1);
    EXPECT_EQ(center.Image().color.ShadeColor, Color::White());
    Tap();
    // Checked right after the tap, before any time is watched, so the new tone has to be there
    // from the start, on character and background alike.
    EXPECT_EQ(center.Image().color.ShadeColor, Color::Hex(0xD69B74));
    EXPECT_EQ(bg.Image().color.ShadeColor, Color::Hex(0xD69B74));
    Tap();
    Watch(0.1f);
    // Scene c asks for no colour, which brings the normal colours back.
    EXPECT_EQ(center.Image().color.MonochromeRatio, 0);
    EXPECT_EQ(bg.Image().color.MonochromeRatio, 0);
}

// A value of every kind in each scene, those that mean nothing among them.
TEST_F(StoryPlay, SkipsThroughEverythingWithoutGettingStuck) {
    std::vector<std::string> scenes;
    // The counter runs through all cut-in and character effects, while the remainders mix the
    // rest. Scene 4, for example, has a missing picture, background effect 4, the filter kuro and
    // an unknown animation. Scene 19 leads to a scene 20 that does not exist, and so the story
    // ends.
    for (int i = 0; i < 20; ++i) {
        scenes.push_back(fmt::format(
            R"({{"scene_cd": "{0}", "next_scene_cd": "{1}", "story_text": "{0}", "cut_in_file": "c", "cut_in_effect": {0},
                 "background": {{"img_hash": "{2}", "effect": {3}, "scroll_x": 1,
                                 "init_position": "left", "move_direction": "right"}},
                 "characters": [{{"position_type": {3}, "chara_cd": "1", "main_chara_img": "{2}", "z_order": 1,
                                  "chara_effect": {0}, "shake_pattern": {0}, "shake_count": 2}}],
                 "bgm_effect": {3}, "bgm_cd": "1", "bgm_delay": 1, "se_effect": {3}, "shake": {3}, "flash_flg": 1,
                 "filter": "{4}", "textwindow_shake_flg": 1, "textwindow_shake_sec": 0.2,
                 "textwindow_shake_max_width": 9, "flip_1_effect_cd": "{5}", "popup_1_effect_cd": "heart",
                 "popup_1_position_x": 0, "popup_1_position_y": 0}})",
            i, i + 1, i % 3 ? "missing" : "room", i % 6, i % 2 ? "shiro" : "kuro",
            std::array{"rain", "unknown", "stop"}[i % 3]));
    }
    Play(scenes);
    Context().SkipMode = true;
    Watch(150);
    EXPECT_TRUE(ticket->IsFinished()) << "stuck in " << started.back();
    // Being finished is not enough: no command may still be running, and the shaken text window
    // must be back at its resting place.
    EXPECT_FALSE(driver->IsBusy());
    EXPECT_EQ(window.position, Vector3(0, -500));
}

// The scene leads to itself and lasts far less than one update. A single update of length 1 could
// go round many times, so the test allows one start per update: ten updates and the start in Play
// make at most 11.
TEST_F(StoryPlay, ShowsEachSceneOfACircleForAFrame) {
    Play({SceneText("a", "a", R"("auto_play_duration": 0.001)")});
    for (int i = 0; i < 10; ++i) driver->Update(1);
    EXPECT_GT(started.size(), 5);
    EXPECT_LE(started.size(), 11);
}

// The empty braces are the end iterator. A file that cannot be opened gives an empty string.
std::string ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator(file), {}};
}

// The folder is relative, so the test has to run from the directory that contains localgame. Each
// story is read twice, taking the first and then the last answer at every choice.
TEST_F(StoryPlay, ReadsEveryStoryOfTheLocalGameToItsEnd) {
    const std::filesystem::path folder = "localgame/stories";
    Json names = Json::Parse(ReadFile(folder / "names.json"));
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".story") continue;
        std::string code = entry.path().stem();
        auto script = localgame::CompileStory(code, ReadFile(entry.path()), names);
        for (bool takesLast : {false, true}) {
            Restart();
            // The compiled ticket is turned into text and parsed again, so it is read as JSON text
            // like any other ticket.
            ticket = StoryTicket::Create(Json::Parse(script.ticket.Text()));
            ASSERT_TRUE(ticket) << code;
            ticket->ForceToPause = false;
            driver->SetCommandProvider(ticket);
            Context().SkipMode = true;
            // The limit makes a story that goes round in a circle fail instead of running for
            // good.
            for (int frames = 0; frames < 60000 && !ticket->IsFinished(); ++frames) {
                driver->Update(frame);
                if (ui.IsModal()) ui.Choose(takesLast ? ui.choices.Items.size() - 1 : 0);
            }
            EXPECT_TRUE(ticket->IsFinished()) << code;
        }
    }
}

// The scene stays closed until its animation has loaded: even the background waits, and a tap
// changes nothing.
TEST_F(StoryPlay, WaitsForAnimationsAndIgnoresTapsMeanwhile) {
    animations.isSlow = true;
    Play({SceneText("a", "", Text("あ") + R"(, "flip_1_effect_cd": "rain")")});
    Tap();
    EXPECT_FALSE(bg.GetImage());
    EXPECT_TRUE(Context().AnimationManager.IsLoading(1));
    animations.isSlow = false;
    Watch(0.1f);
    EXPECT_TRUE(bg.GetImage());
}

TEST_F(StoryPlay, ANewAnimationTakesTheChannelOfOneThatStillLoads) {
    AnimationCommand late(1, "endless", {}), next(1, "rain", {});
    late.Start(Context());
    late.Update(Context());
    EXPECT_TRUE(late.IsBusy());
    next.Start(Context());
    // The older command is updated first. It must see that its channel has been taken and give up,
    // or it would stay busy waiting for its own animation.
    for (AnimationCommand* command : {&late, &next}) {
        command->Update(Context());
        EXPECT_FALSE(command->IsBusy());
    }
    EXPECT_EQ(animations.stage, std::multiset<std::string>{"rain"});
}

TEST_F(StoryPlay, ShowsThatAVoiceHasBegun) {
    auto command = SoundCommand::Play(SoundChannelKind::Voice, "V/1", SoundCommand::FadeIn(1), 0.5f);
    command->Start(Context());
    // The voice is to begin after 0.5 seconds. One update makes 0.3, which is too early; the
    // second makes 0.6, and only then is the window told.
    Context().DeltaTime = 0.3f;
    command->Update(Context());
    EXPECT_EQ(ui.voice, "");
    command->Update(Context());
    EXPECT_EQ(ui.voice, "V/1");
    EXPECT_EQ(sound.playing[SoundChannelKind::Voice], "V/1");
}

TEST_F(StoryPlay, KeepsOnlyLinesOfTheTicketInTheBacklog) {
    // Only the first command has an identity. The other one's text still appears in the window but
    // is left out of the backlog.
    TextCommand line(TextIdentity{"a"}, {}, "あ", {}), aside({}, {}, "い", {});
    for (TextCommand* command : {&line, &aside}) command->Start(Context());
    // Starting a command only notes its line; Commit moves it into Rows.
    Context().TextLog.Commit();
    ASSERT_EQ(Context().TextLog.Rows().size(), 1);
    EXPECT_EQ(Context().TextLog.Rows()[0].Text, "あ");
    EXPECT_EQ(ui.text, "い");
}

TEST_F(StoryPlay, TellsOfAnAnswerOnceItIsAccepted) {
    Play({SceneText("a", "b"), SceneText("b", "")});
    bool isAccepted = false;
    ticket->OnSelectItem = [&](auto&) { return isAccepted; };
    Texts told;
    SelectCommand command({}, "", {{"はい", {1, "a", "b"}}}, [&](auto& item) { told.push_back(item.Text); });
    command.Start(Context());
    ui.Choose(0);
    command.Update(Context());
    EXPECT_EQ(told, Texts{});
    isAccepted = true;
    // The same command asks again on its next update, without a new choice, and reports the item
    // only once the ticket has accepted it.
    command.Update(Context());
    EXPECT_EQ(told, Texts{"はい"});
}

// A saved position and what is expected after resuming there. The answer is the answer_no given at
// the choice, and the backlog holds the lines before the saved scene, not its own.
struct ResumeCase {
    const char* saved;
    Option<int> answer;
    Texts backlog;
    const char* first;
    std::string bgm;
};

TEST(StoryResume, GoesOnWhereAReadingStopped) {
    std::string choice = R"("selection_view_flg": 1, "answers": [
        {"answer_no": 1, "answer_word": "", "next_scene_cd": "c"}, {"answer_no": 2, "answer_word": "", "next_scene_cd": "a"}])";
    // Scene a leads to b, where answer 1 goes on through c to d and answer 2 goes back to a. Music
    // and rain begin in a, and c ends the music.
    const std::vector<std::string> scenes = {
        SceneText(
            "a", "b",
            Text("1") + R"(, "bgm_effect": 2, "bgm_sheet": "B", "bgm_cd": "1", "flip_1_effect_cd": "rain")"),
        SceneText("b", "", Text("2") + ", " + choice),
        SceneText("c", "d", Text("3") + R"(, "bgm_effect": 4, "cut_in_file": "letter", "cut_in_effect": 5)"),
        SceneText("d", "", Text("4") + R"(, "cut_in_file": "letter", "cut_in_effect": 1)"),
    };
    for (auto& [saved, answer, backlog, first, bgm] : {
             ResumeCase{"a", {}, {}, "a", "B/1 again and again"},
             ResumeCase{"b", {}, {"1"}, "b", "B/1 again and again"},
             ResumeCase{"d", 1, {"1", "2", "3"}, "d", ""},
             ResumeCase{"d", {}, {"1", "2"}, "d", ""},  // one that is not known, but there is only this way
             ResumeCase{"d", 2, {"1", "2"}, "d", "B/1 again and again"},  // it leads round in a circle
             ResumeCase{"lost", {}, {}, "a", "B/1 again and again"},
         }) {
        stage::FakeStage fresh;
        auto resumed = MakeTicket(scenes);
        resumed->ForceToPause = false;
        std::string begun;
        // Overwritten at each start, so it holds the latest scene; if the story ran on past the
        // saved one, the comparison would fail.
        resumed->OnSceneStart = [&](auto& scene) { begun = scene.Code; };
        fresh.driver->SetCommandProvider(
            ResumeSceneService::Resume(fresh.Context(), resumed, Option<std::string>(saved), answer));
        fresh.Watch(1);
        Texts read;
        for (auto& row : fresh.Context().TextLog.Rows()) read.push_back(row.Text);
        EXPECT_EQ(read, backlog) << saved;
        EXPECT_EQ(begun, first) << saved;
        EXPECT_EQ(fresh.sound.playing[SoundChannelKind::Bgm], bgm) << saved;
        // The rain was started in a and never stopped, so it has to be there in every case.
        EXPECT_TRUE(fresh.Context().AnimationManager.IsPlaying(1));
        EXPECT_EQ(fresh.cutin.GetImage() != nullptr, begun == "d");
    }
}

TEST_F(StoryPlay, BringsBackOnlyWhatWasThereAtLast) {
    ticket = MakeTicket({SceneText("a", "b", R"("flip_1_effect_cd": "rain", "cut_in_file": "letter")"),
                         SceneText("b", "c"), SceneText("c", "", R"("flip_1_effect_cd": "stop")")});
    // Keeps animations from loading during the resume. Rain that was started for scene a, although
    // c stops it, would turn up on the stage once they load again.
    animations.isSlow = true;
    driver->SetCommandProvider(ResumeSceneService::Resume(Context(), ticket, std::string("c"), {}));
    Watch(0.1f);
    animations.isSlow = false;
    Watch(0.1f);
    // ForceToPause is not cleared in this test, unlike in the others, so the story pauses once it
    // is ready.
    EXPECT_TRUE(Context().IsPaused);
    EXPECT_TRUE(animations.stage.empty());
    // The cut-in of a is gone again by b, so its picture must not even be loaded.
    EXPECT_EQ(images.loads, Texts{"bg:/room"});
}

}  // namespace
}  // namespace rosarium
