/*
 * Turns a sale item and the player's balances into the Offer that the purchase dialogs work from:
 * what to order, what to tell of the goods and how to finish. Sets and stories share the frame; a
 * story adds a choice of amount, handlers for a refused purchase and a note on substitutes.
 */
#include "purchase/sales/SaleOffer.h"

#include <algorithm>

#include "core/net/Statuses.h"
#include "foundations/LanguageManager.h"
#include "records/CardMst.h"
#include "records/PresentMst.h"

namespace rosarium {
namespace {

constexpr int64_t NON_LIMIT_PURCHASE_MAX = 30;

using SaleContents = std::vector<CombinedsaleMst::Content>;

void SortByOrderNo(SaleContents& contents) {
    std::ranges::stable_sort(contents, {}, &CombinedsaleMst::Content::order_no);
}

// A set lists kind after kind; a story's contents are ordered as one list.
SaleContents ContentsOf(const SaleItem& item) {
    // The braces below copy the lists into a vector, so sorting them leaves the item's master as
    // it was.
    const auto& has = item.master;
    bool isSet = item.kind == SaleKind::Set;
    auto kinds = isSet ? std::vector{has.present_list, has.letter_list, has.special_story_list,
                                     has.still_list, has.special_voice_list}
                       : std::vector{has.special_story_list, has.still_list, has.letter_list,
                                     has.present_list, has.special_voice_list};
    SaleContents all;
    for (SaleContents& kind : kinds) {
        SortByOrderNo(kind);
        all.insert(all.end(), kind.begin(), kind.end());
    }
    // Since the sort is stable, equal numbers keep the order of kinds above: a story of 2, a
    // letter of 1 and a present of 2 come out as letter, story, present.
    if (!isSet) SortByOrderNo(all);
    return all;
}

std::string ContentsText(const SaleItem& item) {
    std::string text = item.kind == SaleKind::Story ? Localize("COMBINED_SALE_CONTENTS") : "";
    for (const auto& content : ContentsOf(item))
        text += Localize("COMBINED_SALE_CONTENTS_LIST", content.description);
    // A line break at the very end would leave an empty line under the list.
    if (text.ends_with('\n')) text.pop_back();
    return text;
}

std::string LimitText(const SaleItem& item) {
    if (!item.HasLimit()) return "";
    int64_t limit = item.terms.buy_limit;
    if (item.IsSoldOut())
        return Localize("SALE_LIMIT_COUNT3", limit) + Localize("ATTENTION_LIMIT_REACHED_CANT_PURCHASE");
    return Localize("SALE_LIMIT_COUNT2", limit) + Localize("REMAINING_PURCHASE_COUNT", item.Remaining());
}

// What came in place of cards that the player had already.
void TellSubstitutes(FinishDialog::Content& finish, int, const ShopBuyItem& reply) {
    for (const auto& substitute : reply.substitute_list) {
        const std::string& cardItem = Masters::Row<PresentMst>(substitute.get_present_cd).item_cd;
        auto card = Masters::FindBy<&CardMst::item_cd>(cardItem);
        // Puts a break between notes, and none before the first.
        if (!finish.note.empty()) finish.note += '\n';
        // A card missing from the masters leaves its name empty, and the note is still written.
        finish.note += Localize("MESSAGE_BARTERSTAMP_PURCHASE_COMBINED_SALE", card ? card->name : "",
                                Masters::Row<PresentMst>(substitute.give_present_cd).item_count);
    }
}

}  // namespace

Offer OfferOf(const SaleItem& item, const UserStatus& status) {
    const Price price = item.GetPrice();
    // The amount is bounded by money and by the remaining count, or by 30 without a limit, and
    // then by one_time_limit_count. If 50 are affordable, there is no limit and 10 go at a time,
    // possible is 30 and most is 10.
    int64_t possible =
        std::min(price.Affordable(status), item.HasLimit() ? item.Remaining() : NON_LIMIT_PURCHASE_MAX);
    Offer offer{.order = {.shop_item_cd = item.master.shop_item_cd, .price = price},
                .goods = {.picture = item.ThumbnailFile(),
                          .isRevival = item.IsRevival(),
                          .name = item.master.item_name,
                          .contents = ContentsText(item),
                          .most = std::min(possible, item.master.one_time_limit_count),
                          .attention = LimitText(item),
                          .question = "SALE_PURCHASE_CONFIRM",
                          .isSoldOut = item.IsSoldOut()},
                .finish = {.message = "SALE_PURCHASE_FINISH", .goOn = "SALE_GO_TO_PRESENT_BOX"}};
    if (item.kind == SaleKind::Story) {
        // Goes by possible, not by most, so the limit for one purchase has no influence here.
        offer.goods.picksOne = possible >= 2;
        offer.order.onStatus = Expect(Statuses::NotCanBuyShopItemError).handlers;
        offer.finish.message = "SALE_PURCHASE_FINISH_STORY";
        offer.tellOutcome = TellSubstitutes;
    }
    return offer;
}

}  // namespace rosarium
