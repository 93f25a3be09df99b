/*
 * Shows a card in one of three ways, chosen from its record: an animated template, a figure before
 * a background, or a single picture. Show empties the view and starts one loading routine, whose
 * handle it keeps so that the next Show or Clear can stop it. ShowSpeaker exchanges the figure
 * later, and `_speakerBaseNo` remembers who stands there, so that a mere change of face doesn't
 * fade.
 */
#include "cards/CardView.h"

#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "engine/view/Group.h"
#include "records/PictureOf.h"

namespace rosarium {

REGISTER_COMPONENT(CardView);

// Both the number of parts and the first three parts must agree. "1_sorei_court_front" and
// "1_sorei_court_side" each have three underscores and share "1_sorei_court", so they match;
// "1_sorei_court" has only two and doesn't match them.
bool IsSameFigure(std::string_view baseNo, std::string_view other) {
    auto firstThreeParts = [](std::string_view code) {
        int gaps = 0;
        // With fewer than three underscores the search runs to the end, and the whole code is
        // compared.
        auto end = std::ranges::find_if(code, [&](char sign) { return sign == '_' && ++gaps == 3; });
        return std::string_view(code.begin(), end);
    };
    return std::ranges::count(baseNo, '_') == std::ranges::count(other, '_') &&
           firstThreeParts(baseNo) == firstThreeParts(other);
}

void CardView::Describe(Description& d) {
    d.Field("expands", &CardView::_expands)
        .Has(MEMBERS(CardView, _imageCard, _charaLoader, _animationCardLayer));
}

RoutineHandle CardView::Show(const CardMst& card) {
    Clear();
    // The animation flag goes before a background image, if a card has both.
    if (card.animation_flg) {
        _loading = StartRoutine(ShowAnimated(card.card_cd));
    } else if (!card.background_image_cd.empty()) {
        _loading = StartRoutine(ShowFigure(card));
    } else {
        _loading = StartRoutine(ShowPicture(card.card_cd));
    }
    return _loading;
}

void CardView::ShowSpeaker(const CardMst::Message& line) {
    _changingSpeaker.Stop();
    bool hasFigure = !line.base_no.empty() && !line.face_type.empty();
    _charaLoader->charaLayer().SetActive(hasFigure);
    if (hasFigure) _changingSpeaker = StartRoutine(ChangeSpeaker(line.base_no, line.face_type));
}

Routine<> CardView::ChangeSpeaker(std::string baseNo, std::string faceType) {
    if (!co_await _charaLoader->Prepare()) co_return;
    co_await _charaLoader->ShowCharacter(baseNo, faceType);
    // The exchange stores the new figure and yields the one before. After Clear that is empty, so
    // the next speaker fades in.
    if (IsSameFigure(baseNo, std::exchange(_speakerBaseNo, baseNo))) co_return;

    Node& layer = _charaLoader->charaLayer();
    layer.GetOrAdd<Group>().SetAlpha(0);
    Tween(layer).Fade(1, 0.25f).Play();
}

void CardView::Clear() {
    // Both routines stop first, since one that went on could fill the view again after it was
    // emptied.
    _loading.Stop();
    _changingSpeaker.Stop();
    _speakerBaseNo.clear();
    // A line without a figure may have left this layer hidden.
    _charaLoader->charaLayer().SetActive(true);
    _imageCard->Clear();
    _charaLoader->Clear();
    _cardAnimationUtil.destroyAnimationObject();
}

Routine<> CardView::ShowAnimated(std::string code) {
    _cardAnimationUtil.Init(*_animationCardLayer, GetNode().GetAbove<Canvas>()->GetCamera(), nullptr,
                            _expands);
    co_await _cardAnimationUtil.SetCardTemplate(code);
}

// The card is taken by value, as the routine can outlive the reference that was given to Show.
Routine<> CardView::ShowFigure(CardMst card) {
    if (!co_await _charaLoader->Prepare()) co_return;
    auto normal = std::ranges::find(card.messages, "normal", &CardMst::Message::situation_type);
    if (normal == card.messages.end()) {
        co_await _charaLoader->ShowBackground(card.background_image_cd);
    } else {
        // Lets a later line of the same figure change the face without a fade.
        _speakerBaseNo = normal->base_no;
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
