#pragma once

#include <memory>
#include <vector>

#include "engine/base/Guarded.h"
#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "foundations/TypeName.h"

namespace rosarium {

// Shows one record in its node: a row of a list, a card of a grid, a page.
//
//     class PresentHistoryRow : public ListViewCell<PresentHistory> {
//       public:
//         static void Describe(Description& d) { d.Has(MEMBERS(PresentHistoryRow, _title)); }
//         void UpdateContent(const PresentHistory& present) override { _title->SetText(present.title); }
//       …
//
// Cells are used again for other records, so UpdateContent sets all that depends on one.
template <class T>
class ListViewCell : public Component {
  public:
    int DataIndex = -1;
    // What it shows; for its buttons' handlers.
    const T& Item() const { return *_item; }

    virtual void UpdateContent(const T& itemData) = 0;
    // How high it has to be for that record, or 0: as high as its layout. Asked of one cell for all records,
    // whatever it shows.
    virtual float WantedHeight(const T& itemData) { return 0; }

  private:
    template <class>
    friend class RecordsOf;

    std::shared_ptr<const T> _item;
};
template <class T>
using GridViewCell = ListViewCell<T>;
template <class T>
using PagingViewCell = ListViewCell<T>;

// Records of one type, which the views keep without knowing it.
class Records {
  public:
    virtual ~Records() = default;
    // False when the cell's class is for other records.
    virtual bool Fill(Node& cell, int record, int index) const = 0;
    virtual float WantedHeight(Node& cell, int record) const = 0;
    virtual std::string_view Type() const = 0;
};

template <class T>
class RecordsOf : public Records {
  public:
    explicit RecordsOf(std::vector<T> records)
        : _records(std::make_shared<const std::vector<T>>(std::move(records))) {}

    bool Fill(Node& node, int record, int index) const override {
        auto* cell = node.Get<ListViewCell<T>>();
        if (!cell) return false;
        cell->DataIndex = index;
        cell->_item = {_records, &(*_records)[record]};
        // A record that its class did not reckon with costs one row, not the list.
        Guarded("a row", [&] { cell->UpdateContent(*cell->_item); });
        return true;
    }
    float WantedHeight(Node& node, int record) const override {
        auto* cell = node.Get<ListViewCell<T>>();
        return cell ? cell->WantedHeight((*_records)[record]) : 0;
    }
    std::string_view Type() const override { return TypeName<T>(); }
    const T& At(int record) const { return (*_records)[record]; }

  private:
    std::shared_ptr<const std::vector<T>> _records;
};

// What a view shows: a list of any records, or some of one.
class Rows {
  public:
    Rows() = default;
    template <class T>
    Rows(std::vector<T> records)
        : _count(int(records.size())), _records(std::make_shared<RecordsOf<T>>(std::move(records))) {}

    int Count() const { return _count; }
    // None when they are no T.
    template <class T>
    const T* Get(int index) const {
        auto* records = dynamic_cast<const RecordsOf<T>*>(_records.get());
        return records ? &records->At(RecordAt(index)) : nullptr;
    }

    Rows Part(int from, int count) const;
    // Those alone, in that order.
    Rows Picked(const std::vector<int>& indices) const;

    void Fill(Node& cell, int index) const;
    float WantedHeight(Node& cell, int index) const { return _records->WantedHeight(cell, RecordAt(index)); }

  private:
    int RecordAt(int index) const { return _picked ? (*_picked)[_from + index] : _from + index; }

    int _from = 0;
    int _count = 0;
    std::shared_ptr<const std::vector<int>> _picked;
    std::shared_ptr<const Records> _records;
};

}  // namespace rosarium
