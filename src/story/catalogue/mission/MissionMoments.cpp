/*
 * Plays the full-screen titles at the start and the end of a mission. Appear sets title and emblem
 * and shows the node, Begin starts the motion and a routine that plays the jingle and then the
 * music, and WaitForTap ends that routine when the player taps. The handle _bgmObserver tells
 * whether the music has begun, so that a caller can start it exactly once. The start screen
 * destroys itself afterwards, while the clear screen stays.
 */
#include "story/catalogue/mission/MissionMoments.h"

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/SoundPlayers.h"
#include "core/CoreManager.h"
#include "engine/scene/Tween.h"
#include "foundations/LanguageManager.h"
#include "ui/Curtain.h"

namespace rosarium {
namespace {

const char* MissionTitleOf(MissionType type) {
    switch (type) {
        case MissionType::Avatar:
        case MissionType::AvatarInScenarioEvent: return "AVATAR_MISSION_TITLE";
        case MissionType::Parameter: return "PARAM_MISSION_TITLE";
        case MissionType::ParameterInScenarioEvent: return "LOVE_MISSION_TITLE";
        // Route choices and other kinds without a title of their own end here; Appear shows no
        // emblem for them.
        default: return "STORY_MISSION_TITLE";
    }
}

}  // namespace

REGISTER_COMPONENT(MissionStartController);
REGISTER_COMPONENT(MissionClearController);

void MissionMoment::Describe(Description& d) {
    d.Field("jingle", &MissionMoment::_jingle).Field("mutingSeconds", &MissionMoment::_mutingSeconds);
    d.Has(
        MEMBERS(MissionMoment, _rays, _logo, _title, _avatarEmblem, _parameterEmblem, _loveEmblem, GotoNext));
}

void MissionMoment::Appear(MissionType type) {
    using enum MissionType;
    _title->SetText(Localize(MissionTitleOf(type)));
    _avatarEmblem->SetActive(type == Avatar || type == AvatarInScenarioEvent);
    _parameterEmblem->SetActive(type == Parameter);
    _loveEmblem->SetActive(type == ParameterInScenarioEvent);
    GetNode().SetActive(true);
}

void MissionMoment::Begin(std::function<void()> playMusic) {
    Get<Animator>()->Play("enter");
    _rays->Play("turn");
    _bgmObserver = StartRoutine(PlaySound(std::move(playMusic)));
}

Routine<> MissionMoment::PlaySound(std::function<void()> playMusic) {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    const std::string jingle = "BUILDIN_SE/" + _jingle;
    sound.Play(SoundChannelKind::Bgm, jingle, false);
    // The music waits for the jingle's end and then for _mutingSeconds, 0.4 unless the layout says
    // otherwise.
    co_await Until([&] { return !sound.IsPlaying(SoundChannelKind::Bgm, jingle); });
    co_await Seconds(_mutingSeconds);
    playMusic();
}

Routine<bool> MissionMoment::WaitForTap() {
    co_await Until([this] { return _isTapped; });
    // Must be asked before Stop. The routine also counts as running in the pause after the jingle,
    // when the music has not begun either.
    bool isCutShort = _bgmObserver.IsRunning();
    _bgmObserver.Stop();
    co_return isCutShort;
}

Routine<> MissionStartController::Play(std::function<void()> playMusic) {
    // Hands over a copy, as playMusic may be needed again on the next line, when a tap has come
    // before the music.
    Begin(playMusic);
    if (co_await WaitForTap()) playMusic();
    co_await Played(Tween(GetNode()).Fade(0, FadeSeconds).Play());
    co_await UIManager::Instance().CreateFooter();
    // Comes last, since this component goes with its node.
    GetNode().Destroy();
}

Routine<> MissionClearController::Show(MissionType type) {
    IUIManager& ui = UIManager::Instance();
    // Input stays off until the title has begun, so that no tap reaches the old screen. It is back
    // before the curtain opens, and a tap during the opening already counts.
    ui.InputNG();
    co_await CloseCurtain();
    co_await ui.DeleteHeaderFooter();
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    Appear(type);
    // Completion does not use WaitForTap's answer, so this music stays silent when a tap cuts the
    // jingle short.
    Begin([this] { Get<SonarSoundPlayer>()->Play(); });
    ui.InputOK();
    co_await OpenCurtain();
}

}  // namespace rosarium
