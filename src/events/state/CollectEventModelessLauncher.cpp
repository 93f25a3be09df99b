/*
 * Shows a toast when an item has been won, and leads the player on when it is tapped. Launch reads
 * the item from the replies, loads the masters, the banners and the thumbnail, and then hands the
 * finished toast to the UIManager. The target of the tap is settled beforehand: the election page
 * if an election is running and has a banner, otherwise the event itself.
 */
#include "events/state/CollectEventModelessLauncher.h"

#include <algorithm>

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "core/IUIManager.h"
#include "core/net/WWWClientConf.h"
#include "events/state/ActionNames.h"
#include "events/state/CollectStatus.h"
#include "events/state/EventManager.h"
#include "events/state/FamilyRow.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "records/Banner.h"
#include "records/ItemMst.h"
#include "ui/OpenScene.h"
#include "ui/services/BasicWebview.h"
#include "ui/shell/ModelessController.h"

namespace rosarium::CollectEventModelessLauncher {
namespace {

std::string MakeMessage(const collect::ItemInfo& info) {
    std::string message;
    for (const auto& acquisition : info.acquisition_list) {
        // Recognizes the first entry by its address, which works only because the loop takes
        // references. Texts "A" and "B" give "A\nB" with no break at the end.
        if (&acquisition != &info.acquisition_list.front()) message += '\n';
        message += acquisition.acquisition_text;
    }
    return message;
}

// While any election runs, its banner says where the votes are cast.
Option<BasicWebviewParam> FindElectionPage(const Replies& banners) {
    // The time comes from the banner reply and is captured once, so all events are judged by the
    // same moment.
    auto isElection = [now = banners.Timestamp()](const CollectEvent& event) {
        return event.election_flg == 1 && event.isActive(now);
    };
    // Without a running election the banners are not searched, even if one of them still points to
    // an election page.
    if (std::ranges::none_of(CollectEventManager::EventList(), isElection)) return {};
    for (const Banner& banner : Banner::All(banners["banner/list"], Banner::EventList)) {
        const Json& param = banner.Scene.Param;
        // An election banner is known by the key in its storage. The first one in the list is
        // taken.
        if (param["storage"].GetAsString("_key") != "_election") continue;
        BasicWebviewParam page;
        // The banner's url is a pattern into which the site's address is put.
        page.url = Format(param.GetAsString("url"), WWWClientConf::Instance().webviewSiteUrl);
        page.title = param.GetAsString("title");
        page.storage = {{"_election", param["storage"].GetAsString("_value")}};
        page.onPressBackButton = [] { OpenScene("MyPageScene"); };
        return page;
    }
    return {};
}

// The toast outlives the screen that showed it.
std::function<void()> OnClickModeless(EventFamily family, std::string eventCode,
                                      Option<BasicWebviewParam> election) {
    // Captures copies, since the tap may come long after the function that made this has returned.
    return [=] {
        UIManager::Instance().InputNG();
        // The election page takes precedence; the event is entered only when there is none.
        if (election) return BasicWebview::ChangeScene(*election, false);
        // The UIManager stands in as the component because the screen that was open may be gone.
        // The cast to a reference throws if it is no Component.
        SceneMove::EnterEvent(family, eventCode, dynamic_cast<Component&>(UIManager::Instance()));
    };
}

}  // namespace

Routine<> Launch(Replies replies) {
    auto info = replies.As<collect::ItemInfo>(ActionNames::CollectItemInfo);
    // Decided before anything is loaded, so replies without an item or a text cost no request.
    if (info.item_cd.empty() || info.acquisition_list.empty()) co_return;
    // The rows looked up below need both masters, and the banners are fetched along with them. If
    // that fails, no toast appears.
    Replies banners =
        co_await Masters::LoadBeside(MasterSet::Of<ItemMst, CollectEvent>(), User("banner/list"));
    if (!banners) co_return;
    // Must be finished before the thumbnail is loaded from this package.
    co_await PackageSet{PackageTextureItem}.Need();

    EventFamily family = Masters::Row<CollectEvent>(info.event_cd).HomeFamily();
    ModelessParam toast;
    toast.Thumbnail = co_await PackageTextureItem.LoadSprite("thumbnail/" + info.item_cd + ".png");
    toast.Title = Localize(RowOf(family).Key("COLLECT_ITEM_GET_MODELESS_TITLE_FORMAT"),
                           Masters::Row<ItemMst>(info.item_cd).item_name);
    toast.Message = MakeMessage(info);
    toast.ItemCode = info.item_cd;
    // The election page is looked up now, not at the tap, so the toast keeps its target even if
    // the election ends in between.
    toast.OnClick = OnClickModeless(family, info.event_cd, FindElectionPage(banners));
    UIManager::Instance().ShowModeless(toast);
}

}  // namespace rosarium::CollectEventModelessLauncher
