#pragma once

#include <cstdint>
#include <string>

#include "records/UserStatus.h"

namespace rosarium {

enum class Currency { Gems, PaidGems, Gold };

// What one unit of something costs.
struct Price {
    Currency currency = Currency::Gold;
    int64_t amount = 0;

    // The rule of all shops: whatever has a price in gems is paid with gems, the rest with gold.
    static Price Of(int64_t pointPrice, int64_t goldPrice, bool purchasedOnly = false);

    bool IsGold() const { return currency == Currency::Gold; }
    // Never more than can be counted.
    int64_t Total(int64_t count) const;
    // What the player has of this currency.
    int64_t Balance(const UserStatus& status) const;
    // How many units that pays for. Of what is free there is no such number: 0.
    int64_t Affordable(const UserStatus& status) const { return amount > 0 ? Balance(status) / amount : 0; }

    std::string AmountText(int64_t count = 1) const;  // 360個
    std::string Text(int64_t count = 1) const;        // ジェム 360個
    std::string BalanceText(int64_t balance) const;   // 所持ジェム 1,250個
};

// Sums and products of numbers that the server has sent: they stop at the ends of the range.
int64_t SafeSum(int64_t a, int64_t b);
int64_t SafeProduct(int64_t a, int64_t b);

}  // namespace rosarium
