/*
 * Leads to the shops and, while a campaign is running, to its page. Prepare has to finish before
 * Plan, since the advertising identifier that it waits for decides whether the campaign is asked
 * about. Build then shows or hides the campaign button and follows the badge for new cards.
 */
#include <memory>

#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/services/AdUtility.h"
#include "core/services/UserBadge.h"
#include "economy/items/shop/RewardInfo.h"
#include "foundations/Crypt.h"
#include "ui/Screen.h"
#include "ui/services/BasicWebview.h"

namespace rosarium::shop {
namespace {

// The ways to all shops, and to a campaign's page while one is running.
class ShopScene : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(ShopScene, _cardShopNewMark, _rewardButton, GoTo, OnClickRewardButton));
    }

  private:
    // Campaigns know the player by the advertising identifier. Where there is none, she is offered none.
    Routine<> Prepare() override {
        constexpr double patience = 3;
        // Shared with the callback, which may answer after the wait is over and this routine has
        // ended. A late answer then still has somewhere to go.
        auto answer = std::make_shared<Option<std::string>>();
        AdUtility::GetAdId([answer](const std::string& id) { *answer = id; });
        // Gives up after the patience; the identifier then stays empty and Plan leaves the
        // campaign out.
        co_await Until([&] { return answer->NonEmpty(); }, patience);
        _advertisingId = answer->GetOrElse("");
    }

    ScreenPlan Plan() override {
        ScreenPlan plan = ScreenPlan().Header("SHOP_TITLE", Back::None()).Footer();
        if (_advertisingId.empty()) return plan;
        std::string iv = Const::GetBvIv();
        if (auto hidden = Crypt::EncryptUTF8Base64(_advertisingId, Const::GetK(), iv)) {
            // The iv travels along because decrypting takes the same one that encrypted.
            plan.User("reward/info", {{"advertising_id", *hidden}, {"bv_iv", iv}});
        }
        return plan;
    }

    void Build(const Replies& replies) override {
        _rewardInfo = replies.As<RewardInfo>("reward/info");
        _rewardButton->SetActive(_rewardInfo.IsEnable(replies.Timestamp()));
        UserBadge& badge = CoreManager::Instance().UserBadge();
        badge.RefreshRequest();
        badge.CardshopFlg.Subscribe(*this, [this](bool isNew) { _cardShopNewMark->SetActive(isNew); });
    }

    void GoTo(const std::string& scene) { OpenScene(scene); }
    void OnClickRewardButton() { BasicWebview::OpenInBrowser(_rewardInfo.webview_url); }

    std::string _advertisingId;
    RewardInfo _rewardInfo;
    Ref<Node> _cardShopNewMark;
    Ref<Node> _rewardButton;
};
REGISTER_COMPONENT(ShopScene);

}  // namespace
}  // namespace rosarium::shop
