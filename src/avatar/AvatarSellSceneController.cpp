/*
 * Lets the player mark closet items, shows what selling them would do to charm and gold, and sends
 * the sale after a confirmation. The selection has no list of its own: it is the IsSelectSell flag
 * on the items, gathered anew by GetSelectSellAvatarList. Taps and the cancel button change the
 * flags and then call ShowSelection, which brings the list and the info panel up to date.
 * Confirming asks, sends the ids, shows the result and reloads, in that order.
 */
#include "avatar/AvatarClosetSceneController.h"
#include "foundations/LanguageManager.h"
#include "purchase/FinishDialog.h"
#include "purchase/Price.h"

namespace rosarium::avatar {
namespace {

class ConfirmSellModalController : public Modal {
  public:
    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(ConfirmSellModalController, _itemCount, _changes));
    }

    enum Answer { Keep, Sell };
    struct Content {
        size_t itemCount = 0;
        std::vector<ValueChange> changes;
    };
    void Fill(const Content& content) {
        _itemCount->SetText(Localize("MESSAGE_SELL_AVATAR_CONFIRM", int64_t(content.itemCount)));
        _changes->Show(content.changes);
    }

  private:
    Ref<Label> _itemCount;
    Ref<ValueChanges> _changes;
};
REGISTER_COMPONENT(ConfirmSellModalController);

// The closet, in which a tap chooses what is to be sold. An item brings its charm in gold.
class AvatarSellSceneController : public AvatarClosetSceneController {
  public:
    static void Describe(Description& d) {
        AvatarClosetSceneController::Describe(d);
        d.Has(MEMBERS(AvatarSellSceneController, _sellInfoPanel, _sellInfoText, OnClickToConfirmButton,
                      OnClickCancelButton));
    }

    Marks MarksOf(const UserAvatarItem& item) const override {
        // A worn item takes no taps. AvatarThumbnailController disables the cell's button for it,
        // which keeps what is worn out of the selection.
        return {.isChecked = item.IsSelectSell, .isWorn = item.EquipFlg, .takesTaps = !item.EquipFlg};
    }

    Routine<> OnClickThumbnail(AvatarItemRef item) override {
        item->IsSelectSell = !item->IsSelectSell;
        co_return ShowSelection();
    }

  private:
    ScreenPlan Plan() override {
        return AvatarClosetSceneController::Plan()
            .Header("AVATAR_CLOSET_SELL_SCENE_TITLE")
            .Tutorial(FirstUse::AvatarSell);
    }

    AvatarItems GetSelectSellAvatarList() const {
        return _avatarDataManager.Where(&UserAvatarItem::IsSelectSell);
    }

    // Of the charm, and of the gold.
    std::vector<ValueChange> Forecast() const {
        // The same sum leaves charm and enters gold. With 300 charm and 1000 gold, items of 20 and
        // 30 charm give 50, so the forecast is 250 charm and 1050 gold.
        int64_t sum = 0;
        for (auto& item : GetSelectSellAvatarList()) sum += item->Master().charm_value;
        return {{"CHARM_VALUE_NAME", _userStatus.avatar_point, SafeSum(_userStatus.avatar_point, -sum)},
                {"GOLD", _userStatus.gold, SafeSum(_userStatus.gold, sum)}};
    }

    void ShowSelection() {
        ExecReSort();
        int64_t count = std::ssize(GetSelectSellAvatarList());
        std::vector<ValueChange> changes = Forecast();
        // Relies on the order in Forecast: charm first, gold second.
        const ValueChange &charm = changes[0], &gold = changes[1];
        _sellInfoText->SetText(
            Localize("MESSAGE_SELL_AVATAR_INFO", count, charm.before, charm.after, gold.before, gold.after));
        _sellInfoPanel->SetActive(count > 0);
    }

    void OnClickCancelButton() {
        for (auto& item : GetSelectSellAvatarList()) item->IsSelectSell = false;
        ShowSelection();
    }

    Routine<> OnClickToConfirmButton() {
        AvatarItems sold = GetSelectSellAvatarList();
        // Taken before the sale is sent, so the question and the result dialog show the same
        // numbers before and after.
        std::vector<ValueChange> changes = Forecast();
        if (co_await Ask<ConfirmSellModalController>({sold.size(), changes}) !=
            ConfirmSellModalController::Sell)
            co_return;

        JsonValue::Array ids;
        for (auto& item : sold) ids.push_back({{"user_item_id", item->UserItemId}});
        co_await Send(User("avatar/delete", {{"user_item_ids", ids}}));
        co_await Ask<FinishDialog>(
            {.title = "AVATAR_SOLD_TITLE", .message = "AVATAR_SOLD_MESSAGE", .changes = changes});
        _sellInfoPanel->SetActive(false);
        co_await Reload();
    }

    Ref<Node> _sellInfoPanel;
    Ref<Label> _sellInfoText;
};
REGISTER_COMPONENT(AvatarSellSceneController);

}  // namespace
}  // namespace rosarium::avatar
