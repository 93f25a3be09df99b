/*
 * Runs the whole way out of a stamina shortage, from loading to the closing dialog.
 * ShowStaminaShortageModal loads masters, owned items and the video state, has ChooseStaminaOffer
 * pick one offer, and asks the player with the texts from Wording. The answer leads to an item, a
 * purchase, the gem shop or a video; what was gained comes back as a Recovered, and an empty one
 * ends the flow there. The caller's UserStatus is passed by reference through these steps, so it
 * must outlive the routine.
 */
#include "minigames/StaminaRecovery.h"

#include <algorithm>
#include <utility>

#include "assets/packages/PackageSet.h"
#include "core/net/Masters.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "foundations/LanguageManager.h"
#include "minigames/MinigameRules.h"
#include "minigames/StaminaOffer.h"
#include "purchase/Buy.h"
#include "purchase/FinishDialog.h"
#include "purchase/UseItem.h"
#include "purchase/videos/RewardAdsUtil.h"
#include "records/PictureOf.h"
#include "ui/Ask.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"

namespace rosarium::minigames {
namespace {

constexpr int staminaPerPlay = MinigameConfig::MinimumRequiredStaminaPerPlay;

// Asks whether to use an item, to buy one, or to go for gems.
class ConfirmStaminaRecoverModal : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ConfirmStaminaRecoverModal, _item, _description, _held, _heldPoints, _acceptText,
                      _additionalText, _adButton));
    }

    // Ask hands the answer back as an int; Cancel matches neither branch of the caller and so
    // changes nothing.
    enum Answer { Cancel, Accept, WatchVideo };

    struct Content {
        std::string itemCode;
        std::string description;
        // Set for a purchase only; when empty, Fill hides the gem balance.
        Option<int64_t> heldGems;
        std::string accept;
        std::string videoText;
        bool hasVideo = false;
    };

    void Fill(const Content& content) {
        if (!content.itemCode.empty()) _item->Show(PictureOf::Item(content.itemCode));
        _description->SetText(content.description);
        _held->SetActive(content.heldGems.NonEmpty());
        _heldPoints->SetText(Localize("NUM_MAGICKSTONE_WITH_UNIT", content.heldGems.GetOrElse(0)));
        _acceptText->SetText(content.accept);
        _additionalText->SetText(content.videoText);
        _adButton->SetActive(content.hasVideo);
    }

  private:
    Ref<Picture> _item;
    Ref<Label> _description, _heldPoints, _acceptText, _additionalText;
    Ref<Node> _held, _adButton;
};
REGISTER_COMPONENT(ConfirmStaminaRecoverModal);

std::string VideoText(const StaminaOffer& offer, const RewardAdsGet& video) {
    int rewarded = video.add_stamina_p;
    // With 10 stamina per video, 20 / 10 = 2 videos pay for a play. A reward of 0 must not reach
    // the division.
    int videosPerPlay = rewarded > 0 ? staminaPerPlay / rewarded : 0;
    auto text = [&](const char* key) { return Localize(key, staminaPerPlay, videosPerPlay); };

    // The order matters: without an ads_cd or a ready video, the text says so whatever the offer
    // is.
    if (video.ads_cd.empty()) return text("PLAY_MOVIE_MESSAGE_LIMIT");
    if (!RewardAdsUtil::IsReady(AdsType::Minigame)) return text("PLAY_MOVIE_MESSAGE_NO_MOVIE");
    if (std::holds_alternative<UseOffer>(offer))
        return text("MINIGAME_ADDITIONAL_TEXT_REWARDADS_RECOVER_OR_NO_POINT");
    if (std::holds_alternative<BuyOffer>(offer)) return text("MINIGAME_ADDITIONAL_TEXT_REWARDADS_POINT");
    // Here the ratio is turned round into plays per video: 40 / 20 = 2.
    return Localize("MINIGAME_ADDITIONAL_TEXT_REWARDADS_NO_RECOVER_AND_NO_POINT", rewarded,
                    rewarded / staminaPerPlay);
}

ConfirmStaminaRecoverModal::Content Wording(const StaminaOffer& offer, const RewardAdsGet& video,
                                            int64_t gems) {
    ConfirmStaminaRecoverModal::Content content{
        .videoText = VideoText(offer, video), .hasVideo = RewardAdsUtil::IsOffered(AdsType::Minigame, video)};
    if (auto* use = std::get_if<UseOffer>(&offer)) {
        content.itemCode = use->item.item_cd;
        content.description =
            Localize("MINIGAME_MODAL_USE_STAMINA_RECOVER_DESCRIPTION", use->item.item_name, use->count);
        content.accept = Localize("MINIGAME_MODAL_USE");
    } else if (auto* buy = std::get_if<BuyOffer>(&offer)) {
        content.itemCode = buy->goods.item_cd;
        content.description =
            Localize("MINIGAME_MODAL_BUY_STAMINA_RECOVER_DESCRIPTION", buy->goods.point_price);
        content.heldGems = gems;
        content.accept = Localize("MINIGAME_MODAL_BUY");
    } else {
        // std::get throws on any other alternative, so the empty offer has to be ruled out before
        // Wording is called.
        content.description =
            Localize("MINIGAME_MODAL_BUY_POINT_DESCRIPTION", std::get<GemShortage>(offer).missing);
        content.accept = Localize("GOTO_GEM_SHOP");
    }
    return content;
}

// What the player is told afterwards; none when nothing was recovered.
using Recovered = Option<FinishDialog::Content>;

Recovered RecoveredAs(std::string message, ValueChange stamina) {
    return FinishDialog::Content{
        .title = "MINIGAME_MODAL_RECOVER_TITLE", .message = std::move(message), .changes = {stamina}};
}

// Stamina has grown by itself meanwhile, so what she had is reckoned back from the server's total.
Recovered RecoveredBy(int64_t effect, const UserStatus& status) {
    // A total of 95 after an effect of 50 is told as 45 to 95.
    int64_t after = status.stamina_point;
    return RecoveredAs(
        "MINIGAME_MODAL_RECOVER_DONE",
        {.title = "STAMINA_POINT", .before = SafeSum(after, -effect), .after = after, .tellsGain = true});
}

// The item is copied into the coroutine's frame, so it stays valid while UseItem is awaited;
// status is a reference and relies on the caller.
Routine<Recovered> ExecuteUseItem(ItemMst item, UserStatus& status, StatusHandlers errors) {
    if (!co_await UseItem({.item_cd = item.item_cd, .onStatus = errors}, status)) co_return Recovered();
    // The effect is a float; the clamp keeps the cast in range and turns negatives into 0, and the
    // cast drops fractions, so 30.9 counts as 30.
    co_return RecoveredBy(int64_t(std::clamp(item.item_effect, 0.f, 1e9f)), status);
}

Routine<Recovered> ExecuteBuyItem(ShopItemMst goods, UserStatus& status, StatusHandlers errors) {
    Order order{
        .shop_item_cd = goods.shop_item_cd, .price = {Currency::Gems, goods.point_price}, .onStatus = errors};
    Purchase purchase = co_await Buy(order, status);
    if (purchase) co_return RecoveredBy(goods.item_effect, status);
    // Only a lack of gems is explained here, with a way to the gem shop; other failures just yield
    // an empty result.
    if (purchase.IsShort()) co_await TellFailure(purchase, {.gems = "GemShopScene"});
    co_return Recovered();
}

Routine<Recovered> PlayRewardAdsAndSave(RewardAdsGet video, UserStatus& status) {
    Option<RewardAdsSave> earned = co_await RewardAdsUtil::Watch(AdsType::Minigame, video);
    if (!earned) co_return Recovered();
    // Swaps in the server's total and keeps the old one for the dialog, in a single step.
    int64_t before = std::exchange(status.stamina_point, earned->stamina_p);
    int added = earned->add_stamina_p;
    co_return RecoveredAs(Localize("MINIGAME_MODAL_RECOVERED", added, added / staminaPerPlay),
                          {"STAMINA_POINT", before, status.stamina_point});
}

Routine<Recovered> TakeOffer(StaminaOffer offer, UserStatus& status, StatusHandlers errors) {
    if (auto* use = std::get_if<UseOffer>(&offer))
        co_return co_await ExecuteUseItem(use->item, status, errors);
    if (auto* buy = std::get_if<BuyOffer>(&offer))
        co_return co_await ExecuteBuyItem(buy->goods, status, errors);
    OpenScene("GemShopScene");
    // With the scene changing, the routine stops here; the empty result below would lead the
    // caller to the same quiet end.
    co_await EndRoutine();
    co_return Recovered();
}

}  // namespace

Routine<> ShowStaminaShortageModal(UserStatus& status, StatusHandlers errors,
                                   std::function<void()> onRecovered) {
    StaminaOffer offer;
    RewardAdsGet video;
    {
        // The pause lasts for this block only: input has to be back before the dialog asks for an
        // answer.
        InputPause pause;
        Replies replies = co_await Masters::LoadBeside(MasterSet::Of<ItemMst, ShopItemMst>(),
                                                       User("item/list"), {}, errors);
        if (!replies) co_await EndRoutine();
        video = co_await RewardAdsUtil::ApiRewardAdsGet(AdsType::Minigame);
        co_await PackageSet{PackageTextureItem}.Need();
        // The period of an item is judged by the server's time, taken from the replies.
        offer = ChooseStaminaOffer(Masters::All<ItemMst>(), replies.List<OwnedItem>("item/list", "item_list"),
                                   Masters::All<ShopItemMst>(), status.point, replies.Timestamp());
    }
    if (std::holds_alternative<std::monostate>(offer)) co_return;

    int answer = co_await Ask<ConfirmStaminaRecoverModal>(Wording(offer, video, status.point));
    Recovered recovered;
    if (answer == ConfirmStaminaRecoverModal::Accept) recovered = co_await TakeOffer(offer, status, errors);
    if (answer == ConfirmStaminaRecoverModal::WatchVideo)
        recovered = co_await PlayRewardAdsAndSave(video, status);
    if (!recovered) co_return;

    // The caller hears of the recovery before the closing dialog opens, not after it is dismissed.
    onRecovered();
    co_await Ask<FinishDialog>(*recovered);
}

}  // namespace rosarium::minigames
