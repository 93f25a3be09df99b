/*
 * Walks through the game's scenes by taps, along a table that gives for each scene the one before
 * it and the taps between the two. ScenesUpTo follows that table backwards to the home or title
 * screen, and Ends picks the scenes at which it stops, so that one walk to each of these also
 * passes the scenes on its way. Each walk readies the server for its whole route, opens the first
 * scene and goes on from there. A last test holds the table against the sample of scenes, because
 * the walks cannot notice a scene that the table leaves out.
 */
#include <gtest/gtest.h>

#include <map>

#include "localgame/Events.h"
#include "localgame/Visit.h"
#include "tests/journeys/RouteReader.h"
#include "tests/journeys/SceneSample.h"
#include "tests/journeys/Wanderer.h"
#include "tests/minigames/EarnDates.h"

// The map of the game: for every scene, from which one it is reached, and by which taps.
namespace {

// The two starting points have no entry of their own in the table. That is what ends the walk back
// in ScenesUpTo: with an entry for either, routes would begin further back, and two entries that
// named each other would keep it going for ever.
constexpr auto home = "MyPageScene";
constexpr auto title = "TitleScene";

// One step, not a whole route: the taps start in `from`, which has its own entry unless it is home
// or title. A new scene therefore needs only its last step.
struct Way {
    std::string from;
    // May be empty when the scene comes by itself, as MinigameResultScene does after
    // MinigameEffectScene; the walk then only waits for it. The views point at string literals, so
    // nothing has to keep their text alive.
    std::vector<std::string_view> taps;
    // For a scene that the regular player's today does not offer.
    void (*prepare)(localgame::Server&) = nullptr;
};

// Sets where the player stands in the story before she reads on, so that reading leads to
// MissionScene. FriendshipItemScene, which lies behind it, needs no preparation of its own,
// because a route runs those of all its scenes.
void BeforeALessonMission(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) { RouteReader::PlaceAt(visit, "sorei_2_1"); });
}

// Puts a fixed answer in place of the server's own for this action. With it the step from home to
// SimpleStoryPlayerScene needs no tap.
void WithAnEntryFlash(localgame::Server& server) {
    server.SetData("entryflash/get", R"({"entryflash_cd": "spring", "story_ticket_cd": "sorei_digest"})");
}

// Clears what she has done in the first running scenario event. The same tap in EventTopScene then
// opens EventScenarioEventTopScene, where otherwise it opens EventScenarioEventMypageScene. at(0)
// throws when no such event is running, so the test data must have one.
void BeforeTheInvitation(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) {
        localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0).hers = {};
    });
}

// clang-format off
const std::map<std::string, Way> ways{
    {"movie", {title, {"_notice", "同意する", "オープニング"}}},
    {"TakeOverScene", {title, {"_notice", "同意する", "データ引き継ぎ"}}},

    {"StoryScene", {home, {"物語を読む"}}},
    {"MissionScene", {"StoryScene", {"_prompt", "読む"}, BeforeALessonMission}},
    {"FriendshipItemScene", {"MissionScene", {"_clickTarget", "アイテム"}}},
    {"PrivateNoticeScene", {home, {"_privateNoticeButton"}}},
    {"MonthlyRankingScene", {home, {"月間ランキング"}}},
    {"SimpleStoryPlayerScene", {home, {}, WithAnEntryFlash}},
    {"GemShopScene", {home, {"_magicStoneButton"}}},
    {"EventTopScene", {home, {"イベント"}}},

    // The menu.
    {"ChangePartnerScene", {home, {"_menuButton", "パートナーを選ぶ"}}},
    {"PanelmissionScene", {home, {"_menuButton", "ミッション"}}},
    {"RankingScene", {home, {"_menuButton", "ランキング"}}},
    {"NoticeScene", {home, {"_menuButton", "ランキング/お知らせ"}}},
    {"MyProfileScene", {home, {"_menuButton", "プロフィール"}}},
    {"ConfigHelpScene", {home, {"_menuButton", "設定・ヘルプ"}}},
    {"TakeOverSettingScene", {"ConfigHelpScene", {"データ引き継ぎ"}}},
    {"BasicWebviewScene", {"ConfigHelpScene", {"ヘルプ"}}},
    {"PresentBoxScene", {home, {"_menuButton", "プレゼント"}}},
    {"PresentBoxHistoryScene", {"PresentBoxScene", {"履歴"}}},
    {"ItemBoxScene", {home, {"_menuButton", "持ち物"}}},
    {"TicketExchangeScene", {"ItemBoxScene", {"引換券/使う", "_yes"}}},
    {"TicketExchangeHistoryScene", {"TicketExchangeScene", {"_history"}}},
    {"BarterstampScene", {home, {"_menuButton", "スタンプ交換"}}},
    {"BarterstampHistoryScene", {"BarterstampScene", {"_history"}}},

    {"FriendTopScene", {home, {"_menuButton", "フレンド"}}},
    {"FriendListScene", {"FriendTopScene", {"フレンド一覧"}}},
    {"FriendSearchScene", {"FriendTopScene", {"フレンドをさがす"}}},
    {"FriendApplovalPendingScene", {"FriendTopScene", {"届いた申請"}}},
    {"FriendApplicateScene", {"FriendTopScene", {"送った申請"}}},
    {"FriendHistoryScene", {"FriendTopScene", {"メッセージ"}}},
    {"FriendProfileScene", {"FriendListScene", {"_face"}}},
    {"FriendBlacklistScene", {"FriendListScene", {"メニュー", "ブロックリスト"}}},

    {"AvatarTopScene", {home, {"着せかえ"}}},
    {"MyAvatarClothesScene", {"AvatarTopScene", {"着がえる"}}},
    {"PartnerAvatarClothesScene", {"AvatarTopScene", {"彼の衣装"}}},
    {"RoomAvatarClothesScene", {"AvatarTopScene", {"模様がえ"}}},
    {"AvatarClosetScene", {"AvatarTopScene", {"クローゼット"}}},
    {"AvatarSellScene", {"AvatarTopScene", {"売却"}}},
    {"AvatarLoadScene", {"AvatarTopScene", {"コーデ保存"}}},

    {"MinigameTopScene", {home, {"レッスン"}}},
    {"DeckOrganizeScene", {"MinigameTopScene", {"デッキ編成"}}},
    {"MiniGameHistoryScene", {"MinigameTopScene", {"履歴"}}},
    {"MinigameEffectScene", {"MinigameTopScene", {"レッスンする"}}},
    {"MinigameResultScene", {"MinigameEffectScene", {}}},
    {"BonusMinigameTopScene", {"MinigameTopScene", {"秘密のデートへ"}, EarnDates}},
    {"BonusMinigameEffectScene", {"BonusMinigameTopScene", {"_playButton"}}},
    {"BonusMinigameResultScene", {"BonusMinigameEffectScene", {}}},

    {"ShopScene", {home, {"ショップ"}}},
    {"CombinedsaleScene", {"ShopScene", {"セット販売"}}},
    {"ScenariosaleScene", {"CombinedsaleScene", {"四人がそろう特別な物語"}}},
    {"ItemShopScene", {"ShopScene", {"アイテム"}}},
    {"CardShopScene", {"ShopScene", {"カード"}}},
    {"MyAvatarShopScene", {"ShopScene", {"わたしの衣装"}}},
    {"PartnerAvatarShopScene", {"ShopScene", {"彼の衣装"}}},

    {"GachaScene", {home, {"ガチャ"}}},
    {"GachaItemListScene", {"GachaScene", {"ラインナップ"}}},
    {"GachaAnimationScene", {"GachaScene", {"1回引く", "_yes"}}},
    {"GachaResultScene", {"GachaAnimationScene", {"_skip", "タップして結果を見る"}}},

    {"CollectionScene", {home, {"コレクション"}}},
    {"CollectionSavedStoryScene", {"CollectionScene", {"物語"}}},
    {"CollectionStillScene", {"CollectionScene", {"スチル"}}},
    {"CollectionCardScene", {"CollectionScene", {"カード"}}},
    {"CollectionVoiceScene", {"CollectionScene", {"ボイス"}}},
    {"CollectionLetterScene", {"CollectionScene", {"手紙"}}},
    {"CollectionMyPageFrameScene", {"CollectionScene", {"フレーム"}}},
    {"CollectionStrategyScene", {"CollectionScene", {"攻略の記録"}}},
    {"CollectionGlossaryScene", {"CollectionScene", {"用語集"}}},
    {"CollectionMovieScene", {"CollectionScene", {"ムービー"}}},

    // The scenario event, and the one before it, which had no vote.
    {"EventScenarioEventRankingScene", {"EventTopScene", {"結果発表「星灯りの夜会・前夜祭」"}}},
    {"EventScenarioEventTopScene", {"EventTopScene", {"物語イベント「星灯りの夜会」"}, BeforeTheInvitation}},
    {"EventScenarioEventMypageScene", {"EventTopScene", {"物語イベント「星灯りの夜会」"}}},
    {"EventScenarioEventCharaRankingScene", {"EventScenarioEventMypageScene", {"ランキング"}}},
    {"EventScenarioEventBonusListScene", {"EventScenarioEventMypageScene", {"報酬"}}},
    {"EventScenarioEventChangePartnerScene", {"EventScenarioEventMypageScene", {"menuButton", "_route"}}},
    {"EventScenarioEventEpilogShopScene", {"EventScenarioEventMypageScene", {"menuButton", "_epilog"}}},
    {"EventScenarioEventParameterHistoryScene", {"EventScenarioEventMypageScene", {"menuButton", "_history"}}},
    {"EventScenarioEventStoryScene", {"EventScenarioEventMypageScene", {"物語を読む"}}},
    {"EventScenarioEventMissionScene",
     {"EventScenarioEventTopScene", {"_entryButton", "彼と過ごす", "_yes", "物語を読む", "_prompt", "つづきを読む"}}},
    {"EventScenarioEventLoveItemScene", {"EventScenarioEventMissionScene", {"_clickTarget", "アイテム"}}},

    {"EventScenarioEventMinigameTopScene", {"EventScenarioEventMypageScene", {"レッスン"}}},
    {"EventScenarioEventMiniGameHistoryScene", {"EventScenarioEventMinigameTopScene", {"履歴"}}},
    {"EventScenarioEventMinigameFriendSelectScene", {"EventScenarioEventMinigameTopScene", {"_lessonButton"}}},
    {"EventScenarioEventMinigameEffectScene", {"EventScenarioEventMinigameFriendSelectScene", {"ひとりで"}}},
    {"EventScenarioEventMinigameResultScene", {"EventScenarioEventMinigameEffectScene", {}}},
    {"EventScenarioEventBonusMinigameTopScene",
     {"EventScenarioEventMinigameTopScene", {"秘密のデートへ"}, EarnDates}},
    {"EventScenarioEventBonusMinigameEffectScene", {"EventScenarioEventBonusMinigameTopScene", {"_playButton"}}},
    {"EventScenarioEventBonusMinigameResultScene", {"EventScenarioEventBonusMinigameEffectScene", {}}},

    {"EventScenarioEventFriendTopScene", {"EventScenarioEventMypageScene", {"menuButton", "_friend"}}},
    {"EventScenarioEventFriendListScene", {"EventScenarioEventFriendTopScene", {"フレンド一覧"}}},
    {"EventScenarioEventFriendSearchScene", {"EventScenarioEventFriendTopScene", {"フレンドをさがす"}}},
    {"EventScenarioEventFriendApplovalPendingScene", {"EventScenarioEventFriendTopScene", {"届いた申請"}}},
    {"EventScenarioEventFriendApplicateScene", {"EventScenarioEventFriendTopScene", {"送った申請"}}},
    {"EventScenarioEventFriendHistoryScene", {"EventScenarioEventFriendTopScene", {"メッセージ"}}},
    {"EventScenarioEventFriendProfileScene", {"EventScenarioEventFriendListScene", {"_face"}}},

    {"EventCollectEventMypageScene", {"EventTopScene", {"収集イベント「薔薇のお茶会」"}}},
    {"EventCollectEventRankingScene", {"EventCollectEventMypageScene", {"ランキング"}}},
    {"EventCollectEventChangePartnerScene", {"EventCollectEventMypageScene", {"パートナー"}}},
    {"EventCollectEventBonusListScene", {"EventCollectEventMypageScene", {"menu", "_bonus"}}},
    {"EventCollectEventCollectItemHistoryScene", {"EventCollectEventMypageScene", {"menu", "_history"}}},
    {"EventCollectEventTouchGameScene", {"EventCollectEventMypageScene", {"ふれあい"}}},
    {"EventCollectEventScratchGameScene", {"EventCollectEventTouchGameScene",
     {"まとめて", "_yes", "_bulkTouchInteraction", "まとめて", "_yes", "_bulkTouchInteraction", "手伝う"}}},

    {"ElectEventMypageScene", {"EventTopScene", {"投票イベント「宵月総選挙」"}}},
    {"ElectEventRankingScene", {"ElectEventMypageScene", {"ランキング"}}},
    {"ElectEventBonusListScene", {"ElectEventMypageScene", {"menu", "_bonus"}}},
    {"ElectEventCollectItemHistoryScene", {"ElectEventMypageScene", {"menu", "_history"}}},
};
// clang-format on

// From the title or the home screen to that scene.
std::vector<std::string> ScenesUpTo(std::string scene) {
    // Built from the end: FriendshipItemScene gets MissionScene put before it, then StoryScene,
    // then MyPageScene, which has no entry and ends the loop. The result runs in walking order,
    // with the start in front and the wanted scene last. A circle in the table would never end
    // here.
    std::vector<std::string> scenes{scene};
    for (; ways.contains(scene); scene = ways.at(scene).from)
        scenes.insert(scenes.begin(), ways.at(scene).from);
    return scenes;
}

// Those from which no way leads on: the others lie on the way to one of these.
std::vector<std::string> Ends() {
    // StoryScene is no end, for MissionScene is reached from it, nor is MissionScene, for
    // FriendshipItemScene comes after it; that last one is kept. Every scene is compared with the
    // whole table, which is small enough for that.
    std::vector<std::string> ends;
    for (auto& [scene, _] : ways) {
        auto leadsOn = [&scene](auto& entry) { return entry.second.from == scene; };
        if (std::ranges::none_of(ways, leadsOn)) ends.push_back(scene);
    }
    return ends;
}

// The parameter is the name of the scene at the end of a route.
class Ways : public testing::TestWithParam<std::string> {};

// Takes one route from its start to its end in a single journey, so a scene is reached in the
// state that the earlier taps have left.
TEST_P(Ways, LeadThereByTaps) {
    // Has to outlive `ahead` and the lambda below, which both refer to these strings without
    // copying them.
    std::vector<std::string> scenes = ScenesUpTo(GetParam());
    // Leaves out the start, which is opened and not tapped to. It has no entry either, so ways.at
    // would throw for it.
    auto ahead = std::span(scenes).subspan(1);
    // Runs the preparations of the whole route together, in the order of the route, and not each
    // one just before its scene. One that is meant for a late scene must therefore leave the way
    // through the earlier ones open.
    Wanderer she(JourneySetup{.prepare = [&](localgame::Server& server) {
        for (const std::string& scene : ahead)
            if (auto prepare = ways.at(scene).prepare) prepare(server);
    }});
    // The front is home or title, wherever the walk back has ended.
    she.Open(scenes.front());
    // Both checks are ASSERT, because after a failed step the next taps would be looked for in the
    // wrong scene and would only add misleading failures. The first check is about finding and
    // making the taps, the second about arriving.
    for (const std::string& scene : ahead) {
        ASSERT_TRUE(she.Go(ways.at(scene).taps)) << "on the way to " << scene;
        ASSERT_TRUE(she.GetToScene(scene));
    }
}

// One test for each end, named after its scene, so that a single route can be picked by a filter.
// GoogleTest wants such names unique and made of letters, digits and underscores, which binds the
// keys of the table too.
INSTANTIATE_TEST_SUITE_P(To, Ways, testing::ValuesIn(Ends()), [](auto& scene) { return scene.param; });

// The walks draw their routes from the table itself, so a scene without an entry would go untested
// in silence. This fails as soon as the sample has a scene that is neither in the table nor among
// those of the first run.
TEST(TheWays, LeaveNoSceneOut) {
    // A newcomer passes these on her first evening (FirstEveningTest.cpp).
    const std::set<std::string> ofTheFirstRun{title, "DownLoadingScene", "NameEntryScene",
                                              "PrologueStoryScene", home};
    // Home and title have to be in the list of exceptions, since the table knows them only as
    // places to start from.
    for (const std::string& scene : SceneSample::Scenes())
        EXPECT_TRUE(ways.contains(scene) || ofTheFirstRun.contains(scene)) << "no way leads to " << scene;
}

}  // namespace
