#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "purchase/Price.h"
#include "rewards/CommonBonusGetModal.h"

// All that costs gems or gold is bought here:
//
//     Purchase purchase = co_await Buy({.shop_item_cd = code, .price = price, .count = 3}, _status);
//     if (!purchase) co_return co_await TellFailure(purchase);
//     _gems->SetText(WithCommas(_status.point));
//
// OfferForSale (Offer.h) puts the dialogs around it.
namespace rosarium {

struct Order {
    std::string shop_item_cd;
    Price price;  // where the player chooses the currency, that one
    int count = 1;
    std::string event_cd;   // the scenario event that it counts for
    std::string scene_key;  // of the appeal that offered it
    // Whoever sells clothes or closets says whether more room in the closet is bought along, for so many
    // gems.
    Option<bool> buy_closet_flg;
    int64_t closetPrice = 0;
    // Refusals besides the shortages that are to bring no notice of their own.
    StatusHandlers onStatus;
};

// The reply, but for the balances: those go into the UserStatus.
struct ShopBuyItem {
    // Given in place of something that the player had already.
    struct Substitute {
        std::string get_present_cd;
        std::string give_present_cd;

        void Read(Fields& fields) { fields.Optional(NAMED(get_present_cd, give_present_cd)); }
    };

    std::string item_cd;
    int64_t item_count = 0;
    int64_t user_avatar_id = 0;
    std::vector<Substitute> substitute_list;
    std::vector<CommonBonusInfo> complete_bonus_list;

    void Read(Fields& fields) {
        fields.Optional(NAMED(item_cd, item_count, user_avatar_id, substitute_list, complete_bonus_list));
    }
};

struct Purchase {
    enum class End { Bought, ShortOfGems, ShortOfPaidGems, ShortOfGold, Refused, Abandoned };

    End end = End::Abandoned;
    ShopBuyItem reply;
    // Of a shortage: what one unit costs of the currency that lacks, and what the player has of it.
    int64_t price = 0;
    int64_t balance = 0;
    // Of a refusal: its status, if the order has a handler for it. Otherwise a notice leads on.
    std::string expectedStatus;

    explicit operator bool() const { return end == End::Bought; }
    bool IsShort() const {
        return end == End::ShortOfGems || end == End::ShortOfPaidGems || end == End::ShortOfGold;
    }
};

// Sends nothing when the balance is too low; input is off meanwhile. `status` gets the new totals, and has to
// last as long as the routine that waits.
Routine<Purchase> Buy(Order order, UserStatus& status);

// The scenes that the notice of a shortage offers; without one it only closes.
struct ShortageWays {
    std::string gems;
    std::string gold = "MinigameTopScene";
    // Other words for too few gems, with places for the price and the balance.
    std::string gemsTitle;
    std::string gemsMessage;
};
// Tells the player why nothing was bought.
Routine<> TellFailure(Purchase purchase, ShortageWays ways = {});

}  // namespace rosarium
