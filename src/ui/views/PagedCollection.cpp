/*
 * Filters and sorts records and cuts them into pages. New records, filters and orders all end in
 * Refresh, which derives _rows from the untouched _all and sets the page count; the base class
 * then calls Fill for the pages in sight, and each page's list gets its part of _rows.
 */
#include "ui/views/PagedCollection.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "ui/views/List.h"

namespace rosarium {

REGISTER_COMPONENT(PagedCollection);

void PagedCollection::Describe(Description& d) {
    Pages::Describe(d);
    d.Field("perPage", &PagedCollection::_perPage).Field("keepsPage", &PagedCollection::_keepsPage);
}

void PagedCollection::Show(Rows all) {
    _all = std::move(all);
    Refresh();
}

void PagedCollection::SetFilter(const std::string& name, RowTest keeps) {
    _filters[name] = std::move(keeps);
    ShowFrom(PageOfAnother());
}

void PagedCollection::SetOrder(RowOrder isBefore) {
    _isBefore = std::move(isBefore);
    ShowFrom(PageOfAnother());
}

void PagedCollection::ShowFromTop() { ShowFrom(0); }

void PagedCollection::ShowFrom(int index) {
    // Filters and orders set before the first Show are only kept; its Refresh applies them.
    if (_all.Count() == 0) return;
    // Still clamped to the old page count; Refresh clamps again if fewer pages are left.
    SetCurrentIndex(index);
    Refresh();
    Node* page = CurrentPage();
    if (List* list = page ? page->Get<List>() : nullptr) list->GoToTop();
}

// With 41 rows kept and 20 a page, (41 + 19) / 20 makes 3 pages.
void PagedCollection::Refresh() {
    std::vector<int> kept;
    for (int i = 0; i < _all.Count(); ++i) {
        if (std::ranges::all_of(_filters,
                                [&](auto& filter) { return !filter.second || filter.second(_all, i); })) {
            kept.push_back(i);
        }
    }
    // Stable, so that equal records stay in the order they were given.
    if (_isBefore) std::ranges::stable_sort(kept, [&](int a, int b) { return _isBefore(_all, a, b); });
    _rows = _all.Picked(kept);
    if (_counter) {
        auto counted = std::ranges::count_if(kept, [&](int i) { return !_counts || _counts(_all, i); });
        _counter->SetText(fmt::format("{} / {}", counted, kept.size()));
    }
    // An empty one has one page, which says so.
    SetPageCount(std::max(1, (_rows.Count() + _perPage - 1) / _perPage));
}

void PagedCollection::Fill(Node& page, int index) {
    List* list = page.Get<List>();
    if (!list) return LOG_ERROR("a page of \"{}\" is no List or Grid", GetNode().Name());
    list->Show(_rows.Part(index * _perPage, _perPage));
    std::string name = "Page" + std::to_string(index);
    // The name tells which page the node showed last: the same one keeps its scroll position,
    // another starts at its top.
    if (page.Name() == name) return;
    page.SetName(std::move(name));
    list->GoToTop();
}

}  // namespace rosarium
