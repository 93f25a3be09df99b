/*
 * Fades a set of drawings together by bounding their alphas instead of setting them. StartFadeIn
 * raises a lower bound and StartFadeOut drops an upper one; both go through Run, whose tween calls
 * SetOpacity at each step.
 */
#include "ui/views/BulkFader.h"

#include <algorithm>

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(BulkFader);

void BulkFader::Describe(Description& d) {
    d.Field("buttons", &BulkFader::_buttons)
        .Field("images", &BulkFader::_images)
        .Field("texts", &BulkFader::_texts)
        .Field("duration", &BulkFader::_duration);
}

void BulkFader::StartFadeIn() {
    Run([this](float part, bool) { SetOpacity(part, 1); });
}

void BulkFader::StartFadeOut() {
    Run([this](float part, bool) { SetOpacity(0, 1 - part); });
}

void BulkFader::Run(Tween::Step step) {
    // A fade that is still running would pull the other way. The new one starts from the alphas as
    // they are: at 0.4, a fade out leaves a drawing alone until its bound falls below 0.4.
    _fade.Stop();
    _fade = Tween(*this).Append(_duration, std::move(step), Ease::InOutSine).Play();
}

void BulkFader::SetOpacity(float lower, float upper) {
    auto bound = [&](Graphic* graphic) {
        if (graphic) graphic->SetAlpha(std::clamp(graphic->Alpha(), lower, upper));
    };
    for (auto& image : _images) bound(image.Get());
    for (auto& text : _texts) bound(text.Get());
    for (auto& button : _buttons) {
        Graphic* drawing = button ? button->Get<Graphic>() : nullptr;
        if (!drawing) continue;
        bound(drawing);
        if (Label* caption = button->GetNode().GetBelow<Label>()) caption->SetAlpha(drawing->Alpha());
    }
}

}  // namespace rosarium
