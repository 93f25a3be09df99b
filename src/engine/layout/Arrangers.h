#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Arranger.h"

namespace engine {

// Overrules what a node wants to measure inside a Row or Column, or keeps it out of them. Negative: no wish.
class LayoutItem : public Component {
  public:
    static void Describe(Description& d);

    float width = -1;
    float height = -1;
    float most = 0;     // the greatest width that it gets; 0: any
    float stretch = 0;  // share of the room that is left over
    bool ignored = false;
};

// Children side by side, or one below the other.
class Line : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    void SetPadding(Insets padding);
    void SetSpacing(float spacing);

    float WantedWidth() override { return Wanted(0, -1); }
    float WantedHeight(float width) override { return Wanted(1, width); }
    void Arrange() override;

  protected:
    explicit Line(int axis) : _axis(axis) {}

  private:
    float Wanted(int axis, float width);

    int _axis;  // 0: from left to right, 1: from top to bottom
    Insets _padding;
    float _spacing = 0;
    Vector2 _align{0, 1};       // of all together along the line, and of each across it
    bool _fillsAcross = false;  // children become as thick as the line
    bool _sizes = true;         // children get the length that they want
};

class Row : public Line {
  public:
    Row() : Line(0) {}
};
class Column : public Line {
  public:
    Column() : Line(1) {}
};

// Cells of one size, row by row from the upper left corner.
class GridLayout : public Arranger, public Measured {
  public:
    static void Describe(Description& d);

    float WantedWidth() override;
    float WantedHeight(float width) override;
    void Arrange() override;

  private:
    int Columns(float width) const;

    Insets _padding;
    Vector2 _cell{100, 100};
    Vector2 _spacing;
    int _columns = 0;       // 0: as many as fit
    bool _centred = false;  // a last row with fewer cells
};

// Gives the node the size that its own contents want.
class FitSize : public Arranger {
  public:
    static void Describe(Description& d);
    void Arrange() override;

  private:
    bool _width = false;
    bool _height = true;
    float _most = 0;  // the greatest width; 0: any
};

}  // namespace engine
