#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "purchase/Price.h"
#include "purchase/sales/CombinedsaleMst.h"

namespace rosarium {

// The numbers are the server's "sale_mst_type".
enum class SaleKind { Set = 0, Story = 1 };

// An item of a sale as this player is offered it.
struct SaleItem {
    struct Terms {
        std::string combinedsale_item_cd;
        int64_t start = 0;
        int64_t end = 0;
        int64_t buy_count = 0;
        int64_t buy_limit = 0;  // below 0: none

        void Read(Fields& fields);
    };

    SaleKind kind = SaleKind::Set;
    std::string saleCd;
    Terms terms;
    CombinedsaleMst::Item master;

    // None when the sale's master lacks the item.
    static Option<SaleItem> Of(SaleKind kind, const CombinedsaleMst& sale, const Terms& terms);

    Price GetPrice() const {
        return Price::Of(master.point_price, master.gold_price, master.purchased_only_flg == 1);
    }
    bool IsRevival() const {
        return kind == SaleKind::Set ? master.revival_flg == 1 : master.revival_flg != 0;
    }
    bool HasLimit() const { return terms.buy_limit >= 0; }
    int64_t Remaining() const { return terms.buy_limit - terms.buy_count; }
    bool IsSoldOut() const { return HasLimit() && Remaining() <= 0; }
    bool IsOfferedAt(int64_t now) const;
    PictureFile ThumbnailFile() const;
};

// A sale that is running, with the items that it offers now, in their order.
// A ShopListCombinedsale or a ShopScenariosale.
struct Sale {
    CombinedsaleMst master;
    std::vector<SaleItem> items;

    // From "shop/listcombinedsale", by the time of its reply. The master has to be loaded.
    static std::vector<Sale> Running(SaleKind kind, const Replies& replies);
};

// Of a set sale.
PictureFile HeadlineOf(const std::string& saleCd);

}  // namespace rosarium
