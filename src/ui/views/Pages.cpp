#include "ui/views/Pages.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"

namespace rosarium {

REGISTER_COMPONENT(Pages);

void Pages::Describe(Description& d) {
    d.Field("page", &Pages::_page)
        .Event("turn", &Pages::onTurn)
        .Method("OnClickRightArrow", &Pages::OnClickRightArrow)
        .Method("OnClickLeftArrow", &Pages::OnClickLeftArrow)
        .Part("_view", &Pages::_view)
        .Part("number", &Pages::_number);
}

void Pages::Created() {
    if (!_page) return LOG_ERROR("\"{}\" has no page", GetNode().Name());
    _cells.Begin(_page, *_view->Content());
    _view->onScroll.Subscribe(*this, [this](Vector2) { ShowInSight(); });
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
    _cells.Outdate();
    SetCurrentIndex(_current);
}

void Pages::SetCurrentIndex(int index) {
    _turning.Stop();
    Choose(std::clamp(index, 0, std::max(0, _count - 1)));
    Arrange();
}

void Pages::Choose(int index) {
    _number->SetText(fmt::format("{} / {}", _count > 0 ? index + 1 : 0, _count));
    if (std::exchange(_current, index) != index) onTurn(index);
}

void Pages::Arrange() {
    if (!_page) return;
    Node& strip = *_view->Content();
    strip.SetSizeDelta({_count * Width(), strip.SizeDelta().y});
    if (!_turning.IsPlaying() && !_view->IsDragged()) _view->SetOffset({-_current * Width(), 0});
    ShowInSight();
}

void Pages::ShowInSight() {
    float width = Width();
    if (width <= 0) return;
    float left = -_view->Offset().x / width;
    int begin = std::max(0, int(std::floor(left + 0.001f)));
    int end = std::min(_count, int(std::ceil(left + 0.999f)));
    _cells.Show(
        begin, end,
        [&](Node& page, int index) {
            page.SetAnchors({0, 0}, {0, 1});
            page.SetSizeDelta({width, 0});
            page.SetAnchoredPosition({(index + page.Pivot().x) * width, 0});
        },
        [this](Node& page, int index) { Fill(page, index); });
}

void Pages::Turn(int index) {
    if (index < 0 || index >= _count) return;
    Choose(index);
    _turning.Stop();
    _turning =
        Tween(*this)
            .Value<Vector2>([this] { return _view->Offset(); }, {-index * Width(), 0},
                            [this](Vector2 offset) { _view->SetOffset(offset); }, 0.28f, Ease::OutCubic)
            .Play();
}

// Let go: on to the page that shows most of itself, or where the finger threw it.
void Pages::Settle() {
    float thrown = -(_view->Offset().x + _view->Velocity().x * 0.25f) / Width();
    _view->SetVelocity({});
    Turn(std::clamp(int(std::lround(thrown)), std::max(0, _current - 1), std::min(_count - 1, _current + 1)));
}

}  // namespace rosarium
