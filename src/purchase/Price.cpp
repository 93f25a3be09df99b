/*
 * Holds the arithmetic and texts of prices. A table with a row per currency gives the balance
 * field and the text keys, and totals are clamped instead of overflowing.
 */
#include "purchase/Price.h"

#include <algorithm>
#include <limits>

#include "foundations/LanguageManager.h"

namespace rosarium {
namespace {

constexpr int64_t largestSum = std::numeric_limits<int64_t>::max();

struct CurrencyRow {
    int64_t UserStatus::* balance;
    const char* label;
    const char* amount;
    const char* held;
};

const CurrencyRow& RowOf(Currency currency) {
    // The enumerator's number is the index, so the rows have to stand in the order of Currency.
    static const CurrencyRow rows[] = {
        {&UserStatus::point, "POINT_LABEL", "NUM_MAGICKSTONE_WITH_UNIT", "TAKE_MAGICSTONE_LABEL"},
        {&UserStatus::point_purchased, "PURCHASED_POINT_LABEL", "NUM_MAGICKSTONE_WITH_UNIT",
         "TAKE_PURCHASED_MAGICSTONE_LABEL"},
        {&UserStatus::gold, "GOLD_LABEL", "NUM_GOLD_WITH_UNIT", "TAKE_GOLD_LABEL"}};
    return rows[int(currency)];
}

}  // namespace

int64_t SafeSum(int64_t a, int64_t b) {
    int64_t sum;
    // A sum can overflow only when both numbers have the same sign, so the sign of the first tells
    // at which end to stop.
    if (__builtin_add_overflow(a, b, &sum)) return a < 0 ? -largestSum : largestSum;
    // The lowest int64_t is one below -largestSum and is no overflow; it is raised by one so that
    // the result can always be negated.
    return std::max(sum, -largestSum);
}

int64_t SafeProduct(int64_t a, int64_t b) {
    int64_t product;
    if (__builtin_mul_overflow(a, b, &product)) return (a < 0) != (b < 0) ? -largestSum : largestSum;
    return std::max(product, -largestSum);
}

Price Price::Of(int64_t pointPrice, int64_t goldPrice, bool purchasedOnly) {
    // A point price of 0 means gold: Of(0, 500) costs 500 gold, while Of(30, 500) costs 30 gems
    // and ignores the gold price. Negative prices become 0.
    if (pointPrice == 0) return {Currency::Gold, std::max<int64_t>(goldPrice, 0)};
    return {purchasedOnly ? Currency::PaidGems : Currency::Gems, std::max<int64_t>(pointPrice, 0)};
}

int64_t Price::Total(int64_t count) const { return SafeProduct(amount, count); }

int64_t Price::Balance(const UserStatus& status) const { return status.*RowOf(currency).balance; }

std::string Price::AmountText(int64_t count) const { return Localize(RowOf(currency).amount, Total(count)); }

std::string Price::Text(int64_t count) const { return Localize(RowOf(currency).label) + AmountText(count); }

std::string Price::BalanceText(int64_t balance) const { return Localize(RowOf(currency).held, balance); }

}  // namespace rosarium
