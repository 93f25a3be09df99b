#pragma once

#include "economy/items/exchange/BarterstampModel.h"
#include "ui/views/CharaFilter.h"
#include "ui/views/PagedCollection.h"

namespace rosarium::exchange {

// One tab of an exchange. It keeps the player's filters when it is shown anew.
class BarterstampListViewController : public Component {
  public:
    static void Describe(Description& d);

    void Show(const std::vector<BarterstampModel>& models, const std::string& currencyName, int64_t owned);
    // Of these categories, and of the characters, the tab offers those that its entries have. Only the stamps
    // have filters.
    void OfferFilters(const std::vector<BarterstampModel>& models,
                      std::vector<BarterstampMst::Filter> categories);

    Signal<const BarterstampModel&> onDetail;

  private:
    void SelectPicker(int index);
    void Filter();
    void ShowSampleWithRows();

    std::vector<std::string> _filterCds;  // in the order of the picker
    std::string _filterCd;                // empty: all
    Ref<Label> _currencyName;
    Ref<Label> _owned;
    Ref<ChoiceButton> _category;
    Ref<CharaFilter> _chara;
    Ref<Node> _sample;
    Ref<PagedCollection> _pages;
};

}  // namespace rosarium::exchange
