/*
 * Shows records on an endless strip of slots that are mapped onto pages by remainder. _slot is the
 * page in front or the goal of a glide, and _shift is how far that slot still stands from the
 * middle. A drag changes only _shift; letting go or Turn moves _slot and sets out to glide, and
 * Update then brings _shift back to 0. Arrange places the cells from these two values.
 */
#include "ui/views/Carousel.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(Carousel);

void Carousel::Describe(Description& d) {
    d.Field("page", &Carousel::_page)
        .Field("pageWidth", &Carousel::_pageWidth)
        .Field("speed", &Carousel::_speed)
        .Field("threshold", &Carousel::_threshold)
        .Field("resting", &Carousel::_resting)
        .Event("leave", &Carousel::onLeave)
        .Event("move", &Carousel::onMove)
        .Event("rest", &Carousel::onRest)
        .Has(MEMBERS(Carousel, _strip, Turn));
}

void Carousel::Created() {
    if (!_page) return LOG_ERROR("\"{}\" has no page", GetNode().Name());
    _cells.Begin(_page, *_strip);
}

void Carousel::Show(Rows pages) {
    // Read before the rows change, since it depends on their count: on page 4 of 5, with three
    // pages left, the clamp then gives page 2.
    int index = CurrentIndex();
    _rows = std::move(pages);
    _cells.Outdate();
    SetCurrentIndex(index);
}

void Carousel::SetCurrentIndex(int index) {
    _slot = firstSlot + std::clamp(index, 0, std::max(0, PageCount() - 1));
    _shift = 0;
    _hasTurned = false;
    if (!IsAtRest()) SetState(State::Resting);
    Arrange();
}

int Carousel::IndexAt(int slot) const {
    // A remainder can be negative, so the count is added once more: one slot before firstSlot,
    // with 5 pages, gives −1, then 4, the last page. Without pages the count is taken as 1, to
    // divide by something.
    int count = std::max(1, PageCount());
    return ((slot - firstSlot) % count + count) % count;
}

void Carousel::Arrange() {
    float width = PageWidth();
    if (!_page || width <= 0) return;
    // The neighbours are there before they are seen, so that they have their pictures by then.
    int reach = PageCount() > 1 ? int(std::ceil(GetNode().Size().x / width / 2)) : 0;
    // The slot nearest the middle, which during a glide is not yet _slot: with pages 600 wide and
    // a shift of 600 it is the one before.
    int middle = _slot - int(std::lround(_shift / width));
    int begin = middle - reach, end = PageCount() > 0 ? middle + reach + 1 : begin;
    _cells.Show(
        begin, end, [](Node& page, int) { page.SetAnchors({0.5f, 0}, {0.5f, 1}); },
        [this](Node& page, int slot) { _rows.Fill(page, IndexAt(slot)); });
    for (int slot = begin; slot < end; ++slot) {
        Node* page = _cells.At(slot);
        if (!page) continue;
        page->SetSizeDelta({width, 0});
        page->SetAnchoredPosition({float(slot - _slot) * width + _shift, 0});
    }
}

void Carousel::SetState(State state) {
    bool wasAtRest = std::exchange(_state, state) == State::Resting;
    // Needs the new state already in place. A drag sets the flag, the glide after it keeps it, and
    // rest clears it; a glide begun by Turn leaves it false.
    _isSwiped = !IsAtRest() && (_isSwiped || IsDragged());
    if (_resting) _resting->SetActive(IsAtRest());
    if (wasAtRest && !IsAtRest()) onLeave();
}

void Carousel::MoveBy(float way) {
    _shift += way;
    Arrange();
    onMove(way);
}

void Carousel::Turn(int pages) {
    if (PageCount() > 1 && !IsDragged()) GlideOn(pages);
}

void Carousel::GlideOn(int pages) {
    // Slot and shift change together, so nothing jumps: from rest, one page of 600 on gives a
    // shift of 600, and the old page still stands in the middle.
    _slot += pages;
    _shift += float(pages) * PageWidth();
    _hasTurned |= pages != 0;
    SetState(State::Gliding);
}

void Carousel::Update() {
    if (_state != State::Gliding) return;
    float step = GlideStep(std::abs(_shift), GetGame().Time().Delta());
    // The clamp keeps the last step from overshooting, so the shift ends at exactly 0 and can be
    // compared with it.
    MoveBy(-std::clamp(_shift, -step, step));
    // Listeners of onMove may have begun something else, so the state is asked again.
    if (_state != State::Gliding || _shift != 0) return;
    SetState(State::Resting);
    onRest(CurrentIndex(), std::exchange(_hasTurned, false));
}

bool Carousel::TakesDrag(Vector2 direction) const {
    return PageCount() > 1 && std::abs(direction.x) >= std::abs(direction.y);
}

void Carousel::OnDragBegin(const Touch&) {
    if (_state == State::Gliding && LandsWhenCaught()) MoveBy(-_shift);
    _caughtAt = _shift;
    SetState(State::Dragged);
}

void Carousel::OnDrag(const Touch& touch) {
    if (!IsDragged()) return;
    float dragged = GetNode().ToLocal(touch.place).x - GetNode().ToLocal(touch.begin).x;
    // Counted from where the drag began, not added up from touch to touch; MoveBy gets only the
    // difference to the present shift.
    MoveBy(_caughtAt + dragged - _shift);
}

void Carousel::OnDragEnd(const Touch&) {
    if (IsDragged()) GlideOn(PageWidth() > 0 ? PagesToTurn(-_shift) : 0);
}

int Carousel::PagesToTurn(float dragged) const {
    // With a threshold of 50 and pages 600 wide, 40 slides back, 60 turns one page, 700 turns two
    // and −60 turns one back.
    if (std::abs(dragged) <= _threshold) return 0;
    return int(std::copysign(std::ceil(std::abs(dragged) / PageWidth()), dragged));
}

}  // namespace rosarium
