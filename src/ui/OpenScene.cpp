#include "ui/OpenScene.h"

#include <algorithm>
#include <span>

#include "core/IUIManager.h"

namespace rosarium {
namespace {

// clang-format off
// The way back leads to these …
constexpr std::string_view recorded[] = {
    "DownLoadingScene", "movie", "BootScene", "TakeOverScene", "TakeOverSettingScene", "MyProfileScene",
    "MyPageScene", "NoticeScene", "PrivateNoticeScene", "ChangePartnerScene", "DeckOrganizeScene",
    "ConfigHelpScene", "EventTopScene", "BasicWebviewScene", "AvatarTopScene", "AvatarClosetScene",
    "AvatarLoadScene", "AvatarSellScene", "MyAvatarClothesScene", "PartnerAvatarClothesScene",
    "RoomAvatarClothesScene", "MyAvatarShopScene", "PartnerAvatarShopScene", "EventScenarioEventTopScene",
    "EventScenarioEventMypageScene", "EventScenarioEventStoryScene", "EventScenarioEventMissionScene",
    "EventScenarioEventChangePartnerScene", "EventScenarioEventParameterHistoryScene",
    "EventScenarioEventEpilogShopScene", "EventScenarioEventLoveItemScene", "MinigameTopScene",
    "MiniGameHistoryScene", "BonusMinigameTopScene", "EventScenarioEventMinigameTopScene",
    "EventScenarioEventMinigameFriendSelectScene", "EventScenarioEventMiniGameHistoryScene",
    "EventScenarioEventBonusMinigameTopScene", "FriendTopScene", "FriendListScene", "FriendSearchScene",
    "FriendApplicateScene", "FriendApplovalPendingScene", "FriendHistoryScene", "FriendBlacklistScene",
    "EventScenarioEventFriendTopScene", "EventScenarioEventFriendListScene",
    "EventScenarioEventFriendSearchScene", "EventScenarioEventFriendApplicateScene",
    "EventScenarioEventFriendApplovalPendingScene", "EventScenarioEventFriendHistoryScene",
    "EventCollectEventMypageScene", "EventCollectEventChangePartnerScene", "EventCollectEventBonusListScene",
    "EventCollectEventCollectItemHistoryScene", "EventCollectEventRankingScene", "ElectEventMypageScene",
    "ElectEventBonusListScene", "ElectEventCollectItemHistoryScene", "RankingScene", "MonthlyRankingScene",
    "ElectEventRankingScene", "EventScenarioEventRankingScene", "EventScenarioEventCharaRankingScene",
    "EventScenarioEventBonusListScene", "ItemBoxScene", "PresentBoxScene", "PresentBoxHistoryScene",
    "ShopScene", "ItemShopScene", "FriendshipItemScene", "BarterstampScene", "BarterstampHistoryScene",
    "TicketExchangeScene", "TicketExchangeHistoryScene", "GemShopScene", "GachaScene", "GachaAnimationScene",
    "GachaResultScene", "GachaItemListScene", "CombinedsaleScene", "ScenariosaleScene", "CardShopScene",
    "PanelmissionScene", "CollectionScene", "CollectionCardScene", "CollectionStillScene",
    "CollectionLetterScene", "CollectionVoiceScene", "CollectionSavedStoryScene", "CollectionStrategyScene",
    "CollectionMyPageFrameScene", "CollectionGlossaryScene", "CollectionMovieScene"
};

// … and passes over these.
constexpr std::string_view passing[] = {
    "TitleScene", "NameEntryScene", "StoryScene", "PrologueStoryScene", "SimpleStoryPlayerScene",
    "MinigameEffectScene", "MinigameResultScene", "BonusMinigameEffectScene", "BonusMinigameResultScene",
    "EventScenarioEventMinigameEffectScene", "EventScenarioEventMinigameResultScene",
    "EventScenarioEventBonusMinigameEffectScene", "EventScenarioEventBonusMinigameResultScene",
    "FriendProfileScene", "EventScenarioEventFriendProfileScene", "EventCollectEventTouchGameScene",
    "EventCollectEventScratchGameScene", "MissionScene"
};
// clang-format on

// These are there before anybody could read a hint.
constexpr std::string_view quick[] = {"EventTopScene", "ShopScene", "CollectionScene", "GachaScene"};

bool IsIn(std::span<const std::string_view> scenes, const std::string& name) {
    return std::ranges::find(scenes, name) != scenes.end();
}

}  // namespace

bool IsKnownScene(const std::string& name) { return IsIn(recorded, name) || IsIn(passing, name); }

void OpenScene(const std::string& name, SceneArgument argument) {
    auto load = [=, isAddScene = IsIn(recorded, name)] {
        AppSceneManager::Instance().LoadScene(name, isAddScene, argument);
    };
    UIManager::Instance().FadeOut(load,
                                  IsIn(quick, name) ? SandTimerOption::Disable : SandTimerOption::Default);
}

}  // namespace rosarium
