/*
 * Rebuilds every row from the kept players after a load or a removal; ListChanged runs once the
 * new rows are in, before a removal scrolls to the top.
 */
#include "friends/ShrinkingListPage.h"

namespace rosarium::friends {

void ShrinkingListPage::LoadData(std::vector<Friend> players) {
    _players = std::move(players);
    UpdateContents();
}

void ShrinkingListPage::RemoveAndUpdate(const std::vector<Friend>& gone) {
    RemoveFrom(_players, gone);
    UpdateContents();
    _list->GoToTop();
}

void ShrinkingListPage::UpdateContents() {
    std::vector<FriendRow> rows;
    for (const Friend& player : _players) rows.push_back(RowOf(player));
    _list->Show(std::move(rows));
    ListChanged();
}

}  // namespace rosarium::friends
