/*
 * Keeps the names that differ between the families in one constant table, so that shared code can
 * read a row instead of branching on the family.
 */
#include "events/state/FamilyRow.h"

#include "assets/packages/Packages.h"
#include "events/state/ActionNames.h"

namespace rosarium {

// The reference points into a static table and stays good for the whole run. Within a row the
// initializers must follow the order of the fields in FamilyRow, as the language demands of
// designated ones. The elect row has its own scenes and text prefix but shares the help folder,
// banner action and appeal action of the collect row.
const FamilyRow& RowOf(EventFamily family) {
    // Constant, because the actions take their names from it before `main`.
    static constexpr FamilyRow rows[] = {
        {.package = PackageTextureScenarioevent,
         .mypageAction = "scenarioevent_mypage",
         .mypageScene = "EventScenarioEventMypageScene",
         .bonusListScene = "EventScenarioEventBonusListScene",
         .historyScene = "EventScenarioEventParameterHistoryScene",
         .rankingScene = "EventScenarioEventRankingScene",
         .helpFolder = "event/scenario_event/",
         .helpBgm = "EventScenarioEventHelpScene",
         .bannerAction = ActionNames::EventBannerList,
         .appealSaveAction = "event/appeal/save",
         .textPrefix = "SCENARIO_EVENT_"},
        {.package = PackageTextureCollectevent,
         .mypageAction = "collectevent_mypage",
         .mypageScene = "EventCollectEventMypageScene",
         .bonusListScene = "EventCollectEventBonusListScene",
         .historyScene = "EventCollectEventCollectItemHistoryScene",
         .rankingScene = "EventCollectEventRankingScene",
         .helpFolder = "event/collect_event/",
         .helpBgm = "EventCollectEventHelpScene",
         .bannerAction = ActionNames::CollectBannerList,
         .appealSaveAction = "collect/appeal/save",
         .textPrefix = "COLLECT_EVENT_"},
        {.package = PackageTextureElectEvent,
         .mypageAction = "electevent_mypage",
         .mypageScene = "ElectEventMypageScene",
         .bonusListScene = "ElectEventBonusListScene",
         .historyScene = "ElectEventCollectItemHistoryScene",
         .rankingScene = "ElectEventRankingScene",
         .helpFolder = "event/collect_event/",
         .helpBgm = "ElectEventHelpScene",
         .bannerAction = ActionNames::CollectBannerList,
         .appealSaveAction = "collect/appeal/save",
         .textPrefix = "ELECT_EVENT_"},
    };
    // The enum's value is the index, unchecked, so the rows must stand in the order of
    // EventFamily, and a new family needs a row before it is passed here.
    return rows[static_cast<size_t>(family)];
}

}  // namespace rosarium
