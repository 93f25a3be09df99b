/*
 * Asks the server whether a set sale is to be promoted at a given place, and offers it in a
 * dialog. ApiAppealCombinedSaleGet gives the sale or nothing; Show takes that sale, sends its
 * appeal code to the server, opens the dialog and waits. The dialog works on its own copy of the
 * status and hands back how the last purchase went through a shared OfferEnd.
 */
#include "purchase/sales/AppealCombinedsaleUtil.h"

#include <memory>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "foundations/Period.h"
#include "purchase/sales/ItemCellController.h"
#include "purchase/sales/SaleOffer.h"
#include "records/Banner.h"
#include "ui/InputPause.h"
#include "ui/OpenScene.h"

namespace rosarium {
namespace {

JsonValue::Object AppealPlace(const std::string& displaySceneKey, const std::string& eventCd) {
    JsonValue::Object asked{{"display_scene_key", displaySceneKey}};
    if (!eventCd.empty()) asked.emplace_back("event_cd", eventCd);
    return asked;
}

// The appeal is taken by value, because Show starts this routine without waiting for it. The reply
// is not looked at.
Routine<> ApiAppealCombinedSaleSave(AppealCombinedsaleGet appeal) {
    JsonValue::Object asked = AppealPlace(appeal.displaySceneKey, appeal.eventCd);
    asked.emplace_back("appeal_combinedsale_cd", appeal.appealCombinedsaleCd);
    co_await Call(User("appealcombinedsale/save", asked));
}

class AppealCombinedsaleModalController : public Modal {
  public:
    struct Content {
        AppealCombinedsaleGet appeal;
        UserStatus status;
        Option<Banner> banner;
        // Content is copied on its way into the dialog; the pointer lets the copies share the one
        // value that Show reads afterwards.
        std::shared_ptr<OfferEnd> end;  // of the last purchase that was tried
    };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(AppealCombinedsaleModalController, _headline, _itemCell, OnClickDetail));
    }

    void Fill(const Content& content) {
        _content = content;
        _itemCell->SetupItemCell(content.appeal.item);
        StartRoutine(ShowHeadline());
    }

  private:
    // The sale's own headline is tried first. Whether the banner has to take its place is known
    // only once loading has ended without a sprite.
    Routine<> ShowHeadline() {
        _headline->Show(HeadlineOf(_content.appeal.item.saleCd));
        co_await _headline->Loading();
        if (!_headline->GetSprite() && _content.banner) _headline->Show(_content.banner->File());
    }

    Routine<> OnClickDetail() {
        Offer offer = OfferOf(_content.appeal.item, _content.status);
        offer.order.scene_key = _content.appeal.displaySceneKey;
        OfferEnd end = co_await OfferForSale(offer, _content.status);
        // Declining leaves the dialog open and the recorded end untouched. A failure is recorded
        // but leaves the dialog open for another try; a purchase closes it.
        if (end == OfferEnd::Declined) co_return;
        *_content.end = end;
        if (end != OfferEnd::Failed) Close();
    }

    Content _content;
    Ref<Picture> _headline;
    Ref<ItemCellController> _itemCell;
};
REGISTER_COMPONENT(AppealCombinedsaleModalController);

}  // namespace

Routine<Option<AppealCombinedsaleGet>> AppealCombinedsaleUtil::ApiAppealCombinedSaleGet(
    std::string displaySceneKey, std::string eventCd) {
    using Result = Option<AppealCombinedsaleGet>;
    constexpr const char* action = "appealcombinedsale/get";
    InputPause pause;
    Replies replies = co_await Masters::LoadBeside(MasterSet::Of<CombinedsaleMst>(),
                                                   User(action, AppealPlace(displaySceneKey, eventCd)));
    // A failed call ends the routine here, so an empty result means that there is nothing to
    // promote.
    if (!replies) co_await EndRoutine();
    Json due = replies[action], sale = due["combinedsale"];
    bool isRunning = InPeriod(replies.Timestamp(), sale.GetAsLong("start", 0), sale.GetAsLong("end", 0),
                              PeriodEnd::OutsideOrNone);
    auto master = Masters::Find<CombinedsaleMst>(sale.GetAsString("combinedsale_cd"));
    auto terms = sale["combinedsale_item"].As<SaleItem::Terms>();
    // The server has to want it shown, the sale has to be running by the reply's timestamp, and
    // both its master row and its terms have to be there.
    if (due.GetAsInt("disp_flg", 0) != 1 || !isRunning || !master || !terms) co_return Result();
    auto item = SaleItem::Of(SaleKind::Set, *master, *terms);
    if (!item) co_return Result();

    // The textures are fetched last, when it is certain that there is a sale to return.
    co_await PackageSet{PackageTextureShopCombinedsale, PackageTextureBanner}.Need();
    co_return Result({displaySceneKey, eventCd, due.GetAsString("appeal_combinedsale_cd"), *item});
}

Routine<bool> AppealCombinedsaleUtil::Show(AppealCombinedsaleGet appeal, UserStatus status, Json banners) {
    (void)ForemostCanvasController::Instance().StartRoutine(ApiAppealCombinedSaleSave(appeal));
    // Starts as Declined, so that closing the dialog without trying a purchase reads as such.
    auto end = std::make_shared<OfferEnd>(OfferEnd::Declined);
    co_await Ask<AppealCombinedsaleModalController>({.appeal = appeal,
                                                     .status = status,
                                                     .banner = Banner::OfSale(banners, appeal.item.saleCd),
                                                     .end = end});
    // The second button of the finish dialog leads to the present box, and Show then gives no
    // result.
    if (*end == OfferEnd::BoughtAndGoesOn) {
        OpenScene("PresentBoxScene");
        co_await EndRoutine();
    }
    // True after a failed purchase as well as a completed one. The status was passed by value, so
    // the caller's own does not have the new totals.
    co_return *end != OfferEnd::Declined;
}

}  // namespace rosarium
