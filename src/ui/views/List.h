#pragma once

#include <vector>

#include "engine/input/ScrollView.h"
#include "engine/scene/Arranger.h"
#include "ui/views/Cells.h"
#include "ui/views/Rows.h"

namespace rosarium {

// Shows any number of records below each other; only the rows in sight exist.
//
//     List { id: _list  stretch: 0 160 0 120  row: PresentRow  spacing: 4  empty.text: "PRESENT_EMPTY" }
//
//     _list->Show(presents);
//
// `row` is a layout whose root carries a ListViewCell of that record. In a Column, or with a FitSize, the
// list becomes as high as all its rows, but no higher than `most`.
class List : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    // Also after a change of the records: the player stays at the place that he had scrolled to. The rows
    // come with the frame's layout, those of a hidden list when it is first seen.
    void Show(Rows rows);
    int Count() const { return _rows.Count(); }

    ScrollView& CachedScrollView() const { return *Get<ScrollView>(); }
    void GoToTop();
    // Brings that row to the top, as far as there are rows below it.
    void GoTo(int index);
    // … to the middle, as far as there are rows around it.
    void Centering(int index);
    // None while that row is out of sight.
    Node* CellAt(int index) const { return _cells.At(index); }
    // How many rows have been made, for whatever number of records.
    size_t CellCount() const { return _cells.Count(); }

    // A row was tapped that is a button as a whole.
    Signal<int> onChoose;

    void Arrange() override;
    float WantedWidth() override { return GetNode().Size().x; }
    float WantedHeight(float width) override;

  protected:
    void Created() override;
    int _columns = 1;  // 0: as many as fit

  private:
    void SetSpacing(Insets spacing) { _spacing = {spacing.left, spacing.top}; }
    Vector2 CellSize() const { return _row->Root().SizeDelta(); }
    int Columns(float width) const;
    void Measure(Vector2 size);
    float SpareHeight(float height) const;
    void ShowInSight();
    void Place(Node& cell, int index) const;
    void ScrollTo(float top);

    TemplateRef _row;
    Vector2 _spacing{0, 4};
    Insets _padding;
    float _ahead =
        160;  // rows begin to exist that far out of sight, so that their pictures are there in time
    float _most = 0;
    bool _centred = false;
    int _lines = 0;  // of a full page, which has the room of a taller screen to itself
    Ref<Node> _content;
    Ref<Node> _empty;

    Rows _rows;
    Cells _cells;
    Vector2 _measuredFor{-1, -1};
    float _apart = 0;  // between lines, beside their spacing
    int _columnsNow = 1;
    std::vector<float> _tops;  // of each line, counted downwards, and where one more would begin
};

// The same with cells side by side, as many as fit or `columns`.
//
//     Grid { id: _cards  stretch: 0 160 0 120  row: CardCell  spacing: 12 }
//
// `centred: true`, for a few that belong together, puts a last line with fewer cells in the middle.
class Grid : public List {
  public:
    Grid() { _columns = 0; }
};
using ListViewController = List;
using GridViewController = Grid;

}  // namespace rosarium
