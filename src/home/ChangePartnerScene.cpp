/*
 * Builds the screen on which a partner is chosen, as two areas of which ShowArea activates one at
 * a time: the lists and the detail view. Build splits the characters into one PartnerList and
 * hands it to both, so that an index from a list or a ScreenPlace can be looked up by the detail
 * view. ReadOutlineStory and ChangeChara then act on whichever character the detail view has
 * active. In the tutorial the header menu and the footer are locked, and the lock is applied again
 * at each switch of area.
 */
#include "assets/sound/SoundPlayers.h"
#include "core/IUIManager.h"
#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"
#include "home/CharaDetailViewController.h"
#include "home/PartnerChange.h"
#include "records/PictureOf.h"
#include "records/UserStatus.h"
#include "story/player/PlayStory.h"
#include "ui/Ask.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/dialogs/DownloadWebViewModal.h"
#include "ui/shell/FooterController.h"
#include "ui/shell/HeaderController.h"
#include "ui/views/List.h"

namespace rosarium::home {
namespace {

class CharaGridViewCell : public ListViewCell<Chara> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CharaGridViewCell, _name, _serviceIcon, _serviceIcon2, _preparing, _voiceIcon,
                      _selected));
    }

    void UpdateContent(const Chara& chara) override {
        // Exactly one of the three story icons is active. An open other season wins over his own
        // state: a character who is not released himself, but has a released season, shows
        // _serviceIcon2 and not _preparing.
        bool hasOpenSeason = chara.IsStoryReleaseSeasonChara();
        Get<Picture>()->Show(PictureOf::CharaSelect(chara.chara_cd));
        _name->SetText(chara.chara_name);
        _serviceIcon->SetActive(chara.isStoryRelease && !hasOpenSeason);
        _serviceIcon2->SetActive(hasOpenSeason);
        _preparing->SetActive(!chara.isStoryRelease && !hasOpenSeason);
        _voiceIcon->SetActive(chara.voice_added_flg);
        _selected->SetActive(chara.IsSelected());
    }

  private:
    Ref<Label> _name;
    Ref<Node> _serviceIcon;
    Ref<Node> _serviceIcon2;
    Ref<Node> _preparing;
    Ref<Node> _voiceIcon;
    Ref<Node> _selected;
};
REGISTER_COMPONENT(CharaGridViewCell);

// Two pictures side by side, of which one is in sight; a tap brings the other.
class MangaAnimationController : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(MangaAnimationController, _moveObject, OnTouchEndMangaArea));
    }

  private:
    void OnTouchEndMangaArea() {
        constexpr float autoScrollSpeed = 6000;
        // A tap during the movement is dropped, so _showsSecond changes only from a position of
        // rest.
        if (_moving.IsPlaying()) return;
        _showsSecond = !_showsSecond;
        float width = GetNode().Size().x;
        // The duration is distance over speed: a width of 1200 takes 1200 / 6000 = 0.2 s.
        _moving = Tween(*_moveObject).Move({_showsSecond ? -width : 0, 0}, width / autoScrollSpeed).Play();
    }

    Ref<Node> _moveObject;
    bool _showsSecond = false;
    Tween::Handle _moving;
};
REGISTER_COMPONENT(MangaAnimationController);

// Whose story she reads. It opens on the list of all, or with a ScreenPlace on that page of the detail view.
class ChangePartnerController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ChangePartnerController, _charaListArea, _charaListView, _commonStoryListView,
                      _charaDetailView, _sonarSoundPlayer, ShowCharaDetail, ShowCommonStory, ReadOutlineStory,
                      ChangeChara, OnClickProgressionOrderRecommendation));
    }

  private:
    static constexpr auto title = "TITLE_CHANGE_PARTNER";

    ScreenPlan Plan() override {
        // Build depends on this list: Chara::CreateList reads CharaMst and "story/status". The
        // detail view loads its movie address from PackageTextureCharaSelection.
        return ScreenPlan()
            .Packages(PackageTextureChara, PackageTextureCharaSelection, PackageVoiceStory,
                      PackageVoiceCommon)
            .Masters<CharaMst>()
            .User("story/init")
            .User("story/status")
            .User("user/statusmin")
            .Header(title, Back::Do([this] { ShowList(); }))
            .Footer();
    }

    void Build(const Replies& replies) override {
        // Both tutorial values are read before ShowList, which already locks the bars by
        // _isInTutorial.
        _isInTutorial = replies.OfUser().All().at(0).IsInTutorial();
        _tutorialId = UserStatus(replies).tutorial_id;
        _partners = PartnerList(Chara::CreateList(replies), replies.Timestamp());
        _charaListView->Show(_partners.main);
        _commonStoryListView->Show(_partners.common);
        _commonStoryListView->GetNode().SetActive(!_partners.common.empty());
        _charaDetailView->SetData(_partners);

        // The list is shown even when a place is given, so it stays in sight if the detail view
        // finds nobody for that index.
        ShowList();
        auto place = GivenAny().As<ScreenPlace>();
        // A negative tab is ignored, and in the tutorial any tab is. A large one is capped before
        // it is narrowed: 5000000000 becomes INT_MAX instead of wrapping round to another index.
        if (place && place->tab >= 0 && !_isInTutorial)
            ShowCharaDetail(int(std::min<int64_t>(place->tab, INT_MAX)));
    }

    // The dialogs depend on the tutorial id: 9999 shows none, 1100 the skip dialog and then the
    // outline, and another id, such as 1007, only the outline.
    Routine<> OpenedRoutine() override {
        if (_tutorialId == ChangePartnerConfig::TutorialIDList::TUTORIAL_END) co_return;
        if (_tutorialId == ChangePartnerConfig::TutorialIDList::TUTORIAL_PROLOGUE_SKIP)
            co_await AskedModal("TutorialSkipModal", [](Modal&) {});
        co_await AskedModal("TutorialOutlineModal", [](Modal&) {});
    }

    // --- list and detail ---

    void ShowList() {
        _charaDetailView->StopVoice();
        ShowArea(false);
    }

    void ShowCharaDetail(int dataIndex) {
        // The detail view looks the index up before the areas are switched, so an unknown one
        // leaves the present area as it is.
        if (!_charaDetailView->ShowCharaDetail(dataIndex)) return LOG_WARNING("ChangePartner Missing!");
        ShowArea(true);
        _charaDetailView->PlayVoice(0);
    }

    // Common stories are numbered from INDEX_OFFSET on; by that range the detail view tells them
    // from the main characters.
    void ShowCommonStory(int place) { ShowCharaDetail(PartnerList::INDEX_OFFSET + place); }

    void ShowArea(bool isDetail) {
        _charaListArea->SetActive(!isDetail);
        _charaDetailView->GetNode().SetActive(isDetail);
        Node& shown = isDetail ? _charaDetailView->GetNode() : *_charaListArea;
        // The area is made transparent first, so that the fade starts from nothing each time.
        shown.GetOrAdd<Group>().SetAlpha(0);
        Tween(shown).Fade(1, 0.2f).Play();

        Header()->SetUpHeaderUIImmidiate(isDetail, true, Localize(title));
        // The lock follows the setup of the header, so that its settings for the menu are the last
        // ones made.
        LockBarsInTutorial();
    }

    // There she leaves only by choosing somebody.
    void LockBarsInTutorial() {
        Header()->SetInteractableMenu(!_isInTutorial);
        // The badge is only ever turned off here; outside the tutorial it is left alone.
        if (_isInTutorial) Header()->SetMenuBadgeActive(false);
        UIManager::Instance().Footer()->SetInteractable(!_isInTutorial);
    }

    // --- buttons ---

    Routine<> ReadOutlineStory() {
        // The ticket is taken before the first wait, so the story is that of the character active
        // at the tap.
        StoryReading reading{.TicketCode = _charaDetailView->ActiveChara().select.peeping.ticket_cd,
                             .LeavesForHome = !_isInTutorial};
        if (reading.TicketCode.empty()) co_return;

        _charaDetailView->StopVoice();
        co_await PlayStory(GetNode(), std::move(reading));
        _sonarSoundPlayer->ReStart();
        co_await ComeBack();
        // This way back does not pass through ShowArea, so the bars have to be locked here.
        LockBarsInTutorial();
    }

    Routine<> ChangeChara() {
        _charaDetailView->StopVoice();
        // When the change does not come about, she stays on the detail view, with the voice
        // already stopped.
        if (!co_await RunPartnerChange(_charaDetailView->ActiveChara(), _isInTutorial)) co_return;

        // The one who congratulates is looked up among the main partners. If he is not there, the
        // congratulation is skipped and the next scene still opens.
        auto guide = FirstOption(_partners.main, [](const Chara& chara) {
            return chara.chara_cd == ChangePartnerConfig::TutorialCharaCd;
        });
        if (_isInTutorial && guide) co_await ShowTutorialChangeCharaComplete(*guide);
        OpenScene("MyPageScene");
    }

    Routine<> OnClickProgressionOrderRecommendation() {
        co_await Ask<DownloadWebViewModal>({.path = "progression_order_recommendation/index.html"});
    }

    Ref<Node> _charaListArea;
    Ref<List> _charaListView;
    Ref<List> _commonStoryListView;
    Ref<CharaDetailViewController> _charaDetailView;
    Ref<SonarSoundPlayer> _sonarSoundPlayer;

    // The detail view has its own copy from Build, so a later change here would not reach it.
    PartnerList _partners;
    // This flag decides the locks and the ways out, while _tutorialId decides only the dialogs at
    // the opening.
    bool _isInTutorial = false;
    int _tutorialId = 0;
};
REGISTER_COMPONENT(ChangePartnerController);

}  // namespace
}  // namespace rosarium::home
