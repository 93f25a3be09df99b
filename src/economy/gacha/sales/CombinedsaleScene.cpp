/*
 * Shows the set sales that are running, below the banners for sales. Build takes both from the
 * replies and narrows the sales to one if the screen was opened for it; SetupScrollListView then
 * makes a cell for each banner and a block for each sale from templates. A press on an item
 * travels from its cell through the callback of the block to OnClickDetail, which makes the offer
 * and reloads or moves on to the present box.
 */
#include "assets/packages/Packages.h"
#include "engine/layout/Template.h"
#include "purchase/ShowText.h"
#include "purchase/sales/ItemCellController.h"
#include "purchase/sales/SaleOffer.h"
#include "records/Banner.h"
#include "ui/SceneArguments.h"
#include "ui/Screen.h"

namespace rosarium {
namespace {

// Shows one banner and runs its action when pressed.
class CombinedsaleBannerCell : public Component {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(CombinedsaleBannerCell, _image, _description, _limitText, _inSession, _appeal,
                      OnPressContents));
    }

    void UpdateContent(const Banner& banner) {
        // Kept because the press comes later, when the banner passed in may be gone;
        // OnPressContents reads nothing else.
        _scene = banner.Scene;
        _image->Show(banner.File());
        _description->SetText(banner.Description);
        _limitText->SetText(banner.ToLimitFormat());
        _inSession->SetActive(banner.InDefilePeriod());
        _appeal->SetActive(banner.ImportantFlg != 0);
    }

  private:
    void OnPressContents() { ActionRunner::Run(_scene, *this); }

    ActionRunner::Parameter _scene;
    Ref<Picture> _image;
    Ref<Label> _description;
    Ref<Label> _limitText;
    Ref<Node> _inSession;
    Ref<Node> _appeal;
};
REGISTER_COMPONENT(CombinedsaleBannerCell);

// One sale: its headline, its items, and a word on it.
class SetListController : public Component {
  public:
    static void Describe(Description& d) {
        d.Field("cell", &SetListController::_itemCell)
            .Has(MEMBERS(SetListController, _headline, _revivalObj, _items, _description));
    }

    // Adds cells without removing earlier ones, so it is meant to run once on a freshly made
    // block.
    void SetupSetList(const Sale& sale, std::function<void(const SaleItem&)> onClickDetail) {
        _headline->Show(HeadlineOf(sale.master.combinedsale_cd));
        _revivalObj->SetActive(sale.master.revival_flg == 1);
        ShowOrHide(*_description, sale.master.description);
        for (const SaleItem& item : sale.items) {
            auto& cell = _itemCell->Make<ItemCellController>(*_items);
            cell.SetupItemCell(item);
            // Copies both the item and the callback: the press comes after this method has
            // returned, when its reference parameters can't be relied on.
            cell.Get<Button>()->onClick.Subscribe(*this, [=] { onClickDetail(item); });
        }
    }

  private:
    TemplateRef _itemCell;
    Ref<Picture> _headline;
    Ref<Node> _revivalObj;
    Ref<Node> _items;
    Ref<Label> _description;
};
REGISTER_COMPONENT(SetListController);

// All set sales that are running; opened with a ScreenPlace, only the one of its code.
class CombinedsaleController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Field("banner", &CombinedsaleController::_bannerListCell)
            .Field("block", &CombinedsaleController::_setList)
            .Field("separator", &CombinedsaleController::_separator)
            .Has(MEMBERS(CombinedsaleController, _scrollListView, _scrollContent, _attention));
    }

  private:
    ScreenPlan Plan() override {
        // The kind of sale asked for here has to match the one that Build passes to Sale::Running.
        return ScreenPlan()
            .Packages(PackageTextureShopCombinedsale, PackageTextureBanner)
            .Masters<CombinedsaleMst>()
            .User("user/statusmin")
            .User("shop/listcombinedsale", {{"sale_mst_type", int(SaleKind::Set)}})
            .User("banner/list")
            .Header("COMBINED_SALE_TITLE", Back::To("ShopScene"))
            .Footer();
    }

    void Build(const Replies& replies) override {
        _status = UserStatus(replies);
        std::vector<Sale> sales = Sale::Running(SaleKind::Set, replies);
        // Opened without a place, the screen keeps each running sale. With a code that isn't
        // running the list ends up empty, and the notice shows instead.
        if (auto place = GivenAny().As<ScreenPlace>()) {
            std::erase_if(sales,
                          [&](const Sale& sale) { return sale.master.combinedsale_cd != place->code; });
        }
        // Decided by the sales alone: banners without a sale don't bring the list up.
        _scrollListView->SetActive(!sales.empty());
        _attention->SetActive(sales.empty());
        SetupScrollListView(Banner::Make(replies["banner/list"], Banner::SaleList, replies.Timestamp()),
                            sales);
    }

    void SetupScrollListView(const std::vector<Banner>& banners, const std::vector<Sale>& sales) {
        // Emptied first, or building the screen again would add a second set of cells below the
        // old one.
        _scrollContent->DestroyChildren();
        for (const Banner& banner : banners) {
            _bannerListCell->Make<CombinedsaleBannerCell>(*_scrollContent).UpdateContent(banner);
        }
        for (const Sale& sale : sales) {
            // Puts a separator between blocks, so three sales get two. The addresses are compared,
            // which works because the loop goes by reference; a copy would never be the first
            // element.
            if (&sale != &sales.front()) _separator->Make(*_scrollContent);
            _setList->Make<SetListController>(*_scrollContent)
                .SetupSetList(sale, [this](const SaleItem& item) { StartRoutine(OnClickDetail(item)); });
        }
    }

    // Takes the item by value, because the routine goes on long after the press that started it
    // has returned.
    Routine<> OnClickDetail(SaleItem item) {
        OfferEnd end = co_await OfferForSale(OfferOf(item, _status), _status);
        // Bought stays here and refreshes what is on sale; BoughtAndGoesOn leaves for the present
        // box, so it needs no reload. Other ends change nothing.
        if (end == OfferEnd::Bought) Reload();
        if (end == OfferEnd::BoughtAndGoesOn) OpenScene("PresentBoxScene");
    }

    UserStatus _status;
    TemplateRef _bannerListCell;
    TemplateRef _setList;
    TemplateRef _separator;
    Ref<Node> _scrollListView;
    Ref<Node> _scrollContent;
    Ref<Node> _attention;
};
REGISTER_COMPONENT(CombinedsaleController);

}  // namespace
}  // namespace rosarium
