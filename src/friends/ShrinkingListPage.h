#pragma once

#include <vector>

#include "friends/FriendListCell.h"
#include "friends/FriendPage.h"
#include "ui/views/List.h"

namespace rosarium::friends {

// A page whose list is filled once, and loses each row that she has dealt with.
class ShrinkingListPage : public FriendPage {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(ShrinkingListPage, _list)); }

  protected:
    const std::vector<Friend>& Players() const { return _players; }
    void LoadData(std::vector<Friend> players);
    void RemoveAndUpdate(const std::vector<Friend>& gone);
    void UpdateContents();

    virtual FriendRow RowOf(const Friend& player) = 0;
    // For what stands around the list.
    virtual void ListChanged() {}

  private:
    std::vector<Friend> _players;
    Ref<List> _list;
};

}  // namespace rosarium::friends
