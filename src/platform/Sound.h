#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/base/Workers.h"

// Players of Ogg Vorbis files. Everything is mixed by the same few lines of ours, whether the speakers fetch
// it or, in tests and without a sound card, game time goes on in silence.
namespace engine {

// On disk; held in memory, where it starts without reading anything first; or whatever a worker can ask for
// its bytes.
using SoundFile =
    std::variant<std::filesystem::path, std::shared_ptr<const std::string>, std::function<std::string()>>;

// What it holds; empty when it cannot be read. On any thread.
std::string ReadSound(const SoundFile& file);

enum class SoundState { Stopped, Preparing, Playing, Finished, Error };

// In samples of the file; `end` is the first one that is not played.
struct SoundLoop {
    int64_t start = 0;
    int64_t end = 0;
};

class SoundMixer;
struct SoundVoice;

// Plays one sound at a time. What it played before may still fade out while the next one begins.
class SoundPlayer {
  public:
    SoundPlayer(std::shared_ptr<SoundMixer> mixer, Workers& workers);
    SoundPlayer(SoundPlayer&&) noexcept = default;
    SoundPlayer& operator=(SoundPlayer&&) = delete;
    ~SoundPlayer();  // stops

    // These hold from the next Play() or Stop() on.
    float fadeIn = 0;   // seconds
    float fadeOut = 0;  // seconds
    bool loop = false;
    std::optional<SoundLoop>
        loopPoints;  // else those that the file names as LOOPSTART and LOOPLENGTH, else all of it

    // From the start, also after Pause(true).
    void Play(SoundFile file);
    // Counts as stopped at once, also while the sound fades.
    void Stop();
    void Pause(bool paused);
    bool IsPaused() const { return _isPaused; }
    void SetVolume(float volume);  // 0 to 1
    SoundState State() const;

  private:
    std::shared_ptr<SoundMixer> _mixer;
    Workers* _workers;
    std::shared_ptr<SoundVoice> _voice;
    Work<std::monostate> _reading;
    float _volume = 1;
    bool _isPaused = false;
};

class Sound {
  public:
    // Speakers that cannot be opened fall back to silence.
    enum class Output { Speakers, Silence };

    Sound(Workers& workers, Output output);
    ~Sound();

    SoundPlayer MakePlayer() { return SoundPlayer(_mixer, _workers); }
    // Game time, once a frame. Silence plays on it; speakers keep their own time.
    void Advance(double seconds);
    // Holds everything, as when the app leaves the foreground.
    void PauseAll(bool paused);
    // Plays on in silence and gives what would be heard: left and right in turn, 44100 times a second.
    std::vector<float> Listen(double seconds);

  private:
    class Speakers;

    Workers& _workers;
    std::shared_ptr<SoundMixer> _mixer;
    Work<std::unique_ptr<Speakers>> _opening;
    std::unique_ptr<Speakers> _speakers;
    bool _isSilent = false;
    bool _isPaused = false;
    double _owed = 0;    // part of a sample that Advance() has not played yet
    double _waited = 0;  // for the speakers
};

}  // namespace engine
