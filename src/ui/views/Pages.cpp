/*
 * Lays pages side by side on a strip as wide as all of them, and keeps cells only for those in
 * sight. Arrows and a finished drag both end in Turn, which chooses the page at once and lets a
 * tween move the strip after it; each scroll then calls ShowInSight. SetCurrentIndex jumps there
 * without a tween.
 */
#include "ui/views/Pages.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"

namespace rosarium {

REGISTER_COMPONENT(Pages);

void Pages::Describe(Description& d) {
    d.Field("page", &Pages::_page)
        .Event("turn", &Pages::onTurn)
        .Part("turner", &Pages::_turner)
        .Has(MEMBERS(Pages, _view, OnClickRightArrow, OnClickLeftArrow, Turn));
}

void Pages::Created() {
    if (!_page) return LOG_ERROR("\"{}\" has no page", GetNode().Name());
    _cells.Begin(_page, *_view->Content());
    _view->onScroll.Subscribe(*this, [this](Vector2) { ShowInSight(); });
    // A finger takes over from the tween, or both would move the strip.
    _view->onDragBegin.Subscribe(*this, [this] { _turning.Stop(); });
    _view->onDragEnd.Subscribe(*this, [this] { Settle(); });
}

void Pages::Show(Rows pages) {
    _rows = std::move(pages);
    SetPageCount(_rows.Count());
}

void Pages::SetPageCount(int count) {
    if (!_page) return;
    _count = count;
    // Comes before SetCurrentIndex, whose Arrange then fills the cells in sight with the new
    // records.
    _cells.Outdate();
    SetCurrentIndex(_current);
}

void Pages::SetCurrentIndex(int index) {
    _turning.Stop();
    Choose(std::clamp(index, 0, std::max(0, _count - 1)));
    Arrange();
}

void Pages::Choose(int index) {
    _turner->Show(index, _count);
    // _current is already the new page when the handlers of onTurn run, and choosing the same page
    // again tells them nothing.
    if (std::exchange(_current, index) != index) onTurn(index);
}

void Pages::Arrange() {
    if (!_page) return;
    Node& strip = *_view->Content();
    strip.SetSizeDelta({_count * Width(), strip.SizeDelta().y});
    // The offset is in units of width, so after a resize it must be set anew; a running turn or
    // drag keeps its own place.
    if (!_turning.IsPlaying() && !_view->IsDragged()) ScrollTo(_current);
    ShowInSight();
}

float Pages::Place() const { return Width() > 0 ? -_view->Offset().x / Width() : _current; }
void Pages::ScrollTo(float place) { _view->SetOffset({-place * Width(), 0}); }

void Pages::ShowInSight() {
    if (Width() <= 0) return;
    float left = Place();
    // At place 1.4 this gives 1 up to, but without, 3: pages 1 and 2. The 0.001 keeps a tiny
    // rounding error at rest from calling in a neighbour.
    int begin = std::max(0, int(std::floor(left + 0.001f)));
    int end = std::min(_count, int(std::ceil(left + 0.999f)));
    _cells.Show(
        begin, end,
        [this](Node& page, int index) {
            // Its part of the strip, so that it follows when that gets another size.
            page.SetAnchors({float(index) / _count, 0}, {float(index + 1) / _count, 1});
            page.SetSizeDelta({});
            page.SetAnchoredPosition({});
        },
        [this](Node& page, int index) { Fill(page, index); });
}

void Pages::Turn(int index) {
    // An arrow at either end stops here.
    if (index < 0 || index >= _count) return;
    Choose(index);
    _turning.Stop();
    _turning = Tween(*this)
                   .Value<float>([this] { return Place(); }, index, [this](float place) { ScrollTo(place); },
                                 0.28f, Ease::OutCubic)
                   .Play();
}

// Let go: on to the page that shows most of itself, or where the finger threw it.
void Pages::Settle() {
    // Moving on makes the offset fall, hence the minus. At width 600, a velocity of -1200 adds
    // 0.5: from 0.3 to 0.8, so to page 1.
    float thrown = Place() - _view->Velocity().x * 0.25f / Width();
    _view->SetVelocity({});
    // However hard the throw, it goes one page at most.
    Turn(std::clamp(int(std::lround(thrown)), std::max(0, _current - 1), std::min(_count - 1, _current + 1)));
}

}  // namespace rosarium
