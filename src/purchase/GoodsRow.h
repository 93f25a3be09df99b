#pragma once

#include <any>
#include <functional>
#include <string>

#include "engine/input/Button.h"
#include "purchase/PriceTag.h"
#include "rewards/Thumbnail.h"
#include "ui/views/Rows.h"

namespace rosarium {

// Something in a list that can be bought, used or exchanged.
struct Goods {
    Reward reward;  // for its picture
    std::string name;
    std::string remark;  // above the name, such as a card's rarity
    std::string description;
    Option<Price> price;
    std::string priceText;   // where a shop has words of its own for the price
    std::string amount;      // in place of a price: how many she has, or what else it costs
    std::string button;      // a key; without one it says "buy" with a price, and "use" without
    std::string attention;   // of one line or more
    bool isTooDear = false;  // she has less than `amount`
    bool isDisabled = false;
    bool isNew = false;
    std::function<void()> onButton;
    std::any subject;  // what the list's filters and orders look at

    template <class T>
    const T& Subject() const {
        return std::any_cast<const T&>(subject);
    }
};

//     List { id: _list  row: GoodsRow  spacing: 0 }
class GoodsRow : public ListViewCell<Goods> {
  public:
    static void Describe(Description& d);

    void UpdateContent(const Goods& goods) override;
    float WantedHeight(const Goods& goods) override;

  private:
    void OnButton();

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
