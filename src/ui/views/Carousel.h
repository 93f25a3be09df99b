#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Arranger.h"
#include "ui/views/Cells.h"
#include "ui/views/Rows.h"

namespace rosarium {

// One record a page, to drag sideways without end: the first page follows the last.
//
//     Carousel { id: _routes  stretch: 0  page: RoutePage  speed: 10000  resting: _details  on.rest: OnRest }
//
//     _routes->Show(routes);
//
// A page is as wide as the carousel, or `pageWidth`; its class is a ListViewCell.
class Carousel : public Arranger, public Dragged {
  public:
    static void Describe(Description& d);

    // The player stays on his page, or on the last one when there are fewer now.
    void Show(Rows pages);
    int PageCount() const { return _rows.Count(); }
    // The page in front, or the one that is on its way there.
    int CurrentIndex() const { return IndexAt(_slot); }
    Node* CurrentPage() const { return _cells.At(_slot); }
    // Its record; none while there are no pages.
    template <class T>
    const T* Current() const {
        return PageCount() > 0 ? _rows.Get<T>(CurrentIndex()) : nullptr;
    }
    // At once, and nobody is told.
    void SetCurrentIndex(int index);
    // Glides so many pages on, or back.
    void Turn(int pages);
    bool IsAtRest() const { return _state == State::Resting; }
    // From the begin of her drag until the page rests again.
    bool IsSwiped() const { return _isSwiped; }

    Signal<> onLeave;          // it begins to move
    Signal<float> onMove;      // how far the pages have just gone to the right: for what moves with them
    Signal<int, bool> onRest;  // on that page; false: it only slid back

    void Arrange() override;
    bool TakesDrag(Vector2 direction) const override;
    void OnDragBegin(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnDragEnd(const Touch& touch) override;

  protected:
    void Created() override;
    void Update() override;
    // How many pages it turns when it is let go so far to the left.
    virtual int PagesToTurn(float dragged) const;
    // Whether a page that is caught on its way is there at once; otherwise the drag goes on from where it is.
    virtual bool LandsWhenCaught() const { return true; }
    // How much of the way that is left it goes in this time.
    virtual float GlideStep(float way, float seconds) const { return _speed * seconds; }

    float PageWidth() const { return _pageWidth > 0 ? _pageWidth : GetNode().Size().x; }
    bool IsDragged() const { return _state == State::Dragged; }

  private:
    enum class State { Resting, Dragged, Gliding };
    // Slots are the places of an endless strip; they count from far enough out never to get below 0.
    static constexpr int firstSlot = 1 << 24;

    int IndexAt(int slot) const;
    void SetState(State state);
    void MoveBy(float way);
    void GlideOn(int pages);

    TemplateRef _page;
    float _pageWidth = 0;
    float _speed = 3000;    // units a second
    float _threshold = 50;  // a shorter drag slides back
    Ref<Node> _resting;     // shown only while nothing moves
    Ref<Node> _strip;

    Rows _rows;
    Cells _cells;
    State _state = State::Resting;
    int _slot = firstSlot;
    float _shift = 0;     // how far to the right of the middle that slot stands
    float _caughtAt = 0;  // the shift with which the drag began
    bool _hasTurned = false;
    bool _isSwiped = false;
};

}  // namespace rosarium
