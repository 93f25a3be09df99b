#include "cards/CardView.h"

#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(CardView);

void CardView::Describe(Description& d) {
    d.Field("expands", &CardView::_expands)
        .Has(MEMBERS(CardView, _imageCard, _charaLoader, _animationCardLayer));
}

RoutineHandle CardView::Show(const CardMst& card) {
    Clear();
    if (card.animation_flg) {
        _loading = StartRoutine(ShowAnimated(card.card_cd));
    } else if (!card.background_image_cd.empty()) {
        _loading = StartRoutine(ShowFigure(card));
    } else {
        _loading = StartRoutine(ShowPicture(card.card_cd));
    }
    return _loading;
}

void CardView::Clear() {
    _loading.Stop();
    _imageCard->Clear();
    _charaLoader->Clear();
    _cardAnimationUtil.destroyAnimationObject();
}

Routine<> CardView::ShowAnimated(std::string code) {
    _cardAnimationUtil.Init(*_animationCardLayer, GetNode().GetAbove<Canvas>()->GetCamera(), nullptr,
                            _expands);
    co_await _cardAnimationUtil.SetCardTemplate(code);
}

Routine<> CardView::ShowFigure(CardMst card) {
    if (!co_await _charaLoader->Prepare()) co_return;
    auto normal = std::ranges::find(card.messages, "normal", &CardMst::Message::situation_type);
    if (normal == card.messages.end()) {
        co_await _charaLoader->ShowBackground(card.background_image_cd);
    } else {
        co_await _charaLoader->ShowBackgroundAndCharacter(card.background_image_cd, normal->base_no,
                                                          normal->face_type);
    }
}

Routine<> CardView::ShowPicture(std::string code) {
    co_await PackageSet{NotPackageTextureCard}.Need();
    _imageCard->Show(PictureOf::FullSizeCard(code));
    co_await _imageCard->Loading();
}

}  // namespace rosarium
