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
#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "engine/base/ParseColor.h"
#include "engine/input/Button.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "entry/DownLoadPackages.h"
#include "ui/dialogs/DownloadWebViewModal.h"
#include "entry/MediMovieControl.h"
#include "entry/TutorialSceneBranch.h"
#include "foundations/LanguageManager.h"
#include "platform/Platform.h"
#include "ui/Curtain.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/shell/TirelaUIManager.h"

namespace rosarium {
namespace {

constexpr int pages = 16;  // all together, then fifteen characters
constexpr const char* captionColors[pages] = {"",        "#1a1a1a", "#828d8a", "#552626", "#0f2732", "#83683d",
                                              "#293952", "#402f4f", "#6d3941", "#2f2952", "#6e3b52", "#66482b",
                                              "#464646", "#4f1718", "#242d5c", "#67233e"};

// One decimal, and that only where it isn't zero: "1.5", "100".
std::string Megabytes(int64_t bytes) { return fmt::format("{:g}", std::round(bytes / 1048576.0 * 10) / 10); }

struct UrlInfo {
    std::string characd;
    std::string url;
    void Read(Fields& fields) { fields.Optional(NAMED(characd, url)); }
};

}  // namespace

// Every player passes here on the way in: the packages are brought up to date, and meanwhile there is something to see.
class DownLoadingPagingControl : public Component, public Touched, public Dragged {
  public:
    static void Describe(Description& d);

    void OnArrowButton(int direction) { Leaf(direction == 0 ? -1 : 1); }
    void OnNextButton();
    void SetupToShowWebViewModal();

    void OnPress(const Touch&) override { Give(TakesTouches()); }
    void OnRelease(const Touch&) override { Give(false); }
    void OnClick(const Touch&) override;
    bool TakesDrag(Vector2 way) const override { return TakesTouches() && std::abs(way.x) > std::abs(way.y); }
    void OnDragBegin(const Touch&) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch&) override;

  protected:
    void Start() override;

  private:
    Routine<> Run();
    Routine<> AskUserStatus();
    Routine<> Download();
    Routine<> PlayOpeningMovie();
    Routine<> GoOn();
    Routine<> ShowWebPage();
    Routine<> LeafTo(int page, float way);
    void Leaf(int step);
    bool TakesTouches() const { return !_leafing && !_movie.IsRunning(); }
    void Give(bool isPressed);
    void StayOnPage();
    Routine<> ShowPage();
    void PlayArrows();
    void PlayPageVoice();
    void ShowProgress(float percent);
    const UrlInfo* WebPage() const;

    int _page = 0;
    bool _leafing = false;
    RoutineHandle _leaf;
    RoutineHandle _movie;
    Tween::Handle _giving;
    bool _waitsForNotice = false;
    bool _statusAsked = false;
    Json _userStatus;
    std::vector<UrlInfo> _webPages;
    std::vector<Ref<Node>> _marks;

    Ref<Picture> _background;
    Ref<Node> _pageNode;
    Ref<Picture> _charaImage;
    Ref<Node> _introduce;
    Ref<Picture> _introduceImage;
    Ref<Fill> _introduceBG;
    Ref<Node> _markParent;
    Ref<Node> _webViewButton;
    Ref<Node> _leftArrow;
    Ref<Node> _rightArrow;
    Ref<Node> _loadingObject;
    Ref<Node> _loadingBar;
    Ref<Node> _loadingSlider;
    Ref<Label> _loadingText;
    Ref<Node> _nextButton;
};
REGISTER_COMPONENT(DownLoadingPagingControl);

void DownLoadingPagingControl::Describe(Description& d) {
    using This = DownLoadingPagingControl;
    d.Part("_background", &This::_background)
        .Part("_page", &This::_pageNode)
        .Part("_charaImage", &This::_charaImage)
        .Part("_introduce", &This::_introduce)
        .Part("_introduceImage", &This::_introduceImage)
        .Part("_introduceBG", &This::_introduceBG)
        .Part("_marks", &This::_markParent)
        .Part("_webViewButton", &This::_webViewButton)
        .Part("_leftArrow", &This::_leftArrow)
        .Part("_rightArrow", &This::_rightArrow)
        .Part("_loading", &This::_loadingObject)
        .Part("_loadingBar", &This::_loadingBar)
        .Part("_loadingSlider", &This::_loadingSlider)
        .Part("_loadingText", &This::_loadingText)
        .Part("_nextButton", &This::_nextButton)
        .Method("OnArrowButton", &This::OnArrowButton)
        .Method("OnNextButton", &This::OnNextButton)
        .Method("SetupToShowWebViewModal", &This::SetupToShowWebViewModal);
}

void DownLoadingPagingControl::Start() {
    TemplateRef mark = GetGame().Keep<Layouts>().Find("DownloadPageMark");
    for (int i = 0; i < pages; ++i) _marks.push_back(*mark->Make(*_markParent).Find("on"));
    PlayArrows();
    // The notice of new packages holds the download until the player has read it.
    NoticeWays& ways = GetGame().Keep<NoticeWays>();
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
    co_await PackageSet{NotPackageTextureDownload}.Need();
    Json digests = (co_await NotPackageTextureDownload.LoadJsonAsDictionary("url.json"))["digests"];
    _webPages = digests.GetAsArray<UrlInfo>("urls");
    co_await Until([this] { return !_waitsForNotice; });
    _background->Show(NotPackageTextureDownload, "bg.jpg");
    co_await ShowPage();
    co_await _background->Loading();
    co_await UIManager::Instance().DeleteHeaderFooter();
    UIManager::Instance().FadeIn();
    UIManager::Instance().InputOK();
    Get<SonarSoundPlayer>()->Play();

    int64_t bytes = packages.DownloadPackageSize(DownLoadPackages::AllDownloadPackages());
    if (bytes >= 1) {
        int answer = co_await Ask<ConfirmDialog>(
            {.title = "DOWNLOAD_CONFIRM_MODAL_TITLE",
             .message = Localize("DOWNLOAD_CONFIRM_MODAL_CONTENTS", Megabytes(bytes)),
             .yes = "DOWNLOAD_CONFIRM_MODAL_YES",
             .no = "DOWNLOAD_CONFIRM_MODAL_NO"});
        if (answer != ConfirmDialog::Yes) co_return AppSceneManager::Instance().LoadScene("TitleScene", true);
        if (!UserConfig::OpeningMoviePlayedFlg.Get()) _movie = StartRoutine(PlayOpeningMovie());
    }
    co_await Download();
}

Routine<> DownLoadingPagingControl::Download() {
    ResourceDataManager& packages = CoreManager::Instance().ResourceDataManager();
    co_await DownLoadPackages::AllDownloadPackages().Need([this](float percent) { ShowProgress(percent); });
    packages.DeleteExpiredPartitions();
    _loadingObject->SetActive(false);
    _nextButton->SetActive(true);
}

Routine<> DownLoadingPagingControl::PlayOpeningMovie() {
    Node& movie = GetGame().Keep<Layouts>().Make("movie", GetNode());
    bool ended = false;
    movie.Get<MediMovieControl>()->EndCallback = [&ended] { ended = true; };
    co_await Until([&ended] { return ended; });
    movie.Destroy();
    Get<SonarSoundPlayer>()->Play();
}

void DownLoadingPagingControl::ShowProgress(float percent) {
    _loadingBar->SetActive(percent > 0);
    _loadingSlider->SetSizeDelta({20 + percent / 100 * 468, 20});
    _loadingText->SetText(fmt::format("{}%", int(percent)));
}

// --- the way on ---

void DownLoadingPagingControl::OnNextButton() {
    UIManager::Instance().InputNG();
    (void)StartRoutine(GoOn());
}

Routine<> DownLoadingPagingControl::GoOn() {
    co_await CloseCurtain();
    co_await Until([this] { return _statusAsked; });
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    if (_userStatus.IsNull()) co_return AppSceneManager::Instance().LoadScene("TitleScene", false);
    TutorialSceneBranch::ChangeScene_Downloading(_userStatus);
}

// --- leafing ---

void DownLoadingPagingControl::PlayArrows() {
    for (auto& [arrow, way] : {std::pair(_leftArrow, -10.0f), std::pair(_rightArrow, 10.0f)}) {
        Vector2 place = arrow->AnchoredPosition();
        Tween(*arrow).Move(place + Vector2{way, 0}, 0.6f, Ease::InOutSine).Move(place, 0.6f, Ease::InOutSine).Loop().Play();
    }
}

// Under the finger the picture gives a little.
void DownLoadingPagingControl::Give(bool isPressed) {
    _giving.Stop();
    _giving = Tween(_charaImage->GetNode()).Scale(isPressed ? 0.9f : 1, 0.1f).Play();
}

void DownLoadingPagingControl::OnClick(const Touch&) {
    if (TakesTouches()) StayOnPage();
}

void DownLoadingPagingControl::OnDragBegin(const Touch&) {
    _webViewButton->SetActive(false);
    Give(true);
}

void DownLoadingPagingControl::OnDrag(const Touch& touch) {
    float way = GetNode().ToLocal(touch.place).x - GetNode().ToLocal(touch.begin).x;
    _pageNode->SetAnchoredPosition({way, 0});
}

void DownLoadingPagingControl::OnDragEnd(const Touch&) {
    Give(false);
    float way = _pageNode->AnchoredPosition().x;
    if (std::abs(way) > GetNode().Size().x / 8) return Leaf(way > 0 ? -1 : 1);
    Tween(*_pageNode).Move({0, 0}, 0.2f).Play();
    StayOnPage();
}

void DownLoadingPagingControl::StayOnPage() {
    _webViewButton->SetActive(WebPage() != nullptr);
    if (!CoreManager::Instance().Sound().IsPlaying(SoundChannelKind::Voice)) PlayPageVoice();
}

void DownLoadingPagingControl::Leaf(int step) {
    if (_leafing) return;
    _leaf.Stop();
    _leaf = StartRoutine(LeafTo((_page + step + pages) % pages, float(-step)));
}

Routine<> DownLoadingPagingControl::LeafTo(int page, float way) {
    _leafing = true;
    float width = GetNode().Size().x;
    co_await Played(Tween(*_pageNode).Move({way * width, 0}, 0.25f).With().Fade(0, 0.25f).Play());
    _page = page;
    // Nobody has to wait for these pictures to leaf on.
    _leafing = false;
    co_await ShowPage();
    _leafing = true;
    _pageNode->SetAnchoredPosition({-way * width * 0.2f, 0});
    co_await Played(Tween(*_pageNode).Move({0, 0}, 0.3f).With().Fade(1, 0.3f).Play());
    _leafing = false;
}

Routine<> DownLoadingPagingControl::ShowPage() {
    bool one = _page > 0;
    _charaImage->Show(NotPackageTextureDownload,
                      one ? fmt::format("loading_character_{:02}.png", _page) : "loading_character_all02.png");
    _introduceImage->Clear();
    if (one) {
        _introduceImage->Show(NotPackageTextureDownload, fmt::format("ZOR_loading_character_introduce_{:02}.png", _page));
        _introduceBG->SetColor(ParseColor(captionColors[_page])->WithAlpha(0.82f));
    }
    for (int i = 0; i < pages; ++i) _marks[i]->SetActive(i == _page);
    _webViewButton->SetActive(WebPage() != nullptr);
    PlayPageVoice();
    co_await _charaImage->Loading();
    co_await _introduceImage->Loading();
    _introduce->SetActive(_introduceImage->GetSprite() != nullptr);
}

void DownLoadingPagingControl::PlayPageVoice() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Voice);
    if (_page > 0) sound.Play(SoundChannelKind::Voice, fmt::format("BUILDIN_VOICE/{}009", _page), false);
}

const UrlInfo* DownLoadingPagingControl::WebPage() const {
    auto found = std::ranges::find(_webPages, std::to_string(_page), &UrlInfo::characd);
    return found == _webPages.end() ? nullptr : &*found;
}

void DownLoadingPagingControl::SetupToShowWebViewModal() { (void)StartRoutine(ShowWebPage()); }

Routine<> DownLoadingPagingControl::ShowWebPage() {
    const UrlInfo* page = WebPage();
    if (!page) co_return;
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Voice);
    sound.Pause(SoundChannelKind::Bgm, true);
    co_await Ask<DownloadWebViewModal>({.url = WWWClientConf::Instance().webviewSiteUrl + page->url});
    sound.Pause(SoundChannelKind::Bgm, false);
}

}  // namespace rosarium
