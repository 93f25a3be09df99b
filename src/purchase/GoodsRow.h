#pragma once

#include <functional>
#include <string>

#include "engine/input/Button.h"
#include "purchase/PriceTag.h"
#include "rewards/Thumbnail.h"
#include "ui/views/Rows.h"

namespace rosarium {

// Something in a list that can be bought or used.
struct Goods {
    Reward reward;  // for its picture
    std::string name;
    std::string remark;  // above the name, such as a card's rarity
    std::string description;
    Option<Price> price;    // without one it is the player's own, …
    int64_t owned = 0;      // … so many times
    std::string priceText;  // where a shop has words of its own for the price
    std::string attention;
    bool isDisabled = false;
    bool isNew = false;
    std::function<void()> onButton;
};

//     List { id: _list  row: GoodsRow  spacing: 0 }
class GoodsRow : public ListViewCell<Goods> {
  public:
    static void Describe(Description& d);

    void UpdateContent(const Goods& goods) override;
    float WantedHeight(const Goods& goods) override;

  private:
    void OnButton();

    Ref<Node> _main;
    Ref<Thumbnail> _thumbnail;
    Ref<Node> _newMark;
    Ref<Label> _remark;
    Ref<Label> _title;
    Ref<Label> _description;
    Ref<PriceTag> _price;
    Ref<Label> _count;
    Ref<Button> _button;
    Ref<Label> _buttonText;
    Ref<Node> _notice;
    Ref<Label> _attention;
};

}  // namespace rosarium
