/*
 * Holds the three volumes and the mute switch and keeps them in AppPreferences. Changes are passed
 * to the subclass through Changed, one kind at a time.
 */
#include "assets/sound/SoundVolume.h"

#include <algorithm>

#include "core/store/Setting.h"

namespace rosarium {
namespace {

constexpr std::array allKinds{SoundChannelKind::Bgm, SoundChannelKind::Voice, SoundChannelKind::Se};
// Entry i belongs to the SoundChannelKind with the value i, so the order has to be that of the
// enum.
constexpr std::array volumeKeys{"BgmVolume", "VoiceVolume", "SeVolume"};
constexpr const char* muteKey = "IsMute";
constexpr float usualVolume = 0.5f;

std::array<float, 3> KeptVolumes() {
    std::array<float, 3> volumes;
    std::ranges::transform(volumeKeys, volumes.begin(),
                           [](const char* key) { return AppPreferences().GetFloat(key, usualVolume); });
    return volumes;
}
bool KeptMute() { return AppPreferences().GetInt(muteKey) != 0; }

}  // namespace

// Changed is not called here, since the subclass that implements it doesn't exist yet.
SoundVolumeBase::SoundVolumeBase() : _volumes(KeptVolumes()), _isMute(KeptMute()) {}

void SoundVolumeBase::Set(SoundChannelKind kind, float volume) {
    _volumes[static_cast<size_t>(kind)] = std::clamp(volume, 0.0f, 1.0f);
    Changed(kind);
    // Writes everything, so a mute set earlier is kept from here on too.
    ApplyChanges();
}

void SoundVolumeBase::SetIsMute(bool isMute) {
    _isMute = isMute;
    for (SoundChannelKind kind : allKinds) Changed(kind);
}

void SoundVolumeBase::ApplyChanges() const {
    Preferences& preferences = AppPreferences();
    for (size_t i = 0; i < _volumes.size(); ++i) preferences.SetFloat(volumeKeys[i], _volumes[i]);
    preferences.SetInt(muteKey, _isMute);
}

void SoundVolumeBase::Revert() {
    // The volumes go first, because SetIsMute announces every kind and Loudness then has to give
    // the new values.
    _volumes = KeptVolumes();
    SetIsMute(KeptMute());
}

void SoundVolumeBase::Reset() {
    _volumes.fill(usualVolume);
    SetIsMute(false);
    ApplyChanges();
}

bool SoundVolumeBase::IsModified() const { return _volumes != KeptVolumes() || _isMute != KeptMute(); }

}  // namespace rosarium
