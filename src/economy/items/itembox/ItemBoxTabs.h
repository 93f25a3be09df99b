#pragma once

#include "cards/UserMyPageFrame.h"
#include "economy/items/status/UserItem.h"
#include "purchase/GoodsRow.h"
#include "records/CardMst.h"
#include "ui/views/CharaFilter.h"
#include "ui/views/PagedCollection.h"

// The three tabs of the item box. Each keeps the player's filter and order when it is shown anew.
namespace rosarium::items {

class ItemPagingListViewController : public Component {
  public:
    static void Describe(Description& d);

    // With "user/status", "user/eventstatus" and "item/list".
    void Show(const Replies& replies);

  private:
    void Created() override;
    Routine<> OnButton(UserItem item);

    UserStatus _status;
    Ref<PagedCollection> _pages;
    Ref<ChoiceButton> _filter;
};

// Things of the characters, which she narrows to one of them and puts in order. The subject of each row is
// a Possession.
class SortedTab : public Component {
  public:
    static void Describe(Description& d);

    struct Possession {
        std::string CharaCd;
        int64_t OpenedAt = 0;
        int64_t Rarity = 0;
        int64_t Parameter = 0;
    };

  protected:
    // These follow the two by time, which every tab has.
    virtual std::vector<SortChoice<Goods>> FurtherOrders() const { return {}; }
    void ShowRows(std::vector<Goods> rows);

  private:
    void Created() override;
    void Filter();

    Ref<PagedCollection> _pages;
    Ref<CharaFilter> _chara;
    Ref<ChoiceButton> _sort;
};

class CardPagingListViewController : public SortedTab {
  public:
    // With "user/status" and "card/list".
    void Show(const Replies& replies);

  private:
    std::vector<SortChoice<Goods>> FurtherOrders() const override;
    Routine<> OnDetailButton(CardMst card);

    std::array<std::string, 3> _homeCards;
};

class MyPageFramePagingListViewController : public SortedTab {
  public:
    void Show(std::vector<UserMyPageFrame> frames);

  private:
    Routine<> OnConsumeButton(UserMyPageFrame frame);

    std::vector<UserMyPageFrame> _frames;
};

}  // namespace rosarium::items
