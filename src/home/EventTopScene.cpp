/*
 * Shows the events that are on, with promotions among them, and runs the action of the row that is
 * tapped. BuildRoutine gathers the banners and both promotions into _rows once; ChangeTab copies
 * from there into _shown what the tab lets through. The list is filled from _shown, and taps are
 * looked up there too, so the two must stay in step. Each cell loads the picture of a promotion by
 * itself.
 */
#include "assets/packages/Packages.h"
#include "engine/view/Label.h"
#include "home/EventTopRows.h"
#include "ui/Screen.h"
#include "ui/views/List.h"
#include "ui/views/Tabs.h"

namespace rosarium::home {
namespace {

class EventTopCell : public ListViewCell<EventTopRow> {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventTopCell, _image, _roundImage, _description, _limitText, _inSessionText, _roundMark,
                      _bannerAppealAnim, _revivalIcon));
    }

    void UpdateContent(const EventTopRow& row) override {
        _description->SetText(row.Description);
        _limitText->SetText(row.ToLimitFormat());
        // A promotion is kept from this mark whatever its dates say, for its Banner fields are
        // mostly defaults.
        _inSessionText->SetActive(!row.isPromotion && row.InDefilePeriod());
        _roundMark->SetActive(row.isPromotion);
        _bannerAppealAnim->SetActive(row.ImportantFlg != 0);
        _revivalIcon->SetActive(row.RevivalFlg != 0);
        ShowPicture(row);
    }

  private:
    void ShowPicture(const EventTopRow& row) {
        // A cell may be given another row while a picture is still on its way. The old download is
        // stopped first, or it could land on the new row.
        _download.Stop();
        // Hidden for every row at first, so the round picture of an earlier row does not show
        // through.
        _roundImage->GetNode().SetActive(false);
        if (!row.isPromotion) return _image->Show(row.File());
        // A promotion has no banner file; the earlier banner is cleared while its own picture
        // loads.
        _image->Clear();
        _download = StartRoutine(BvRoundBannerRequest::DownloadRoundBannerImage(row.ImageURL, _roundImage));
    }

    Ref<Picture> _image;
    Ref<Image> _roundImage;
    Ref<Label> _description;
    Ref<Label> _limitText;
    Ref<Node> _inSessionText;
    Ref<Node> _roundMark;
    Ref<Node> _bannerAppealAnim;
    Ref<Node> _revivalIcon;
    RoutineHandle _download;
};
REGISTER_COMPONENT(EventTopCell);

// All that is on at present. The server decides where each banner leads.
class EventTopSceneController : public Screen {
  public:
    static void Describe(Description& d) {
        d.Has(MEMBERS(EventTopSceneController, _list, ChangeTab, OnPressContents));
    }

  private:
    ScreenPlan Plan() override {
        return ScreenPlan()
            .Packages(PackageTextureBanner)
            .User("banner/list")
            .Header("EVENT_TOP_TITLE", Back::None())
            .Footer();
    }

    Routine<> BuildRoutine(const Replies& replies) override {
        Json lists = replies["banner/list"];
        if (auto endpoint = RoundURL(lists)) {
            // The page is asked for before the wait for the round begins, so the two requests
            // overlap. Both are awaited before the rows are made, because _page is written by the
            // other routine. Without an endpoint both stay empty and the list has only banners.
            RoutineHandle page = StartRoutine(RequestPage(*endpoint));
            _round = co_await BvRoundBannerRequest::RequestRoundBanner(*endpoint);
            co_await page;
        }
        _rows = MakeEventTopRows(Banner::Make(lists, Banner::EventList, replies.Timestamp()), _round, _page);
        ChangeTab(0);
    }

    Routine<> RequestPage(std::string endpoint) {
        _page = co_await BvRoundBannerRequest::RequestWebBrowserBanner(std::move(endpoint));
    }

    void ChangeTab(int tab) {
        // The tab is the index here, from 0 to 3. The null of tab 0 means no filter, so promotions
        // appear there alone; tab 1 keeps only the banners of type event.
        constexpr const char* filterTypes[] = {nullptr, "event", "gacha", ""};
        // Starts from the full list each time, so what one tab leaves out is back on the next.
        _shown = _rows;
        if (const char* type = filterTypes[tab])
            std::erase_if(_shown, [&](auto& row) { return row.isPromotion || row.FilterType != type; });
        _list->Show(_shown);
        _list->GoToTop();
    }

    // The index counts the rows of the current tab, so it must be looked up in _shown and not in
    // _rows.
    void OnPressContents(int index) { ActionRunner::Run(_shown.at(index).Scene, *this); }

    Ref<List> _list;
    Option<BvRoundBannerResult> _round;
    Option<BvRoundWebBrowserBannerResult> _page;
    std::vector<EventTopRow> _rows;
    std::vector<EventTopRow> _shown;
};
REGISTER_COMPONENT(EventTopSceneController);

}  // namespace
}  // namespace rosarium::home
