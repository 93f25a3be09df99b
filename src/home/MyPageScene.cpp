/*
 * Builds the home screen from server replies and master data, and leads from it to the other
 * scenes. Plan names what must be loaded, BuildRoutine keeps the replies and fills the views from
 * them, and OpenedRoutine then runs the start-up pop-ups before the partner card may speak. The
 * build starts the card and the fevers early and waits for them last, so that they load while the
 * rest is prepared. The first run is a state of its own: the startup flag in CommonData holds the
 * guarded buttons, the header menu and the footer off until ToStoryScene has saved the end of the
 * tutorial.
 */
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/services/AdUtility.h"
#include "core/services/UserBadge.h"
#include "core/store/UserConfig.h"
#include "events/state/CollectEventMainPart.h"
#include "events/state/CollectEventModelessLauncher.h"
#include "events/state/EventManager.h"
#include "foundations/LanguageManager.h"
#include "home/CommonData.h"
#include "home/HomeRecords.h"
#include "home/MyPageCardView.h"
#include "home/MypagePowerMeterControl.h"
#include "home/PrivateNotice.h"
#include "home/StartUpPopups.h"
#include "records/Banner.h"
#include "records/CharaMst.h"
#include "records/MonthlyRankingStatus.h"
#include "story/catalogue/SaveTutorialId.h"
#include "ui/InputPause.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/services/ExpireDateThumbnail.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/FramePicture.h"
#include "ui/shell/HeaderController.h"
#include "ui/shell/MenuPopup.h"
#include "ui/views/BannerRow.h"
#include "ui/views/MyPageStatusControl.h"

namespace rosarium::home {
namespace {

// The order of the checks matters. During aggregation neither the participation nor the rank is
// looked at, and the rank is compared with OUTSIDE only once she is known to have taken part. With
// this_month 0 the text says that she did not participate, whatever rank holds; with this_month 1
// and a rank of 12 that is not OUTSIDE, the 12 goes into the text.
std::string SelfRankingText(const Replies& replies) {
    auto status = replies.As<MonthlyRankingStatus>("monthlyranking/status");
    if (GetDateCategory(replies.Timestamp(), status) == UpdateAttentionMessage::Aggregation)
        return Localize("MONTHLY_RANKING_AGGREGATION");

    const auto& month = status.this_monthly_list;
    if (month.this_month < 1) return Localize("MONTHLY_RANKING_NOT_PARTICIPATED");
    if (month.rank == MonthlyRankingStatus::OUTSIDE) return Localize("MONTHLY_RANKING_OUT_OF_RANKING");
    return Localize("MONTHLY_RANKING_IN_RANKING", month.rank);
}

// The reply's own timestamp is handed on, not the device's clock. The order that Banner::Make
// gives is kept, and any flag other than zero counts as set.
std::vector<BannerInfo> HomeBanners(const Replies& replies) {
    std::vector<BannerInfo> infos;
    for (const Banner& banner : Banner::Make(replies["banner/list"], Banner::HomeList, replies.Timestamp())) {
        infos.push_back({.code = banner.Code,
                         .isImportant = banner.ImportantFlg != 0,
                         .isRevival = banner.RevivalFlg != 0,
                         .scene = banner.Scene});
    }
    return infos;
}

// Where the player comes back to: her partner, her balances, and the ways to everything else.
class MyPageControl : public Screen {
  public:
    static void Describe(Description& d) {
        d.Field("inTutorialDisableObjects", &MyPageControl::_inTutorialDisableObjects)
            .Field("guardedButtons", &MyPageControl::_guardedButtons)
            .Has(MEMBERS(MyPageControl, _cardView, _mypageUI, _header, _myPageStatusControl, _selfRankingText,
                         _banners, _privateNoticeButton, _powerMeterControl, _storyFace, _newStoryFace,
                         _ticketCountText, _fevers, SetEnableMypageUI, ToStoryScene, ToPrivateNoticeScene,
                         ToLessonScene, ToAvatarScene, ToGemShopScene, ToItemBoxScene,
                         ToMonthlyRankingScene));
    }

  private:
    ScreenPlan Plan() override {
        ScreenPlan plan;
        plan.Packages(PackageTextureBanner, PackageTextureLoginstamp, PackageTextureItem,
                      PackageTextureAvatar, PackageTextureCard, NotPackageTextureCard, PackageVoiceMypage,
                      PackageVoiceCommon, PackageTextureChara, PackageTextureScenarioevent,
                      PackageTextureCollectevent)
            .Masters<CardMst, CharaMst, ScenarioEvent, CollectEvent>(LoginStamp::Masters())
            .User("user/statusmin")
            .User("user/mypage")
            .User("loginstamp/get")
            .User("news/list", {{"category", ""}, {"page", 1}, {"limit", 20}})
            .User("banner/list")
            .User("user/eventstatus")
            .User("privatenews/list")
            .User("collect/item/info")
            .User("entryflash/get")
            .User("monthlyranking/status")
            .User("collect/appeal/get")
            .User("event/appeal/get")
            .User("birthday/bonus")
            .Also([this] { return FramePicture::LoadAll(GetNode()); })
            .Header("", Back::None())
            .OwnHeader(_header)
            .Footer();
        // The pop-ups extend the same plan, so this has to come before it is returned.
        Popups().AddTo(plan);
        return plan;
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        // Kept beyond the build, because OpenedRoutine still passes the replies to the event
        // launcher.
        _replies = replies;
        _status = UserStatus(replies);
        _mypage = replies.As<UserMypage>("user/mypage");
        // SetButtonsEnable and SetEnableMypageUI use the footer without a check, so it is fetched
        // before either can be called.
        _footer = UIManager::Instance().Footer();
        for (const CharaMst& chara : Masters::All<CharaMst>())
            UserConfig::SetCharaMstCharaName(chara.chara_cd, chara.chara_name);

        // Both are started here and awaited at the end of the routine. Awaiting them at once would
        // put their loading and the preparation of the pop-ups one after the other.
        RoutineHandle card = StartRoutine(_cardView->Init(_status));
        RoutineHandle fevers = StartRoutine(_fevers->Show(_status, true));
        (void)StartRoutine(ExpireDateThumbnailFactory::CacheMaster());
        ShowValues();
        ShowWays();
        co_await Popups().Prepare(replies);
        CoreManager::Instance().UserBadge().RefreshRequest();  // today's stamps have brought presents
        // While the startup flag is set the guarded buttons stay off; EndFirstRun turns them on
        // again.
        SetButtonsEnable(!CommonData::Instance().IsStartupFlag);
        OfferLoginStamps();
        // The build is not over until the card and the fevers are, so OpenedRoutine can count on a
        // card that has finished its Init.
        co_await card;
        co_await fevers;
    }

    Routine<> OpenedRoutine() override {
        (void)StartRoutine(CollectEventModelessLauncher::Launch(_replies));
        // The card stays silent and takes no taps until InitMessage. When Run gives false that
        // call is left out, and the card stays so.
        if (co_await Popups().Run()) _cardView->InitMessage();
    }

    // The voice would outlast the screen.
    void Destroyed() override {
        if (_footer) CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);  // it was built
    }

    StartUpPopups& Popups() { return *Get<StartUpPopups>(); }

    // --- what it shows ---

    void ShowValues() {
        _myPageStatusControl->SetMoney(_status.gold);
        _myPageStatusControl->SetMagicStone(_status.point);
        _powerMeterControl->SetLessonPower(_status.stamina_point);
        _ticketCountText->SetText(Localize("MYPAGE_TICKET_COUNT", _status.remain_tickets));
        _selfRankingText->SetText(SelfRankingText(_replies));
    }

    // Exactly one of the two story faces is shown, by the same test that ToStoryScene uses to
    // choose its target, so the picture and the destination agree. The two must be changed
    // together.
    void ShowWays() {
        _banners->Init(HomeBanners(_replies), PackageTextureBanner);
        _privateNoticeButton->SetActive(!PrivateNotice::ListOf(_replies).empty());
        _storyFace->SetActive(!_mypage.LeadsToPartnerChoice());
        _newStoryFace->SetActive(_mypage.LeadsToPartnerChoice());
        // Past this line she is still in the tutorial, and the listed objects are hidden.
        if (_status.tutorial_id == Const::TutorialEndId) return;
        for (const Ref<Node>& object : _inTutorialDisableObjects) object->SetActive(false);
    }

    // The guarded buttons, the header's menu and the footer are switched as one, so that no way
    // out stays open while the others are closed.
    void SetButtonsEnable(bool enable) {
        for (const Ref<Button>& button : _guardedButtons) button->SetInteractable(enable);
        _header->SetInteractableMenu(enable);
        _footer->SetInteractable(enable);
    }

    // Hides or shows the footer along with the screen's own interface, as the footer is not part
    // of _mypageUI. This changes visibility alone; what can be pressed is up to SetButtonsEnable.
    void SetEnableMypageUI(bool isShown) {
        _mypageUI->SetActive(isShown);
        _footer->SetActive(isShown);
    }

    // Without login stamps an empty function is passed on, rather than no call being made, so the
    // menu is told in both cases.
    void OfferLoginStamps() {
        std::function<Routine<>()> replay;
        if (Popups().HasLoginStamps()) replay = [this] { return ReplayLoginStamps(); };
        MenuPopup::Instance().SetLoginstamp(std::move(replay));
    }

    // Her partner keeps quiet meanwhile.
    Routine<> ReplayLoginStamps() {
        _cardView->EnableButton(false);
        co_await Popups().ReplayLoginStamps();
        _cardView->EnableButton(true);
    }

    // --- where it leads ---

    void ToPrivateNoticeScene() { OpenScene("PrivateNoticeScene"); }
    void ToLessonScene() { OpenScene("MinigameTopScene"); }
    void ToAvatarScene() { OpenScene("AvatarTopScene"); }
    void ToGemShopScene() { OpenScene("GemShopScene"); }
    void ToItemBoxScene() { OpenScene("ItemBoxScene", ScreenPlace{.tab = 1}); }
    void ToMonthlyRankingScene() { OpenScene("MonthlyRankingScene", ScreenPlace{.tab = 0}); }

    // The choice of a partner comes before everything else. After that, a tutorial that is already
    // over short-circuits the condition and EndFirstRun does not run. If the end of the tutorial
    // could not be saved, she is sent to the title instead of the story.
    Routine<> ToStoryScene() {
        if (_mypage.LeadsToPartnerChoice()) co_return OpenScene("ChangePartnerScene");
        bool mayRead = _status.tutorial_id >= Const::TutorialEndId || co_await EndFirstRun();
        OpenScene(mayRead ? "StoryScene" : "TitleScene");
    }

    // Saving comes first: when it fails, the event is not tracked, the startup flag stays set and
    // the buttons stay off, so the first run is still open. The pause lives until the routine
    // returns, and thus covers the wait for the server.
    Routine<bool> EndFirstRun() {
        InputPause pause;
        if (!co_await SaveTutorialId(Const::TutorialEndId)) co_return false;
        AdUtility::TrackEndTutorial();
        CommonData::Instance().IsStartupFlag = false;
        SetButtonsEnable(true);
        co_return true;
    }

    Ref<MyPageCardView> _cardView;
    Ref<Node> _mypageUI;
    Ref<HeaderController> _header;
    Ref<MyPageStatusControl> _myPageStatusControl;
    Ref<Label> _selfRankingText;
    Ref<BannerRow> _banners;
    Ref<Node> _privateNoticeButton;
    Ref<MypagePowerMeterControl> _powerMeterControl;
    Ref<Node> _storyFace;
    Ref<Node> _newStoryFace;
    Ref<Label> _ticketCountText;
    Ref<CollectEventMainPartSceneComponent> _fevers;
    std::vector<Ref<Node>> _inTutorialDisableObjects;
    std::vector<Ref<Button>> _guardedButtons;  // off until the first run is over

    Ref<FooterController> _footer;
    Replies _replies;
    UserStatus _status;
    UserMypage _mypage;
};
REGISTER_COMPONENT(MyPageControl);

}  // namespace
}  // namespace rosarium::home
