#include "ui/views/List.h"

#include <algorithm>

#include "engine/input/Button.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(List);
REGISTER_COMPONENT(Grid);

void List::Describe(Description& d) {
    d.Field("row", &List::_row)
        .Field("spacing", &List::SetSpacing)
        .Field("padding", &List::_padding)
        .Field("columns", &List::_columns)
        .Field("ahead", &List::_ahead)
        .Event("choose", &List::onChoose)
        .Part("_content", &List::_content)
        .Part("empty", &List::_empty);
}

void List::Created() {
    // A copy of a list that was in use makes its own rows.
    _content->DestroyChildren();
    _cells.clear();
    CachedScrollView().onScroll.Subscribe(*this, [this](Vector2) { ShowInSight(); });
}

void List::Show(Rows rows) {
    if (!_row) return LOG_ERROR("the list \"{}\" has no row", GetNode().Name());
    _rows = std::move(rows);
    _empty->SetActive(_rows.Count() == 0);
    Measure(GetNode().Size().x);
    ShowInSight();
}

void List::Arrange() {
    if (!_row) return;
    float width = GetNode().Size().x;
    if (width != _measuredWidth) Measure(width);
    ShowInSight();
}

float List::WantedHeight(float width) {
    if (_row && width != _measuredWidth) Measure(width);
    return _content->SizeDelta().y;
}

// --- measures ---

int List::Columns(float width) const {
    if (_columns > 0) return _columns;
    float inner = width - _padding.left - _padding.right + _spacing.x;
    return std::max(1, int(inner / (CellSize().x + _spacing.x) + 0.001f));
}

void List::Measure(float width) {
    _measuredWidth = width;
    _columnsNow = Columns(width);
    _stale = true;
    int count = _rows.Count();
    std::erase_if(_cells, [](const Cell& cell) { return !cell.node; });
    if (count > 0 && _cells.empty()) _cells.push_back(MakeCell());
    _tops.assign(1, _padding.top);
    for (int i = 0; i < count; i += _columnsNow) {
        float height = 0;
        for (int j = i; j < std::min(count, i + _columnsNow); ++j) {
            float wanted = _rows.WantedHeight(*_cells[0].node, j);
            height = std::max(height, wanted > 0 ? wanted : CellSize().y);
        }
        _tops.push_back(_tops.back() + height + _spacing.y);
    }
    float end = _tops.back() - (count > 0 ? _spacing.y : 0) + _padding.bottom;
    _content->SetSizeDelta({_content->SizeDelta().x, end});
    // With fewer rows the place that the player had scrolled to may be gone.
    ScrollView& scroll = CachedScrollView();
    Vector2 offset = scroll.Offset();
    scroll.SetOffset({offset.x, std::clamp(offset.y, 0.0f, std::max(0.0f, end - GetNode().Size().y))});
    GetNode().WantedSizeChanged();
}

List::Range List::InSight() const {
    float height = GetNode().Size().y, top = _content->AnchoredPosition().y;
    if (height <= 0) return {};
    auto lineAt = [&](float y) { return int(std::ranges::upper_bound(_tops, y) - _tops.begin()) - 1; };
    return {std::max(0, lineAt(top - _ahead)) * _columnsNow,
            std::min(_rows.Count(), (lineAt(top + height + _ahead) + 1) * _columnsNow)};
}

// --- cells ---

void List::ShowInSight() {
    Range range = InSight();
    bool again = std::exchange(_stale, false);
    if (range == std::exchange(_inSight, range) && !again) return;

    std::vector<Cell> inSight(std::max(0, range.end - range.begin)), spare;
    for (Cell& cell : _cells) {
        if (!cell.node) continue;
        bool stays = cell.index >= range.begin && cell.index < range.end;
        (stays ? inSight[cell.index - range.begin] : spare.emplace_back()) = cell;
    }
    for (int i = 0; i < int(inSight.size()); ++i) {
        Cell& cell = inSight[i];
        int index = range.begin + i;
        bool fill = again || !cell.node;
        if (!cell.node && !spare.empty()) {
            cell = spare.back();
            spare.pop_back();
        }
        if (!cell.node) cell = MakeCell();
        cell.index = index;
        Place(*cell.node, index);
        cell.node->SetActive(true);
        if (fill) _rows.Fill(*cell.node, index);
    }
    for (Cell& cell : spare) {
        cell.index = -1;
        cell.node->SetActive(false);
    }
    _cells = std::move(inSight);
    _cells.insert(_cells.end(), spare.begin(), spare.end());
    // Where neighbours overlap the lower one covers the upper one, however often they changed places.
    for (size_t i = 0; i < _cells.size(); ++i) _cells[i].node->SetSiblingIndex(i);
}

List::Cell List::MakeCell() {
    Node& node = _row->Make(*_content);
    if (node.Name().empty()) node.SetName(_row->Name());
    if (Button* button = node.Get<Button>()) {
        button->onClick.Subscribe(*this, [this, &node] {
            auto cell = std::ranges::find(_cells, &node, [](const Cell& cell) { return cell.node.Get(); });
            if (cell != _cells.end()) onChoose(cell->index);
        });
    }
    return {node};
}

void List::Place(Node& cell, int index) const {
    int line = index / _columnsNow, column = index % _columnsNow;
    Vector2 pivot = cell.Pivot(), size = CellSize(), place = cell.AnchoredPosition();
    float height = _tops[line + 1] - _tops[line] - _spacing.y;
    if (_columnsNow > 1) {
        // All together stand in the middle.
        float all = _columnsNow * (size.x + _spacing.x) - _spacing.x;
        float room = _measuredWidth - _padding.left - _padding.right;
        place.x = _padding.left + (room - all) / 2 + column * (size.x + _spacing.x) + pivot.x * size.x;
        cell.SetAnchors({0, 1}, {0, 1});
    } else {
        cell.SetAnchors({cell.AnchorMin().x, 1}, {cell.AnchorMax().x, 1});
    }
    cell.SetSizeDelta({size.x, height});
    cell.SetAnchoredPosition({place.x, -_tops[line] - (1 - pivot.y) * height});
}

Node* List::CellAt(int index) const {
    auto cell = std::ranges::find(_cells, index, &Cell::index);
    return cell == _cells.end() ? nullptr : cell->node.Get();
}

// --- moving ---

void List::GoToTop() {
    CachedScrollView().SetVelocity({});
    CachedScrollView().SetOffset({});
}

void List::Centering(int index) {
    if (index < 0 || index >= _rows.Count()) return;
    int line = index / _columnsNow;
    float middle = (_tops[line] + _tops[line + 1] - _spacing.y) / 2, height = GetNode().Size().y;
    CachedScrollView().SetVelocity({});
    CachedScrollView().SetOffset(
        {0, std::clamp(middle - height / 2, 0.0f, std::max(0.0f, _content->SizeDelta().y - height))});
}

}  // namespace rosarium
