/*
 * Small value types for points, rectangles, margins, colours and flat transformations, with the
 * arithmetic between them. Nearly everything is constexpr and returns a new value, so nothing here
 * changes its operand or shares state. Rect::Cut and Rect::Joined combine areas, where an area
 * without width or height counts as empty. Affine maps points and is built up from the outside in:
 * Moved, Scaled and operator* all put the new step before those already held. The Lerp overloads
 * rest on the one for floats or on the vector operators.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// Plain values that every drawing and layout rests on. y grows upwards; turning is counter-clockwise, in
// degrees.
namespace engine {

struct Vector2 {
    float x = 0;
    float y = 0;

    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    // Component by component, not a dot product: a size times a scale, or pixels times the share
    // that one pixel has of a texture.
    friend constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
    friend constexpr bool operator==(Vector2, Vector2) = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Not explicit, so a Vector2 can stand wherever a Vector3 is asked for; it then lies at z 0.
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr Vector2 Flat() const { return {x, y}; }

    friend constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator*(Vector3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    friend constexpr bool operator==(Vector3, Vector3) = default;
};

// x, y is the lower left corner.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    // Left and lower edges belong to the area, right and upper ones do not, so two rectangles that
    // share an edge never both claim a point on it. {0, 0, 10, 10} holds (0, 0) but not (10, 5).
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }
    constexpr bool Empty() const { return width <= 0 || height <= 0; }
    // {0, 0, 10, 10} cut with {6, 4, 10, 10} gives {6, 4, 4, 6}. Where the two do not meet, the
    // differences turn negative and are held at 0, so the result is Empty().
    constexpr Rect Cut(Rect other) const {
        float left = std::max(x, other.x), bottom = std::max(y, other.y);
        float right = std::min(Right(), other.Right()), top = std::min(Top(), other.Top());
        return {left, bottom, std::max(0.0f, right - left), std::max(0.0f, top - bottom)};
    }
    // Encloses both. What is empty takes no room.
    constexpr Rect Joined(Rect other) const {
        // Without this an empty rectangle at the origin would stretch the result towards it. If
        // both are empty, the other one is returned.
        if (Empty() || other.Empty()) return Empty() ? other : *this;
        float left = std::min(x, other.x), bottom = std::min(y, other.y);
        return {left, bottom, std::max(Right(), other.Right()) - left, std::max(Top(), other.Top()) - bottom};
    }
    friend constexpr bool operator==(Rect, Rect) = default;
};

// Widths of the four margins: of a nine-patch, of a layout group.
struct Insets {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    // Exactly zero on all sides; unlike in Rect, a negative width is not empty. The single &
    // compares all four without branching.
    constexpr bool Empty() const { return (left == 0) & (top == 0) & (right == 0) & (bottom == 0); }
    friend constexpr bool operator==(Insets, Insets) = default;
};

// Straight (not premultiplied) colour, 0 to 1.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    static constexpr Color White() { return {}; }
    // White rather than black beneath the zero alpha: a Lerp from here to White changes the alpha
    // alone and does not pass through grey.
    static constexpr Color Clear() { return {1, 1, 1, 0}; }
    // 0xRRGGBB, as designers write it.
    static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
        // 0xFF8000 gives 255/255 = 1, 128/255 = about 0.5, and 0. Bits above the lowest 24 are
        // masked away.
        return {((rgb >> 16) & 255) / 255.0f, ((rgb >> 8) & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Color operator*(Color a, Color b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
    friend constexpr bool operator==(Color, Color) = default;
};

// A flat transformation: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    constexpr Vector2 Apply(Vector2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // How much areas grow. Negative means mirrored, which turns the order of corners round; zero
    // means flattened to a line or a point.
    constexpr float Determinant() const { return a * d - b * c; }
    // An exact test without tolerance. Mirroring and scaling pass; a quarter turn does not, though
    // it keeps edges parallel to the axes.
    constexpr bool Upright() const { return b == 0 && c == 0; }
    // A movement or a scale first, then this.
    constexpr Affine Moved(Vector2 way) const {
        // The way is measured in the inner units: with a = 2, a movement by 3 shifts tx by 6.
        Vector2 place = Apply(way);
        return {a, b, c, d, place.x, place.y};
    }
    constexpr Affine Scaled(Vector2 scale) const {
        // The origin stays where it is under a scale, so tx and ty are kept.
        return {a * scale.x, b * scale.x, c * scale.y, d * scale.y, tx, ty};
    }
    // First `inner`, then this.
    friend constexpr Affine operator*(const Affine& outer, const Affine& inner) {
        // The order matters. A scale by 2 outside a movement by 3 gives tx = 6; the movement
        // outside the scale gives tx = 3.
        return {outer.a * inner.a + outer.c * inner.b,
                outer.b * inner.a + outer.d * inner.b,
                outer.a * inner.c + outer.c * inner.d,
                outer.b * inner.c + outer.d * inner.d,
                outer.a * inner.tx + outer.c * inner.ty + outer.tx,
                outer.b * inner.tx + outer.d * inner.ty + outer.ty};
    }
    // The way back; a flattened plane has none and gives the identity.
    constexpr Affine Inverse() const {
        float det = Determinant();
        if (det == 0) return {};
        float ia = d / det, ib = -b / det, ic = -c / det, id = a / det;
        // The movement has to be undone in the units of the way back. With a = 2 and tx = 6, ia is
        // 0.5 and the new tx is -3: 5 goes to 16, and 16 * 0.5 - 3 is 5 again.
        return {ia, ib, ic, id, -(ia * tx + ic * ty), -(ib * tx + id * ty)};
    }
    friend constexpr bool operator==(const Affine&, const Affine&) = default;
};

// The part is not clamped: Lerp(10, 20, 1.5) is 25. Callers that need to stay between the ends
// must limit it themselves.
constexpr float Lerp(float from, float to, float part) { return from + (to - from) * part; }
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float part) { return from + (to - from) * part; }
constexpr Vector3 Lerp(Vector3 from, Vector3 to, float part) { return from + (to - from) * part; }
constexpr Color Lerp(Color from, Color to, float part) {
    return {Lerp(from.r, to.r, part), Lerp(from.g, to.g, part), Lerp(from.b, to.b, part),
            Lerp(from.a, to.a, part)};
}

}  // namespace engine
