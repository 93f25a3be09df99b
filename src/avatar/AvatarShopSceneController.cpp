/*
 * Shows the avatar goods on sale, tries a tapped one on the doll and leads to the purchase.
 * BuildRoutine takes over the server's data, collects the goods, fills the drawer and shows the
 * doll in its own clothes. From then on _selectedAvatarItem ties the parts together: it is the
 * item on trial, the checked cell and what the buy button offers. The sort index and the gold
 * filter act when ItemsOf builds a category's list, so _shopAvatarList itself stays unsorted and
 * unfiltered.
 */
#include "avatar/AvatarSceneBaseController.h"
#include "avatar/AvatarThumbnailSortService.h"
#include "avatar/DollStage.h"
#include "avatar/rig/AvatarApiLoadService.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/BuyAvatar.h"
#include "avatar/rig/BuyCapacity.h"
#include "engine/input/Toggle.h"
#include "foundations/LanguageManager.h"
#include "foundations/Period.h"
#include "records/CharaMst.h"
#include "ui/views/Picker.h"

namespace rosarium::avatar {
namespace {

// The picker of a shop's order, with a switch for showing only what gold can buy.
class SortFilterModalController : public Picker {
  public:
    static void Describe(Description& d) {
        Picker::Describe(d);
        d.Has(MEMBERS(SortFilterModalController, _filterToggle));
    }

    Toggle& Filter() const { return *_filterToggle; }

  private:
    Ref<Toggle> _filterToggle;
};
REGISTER_COMPONENT(SortFilterModalController);

// MyAvatarShopScene and PartnerAvatarShopScene. A tap tries an item on; nothing is saved here.
class AvatarShopSceneController : public AvatarSceneBaseController {
  public:
    static void Describe(Description& d) {
        AvatarSceneBaseController::Describe(d);
        d.Has(MEMBERS(AvatarShopSceneController, _stage, _roomAvatarCount, _sortText, _label, _itemName,
                      _pointPrice, _goldPrice))
            .Has(MEMBERS(AvatarShopSceneController, OnClickSortFilterButton, OnClickBuyButton,
                         OnClickShowBuyClosetModal, OnClickCancelButton, OnClickGemShopButton));
    }

  private:
    ScreenPlan Plan() override { return AvatarApiLoadService::Plan().Masters(CapacityMasters()).Footer(); }

    Routine<> BuildRoutine(const Replies& replies) override {
        // Remembered before the manager is replaced. A partner whom the player only looked at here
        // is not in the replies, and without this a new build after a purchase would forget him.
        std::string shownPartner = _avatarDataManager.AvatarCharaCd;
        _avatarDataManager = AvatarDataManager(replies);
        // A chosen partner in the replies wins. Otherwise the one shown before stays, or character
        // 1 when there was none. This comes before ShowCategories, which reads the code for the
        // partner tile.
        if (IsForPartner() && !_avatarDataManager.HasChosenPartner())
            _avatarDataManager.AvatarCharaCd = shownPartner.empty() ? "1" : shownPartner;
        _userStatus = UserStatus(replies);
        _roomAvatarCount->SetText(CapacityText(_userStatus.avatar_count, _userStatus.room_avatar_max));
        // Filled before ShowCategories, whose tiles are made from this list. A later build keeps
        // the same item objects, unless the list was empty.
        if (_shopAvatarList.empty()) _shopAvatarList = GoodsOnSale(replies.Timestamp());
        ShowCategories();
        _drawer->OnClickBackButton();
        ShowSort();
        co_await ShowOwnClothes();
    }

    AvatarItems GoodsOnSale(int64_t now) const {
        AvatarItems goods;
        for (const AvatarMst& row : Masters::All<AvatarMst>()) {
            bool isOffered = row.avatar_type == SceneType && !row.shop_item_cd.empty() && row.show_flg;
            // A row needs all of these: this screen's avatar type, a shop item code, the show flag
            // and a sale period that fits the time of the replies.
            if (isOffered && InPeriod(now, row.shop_start, row.shop_end, PeriodEnd::OutsideOrNone))
                goods.push_back(UserAvatarItem::NotOwned(row.avatar_item_cd));
        }
        return goods;
    }

    // --- the list ---

    std::vector<AvatarTile> Categories() const override {
        return AvatarDrawer::CategoryTiles(SceneType, _shopAvatarList);
    }

    AvatarItems ItemsOf(const std::string& itemCategoryCd) const override {
        using namespace AvatarThumbnailSortService;
        // Copies the references, not the items. Erasing and sorting leave _shopAvatarList alone,
        // and IsChecked can still compare addresses.
        AvatarItems goods = _shopAvatarList;
        std::erase_if(goods, [&](auto& item) {
            // With the filter on, a gold price of 0 drops the item, as it does when _goldPrice is
            // hidden in Select.
            return !item->IsOfCategory(itemCategoryCd) || (_filterFlg && item->Master().gold_price <= 0);
        });
        return SortAvatarItem(std::move(goods), AvatarShopSortCategory[_sortIndex]);
    }

    // Compares the object, not the item code, so the selection must come from _shopAvatarList
    // itself.
    bool IsChecked(const UserAvatarItem& item) const override { return &item == _selectedAvatarItem.get(); }

    static std::vector<std::string> SortCaptions() {
        return AvatarThumbnailSortService::Captions(AvatarThumbnailSortService::AvatarShopSortCategory);
    }

    void ShowSort() { _sortText->SetText(Localize(SortCaptions()[_sortIndex])); }

    Routine<> OnClickSortFilterButton() {
        // The switch writes to this copy, shared by the routine and the dialog's callback.
        // _filterFlg takes it over once an order is chosen; dismissing the dialog drops a changed
        // switch as well.
        auto onlyGold = std::make_shared<bool>(_filterFlg);
        int chosen =
            co_await Ask<SortFilterModalController>([this, onlyGold](SortFilterModalController& dialog) {
                dialog.Fill({.title = "AVATAR_SORT_TITLE", .texts = SortCaptions(), .chosen = _sortIndex});
                dialog.Filter().SetOn(*onlyGold);
                dialog.Filter().onChanged.Subscribe(dialog, [onlyGold](bool isOn) { *onlyGold = isOn; });
            });
        if (chosen == dismissed) co_return;
        // An index into AvatarShopSortCategory, since the captions were made from that menu: 0 is
        // NewestOnSale, 2 is MostCharm. The menu's order therefore has to stay the same for
        // captions and sorting.
        _sortIndex = chosen;
        _filterFlg = *onlyGold;
        ShowSort();
        ShowThumbnailList();
    }

    // --- trying on ---

    // She is shown as she is dressed, he in his default clothes.
    void TakeOffWhatWasTried() {
        _avatarDataManager.resetTempAvatarList();
        if (IsForPartner()) _avatarDataManager.ChangePartner(_avatarDataManager.AvatarCharaCd);
    }

    RoutineHandle ShowOwnClothes() {
        // Deselects first, so the buy button is off and no item counts as tried on while the doll
        // is shown in its own clothes.
        Select(nullptr);
        TakeOffWhatWasTried();
        return _stage->Show(_avatarDataManager, SceneType);
    }

    Routine<> ChooseCharacter(std::string charaCd) override {
        _avatarDataManager.AvatarCharaCd = std::move(charaCd);
        co_await ShowOwnClothes();
    }

    Routine<> Choose(AvatarItemRef item) override {
        // A second tap on the item on trial does not dress the doll again.
        if (item == _selectedAvatarItem) co_return;
        Select(item);
        // Has to precede TryOn, which is given the equipped clothes from the same manager and adds
        // just the new item to them.
        TakeOffWhatWasTried();
        const AvatarDataManager& data = _avatarDataManager;
        AvatarController& doll = _stage->Doll();
        co_await (IsForPartner() ? doll.TryOn(data.GetDefaultPartnerAvatar(data.AvatarCharaCd),
                                              data.GetEquipPartnerAvatar(), item)
                                 : doll.TryOn(data.GetDefaultMyAvatar(), data.GetEquipMyAvatar(), item));
        _stage->Sparkle();
    }

    void Select(AvatarItemRef item) {
        _selectedAvatarItem = item;
        // Follows the selection, because OnClickBuyButton reads the item without testing for null.
        _finishButton->SetInteractable(item != nullptr);
        _label->SetActive(item != nullptr);
        // With null, the texts and prices keep their old content; the node _label is switched off
        // above.
        if (!item) return;
        const AvatarMst& row = item->Master();
        _itemName->SetText(row.item_name);
        _pointPrice->Show(Currency::Gems, Localize("GEM_AMOUNT", row.point_price));
        _goldPrice->Show(Currency::Gold, Localize("GOLD_AMOUNT", row.gold_price));
        // An item without a gold price shows its gem price alone.
        _goldPrice->GetNode().SetActive(row.gold_price > 0);
    }

    // --- buying ---

    // Whose face is on the result: her partner's doll, else her partner in the story, else the first of all.
    std::string GetCompanionCharaCode() const {
        using CharaMstExtension::GetOriginalCharaCd;
        // Refuses an empty code, the default character and the common one, and also a code whose
        // original is the common one. The test for empty comes first, so GetOriginalCharaCd is not
        // asked about an empty code here.
        auto isSomebody = [](const std::string& code) {
            return !code.empty() && code != AvatarConfig::defaultCharaCd &&
                   code != CharaMst::COMMON_CHARA_CD && GetOriginalCharaCd(code) != CharaMst::COMMON_CHARA_CD;
        };
        // Tried from left to right. If AvatarCharaCd is empty and the story character's original
        // is the common one, the result is 1; an empty string is left for the case that none of
        // the three passes.
        std::string candidates[] = {_avatarDataManager.AvatarCharaCd,
                                    GetOriginalCharaCd(_avatarDataManager.CharaCd), "1"};
        return FirstOption(candidates, isSomebody).GetOrElse("");
    }

    Routine<> OnClickBuyButton() {
        const std::string& code = _selectedAvatarItem->AvatarItemCd;
        ShoppingResult result = co_await OfferAvatar(
            {.avatarItemCode = code,
             .originalCharaCode = GetCompanionCharaCode(),
             .charaCode = _avatarDataManager.CharaCd,
             .userAvatarCount = _avatarDataManager.GetCountByAvatarItemCd(code),
             .changeScene = IsForPartner() ? "PartnerAvatarClothesScene" : "MyAvatarClothesScene"});
        // Another outcome leaves the screen, the selection and the doll as they are.
        if (result.end == OfferEnd::Bought) co_await Reload();
    }

    Routine<> OnClickShowBuyClosetModal() {
        if (co_await BuyCapacity(AvatarConfig::ClosetItemCd, _userStatus)) co_await Reload();
    }

    void OnClickCancelButton() { OpenScene("ShopScene"); }
    void OnClickGemShopButton() { OpenScene("GemShopScene"); }

    UserStatus _userStatus;
    AvatarItems _shopAvatarList;  // as it was when the player came in
    AvatarItemRef _selectedAvatarItem;
    int _sortIndex = 0;
    bool _filterFlg = false;
    Ref<DollStage> _stage;
    Ref<Label> _roomAvatarCount;
    Ref<Label> _sortText;
    Ref<Node> _label;
    Ref<Label> _itemName;
    Ref<PriceTag> _pointPrice;
    Ref<PriceTag> _goldPrice;
};
REGISTER_COMPONENT(AvatarShopSceneController);

}  // namespace
}  // namespace rosarium::avatar
