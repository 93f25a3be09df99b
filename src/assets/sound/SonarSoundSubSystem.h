#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "assets/sound/CueSheet.h"
#include "assets/sound/ISoundSubSystem.h"
#include "assets/sound/SoundVolume.h"
#include "foundations/Singleton.h"

namespace rosarium {

// Plays the sounds of all cue sheets: those that ship with the app, and those of the packages that are open.
// CoreManager::Instance().Sound() is the one. Voice.h and Speak.h are shorter ways for characters' lines.
class SonarSoundSubSystem : public Singleton<SonarSoundSubSystem>, public ISoundSubSystem {
  public:
    enum class AddCueSheetStatus { CueFileNotFound = -2, AlreadyRegistered = -1, Success = 1 };
    using OnCompletionDelegate = std::function<void(const std::string& cueName)>;

    SonarSoundSubSystem();

    SoundVolumeBase& Volume() override { return _volume; }
    void Play(SoundChannelKind channelKind, const std::string& sourceName, bool doLoop,
              Option<SoundFadeSetting> fadeSetting = {}) override;
    void Prepare(const std::vector<std::string>& soundNames) override;
    void Stop(SoundChannelKind channelKind, bool stopImmediately = false) override;
    void Stop(SoundChannelKind channelKind, const std::string& sourceName, bool stopImmediately) override;
    void StopLoop(SoundChannelKind channelKind, bool stopImmediately) override;
    void Pause(SoundChannelKind channelKind, bool sw) override;
    void Mute(bool setMute) override { _volume.SetIsMute(setMute); }
    // From the call of Play on, also while the sound is still read.
    bool IsPlaying(SoundChannelKind channelKind) const override;
    bool IsPlaying(SoundChannelKind channelKind, const std::string& soundName) const override;
    bool IsSoundAvailable(const std::string& soundName) const override;
    // The piece that plays, as it was named to Play; empty when there is none.
    std::string Music() const;

    // Hears the cue of every sound that has ended, was stopped, or was not there to begin with.
    OnCompletionDelegate CompletionDelegate;

    // One that ships with the app.
    AddCueSheetStatus AddCueSheet(const std::string& cueSheetName);
    AddCueSheetStatus AddCueSheet(const std::string& cueSheetName, CueSheet sheet);
    // What plays at the moment plays to its end.
    void ReplaceCueSheet(const std::string& cueSheetName, CueSheet sheet);
    void RemoveCueSheet(const std::string& cueSheetName);
    // All but the app's own.
    void RemoveAllCueSheet();

  private:
    struct SonarSoundChannel {
        SoundChannelKind kind;
        SoundPlayer player;
        std::string source;
        std::string cue;
        double lastPlayTime = -1;
        bool isHeard = false;  // somebody is still to be told of its end

        bool IsPlaying() const;
    };
    struct SonarSoundVolume : SoundVolumeBase {
        explicit SonarSoundVolume(SonarSoundSubSystem& sound) : sound(sound) {}
        void Changed(SoundChannelKind kind) override;
        SonarSoundSubSystem& sound;
    };

    void Update();
    const SoundFile* FindSound(const std::string& sourceName) const;
    SonarSoundChannel& FindSoundSource(SoundChannelKind kind);
    void Stop(SonarSoundChannel& channel, bool immediately);
    void TellEnd(std::string cue);
    template <class Condition>
    void StopIf(SoundChannelKind kind, bool immediately, Condition condition);
    template <class Condition>
    bool HasPlaying(SoundChannelKind kind, Condition condition) const;

    std::vector<SonarSoundChannel> _channels;
    std::map<std::string, CueSheet, std::less<>> _sheets;
    std::map<std::string, Work<std::shared_ptr<const std::string>>> _prepared;  // what their files hold
    std::vector<std::pair<uint64_t, std::string>> _missing;  // cues that were not there, with the frame
    SonarSoundVolume _volume{*this};
};

}  // namespace rosarium
