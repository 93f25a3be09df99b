/*
 * Shows the page between its arrows and reports which page a tap asks for. The number changes only
 * when Show is called again.
 */
#include "ui/look/PageArrows.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(PageArrows);

void PageArrows::Describe(Description& d) {
    d.Field("wraps", &PageArrows::_wraps)
        .Event("turn", &PageArrows::onTurn)
        .Part("left", &PageArrows::_left)
        .Part("right", &PageArrows::_right)
        .Part("number", &PageArrows::_number)
        .Has(MEMBERS(PageArrows, OnClickLeft, OnClickRight));
}

void PageArrows::Show(int page, int count) {
    // At least 1, because the click handlers divide by it.
    _count = std::max(1, count);
    // Of 10 pages, page 12 is held at 9 and reads "10 / 10".
    _page = std::clamp(page, 0, _count - 1);
    _number->SetText(count > 0 ? fmt::format("{} / {}", _page + 1, count) : "0 / 0");
    // With a single page both arrows are dead, even where pages wrap.
    bool goesRound = _wraps && _count > 1;
    _left->SetInteractable(goesRound || _page > 0);
    _right->SetInteractable(goesRound || _page < _count - 1);
}

}  // namespace rosarium
