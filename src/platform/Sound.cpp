/*
 * Mixes Ogg Vorbis sounds into one stereo stream. A SoundPlayer makes a voice, lets a worker read
 * its bytes unless they are in memory already, and hands it to the mixer, where it opens its
 * reader at its first block. Blocks are asked for by SDL's callback, by Advance() in silence or by
 * Listen(). Once the voice is handed over, the player steers it through the atomic members alone,
 * and the mixer drops it when it ends, fails or has faded out after a stop.
 */
#include "platform/Sound.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <mutex>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "platform/OggReader.h"

namespace engine {

// One sound on its way from start to end. The player gives orders through the atomic members; everything else
// belongs to the mixer as soon as the voice is in it.
struct SoundVoice {
    std::atomic<SoundState> state = SoundState::Preparing;
    std::atomic<float> volume = 1;
    std::atomic<float> fadeOut = 0;
    std::atomic<bool> isPaused = false;
    std::atomic<bool> isStopped = false;

    float fadeIn = 0;
    bool loop = false;
    std::optional<SoundLoop> loopPoints;
    std::string name = "in memory";
    std::shared_ptr<const std::string> bytes;

    // Adds to the samples, or only lets time pass when there are none. False when the sound is over.
    bool Mix(float* samples, int frames);

  private:
    bool Open();
    bool Add(float* samples, int frames, float from, float to);

    std::unique_ptr<OggReader> _reader;
    float _fade = 0;  // how far it is faded in
    float _gain = 0;  // at the end of the last block
};

// Start() may come from any thread, but Mix() needs one caller at a time, because `_voices` is
// used outside the lock. The lock covers just the moving of newcomers, so nobody waits on it while
// sounds are decoded.
class SoundMixer {
  public:
    void Start(std::shared_ptr<SoundVoice> voice) {
        std::lock_guard guard(_lock);
        _starting.push_back(std::move(voice));
    }

    void Mix(float* samples, int frames) {
        {
            std::lock_guard guard(_lock);
            std::move(_starting.begin(), _starting.end(), std::back_inserter(_voices));
            _starting.clear();
        }
        // Voices add to what is there, so the block has to begin at zero.
        if (samples) std::fill_n(samples, frames * 2, 0.0f);
        std::erase_if(_voices, [&](auto& voice) { return !voice->Mix(samples, frames); });
        // Loud voices may add up to more than the range: two samples of 0.8 make 1.6, which is cut
        // to 1.
        if (samples)
            std::transform(samples, samples + frames * 2, samples,
                           [](float s) { return std::clamp(s, -1.0f, 1.0f); });
    }

  private:
    std::mutex _lock;
    std::vector<std::shared_ptr<SoundVoice>> _starting;
    std::vector<std::shared_ptr<SoundVoice>> _voices;
};

// Runs on the thread that mixes. After a failure it returns false, which Mix() passes on, so the
// mixer drops the voice while a player that still holds it can read the error state.
bool SoundVoice::Open() {
    try {
        _reader = std::make_unique<OggReader>(std::move(bytes));
    } catch (const std::exception& error) {
        LOG_ERROR("the sound {} cannot be played: {}", name, error.what());
        state = SoundState::Error;
        return false;
    }
    if (loop) _reader->Loop(loopPoints);
    // Without a fade-in the first block starts at full volume. With `_gain` left at 0 it would
    // rise from silence and blunt the beginning of the sound.
    if (fadeIn <= 0) {
        _fade = 1;
        _gain = volume;
    }
    state = SoundState::Playing;
    return true;
}

bool SoundVoice::Mix(float* samples, int frames) {
    // Read once, so that a Stop() on another thread cannot change the answer in the middle of a
    // block.
    bool isEnding = isStopped;
    // A voice stopped while paused has to leave here: its player has let go of it, so nobody could
    // resume it, and the check for pausing below would keep it in the mixer for good.
    if (isEnding && (!_reader || isPaused)) return false;
    if (!_reader && !Open()) return false;
    // A paused voice that is heard plays one more block, sloping down to 0, and then keeps its
    // place without reading on.
    if (isPaused && (_gain == 0 || !samples)) return true;

    float seconds = static_cast<float>(frames) / OggReader::rate;
    float time = isEnding ? -fadeOut : fadeIn;
    // The step has the sign of the direction. A block of 512 frames lasts about 0.0116 seconds, so
    // a fade-out of 0.1 seconds takes 0.116 off each time and reaches 0 from 1 in the ninth block.
    // A time of 0 jumps straight to 1, or to 0 when the voice is ending. A fade-out begins
    // wherever the fade-in had got to.
    _fade = std::clamp(time == 0 ? !isEnding : _fade + seconds / time, 0.0f, 1.0f);
    // The way between two blocks is a slope, so that no change is heard as a click.
    float from = std::exchange(_gain, isPaused ? 0 : volume * _fade);
    bool goesOn = samples ? Add(samples, frames, from, _gain) : _reader->Skip(frames);
    if (!goesOn) state = SoundState::Finished;
    // The block in which the fade reaches 0 has been mixed already, so the slope is heard to its
    // end before the voice goes.
    return goesOn && !(isEnding && _fade == 0);
}

bool SoundVoice::Add(float* samples, int frames, float from, float to) {
    OggReader::Frame frame;
    for (int i = 0; i < frames; ++i) {
        if (!_reader->Next(frame)) return false;
        // The last of 512 frames is 511/512 of the way to `to`; the next block begins exactly
        // there, since Mix() keeps that value as its next `from`.
        float gain = std::lerp(from, to, static_cast<float>(i) / static_cast<float>(frames));
        samples[i * 2] += frame[0] * gain;
        samples[i * 2 + 1] += frame[1] * gain;
    }
    return true;
}

// A pointer to bytes must not be null here; a path that cannot be read gives an empty string.
std::string ReadSound(const SoundFile& file) {
    if (auto* path = std::get_if<std::filesystem::path>(&file)) return ReadFile(*path).value_or("");
    if (auto* read = std::get_if<std::function<std::string()>>(&file)) return (*read)();
    return *std::get<std::shared_ptr<const std::string>>(file);
}

// --- Players ---

SoundPlayer::SoundPlayer(std::shared_ptr<SoundMixer> mixer, Workers& workers)
    : _mixer(std::move(mixer)), _workers(&workers) {}

SoundPlayer::~SoundPlayer() { Stop(); }

void SoundPlayer::Play(SoundFile file) {
    Stop();
    _isPaused = false;
    _voice = std::make_shared<SoundVoice>();
    _voice->volume = _volume;
    // These members are not atomic, so they have to be set before the voice reaches the mixer.
    _voice->fadeIn = fadeIn;
    _voice->loop = loop;
    _voice->loopPoints = loopPoints;
    if (auto* bytes = std::get_if<std::shared_ptr<const std::string>>(&file)) {
        _voice->bytes = *bytes;
        return _mixer->Start(_voice);
    }
    if (auto* path = std::get_if<std::filesystem::path>(&file)) {
        _voice->name = path->filename().string();
    }
    // The job owns a share of the voice and of the mixer, so it does not need the player to live
    // on. If it still ends after a Stop(), the voice enters the mixer with `isStopped` set and is
    // dropped unopened.
    _reading = _workers->Run(
        [voice = _voice, mixer = _mixer, file = std::move(file)] {
            // A missing file is refused where any other that is no sound is.
            voice->bytes = std::make_shared<const std::string>(ReadSound(file));
            mixer->Start(voice);
        },
        {}, Priority::High);
}

void SoundPlayer::Stop() {
    _reading.Drop();
    if (!_voice) return;
    // The order matters: the mixer reads `isStopped` first, so a voice that it sees as stopped has
    // its fade time already. The other way round, a block in between could find a time of 0 and
    // cut the fade short.
    _voice->fadeOut = fadeOut;
    _voice->isStopped = true;
    _voice.reset();
}

void SoundPlayer::Pause(bool paused) {
    _isPaused = paused;
    if (_voice) _voice->isPaused = paused;
}

void SoundPlayer::SetVolume(float volume) {
    _volume = volume;
    // Takes effect with the next block, which slopes from the old gain to the new one.
    if (_voice) _voice->volume = volume;
}

SoundState SoundPlayer::State() const { return _voice ? _voice->state.load() : SoundState::Stopped; }

// --- Output ---

namespace {

constexpr const char* noSoundDevice = "no sound device can be opened; the game goes on in silence";

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

// Where SDL uses ALSA, that would tell the terminal of every device that it tries in vain.
void HushAlsa() {
    // Looked up at run time, so the program need not link to ALSA; where the function is not
    // loaded, nothing happens.
    if (void* set = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")) {
        reinterpret_cast<int (*)(decltype(&SayNothing))>(set)(SayNothing);
    }
}

}  // namespace

// Owns the SDL device, whose callback holds a bare pointer to the mixer. The destructor closes the
// device before the members go, so the mixer outlives the last callback.
class Sound::Speakers {
  public:
    explicit Speakers(std::shared_ptr<SoundMixer> mixer) : _mixer(std::move(mixer)) {
        SDL_AudioSpec wanted{.freq = OggReader::rate, .format = AUDIO_F32SYS, .channels = 2, .samples = 512};
        wanted.userdata = _mixer.get();
        wanted.callback = [](void* mixer, Uint8* bytes, int size) {
            int frames = size / static_cast<int>(sizeof(OggReader::Frame));
            static_cast<SoundMixer*>(mixer)->Mix(reinterpret_cast<float*>(bytes), frames);
        };
        // No changes to the wanted format are allowed, so SDL converts for a device that differs,
        // and the callback can count on stereo floats. A new device is paused until Pause(false).
        _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }
    ~Speakers() { SDL_CloseAudioDevice(_device); }
    Speakers(const Speakers&) = delete;
    Speakers& operator=(const Speakers&) = delete;

    bool IsOpen() const { return _device != 0; }
    void Pause(bool paused) { SDL_PauseAudioDevice(_device, paused); }

  private:
    std::shared_ptr<SoundMixer> _mixer;
    SDL_AudioDeviceID _device = 0;
};

Sound::Sound(Workers& workers, Output output) : _workers(workers), _mixer(std::make_shared<SoundMixer>()) {
    _isSilent = output == Output::Silence;
    if (_isSilent) return;
    HushAlsa();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        LOG_WARNING("{}", noSoundDevice);
        _isSilent = true;
        return;
    }
    // Opening may take a while: some sound server has to wake up.
    _opening = _workers.Run([mixer = _mixer] { return std::make_unique<Speakers>(mixer); },
                            [this](std::unique_ptr<Speakers> speakers) {
                                if (speakers && speakers->IsOpen()) {
                                    _speakers = std::move(speakers);
                                    // Sets the new device going, unless PauseAll(true) came while
                                    // it was still opening.
                                    _speakers->Pause(_isPaused);
                                    return;
                                }
                                LOG_WARNING("{}", noSoundDevice);
                                _isSilent = true;
                            });
}

// Defaulted here because Speakers is incomplete in the header, where its unique_ptr could not
// delete it.
Sound::~Sound() = default;

void Sound::Advance(double seconds) {
    if (_speakers || _isPaused) return;
    // Whoever waits for a sound to end doesn't wait for a device that never opens.
    constexpr double patience = 5;
    if (!_isSilent && (_waited += seconds) < patience) return;
    // The rest is carried over so that no time is lost: 1/144 of a second is 306.25 frames, so 306
    // are mixed and every fourth call mixes 307.
    _owed += seconds * OggReader::rate;
    int frames = static_cast<int>(_owed);
    _owed -= frames;
    _mixer->Mix(nullptr, frames);
}

void Sound::PauseAll(bool paused) {
    _isPaused = paused;
    if (_speakers) _speakers->Pause(paused);
}

std::vector<float> Sound::Listen(double seconds) {
    constexpr size_t block = 512;
    std::vector<float> samples(static_cast<size_t>(seconds * OggReader::rate) * 2);
    // The last block may be shorter: half a second is 22050 frames, 43 blocks of 512 and one of
    // 34.
    for (size_t at = 0; at < samples.size(); at += block * 2) {
        _mixer->Mix(&samples[at], static_cast<int>(std::min(block, (samples.size() - at) / 2)));
    }
    return samples;
}

}  // namespace engine
