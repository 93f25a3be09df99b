/*
 * Draws a character as a body with a face over it, into which a second face can be mixed.
 * SetExpression and Blink both put a sprite into _otherFace and let MixFaces move _otherRatio,
 * where 1 is the other face and 0 the present one. ShowFace turns the ratio and the colours into
 * the effect of the face. OpenEyes is the common restart after a change of face or of blinking.
 */
#include "story/view/CharacterImage2D.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/view/Camera.h"
#include "foundations/Random.h"
#include "story/view/PictureColors.h"

namespace engine {

// One word of a layout stands for two sprites: `smile` needs `smile` and `smile_closed`. If either
// is missing, the problem is reported at that word and the reading fails.
template <>
struct FieldReader<rosarium::CharacterExpression> {
    static bool Read(Reading& reading, Values values, rosarium::CharacterExpression& out) {
        if (!FieldReader<std::string>::Read(reading, values, out.Name)) return false;
        out.Opened = reading.FindSprite(out.Name);
        out.Closed = reading.FindSprite(out.Name + "_closed");
        if (out.Opened && out.Closed) return true;
        reading.Problem(values[0].place,
                        "\"" + out.Name + "\" and \"" + out.Name + "_closed\" are no sprites here");
        return false;
    }
};

}  // namespace engine

namespace rosarium {

REGISTER_COMPONENT(CharacterImage2D);

void CharacterImage2D::Describe(Description& d) {
    d.Field("expressions", &CharacterImage2D::_expressions)
        .Field("originalScale", &CharacterImage2D::SetOriginalScale)
        .Has(MEMBERS(CharacterImage2D, _place, _body, _face));
}

std::vector<std::string> CharacterImage2D::ExpressionNames() const {
    std::vector<std::string> names;
    for (const CharacterExpression& expression : _expressions) names.push_back(expression.Name);
    return names;
}

void CharacterImage2D::SetOriginalScale(Vector2 scale) {
    _originalScale = scale;
    // Applies the new base at once, and resets any scale set before.
    SetScale({1, 1, 1});
}

// As the edges of the screen see it: from the left side on, and around the middle.
engine::Rect CharacterImage2D::Rect() const {
    Vector2 size = _place->Size();
    return {0, -size.y / 2, size.x, size.y};
}

void CharacterImage2D::SetPosition(Vector3 position) {
    _place->SetLocalPosition(position);
    auto* canvas = GetNode().GetAbove<Canvas>();
    if (!canvas) return;
    // His drawing goes on below his feet, so that no edge shows when he jumps. Up at the ceiling it must not
    // hang down.
    float feet = position.y - _place->Size().y / 2 + canvas->GetNode().Size().y / 2;
    // On a canvas 1080 high, a place of 1000 at y 160 has its feet at 200, which is half of 400. A
    // body of 1300 hides 300, so it is raised by 150.
    float hidden = _body->GetNode().Size().y - _place->Size().y;
    _body->GetNode().SetAnchoredPosition(
        {_body->GetNode().AnchoredPosition().x, hidden * std::clamp(feet / 400, 0.0f, 1.0f)});
}

void CharacterImage2D::SetExpression(const std::string& name) {
    auto found = std::ranges::find(_expressions, name, &CharacterExpression::Name);
    // An unknown name means the first expression. An empty list gives 0 as well, which equals
    // _expression, so nothing below reads the list.
    size_t index = found == _expressions.end() ? 0 : found - _expressions.begin();
    if (index == _expression) return;
    _expression = index;
    _otherFace = _face->GetSprite();
    // Out of sight there is nothing to fade from, and the new face stands at once.
    _otherRatio = GetNode().IsActiveInTree() ? 1 : 0;
    _face->SetSprite(_expressions[index].Opened);
    OpenEyes();
}

void CharacterImage2D::SetEyeBlink(bool enableEyeBlink) {
    if (_blinks == enableEyeBlink) return;
    _blinks = enableEyeBlink;
    OpenEyes();
}

void CharacterImage2D::OpenEyes() {
    // Stopped first, as Blink would start mixes of its own. The mix then goes on from the ratio
    // reached so far, so half closed eyes open without a jump.
    _blinking.Stop();
    (void)MixFaces(_otherRatio, 0);
    if (_blinks && !_expressions.empty()) _blinking = StartRoutine(Blink());
}

Routine<> CharacterImage2D::Blink() {
    constexpr Range opened{2.5f, 5}, closed{0.05f, 0.1f};
    while (true) {
        co_await Seconds(opened.Sample());
        // After at least 2.5 seconds the mix of OpenEyes, which takes 0.1, is over, and _otherFace
        // can be replaced unseen.
        _otherFace = _expressions[_expression].Closed;
        co_await Played(MixFaces(0, 1));
        co_await Seconds(closed.Sample());
        co_await Played(MixFaces(1, 0));
    }
}

Tween::Handle CharacterImage2D::MixFaces(float from, float to) {
    // Two mixes at once would both write _otherRatio.
    _mixing.Stop();
    auto mix = [this](float ratio) {
        _otherRatio = ratio;
        ShowFace();
    };
    _mixing = Tween(*this).Value<float>([from] { return from; }, to, mix, TransitionSeconds).Play();
    return _mixing;
}

void CharacterImage2D::SetColorProperty(const ColorProperty& property) {
    _colors = property;
    _body->SetEffect(ToPictureEffect(property));
    ShowFace();
}

void CharacterImage2D::ShowFace() {
    PictureEffect effect = ToPictureEffect(_colors);
    // It lies over the body: half faded it would hide more than that.
    effect.opacity *= effect.opacity;
    const SpriteRef& face = _face->GetSprite();
    if (_otherRatio > 0 && face && _otherFace && face->texture == _otherFace->texture) {
        // The other face is found by its distance within the shared texture: from x 100 to x 300
        // it is 200. Faces of different textures are not mixed.
        effect.other = {_otherFace->rect.x - face->rect.x, _otherFace->rect.y - face->rect.y};
        effect.otherRatio = _otherRatio;
    }
    _face->SetEffect(effect);
}

}  // namespace rosarium
