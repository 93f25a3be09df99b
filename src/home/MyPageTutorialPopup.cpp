/*
 * Greets the player with a character's face and voice in a modal. Start launches Greet, which
 * waits for the packages, and PlayVoice can also be called again later; Close ends both the
 * routine and the voice.
 */
#include "home/MyPageTutorialPopup.h"

#include "assets/packages/PackageSet.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"
#include "records/PictureOf.h"

namespace rosarium::home {

REGISTER_COMPONENT(MyPageTutorialPopup);

void MyPageTutorialPopup::Describe(Description& d) {
    AppModal::Describe(d);
    d.Field("charaCode", &MyPageTutorialPopup::_charaCode)
        .Field("soundName", &MyPageTutorialPopup::_soundName)
        .Has(MEMBERS(MyPageTutorialPopup, _face, PlayVoice));
}

void MyPageTutorialPopup::Start() {
    AppModal::Start();
    (void)StartRoutine(Greet());
}

Routine<> MyPageTutorialPopup::Greet() {
    // The face and the voice come from these packages, so neither is touched before they are
    // there.
    co_await PackageSet{PackageVoiceCommon, PackageTextureChara}.Need();
    _face->Show(PictureOf::CharaFace(_charaCode));
    PlayVoice();
}

void MyPageTutorialPopup::PlayVoice() {
    auto& sound = CoreManager::Instance().Sound();
    // A second call while the line is being spoken does not start it over. Any other voice is
    // stopped first.
    if (sound.IsPlaying(SoundChannelKind::Voice, _soundName)) return;
    sound.Stop(SoundChannelKind::Voice);
    sound.Play(SoundChannelKind::Voice, _soundName, false);
}

void MyPageTutorialPopup::Close() {
    // The routines go first: a Greet still waiting for its packages could otherwise start the
    // voice after it was stopped.
    StopRoutines();
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice, _soundName, false);
    AppModal::Close();
}

}  // namespace rosarium::home
