/*
 * Plays one new player's game from the first start in a single test, whose steps run in a fixed
 * order on one journey. The steps drive the client by taps and compare what came of it with the
 * scene or with the server's records. They share the client, the server's player and the screen on
 * which the step before ended, so they can't be moved or run alone. The run ends with the first
 * step that fails.
 */
#include <gtest/gtest.h>

#include "engine/input/Button.h"
#include "events/collect/TouchMarkers.h"
#include "localgame/Friends.h"
#include "localgame/Visit.h"
#include "tests/journeys/Wanderer.h"

// The whole game in one sitting, from the first start on. Nobody helps her: the server is only looked at, no
// story is skipped, and she pays with what she has been given.
namespace {

// The journey is a base of the fixture, so that the steps can call Go, GetTo and Tap as their own,
// and member pointers to them fit the table in the test.
struct FirstEvening : testing::Test, Wanderer {
    localgame::Player Player() { return Server().GetPlayer(); }
    // Change hands over the Visit that knows the count; it is only read here, and carried out
    // through the captured variable.
    int64_t Holds(const std::string& item) {
        int64_t count = 0;
        Server().Change([&](localgame::Visit& visit) { count = visit.Holds(item); });
        return count;
    }
    void Visit(std::string_view banner) { Go({"イベント", banner}); }

    void ReadThePrologue() {
        Go({"_notice", "同意する", "_backgroundStartButton", "はじめる", "スキップ", "はい", "次へ",
            "_nameText"});
        input.Type("リリア");
        Go({"決める", "はい", "_startPopup", "読む", "つづきを読む", "パートナーを選ぶ"});
        // A running total: two after the prologue and four after the first chapter, so the chapter
        // has to add two.
        EXPECT_EQ(Server().Count("story/completeticket"), 2);
        EXPECT_EQ(Player().nickname, "リリア");
    }

    void ChooseAPartner() {
        Go({"会いにいく", "ソレイ", "_changeCharaButton", "決める", "ホームへ"});
        GetTo("物語を読む");
        EXPECT_EQ(Scene(), "MyPageScene");
        EXPECT_EQ(Player().chara_cd, "1");
    }

    // It ends with a mission for which she has to buy a dress.
    void ReadTheFirstChapter() {
        Go({"物語を読む", "_prompt", "読む", "つづきを読む", "読む", "_clickTarget"});
        Go({"_normalAvatar", "購入する", "ゴールドで購入", "閉じる", "_normalAvatar", "着がえる"});
        Go({"_nextButton", "_yes", "_next", "物語の一覧へ"});
        EXPECT_EQ(Server().Count("story/completeticket"), 4);
        // The sum is compared because her answers may raise either of the two.
        EXPECT_GT(Player().love.a + Player().love.b, 0);
    }

    void PassAMissionByLessons() {
        Go({"_prompt", "読む", "_clickTarget", "レッスン", "レッスンする", "レッスンへ", "まとめてレッスン",
            "レッスンへ"});
        EXPECT_GE(Player().wallet.minigame_point, 300);
        Go({"_missionButton", "ミッションをクリアする", "_next"});
        GetTo("つづきを読む");
    }

    void BuyADressAndWearIt() {
        Go({"ショップ", "わたしの衣装", "mav_05", "m_dress_0002", "_finishButton", "ジェムで購入"});
        Go({"着がえに行く", "mav_00", "m_dress_0002", "_finishButton", "タップしてもどる"});
        // Both must hold for the same entry: a dress that is bought but not worn fails, and so
        // does another one that is worn.
        EXPECT_TRUE(std::ranges::any_of(Player().avatars, [](auto& owned) {
            return owned.avatar_item_cd == "m_dress_0002" && owned.equip_flg;
        }));
    }

    void Draw() {
        // Counted beforehand, since she may have presents already. What she draws arrives among
        // them, and TakeHerPresents, the next step, needs something to take.
        size_t presents = Player().presents.size();
        Go({"ガチャ", "1回引く", "_yes", "タップして結果を見る"});
        EXPECT_TRUE(ReachScene("GachaResultScene"));
        EXPECT_GT(Player().presents.size(), presents);
    }

    void TakeHerPresents() {
        size_t presents = Player().presents.size();
        Go({"ホーム", "_menuButton", "プレゼント", "まとめて受け取る", "_yes", "閉じる"});
        // Fewer, not none: the step passes even when some presents stay behind.
        EXPECT_LT(Player().presents.size(), presents);
    }

    void MakeAFriend() {
        Go({"_menuButton", "フレンド", "フレンドをさがす", "_primary", "申請する", "閉じる"});
        Go({"_backButton", "フレンド一覧", "あいさつ", "_yes", "閉じる"});
        EXPECT_EQ(Player().Part<localgame::Friends>().main.CountOf(localgame::Relation::Friend), 1);
    }

    void ReadInTheScenarioEvent() {
        Visit("物語イベント「星灯りの夜会」");
        Go({"_entryButton", "彼と過ごす", "_yes", "物語を読む", "_prompt"});
        GetTo("つづきを読む");
        // Event stories are completed by an action of their own, so this count starts from zero
        // whatever she has read before.
        EXPECT_EQ(Server().Count("event/story/completeticket"), 1);
    }

    // Butterflies and ballots come by reading, once she has looked in at both events.
    void GatherForTheOtherEvents() {
        Visit("収集イベント「薔薇のお茶会」");
        Go({"エイト", "彼に決める", "_close"});
        Visit("投票イベント「宵月総選挙」");
        Go({"ホーム", "物語を読む", "_prompt", "読む", "物語の一覧へ"});
    }

    void TouchHimAtTheTeaParty() {
        // Taken before the visit, so that a butterfly gained or lost on the way to the marker
        // would show too.
        int64_t butterflies = Holds("nml_016_001");
        Visit("収集イベント「薔薇のお茶会」");
        Go({"ふれあい"});
        GetTo("終える");
        auto* marker = game.SceneRoot().GetBelow<rosarium::collect::TouchMarker>();
        // This ends the step alone; the loop in the test then sees the failure and stops.
        ASSERT_TRUE(marker);
        Tap(marker->GetNode());
        Go({"終える", "_yes"});
        // One touch costs exactly one butterfly: with 3 before, 2 must be left.
        EXPECT_EQ(Holds("nml_016_001"), butterflies - 1);
    }

    void Vote() {
        Visit("投票イベント「宵月総選挙」");
        Go({"投票する", "ヨリン", "部門を選ぶ", "ElectEventVoteCategorySelectCell", "_choose", "_yes"});
        GetTo("集める");
        // A total since the first start, not for this step alone: uses in earlier steps count too.
        EXPECT_EQ(Server().Count("collect/item/use"), 2);
    }

    void FindHerselfInARanking() {
        Go({"ホーム", "_menuButton", "ランキング"});
        GetTo("リリア");
        EXPECT_EQ(Scene(), "RankingScene");
    }

    void LookAtHerCollection() {
        Go({"コレクション", "手紙"});
        GetTo("_backButton");
        EXPECT_EQ(Scene(), "CollectionLetterScene");
    }
};

TEST_F(FirstEvening, LeadsThroughTheWholeGameByTapsAlone) {
    using Self = FirstEvening;
    // Numbers the pictures by finished steps, from first-evening-1 to first-evening-14; a step put
    // in between renames those after it.
    int done = 0;
    for (auto step : {&Self::ReadThePrologue, &Self::ChooseAPartner, &Self::ReadTheFirstChapter,
                      &Self::PassAMissionByLessons, &Self::BuyADressAndWearIt, &Self::Draw,
                      &Self::TakeHerPresents, &Self::MakeAFriend, &Self::ReadInTheScenarioEvent,
                      &Self::GatherForTheOtherEvents, &Self::TouchHimAtTheTeaParty, &Self::Vote,
                      &Self::FindHerselfInARanking, &Self::LookAtHerCollection}) {
        (this->*step)();
        Wait(1);
        Settle();
        // Taken before the check for failures, so that a failed step leaves a picture of where it
        // stopped. HasFailure also sees a failed EXPECT, which doesn't end the step by itself.
        Picture("first-evening-" + std::to_string(++done));
        if (HasFailure()) return;
    }
}

}  // namespace
