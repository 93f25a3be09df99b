/*
 * Checks the sound system by listening to what a scripted platform would play. The test sound
 * grows louder in ten steps over one second, so a measured loudness tells both which place is
 * heard and whether fading, muting or volume changed it. The fixture collects the names of ended
 * cues through CompletionDelegate, and the order in that list is part of what is tested. Time
 * moves in two ways: Wait steps the game, while Listen draws sound from the platform. The later
 * tests use PackageFixture to check sounds that come from downloaded packages.
 */
#include <gmock/gmock.h>

#include "assets/sound/HardCodedVoices.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/SoundPlayers.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "engine/layout/Scenes.h"
#include "engine/loop/Loop.h"
#include "platform/ScriptedPlatform.h"
#include "tests/assets/PackageFixture.h"
#include "ui/actions/ActionRunner.h"

using namespace rosarium;
using testing::ElementsAre;

namespace {

constexpr auto Bgm = SoundChannelKind::Bgm, Se = SoundChannelKind::Se, Speech = SoundChannelKind::Voice;

using SheetStatus = SonarSoundSubSystem::AddCueSheetStatus;

struct SoundServiceTest : testing::Test {
    SoundServiceTest() {
        game.At(Game::Phase::Deliver, [this] { platform.Deliver(game.Time().Delta()); });
        // A second of an even tone that grows louder in ten steps: the loudness tells the place.
        std::filesystem::path steps = "tests/platform/fixtures/steps.ogg";
        sound.AddCueSheet("TEST", {{"1", steps}, {"2", steps}, {"3", steps}});
        sound.CompletionDelegate = [this](const std::string& cue) { ended.push_back(cue); };
        // At full volume a loudness of 1 to 10 is the step that is being heard.
        sound.Volume().SetBgm(1);
    }
    // Steps of 0.05 seconds, rounded up: 0.1 takes two frames, 0.12 takes three.
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.05) game.Frame(0.05);
    }
    // The next tenth of a second, in tenths of the loudest that there is.
    int Loudness() {
        // Brings what was just asked for to the platform without letting game time pass.
        game.Frame(0);
        float most = 0;
        for (float sample : platform.sound->Listen(0.1)) most = std::max(most, std::abs(sample));
        // A peak of 0.46 gives 0.46 * 10 / 0.92 = 5, the fifth step.
        return int(std::lround(most * 10 / loudest));
    }
    static constexpr float loudest = 0.92f;

    Game game;
    // Members are built in this order, so the scripted platform is in place before the sound
    // system is asked for.
    Platform& platform = game.Keep<Platform>(Platform::Scripted());
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    std::vector<std::string> ended;
};

const SoundFadeSetting halfASecond{SoundFadeKind::FadeInOut, 500, 500};

TEST_F(SoundServiceTest, TheSameMusicGoesOn) {
    sound.Play(Bgm, "TEST/1", true);
    // A braced list is evaluated from left to right, so these are three tenths in a row.
    EXPECT_THAT((std::vector{Loudness(), Loudness(), Loudness()}), ElementsAre(1, 2, 3));
    sound.Play(Bgm, "TEST/1", true, halfASecond);
    EXPECT_EQ(Loudness(), 4);
    sound.Pause(Bgm, true);
    // The pause takes hold during this tenth, so its result is dropped. It uses up step 5, which
    // is why the music goes on with 6.
    Loudness();
    EXPECT_EQ(Loudness(), 0);
    sound.Play(Bgm, "TEST/1", true);
    EXPECT_EQ(Loudness(), 6) << "also from a pause";
    EXPECT_THAT(ended, ElementsAre());
}

TEST_F(SoundServiceTest, FadesFromOneMusicToTheNext) {
    sound.Play(Bgm, "TEST/1", false, halfASecond);
    // Six tenths outlast the fade of half a second, so the seventh is heard in full.
    for (int i = 0; i < 6; ++i) Loudness();
    EXPECT_EQ(Loudness(), 7);
    sound.Play(Bgm, "TEST/2", false, halfASecond);
    // The end is told when the next music begins, not when the old one has faded out.
    EXPECT_THAT(ended, ElementsAre("1"));
    EXPECT_GE(Loudness(), 6) << "the old one is still heard";
    for (int i = 0; i < 4; ++i) Loudness();
    // The sixth tenth of the new music, after one measured and four dropped, when both fades are
    // over.
    EXPECT_EQ(Loudness(), 6) << "the new one alone";
    sound.Stop(Bgm, true);
    EXPECT_FALSE(sound.IsPlaying(Bgm));
    Loudness();
    EXPECT_EQ(Loudness(), 0);
}

TEST_F(SoundServiceTest, TheOldestEffectMakesRoom) {
    sound.Play(Se, "TEST/1", false);
    Wait(0.1);
    sound.Play(Se, "TEST/2", true);
    Wait(0.1);
    // Two effects sound at once, and the third ends the one that began first, loop or not. The
    // waits between them make their ages differ.
    sound.Play(Se, "TEST/3", false);
    EXPECT_FALSE(sound.IsPlaying(Se, "TEST/1"));
    EXPECT_TRUE(sound.IsPlaying(Se, "TEST/2") && sound.IsPlaying(Se, "TEST/3"));
    sound.StopLoop(Se, true);
    sound.Stop(Se, "OTHER/3", true);  // cues are told apart by their last part
    EXPECT_THAT(ended, ElementsAre("1", "2", "3"));
}

TEST_F(SoundServiceTest, PreparedSoundsNeedNoReading) {
    std::string tone = ReadFile("tests/platform/fixtures/steps.ogg").value();
    int reads = 0;
    auto read = [&] {
        ++reads;
        return tone;
    };
    sound.AddCueSheet("LINES", {{"1", read}, {"2", read}, {"3", read}});
    sound.Prepare({"LINES/1", "LINES/2", "LINES/missing"});
    game.Frame(0);
    sound.Prepare({"LINES/2", "LINES/3"});
    game.Frame(0);
    // The first call reads 1 and 2. The second keeps 2, reads 3 and lets go of 1, and the missing
    // cue costs no reading.
    EXPECT_EQ(reads, 3);
    sound.Play(Speech, "LINES/2", false);
    EXPECT_EQ(Loudness(), 1);
    EXPECT_EQ(reads, 3);
    sound.Play(Speech, "LINES/1", false);
    game.Frame(0);
    EXPECT_EQ(reads, 4) << "forgotten with the second call";
}

TEST_F(SoundServiceTest, EveryEndIsToldOnce) {
    sound.Play(Speech, "TEST/1", false);
    // The sound lasts a second: nothing has ended after 0.8, and after another 0.5 it has. The
    // Stop that follows must not tell the end again.
    Wait(0.8);
    EXPECT_THAT(ended, ElementsAre());
    Wait(0.5);
    sound.Stop(Speech);
    EXPECT_THAT(ended, ElementsAre("1"));

    game.Frame(0);
    sound.Play(Speech, "TEST/missing", false);
    sound.Play(Speech, "MISSING/2", false);
    // Without a sheet and a cue in the name no end is told, unlike for the two above, whose ends
    // come later.
    sound.Play(Speech, "no name", false);
    EXPECT_THAT(ended, ElementsAre("1")) << "never inside Play";
    Wait(0.5);
    EXPECT_THAT(ended, ElementsAre("1", "missing", "2"));
}

TEST_F(SoundServiceTest, WhoeverHearsAnEndMayDoAnything) {
    sound.Play(Bgm, "TEST/1", false);
    // Playing 2 ends 1, and this handler then starts 3 from inside that Play. So 2 ends at once in
    // its turn, and the handler removes the sheets while 3 is sounding.
    sound.CompletionDelegate = [&](const std::string& cue) {
        ended.push_back(cue);
        if (cue == "1") sound.Play(Bgm, "TEST/3", false);
        if (cue == "2") sound.RemoveAllCueSheet();
    };
    sound.Play(Bgm, "TEST/2", false);
    EXPECT_TRUE(sound.IsPlaying(Bgm, "TEST/3")) << "what was played last";
    EXPECT_THAT(ended, ElementsAre("1", "2"));
    // Cue 3 plays to its end although its sheet is gone.
    Wait(1.2);
    EXPECT_THAT(ended, ElementsAre("1", "2", "3"));
}

TEST_F(SoundServiceTest, VolumesAreKeptAndMutingIsNot) {
    EXPECT_EQ(sound.Volume().Se(), 0.5f);
    sound.Mute(true);
    sound.Play(Bgm, "TEST/1", false);
    EXPECT_EQ(Loudness(), 0);
    sound.Mute(false);
    // Muted music goes on unheard: step 1 was silent, step 2 is dropped here, and step 3 is
    // measured.
    Loudness();
    EXPECT_EQ(Loudness(), 3);
    sound.Volume().SetBgm(0.5f);
    Loudness();
    // Step 5 at half volume is 2.5. Loudness rounds to whole tenths, so both 2 and 3 must pass.
    EXPECT_NEAR(Loudness(), 2.5, 0.6);

    Preferences& kept = *platform.preferences;
    EXPECT_EQ(kept.GetFloat("BgmVolume"), 0.5f);
    EXPECT_EQ(kept.GetInt("IsMute"), 0);
    // Muting counts as a change that is not stored, and Revert takes it back to what the
    // preferences hold.
    sound.Mute(true);
    EXPECT_EQ(kept.GetInt("IsMute"), 0);
    EXPECT_TRUE(sound.Volume().IsModified());
    sound.Volume().Revert();
    EXPECT_FALSE(sound.Volume().IsMute());
}

TEST_F(SoundServiceTest, CueSheetsComeAndGo) {
    EXPECT_TRUE(sound.IsSoundAvailable("BUILDIN_SE/2001"));
    EXPECT_EQ(sound.AddCueSheet("BUILDIN_SE"), SheetStatus::AlreadyRegistered);
    // A name that leads out of the sound folder is refused even where it would come back to an
    // existing sheet.
    for (const char* name : {"MISSING", "../sound/BUILDIN_SE", "..", ""}) {
        EXPECT_EQ(sound.AddCueSheet(name), SheetStatus::CueFileNotFound) << name;
    }
    EXPECT_FALSE(sound.IsSoundAvailable("../sound/BUILDIN_SE/2001"));

    sound.Play(Se, "TEST/1", false);
    // Takes away the sheets that were added, while the built-in ones stay.
    sound.RemoveAllCueSheet();
    EXPECT_FALSE(sound.IsSoundAvailable("TEST/1"));
    EXPECT_TRUE(sound.IsSoundAvailable("BUILDIN_VOICE/1001"));
    Wait(0.8);
    EXPECT_TRUE(sound.IsPlaying(Se)) << "what sounds is played to its end";
}

TEST_F(SoundServiceTest, AVoiceThatAPageAsksForBeginsAndEndsWithoutAClick) {
    // Listening moves the sound on, so calls whose result is dropped skip that much time.
    auto peak = [&](double seconds) {
        float most = 0;
        for (float sample : platform.sound->Listen(seconds)) most = std::max(most, std::abs(sample));
        return most;
    };
    ActionRunner::Parameter action("voice");
    action.Param = Json::Parse(R"({"sheet": "TEST", "code": "1"})");
    ActionRunner::Run(action, game.SceneRoot().AddChild().Add<Label>());
    game.Frame(0);
    float first = peak(0.003);
    peak(0.02);
    float full = peak(0.02);
    // The first 3 milliseconds are under half of what is heard after 23, so the voice is faded in.
    EXPECT_LT(first, full / 2);

    sound.Stop(Speech);
    // Right after Stop the voice is still heard, and 25 milliseconds later it is silent.
    EXPECT_GT(peak(0.005), full / 4);
    peak(0.02);
    EXPECT_EQ(peak(0.02), 0);
}

TEST_F(SoundServiceTest, ANewLineEndsTheOneBefore) {
    Label& label = game.SceneRoot().AddChild().Add<Label>();
    // An empty option is no line at all; as the end of the test shows, it clears the label.
    auto say = [&](Option<Voice> line) { return label.StartRoutine(Speak(line, label)); };
    RoutineHandle first = say(Voice{"1", "TEST", "", "first"});
    EXPECT_EQ(label.Text(), "first");
    Wait(0.2);
    RoutineHandle second = say(Voice{"2", "TEST", "", "second"});
    EXPECT_EQ(label.Text(), "second");
    // The sound of the old line stops as soon as the new one is spoken.
    EXPECT_FALSE(sound.IsPlaying(Speech, "TEST/1"));
    Wait(0.2);
    EXPECT_FALSE(first.IsRunning());
    EXPECT_TRUE(second.IsRunning());
    Wait(1);
    EXPECT_FALSE(second.IsRunning());
    (void)say({});
    EXPECT_EQ(label.Text(), "");
}

// --- sounds of packages ---

using PackageSoundTest = PackageFixture;

TEST_F(PackageSoundTest, MusicOfAPackageBeginsWithTheNextScene) {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    std::string tone = ReadFile("tests/platform/fixtures/steps.ogg").value();
    Offer(PackageBGMBuildin, {{"BUILDIN_BGM/9999.ogg", tone}});
    // A package without a sheet inside must leave the built-in effects as they are.
    Offer(PackageSEBuildin, {{"other.txt", "no sheet"}});
    ASSERT_TRUE(Load({PackageBGMBuildin, PackageSEBuildin}));
    EXPECT_TRUE(sound.IsSoundAvailable("BUILDIN_SE/2001")) << "nothing takes its place";
    // Loading alone does not put the package's music in place; the change of scene below does.
    EXPECT_FALSE(sound.IsSoundAvailable("BUILDIN_BGM/9999"));
    journey.game.Keep<Scenes>().Load("BlankScene");
    journey.Frame();
    sound.Play(Bgm, "BUILDIN_BGM/9999", false);
    journey.game.Keep<AppEvents>().onPause(true);
    // Twice the length of the sound, so it would have ended if it had gone on.
    journey.Wait(2);
    EXPECT_TRUE(sound.IsPlaying(Bgm)) << "stands still while the game is in the background";
    // Clearing the manifest takes the package's music away again, and the built-in one is back.
    manager.ClearManifestData();
    EXPECT_FALSE(sound.IsSoundAvailable("BUILDIN_BGM/9999"));
    EXPECT_TRUE(sound.IsSoundAvailable("BUILDIN_BGM/1001"));
}

TEST_F(PackageSoundTest, LayoutsNameTheirSounds) {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    // The button's own sound is switched off, so that what is heard after the tap comes from its
    // click action.
    journey.Show(R"(Node { size: 100 100  + SonarSoundPlayer { cue: 1003 }  + SimpleSePlayer { }
        Fill { id: bell  size: 100 100  + Button { sound: none  on.click: PlaySe("2005") } }
    })");
    journey.Frame();
    EXPECT_TRUE(sound.IsPlaying(Bgm, "BUILDIN_BGM/1003"));
    journey.Tap("bell");
    EXPECT_TRUE(sound.IsPlaying(Se, "BUILDIN_SE/2005"));
}

TEST_F(PackageSoundTest, ALineOpensItsPackage) {
    // The sheet's name decides the package, whatever its case and with a number at its end
    // ignored.
    const std::pair<const char*, const char*> sheets[] = {{"VOICE_STORY_2", "PackageVoiceStory"},
                                                          {"voice_event", "PackageVoiceEvent"},
                                                          {"GACHA", "PackageGacha"}};
    for (auto& [sheet, code] : sheets) EXPECT_EQ(PackageVoiceParametric(sheet).Code(), code);

    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    Label& label = journey.Canvas().Add<Label>();
    // Nothing was loaded before: the routine opens the package itself, and another sheet of it is
    // then there too.
    RoutineHandle speaking = label.StartRoutine(Speak(Voice{"yorin_joy", "VOICE_STORY_2", "", ""}));
    journey.Until([&] { return sound.IsPlaying(Speech); });
    EXPECT_TRUE(sound.IsSoundAvailable("VOICE_STORY/sorei_joy"));
    // A line that does not exist must end its routine as well, or the label would wait for ever.
    RoutineHandle missing = label.StartRoutine(Speak(Voice{"nobody", "VOICE_STORY", "", ""}));
    journey.Until([&] { return !speaking.IsRunning() && !missing.IsRunning(); });
}

struct TableOfATest : HardCodedVoices {
    using HardCodedVoices::HardCodedVoices;
    std::vector<VoiceInfo> GetVoiceInfo(const std::string& section) const override {
        // The first value is matched with the original's code, the second names a line of the
        // server's table.
        if (section == "outline") return {{"1", "1101"}, {"2", "2101"}};
        return {};
    }
};

TEST_F(PackageSoundTest, TheServersListOfLinesGoesFirst) {
    server.SetData("voice/mst",
                   R"({"1101": {"voice_cd": "1101", "sheet": "VOICE_COMMON", "message_text": "table"}})");
    server.SetData("chara/voice",
                   R"([{"chara_cd": "16", "section": "clear_a", "voice_cd": "5", "text": "list"}])");
    // Wraps the call in a routine, which Result can run to its end.
    auto ask = []() -> Routine<Replies> { co_return co_await Call(HardCodedVoices::Masters()); };
    TableOfATest voices(Result(ask()));
    struct Case {
        const char *section, *original, *character, *text;
    };
    // The list has a line for character 16 in "clear_a". For "outline" it has none, so original 1
    // leads over 1101 to "table". Original 2 leads to 2101, which the table lacks, and character 1
    // has neither, so both give no line.
    for (auto [section, original, character, text] :
         {Case{"clear_a", "1", "16", "list"}, Case{"outline", "1", "16", "table"},
          Case{"outline", "2", "2", ""}, Case{"clear_a", "1", "1", ""}}) {
        EXPECT_EQ(voices.Find(section, original, character).Map(&Voice::MessageText).GetOrElse(""), text);
    }
}

}  // namespace
