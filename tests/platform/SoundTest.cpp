/*
 * Plays short fixtures and judges the result by player state and by the samples themselves. Play
 * only asks for a sound; the workers read it during Deliver, and then Advance or Listen moves time
 * on, with Listen also returning what was heard. With the silent output no real time passes, so
 * places can be checked to the sample. The last test uses a real clock and an SDL driver instead.
 */
#include <SDL2/SDL.h>
#include <gmock/gmock.h>
#include <ogg/ogg.h>

#include <cstdlib>

#include "platform/Folders.h"
#include "platform/Sound.h"

namespace engine {
namespace {

// A second of an even tone that grows louder in ten steps, so that the loudness tells the place. It names a
// loop from 0.3 to 0.8 seconds.
std::filesystem::path Fixture(const char* name = "steps.ogg") {
    // The path is relative, so the tests must be started from the project's root.
    return std::filesystem::path("tests/platform/fixtures") / name;
}

struct SoundTest : testing::Test {
    void Start(SoundFile file) {
        player.Play(std::move(file));
        workers.Deliver();  // reads it
    }
    // The peak of both channels between two times in seconds. A second is 44100 samples of two
    // interleaved floats, so 0.5 becomes index 44100. The caller must have listened at least until
    // "to", as the end is not checked.
    static float Loudness(const std::vector<float>& samples, double from, double to) {
        float most = 0;
        for (auto i = static_cast<size_t>(from * 88200); i < static_cast<size_t>(to * 88200); ++i) {
            most = std::max(most, std::abs(samples[i]));
        }
        return most;
    }

    // The order matters: the sound uses the workers and the player comes from the sound, so they
    // are destroyed the other way round.
    Workers workers{0};
    Sound sound{workers, Sound::Output::Silence};
    SoundPlayer player = sound.MakePlayer();
};

TEST_F(SoundTest, SilencePlaysAMinuteInAMoment) {
    EXPECT_EQ(player.State(), SoundState::Stopped);
    player.Play(Fixture());
    EXPECT_EQ(player.State(), SoundState::Preparing);
    workers.Deliver();
    // The file lasts one second. The 60 paused seconds must not count, so 0.99 is still playing
    // and 0.99 + 0.02 is past the end.
    sound.Advance(0.99);
    EXPECT_EQ(player.State(), SoundState::Playing);
    player.Pause(true);
    sound.Advance(60);
    EXPECT_EQ(player.State(), SoundState::Playing);
    player.Pause(false);
    sound.Advance(0.02);
    EXPECT_EQ(player.State(), SoundState::Finished);

    // A pause set before Play must not carry over to the next sound, or the looping one would
    // start silent.
    player.Pause(true);
    player.loop = true;
    Start(Fixture());
    sound.Advance(60);
    EXPECT_EQ(player.State(), SoundState::Playing);
    EXPECT_FALSE(player.IsPaused());
    player.Stop();
    EXPECT_EQ(player.State(), SoundState::Stopped);
}

std::shared_ptr<std::string> WithRate(std::string file, uint32_t rate) {
    // The first Ogg page has a header of 28 bytes and a Vorbis packet of 30. In that packet the
    // rate follows 1 byte of type, 6 of name, 4 of version and 1 of channels, hence the offset of
    // 12.
    constexpr size_t header = 28, firstPage = 58;
    std::memcpy(&file[header + 12], &rate, sizeof rate);
    auto* bytes = reinterpret_cast<unsigned char*>(file.data());
    ogg_page page{bytes, header, bytes + header, firstPage - header};
    // Without a new checksum the page would be rejected as corrupt, and the strange rate would
    // never be looked at.
    ogg_page_checksum_set(&page);
    return std::make_shared<std::string>(std::move(file));
}

TEST_F(SoundTest, WhatCannotBePlayedIsAnError) {
    TemporaryFolder folder;
    std::string whole = *ReadFile(Fixture());
    constexpr size_t firstSample = 3395;
    // Looping makes the last case harder: a file that ends before its first sample has nothing to
    // repeat and must still come to an error.
    player.loop = true;
    for (SoundFile file :
         {SoundFile(folder.Path() / "missing.ogg"), SoundFile(std::make_shared<std::string>("rubbish")),
          SoundFile(std::make_shared<std::string>(whole.substr(0, 1000))), SoundFile(WithRate(whole, 1)),
          SoundFile(WithRate(whole, 2'000'000'000)),
          SoundFile(std::make_shared<std::string>(whole.substr(0, firstSample)))}) {
        Start(file);
        sound.Advance(0.01);
        EXPECT_EQ(player.State(), SoundState::Error);
    }
}

TEST_F(SoundTest, LoopsToTheSample) {
    Start(Fixture());
    const std::vector<float> once = sound.Listen(1);
    struct Case {
        std::optional<SoundLoop> points;
        size_t start, end;
    };
    // Without points the file's own loop counts: 0.3 and 0.8 seconds are samples 13230 and 35280.
    // An end of 99999 lies beyond the 44100 samples, so those points are dropped and the whole
    // file repeats.
    for (auto [points, start, end] : {Case{{}, 13230, 35280}, Case{SoundLoop{100, 2000}, 100, 2000},
                                      Case{SoundLoop{10, 99999}, 0, 44100}}) {
        player.loop = true;
        player.loopPoints = points;
        Start(Fixture());
        sound.Advance(0.5);  // also when the beginning was not listened to
        // Where half a second, 22050 samples, has led. For the loop from 100 to 2000 that is 100 +
        // 21950 % 1900 = 1150.
        size_t place = 22050 < end ? 22050 : start + (22050 - start) % (end - start);
        std::vector<float> heard = sound.Listen(2);
        // Only the first channel is compared, so the index moves by two floats while the place
        // moves by one sample.
        for (size_t i = 0; i < heard.size(); i += 2, ++place) {
            if (place == end) place = start;
            ASSERT_NEAR(heard[i], once[place * 2], 0.001) << "sample " << i / 2 << ", loop from " << start;
        }
    }
}

TEST_F(SoundTest, OneSoundFadesOutWhileTheNextFadesIn) {
    Start(Fixture());
    const std::vector<float> plain = sound.Listen(1);
    player.fadeIn = 0.4f;
    player.fadeOut = 0.2f;
    Start(Fixture());
    std::vector<float> heard = sound.Listen(0.5);
    // Shortly before 0.2 of the 0.4 seconds the fade has reached about half the volume.
    EXPECT_NEAR(Loudness(heard, 0.19, 0.2), Loudness(plain, 0.19, 0.2) / 2, 0.02);
    EXPECT_NEAR(Loudness(heard, 0.41, 0.5), Loudness(plain, 0.41, 0.5), 0.02);

    player.SetVolume(0);
    sound.Listen(0.1);
    player.Stop();
    player.SetVolume(1);
    player.fadeIn = 0;
    Start(Fixture());
    // Half a second outlasts the 0.2 seconds in which the sound before fades out, so only the new
    // one is measured below.
    sound.Listen(0.5);
    player.Stop();
    EXPECT_EQ(player.State(), SoundState::Stopped);
    heard = sound.Listen(0.3);
    // Stop came at 0.5 seconds of the file, so 0.1 later its place is 0.6 and half of the fade is
    // over. The state is Stopped from the start of the fade, not from its end.
    EXPECT_NEAR(Loudness(heard, 0.09, 0.1), Loudness(plain, 0.59, 0.6) / 2, 0.04);
    EXPECT_EQ(Loudness(heard, 0.22, 0.3), 0);
}

TEST_F(SoundTest, AnotherRateKeepsItsPitch) {
    Start(Fixture("steps-22050.ogg"));
    std::vector<float> heard = sound.Listen(0.9);
    int waves = 0;
    // Counts how often the first channel rises through zero, once a wave. At 441 Hz that is about
    // 397 in 0.9 seconds; played at the wrong rate, the count would be far off.
    for (size_t i = 2; i < heard.size(); i += 2) waves += heard[i - 2] < 0 && heard[i] >= 0;
    EXPECT_NEAR(waves, 0.9 * 441, 3);
    sound.Advance(0.09);
    EXPECT_EQ(player.State(), SoundState::Playing);
    sound.Advance(0.02);
    EXPECT_EQ(player.State(), SoundState::Finished);
}

TEST(SpeakersTest, KeepTheirOwnTimeAndFallBackToSilence) {
    for (bool hasDevice : {false, true}) {
        // SDL reads the driver's name when audio starts, so audio has to be shut down before each
        // change.
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        setenv("SDL_AUDIODRIVER", hasDevice ? "dummy" : "none such", 1);
        Workers workers(1);
        Sound sound(workers, Sound::Output::Speakers);
        SoundPlayer player = sound.MakePlayer();
        player.Play(Fixture());
        const auto begin = std::chrono::steady_clock::now();
        auto passed = [&] {
            return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
        };
        while (player.State() != SoundState::Finished && passed() < 5) {
            workers.Deliver();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            sound.Advance(0.1);
        }
        EXPECT_EQ(player.State(), SoundState::Finished);
        // With a device the sound takes its real second, whatever Advance is told. Without one,
        // ten rounds of Advance(0.1) are enough, and they pass much sooner.
        EXPECT_EQ(passed() > 0.9, hasDevice);
    }
    unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
}  // namespace engine
