/*
 * Gives the request paths of the events one spelling, shared by the code that sends a request and
 * the code that looks up its reply. The paths fall into two groups by prefix: "event/" for the
 * scenario event and "collect/" for the two others. As constexpr values at namespace scope they
 * have internal linkage, so several sources can include them without a clash.
 */
#pragma once

// The user actions of the events. All but CollectItemInfo carry the event's code as "event_cd".
namespace rosarium::ActionNames {

// The scenario event.
constexpr auto EventUserStatus = "event/user/status";
constexpr auto EventUserEntry = "event/user/entry";
constexpr auto EventUserBadge = "event/user/badge";
constexpr auto EventUserMypagevisited = "event/user/mypagevisited";
constexpr auto EventStoryValid = "event/story/valid";
constexpr auto EventStoryNextticket = "event/story/nextticket";
constexpr auto EventStoryList = "event/story/list";
constexpr auto EventStoryCompleteticket = "event/story/completeticket";
constexpr auto EventStoryCompletemission = "event/story/completemission";
// Not the same as the plain "banner/list", which BannerLink reads.
constexpr auto EventBannerList = "event/banner/list";
constexpr auto EventCharaChange = "event/chara/change";
constexpr auto EventDeckGet = "event/deck/get";
constexpr auto EventDeckRival = "event/deck/rival";
constexpr auto EventMinigameExec = "event/minigame/exec";
constexpr auto EventMinigameExecBonus = "event/minigame/execbonus";
constexpr auto EventMinigameHistory = "event/minigame/history";
constexpr auto EventEpilogGet = "event/epilogue/get";
constexpr auto EventBonusSpecialitem = "event/bonus/specialitem";
constexpr auto EventRankingList = "event/ranking/list";
constexpr auto EventParameterVote = "event/parameter/vote";
constexpr auto EventParameterHistory = "event/parameter/history";
// This and the next path have counterparts under "collect/" whose constants are named quite
// differently: CollectRouteRankingList and CollectUserAllRouteRanking.
constexpr auto EventRankingVoteList = "event/ranking/votelist";
constexpr auto EventRankingVoteStatus = "event/ranking/votestatus";

// The collect event and the vote event.
constexpr auto CollectBonusEarlylist = "collect/bonus/earlylist";
constexpr auto CollectItemHistory = "collect/item/history";
// CollectEventModelessLauncher reads its toast from the reply to this action.
constexpr auto CollectItemInfo = "collect/item/info";
constexpr auto CollectItemUse = "collect/item/use";
constexpr auto CollectUserAllRouteRanking = "collect/ranking/votestatus";
constexpr auto CollectRankingList = "collect/ranking/list";
constexpr auto CollectRouteRankingList = "collect/ranking/votelist";
// Begins with "collect/" in spite of its name, as the vote event shares that prefix.
constexpr auto ElectMypageSelect = "collect/mypage/select";
constexpr auto CollectTouchSelect = "collect/touch/select";
constexpr auto CollectUserStatus = "collect/user/status";
constexpr auto CollectBannerList = "collect/banner/list";

}  // namespace rosarium::ActionNames
