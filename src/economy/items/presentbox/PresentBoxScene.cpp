/*
 * Runs the present box: three tabs of waiting rows, receiving one or many, deleting clothes and
 * buying room for them. Build fills all tabs from the first replies; later changes go through
 * ReloadList, which refills the tab in view. Receiving passes from a request through Receive to
 * Tell, which shows the outcome and reloads if the list has changed. Deleting works on the avatar
 * pager's selection, and while that mode is on the other tabs, the history and the closet are out
 * of reach. The stored status supplies the time for receiving and the balance for buying.
 */
#include <algorithm>

#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/BuyCapacity.h"
#include "economy/items/presentbox/PresentPagingController.h"
#include "economy/items/presentbox/PresentReceive.h"
#include "foundations/LanguageManager.h"
#include "purchase/CountDialog.h"
#include "records/ShopItemMst.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"
#include "ui/dialogs/DestroyingButton.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/Tabs.h"

namespace rosarium::presents {
namespace {

class PresentBoxSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        using Box = PresentBoxSceneController;
        d.Has(MEMBERS(Box, _tabs, _items, _cards, _avatars, _history, _roomAvatarCountButton, _closetCount))
            .Has(MEMBERS(Box, _closetPlus, RequestAllReceive, RequestDelete, OnDeleteStyle))
            .Has(MEMBERS(Box, OnClickShowBuyDialog, OnClickHistory));
    }

  private:
    static constexpr int ReceiveMaxCount = 100;
    static constexpr int DeleteAvatarMaxCount = 100;

    void Created() override {
        // RequestReceive takes its row by value, so the row survives the dialogs and the reload
        // that replaces the list.
        for (auto& pager : {_items, _cards, _avatars})
            pager->onReceive.Subscribe(*this, [this](const auto& row) { StartRoutine(RequestReceive(row)); });
    }

    ScreenPlan Plan() override {
        // ShopItemMst is needed as early as Build, where OnDeleteStyle asks whether the closet is
        // on sale.
        return PresentRowsPlan()
            .Masters<ShopItemMst>()
            .User("present/list")
            .User("user/status")
            .User("reward/list")
            .Header("TITLE_PRESENT", Back::None())
            .Footer()
            .Tutorial(FirstUse::PresentBox);
    }

    void Build(const Replies& replies) override {
        RowsOfTabs rows = WaitingRows(replies);
        for (ItemType type : {ItemType::item, ItemType::card, ItemType::avatar}) FillTab(type, rows);
        SetUserStatus(replies);
        _tabs->SwitchTab(int(ItemTypeOfTab(Given<ScreenPlace>().tab)));
        OnDeleteStyle();
    }

    ItemType CurrentTab() const { return ItemType(_tabs->ActiveTabIndex()); }
    // The array follows ItemType, as the tabs must too, since CurrentTab casts the tab index.
    PresentPagingController& Pager(ItemType type) const {
        return *std::array{_items, _cards, _avatars}[int(type)];
    }
    PresentPagingController& Pager() const { return Pager(CurrentTab()); }

    void FillTab(ItemType type, RowsOfTabs& rows) {
        // The rows are moved out, so a type can be filled once from one RowsOfTabs. The badge
        // counts the pager's rows and hides at zero.
        Pager(type).Show(std::move(rows[int(type)]), type);
        int count = Pager(type).Count();
        _tabs->Tab(int(type))->VisibilityBadge(count > 0);
        _tabs->Tab(int(type))->SetBadgeText(std::to_string(count));
    }

    void SetUserStatus(const Replies& replies) {
        _status = UserStatus(replies);
        _closetCount->SetText(CapacityText(_status.avatar_count, _status.room_avatar_max));
    }

    Routine<> ReloadList() {
        Replies replies = co_await Send(User("present/list").And("user/status").And("reward/list"));
        RowsOfTabs rows = WaitingRows(replies);
        // The replies cover all three tabs, but the other two keep their rows and badges from
        // before.
        FillTab(CurrentTab(), rows);
        SetUserStatus(replies);
    }

    void OnClickHistory() { OpenScene("PresentBoxHistoryScene", ScreenPlace{.tab = int(CurrentTab())}); }

    // --- receiving ---

    Routine<> RequestReceive(PresentBoxListCellData row) {
        // Lives until the routine ends, so it spans the question, the request and the reload.
        InputPause pause;
        int answer = co_await Ask<CountDialog>(
            {.reward = row.Thing(),
             .name = row.ItemName(),
             .description = row.Particulars(),
             .question = "PRESENT_CONFIRM_RECEIPT_MESSAGE",
             .wording = {.title = "PRESENT_CONFIRM_RECEIPT", .yes = "PRESENT_RECEIVE"}});
        if (answer == dismissed) co_return;
        co_await Tell(co_await Receive({row}), Localize("PRESENT_MODAL_03", row.ItemName()));
    }

    // The first hundred of all rows go out, whatever the filter shows: the server picks those with a limit.
    Routine<> RequestAllReceive() {
        InputPause pause;
        // The test looks at the filtered rows: a tab with presents but none under the filter ends
        // here.
        if (Pager().ShownCount() == 0) co_return co_await Inform("PRESENT_MODAL_06");
        int answer = co_await Ask<ConfirmDialog>({.title = "PRESENT_RECEIVE_ALL",
                                                  .message = "PRESENT_CONFIRM_RECEIPT_ALL",
                                                  .yes = "PRESENT_RECEIVE",
                                                  .no = "CANCEL"});
        if (answer != ConfirmDialog::Yes) co_return;

        PresentRows rows;
        // With 250 rows the first 100 go out, with 40 all of them.
        for (int i = 0; i < std::min(Pager().Count(), ReceiveMaxCount); ++i) rows.push_back(Pager().Row(i));
        Receipt receipt = co_await Receive(std::move(rows));
        // Worked out before Tell, whose reload would change ShownCount. If a filter shows 30 of
        // 250 rows, the message says 30, although 100 rows were handed over.
        int64_t count = receipt.rewardsWereTaken ? receipt.presents.ReceivedCount()
                                                 : std::min(Pager().ShownCount(), ReceiveMaxCount);
        co_await Tell(receipt, Localize("PRESENT_MODAL_04", count, GetItemTypeJpString(CurrentTab())));
    }

    Routine<Receipt> Receive(PresentRows rows) {
        return RequestReceiveCore(std::move(rows), CurrentTab(), Pager().IsFilter(), _status.Timestamp);
    }

    // Can show two dialogs in a row: one when rewards were already taken, then an error notice or
    // the success text. Success needs something received, no notice and no error codes. The list
    // reloads when something was received or when the notice calls for it, for example after a
    // closet purchase.
    Routine<> Tell(Receipt receipt, std::string success) {
        if (receipt.rewardsWereTaken) co_await Show({.text = "PRESENT_ERROR_07"});
        // Whatever is said of the rest, what she has got leaves the list.
        bool isReload = receipt.HasReceived();
        if (auto notice = ReceiveErrorNotice(receipt.presents, CurrentTab(), Pager().Count()))
            isReload |= co_await Show(*notice);
        else if (receipt.HasReceived() && receipt.presents.error_cds.empty())
            co_await Show({.title = "PRESENT_CONFIRM_RECEIPT_COMPLETE", .text = success});
        if (isReload) co_await ReloadList();
    }

    // True when the tab is out of date after it.
    Routine<bool> Show(ReceiveNotice notice) {
        // Without a closet on sale the offer shrinks to a plain message, and the notice alone
        // decides about the reload.
        if (!notice.offersCloset || !IsClosetOnSale()) {
            co_await Ask<MessageDialog>({.title = notice.title, .message = notice.text});
            co_return notice.isReload;
        }
        int answer = co_await Ask<ConfirmDialog>(
            {.title = notice.title, .message = notice.text, .yes = "TO_PURCHASE", .no = "CLOSE"});
        // The purchase opens only after Yes; a purchase makes the tab out of date even if the
        // notice did not.
        bool hasBought = answer == ConfirmDialog::Yes && co_await ShowBuyDialog();
        co_return hasBought || notice.isReload;
    }

    Routine<> Inform(std::string text) {
        co_await Ask<MessageDialog>({.title = "TITLE_INFORMATION", .message = text});
    }

    static bool IsClosetOnSale() {
        return Masters::FindBy<&ShopItemMst::item_cd>(AvatarConfig::ClosetItemCd).NonEmpty();
    }

    // No coroutine itself: it hands on the routine of BuyCapacity, whose result tells the callers
    // whether to reload.
    Routine<bool> ShowBuyDialog() {
        return BuyCapacity(AvatarConfig::ClosetItemCd, _status,
                           {.gemsTitle = "PRESENT_MODAL_TITLE_02", .gemsMessage = "PRESENT_MODAL_07"});
    }

    Routine<> OnClickShowBuyDialog() {
        InputPause pause;
        if (co_await ShowBuyDialog()) co_await ReloadList();
    }

    // --- deleting ---

    void OnDeleteStyle() {
        bool isFree = !_avatars->IsDeleting();
        for (ItemType other : {ItemType::item, ItemType::card})
            _tabs->Tab(int(other))->Get<Button>()->SetInteractable(isFree);
        bool sellsCloset = isFree && IsClosetOnSale();
        _roomAvatarCountButton->SetInteractable(sellsCloset);
        _closetPlus->SetActive(sellsCloset);
        _history->SetActive(isFree);
    }

    Routine<> RequestDelete() {
        InputPause pause;
        JsonValue::Array selected;
        // The ids are gathered before the question, and count is kept for the closing message
        // because DeleteStyleSet clears the selection.
        for (int64_t id : _avatars->GetSelectPresentList()) selected.push_back({{"user_present_id", id}});
        size_t count = selected.size();
        if (count == 0) co_return co_await Inform("PRESENT_MODAL_12");
        // Exactly 100 still passes; 101 is refused, and the selection stays for her to reduce.
        if (count > DeleteAvatarMaxCount) co_return co_await Inform(Localize("PRESENT_MODAL_13", count));

        // Filled through a callback, since the Yes button has to be reached to get its destroying
        // look.
        int answer = co_await Ask<ConfirmDialog>([count](ConfirmDialog& dialog) {
            dialog.Fill({.title = "PRESENT_DELETE_TITLE",
                         .message = Localize("PRESENT_MODAL_10", count),
                         .yes = "PRESENT_DELETE",
                         .no = "CANCEL"});
            ShowAsDestroying(*dialog.Buttons[ConfirmDialog::Yes]);
        });
        if (answer != ConfirmDialog::Yes) co_return;
        co_await Send(User("present/delete", {{"present_list", selected}}));
        co_await Ask<MessageDialog>(
            {.title = "PRESENT_DELETE_TITLE", .message = Localize("PRESENT_MODAL_11", count)});
        // This toggles: called with the mode on, it leaves it and drops the deleted ids. The
        // reload then brings rows without a stale selection.
        _avatars->DeleteStyleSet();
        co_await ReloadList();
    }

    UserStatus _status;
    Ref<Tabs> _tabs;
    Ref<PresentPagingController> _items;
    Ref<PresentPagingController> _cards;
    Ref<PresentPagingController> _avatars;
    Ref<Node> _history;
    Ref<Button> _roomAvatarCountButton;
    Ref<Label> _closetCount;
    Ref<Node> _closetPlus;
};
REGISTER_COMPONENT(PresentBoxSceneController);

}  // namespace
}  // namespace rosarium::presents
