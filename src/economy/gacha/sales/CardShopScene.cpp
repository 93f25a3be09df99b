/*
 * Runs the shop where cards are bought one by one. Build turns the replies into the cards on sale
 * and the set of codes still marked as new, and ShowCards makes a row of goods from each card, so
 * both must be filled before it runs. Pressing a row starts OpenPurchaseDialog, which clears the
 * new mark, shows the rows again and then makes the offer. A purchase ends in a reload, since a
 * card that is owned has to leave the list.
 */
#include <algorithm>
#include <set>

#include "assets/packages/Packages.h"
#include "core/CoreManager.h"
#include "core/net/Statuses.h"
#include "core/services/UserBadge.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "purchase/GoodsRow.h"
#include "purchase/Offer.h"
#include "records/CardMst.h"
#include "ui/Screen.h"
#include "ui/views/CharaFilter.h"
#include "ui/views/PagedCollection.h"

namespace rosarium {
namespace {

// Serves the owned cards and the notices alike, as both kinds of row carry a "card_cd"; duplicates
// fall together.
std::set<std::string> CardCodesOf(const Json& rows) {
    std::set<std::string> codes;
    for (const Json& row : rows.Elements()) codes.insert(row.GetAsString("card_cd"));
    return codes;
}

// Whoever has seen a still may buy its card, once.
std::vector<CardMst> CardsOnSale(const Replies& replies) {
    const auto owned = CardCodesOf(replies["card/list"]["cards"]);
    std::vector<CardMst> cards;
    for (const Json& still : replies["still/list"]["still_list"].Elements()) {
        auto card = Masters::FindBy<&CardMst::still_cd>(still.GetAsString("still_cd"));
        if (!card || card->shopinfo.visible != 1 || owned.contains(card->card_cd)) continue;
        const CardMst::ShopInfo& shop = card->shopinfo;
        // Judged by the time of the replies, not by a clock read here.
        if (InPeriod(replies.Timestamp(), shop.start, shop.end, PeriodEnd::OutsideOrNone))
            cards.push_back(*card);
    }
    // Stable, so cards with the same order number keep the order of their stills.
    std::ranges::stable_sort(cards, {}, [](const CardMst& card) { return card.shopinfo.order_no; });
    return cards;
}

// Used for the row in the list and again for the offer, so that both show the same name, remark
// and price.
Goods GoodsOfCard(const CardMst& card) {
    return {.reward = {RewardKind::Card, card.card_cd},
            .name = card.shopinfo.item_name,
            .remark = fmt::format("{}{}　{}{}", Localize("RARITY_MARK"), card.rarity,
                                  Localize("LABEL_PARAMETER"), card.parameter),
            .description = card.shopinfo.description,
            .price = Price::Of(card.shopinfo.point_price, card.shopinfo.gold_price)};
}

Offer OfferOfCard(const CardMst& card) {
    Goods goods = GoodsOfCard(card);
    // The word for the currency goes into the question that confirms the purchase.
    std::string currency = Localize(goods.price->IsGold() ? "GOLD" : "GEM");
    return {.order = {.shop_item_cd = card.shopinfo.shop_item_cd,
                      .price = *goods.price,
                      // It may wait among her presents.
                      .onStatus = Expect(Statuses::NotSaleShopItemError).handlers},
            .goods = {.reward = goods.reward,
                      .name = goods.name,
                      .remark = goods.remark,
                      .description = goods.description,
                      .question = Localize("MODAL_TEXT_CARD_PURCHASE_CONFIRM", currency)},
            .finish = {.message = "MODAL_TEXT_CARD_PURCHASE_FINISH"}};
}

class CardShopController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CardShopController, _shelf, _pages, _filter, _attention, Filtering));
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureCard)
            .Masters<CardMst>()
            .User("user/statusmin")
            .User("card/list")
            .User("still/list")
            .User("cardshop/get")
            .Header("CARD_SHOP_TITLE")
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = UserStatus(replies);
        _cards = CardsOnSale(replies);
        _newCards = CardCodesOf(replies["cardshop/get"]["cardshop_notice_list"]);
        // Either the shelf or the notice shows, depending on whether a card is on sale.
        _shelf->SetActive(!_cards.empty());
        _attention->SetActive(_cards.empty());

        // The choices come from the cards on sale, so no character is offered who has none here.
        _filter->Offer(CharaFilter::CodesOf(_cards, &CardMst::chara_cd));
        ShowCards();
        // Called by hand once, so that the pages have their condition before the player touches
        // the filter.
        Filtering();
    }

    void ShowCards() {
        std::vector<Goods> rows;
        for (const CardMst& card : _cards) {
            // This reference holds only until the next emplace_back, which may move the rows.
            Goods& row = rows.emplace_back(GoodsOfCard(card));
            row.isNew = _newCards.contains(card.card_cd);
            // The card is copied into the button, because `_cards` is replaced when the screen is
            // built again.
            row.onButton = [this, card] { StartRoutine(OpenPurchaseDialog(card)); };
        }
        _pages->Show(std::move(rows));
    }

    void Filtering() {
        _pages->Filter<Goods>("chara", [this](const Goods& row) {
            // A row knows its card by code alone, so the character is looked up in the master.
            return _filter->Keeps(Masters::Row<CardMst>(row.reward.code).chara_cd);
        });
    }

    // Takes the card by value: ShowCards replaces the rows while this routine is under way, and
    // with them the button whose copy started it.
    Routine<> OpenPurchaseDialog(CardMst card) {
        // Opening the dialog is enough to lose the new mark, whether or not she buys. The server
        // is told first, then the badge is refreshed, and last the local set and the rows follow.
        // A card that isn't new skips the request.
        if (_newCards.contains(card.card_cd)) {
            co_await Send(User("cardshop/read", {{"card_cd", card.card_cd}}));
            CoreManager::Instance().UserBadge().RefreshRequest();
            _newCards.erase(card.card_cd);
            ShowCards();
        }
        // Any other end leaves the list as it stands.
        if (co_await OfferForSale(OfferOfCard(card), _status) == OfferEnd::Bought) Reload();
    }

    UserStatus _status;
    std::vector<CardMst> _cards;
    std::set<std::string> _newCards;
    Ref<Node> _shelf;
    Ref<PagedCollection> _pages;
    Ref<CharaFilter> _filter;
    Ref<Node> _attention;
};
REGISTER_COMPONENT(CardShopController);

}  // namespace
}  // namespace rosarium
