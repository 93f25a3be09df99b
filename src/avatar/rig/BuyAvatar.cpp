/*
 * Runs the sale of one avatar item from loading to result. OfferAvatar loads the masters and the
 * user's status, gathers them in a BuyAvatarInfo, then asks and buys, and asks again after a
 * shortage unless the player leaves to get more. HasEnoughRoom on that info decides both in the
 * order and in the list of changes whether a closet extension is part of the deal, so its status
 * must stay as it was before the purchase.
 */
#include "avatar/rig/BuyAvatar.h"

#include "assets/packages/Packages.h"
#include "avatar/rig/AvatarVoiceConfig.h"
#include "avatar/rig/BuyAvatarDialogController.h"
#include "avatar/rig/BuyResultDialogController.h"
#include "avatar/rig/DialogLackOfPropertyController.h"
#include "engine/base/Log.h"
#include "foundations/Period.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"

namespace rosarium {
namespace {

constexpr auto AvatarStorageUpItemCategoryName = "avatar_storage_up_item";

const ShopItemMst* SmallestClosetOnSale(int64_t now) {
    const ShopItemMst* smallest = nullptr;
    for (const ShopItemMst& row : Masters::All<ShopItemMst>()) {
        if (row.shop_category_name != AvatarStorageUpItemCategoryName) continue;
        if (!InPeriod(now, row.start, row.end, PeriodEnd::InsideOrNone)) continue;
        // Among rows of equal effect the first one stays: effects 20, 10, 10 give the second row.
        if (!smallest || row.item_effect < smallest->item_effect) smallest = &row;
    }
    return smallest;
}

Option<BuyAvatarInfo> AvatarShopInfo(const std::string& avatarItemCode, const Replies& replies) {
    auto avatar = Masters::Find<AvatarMst>(avatarItemCode);
    // Needed even when her closet has room, since BuyAvatarInfo holds one in either case; with
    // none on sale the offer fails.
    const ShopItemMst* closet = SmallestClosetOnSale(replies.Timestamp());
    if (avatar && closet && replies["user/status"].IsObject())
        return BuyAvatarInfo{*avatar, *closet, UserStatus(replies)};
    LOG_WARNING("{}", !avatar   ? "can not found avatar"
                      : !closet ? "can not find shop close "
                                : "can not find user status");
    return {};
}

Order OrderOf(const BuyAvatarInfo& info, PaymentMethod method) {
    // The closet's price is in gems whichever currency pays for the avatar; buy_closet_flg tells
    // whether it is bought at all.
    return {.shop_item_cd = info.Avatar.shop_item_cd,
            .price = method == PaymentMethod::Gold ? Price{Currency::Gold, info.Avatar.gold_price}
                                                   : Price{Currency::Gems, info.Avatar.point_price},
            .buy_closet_flg = !info.HasEnoughRoom(),
            .closetPrice = info.Closet.point_price};
}

// True when the player has set out to get what she lacks.
Routine<bool> TellLackOfProperty(Purchase purchase) {
    int answer = co_await Ask<DialogLackOfPropertyController>(purchase);
    if (answer != DialogLackOfPropertyController::GetMore) co_return false;
    // Only a shortage of gold leads to the minigame; any other end that comes here leads to the
    // gem shop.
    OpenScene(purchase.end == Purchase::End::ShortOfGold ? "MinigameTopScene" : "GemShopScene");
    co_return true;
}

std::vector<ValueChange> ChangesOf(const BuyAvatarInfo& info, const UserStatus& after, PaymentMethod method) {
    const UserStatus& before = info.Status;
    bool withCloset = !info.HasEnoughRoom();
    std::vector<ValueChange> changes{{"CHARM_VALUE_NAME", before.avatar_point, after.avatar_point}};
    if (withCloset)
        changes.push_back({"NUMBER_OF_STORED_AVATAR", before.room_avatar_max, after.room_avatar_max});
    // A full closet and payment in gold give both rows, GEM for the closet and GOLD for the
    // avatar. Payment in gems gives GEM alone.
    if (withCloset || method == PaymentMethod::Point) changes.push_back({"GEM", before.point, after.point});
    if (method == PaymentMethod::Gold) changes.push_back({"GOLD", before.gold, after.gold});
    return changes;
}

Routine<Replies> LoadShopInfo() {
    // Held to the end of the routine, so it covers both loads.
    InputPause pause;
    co_await PackageSet{PackageTextureAvatar, PackageTextureItem, PackageTextureChara}.Need();
    co_return co_await Masters::LoadBeside(
        MasterSet::Of<AvatarMst, ShopItemMst>().Add(Reward::Masters({RewardKind::Item})), User("user/status"),
        HardCodedVoices::Masters());
}

Routine<OfferEnd> TellResult(AvatarOffer offer, std::vector<ValueChange> changes, Option<Voice> voice) {
    int answer = co_await Ask<BuyResultDialogController>({.charaCode = offer.originalCharaCode,
                                                          .voice = voice,
                                                          .changes = changes,
                                                          .offersChange = !offer.changeScene.empty()});
    if (answer != BuyResultDialogController::ChangeClothes) co_return OfferEnd::Bought;
    OpenScene(offer.changeScene);
    co_return OfferEnd::BoughtAndGoesOn;
}

}  // namespace

Routine<ShoppingResult> OfferAvatar(AvatarOffer offer) {
    Replies replies = co_await LoadShopInfo();
    if (!replies) co_return {OfferEnd::Failed};
    Option<BuyAvatarInfo> info = AvatarShopInfo(offer.avatarItemCode, replies);
    if (!info) {
        co_await TellFailure({.end = Purchase::End::Refused});
        co_return {OfferEnd::Failed};
    }
    Option<Voice> voice = AvatarMissionHardCodedVoices(replies).Find(
        AvatarMissionHardCodedVoices::Buy, offer.originalCharaCode, offer.charaCode);
    for (;;) {  // after a shortage she may choose the other currency
        int answer =
            co_await Ask<BuyAvatarDialogController>({*info, offer.isPointOnly, offer.userAvatarCount});
        // Tested before the cast, as a dismissed dialog names no payment method.
        if (answer == dismissed) co_return {OfferEnd::Declined};
        auto method = PaymentMethod(answer);
        // A fresh copy on each round, for Buy to bring up to date; info->Status keeps the old
        // values that ChangesOf compares with.
        UserStatus after = info->Status;
        Purchase purchase = co_await Buy(OrderOf(*info, method), after);
        if (purchase)
            co_return {co_await TellResult(offer, ChangesOf(*info, after, method), voice),
                       purchase.reply.user_avatar_id};
        if (!purchase.IsShort()) {
            co_await TellFailure(purchase);
            co_return {OfferEnd::Failed};
        }
        // Once she goes to get more, another scene is being opened, so the offer ends here.
        // Otherwise the loop asks again with the same info.
        if (co_await TellLackOfProperty(purchase)) co_return {OfferEnd::Failed};
    }
}

}  // namespace rosarium
