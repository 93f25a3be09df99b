#pragma once

#include <string>
#include <vector>

#include "foundations/Option.h"

namespace rosarium {

enum class SoundChannelKind { Bgm, Voice, Se };

enum class SoundFadeKind { NonFade, FadeInOut, FadeInOnly, FadeOutOnly };

struct SoundFadeSetting {
    static constexpr int DefaultFadeTime = 500;

    SoundFadeKind FadeKind = SoundFadeKind::NonFade;
    int FadeInTime = DefaultFadeTime;  // milliseconds
    int FadeOutTime = DefaultFadeTime;

    friend bool operator==(const SoundFadeSetting&, const SoundFadeSetting&) = default;
};

class SoundVolumeBase;

// Music, sound effects and voices. A sound is named by its cue sheet, a slash and its cue:
// "BUILDIN_BGM/1001".
class ISoundSubSystem {
  public:
    virtual ~ISoundSubSystem() = default;

    virtual SoundVolumeBase& Volume() = 0;
    virtual void Play(SoundChannelKind channelKind, const std::string& sourceName, bool doLoop,
                      Option<SoundFadeSetting> fadeSetting = {}) = 0;
    // Reads these beside the game, so that each begins at once when it is played. They replace those of the
    // call before.
    virtual void Prepare(const std::vector<std::string>& soundNames) = 0;
    virtual void Stop(SoundChannelKind channelKind, bool stopImmediately = false) = 0;
    virtual void Stop(SoundChannelKind channelKind, const std::string& sourceName, bool stopImmediately) = 0;
    virtual void StopLoop(SoundChannelKind channelKind, bool stopImmediately) = 0;
    virtual void Pause(SoundChannelKind channelKind, bool sw) = 0;
    virtual void Mute(bool setMute) = 0;
    virtual bool IsPlaying(SoundChannelKind channelKind) const = 0;
    virtual bool IsPlaying(SoundChannelKind channelKind, const std::string& soundName) const = 0;
    virtual bool IsSoundAvailable(const std::string& soundName) const = 0;
};

}  // namespace rosarium
