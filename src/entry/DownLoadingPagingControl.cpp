/*
 * Brings the packages up to date while the player leafs through pictures, then sends her on. Start
 * runs two routines side by side: one asks for the user's status, the other updates the manifest,
 * shows the pages, asks about the size and downloads. They meet in OnNextButton, which waits for
 * the status and chooses the next scene by it. The opening movie, if it is due, runs as a third
 * routine over the download.
 */
#include <cmath>

#include "assets/packages/Packages.h"
#include "assets/packages/Picture.h"
#include "assets/packages/ResourceDataManager.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/SoundPlayers.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/net/Call.h"
#include "core/store/UserConfig.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "entry/DownLoadPackages.h"
#include "entry/DownloadPages.h"
#include "entry/MediMovieControl.h"
#include "entry/TutorialSceneBranch.h"
#include "foundations/LanguageManager.h"
#include "platform/Platform.h"
#include "ui/Curtain.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/shell/TirelaUIManager.h"

namespace rosarium {
namespace {

// One decimal, and that only where it isn't zero: "1.5", "100".
std::string Megabytes(int64_t bytes) { return fmt::format("{:g}", std::round(bytes / 1048576.0 * 10) / 10); }

// Every player passes here on the way in: the packages are brought up to date, and meanwhile there is
// something to see.
class DownLoadingPagingControl : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(DownLoadingPagingControl, _background, _pages, _loading, _loadingBar, _loadingSlider,
                      _loadingText, _nextButton, OnNextButton));
    }

  private:
    void Start() override;
    Routine<> Run();
    Routine<> AskUserStatus();
    Routine<> Download();
    Routine<> PlayOpeningMovie();
    void ShowProgress(float percent);
    Routine<> OnNextButton();

    bool _waitsForNotice = false;
    // Kept apart from _userStatus, because a null status alone could mean either "not answered
    // yet" or "answered without one".
    bool _statusAsked = false;
    Json _userStatus;

    Ref<Picture> _background;
    Ref<DownloadPages> _pages;
    Ref<Node> _loading;
    Ref<Node> _loadingBar;
    Ref<Node> _loadingSlider;
    Ref<Label> _loadingText;
    Ref<Node> _nextButton;
};
REGISTER_COMPONENT(DownLoadingPagingControl);

void DownLoadingPagingControl::Start() {
    // The notice of new packages holds the download until the player has read it.
    NoticeWays& ways = GetGame().Keep<NoticeWays>();
    // The callback is kept by the game and can outlive this component, so it holds a Ref and does
    // nothing once the component is gone.
    ways.holdDownloadScene = [self = Ref<DownLoadingPagingControl>(this)](bool hold) {
        if (self) self->_waitsForNotice = hold;
    };
    (void)StartRoutine(AskUserStatus());
    (void)StartRoutine(Run());
}

Routine<> DownLoadingPagingControl::AskUserStatus() {
    Replies replies = co_await Call(User("user/statusmin"));
    _userStatus = replies["user/statusmin"];
    _statusAsked = true;
}

Routine<> DownLoadingPagingControl::Run() {
    GetGame().Keep<Platform>().device->SetSleepTimeout(Device::neverSleep);
    ResourceDataManager& packages = CoreManager::Instance().ResourceDataManager();
    packages.ClearManifestData();
    if (!co_await packages.UpdateManifestData()) co_return;  // a notice leads on
    // The background and the pages are read from this package, so it has to be there before either
    // is shown.
    co_await PackageSet{NotPackageTextureDownload}.Need();
    co_await Until([this] { return !_waitsForNotice; });
    _background->Show(NotPackageTextureDownload, "bg.jpg");
    // Pages and background are both loaded before the fade-in, and input is only allowed after it
    // has been started.
    co_await _pages->Open();
    co_await _background->Loading();
    co_await UIManager::Instance().DeleteHeaderFooter();
    UIManager::Instance().FadeIn();
    UIManager::Instance().InputOK();
    Get<SonarSoundPlayer>()->Play();

    int64_t bytes = packages.DownloadPackageSize(DownLoadPackages::AllDownloadPackages());
    // With nothing to fetch there is neither a question nor a movie, but Download() still runs,
    // since it is what brings up the next button.
    if (bytes >= 1) {
        int answer = co_await Ask<ConfirmDialog>(
            {.title = "DOWNLOAD_CONFIRM_MODAL_TITLE",
             .message = Localize("DOWNLOAD_CONFIRM_MODAL_CONTENTS", Megabytes(bytes)),
             .yes = "DOWNLOAD_CONFIRM_MODAL_YES",
             .no = "DOWNLOAD_CONFIRM_MODAL_NO"});
        if (answer != ConfirmDialog::Yes) co_return AppSceneManager::Instance().LoadScene("TitleScene", true);
        // Not awaited: the movie plays while the download below goes on. MediMovieControl sets the
        // flag when the movie ends, fails or is skipped, so a later download doesn't start it
        // again.
        if (!UserConfig::OpeningMoviePlayedFlg.Get()) (void)StartRoutine(PlayOpeningMovie());
    }
    co_await Download();
}

Routine<> DownLoadingPagingControl::Download() {
    ResourceDataManager& packages = CoreManager::Instance().ResourceDataManager();
    co_await DownLoadPackages::AllDownloadPackages().Need([this](float percent) { ShowProgress(percent); });
    packages.DeleteExpiredPartitions();
    _loading->SetActive(false);
    _nextButton->SetActive(true);
}

Routine<> DownLoadingPagingControl::PlayOpeningMovie() {
    Node& movie = GetGame().Keep<Layouts>().Make("movie", GetNode());
    bool ended = false;
    // The callback only sets a flag. The movie's node is destroyed further down, by this routine,
    // and not from within the movie's own call.
    movie.Get<MediMovieControl>()->EndCallback = [&ended] { ended = true; };
    co_await Until([&ended] { return ended; });
    movie.Destroy();
    // The movie has stopped the voice and music channels, so this scene's sound player is started
    // again.
    Get<SonarSoundPlayer>()->Play();
}

void DownLoadingPagingControl::ShowProgress(float percent) {
    _loadingBar->SetActive(percent > 0);
    // The bar grows from 20 to 488 wide: at 50 percent it is 20 + 0.5 * 468 = 254.
    _loadingSlider->SetSizeDelta({20 + percent / 100 * 468, 20});
    // Cut off, not rounded: 99.9 still reads "99%", and "100%" appears only when it is reached.
    _loadingText->SetText(fmt::format("{}%", int(percent)));
}

Routine<> DownLoadingPagingControl::OnNextButton() {
    UIManager::Instance().InputNG();
    co_await CloseCurtain();
    // The button may be pressed before the status request has ended. The curtain is closed by
    // then, so the wait happens behind it.
    co_await Until([this] { return _statusAsked; });
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    // Without a status there is nothing to choose the tutorial scene by, so the way leads back to
    // the title.
    if (_userStatus.IsNull()) co_return AppSceneManager::Instance().LoadScene("TitleScene", false);
    TutorialSceneBranch::ChangeScene_Downloading(_userStatus);
}

}  // namespace
}  // namespace rosarium
