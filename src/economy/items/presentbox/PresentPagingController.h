#pragma once

#include <set>

#include "economy/items/presentbox/PresentBoxListCellData.h"
#include "engine/input/Button.h"
#include "engine/input/Toggle.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::presents {

// One tab of the present box: its rows on pages, all or only those with a limit, and the choice of those that
// are to be deleted.
class PresentPagingController : public Component {
  public:
    static void Describe(Description& d);

    // The filter goes off; the player stays on her page.
    void Show(PresentRows rows, ItemType type);
    // All rows, whatever the filter lets her see.
    int Count() const { return _all.Count(); }
    const PresentBoxListCellData& Row(int index) const { return *_all.Get<PresentBoxListCellData>(index); }
    int ShownCount() const { return _pages->Shown().Count(); }
    bool IsFilter() const { return _limitButton->IsOn(); }

    // A row was tapped, outside the delete mode.
    Signal<const PresentBoxListCellData&> onReceive;
    Signal<> onReceiveAll;
    void OnButtonClick(const PresentBoxListCellData& row);

    // Enters the delete mode, or leaves it; either way nothing is selected.
    void DeleteStyleSet();
    bool IsDeleting() const { return _deleteLayer->IsActive(); }
    bool IsSelected(const PresentBoxListCellData& row) const { return _selected.contains(row.Id); }
    std::vector<int64_t> GetSelectPresentList() const;
    Signal<> onDeleteStyle;
    Signal<> onDelete;

  private:
    void OnChangeFilter();
    void ShowEmptyState();
    void OnClickAllReceiveButton() { onReceiveAll(); }
    void OnClickSelectDeleteButton() { onDelete(); }

    std::vector<int64_t> IdsOnPage() const;
    void CheckPageAllEnable();
    void CheckPageAllDisable();
    void OnCheckButton();
    void AllCheckButtonChange();

    Rows _all;
    std::set<int64_t> _selected;

    Ref<PagedCollection> _pages;
    Ref<Label> _itemEmptyText;
    Ref<Toggle> _allButton;
    Ref<Toggle> _limitButton;
    Ref<Node> _buttomUI;
    Ref<Node> _deleteLayer;
    Ref<Button> _deleteSelectButton;
    Ref<Button> _allCheckButton;
    Ref<Button> _allCheckOffButton;
    Ref<Button> _deleteButton;
};

}  // namespace rosarium::presents
