/*
 * Turns the shop's master rows of one item type into offers, and fills a list cell from one such
 * offer. Request loads the shop items and the player's own item list together and joins them by
 * item code. UpdateContent then needs nothing but the finished offer.
 */
#include "missions/story/ParamUpItem.h"

#include "foundations/LanguageManager.h"
#include "records/PictureOf.h"

namespace rosarium::missions {
namespace {

constexpr auto TargetItemType = "minigame_p";

// The first entry with the code decides; a code that the player's list lacks counts as 0 owned.
int64_t OwnedCount(const Json& owned, const std::string& itemCode) {
    for (const Json& item : owned.Elements())
        if (item.GetAsString("item_cd") == itemCode) return item.GetAsLong("item_count", 0);
    return 0;
}

}  // namespace

REGISTER_COMPONENT(ItemCell);

ParamUpItem ParamUpItem::Create(const ShopItemMst& master, int64_t qt) {
    return {.Name = master.shop_item_name,
            .Description = master.shop_item_description,
            .ItemCode = master.item_cd,
            .NumItemsInSet = master.item_count,
            .PricePoint = master.point_price,
            .PriceGold = master.point_gold,
            .OwnQt = qt};
}

Routine<Option<std::vector<ParamUpItem>>> UserItems::Request() {
    Replies replies = co_await Masters::LoadBeside(MasterSet::Of<ShopItemMst>(), User("item/list"));
    // An empty list would say that nothing of this type is for sale, so a failed load answers none
    // instead.
    if (!replies) co_return std::nullopt;
    std::vector<ParamUpItem> items;
    for (const ShopItemMst& row : Masters::All<ShopItemMst>()) {
        if (row.item_target != TargetItemType) continue;
        items.push_back(ParamUpItem::Create(row, OwnedCount(replies["item/list"]["item_list"], row.item_cd)));
    }
    co_return items;
}

void ItemCell::Describe(Description& d) {
    d.Has(MEMBERS(ItemCell, _thumbnail, _title, _description, _price, _priceName, _priceValue));
}

void ItemCell::UpdateContent(const ParamUpItem& item) {
    _thumbnail->Show(PictureOf::Item(item.ItemCode));
    _title->SetText(item.Name);
    _description->SetText(item.Description);
    // Points win over gold: 30 points and 500 gold show as GEM and 30, while 0 points and 500 gold
    // show as GOLD and 500. A negative point price switches _price off.
    bool costsGems = item.PricePoint > 0;
    _price->SetActive(item.PricePoint >= 0);
    _priceName->SetText(Localize(costsGems ? "GEM" : "GOLD"));
    _priceValue->SetText(std::to_string(costsGems ? item.PricePoint : item.PriceGold));
}

}  // namespace rosarium::missions
