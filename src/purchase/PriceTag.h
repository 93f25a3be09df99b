#pragma once

#include <string>

#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "purchase/Price.h"

namespace rosarium {

// A text behind the icon of its currency.
//
//     PriceTag { id: _price  label.color: deep }
class PriceTag : public Component {
  public:
    static void Describe(Description& d);

    void Show(const Price& price) { Show(price.currency, price.Text()); }
    void Show(Currency currency, const std::string& text);

  private:
    Ref<Node> _gem;
    Ref<Node> _gold;
    Ref<Label> _label;
};

}  // namespace rosarium
