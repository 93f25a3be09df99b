/*
 * Shows the rows of one tab in pages, with a filter for those that have a time limit and a mode
 * for selecting rows to delete. A click on a cell goes to the controller above it, which passes
 * the row to onReceive or, while deleting, flips its id in the selection. The selection is a set
 * of ids independent of page and filter. Changes to it end in OnCheckButton, which brings cells
 * and buttons up to date.
 */
#include "economy/items/presentbox/PresentPagingController.h"

#include <algorithm>

#include "foundations/LanguageManager.h"
#include "rewards/Thumbnail.h"

namespace rosarium::presents {
namespace {

// The history has these rows too, without a tab above them.
class PresentListViewCell : public ListViewCell<PresentBoxListCellData> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(PresentListViewCell, _thumbnail, _iconGrayOut, _texts, _titleLabel, _descriptionLabel))
            .Has(MEMBERS(PresentListViewCell, _acceptLimitLabel, _receive, _checkMark, _checkEnableMark,
                         OnButton));
    }

    void UpdateContent(const PresentBoxListCellData& row) override {
        _thumbnail->Show(row.Thing());
        _iconGrayOut->SetActive(row.IsDeleted);
        // Only a history row without a limit has nothing on the right, so its text may take that
        // room.
        bool hasRightColumn = !row.IsHistoryMode || row.AcceptLimit > 0;
        _texts->Stretch(160, 16, hasRightColumn ? 196 : 32, 16);
        _titleLabel->SetText(row.Title());
        _descriptionLabel->SetText(row.Details());
        _acceptLimitLabel->GetNode().SetActive(row.AcceptLimit > 0);
        _acceptLimitLabel->SetText(Localize("PRESENT_ACCEPT_LIMIT") + "\n" +
                                   ToDateTimePattern(row.AcceptLimit));
        UpdateCheckBox();
    }

    void UpdateCheckBox() {
        // In the history there is no controller above, so tab is null and the receive button and
        // both marks are hidden. The last line may use tab because isDeleting implies it is there.
        auto* tab = GetNode().GetAbove<PresentPagingController>();
        bool isDeleting = tab && tab->IsDeleting();
        _receive->SetActive(tab && !isDeleting);
        _checkMark->SetActive(isDeleting);
        _checkEnableMark->SetActive(isDeleting && tab->IsSelected(Item()));
    }

  private:
    void OnButton() { GetNode().GetAbove<PresentPagingController>()->OnButtonClick(Item()); }

    Ref<Thumbnail> _thumbnail;
    Ref<Node> _iconGrayOut;
    Ref<Node> _texts;
    Ref<Label> _titleLabel;
    Ref<Label> _descriptionLabel;
    Ref<Label> _acceptLimitLabel;
    Ref<Node> _receive;
    Ref<Node> _checkMark;
    Ref<Node> _checkEnableMark;
};
REGISTER_COMPONENT(PresentListViewCell);

}  // namespace

REGISTER_COMPONENT(PresentPagingController);

void PresentPagingController::Describe(Description& d) {
    using Tab = PresentPagingController;
    d.Event("receiveAll", &Tab::onReceiveAll)
        .Event("deleteStyle", &Tab::onDeleteStyle)
        .Event("delete", &Tab::onDelete)
        .Has(MEMBERS(Tab, _pages, _itemEmptyText, _allButton, _limitButton, _buttomUI, _deleteLayer))
        .Has(MEMBERS(Tab, _deleteSelectButton, _allCheckButton, _allCheckOffButton, _deleteButton))
        .Has(MEMBERS(Tab, OnChangeFilter, OnClickAllReceiveButton, OnClickSelectDeleteButton, DeleteStyleSet))
        .Has(MEMBERS(Tab, CheckPageAllEnable, CheckPageAllDisable, AllCheckButtonChange));
}

void PresentPagingController::Show(PresentRows rows, ItemType type) {
    _all = std::move(rows);
    // New rows start unfiltered, and the empty state comes last because it counts what is shown.
    _limitButton->SetOn(false);
    _allButton->SetOn(true);
    _pages->Show(_all);
    _itemEmptyText->SetText(Localize("PRESENT_EMPTY", GetItemTypeJpString(type)));
    ShowEmptyState();
}

void PresentPagingController::OnChangeFilter() {
    std::function<bool(const PresentBoxListCellData&)> keeps;
    // Zero means no limit: of rows with limits 0, 500 and 0, the filter keeps the second. When it
    // is off, an empty function goes out under the same name.
    if (IsFilter()) keeps = [](const PresentBoxListCellData& row) { return row.AcceptLimit != 0; };
    _pages->Filter("limit", std::move(keeps));
    ShowEmptyState();
}

// Goes by the shown rows, so a filter that matches nothing brings up the empty text and locks the
// selection buttons too.
void PresentPagingController::ShowEmptyState() {
    bool hasRows = ShownCount() > 0;
    _itemEmptyText->GetNode().SetActive(!hasRows);
    for (auto& button : {_deleteSelectButton, _allCheckButton, _allCheckOffButton})
        button->SetInteractable(hasRows);
    AllCheckButtonChange();
}

void PresentPagingController::OnButtonClick(const PresentBoxListCellData& row) {
    if (!IsDeleting()) return onReceive(row);
    // Erase gives 0 for an id that was not selected, and then it is added; so each click flips the
    // row.
    if (!_selected.erase(row.Id)) _selected.insert(row.Id);
    OnCheckButton();
}

// --- deleting ---

void PresentPagingController::DeleteStyleSet() {
    _deleteLayer->SetActive(!IsDeleting());
    _buttomUI->SetActive(!IsDeleting());
    _selected.clear();
    OnCheckButton();
    onDeleteStyle();
}

// Walks the rows rather than the set, so the ids come in row order and an id without a row is left
// out: with rows 3, 5, 7 and 7, 3 selected it gives 3, 7.
std::vector<int64_t> PresentPagingController::GetSelectPresentList() const {
    std::vector<int64_t> ids;
    for (int i = 0; i < Count(); ++i) {
        if (IsSelected(Row(i))) ids.push_back(Row(i).Id);
    }
    return ids;
}

std::vector<int64_t> PresentPagingController::IdsOnPage() const {
    Rows page = _pages->OnPage();
    std::vector<int64_t> ids;
    for (int i = 0; i < page.Count(); ++i) ids.push_back(page.Get<PresentBoxListCellData>(i)->Id);
    return ids;
}

void PresentPagingController::CheckPageAllEnable() {
    // Adds to what other pages have selected, and an id already there stays single. No upper limit
    // applies here; the scene checks it before deleting.
    for (int64_t id : IdsOnPage()) _selected.insert(id);
    OnCheckButton();
}

void PresentPagingController::CheckPageAllDisable() {
    // Takes out this page's ids alone; those selected on other pages stay.
    for (int64_t id : IdsOnPage()) _selected.erase(id);
    OnCheckButton();
}

void PresentPagingController::OnCheckButton() {
    for (auto* cell : GetNode().GetAllBelow<PresentListViewCell>()) cell->UpdateCheckBox();
    // Counts the selection of all pages, so the button can be active while the page in view has no
    // marks.
    _deleteButton->SetInteractable(!_selected.empty());
    AllCheckButtonChange();
}

// On a page that is selected in part, the button stays what it was.
void PresentPagingController::AllCheckButtonChange() {
    std::vector<int64_t> ids = IdsOnPage();
    auto selected = std::ranges::count_if(ids, [this](int64_t id) { return _selected.contains(id); });
    // On a page of 10, none selected shows the check button, 10 the uncheck button, and 4 changes
    // nothing. An empty page counts as whole, since 0 equals 0; ShowEmptyState locks both buttons
    // when no rows are shown.
    bool isWhole = selected == std::ssize(ids);
    if (selected > 0 && !isWhole) return;
    _allCheckButton->GetNode().SetActive(!isWhole);
    _allCheckOffButton->GetNode().SetActive(isWhole);
}

}  // namespace rosarium::presents
