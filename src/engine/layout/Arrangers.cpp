/*
 * Places the children of a node in lines and grids, and works out how large such a node wants to
 * be. Measuring and placing start from the same list, the active children that are not ignored,
 * and lines ask each one through Wish. Widths are settled before heights, because a height may
 * depend on the width. Corners count from the parent's lower left with y upwards, so columns and
 * grid rows step down from the top.
 */
#include "engine/layout/Arrangers.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/scene/Description.h"

namespace engine {

REGISTER_COMPONENT(LayoutItem);
REGISTER_COMPONENT(Row);
REGISTER_COMPONENT(Column);
REGISTER_COMPONENT(GridLayout);
REGISTER_COMPONENT(FitSize);

namespace {

float& Along(Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }
float Along(const Vector2& v, int axis) { return axis == 0 ? v.x : v.y; }

struct Member {
    Node* node;
    LayoutItem* item;
};

std::vector<Member> Members(const Node& node) {
    std::vector<Member> members;
    for (auto& child : node.Children()) {
        if (!child->IsActive()) continue;
        LayoutItem* item = child->Get<LayoutItem>();
        if (!item || !item->ignored) members.push_back({child.get(), item});
    }
    return members;
}

// What a member asks for: its own wish, else what its contents measure, else the size that it has.
float Wish(const Member& member, int axis, float width) {
    float own = !member.item ? -1 : axis == 0 ? member.item->width : member.item->height;
    if (own >= 0) return own;
    if (Measured* measured = member.node->Get<Measured>()) {
        if (axis == 1) return measured->WantedHeight(width);
        float wanted = measured->WantedWidth();
        // The limit holds only for a measured width, not for an own wish or the present size.
        return member.item && member.item->most > 0 ? std::min(wanted, member.item->most) : wanted;
    }
    return Along(member.node->Size(), axis);
}

// With both anchors in the parent's lower left corner, the size delta is the size itself and the
// position is that of the pivot. A box of 100 by 50 at corner (10, 20) with a centred pivot goes
// to (60, 45).
void Place(Node& node, Vector2 corner, Vector2 size) {
    Vector2 pivot = node.Pivot();
    node.SetAnchors({0, 0}, {0, 0});
    node.SetSizeDelta(size);
    node.SetAnchoredPosition(corner + size * pivot);
}

}  // namespace

void LayoutItem::Describe(Description& d) {
    d.Field("width", &LayoutItem::width)
        .Field("height", &LayoutItem::height)
        .Field("most", &LayoutItem::most)
        .Field("share", &LayoutItem::stretch)
        .Field("ignored", &LayoutItem::ignored);
}

// --- lines ---

void Line::Describe(Description& d) {
    d.Field("padding", &Line::SetPadding)
        .Field("spacing", &Line::SetSpacing)
        .Field("align", &Line::_align)
        .Field("fillsAcross", &Line::_fillsAcross)
        .Field("sizes", &Line::_sizes);
}

void Line::SetPadding(Insets padding) {
    _padding = padding;
    GetNode().WantedSizeChanged();
}

void Line::SetSpacing(float spacing) {
    _spacing = spacing;
    GetNode().WantedSizeChanged();
}

// Along the line the lengths add up, across it the thickest member counts. Three members of 40
// with spacing 10 and padding 5 at both ends want 120 + 20 + 10 = 150.
float Line::Wanted(int axis, float width) {
    float padding = axis == 0 ? _padding.left + _padding.right : _padding.top + _padding.bottom;
    float inner = width - _padding.left - _padding.right, sum = 0, most = 0;
    auto members = Members(GetNode());
    for (const Member& member : members) {
        // Below each other, each may use the whole width; side by side, each has its own.
        float room = _axis == 1 ? inner : Wish(member, 0, inner);
        float wish = _sizes || axis != _axis ? Wish(member, axis, room) : Along(member.node->Size(), axis);
        sum += wish;
        most = std::max(most, wish);
    }
    if (axis != _axis) return most + padding;
    return sum + padding + _spacing * std::max<int>(0, int(members.size()) - 1);
}

void Line::Arrange() {
    Vector2 size = GetNode().Size();
    Vector2 inner{size.x - _padding.left - _padding.right, size.y - _padding.top - _padding.bottom};
    auto members = Members(GetNode());
    // Must come before size() - 1 below, which would wrap around for an empty list.
    if (members.empty()) return;

    std::vector<float> lengths;
    float shares = 0, length = _spacing * float(members.size() - 1);
    for (const Member& member : members) {
        lengths.push_back(_sizes ? Wish(member, _axis, inner.x) : Along(member.node->Size(), _axis));
        length += lengths.back();
        if (member.item) shares += member.item->stretch;
    }
    float left = Along(inner, _axis) - length;
    // Room is handed out but not taken back: if the members are too long, left stays negative and
    // they run over. With 310 inside, two members of 50, a gap of 10 and stretches of 1 and 3, 200
    // are left and the lengths become 100 and 200.
    if (shares > 0 && left > 0) {
        for (size_t i = 0; i < members.size(); ++i) {
            if (members[i].item) lengths[i] += left * members[i].item->stretch / shares;
        }
        left = 0;
    }

    // From the left, or from the top; y counts upwards.
    float begin =
        _axis == 0 ? _padding.left + left * _align.x : size.y - _padding.top - left * (1 - _align.y);
    for (size_t i = 0; i < members.size(); ++i) {
        int across = 1 - _axis;
        Vector2 box;
        Along(box, _axis) = lengths[i];
        // A row asks for the height at the final width, with the stretched share included.
        float thickness = _sizes ? Wish(members[i], across, _axis == 0 ? lengths[i] : inner.x)
                                 : Along(members[i].node->Size(), across);
        Along(box, across) = _fillsAcross ? Along(inner, across) : std::min(thickness, Along(inner, across));
        float free = Along(inner, across) - Along(box, across);
        Vector2 corner;
        if (_axis == 0) {
            corner = {begin, _padding.bottom + free * _align.y};
            begin += lengths[i] + _spacing;
        } else {
            corner = {_padding.left + free * _align.x, begin - lengths[i]};
            begin -= lengths[i] + _spacing;
        }
        Place(*members[i].node, corner, box);
    }
}

// --- grids ---

void GridLayout::Describe(Description& d) {
    d.Field("padding", &GridLayout::_padding)
        .Field("cell", &GridLayout::_cell)
        .Field("spacing", &GridLayout::_spacing)
        .Field("columns", &GridLayout::_columns)
        .Field("centred", &GridLayout::_centred);
}

// The last column needs no gap behind it, so one gap is added to the room: 320 inside, cells of
// 100 and gaps of 10 give 330 / 110 = 3. The small addition keeps a quotient just under a whole
// number from losing a column. The result is at least 1, as callers divide by it.
int GridLayout::Columns(float width) const {
    if (_columns > 0) return _columns;
    float inner = width - _padding.left - _padding.right + _spacing.x, step = _cell.x + _spacing.x;
    return step > 0 ? std::max(1, int(inner / step + 0.001f)) : 1;
}

float GridLayout::WantedWidth() {
    int columns = _columns > 0 ? _columns : int(Members(GetNode()).size());
    return _padding.left + _padding.right + std::max(0.0f, columns * (_cell.x + _spacing.x) - _spacing.x);
}

float GridLayout::WantedHeight(float width) {
    // Rounds up: 7 members in 3 columns take (7 + 2) / 3 = 3 rows.
    int columns = Columns(width), rows = (int(Members(GetNode()).size()) + columns - 1) / columns;
    return _padding.top + _padding.bottom + std::max(0.0f, rows * (_cell.y + _spacing.y) - _spacing.y);
}

void GridLayout::Arrange() {
    Vector2 size = GetNode().Size();
    auto members = Members(GetNode());
    int columns = Columns(size.x), count = int(members.size());
    for (int i = 0; i < count; ++i) {
        int row = i / columns;
        float column = float(i % columns);
        // Empty cells are above zero only in the last row, and half of them shift it: 7 members in
        // 3 columns leave 2, so the seventh moves from column 0 to 1.
        if (_centred) column += std::max(0, (row + 1) * columns - count) / 2.0f;
        Place(*members[i].node,
              {_padding.left + column * (_cell.x + _spacing.x),
               size.y - _padding.top - _cell.y - row * (_cell.y + _spacing.y)},
              _cell);
    }
}

// --- fitting ---

void FitSize::Describe(Description& d) {
    d.Field("width", &FitSize::_width).Field("height", &FitSize::_height).Field("most", &FitSize::_most);
}

void FitSize::Arrange() {
    Measured* measured = Get<Measured>();
    if (!measured) return;
    Vector2 size = GetNode().Size();
    if (_width) size.x = _most > 0 ? std::min(_most, measured->WantedWidth()) : measured->WantedWidth();
    // Comes after the width, since the height is measured for the width just settled.
    if (_height) size.y = measured->WantedHeight(size.x);
    GetNode().SetSize(size);
}

}  // namespace engine
