/*
 * Shows a card, lets the player page through the three home slots, and saves the card in the one
 * she picks. Fill keeps the content and starts LoadCard, which shows the middle slot and then the
 * card. Arrows and swipes come back through SetThumbnail, the one place that moves `_cardIdx`.
 * That index is also the dialog's answer, which SetHomeCard turns into a position for the server.
 */
#include "cards/CardSettingView.h"

#include "assets/packages/PackageSet.h"
#include "core/store/UserConfig.h"
#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"
#include "ui/Send.h"
#include "ui/views/SoundManager.h"

namespace rosarium {
namespace {

// The order has to match `Slots` and the stored card index: 0 is left, 1 center, 2 right.
constexpr struct {
    const char *position, *name, *decide;
} homeSlots[] = {{"left", "MYPAGE_SLOT_LEFT", "TO_SET_MYPAGE_LEFT"},
                 {"center", "MYPAGE_SLOT_CENTER", "TO_SET_MYPAGE_CENTER"},
                 {"right", "MYPAGE_SLOT_RIGHT", "TO_SET_MYPAGE_RIGHT"}};
constexpr int lastHomeSlot = std::size(homeSlots) - 1;

}  // namespace

REGISTER_COMPONENT(CardSettingView);

void CardSettingView::Describe(Description& d) {
    AppModal::Describe(d);
    d.Field("markers", &CardSettingView::_markers)
        .Has(MEMBERS(CardSettingView, _ground, _contents, _card, _slot, _thumbnail, _emptySlot, _slotName))
        .Has(MEMBERS(CardSettingView, _left, _right, _decide, _decideText, OnClickLeft, OnClickRight,
                     OnSwipe));
}

const char* CardSettingView::GetPositionString(int slot) { return homeSlots[slot].position; }

void CardSettingView::Fill(const Content& content) {
    _content = content;
    (void)StartRoutine(LoadCard());
}

Routine<> CardSettingView::LoadCard() {
    InputPause pause;
    co_await PackageSet{PackageTextureCard}.Need();
    SetThumbnail(_cardIdx);
    co_await _card->Show(_content.card);
    // A card with cameras of its own is drawn beneath all dialogs.
    _ground->SetActive(!_card->GetNode().GetBelow<Camera>());
    Tween(_contents->GetNode()).Fade(1, 0.3f).Play();
}

void CardSettingView::SetThumbnail(int index) {
    // A step past either end is dropped: from slot 2, a swipe of +1 gives 3 and nothing changes.
    if (index < 0 || index > lastHomeSlot) return;
    // Needs the old index, so it runs before `_cardIdx` is overwritten. From 1 to 0 the slot
    // enters from the left; the first call, from 1 to 1, enters from the right.
    SlideIn(index < _cardIdx ? -1 : 1);
    _cardIdx = index;
    _left->SetActive(index > 0);
    _right->SetActive(index < lastHomeSlot);
    for (int i = 0; i < int(_markers.size()); ++i) _markers[i]->SetActive(i == index);

    const std::string& held = _content.currCardCodeList[index];
    held.empty() ? _thumbnail->Clear() : _thumbnail->Show(PictureOf::CardThumbnail(held));
    _emptySlot->SetActive(held.empty());
    _slotName->SetText(Localize(homeSlots[index].name));
    // A slot that already holds this card can't be chosen.
    _decide->SetInteractable(held != _content.card.card_cd);
    _decideText->SetText(Localize(homeSlots[index].decide));
}

void CardSettingView::SlideIn(float direction) {
    // A slide still running would go on changing the alpha and position that are reset here.
    _sliding.Stop();
    _slot->SetAlpha(0);
    _slot->GetNode().SetAnchoredPosition({direction * 100, 0});
    _sliding = Tween(_slot->GetNode()).Fade(1, 0.2f).With().Move({}, 0.2f, Ease::OutCubic).Play();
}

void CardSettingView::OnSwipe(int slots) {
    SoundManager::PlayButtonSE(true);
    SetThumbnail(_cardIdx + slots);
}

Routine<bool> SetHomeCard(CardMst card, CardSettingView::Slots currCardCodeList) {
    int slot = co_await Ask<CardSettingView>({card, currCardCodeList});
    // `dismissed` is no slot, so it is caught before the answer indexes the table of positions.
    if (slot == dismissed) co_return false;
    const char* position = CardSettingView::GetPositionString(slot);
    co_await Send(User("card/save", {{"card_cd", card.card_cd}, {"position", position}}));
    UserConfig::LastMypageCardIndex.Set(slot);  // she finds it when she comes home
    co_return true;
}

}  // namespace rosarium
