#pragma once

#include "engine/input/ScrollView.h"
#include "engine/scene/Arranger.h"
#include "ui/look/PageArrows.h"
#include "ui/views/Cells.h"
#include "ui/views/Rows.h"

namespace rosarium {

// Shows one record a page, to swipe or to turn with the arrows.
//
//     Pages { id: _guide  stretch: 24 200  page: GuidePage }
//
//     _guide->Show(guides);
class Pages : public Arranger {
  public:
    static void Describe(Description& d);

    // The player stays on his page, or on the last one when there are fewer now.
    void Show(Rows pages);
    int PageCount() const { return _count; }
    int CurrentIndex() const { return _current; }
    void SetCurrentIndex(int index);

    void OnClickRightArrow() { Turn(_current + 1); }
    void OnClickLeftArrow() { Turn(_current - 1); }
    Signal<int> onTurn;

    void Arrange() override;

  protected:
    void Created() override;
    void SetPageCount(int count);  // and fills those in sight anew
    virtual void Fill(Node& page, int index) { _rows.Fill(page, index); }
    Node* CurrentPage() const { return _cells.At(_current); }

    Rows _rows;

  private:
    void Choose(int index);
    void Turn(int index);
    void Settle();
    void ShowInSight();
    float Width() const { return _view->GetNode().Size().x; }
    // Which page stands at the left, with fractions while it moves.
    float Place() const;
    void ScrollTo(float place);

    TemplateRef _page;
    Ref<ScrollView> _view;
    Ref<PageArrows> _turner;
    Cells _cells;
    int _count = 0;
    int _current = 0;
    Tween::Handle _turning;
};
using PagingViewController = Pages;

}  // namespace rosarium
