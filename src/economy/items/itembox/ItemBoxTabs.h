#pragma once

#include "cards/UserMyPageFrame.h"
#include "economy/items/status/UserItem.h"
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

class CardPagingListViewController : public Component {
  public:
    static void Describe(Description& d);

    // With "user/status" and "card/list".
    void Show(const Replies& replies);

  private:
    void Created() override;
    void Filter();
    Routine<> OnDetailButton(CardMst card);

    std::array<std::string, 3> _homeCards;
    Ref<PagedCollection> _pages;
    Ref<CharaFilter> _chara;
    Ref<ChoiceButton> _sort;
};

class MyPageFramePagingListViewController : public Component {
  public:
    static void Describe(Description& d);

    void Show(std::vector<UserMyPageFrame> frames);

  private:
    void Created() override;
    void Filter();
    Routine<> OnConsumeButton(UserMyPageFrame frame);

    std::vector<UserMyPageFrame> _frames;
    Ref<PagedCollection> _pages;
    Ref<CharaFilter> _chara;
    Ref<ChoiceButton> _sort;
};

}  // namespace rosarium::items
