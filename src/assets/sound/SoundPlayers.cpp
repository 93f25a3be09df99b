/*
 * Lets layouts play music and sound effects through the one SonarSoundSubSystem. Describe names
 * the fields a layout can set and the methods its events can call; SonarSoundPlayer turns its
 * number into a path, SimpleSePlayer puts the code behind the name of the built-in effects sheet.
 */
#include "assets/sound/SoundPlayers.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(SonarSoundPlayer);
REGISTER_COMPONENT(SimpleSePlayer);

void SonarSoundPlayer::Describe(Description& d) {
    d.Field("cue", &SonarSoundPlayer::CueSheetName)
        .Field("loop", &SonarSoundPlayer::IsLoop)
        .Field("autoPlay", &SonarSoundPlayer::AutoPlay)
        .Field("restart", &SonarSoundPlayer::Restart)
        .Has(MEMBERS(SonarSoundPlayer, Play));
}

void SonarSoundPlayer::Start() {
    SoundPath = BuildinBgmSheet::GetString(CueSheetName);
    if (AutoPlay) PlayBgm();
}

void SonarSoundPlayer::Play() {
    if (AutoPlay) return;  // It plays already.
    SoundPath = BuildinBgmSheet::GetString(CueSheetName);
    PlayBgm();
}

void SonarSoundPlayer::PlayBgm() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    // Otherwise Play would let a piece with the same cue go on instead of beginning it anew.
    if (Restart) sound.Stop(SoundChannelKind::Bgm, true);
    sound.Play(SoundChannelKind::Bgm, SoundPath, IsLoop,
               SoundFadeSetting{SoundFadeKind::FadeInOut, 500, 500});
}

void SimpleSePlayer::Describe(Description& d) {
    d.Field("loop", &SimpleSePlayer::_loop)
        .Field("once", &SimpleSePlayer::_once)
        .Has(MEMBERS(SimpleSePlayer, PlaySe, Stop));
}

void SimpleSePlayer::PlaySe(std::string seCode) {
    // With _once the first code blocks all later ones, even different ones.
    if (seCode.empty() || (_once && !_lastSeCode.empty())) return;
    _lastSeCode = "BUILDIN_SE/" + seCode;
    CoreManager::Instance().Sound().Play(SoundChannelKind::Se, _lastSeCode, _loop,
                                         SoundFadeSetting{SoundFadeKind::FadeInOut, 10, 10});
}

void SimpleSePlayer::Stop() {
    // Stops every effect that is playing, also those begun by others; as long as this player has
    // played nothing, it leaves them alone.
    if (!_lastSeCode.empty()) CoreManager::Instance().Sound().Stop(SoundChannelKind::Se);
}

}  // namespace rosarium
