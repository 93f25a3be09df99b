#pragma once

#include <array>

#include "assets/sound/ISoundSubSystem.h"

namespace rosarium {

// How loud each kind of sound is, from 0 to 1. Setting one is heard at once and kept for the next start.
class SoundVolumeBase {
  public:
    SoundVolumeBase();
    virtual ~SoundVolumeBase() = default;

    float Bgm() const { return GetVolume(SoundChannelKind::Bgm); }
    float Voice() const { return GetVolume(SoundChannelKind::Voice); }
    float Se() const { return GetVolume(SoundChannelKind::Se); }
    void SetBgm(float volume) { Set(SoundChannelKind::Bgm, volume); }
    void SetVoice(float volume) { Set(SoundChannelKind::Voice, volume); }
    void SetSe(float volume) { Set(SoundChannelKind::Se, volume); }
    bool IsMute() const { return _isMute; }
    // Lasts until the game ends, unless ApplyChanges keeps it.
    void SetIsMute(bool isMute);

    float GetVolume(SoundChannelKind kind) const { return _volumes[static_cast<size_t>(kind)]; }
    // What is heard.
    float Loudness(SoundChannelKind kind) const { return _isMute ? 0 : GetVolume(kind); }

    void ApplyChanges() const;
    // Back to what was kept last.
    void Revert();
    void Reset();
    bool IsModified() const;

  protected:
    // Lets it be heard.
    virtual void Changed(SoundChannelKind kind) = 0;

  private:
    void Set(SoundChannelKind kind, float volume);

    std::array<float, 3> _volumes;
    bool _isMute;
};

}  // namespace rosarium
