/*
 * Fills two dialogs that announce events and lead into them. Describe lists the members and click
 * methods, Fill sets the texts and pictures and stores what a tap will need, and the click methods
 * work from what was stored.
 */
#include "events/state/PromoteModals.h"

#include "events/state/SceneMove.h"

namespace rosarium {

REGISTER_COMPONENT(PromoteFeverModal);
REGISTER_COMPONENT(PromoteModal);

void PromoteFeverModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(PromoteFeverModal, _face, _banner, _charaMessage, _feverMessage, _limitText, _note,
                  OnClickBanner));
}

void PromoteFeverModal::Fill(const Content& content) {
    SetTitle(content.title);
    _face->SetSprite(content.face);
    _charaMessage->SetText(content.charaMessage);
    _feverMessage->SetText(content.feverMessage);
    _limitText->SetText(content.limitText);
    _note->SetText(content.note);
    _banner->SetSprite(content.banner);
    // Without a banner picture the node is switched off, so that no empty image stays in the
    // dialog.
    _banner->GetNode().SetActive(content.banner != nullptr);
    // OnClickBanner calls this unchecked, so Fill has to have run with a callable before a tap.
    _onClickBanner = content.onClickBanner;
}

void PromoteModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(PromoteModal, _headerText, _mainImage, OnClickChangeSceneButton));
}

void PromoteModal::Fill(const Content& content) {
    _headerText->SetText(content.headerText);
    _mainImage->SetSprite(content.picture);
    _family = content.family;
    _eventCode = content.eventCode;
}

void PromoteModal::OnClickChangeSceneButton() { SceneMove::EnterEvent(_family, _eventCode, *this); }

}  // namespace rosarium
