/*
 * Hands a line's sound name to the sound system on the voice channel; IsPlaying passes no name and
 * so asks about the whole channel.
 */
#include "assets/sound/Voice.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"

namespace rosarium {

void Voice::Play(Option<SoundFadeSetting> fade) const {
    CoreManager::Instance().Sound().Play(SoundChannelKind::Voice, SoundName(), false, fade);
}
void Voice::Stop() const {
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice, SoundName(), false);
}
bool Voice::IsPlaying() { return CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice); }

}  // namespace rosarium
