/*
 * Plays the opening movie and then hands control on exactly once. Start takes the callback from
 * the scene's argument if none was set on the component, and Begin silences the other sound, opens
 * the file and starts playing from the fade-in's callback. End, error and a confirmed skip all
 * lead to NextScene, which calls the callback or, without one, opens the title.
 */
#include "entry/MediMovieControl.h"

#include <utility>

#include "assets/sound/SonarSoundSubSystem.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/store/UserConfig.h"
#include "engine/scene/Description.h"
#include "platform/Platform.h"
#include "ui/OpenScene.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium {

REGISTER_COMPONENT(MediMovieControl);

void MediMovieControl::Describe(Description& d) { d.Has(MEMBERS(MediMovieControl, _movie, OnClickSkip)); }

void MediMovieControl::ChangeScene(std::function<void()> endCallback) {
    OpenScene("movie", SceneParam{std::move(endCallback)});
}

void MediMovieControl::Start() {
    // A callback set by whoever laid the movie over a scene comes first; that scene's own argument
    // is then left alone.
    if (auto param = AppSceneManager::GetArgument().As<SceneParam>(); param && !EndCallback) {
        EndCallback = param->endCallback;
    }
    _movie->onEnd.Subscribe(*this, [this] { NextScene(); });
    _movie->onError.Subscribe(*this, [this](const std::string&) { NextScene(); });
    (void)StartRoutine(Begin());
}

Routine<> MediMovieControl::Begin() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Voice);
    sound.Stop(SoundChannelKind::Bgm);
    // Sound stays muted until the fade-in's callback runs, where it is unmuted just before the
    // movie plays.
    sound.Mute(true);
    co_await UIManager::Instance().DeleteHeaderFooter();
    _movie->Open(GetGame().Keep<Platform>().folders.content / "movie/opening.mkv");
    UIManager::Instance().FadeIn([self = Ref<MediMovieControl>(this)] {
        if (!self) return;
        UIManager::Instance().InputOK();
        CoreManager::Instance().Sound().Stop(SoundChannelKind::Bgm);
        CoreManager::Instance().Sound().Mute(false);
        self->_movie->Play();
    });
}

// It may go before it has begun.
void MediMovieControl::Disabled() { CoreManager::Instance().Sound().Mute(false); }

Routine<> MediMovieControl::OnClickSkip() {
    // The movie stands still while the question is open, so it can't run to its end behind the
    // dialog.
    _movie->SetPaused(true);
    int answer = co_await Ask<ConfirmDialog>({.title = "MOVIE_SKIP_TITLE", .message = "MOVIE_SKIP_MESSAGE"});
    _movie->SetPaused(false);
    if (answer == ConfirmDialog::Yes) NextScene();
}

void MediMovieControl::NextScene() {
    // A second call, for instance a skip after an error, finds _ended set and does nothing.
    if (std::exchange(_ended, true)) return;
    _movie->Stop();
    UserConfig::OpeningMoviePlayedFlg.Set(true);
    // Whoever only named the scene has not said what comes then.
    if (auto next = std::exchange(EndCallback, nullptr)) return next();
    OpenScene("TitleScene");
}

}  // namespace rosarium
