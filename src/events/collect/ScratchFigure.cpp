/*
 * Loads one character in up to two poses, puts both drawings on a rub mask and shows one at a
 * time. Load has to finish before PutOn and Show, which skip a pose without a drawing. PutOn
 * handles both poses, so Show can swap them later without touching the mask.
 */
#include "events/collect/ScratchFigure.h"

#include <algorithm>

#include "foundations/ParseNumber.h"

namespace rosarium::collect {

// The number after the last underscore gives way to the pose's own: "a_12_1" becomes "a_12_2" for
// Startled. Without such a number the name comes back unchanged.
std::string ScratchFigure::BaseNoOf(const std::string& baseNo, Pose pose) {
    size_t last = baseNo.rfind('_');
    if (last == std::string::npos || !ParseNumber(baseNo.substr(last + 1))) return baseNo;
    return baseNo.substr(0, last + 1) + std::to_string(static_cast<int>(pose));
}

Routine<> ScratchFigure::Load(Ref<TouchGameImageLoader> loader, std::string baseNo, std::string face) {
    std::string atRest = BaseNoOf(baseNo, Pose::AtRest), startled = BaseNoOf(baseNo, Pose::Startled);
    // Equal names mean a single drawing, so the second load is spared and Show falls back on
    // _atRest.
    if (startled != atRest)
        co_await loader->ShowCharacter(startled, face,
                                       [this](CharacterImage2D* shown) { _startled = shown; });
    co_await loader->ShowCharacter(atRest, face, [this](CharacterImage2D* shown) { _atRest = shown; });
}

// Only the upper figure has a face, or the two would blink through each other.
void ScratchFigure::PutOn(engine::RubMask& mask, engine::MaskedImage::Shown side) {
    for (const Ref<CharacterImage2D>& figure : {_atRest, _startled}) {
        if (!figure) continue;
        Node& node = figure->GetNode();
        if (Node* body = node.Find("_body")) body->GetOrAdd<engine::MaskedImage>().TakeOver(mask, side);
        if (Node* face = node.Find("_face"))
            face->SetActive(side == engine::MaskedImage::Shown::WhereUntouched);
    }
}

void ScratchFigure::Show(Pose pose, const std::string& face, const std::string& otherwise) {
    CharacterImage2D* shown = pose == Pose::Startled && _startled ? _startled.Get() : _atRest.Get();
    for (const Ref<CharacterImage2D>& figure : {_atRest, _startled}) {
        if (figure) figure->GetNode().SetActive(figure.Get() == shown);
    }
    if (shown) shown->SetExpression(std::ranges::count(shown->ExpressionNames(), face) ? face : otherwise);
}

}  // namespace rosarium::collect
