/*
 * Runs the mission that has the player wear one of two items. SetUp finds both items, notes the
 * outfit she came with and dresses the doll; a choice then puts the button into the state that
 * fits, and Apply acts on that state: buy, save the outfit, or confirm and complete the mission.
 * _initialAvatars changes after a save but not while she tries things on, so StateOf can tell what
 * is worn from what the doll merely shows. The chosen item is sent with the completion and also
 * picks the kind of bonus story.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/AvatarVoiceConfig.h"
#include "avatar/rig/BuyAvatar.h"
#include "avatar/rig/FinishChangeAvatarDialogController.h"
#include "engine/base/Log.h"
#include "missions/story/AvatarMissionViews.h"
#include "missions/story/MissionController.h"
#include "records/PictureOf.h"
#include "story/catalogue/Routes.h"
#include "story/catalogue/StoryVoices.h"
#include "story/catalogue/mission/CompleteMission.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::missions {
namespace {

// Asks her to wear one of two items. Which of them she wears decides the story that follows.
class AvatarMissionController : public MissionController {
  public:
    static void Describe(Description& d) {
        MissionController::Describe(d);
        d.Has(MEMBERS(AvatarMissionController, _bgAvatar, _myAvatar, _face, _premiumAvatar, _normalAvatar,
                      _hint, _premiumInfo, _premiumImage, _normalInfo, _buttonController, _backButton,
                      TryPremiumAvatar, TryNormalAvatar, Apply, RestoreAvatar));
    }

  private:
    FirstUse Tutorial() const override { return FirstUse::AvatarMission; }
    ScreenPlan Plan() const override { return AvatarApiLoadService::Plan(); }

    Routine<> SetUp(const Replies& replies) override {
        auto condition = Context().Mission.ConditionAs<AvatarCondition>();
        auto premium = Masters::FindBy<&AvatarMst::item_cd>(condition.PremiumItemCode);
        auto normal = Masters::FindBy<&AvatarMst::item_cd>(condition.NormalItemCode);
        if (!premium || !normal) {
            LOG_WARNING("ミッション対象のアバターがマスターデータにありませんでした");
            co_return OpenScene("MyPageScene");
        }
        _avatarForPremium = premium->avatar_item_cd;
        _avatarForNormal = normal->avatar_item_cd;
        _data = AvatarDataManager(replies);
        // Has to be set before the calls of StateOf below, which look the two items up in it.
        _initialAvatars = _data.GetEquipMyAvatar();

        ShowWords(StoryVoices::AvatarMissionStart,
                  CollectEventCollectItemAppielPopup::MessageType::MissionAvatar);
        _face->Show(PictureOf::CharaFace(Context().ChapterVoiceCharaCode));
        _premiumImage->Show(PackageTextureMission, "avatar/premiere/" + Context().Mission.Code + ".png");
        _premiumAvatar->Setup(*premium, StateOf(_avatarForPremium));
        _normalAvatar->Setup(*normal, StateOf(_avatarForNormal));
        OfferBoth();
        // The room is started before the doll and awaited after it, so neither holds up the start
        // of the other, yet set-up ends only when both are done.
        RoutineHandle background = _bgAvatar->Show(_data.GetEquipBgAvatar());
        co_await Dress();
        co_await background;
    }

    // --- her clothes ---

    const std::string& Chosen() const { return _selectPremium ? _avatarForPremium : _avatarForNormal; }

    // What she only tries on does not count as worn.
    WearingState StateOf(const std::string& code) const {
        AvatarItemRef item = _data.GetAvatarByAvatarItemCode(code);
        bool isOwn = item && item->UserItemId > 0;
        // Being worn implies being owned. An owned item that is missing from the saved outfit
        // gives {true, false}, for which Choose offers to put it on.
        return {isOwn, isOwn && std::ranges::count(_initialAvatars, code, &UserAvatarItem::AvatarItemCd) > 0};
    }

    // In her saved outfit, with that item over it.
    RoutineHandle Dress(AvatarItemRef item = {}) {
        // Takes the worn mark off whatever _data holds as equipped, so that an item from an
        // earlier try does not stay on beside the new one. Both calls below start again from
        // _initialAvatars.
        for (const AvatarItemRef& worn : _data.GetEquipMyAvatar()) worn->EquipFlg = false;
        if (!item) return _myAvatar->SetAvatarItemAll(_data.GetDefaultMyAvatar(), _initialAvatars);
        return _myAvatar->TryOn(_data.GetDefaultMyAvatar(), _initialAvatars, std::move(item));
    }

    // --- choosing ---

    void TryPremiumAvatar() { Choose(true); }
    void TryNormalAvatar() { Choose(false); }

    // After a choice neither view takes taps until OfferBoth resets them. A change of mind
    // therefore goes through RestoreAvatar, and each choice starts from a doll in the saved
    // outfit.
    void Choose(bool isPremium) {
        _selectPremium = isPremium;
        (isPremium ? _premiumAvatar : _normalAvatar)->Show();
        (isPremium ? _normalAvatar : _premiumAvatar)->Hide();
        ShowInfo(isPremium ? *_premiumInfo : *_normalInfo);
        _backButton->SetActive(true);

        WearingState state = StateOf(Chosen());
        // The doll already wears this item as part of the saved outfit, so it needs no dressing
        // and the mission can be challenged at once.
        if (state.IsWearing) return _buttonController->Challenge(isPremium);
        state.IsOwn ? _buttonController->PutOnAvatar(isPremium) : _buttonController->TryAvatar(isPremium);
        // An item she does not own may have no record in _data, so one is made just for the doll
        // to try on.
        Dress(state.IsOwn ? _data.GetAvatarByAvatarItemCode(Chosen()) : UserAvatarItem::NotOwned(Chosen()));
    }

    void ShowInfo(Node& shown) {
        constexpr float fadeTime = 0.5f;
        // Exactly one of the three stays active, provided that the node passed in is one of them.
        // Its alpha then goes back to 0, since an earlier fade may have left it at 1.
        for (Node* info : {_hint.Get(), _premiumInfo.Get(), _normalInfo.Get()})
            info->SetActive(info == &shown);
        shown.Get<Group>()->SetAlpha(0);
        Tween(shown).Fade(1, fadeTime).Play();
    }

    // Opens the choice again without touching the doll, which lets SetUp call it before the first
    // Dress. _selectPremium keeps its last value, but that counts for nothing while the button is
    // Disabled, as Apply then does nothing.
    void OfferBoth() {
        _premiumAvatar->Reset(StateOf(_avatarForPremium));
        _normalAvatar->Reset(StateOf(_avatarForNormal));
        ShowInfo(*_hint);
        _buttonController->Cancel();
        _backButton->SetActive(false);
    }

    void RestoreAvatar() {
        OfferBoth();
        Dress();
    }

    // --- buying, changing, challenging ---

    Routine<> Apply() {
        switch (_buttonController->State()) {
            case ApplyState::Disabled: break;
            case ApplyState::Try: co_await ShowBuyDialog(); break;
            case ApplyState::PutOn: co_await ChangeAvatar(); break;
            case ApplyState::Challenge: co_await ShowConfirmDialog(); break;
        }
    }

    Routine<> ShowBuyDialog() {
        ShoppingResult result = co_await OfferAvatar({.avatarItemCode = Chosen(),
                                                      .originalCharaCode = Context().ChapterVoiceCharaCode,
                                                      .charaCode = Context().CharaCode,
                                                      .isPointOnly = _selectPremium});
        if (result.end != OfferEnd::Bought) co_return;
        AvatarItemRef bought = UserAvatarItem::NotOwned(Chosen());
        // An id above 0 is what makes StateOf count the item as owned. It is not in the saved
        // outfit yet, so after RestoreAvatar she chooses it once more, and the button then offers
        // to put it on.
        bought->UserItemId = result.UserAvatarId;
        _data.AddToTempAvatarList(std::move(bought));
        RestoreAvatar();
    }

    Routine<> ChangeAvatar() {
        co_await SaveOutfit();
        _buttonController->Challenge(true);  // either way it is the grand button now
        AvatarMissionHardCodedVoices voices(Context().Voices);
        int answer = co_await Ask<FinishChangeAvatarDialogController>(
            {.data = &_data,
             .avatarType = std::string(AvatarConfig::MyAvatarType),
             .charaCode = Context().ChapterVoiceCharaCode,
             .voice = voices.Find(voices.AvatarChanged, Context().ChapterVoiceCharaCode, Context().CharaCode),
             .isMissionMode = true});
        // With any other answer she returns to the open choice, but the outfit is already saved:
        // the doll keeps the new item, and choosing it again leads straight to the challenge.
        if (answer != FinishChangeAvatarDialogController::Next) co_return RestoreAvatar();
        co_await ShowConfirmDialog();
    }

    Routine<> SaveOutfit() {
        // Lives until the routine ends, so the pause spans the dressing and the sending alike.
        InputPause pause;
        // The dressing is awaited because PrepareSave works from _data and the node, which should
        // hold the finished outfit by then.
        co_await Dress(_data.GetAvatarByAvatarItemCode(Chosen()));
        Actions save =
            co_await AvatarApiLoadService::PrepareSave(GetNode(), _data, AvatarConfig::MyAvatarType);
        co_await Send(std::move(save));
        // Only after the sending does the new outfit count as saved. StateOf in the next statement
        // reads this list, so the other order would still show the item as owned but not worn.
        _initialAvatars = _data.GetEquipMyAvatar();
        (_selectPremium ? _premiumAvatar : _normalAvatar)->SetAvatarOwnState(StateOf(Chosen()));
    }

    Routine<> ShowConfirmDialog() {
        const char* message =
            _selectPremium ? "AVATAR_MISSION_CONFIRM_PREMIUM" : "AVATAR_MISSION_CONFIRM_NORMAL";
        int answer = co_await Ask<ConfirmDialog>({.title = "STORY_MISSION_TITLE",
                                                  .message = message,
                                                  .yes = "AVATAR_MISSION_CHALLENGE",
                                                  .no = "CANCEL"});
        if (answer == ConfirmDialog::Yes) co_await ChallengeMission();
    }

    Routine<> ChallengeMission() {
        auto outcome =
            co_await CompleteMission(Context().Mission.Code, {{"select_avatar", _selectPremium ? 1 : 0}});
        // Nothing has changed here without an outcome: the button stays at Challenge and can be
        // pressed again.
        if (!outcome) co_return;
        Option<CompleteTicketResult> ticket = co_await GetCompleteTicketResult(*outcome);
        MainSceneData story = BonusStory(outcome->BonusStoryTicketCode.GetOrElse(""));
        bool readsOn = ticket && !story.TicketCode.empty();
        // GetCompleteTicketResult has just removed the copy on the device. This puts it back under
        // the same chapter and ticket number, now with the mission's outcome in it. Without a
        // completion or a bonus ticket code nothing is saved, and she goes to the story scene
        // after the clear screen.
        if (readsOn) {
            // From here on the game may end at any moment: the chapter list offers this reading, which closes
            // with that completion.
            CompleteTicketResult::Save(story.ChapterCode, story.TicketNoInChapter, *ticket);
            story.Progression().Save();
        }
        co_await ShowClearScreen();
        readsOn ? OpenScene(PlayStoryRoute, {Context().ChapterVoiceCharaCode, story})
                : OpenScene(StorySceneName);
    }

    // Carries the number of the ticket before the mission, not one of its own, so that the
    // completion is saved under the key from which it was restored.
    MainSceneData BonusStory(std::string ticketCode) const {
        return {.StoryKind = _selectPremium ? StoryKind::BonusPremium : StoryKind::BonusNormal,
                .CharaCode = Context().CharaCode,
                .ChapterCode = Context().ChapterCode,
                .TicketCode = std::move(ticketCode),
                .TicketNoInChapter = Context().TicketNo,
                .Route = Context().Route};
    }

    AvatarDataManager _data;
    AvatarItems _initialAvatars;  // as the server has her outfit
    std::string _avatarForPremium;
    std::string _avatarForNormal;
    bool _selectPremium = false;

    Ref<RoomPicture> _bgAvatar;
    Ref<AvatarController> _myAvatar;
    Ref<Picture> _face;
    Ref<MissionAvatarView> _premiumAvatar;
    Ref<MissionAvatarView> _normalAvatar;
    Ref<Node> _hint;
    Ref<Node> _premiumInfo;
    Ref<Picture> _premiumImage;
    Ref<Node> _normalInfo;
    Ref<ApplyButtonController> _buttonController;
    Ref<Node> _backButton;
};
REGISTER_COMPONENT(AvatarMissionController);

}  // namespace
}  // namespace rosarium::missions
