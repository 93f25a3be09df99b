/*
 * Fills two guide dialogs, one that pages through pictures and one that shows a partner, an item
 * and their texts at once. In the first, Fill stores the pages, Start shows page 0, and
 * ProcessSequence moves on by one. ShowGuide derives the whole panel from the current page number,
 * which only grows, so no page comes back.
 */
#include "events/shell/GuideModals.h"

#include <fmt/format.h>

namespace rosarium {

REGISTER_COMPONENT(EventGuideModal);
REGISTER_COMPONENT(ChangedPartnerGuideModal);

void EventGuideModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(EventGuideModal, _mainImage, _counter, _nextButton, _closeButton, _cross, ProcessSequence));
}

void EventGuideModal::Fill(const Content& guide) {
    SetTitle(guide.title);
    _pages = guide.pages;
}

// The button behind the panel is there only from now on.
void EventGuideModal::Start() {
    Modal::Start();
    // ShowGuide indexes _pages unchecked, so an empty list must not reach it.
    if (!_pages.empty()) ShowGuide();
}

void EventGuideModal::ProcessSequence() {
    if (!HasNextSequence()) return;
    ++_currentSequenceNo;
    ShowGuide();
    // Later pages fade in over 0.2 seconds; the first, shown by Start, does not.
    _mainImage->SetAlpha(0);
    Tween(_mainImage->GetNode()).Fade(1, 0.2f).Play();
}

void EventGuideModal::ShowGuide() {
    _mainImage->SetSprite(_pages[_currentSequenceNo]);
    _mainImage->SetNativeSize();
    // Index 0 of three pages reads "1 / 3"; a single page hides the counter.
    _counter->SetText(fmt::format("{} / {}", _currentSequenceNo + 1, _pages.size()));
    _counter->GetNode().SetActive(_pages.size() > 1);
    bool isLast = !HasNextSequence();
    _nextButton->SetActive(!isLast);
    _closeButton->SetActive(isLast);
    _cross->SetActive(isLast);
    ModalUtil::SetBGButtonActive(GetNode(), isLast);
}

void ChangedPartnerGuideModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(ChangedPartnerGuideModal, _face, _item, _charaMessage, _itemName, _itemDescription,
                  _message));
}

void ChangedPartnerGuideModal::Fill(const Content& content) {
    SetTitle(content.guide.Title);
    _face->SetSprite(content.face);
    _charaMessage->SetText(content.guide.CharaMessageText);
    _item->SetSprite(content.item);
    _itemName->SetText(content.itemName);
    _itemDescription->SetText(content.guide.ItemDescription);
    _message->SetText(content.guide.Message);
}

}  // namespace rosarium
