#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "records/ShopItemMst.h"
#include "ui/views/List.h"

// A list of what the shop sells to raise lesson points, for a mission that wants to sell it on the spot. The
// lesson mission opens the shop instead.
namespace rosarium::missions {

struct ParamUpItem {
    std::string Name;
    std::string Description;
    std::string ItemCode;
    int32_t NumItemsInSet = 0;
    int64_t PricePoint = 0;
    int64_t PriceGold = 0;
    int64_t OwnQt = 0;

    static ParamUpItem Create(const ShopItemMst& master, int64_t qt);
};

namespace UserItems {

// In the shop's order. None when they could not be had.
Routine<Option<std::vector<ParamUpItem>>> Request();

}  // namespace UserItems

// Its pictures are in PackageTextureItem.
class ItemCell : public ListViewCell<ParamUpItem> {
  public:
    static void Describe(Description& d);
    void UpdateContent(const ParamUpItem& item) override;

  private:
    Ref<Picture> _thumbnail;
    Ref<Label> _title;
    Ref<Label> _description;
    Ref<Node> _price;
    Ref<Label> _priceName;
    Ref<Label> _priceValue;
};

}  // namespace rosarium::missions
