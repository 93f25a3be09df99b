#pragma once

#include <fmt/format.h>

#include <map>
#include <string>

#include "ui/views/ChoiceButton.h"
#include "ui/views/Pages.h"

namespace rosarium {

// Many records on pages, as the player filters and sorts them.
//
//     PagedCollection { id: _cards  perPage: 16  page: Grid { row: CardCell  empty.text: "CARD_EMPTY" } }
//
//     _cards->FilterBy<Card>(*_refine, {{"FILTER_ALL"}, {"FILTER_ONLY_GET", &Card::owned}});
//     _cards->SortBy<Card>(*_sort, {{"SORT_NEWEST", [](auto& a, auto& b) { return a.time > b.time; }}, …});
//     _cards->CountBy<Card>(*_count, &Card::owned);       // "12 / 40"
//     _cards->Show(cards);
//
// Another filter or order leads to the first page; with `keepsPage: true` only to the top of the present one.
template <class T>
struct FilterChoice {
    std::string text;
    std::function<bool(const T&)> keeps;  // none: all
};
template <class T>
struct SortChoice {
    std::string text;
    std::function<bool(const T&, const T&)> isBefore;  // none: in the order that was given
};

class PagedCollection : public Pages {
  public:
    static void Describe(Description& d);

    // The player stays on his page.
    void Show(Rows all);
    // The first page, at its beginning.
    void ShowFromTop();
    const Rows& Shown() const { return _rows; }
    Rows OnPage() const { return _rows.Part(CurrentIndex() * _perPage, _perPage); }

    // Only what passes every filter is shown; the next one by that name takes the place of the last.
    template <class T>
    void Filter(const std::string& name, std::function<bool(const T&)> keeps) {
        SetFilter(name, Test<T>(std::move(keeps)));
    }
    // Both may be called again with other choices for the same button.
    template <class T>
    void FilterBy(ChoiceButton& button, std::vector<FilterChoice<T>> choices) {
        std::string name = fmt::format("button {}", fmt::ptr(&button));
        Offer(button, choices, [this, name, choices](int chosen) { Filter<T>(name, choices[chosen].keeps); });
    }
    template <class T>
    void Sort(std::function<bool(const T&, const T&)> isBefore) {
        if (!isBefore) return SetOrder({});
        SetOrder([isBefore = std::move(isBefore)](const Rows& rows, int a, int b) {
            const T *first = rows.Get<T>(a), *second = rows.Get<T>(b);
            return first && second && isBefore(*first, *second);
        });
    }
    template <class T>
    void SortBy(ChoiceButton& button, std::vector<SortChoice<T>> choices) {
        Offer(button, choices, [this, choices](int chosen) { Sort<T>(choices[chosen].isBefore); });
    }
    // Keeps on the label how many of those shown are of that kind.
    template <class T>
    void CountBy(Label& label, std::function<bool(const T&)> counts) {
        _counter = label;
        _counts = Test<T>(std::move(counts));
    }

  protected:
    void Fill(Node& page, int index) override;

  private:
    using RowTest = std::function<bool(const Rows&, int)>;
    using RowOrder = std::function<bool(const Rows&, int, int)>;

    template <class T>
    static RowTest Test(std::function<bool(const T&)> test) {
        if (!test) return {};
        return [test = std::move(test)](const Rows& rows, int index) {
            const T* record = rows.Get<T>(index);
            return !record || test(*record);
        };
    }
    template <class Choices>
    void Offer(ChoiceButton& button, const Choices& choices, std::function<void(int)> choose) {
        std::vector<std::string> texts;
        for (auto& choice : choices) texts.push_back(choice.text);
        choose(0);
        button.onChoose.Unsubscribe(*this);
        button.onChoose.Subscribe(*this, std::move(choose));
        button.Offer(std::move(texts));
    }
    void SetFilter(const std::string& name, RowTest keeps);
    void SetOrder(RowOrder isBefore);
    void ShowFrom(int index);
    int PageOfAnother() const { return _keepsPage ? CurrentIndex() : 0; }
    void Refresh();

    int _perPage = 20;
    bool _keepsPage = false;
    Rows _all;
    std::map<std::string, RowTest> _filters;
    RowOrder _isBefore;
    Ref<Label> _counter;
    RowTest _counts;
};

}  // namespace rosarium
