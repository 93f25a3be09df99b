/*
 * Draws sprites and plain fills over the rectangle of their node, and tells whether a point lies
 * in it. The setters store a value and call Changed, and several return early when the value is
 * the same, which spares the game needless work. Image::Draw starts with a place in the node and a
 * source in the sprite, adjusts both for the shape and then for the filled part, and hands them to
 * the draw list with the tint.
 */
#include "engine/view/Graphic.h"

#include "engine/scene/Description.h"

namespace engine {

template <>
struct Words<Image::Shape> {
    static constexpr std::pair<std::string_view, Image::Shape> all[] = {
        {"stretched", Image::Shape::Stretched},
        {"whole", Image::Shape::Whole},
        {"covering", Image::Shape::Covering}};
};

REGISTER_COMPONENT(Image);
REGISTER_COMPONENT(Fill);
REGISTER_COMPONENT(TapArea);

void Graphic::Describe(Description& d) {
    d.Field("color", &Graphic::SetColor)
        .Field("alpha", &Graphic::SetAlpha)
        .Field("taps", &Graphic::SetTakesTaps);
}

void Graphic::SetColor(Color color) {
    if (color == _color) return;
    _color = color;
    Changed();
}

void Graphic::SetStateTint(Color tint) {
    if (tint == _stateTint) return;
    _stateTint = tint;
    Changed();
}

// Tested in the node's own space, so that a turned or scaled node is hit where it is seen.
bool Graphic::Covers(Vector2 worldPoint) const {
    return GetNode().LocalRect().Contains(GetNode().ToLocal(worldPoint));
}

void Image::Describe(Description& d) {
    Graphic::Describe(d);
    d.Field("sprite", &Image::SetSprite)
        .Field("shape", &Image::SetShape)
        .Field("filled", &Image::SetFilled)
        .Field("additive", &Image::SetAdditive);
}

void Image::SetSprite(SpriteRef sprite) {
    if (sprite == _sprite) return;
    _sprite = std::move(sprite);
    Changed();
}

// An empty one ends the override, and ShownSprite falls back to the sprite.
void Image::SetOverrideSprite(SpriteRef sprite) {
    _override = std::move(sprite);
    Changed();
}

void Image::SetEffect(const PictureEffect& effect) {
    if (effect == _effect) return;
    _effect = effect;
    // Lets Draw choose the plain quad without reading the effect itself.
    _hasEffect = !effect.None();
    Changed();
}

void Image::SetShape(Shape shape) {
    _shape = shape;
    Changed();
}

void Image::SetFilled(float part) {
    if (part == _filled) return;
    _filled = part;
    Changed();
}

void Image::SetAdditive(bool additive) {
    _additive = additive;
    Changed();
}

// Goes by the sprite itself, even while an override is shown.
void Image::SetNativeSize() {
    if (_sprite) GetNode().SetSize(_sprite->Size());
}

void Image::Draw(Painter& painter) {
    const SpriteRef& sprite = ShownSprite();
    if (!sprite || !sprite->texture) return;
    Rect place = GetNode().LocalRect(), source = sprite->rect;
    // An empty rectangle or source has no proportions to keep, and would bring a division by zero.
    if (_shape != Shape::Stretched && !place.Empty() && !source.Empty()) {
        // A sprite of 100 by 50 in a rectangle of 200 by 200 gives 2 and 4. Whole takes the 2 and
        // shrinks the place to 200 by 100, in the middle.
        float wide = place.width / source.width, high = place.height / source.height;
        if (_shape == Shape::Whole) {
            Vector2 size = source.Size() * std::min(wide, high), middle = place.Centre();
            place = {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
        } else {
            // Covering takes the 4 of that example: the place stays, and 50 by 50 are cut from the
            // middle of the source.
            Vector2 size = place.Size() * (1 / std::max(wide, high)), middle = source.Centre();
            source = {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
        }
    }
    if (_filled < 1) {
        if (_filled <= 0) return;
        place.width *= _filled;
        // A plain sprite loses the same part of its source, so it is cut and not squeezed. A
        // nine-patch keeps its whole source and becomes narrower, so that both its ends stay in
        // sight.
        if (sprite->border.Empty()) source.width *= _filled;
    }
    DrawList& list = painter.list;
    if (_additive) list.SetBlend(Blend::Additive);
    if (!sprite->border.Empty()) {
        // What stretches only sideways grows as a whole with its height, so that its ends keep their form.
        bool sideways = sprite->border.top == 0 && sprite->border.bottom == 0;
        // A sideways sprite with a size 40 high, drawn 20 high, has its borders halved too.
        float scale = (sideways ? place.height / sprite->Size().y : 1) / sprite->pixelsPerUnit;
        list.NinePatch(sprite->texture, GetNode().World(), place, source, sprite->border, scale,
                       Tint(painter), _effect);
    } else if (!_hasEffect) {
        list.Quad(sprite->texture, GetNode().World(), place, source, Tint(painter));
    } else {
        list.Quad(sprite->texture, GetNode().World(), place, source, Tint(painter), _effect);
    }
    // The blend is a state of the list, and would otherwise hold for whatever is drawn next.
    if (_additive) list.SetBlend(Blend::Normal);
}

void Fill::Describe(Description& d) {
    Graphic::Describe(d);
    d.Field("fade", &Fill::SetFade);
}

void Fill::Draw(Painter& painter) {
    Rect place = GetNode().LocalRect();
    // The same colour at alpha 0, so that only the opacity changes along an end.
    Color full = Tint(painter), none = full.WithAlpha(0);
    // At a width of 200 and a fade of 0.25 each end takes 50 and 100 stay full; at 0.5 nothing is
    // left between them.
    float end = place.width * _fade;
    painter.list.Fill(GetNode().World(), {place.x + end, place.y, place.width - 2 * end, place.height}, full);
    if (end <= 0) return;
    auto fade = [&](float outer, float inner) {
        MeshPoint low{{outer, place.y}, {}, none}, high{{outer, place.Top()}, {}, none};
        MeshPoint innerLow{{inner, place.y}, {}, full}, innerHigh{{inner, place.Top()}, {}, full};
        MeshPoint points[] = {low, innerLow, innerHigh, low, innerHigh, high};
        painter.list.Triangles(nullptr, GetNode().World(), points);
    };
    fade(place.x, place.x + end);
    // Runs inwards from the right, which turns the winding of its triangles round: culling by
    // winding would lose one of the two ends.
    fade(place.Right(), place.Right() - end);
}

}  // namespace engine
