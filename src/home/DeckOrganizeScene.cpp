/*
 * Lets the player fill the two places of a normal and an event deck, one deck to each tab.
 * Choosing a place swaps the overview for a list of cards that are not in the deck, and a tap on a
 * cell there runs SelectCard on the screen: ask, check, save, redraw, celebrate. The active tab
 * picks the deck that Shown returns, and _selectState says which place is being filled; nearly all
 * the drawing reads these two. RefreshView redraws everything after the deck changes, while
 * ShowState is enough when only the place changes.
 */
#include "assets/packages/Packages.h"
#include "core/net/Statuses.h"
#include "events/state/ActionNames.h"
#include "foundations/LanguageManager.h"
#include "home/DeckModals.h"
#include "records/CardMst.h"
#include "records/CharaMst.h"
#include "ui/Ask.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/Send.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/CharaFilter.h"
#include "ui/views/PagedCollection.h"
#include "ui/views/Tabs.h"

namespace rosarium::home {
namespace {

// The comparisons are strict, so two equal cards come out as neither before the other, as a sort
// requires.
std::vector<SortChoice<DeckCard>> DeckSortCategory() {
    return {{"NEW_SEQUENCE", [](auto& a, auto& b) { return a.openedAt > b.openedAt; }},
            {"OLD_SEQUENCE", [](auto& a, auto& b) { return a.openedAt < b.openedAt; }},
            {"HIGH_CHARM_SEQUENCE", [](auto& a, auto& b) { return a.parameter > b.parameter; }},
            {"LOW_CHARM_SEQUENCE", [](auto& a, auto& b) { return a.parameter < b.parameter; }}};
}

// Two cards of two characters, whose charm counts in lessons. The tab of its ScreenPlace is a DeckType.
class DeckOrganizeController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(DeckOrganizeController, _tabs, _overview, _mainPartnerController, _subPartnerController,
                      _changeImage, _charmStatusController, _choosing, _placeName, _placedCard, _removeButton,
                      _switchLabel, _sort, _filter, _cards))
            .Has(MEMBERS(DeckOrganizeController, OnSelectTab, MigrateState, SwitchSide, FilterCallback,
                         SelectCard));
    }

    // The empty code takes the card out of its place.
    Routine<> SelectCard(std::string cardCode) {
        // Before and after are both taken now, so the dialog compares the deck as it stands with a
        // copy that has the new card in the chosen place.
        DeckChange change{_selectState, Shown(), Shown().With(_selectState, Shown().Owned(cardCode))};
        if (co_await Ask<OGSelectConfirmModalController>(change) != OGSelectConfirmModalController::Yes)
            co_return;
        // The check on the device comes first and spares a request when the pair is already known
        // to clash. A refused save ends in the same message, and the shown deck is left as it was.
        if (change.after.HasSameCharaTwice() || !co_await UserDeckSave(change.after))
            co_return co_await ShowSameCharaErrorModal();

        // The save has put the server's answer into Shown, so after is taken from it anew and the
        // last dialog tells what was really stored. The chosen place stays chosen, so the player
        // can go on picking for it.
        RefreshView();
        change.after = Shown();
        co_await Ask<OGCompleteModalController>(change);
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureChara, PackageTextureCard, PackageVoiceMinigame)
            .Masters<CharaMst, CardMst>()
            .User("user/statusmin")
            .User("card/list")
            .User("deck/get")
            .User(ActionNames::EventDeckGet)
            .OnStatus(Statuses::NotContaintsSameChara,
                      [this](auto&) { (void)StartRoutine(ShowSameCharaErrorModal()); })
            .Header("TITLE_DECK")
            .Footer();
    }

    void Build(const Replies& replies) override {
        // The decks must be there before the tab is switched, for Shown looks into them by the
        // active tab. Their order is that of the tabs: 0 normal, 1 event. Any other tab asked for
        // opens the normal one.
        _decks = {Deck(DeckType::Normal, replies), Deck(DeckType::Event, replies)};
        _tabs->SwitchTab(Given<ScreenPlace>().tab == 1 ? 1 : 0);
    }

    // A reference into _decks, so what is read into it stays. The index is checked, and a third
    // tab would need a third deck.
    Deck& Shown() { return _decks.at(_tabs->ActiveTabIndex()); }

    // False when the server finds the same character twice.
    Routine<bool> UserDeckSave(const Deck& deck) {
        // Both places are sent each time, the unchanged one too. The deck is a reference across
        // the wait, which holds because SelectCard keeps the change in its own frame until this is
        // done.
        User save(deck.Action("save"), {{"partner_card_cd", deck.partnerCard.cardCode},
                                        {"sub_partner_card_cd", deck.subPartnerCard.cardCode},
                                        {"no_event_save_flg", 1}});
        // The save and a fresh read of the deck go out together, so the partners can be renewed
        // from the same replies. Without replies the deck is not touched.
        Replies replies =
            co_await Send(save.And(deck.Action("get")), Expect(Statuses::NotContaintsSameChara));
        if (replies) Shown().ReadPartners(replies);
        co_return bool(replies);
    }

    Routine<> ShowSameCharaErrorModal() {
        co_await Ask<MessageDialog>({.title = "ERROR_NOT_CONTAINTS_SAME_CHARA_TITLE",
                                     .message = "ERROR_NOT_CONTAINTS_SAME_CHARA_MESSAGE"});
    }

    // --- what it shows ---

    void OnSelectTab(int) {
        // A place chosen on one tab is dropped on the other, so each tab opens on its overview.
        _selectState = SelectState::None;
        RefreshView();
    }

    void MigrateState(int state) {
        // The number comes from outside the code and is cast as it is, so it must be a value of
        // SelectState.
        _selectState = static_cast<SelectState>(state);
        ShowState();
    }

    void SwitchSide() {
        // Anything but Partner leads to Partner, so None would go there as well.
        _selectState = _selectState == SelectState::Partner ? SelectState::SubPartner : SelectState::Partner;
        ShowState();
    }

    void RefreshView() {
        const Deck& deck = Shown();
        _mainPartnerController->SetCard(deck.partnerCard);
        _subPartnerController->SetCard(deck.subPartnerCard);
        // Only a deck with both places filled lets this button be pressed.
        _changeImage->SetInteractable(!deck.partnerCard.IsEmptyCard() && !deck.subPartnerCard.IsEmptyCard());
        _charmStatusController->SetData(deck);
        ResetCardList();
        ShowState();
    }

    void ShowState() {
        bool isMain = _selectState == SelectState::Partner;
        const DeckCard& placed = Shown().CardAt(_selectState);
        _overview->SetActive(_selectState == SelectState::None);
        _choosing->SetActive(_selectState != SelectState::None);
        _placeName->SetText(Localize(isMain ? "DECK_CHOOSE_MAIN" : "DECK_CHOOSE_SUB"));
        // The label names the side the switch leads to, not the one being filled: on the main
        // place it offers the sub.
        _switchLabel->SetText(Localize(isMain ? "DECK_CHANGE_TO_SUB" : "DECK_CHANGE_TO_MAIN"));
        _placedCard->UpdateContent(placed);
        _removeButton->SetActive(!placed.IsEmptyCard());
    }

    void ResetCardList() {
        // The list is the screen's own copy, so it can be moved into the view at the end. The
        // character codes must be gathered before that move.
        std::vector<DeckCard> cards = Shown().GetUnsetCardList();
        std::vector<std::string> charas{CharaFilter::SelectAll};
        for (const DeckCard& card : cards) charas.push_back(card.charaCode);

        _filter->Offer(std::move(charas));
        // The filter goes back to all, so a character picked for the former list does not hide the
        // new cards. Filter and sort are both set before Show hands over the cards.
        FilterCallback(CharaFilter::SelectAll);
        _cards->SortBy(*_sort, DeckSortCategory());
        _cards->Show(std::move(cards));
    }

    void FilterCallback(const std::string&) {
        // The argument is left aside: the rule asks _filter itself about each card, so whoever
        // calls need not pass the current choice.
        _cards->Filter<DeckCard>("chara",
                                 [this](const DeckCard& card) { return _filter->Keeps(card.charaCode); });
    }

    Ref<Tabs> _tabs;
    Ref<Node> _overview;
    Ref<OGPartnerController> _mainPartnerController;
    Ref<OGPartnerController> _subPartnerController;
    Ref<Button> _changeImage;
    Ref<OGCharmStatusController> _charmStatusController;
    Ref<Node> _choosing;
    Ref<Label> _placeName;
    Ref<OGSelectCharaSmallControl> _placedCard;
    Ref<Node> _removeButton;
    Ref<Label> _switchLabel;
    Ref<ChoiceButton> _sort;
    Ref<CharaFilter> _filter;
    Ref<PagedCollection> _cards;

    std::array<Deck, 2> _decks;
    SelectState _selectState = SelectState::None;
};
REGISTER_COMPONENT(DeckOrganizeController);

// Beside a card of the list. The screen owns what its tap begins, for the list changes meanwhile.
class DeckListCell : public Component {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(DeckListCell, OnImageButton)); }

  private:
    void OnImageButton() {
        // The cell has to stand somewhere under a DeckOrganizeController, since the pointer is
        // used at once.
        auto* screen = GetNode().GetAbove<DeckOrganizeController>();
        (void)screen->StartRoutine(screen->SelectCard(Get<OGSelectCharaSmallControl>()->Item().cardCode));
    }
};
REGISTER_COMPONENT(DeckListCell);

}  // namespace
}  // namespace rosarium::home
