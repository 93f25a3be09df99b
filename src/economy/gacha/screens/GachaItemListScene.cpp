/*
 * Lists what one gacha can give, cards and avatars apart, with the chance of each rarity from one
 * to five above them. The screen takes the lineup once, groups it by rarity for each of the two
 * lists, and a list row fills a grid with a cell for each item of its group. A tap on a cell opens
 * a dialog with the item's details, run by the screen and not by the cell.
 */
#include <algorithm>

#include "assets/packages/Packages.h"
#include "economy/gacha/Probabilities.h"
#include "economy/gacha/Routes.h"
#include "economy/gacha/views/GachaItemModal.h"
#include "economy/gacha/views/GachaProbabilityModal_Diamond.h"
#include "economy/gacha/views/GachaStatusController.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "foundations/LanguageManager.h"
#include "records/AvatarMst.h"
#include "rewards/RewardLine.h"
#include "ui/Ask.h"
#include "ui/Screen.h"

namespace rosarium::gacha {
namespace {

struct RarityPresents {
    int64_t Rarity = 0;
    std::vector<ItemProbability> Presents;
};

// The cards of a lineup or its avatars, the rarest first.
std::vector<RarityPresents> GroupByRarity(const std::vector<ItemProbability>& lineup, bool cards) {
    // The descending order of the keys puts the rarest group first. Within a group the items keep
    // the order of the lineup, and a rarity without items makes no group.
    std::map<int64_t, std::vector<ItemProbability>, std::greater<>> byRarity;
    for (const ItemProbability& item : lineup)
        if (item.isCard == cards) byRarity[item.rarity].push_back(item);
    std::vector<RarityPresents> groups;
    for (auto& [rarity, items] : byRarity) groups.push_back({rarity, std::move(items)});
    return groups;
}

// The item is taken by value on purpose: the coroutine keeps its own copy, which stays valid even
// if the cell that was tapped goes away while the dialog is open.
Routine<> OpenModal(ItemProbability item) {
    Reward prize = PrizeOf(item.presentCd);
    // An avatar's record is looked up for avatars alone; a card passes an empty text in that
    // place. Line breaks left over at the end of the message are trimmed below.
    std::string message = Localize(
        "GACHA_ITEM_MODAL_MESSAGE", item.name, item.rarity,
        Localize(item.isCard ? "GACHA_ITEM_MODAL_PARAMETER_CARD" : "GACHA_ITEM_MODAL_PARAMETER_AVATAR"),
        RewardLine(prize).parameter, item.isCard ? "" : Masters::Row<AvatarMst>(prize.code).get_situation);
    while (message.ends_with('\n')) message.pop_back();
    co_await Ask<GachaItemModal>({item.presentCd, message});
}

class GachaItemGridCell : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(GachaItemGridCell, _image, _pickupFrame, _newImage, OnPressImage));
    }

    void UpdateContent(const ItemProbability& item) {
        _data = item;
        ShowPrize(*_image, item.presentCd);
        _newImage->SetActive(item.isNew);
        _pickupFrame->SetActive(item.isPickup);
        // Fades down to 0.2 and back to full, 2.5 seconds a round, without end. The row makes new
        // cells whenever it is filled, so a cell starts this once.
        if (item.isPickup) Tween(*_pickupFrame).Fade(0.2f, 1.25f).Fade(1, 1.25f).Loop().Play();
    }

  private:
    // Started on the screen because the row destroys its cells when it is filled again, and the
    // dialog has to outlast that.
    void OnPressImage() { GetNode().GetAbove<Screen>()->StartRoutine(OpenModal(_data)); }

    ItemProbability _data;
    Ref<Thumbnail> _image;
    Ref<Node> _pickupFrame;
    Ref<Node> _newImage;
};
REGISTER_COMPONENT(GachaItemGridCell);

class GachaItemRarityCell : public ListViewCell<RarityPresents> {
  public:
    static void Describe(Description& d) {
        d.Field("cell", &GachaItemRarityCell::_cell).Has(MEMBERS(GachaItemRarityCell, _rarity, _gridView));
    }

    void UpdateContent(const RarityPresents& group) override {
        _rarity->SetText(RarityText(group.Rarity));
        // A row can be given another group later, so the cells of the former one go first;
        // otherwise the new items would be added behind them.
        _gridView->DestroyChildren();
        for (const ItemProbability& item : group.Presents)
            _gridView->AddChild(_cell->Root().MakeCopy()).Get<GachaItemGridCell>()->UpdateContent(item);
    }

    float WantedHeight(const RarityPresents& group) override {
        constexpr size_t columns = 4, line = 160, heading = 80;
        // The division rounds up to whole lines before it is multiplied. Four items need one line,
        // 160 + 80 = 240; a fifth opens a second, 2 * 160 + 80 = 400.
        return float((group.Presents.size() + columns - 1) / columns * line + heading);
    }

  private:
    TemplateRef _cell;
    Ref<Label> _rarity;
    Ref<Node> _gridView;
};
REGISTER_COMPONENT(GachaItemRarityCell);

// All that one gacha can give, and how often.
class GachaItemListController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(GachaItemListController, _status, _subtitle, _probability1, _probability2,
                      _probability3, _probability4, _probability5, _tab, _cardList, _avatarList,
                      OnClickProbabirityModal));
    }

  private:
    ScreenPlan Plan() override {
        // The way back carries the tab index this screen was given, so the gacha screen opens on
        // that tab again.
        return ScreenPlan()
            .Packages(PackageTextureCard, PackageTextureAvatar)
            .Masters(GachaMasters())
            .User("gacha/list")
            .User("user/statusmin")
            .Header("GACHA_ITEMLIST_TITLE", Back::To(GachaRoute, {.tab = Given(LineupRoute).tabIndex}))
            .Footer();
    }

    void Build(const Replies& replies) override {
        const Gacha& gacha = Given(LineupRoute).gacha;
        _status->SetGachaStatusText(UserStatus::Of(replies));
        _subtitle->SetText(Localize("GACHA_PROBABILITY_SUBTITLE", gacha.Name));
        int64_t rarity = 0;
        // The count goes up before it is used, so the first label shows rarity 1 and the last
        // rarity 5. The order of the labels here is what ties them to their rarities.
        for (const auto& label : {_probability1, _probability2, _probability3, _probability4, _probability5})
            label->SetText(ProbabirityFormat(gacha, ++rarity));

        std::vector<ItemProbability> lineup = LineupOf(gacha);
        _cardList->Show(GroupByRarity(lineup, true));
        _avatarList->Show(GroupByRarity(lineup, false));
        // A gacha without cards would otherwise open on an empty list.
        if (_cardList->Count() == 0) _tab->SwitchTab(1);
    }

    Routine<> OnClickProbabirityModal() {
        co_await Ask<GachaProbabilityModal_Diamond>(Given(LineupRoute).gacha);
    }

    Ref<GachaStatusController> _status;
    Ref<Label> _subtitle;
    Ref<Label> _probability1, _probability2, _probability3, _probability4, _probability5;
    Ref<Tabs> _tab;
    Ref<List> _cardList;
    Ref<List> _avatarList;
};
REGISTER_COMPONENT(GachaItemListController);

}  // namespace
}  // namespace rosarium::gacha
