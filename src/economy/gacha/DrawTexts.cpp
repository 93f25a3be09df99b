/*
 * Puts into words what draw buttons, counters and confirmation dialogs show. FaceOf starts from a
 * gem price and lets OfferMedals replace it where medals can pay; PaymentOf gives the balance
 * before and after a draw. Both rest on DrawRules, so the texts follow the same conditions as the
 * draw itself. Balances are only calculated for display and never changed.
 */
#include "economy/gacha/DrawTexts.h"

#include <algorithm>

#include "economy/gacha/DrawRules.h"
#include "foundations/Format.h"
#include "foundations/LanguageManager.h"

namespace rosarium::gacha {
namespace {

std::string GemName(const Gacha& gacha, PlayCount type) {
    return Localize(TakesOnlyPurchasedGems(gacha, type) ? "GEM_PURCHASED" : "GEM");
}

std::string MedalName(MedalKind kind) {
    // Indexed by the number of the MedalKind, so the order must match the enum and a new kind
    // needs a key here.
    constexpr const char* keys[] = {"GACHA_MEDAL", "GACHA_MEDAL_OVER4", "GACHA_MEDAL_OVER5"};
    return Localize(keys[int(kind)]);
}

Payment Paid(const std::string& name, int64_t held, int64_t cost, PlayCount type, const char* form = "{0}") {
    // With 12 held and a cost of 1 the two balances read 12 and 11.
    return {name, Format(form, held), Format(form, held - cost),
            Localize("GACHA_CONFIRM", name, cost, HitsOf(type))};
}

Payment PaidInMedals(MedalKind kind, Medals medals, int count) {
    std::string name = MedalName(kind);
    // Decided once from the balance before the draw, so that both texts have the same form even
    // when the draw uses up the last limited medal.
    bool hasLimited = medals.limited > 0;
    // The count is passed twice, as cost and as number of hits, because a hit costs one medal.
    return {name, GetMedalNumText(medals, hasLimited), GetSubMedalNumText(medals, count, hasLimited),
            Localize("GACHA_CONFIRM", name, count, count)};
}

// None when she has no medal for it.
Option<Payment> OneMedal(const Gacha& gacha, const UserStatus& status) {
    // The order decides: the first entry with anything held is taken. With no limited medals over
    // 4 or 5 but 2 limited normal ones, the payment reads 2 before and 1 after, however many
    // common medals there are.
    const std::pair<const char*, int64_t> inTurn[] = {
        {"GACHA_LIMITED_MEDAL_OVER5", status.MedalsFor(gacha, MedalKind::Over5).limited},
        {"GACHA_LIMITED_MEDAL_OVER4", status.MedalsFor(gacha, MedalKind::Over4).limited},
        {"GACHA_LIMITED_MEDAL", status.MedalsFor(gacha, MedalKind::Normal).limited},
        {"GACHA_MEDAL", status.Medal}};
    for (auto [key, held] : inTurn)
        if (held > 0) return Paid(Localize(key), held, 1, PlayCount::One);
    return {};
}

PlayButtonFace DiscountFace(const Gacha& gacha) {
    // A free draw wins over a discount in each text. Without either offer the button can still be
    // shown, but it neither reacts nor shines.
    bool isFree = gacha.FreeFlg, isOffered = isFree || gacha.DiscountFlg;
    return {.action = Localize(isFree ? "GACHA_PLAY_BUTTON_FREE_1" : "GACHA_PLAY_BUTTON_DISCOUNT_1"),
            .cost = Localize(isFree ? "GACHA_PLAY_BUTTON_FREE_2" : "GACHA_PLAY_BUTTON_DISCOUNT_2",
                             gacha.Price.Discount),
            .tag = Localize(isFree ? "GACHA_FREE_0" : "GACHA_DISCOUNT_0"),
            .isShown = !gacha.EventFlg && !gacha.PurchasedTenFlg,
            .isInteractable = isOffered,
            .shines = isOffered};
}

// Medals take the place of the gems. Limited ones are pointed out first, since they run out with the gacha.
void OfferMedals(PlayButtonFace& face, const Gacha& gacha, const UserStatus& status, PlayCount type) {
    using enum MedalKind;
    auto pays = [&](MedalKind kind) { return MedalsPay(gacha, status, type, kind); };
    // True when the kind can pay and at least one of its medals is limited; 9 common and 1 limited
    // are enough for a ten.
    auto paysLimited = [&](MedalKind kind) {
        return pays(kind) && status.MedalsFor(gacha, kind).limited > 0;
    };
    // No kind covers the draw, so the face keeps its gem price.
    if (std::ranges::none_of(medalKinds, pays)) return;

    // Limited medals of a promised rarity come first, then limited normal ones, then common ones
    // of a promised rarity. For a single draw, 1 limited normal medal and 3 common Over4 medals
    // therefore give the normal icon.
    bool isOver4 =
        paysLimited(Over4) || paysLimited(Over5) || (!paysLimited(Normal) && (pays(Over4) || pays(Over5)));
    // The text names the normal medal whichever kind pays; the icon tells them apart.
    face.cost = Localize("GACHA_PLAY_BUTTON_2", MedalName(Normal), HitsOf(type));
    face.icon = isOver4 ? PlayButtonFace::Icon::MedalOver4 : PlayButtonFace::Icon::Medal;
    face.isLimitedMedal = std::ranges::any_of(medalKinds, paysLimited);
}

// The draws until a promised rarity; empty when the gacha promises none.
std::string PromiseText(const Gacha& gacha) {
    auto [count, rarity] = gacha.countRarity;
    // Also keeps the remainder below from dividing by zero.
    if (count < 1) return {};
    // With a count of 10 and 23 draws made, 10 - 3 = 7 are left. Right after 20 draws it says 10,
    // never 0.
    return Localize(rarity < 5 ? "GACHA_COUNT_RARITY4_MESSAGE" : "GACHA_COUNT_RARITY5_MESSAGE", count, rarity,
                    count - gacha.ExecCount % count);
}

}  // namespace

std::string GetMedalNumText(Medals medals, bool forceLimited) {
    if (medals.limited < 1 && !forceLimited) return WithCommas(medals.common);
    return Localize("GACHA_STATUS_NORMAL_AND_LIMITED_POINT_FORMAT", medals.common, medals.limited);
}

std::string GetSubMedalNumText(Medals medals, int64_t spent, bool forceLimited) {
    // Limited medals are spent first and the common ones make up the rest. From 12 common and 3
    // limited, spending 10 gives left = -7, hence 5 common and 0 limited; spending 2 gives 12 and
    // 1.
    int64_t left = medals.limited - spent;
    return GetMedalNumText({medals.common + std::min<int64_t>(left, 0), std::max<int64_t>(left, 0)},
                           forceLimited);
}

std::string CounterText(const Gacha& gacha) {
    if (!gacha.PurchasedTenFlg) return PromiseText(gacha);
    // Both counts are in single draws and are shown in tens: a limit of 30 with 10 made says 2 of
    // 3.
    return Localize("GACHA_COUNT_PURCHASED_TEN_MESSAGE", (gacha.LimitCount - gacha.ExecCount) / 10,
                    gacha.LimitCount / 10);
}

std::string RetryText(const Gacha& gacha) {
    std::string promise = PromiseText(gacha);
    // Without a promise CounterText alone is enough, and for other gachas it is the promise
    // itself, so nothing is said twice.
    return gacha.PurchasedTenFlg && !promise.empty() ? promise + "　" + CounterText(gacha)
                                                     : CounterText(gacha);
}

PlayButtonFace FaceOf(const Gacha& gacha, const UserStatus& status, PlayCount type) {
    if (type == PlayCount::Discount) return DiscountFace(gacha);

    bool isTen = type == PlayCount::Ten;
    PlayButtonFace face{
        .action = Localize("GACHA_PLAY_BUTTON_1", HitsOf(type)),
        .cost = Localize("GACHA_PLAY_BUTTON_2", GemName(gacha, type), GemPriceOf(gacha, type))};
    if (isTen) face.tag = Localize(gacha.PurchasedTenFlg ? "GACHA_KAKUTEI_5" : "GACHA_KAKUTEI_4");
    // Such a gacha has only the ten button, which goes dead and stops shining once its limit is
    // reached. Medals are not offered.
    if (gacha.PurchasedTenFlg) {
        face.isShown = isTen;
        face.isInteractable = face.shines = !gacha.IsLimited();
    } else {
        OfferMedals(face, gacha, status, type);
    }
    return face;
}

Payment PaymentOf(const Gacha& gacha, const UserStatus& status, PlayCount type) {
    // Has to come before the next test, which holds for every discount type and would put a price
    // on a free draw.
    if (type == PlayCount::Discount && gacha.FreeFlg)
        return {.useItem = Localize("FREE"), .message = Localize("GACHA_CONFIRM_FREE")};
    if (TakesOnlyPurchasedGems(gacha, type))
        return Paid(GemName(gacha, type), status.PointPurchased, GemPriceOf(gacha, type), type);

    Payment inGems = Paid(GemName(gacha, type), status.Gems(), GemPriceOf(gacha, type), type);
    // A single draw names one medal if there is any, and gems if not; a ten needs ten normal
    // medals.
    if (type == PlayCount::One) return OneMedal(gacha, status).GetOrElse(inGems);
    if (!MedalsPay(gacha, status, type, MedalKind::Normal)) return inGems;
    return PaidInMedals(MedalKind::Normal, status.MedalsFor(gacha, MedalKind::Normal), HitsOf(type));
}

Payment PaymentOf(const Gacha& gacha, const UserStatus& status, PlayCount type, MedalKind chosen) {
    // Only the normal kind falls back to gems. For a ten, 9 normal medals already lead here.
    if (chosen == MedalKind::Normal && !MedalsPay(gacha, status, type, chosen))
        return Paid(GemName(gacha, type), status.Point, GemPriceOf(gacha, type), type, "{0:#,0}");
    return PaidInMedals(chosen, status.MedalsFor(gacha, chosen), HitsOf(type));
}

std::string DrawTitle(const Gacha& gacha, PlayCount type) {
    if (type != PlayCount::Discount) return Localize("GACHA_PLAY_BUTTON_SIMPLE", HitsOf(type));
    return Localize(gacha.FreeFlg ? "GACHA_FREE" : "GACHA_DISCOUNT");
}

std::string DrawButtonText(const Gacha& gacha, PlayCount type) {
    // The discount titles name just the offer, so the verb is added; the others go on the button
    // as they are.
    return DrawTitle(gacha, type) + (type == PlayCount::Discount ? Localize("PLAY") : "");
}

std::string ShortMessage(const Gacha& gacha, const UserStatus& status, PlayCount type) {
    // The name and the amount both depend on TakesOnlyPurchasedGems, so they speak of the same
    // gems: a price of 300 with 250 held lacks 50.
    return Localize("GACHA_SHORT_MESSAGE", GemName(gacha, type), ShortPlayGemCount(gacha, status, type));
}

}  // namespace rosarium::gacha
