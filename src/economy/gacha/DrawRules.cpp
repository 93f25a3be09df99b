/*
 * Works out from a gacha and the balances whether a draw can be paid, and under which play type it
 * is sent. Nothing is changed here. Medals are judged kind by kind, and the kinds are never added
 * up to reach the cost.
 */
#include "economy/gacha/DrawRules.h"

namespace rosarium::gacha {

int64_t GemPriceOf(const Gacha& gacha, PlayCount type) {
    if (type == PlayCount::Discount) return gacha.Price.Discount;
    return type == PlayCount::Ten ? gacha.Price.Ten : gacha.Price.One;
}

bool TakesOnlyPurchasedGems(const Gacha& gacha, PlayCount type) {
    return type == PlayCount::Discount || (type == PlayCount::Ten && gacha.PurchasedTenFlg);
}

bool MedalsPay(const Gacha& gacha, const UserStatus& status, PlayCount type, MedalKind kind) {
    // An event gacha takes normal medals alone.
    if (TakesOnlyPurchasedGems(gacha, type) || (gacha.EventFlg && kind != MedalKind::Normal)) return false;
    // One medal per hit, limited and common together: 6 + 4 pay for a ten, 6 + 3 don't.
    return status.MedalsFor(gacha, kind).Total() >= HitsOf(type);
}

bool CanPlayGacha(const Gacha& gacha, const UserStatus& status, PlayCount type) {
    // The discount button doubles as the free one, so no balance matters.
    if (type == PlayCount::Discount && gacha.FreeFlg) return true;
    for (MedalKind kind : medalKinds)
        if (MedalsPay(gacha, status, type, kind)) return true;
    // Zero or less means enough: a price of 300 with 320 gems gives -20.
    return ShortPlayGemCount(gacha, status, type) <= 0;
}

int64_t ShortPlayGemCount(const Gacha& gacha, const UserStatus& status, PlayCount type) {
    return GemPriceOf(gacha, type) -
           (TakesOnlyPurchasedGems(gacha, type) ? status.PointPurchased : status.Gems());
}

bool IsOpenSelectOver4Modal(const Gacha& gacha, const UserStatus& status, PlayCount type) {
    if (gacha.PurchasedTenFlg) return false;
    return MedalsPay(gacha, status, type, MedalKind::Over4) ||
           MedalsPay(gacha, status, type, MedalKind::Over5);
}

std::string PlayCountFormat(const Gacha& gacha, PlayCount type, MedalKind kind) {
    // Comes first, so the kind has no effect on a discount or free draw.
    if (type == PlayCount::Discount) return gacha.FreeFlg ? "free" : "discount";
    bool isTen = type == PlayCount::Ten;
    if (kind == MedalKind::Over4) return isTen ? "over4_ten" : "over4";
    if (kind == MedalKind::Over5) return isTen ? "over5_ten" : "over5";
    if (!isTen) return "one";
    return gacha.PurchasedTenFlg ? "purchased_ten" : "normal_ten";
}

}  // namespace rosarium::gacha
