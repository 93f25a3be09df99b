/*
 * Runs the title screen from its start to the scene that the player's tap opens. Run leads the
 * way: notices when coming from BootScene, then the terms, the tracking question, the requests of
 * AfterTeamOfService, and at last ShowTitle, which sets _doneCommunication and so lets
 * OnStartButton work. A false from the terms or the requests ends the routine before the title.
 * Push registration, the ban notice and the music run beside it in routines of their own. Handlers
 * that leave the scene call Silence first, so that no waiting music starts behind them.
 */
#include "assets/packages/ResourceDataManager.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "avatar/rig/AvatarRoomThumbnailCapture.h"
#include "core/AppSceneManager.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/TirelaAppManager.h"
#include "core/net/Call.h"
#include "core/net/ResponseCacheManager.h"
#include "core/services/AdUtility.h"
#include "core/services/BvRoundManager.h"
#include "core/services/GameStartRequest.h"
#include "core/services/HalvoUtil.h"
#include "core/store/UserConfig.h"
#include "core/store/UserIdentifier.h"
#include "engine/base/Log.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "entry/MediMovieControl.h"
#include "entry/TakeOver.h"
#include "entry/TeamOfServiceModal.h"
#include "entry/TutorialSceneBranch.h"
#include "entry/WelkUtil.h"
#include "foundations/Crypt.h"
#include "foundations/LanguageManager.h"
#include "platform/Platform.h"
#include "ui/OpenScene.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/services/BasicWebview.h"
#include "ui/shell/LoadingDisplayControl.h"

namespace rosarium {
namespace {

// In seconds.
constexpr float FadeTime = 0.5f;
constexpr float ShowAttentionTime = 2.5f;
constexpr float ShowTitleTime = 1;

// So it is after a take-over whose answer never reached this device.
bool IsAnotherPlayer(const std::string& friendSearchCode) {
    // False while either code is empty, since a device with no stored code, or a reply without
    // one, says nothing about a change of player. Stored "111" against a received "222" gives
    // true.
    const std::string known = UserConfig::FriendSearchCode.Get();
    return !known.empty() && !friendSearchCode.empty() && known != friendSearchCode;
}

// The front door: two notices after the start, the terms, the game start with the server, and then the tap
// that begins.
class TitleScene : public Component {
  public:
    static void Describe(Description& d);

    void OnClickAttention() { _attentionTapped = true; }
    void OnStartButton();
    void OnClickTakeOverButton();
    void OnClickContactUsButton();
    void OnClickMovieButton();
    Routine<> OnClickReDownloadButton();

  protected:
    void Start() override { (void)StartRoutine(Run()); }

  private:
    Routine<> Run();
    void TakeOwnSounds();
    Routine<> ShowNotices();
    Routine<> LetHerRead();
    Routine<> RequestTrackingAuthorization();
    Routine<bool> AfterTeamOfService();
    Routine<bool> RequestUserStatus();
    Routine<> RegisterForPush();
    Routine<> ShowBanned(std::string title, std::string message);
    Routine<> ShowTitle();
    Routine<> StartBGM();
    void SetAppliVersionAndFSCode(const std::string& friendSearchCode);
    void Silence();

    bool _attentionTapped = false;
    // True from ShowTitle until the first tap on start; OnStartButton ignores taps while it is
    // false.
    bool _doneCommunication = false;
    // The routine that waits to start the music, not the music itself.
    RoutineHandle _music;
    Ref<Node> _notice;
    Ref<Node> _attention1;
    Ref<Node> _attention2;
    Ref<Node> _loading;
    Ref<Node> _logo;
    Ref<Node> _startButton;
    Ref<Button> _backgroundStartButton;
    Ref<Node> _redatadlButton;
    Ref<Label> _appliVersionAndFriendSearchCode;
};
REGISTER_COMPONENT(TitleScene);

void TitleScene::Describe(Description& d) {
    d.Has(MEMBERS(TitleScene, _notice, _attention1, _attention2, _loading, _logo, _startButton,
                  _backgroundStartButton, _redatadlButton, _appliVersionAndFriendSearchCode));
    d.Has(MEMBERS(TitleScene, OnClickAttention, OnStartButton, OnClickTakeOverButton, OnClickContactUsButton,
                  OnClickMovieButton, OnClickReDownloadButton));
}

// --- the way to the start ---

Routine<> TitleScene::Run() {
    SetAppliVersionAndFSCode("");
    GetGame().Keep<Platform>().analytics->Start([](const std::string& problem) {
        if (!problem.empty()) LOG_ERROR("analytics cannot start: {}", problem);
    });
    co_await UIManager::Instance().DeleteHeaderFooter();
    // Has to be read before the history is cleared on the next line. A later return from another
    // scene finds no BootScene there, so the notices are skipped.
    bool isFirst = AppSceneManager::Instance().GetSceneHistory("BootScene") != nullptr;
    AppSceneManager::Instance().ClearSceneHistory();
    _notice->SetActive(isFirst);
    UIManager::Instance().FadeIn();
    UIManager::Instance().InputOK();
    if (isFirst) {
        co_await ShowNotices();
    } else {
        TakeOwnSounds();
    }

    if (!co_await TeamOfServiceModal::CheckService()) {
        // Without consent nothing further runs: no game start request is sent, and the application
        // is asked to end.
        GetGame().Keep<AppEvents>().asksForEnd = true;
        co_return;
    }
    AdUtility::Initialize();
    co_await RequestTrackingAuthorization();
    _loading->SetActive(true);
    Tween(*_loading).Fade(1, FadeTime, Ease::OutSine).Play();
    if (!co_await AfterTeamOfService()) co_return;  // a notice leads back here
    co_await Played(Tween(*_loading).Fade(0, ShowTitleTime, Ease::OutSine).Play());
    _loading->SetActive(false);
    co_await ShowTitle();
}

// Those of the packages may be deleted here.
void TitleScene::TakeOwnSounds() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    // The channels are stopped first, so that no sound is playing from a sheet when it is removed.
    for (auto channel : {SoundChannelKind::Voice, SoundChannelKind::Bgm, SoundChannelKind::Se})
        sound.Stop(channel);
    for (const char* sheet : {Const::CueSeetName_BUILDIN_SE, Const::CueSeetName_BUILDIN_BGM}) {
        sound.RemoveCueSheet(sheet);
        sound.AddCueSheet(sheet);
    }
}

// The splash fades away above the first one.
Routine<> TitleScene::ShowNotices() {
    co_await Seconds(0.5f);
    co_await LetHerRead();
    co_await Played(Tween(*_attention1).Fade(0, 0.3f).Play());
    _attention1->SetActive(false);
    _attention2->SetActive(true);
    co_await Played(Tween(*_attention2).Fade(1, FadeTime).Play());
    co_await LetHerRead();
    // Taps are held off only for the fade; the terms that may follow need them again.
    UIManager::Instance().InputNG();
    co_await Played(Tween(*_notice).Fade(0, ShowTitleTime, Ease::OutSine).Play());
    _notice->SetActive(false);
    UIManager::Instance().InputOK();
}

Routine<> TitleScene::LetHerRead() {
    // Drops a tap made during the fade before, so that one tap skips one notice only. Without a
    // tap the wait ends after 2.5 seconds.
    _attentionTapped = false;
    co_await Until([this] { return _attentionTapped; }, ShowAttentionTime);
}

// Only where the platform wants the player to be asked, and she has not been yet.
Routine<> TitleScene::RequestTrackingAuthorization() {
    if (AdUtility::GetAppTrackingAuthorizationStatus() != 0) co_return;
    co_await Ask<MessageDialog>({.title = "TRACKING_TITLE", .message = "TRACKING_MESSAGE", .yes = "OK"});
    // Shared with the callback, which may still come after the 60 second wait has ended and this
    // routine is gone.
    auto answered = std::make_shared<bool>(false);
    AdUtility::RequestTrackingAuthorization([answered](int) { *answered = true; });
    co_await Until([answered] { return *answered; }, 60);
}

// Who begins here, and how far she has come. False when a notice has told what went wrong.
Routine<bool> TitleScene::AfterTeamOfService() {
    BvRoundManager& round = CoreManager::Instance().BvRoundManager();
    co_await Seconds(1);
    co_await round.StartRequestBvRoundIds();
    (void)StartRoutine(RegisterForPush());
    // Only the time-out ends here; other status codes go on to the game start. The push
    // registration has been started already and runs on either way.
    if (round.GetStatusCode() == BvRoundManager::TIME_OUT_FAILED) {
        UIManager::Instance().showUncachedNetworkErrorNotice();
        co_return false;
    }
    Replies replies = co_await GameStartRequest::Request();
    if (!replies) co_return false;
    auto start = replies.As<GameStartRequest::Result>(GameStartRequest::GameStartAction);
    // Compares with the stored code, so this has to come before FriendSearchCode is overwritten
    // below.
    if (IsAnotherPlayer(start.friend_search_code)) entry::ForgetFormerPlayer();
    if (!co_await RequestUserStatus()) co_return false;

    // Not awaited, so the title goes on while the dialog is open.
    if (!start.banned.IsEmpty()) {
        (void)StartRoutine(ShowBanned(start.banned.notice_title, start.banned.notice_message));
    }
    if (start.init_user_flg == 1) entry::ForgetFormerPlayer();
    // Stored after both possible clearings, so neither can wipe the new code.
    UserConfig::FriendSearchCode.Set(start.friend_search_code);
    SetAppliVersionAndFSCode(start.friend_search_code);
    TirelaAppManager::SetLoginPromotionParam(start.local_notice_list);
    // Crash reports get a SHA-1 hash of the UUID, not the UUID itself.
    GetGame().Keep<Platform>().crashes->SetUser(Hash::MakeSHA1(UserIdentifier::GetUUID()));
    co_return true;
}

Routine<bool> TitleScene::RequestUserStatus() {
    Replies status = co_await Call(User("user/statusmin"));
    if (!status) co_return false;
    Json data = status["user/statusmin"];
    // A request can succeed and still bring no object; this case shows its own notice.
    if (!data.IsObject()) {
        UIManager::Instance().showUncachedNetworkErrorNotice();
        co_return false;
    }
    Replies tips = co_await Call(Master("loadingtips/mst"));
    if (!tips) co_return false;
    UIManager::Instance().SetLoadiingDisplayTipsMst(
        LoadingTipsMst(tips.List<LoadingTipsMst::Tips>("loadingtips/mst"), status.Timestamp()));
    // Reached only after status and tips have both arrived.
    _redatadlButton->SetActive(true);
    // An empty nickname leaves the stored name alone.
    if (std::string nickname = data.GetAsString("nickname"); !nickname.empty())
        UserConfig::PlayerName.Set(nickname);
    co_return true;
}

// Beside the game start, which doesn't need it.
Routine<> TitleScene::RegisterForPush() {
    HalvoUtil::SendBeaconAnariticsPushToken();
    co_await WelkUtil::SendPushToken();
    // Comes after the token request has ended, whether that succeeded or not.
    HalvoUtil::startPush();
}

// Title and message are taken by value, since the caller does not wait and its start result may be
// gone before the dialog closes.
Routine<> TitleScene::ShowBanned(std::string title, std::string message) {
    int answer = co_await Ask<ConfirmDialog>(
        {.title = title, .message = message, .yes = "TITLE_CONTACTUS", .no = "CLOSE"});
    if (answer == ConfirmDialog::Yes) OnClickContactUsButton();
}

// One of the partners calls the title, then the music begins; the band that asks for a tap breathes.
Routine<> TitleScene::ShowTitle() {
    std::string call =
        fmt::format("{}/{}", BuildinVoiceSheet::SHEET_NAME, BuildinVoiceSheet::TitleCallVoice());
    CoreManager::Instance().Sound().Play(SoundChannelKind::Voice, call, false);
    _music = StartRoutine(StartBGM());
    _startButton->SetActive(true);
    // One round takes two seconds, up to full in the first and down to 0.45 in the next, and
    // repeats.
    Tween(*_startButton).Fade(1, 1, Ease::OutSine).Fade(0.45f, 1, Ease::InSine).Loop().Play();
    _backgroundStartButton->SetInteractable(true);
    // From here on a tap is accepted; the logo appears 0.3 seconds later, and the start need not
    // wait for it.
    _doneCommunication = true;
    co_await Seconds(0.3f);
    Tween(*_logo).Fade(1, FadeTime, Ease::OutSine).Play();
}

Routine<> TitleScene::StartBGM() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    // If no voice is playing, the wait ends and the music comes straight away.
    co_await Until([&sound] { return !sound.IsPlaying(SoundChannelKind::Voice); });
    sound.Play(SoundChannelKind::Bgm, BuildinBgmSheet::GetString(1001), true,
               SoundFadeSetting{SoundFadeKind::FadeInOut});
}

void TitleScene::SetAppliVersionAndFSCode(const std::string& friendSearchCode) {
    const DeviceInfo& info = GetGame().Keep<Platform>().device->Info();
    // Version 1.2.0 with build 34 gives "1.2.0(34)".
    std::string version = fmt::format("{}({})", info.appVersion, info.buildNumber);
    _appliVersionAndFriendSearchCode->SetText(
        friendSearchCode.empty() ? version
                                 : Localize("APPLIVERSION_FRIENDSEARCHCODE", version, friendSearchCode));
}

// --- where it leads ---

void TitleScene::OnStartButton() {
    // Reads and clears the flag in one step, so a second tap finds false and does not change the
    // scene again.
    if (!std::exchange(_doneCommunication, false)) return;
    Silence();
    UIManager::Instance().InputNG();
    TutorialSceneBranch::ChangeScene_Title();
}

// The voice, and the music that would follow it.
void TitleScene::Silence() {
    // Both have to stop: the end of the voice is just what the music routine waits for, so
    // stopping the voice alone would bring on the music. Music already playing goes on.
    _music.Stop();
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
}

void TitleScene::OnClickTakeOverButton() {
    Silence();
    OpenScene("TakeOverScene");
}

void TitleScene::OnClickContactUsButton() {
    Silence();
    // Loaded again on the way back, TitleScene goes through Run from the top, but without the
    // notices, since Run has cleared BootScene from the history.
    BasicWebview::ChangeSceneToContactUS([] { AppSceneManager::Instance().LoadScene("TitleScene", false); });
}

void TitleScene::OnClickMovieButton() {
    Silence();
    MediMovieControl::ChangeScene([] { AppSceneManager::Instance().LoadScene("TitleScene", false); });
}

Routine<> TitleScene::OnClickReDownloadButton() {
    int answer =
        co_await Ask<ConfirmDialog>({.title = "TITLE_REDOWNLOAD", .message = "TITLE_REDOWNLOAD_MESSAGE"});
    if (answer != ConfirmDialog::Yes) co_return;
    ResponseCacheManager::DeleteCacheAll();
    AvatarRoomThumbnailCapture::DeleteAll();
    // Whoever began the game now would load packages while they vanish.
    UIManager::Instance().InputNG();
    // Awaited, so that the closing message and DownLoadingScene come only after the deletion has
    // ended.
    co_await CoreManager::Instance().ResourceDataManager().DeleteAllResource();
    // Input has to be back before the message, which waits for a tap on OK.
    UIManager::Instance().InputOK();
    co_await Ask<MessageDialog>(
        {.title = "TITLE_REDOWNLOAD", .message = "TITLE_REDOWNLOAD_DONE", .yes = "OK"});
    Silence();
    OpenScene("DownLoadingScene");
}

}  // namespace
}  // namespace rosarium
