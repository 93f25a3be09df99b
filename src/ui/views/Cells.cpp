/*
 * Keeps a pool of nodes for the places in sight. Show leaves a cell at its place while that stays
 * in range, gives the others to places that have newly come in, and makes new ones only when none
 * are spare. Begin has to come first, as it sets the layout and the parent.
 */
#include "ui/views/Cells.h"

#include <algorithm>

namespace rosarium {

void Cells::Begin(TemplateRef layout, Node& parent, std::function<void(Node&)> made) {
    _layout = std::move(layout);
    _parent = parent;
    _made = std::move(made);
    _cells.clear();
    // All children go, so the parent should hold nothing but cells.
    parent.DestroyChildren();
}

Cells::Cell Cells::Make() {
    Node& node = _layout->Make(*_parent);
    if (node.Name().empty()) node.SetName(_layout->Name());
    if (_made) _made(node);
    return {node};
}

Node& Cells::Sample() {
    std::erase_if(_cells, [](const Cell& cell) { return !cell.node; });
    if (_cells.empty()) _cells.push_back(Make());
    _outdated = true;  // whoever measures may change what it shows
    return *_cells[0].node;
}

void Cells::Show(int begin, int end, const Act& place, const Act& fill) {
    bool all = std::exchange(_outdated, false);
    // With the same range and nothing outdated not even `place` is called; whoever moves cells
    // within a range does it himself, as Carousel::Arrange does.
    if (!all && begin == _begin && end == _end) return;
    _begin = begin;
    _end = end;

    std::vector<Cell> inSight(std::max(0, end - begin)), spare;
    for (Cell& cell : _cells) {
        if (!cell.node) continue;
        // The range must not reach below 0, because −1 marks a spare cell. Going from 2–4 to 3–5,
        // cells 3 and 4 stay and cell 2 is used again for 5.
        bool stays = cell.index >= begin && cell.index < end;
        (stays ? inSight[cell.index - begin] : spare.emplace_back()) = cell;
    }
    std::vector<int> toFill;
    for (int index = begin; index < end; ++index) {
        Cell& cell = inSight[index - begin];
        // A cell that stayed still shows its record and is filled again only when all are
        // outdated.
        if (all || !cell.node) toFill.push_back(index);
        if (cell.node) continue;
        if (spare.empty()) spare.push_back(Make());
        cell = {spare.back().node, index};
        spare.pop_back();
    }
    for (Cell& cell : spare) {
        cell.index = -1;
        cell.node->SetActive(false);
    }
    _cells = std::move(inSight);
    _cells.insert(_cells.end(), spare.begin(), spare.end());
    // Where neighbours overlap the later one covers the earlier one, however often they changed places.
    for (size_t i = 0; i < _cells.size(); ++i) _cells[i].node->SetSiblingIndex(i);

    for (int index = begin; index < end; ++index) {
        Node& node = *_cells[index - begin].node;
        place(node, index);
        node.SetActive(true);
    }
    for (int index : toFill) {
        // Looked up afresh, since filling an earlier cell can run code that changes the cells.
        if (Node* node = At(index)) fill(*node, index);
    }
}

Node* Cells::At(int index) const {
    auto cell = std::ranges::find(_cells, index, &Cell::index);
    return cell == _cells.end() ? nullptr : cell->node.Get();
}

int Cells::IndexOf(const Node& node) const {
    auto cell = std::ranges::find(_cells, &node, [](const Cell& cell) { return cell.node.Get(); });
    return cell == _cells.end() ? -1 : cell->index;
}

}  // namespace rosarium
