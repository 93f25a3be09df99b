/*
 * Lays rows out in lines of one or more columns and keeps cells only for those near the visible
 * part. Measure works out the top of each line and the height of the content; ShowInSight looks up
 * in these tops which rows are needed, and Cells calls Place and fills them. Show only takes the
 * rows and measures, and the cells follow with Arrange.
 */
#include "ui/views/List.h"

#include <algorithm>

#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(List);
REGISTER_COMPONENT(Grid);

void List::Describe(Description& d) {
    d.Field("row", &List::_row)
        .Field("spacing", &List::SetSpacing)
        .Field("padding", &List::_padding)
        .Field("columns", &List::_columns)
        .Field("ahead", &List::_ahead)
        .Field("most", &List::_most)
        .Field("centred", &List::_centred)
        .Field("lines", &List::_lines)
        .Event("choose", &List::onChoose)
        .Part("empty", &List::_empty)
        .Has(MEMBERS(List, _content));
}

void List::Created() {
    if (!_row) return LOG_ERROR("the list \"{}\" has no row", GetNode().Name());
    _cells.Begin(_row, *_content, [this](Node& cell) {
        Button* button = cell.Get<Button>();
        // The index is looked up at the click, because a cell serves other rows as the list
        // scrolls.
        if (button) button->onClick.Subscribe(*this, [this, &cell] { onChoose(_cells.IndexOf(cell)); });
    });
    // Rows are made once a frame, whatever moves the list until then.
    CachedScrollView().onScroll.Subscribe(*this, [this](Vector2) { GetGame().AskToArrange(GetNode()); });
}

void List::Show(Rows rows) {
    if (!_row) return;
    _rows = std::move(rows);
    _empty->SetActive(_rows.Count() == 0);
    // The new rows may cover the same range as the old ones, and Cells would then leave the old
    // contents standing.
    _cells.Outdate();
    Measure(GetNode().Size());
}

void List::Arrange() {
    if (!_row) return;
    Vector2 size = GetNode().Size();
    // The height matters only when `lines` spreads the rows over it.
    if (size.x != _measuredFor.x || (_lines > 0 && size.y != _measuredFor.y)) Measure(size);
    ShowInSight();
}

// --- measures ---

int List::Columns(float width) const {
    if (_columns > 0) return _columns;
    // One spacing is added because the last column has none after it. For a width of 620, paddings
    // of 10, cells of 190 and a spacing of 15: 615 / 205 = 3 columns. The small addend below keeps
    // a quotient just under 3 from losing one.
    float inner = width - _padding.left - _padding.right + _spacing.x;
    return std::max(1, int(inner / (CellSize().x + _spacing.x) + 0.001f));
}

// What the lines of a full page leave of a taller screen.
float List::SpareHeight(float height) const {
    float page = _lines * (CellSize().y + _spacing.y) - _spacing.y + _padding.top + _padding.bottom;
    return _lines > 0 ? std::max(0.f, height - page) : 0;
}

void List::Measure(Vector2 size) {
    _measuredFor = size;
    _columnsNow = Columns(size.x);
    int count = _rows.Count();
    Node* sample = count > 0 ? &_cells.Sample() : nullptr;
    // Lines move apart, and away from what stands above them, by a tenth at most. What is left stays below.
    float spare = SpareHeight(size.y);
    // The gap above the first line counts too, hence one more than the lines. With 4 lines, cells
    // 100 high and 70 to spare, 14 is cut to 10.
    _apart = spare > 0 ? std::min(spare / (_lines + 1), CellSize().y / 10) : 0;
    // Holds one entry more than there are lines, the last being where another line would begin;
    // Place and Centering rely on it for a line's height.
    _tops.assign(1, _padding.top + _apart);
    for (int i = 0; i < count; i += _columnsNow) {
        float height = 0;
        // The tallest cell decides for its whole line; a row that wants no height of its own
        // counts as CellSize.
        for (int j = i; j < std::min(count, i + _columnsNow); ++j) {
            float wanted = _rows.WantedHeight(*sample, j);
            height = std::max(height, wanted > 0 ? wanted : CellSize().y);
        }
        _tops.push_back(_tops.back() + height + _spacing.y + _apart);
    }
    // The gap after the last line is taken off again.
    float end = _tops.back() - (count > 0 ? _spacing.y + _apart : 0) + _padding.bottom;
    _content->SetSizeDelta({_content->SizeDelta().x, end});
    // With fewer rows the place that the player had scrolled to may be gone.
    ScrollTo(_content->AnchoredPosition().y);
    GetNode().WantedSizeChanged();
}

float List::WantedHeight(float width) {
    // A height of 0 leaves nothing to spare, so the wanted height is that of lines close together.
    if (_row && width != _measuredFor.x) Measure({width, 0});
    return _most > 0 ? std::min(_most, _content->SizeDelta().y) : _content->SizeDelta().y;
}

// --- rows ---

void List::ShowInSight() {
    float height = GetNode().Size().y, top = _content->AnchoredPosition().y;
    if (height <= 0) return;
    auto lineAt = [&](float y) { return int(std::ranges::upper_bound(_tops, y) - _tops.begin()) - 1; };
    int begin = std::max(0, lineAt(top - _ahead)) * _columnsNow;
    // The last line may be partly filled: 8 rows in 3 columns end at 8, not 9.
    int end = std::min(_rows.Count(), (lineAt(top + height + _ahead) + 1) * _columnsNow);
    _cells.Show(
        begin, end, [this](Node& cell, int index) { Place(cell, index); },
        [this](Node& cell, int index) { _rows.Fill(cell, index); });
}

void List::Place(Node& cell, int index) const {
    int line = index / _columnsNow, column = index % _columnsNow;
    Vector2 pivot = cell.Pivot(), size = CellSize(), place = cell.AnchoredPosition();
    float height = _tops[line + 1] - _tops[line] - _spacing.y - _apart;
    // With `columns` set to 1 a cell keeps its own horizontal anchors and place, so it can
    // stretch. A count of one that was worked out from the width is still placed as a grid.
    if (_columns != 1) {
        // All together stand in the middle.
        int cells = _centred ? std::min(_columnsNow, _rows.Count() - line * _columnsNow) : _columnsNow;
        float all = cells * (size.x + _spacing.x) - _spacing.x;
        float room = _measuredFor.x - _padding.left - _padding.right;
        place.x = _padding.left + (room - all) / 2 + column * (size.x + _spacing.x) + pivot.x * size.x;
        cell.SetAnchors({0, 1}, {0, 1});
    } else {
        cell.SetAnchors({cell.AnchorMin().x, 1}, {cell.AnchorMax().x, 1});
    }
    cell.SetSizeDelta({size.x, height});
    // Heights run downwards from the top, and the pivot is counted from the cell's bottom: top
    // 130, height 100 and pivot 0.5 give −180.
    cell.SetAnchoredPosition({place.x, -_tops[line] - (1 - pivot.y) * height});
}

// --- moving ---

void List::ScrollTo(float top) {
    // Content shorter than the view cannot scroll, so the last offset is then 0.
    float last = std::max(0.0f, _content->SizeDelta().y - GetNode().Size().y);
    CachedScrollView().SetOffset({0, std::clamp(top, 0.0f, last)});
}

void List::GoToTop() {
    // Otherwise a list still coasting would drift away from the place it is sent to.
    CachedScrollView().SetVelocity({});
    ScrollTo(0);
}

void List::GoTo(int index) {
    if (index < 0 || index >= _rows.Count()) return;
    CachedScrollView().SetVelocity({});
    ScrollTo(_tops[index / _columnsNow]);
}

void List::Centering(int index) {
    if (index < 0 || index >= _rows.Count()) return;
    int line = index / _columnsNow;
    CachedScrollView().SetVelocity({});
    // The middle of the line less half the view: a line from 130 to 230 in a view of 200 gives 80.
    // ScrollTo clamps this, so lines near either end stand off the middle.
    ScrollTo((_tops[line] + _tops[line + 1] - _spacing.y - _apart - GetNode().Size().y) / 2);
}

}  // namespace rosarium
