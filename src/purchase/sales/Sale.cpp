/*
 * Turns the server's list of combined sales into the sales a shop can show. Running joins each
 * listed sale with its master, drops those without a master or outside their period, and lets
 * OfferedItems do the same for the items. One time, that of the reply, decides for sales and items
 * alike, so the device's clock has no say.
 */
#include "purchase/sales/Sale.h"

#include <algorithm>

#include "assets/packages/Packages.h"
#include "foundations/Period.h"

namespace rosarium {
namespace {

struct ListedSale {
    std::string combinedsale_cd;
    int64_t start = 0;
    int64_t end = 0;
    std::vector<SaleItem::Terms> combinedsale_item_list;

    void Read(Fields& fields) { fields.Optional(NAMED(combinedsale_cd, start, end, combinedsale_item_list)); }
};

// Items that the master lacks or that are not offered now are left out, so the result may be
// empty; Running still lists such a sale.
std::vector<SaleItem> OfferedItems(SaleKind kind, const ListedSale& listed, const CombinedsaleMst& master,
                                   int64_t now) {
    std::vector<SaleItem> items;
    for (const SaleItem::Terms& terms : listed.combinedsale_item_list) {
        if (auto item = SaleItem::Of(kind, master, terms); item && item->IsOfferedAt(now))
            items.push_back(*item);
    }
    // Stable, so items with the same order_no keep the server's order.
    std::ranges::stable_sort(items, {}, [](const SaleItem& item) { return item.master.order_no; });
    return items;
}

}  // namespace

void SaleItem::Terms::Read(Fields& fields) {
    fields.Optional(NAMED(combinedsale_item_cd, start, end));
    // The range lets -1 through, since a buy_limit below 0 means that there is none.
    fields.Within(-1, 999'999'999).Optional(NAMED(buy_count, buy_limit));
}

Option<SaleItem> SaleItem::Of(SaleKind kind, const CombinedsaleMst& sale, const Terms& terms) {
    auto master = FirstOption(sale.combinedsale_item_list, [&](auto& item) {
        return item.combinedsale_item_cd == terms.combinedsale_item_cd;
    });
    if (!master) return {};
    return SaleItem{kind, sale.combinedsale_cd, terms, *master};
}

// A story may run out before its end: with start 1000 and limit_time 600 it is offered up to 1599,
// even if its end is 5000.
bool SaleItem::IsOfferedAt(int64_t now) const {
    if (kind == SaleKind::Set) return InPeriod(now, terms.start, terms.end, PeriodEnd::OutsideOrNone);
    // A story always has an end.
    return InPeriod(now, terms.start, terms.end, PeriodEnd::Outside) &&
           (master.limit_time == 0 || now < SafeSum(terms.start, master.limit_time));
}

// Sets and stories lie in different packages, and their folders differ by one letter: "thumbnail"
// and "thumbnails".
PictureFile SaleItem::ThumbnailFile() const {
    std::string file = terms.combinedsale_item_cd + ".png";
    if (kind == SaleKind::Set) return {PackageTextureShopCombinedsale, saleCd + "/thumbnail/" + file};
    return {NotPackageTextureShopScenariosale, saleCd + "/thumbnails/" + file};
}

std::vector<Sale> Sale::Running(SaleKind kind, const Replies& replies) {
    const int64_t now = replies.Timestamp();
    std::vector<Sale> sales;
    for (const ListedSale& listed : replies.List<ListedSale>("shop/listcombinedsale", "combinedsale_list")) {
        auto master = Masters::Find<CombinedsaleMst>(listed.combinedsale_cd);
        if (!master || !InPeriod(now, listed.start, listed.end, PeriodEnd::OutsideOrNone)) continue;
        sales.push_back({*master, OfferedItems(kind, listed, *master, now)});
    }
    return sales;
}

PictureFile HeadlineOf(const std::string& saleCd) {
    return {PackageTextureShopCombinedsale, saleCd + "/banner/headline.png"};
}

}  // namespace rosarium
