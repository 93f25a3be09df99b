#pragma once

#include "engine/input/Button.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// "2 / 10" between two arrows, of which one is dead at each end. It only asks for a page: whoever has the
// pages turns them, and says so.
//
//     PageArrows { id: _pager  anchor: bottom  on.turn: OnTurn }
//
//     _pager->Show(page, pageCount);
class PageArrows : public Component {
  public:
    static void Describe(Description& d);

    // Pages count from 0.
    void Show(int page, int count);
    Signal<int> onTurn;

    void OnClickLeft() { onTurn((_page + _count - 1) % _count); }
    void OnClickRight() { onTurn((_page + 1) % _count); }

  protected:
    void Created() override { Show(0, 0); }

  private:
    bool _wraps = false;  // the first page follows the last
    int _page = 0;
    int _count = 1;
    Ref<Button> _left;
    Ref<Button> _right;
    Ref<Label> _number;
};

}  // namespace rosarium
