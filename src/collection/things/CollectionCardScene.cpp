/*
 * Shows the published cards as an album and acts on what the player picks in a card's dialog.
 * Build joins each master with the owned cards, keeps the result in _cards and hands the album
 * pictures that carry an index into it. Open goes back from that index to the card, reports the
 * first view, and turns the dialog's answer into a change of scene or of the home card. After the
 * latter the same dialog comes up again as a confirmation.
 */
#include "cards/CardDetailController.h"
#include "cards/CardSettingView.h"
#include "cards/CardSummary.h"
#include "cards/ModalShowCardController.h"
#include "collection/album/PictureAlbum.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "records/Card.h"
#include "records/PictureOf.h"
#include "records/UserStatus.h"
#include "ui/Ask.h"
#include "ui/OpenScene.h"

namespace rosarium::collection {
namespace {

// Any card. Its lines, its buttons and the large view are for who owns it.
class ModalDetailsCardController : public CardDetailController {
  public:
    static void Describe(Description& d) {
        CardDetailController::Describe(d);
        d.Has(MEMBERS(ModalDetailsCardController, _forOwner, _enlarge, _shade, _deadlineText, _completeText,
                      _closeButton, OnShowCardButton));
    }

    struct Content {
        Card card;
        int64_t now = 0;
        bool isComplete = false;  // it says that the card stands on the home screen now
    };
    void Fill(const Content& content) {
        // Kept because OnShowCardButton needs it after Fill has returned.
        _card = content.card;
        CardDetailController::Fill(_card);
        SetTitle(Localize(content.isComplete ? "TITLE_SETTING_COMPLETE" : "TITLE_DETAILS_CARD"));
        // An owned card shows the owner's part and the large view in place of the close button;
        // with isComplete, or without the card, it is the other way round.
        bool offersMore = _card.ShowCardFlag && !content.isComplete;
        _forOwner->SetActive(offersMore);
        _enlarge->SetActive(offersMore);
        _closeButton->SetActive(!offersMore);
        _completeText->SetActive(content.isComplete);
        _shade->SetActive(!_card.ShowCardFlag);
        // A card that the player owns shows no deadline, however near it is.
        _deadlineText->SetActive(!_card.ShowCardFlag && _card.ShortDeadline(content.now));
    }

  private:
    Routine<> OnShowCardButton() { co_await Ask<ModalShowCardController>(_card); }

    Card _card;
    Ref<Node> _forOwner;
    Ref<Node> _enlarge;
    Ref<Node> _shade;
    Ref<Node> _deadlineText;
    Ref<Node> _completeText;
    Ref<Node> _closeButton;
};
REGISTER_COMPONENT(ModalDetailsCardController);

class CollectionCardSceneController : public PictureAlbum {
  public:
    CollectionCardSceneController() : PictureAlbum({.commonStartsOnAll = true}) {}

  private:
    ScreenPlan Plan() override {
        return AlbumPlan("TITLE_COLLECITON_CARD", Back::To("CollectionScene"))
            .Packages(PackageTextureCard, NotPackageTextureCard, PackageVoiceCommon, PackageVoiceMypage)
            .Masters<CardMst>()
            .User("card/list");
    }

    void Build(const Replies& replies) override {
        _status = UserStatus(replies);
        const auto owned = replies.List<OwnedCard>("card/list", "cards");
        std::vector<AlbumPicture> pictures;
        for (const CardMst& master : Masters::All<CardMst>()) {
            if (!IsPublished(_status.Timestamp, master.start, master.end)) continue;
            // The reference holds until the next emplace_back, which may move the whole vector;
            // hence the index in the picture.
            const Card& card = _cards.emplace_back(master, owned);
            // The card was just added, so its index is the size less one: the first published card
            // gets 0, and a master skipped above uses up no number.
            pictures.push_back({.index = _cards.size() - 1,
                                .chara_cd = card.chara_cd,
                                .thumbnail = PictureOf::CardThumbnail(card.card_cd),
                                .rarity = card.rarity,
                                .isOwned = card.ShowCardFlag,
                                .isOfMainStory = card.filter_type == "nml",
                                .isOfEvent = card.filter_type == "evt",
                                .mark = NewMark(card.UnreadFlag)});
        }
        Show(std::move(pictures), _status.chara_cd, Refine::ByOwningAndStory);
    }

    Routine<> Open(AlbumPicture picture) override {
        const Card card = _cards[picture.index];
        co_await FirstView(picture.mark, User("card/read", {{"card_cd", card.card_cd}}));
        int answer = co_await Ask<ModalDetailsCardController>({.card = card, .now = _status.Timestamp});
        if (answer == CardDetailController::DeckOrganize) OpenScene("DeckOrganizeScene");
        if (answer == CardDetailController::CardSetting) co_await OnShowConfirmSetMypageButton(card);
    }

    Routine<> OnShowConfirmSetMypageButton(Card card) {
        // False ends it here: the status is not fetched and no confirmation is shown.
        if (!co_await SetHomeCard(card, _status.CardCdList())) co_return;
        // _status is replaced because the next SetHomeCard is given its CardCdList, which would
        // otherwise be the one from before this change.
        _status = UserStatus(co_await Send(User("user/statusmin")));
        co_await Ask<ModalDetailsCardController>(
            {.card = card, .now = _status.Timestamp, .isComplete = true});
    }

    UserStatus _status;
    std::vector<Card> _cards;
};
REGISTER_COMPONENT(CollectionCardSceneController);

}  // namespace
}  // namespace rosarium::collection
