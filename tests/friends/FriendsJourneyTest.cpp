/*
 * Plays through the friend scenes by pressing and typing as a player does, then checks both what
 * the screen shows and what the player's data holds. The server answers by itself unless Disturb
 * gives a path another status or SetData replaces its reply, and either has to be set before the
 * step that asks. The main game and the event keep separate circles of friends, and the event test
 * checks that a change in one leaves the other alone.
 */
#include <gtest/gtest.h>

#include "core/store/UserConfig.h"
#include "localgame/Friends.h"
#include "players/Routes.h"
#include "tests/journeys/Typist.h"

using namespace rosarium;
using localgame::Relation;

namespace {

// Friend codes of people in the test data, named after the nicknames in the rows: maigoza is 迷子座,
// taru is 樽.
constexpr auto hachimitsu = "9JUPSXWX7", amedama = "6KFF36KUW", noel = "M3FDT84BF", taru = "3ATXE3KHB",
               maigoza = "4EBG2LNQH", kanon = "Q7Y6U3Z2S", mint = "DNNEFE8AH", nebosuke = "Q74WPUKZ3";

// Adds to Typist the steps that the friend scenes repeat, and short ways to both circles.
struct Socialite : Typist {
    using Typist::Typist;

    // A failed ASSERT_TRUE leaves only this method, so the calling test still goes on with its
    // next line.
    void GoBy(std::string_view button, const std::string& scene) {
        Tap(button);
        ASSERT_TRUE(ReachScene(scene));
        Settle();
    }

    // Returns a copy of the moment, so it has to be called again after each step that may change a
    // relation.
    localgame::Circle Circle() { return Player().Part<localgame::Friends>().main; }
    localgame::Circle EventCircle() { return Player().Part<localgame::Friends>().events["star_soiree"]; }

    void Search(const std::string& code) {
        Type("_idSearchInputField", code);
        Press("_searchButton");
    }
};

TEST(Friends, AreSearchedAskedAndTheRequestWithdrawn) {
    Socialite player;
    player.Open("FriendSearchScene");
    player.Picture("friends-recommended");
    player.Press("ID検索");
    player.Search(player.Player().friend_search_code);
    EXPECT_TRUE(player.Sees("あなた自身のID"));
    player.Search("NO-CODE");
    // Counts for both searches so far: neither her own code nor a malformed one is sent to the
    // server.
    EXPECT_EQ(player.Server().Count("friend/status"), 0);
    player.Search("NOBODY");
    EXPECT_TRUE(player.Sees("見つかりませんでした"));

    player.Search(maigoza);
    player.Picture("friends-search");
    player.Press("_primary");
    player.Picture("friends-apply");
    // A blank alone is taken as no message. The dialog stays open after each refusal, so the next
    // text is typed without pressing _primary again.
    player.Type("_input", " ");
    player.Yes();
    player.Read("メッセージを入力してください");
    player.Type("_input", "運営です");
    player.Yes();
    player.Read("使えない言葉");
    EXPECT_TRUE(player.Sees("運営です")) << "what was refused is still in the field";
    player.Type("_input", "はじめまして");
    player.Yes();
    player.Read("フレンド申請を送りました");
    EXPECT_TRUE(player.Sees("申請中"));
    EXPECT_EQ(player.Circle().RelationTo(maigoza), Relation::Applying);

    player.Open("FriendApplicateScene");
    // The request just sent and an older one to 樽, which the end of this test withdraws.
    EXPECT_TRUE(player.Sees("2/50"));
    player.Picture("friends-sent");
    player.PressRowOf("迷子座", "_secondary");
    player.Yes();
    player.Read("申請を取り消しました");
    EXPECT_EQ(player.Circle().RelationTo(maigoza), Relation::Stranger);

    // Here the other side has answered in the meantime. The withdrawal fails, yet the row has to
    // go, which leaves 0 of 50.
    player.Server().Disturb("friend/cancel", {.status = "0323"});
    player.PressRowOf("樽", "_secondary");
    player.Yes();
    player.Read("もうお返事が届いています");
    EXPECT_TRUE(player.Sees("0/50"));
}

TEST(Friends, AreAcceptedAndRefused) {
    Socialite player;
    player.Open("FriendTopScene");
    player.Wait(1);
    player.Picture("friends-top");
    EXPECT_TRUE(player.Find("6") && player.Find("4") && player.Find("_messageBadge"));
    player.GoBy("届いた申請", "FriendApplovalPendingScene");

    // Fails once only, so the same row is still there and the second press succeeds.
    player.Server().Disturb("friend/approval", {.status = "0304", .times = 1});
    player.PressRowOf("あめだま", "_primary");
    player.Read("相手のフレンドがいっぱい");
    player.PressRowOf("あめだま", "_primary");
    player.Read("フレンドになりました");
    // Refusing asks for a confirmation, while accepting a single request above does not.
    player.PressRowOf("Noël", "_secondary");
    player.Yes();
    player.Read("お断りしました");
    EXPECT_EQ(player.Circle().RelationTo(amedama), Relation::Friend);
    EXPECT_EQ(player.Circle().RelationTo(noel), Relation::Stranger);

    player.PressRowOf("しおり", "_check");
    player.Picture("friends-received");
    player.Press("すべて選ぶ");
    player.Press("_allAcceptButton");
    player.Yes();
    player.Read("2人とフレンドになりました");
    EXPECT_TRUE(player.Sees("届いている申請はありません"));
    // あめだま and the two accepted together are three new friends beside the six from before.
    EXPECT_EQ(player.Circle().CountOf(Relation::Friend), 9);
}

TEST(Friends, AreGreetedAndWrittenTo) {
    Socialite player;
    player.Open("FriendListScene");
    player.Picture("friends-list");
    int64_t gold = player.Player().wallet.gold;
    player.PressRowOf("はちみつ", "_primary");
    // After the failure and the No, the greeting can be tried again without pressing the row a
    // second time.
    player.Server().Disturb("friend/greet", {.status = "0306"});
    player.Yes();
    player.No();
    player.Server().Calm();
    player.Yes();
    player.Picture("friends-greeted");
    // The report shows the gold before and after the greeting, 20 apart.
    EXPECT_TRUE(player.Sees("28,400"));
    player.Read("28,420");
    player.Press("_allGreetButton");
    player.Yes();
    player.Read("5人のフレンドに");
    // One greeting to はちみつ and five by the button for all make 6 times 20, which is 120.
    EXPECT_EQ(player.Player().wallet.gold, gold + 6 * 20);
    // Everyone has been greeted by now, so no row offers it any more.
    EXPECT_FALSE(player.Find("あいさつ"));

    player.PressRowOf("はちみつ", "_secondary");
    // The text contains signs that could be taken for formatting, and has to show exactly as
    // typed.
    player.Type("_input", Typist::markup);
    player.Yes();
    // The first Yes leads from the writing to a confirmation, and the second one sends.
    player.Picture("friends-message");
    player.Yes();
    player.Read(Typist::markup);

    player.Press("メニュー");
    player.Press("_byPoint");
    player.Picture("friends-menu");
    player.Press("_ok");
    EXPECT_TRUE(player.Sees("カノン"));
    EXPECT_FALSE(player.Sees("こはる"));

    player.Open("FriendHistoryScene");
    player.Picture("friends-history");
    player.Press("_replyButton");
    player.Yes();
    player.Yes();
    player.Read("ゴールドはもらえません");
    // This view includes what she has sent herself, such as the message to はちみつ above.
    player.Press("すべて");
    EXPECT_TRUE(player.Sees(Typist::markup));

    // Counted only now, after the messages sent above, so that the difference is the deletion
    // alone.
    size_t messages = player.Circle().messages.size();
    player.Press("_deleteButton");
    player.Press("_checkMark");
    player.Picture("friends-delete");
    player.Press("_deleteConfirmButton");
    player.Yes();
    EXPECT_FALSE(player.Sees(Typist::markup)) << "behind the report";
    player.Read("削除しました");
    EXPECT_EQ(player.Circle().messages.size(), messages - 1);

    player.GoBy("_backButton", "FriendTopScene");
    // Visiting the list and the history has cleared both badges; the message badge was there in
    // AreAcceptedAndRefused.
    EXPECT_FALSE(player.Find("_friendListBadge") || player.Find("_messageBadge"));
}

TEST(Friends, AreNewUntilSeenAndWhenTheyAreFriendsAnew) {
    Socialite player;
    // Replaces the record of friends already seen, if stored is given, then opens the list and
    // tells whether a new mark shows. With nullptr the record left by the visit before stays, so
    // the order of the calls below matters.
    auto isNew = [&](const char* stored) {
        if (stored) UserConfig::Friendlist.Set(stored);
        player.Open("FriendListScene");
        return player.Find("_newMark") != nullptr;
    };
    player.Server().SetData(localgame::Endpoint::User, "friend/list",
                            R"({"friend_list": [{"friend_search_code": "9JUPSXWX7", "friend_date": 5}]})");
    // The record maps a code to a friend date. An array is of another shape and counts as nobody
    // seen.
    EXPECT_TRUE(isNew("[5]"));
    // The visit before has recorded her, so she is no longer new.
    EXPECT_FALSE(isNew(nullptr));
    // She was seen with date 4 but is a friend since 5, so the friendship is a later one and new
    // again.
    EXPECT_TRUE(isNew(R"({"9JUPSXWX7": 4})"));
}

TEST(Friends, WithoutFixedPhrasesGreetingsAreLeftOutAndAMessageBeginsEmpty) {
    Socialite player;
    UserConfig::FixedPhraseMessageDispFlg.Set(false);
    player.Open("FriendHistoryScene");
    EXPECT_TRUE(player.Sees("From: はちみつ"));
    EXPECT_FALSE(player.Sees("From: こはる")) << "she has only greeted";
    player.Press("_replyButton");
    // In AreGreetedAndWrittenTo a reply goes out without typing, which needs words already in the
    // field; with the flag off there are none.
    EXPECT_EQ(player.Find("_input")->Get<TextField>()->Text(), "");
}

TEST(Friends, AFailedDeletionIsNotCalledDone) {
    Socialite player;
    player.Open("FriendHistoryScene");
    // Unlike the statuses used above, this one is answered by a general notice and not by words of
    // the friend scenes.
    player.Server().Disturb("friendmessage/delete", {.status = "0004"});
    player.Press("_deleteButton");
    player.Press("_checkMark");
    player.Press("_deleteConfirmButton");
    player.Yes();
    EXPECT_TRUE(player.Find("_forceNoticeModal"));
    EXPECT_FALSE(player.Sees("削除しました"));
    // The errors were provoked on purpose, so they are taken here.
    player.TakeErrors();
}

TEST(Friends, AreVisitedReleasedBlockedAndUnblocked) {
    Socialite player;
    player.Open("FriendListScene");
    player.GoBy("_face", "FriendProfileScene");
    player.Picture("friends-profile");
    player.Press("_mainPartner");
    player.Picture("friends-card");
    player.Press("_close");
    // Hides everything but the avatar, the name and the back button included. The second press
    // brings the buttons back, and _configButton is needed next.
    player.Press("_avatarAllDispButton");
    EXPECT_FALSE(player.Find("_backButton") || player.Sees("はちみつ"));
    player.Press("_avatarAllDispButton");
    // On a friend's profile this button ends the friendship; on a stranger's, as with maigoza
    // below, it opens a request with a message.
    player.Press("_configButton");
    player.Yes();
    player.GoBy("_no", "FriendListScene");
    EXPECT_EQ(player.Circle().RelationTo(hachimitsu), Relation::Stranger);

    player.Open("FriendProfileScene", ProfileParam{maigoza});
    player.Press("_configButton");
    player.Type("_input", "運営です");
    player.Yes();
    player.Read("使えない言葉");
    EXPECT_TRUE(player.Sees("運営です")) << "the words can be changed";
    // The refused words are still in the field, but the status set here takes the place of the
    // server's judgement of them.
    player.Server().Disturb("friend/request", {.status = "0304"});
    player.Yes();
    player.Read("相手のフレンドがいっぱいです");
    EXPECT_FALSE(player.Find("_input")) << "no other words would help";

    // An open request to 樽 exists from the start. The block is stopped on the device, so nothing
    // reaches the server.
    player.Open("FriendProfileScene", ProfileParam{taru});
    player.Press("_blacklistButton");
    player.Yes();
    player.Read("申請中の方はブロックできません");
    EXPECT_EQ(player.Server().Count("blacklist/add"), 0);

    player.Open("FriendProfileScene", ProfileParam{kanon});
    player.Press("_blacklistButton");
    player.Yes();
    // Leaving the profile leads to the top scene after a block, but to the list after the release
    // above.
    player.GoBy("_no", "FriendTopScene");
    player.GoBy("フレンド一覧", "FriendListScene");
    // Six friends less はちみつ, who was released, and カノン, since a block ends the friendship too.
    EXPECT_TRUE(player.Sees("4/50"));
    player.Press("メニュー");
    player.GoBy("_blacklist", "FriendBlacklistScene");
    player.PressRowOf("カノン", "_secondary");
    player.Yes();
    player.Read("ブロックを解除しました");
    EXPECT_TRUE(player.Player().Part<localgame::Friends>().blocked.empty());
    player.GoBy("_backButton", "FriendTopScene");
}

TEST(Friends, WhoHasBlockedHerLeadsToTheTitle) {
    Socialite player;
    // Set before the profile opens, because opening it is what asks for the status.
    player.Server().Disturb("friend/status", {.status = "0321"});
    player.Open("FriendProfileScene", ProfileParam{kanon});
    player.Wait(1);
    EXPECT_FALSE(player.Find("_configButton"));
    player.Tap("_no");
    EXPECT_TRUE(player.ReachScene("TitleScene"));
}

TEST(Friends, AStrangeNameAndUnknownCodesShowAsTheyAre) {
    Socialite player({.shape = Play::tablet});
    // Gives one person a name full of formatting signs, with a character and a card whose codes
    // are unknown.
    player.Server().SetData(
        localgame::Endpoint::User, "friend/list",
        R"({"friend_list": [{"nickname": "<size=99>{0}%s", "friend_search_code": "9JUPSXWX7",
                                                 "chara_cd": "x", "partner_card_cd": "gone"}]})");
    player.Open("FriendApplovalPendingScene");
    player.Press("_mainPartner");
    // The card is unknown, so pressing the partner must open no summary.
    EXPECT_FALSE(player.Find("_summary"));
    player.PressRowOf(Typist::markup, "_secondary");
    // The name is put into a sentence, where its own {0} and %s must not be filled in.
    EXPECT_TRUE(player.Sees(std::string(Typist::markup) + "さんの"));
    player.Picture("friends-markup");
}

TEST(Friends, InTheEventAreACircleOfTheirOwn) {
    Socialite player({.shape = Play::tallPhone});
    player.Open("EventScenarioEventFriendApplovalPendingScene");
    player.PressRowOf("くるみ割り", "_primary");
    player.Read("イベントフレンドになりました");

    player.Open("EventScenarioEventFriendSearchScene");
    player.Press("本編フレンド");
    player.Picture("friends-event-search");
    EXPECT_FALSE(player.Find("_mainFriendRibbon"));
    player.Press("ID検索");
    player.Search(mint);
    player.Press("_primary");
    // Empty here, where the main game's test types a blank; both are refused alike.
    player.Type("_input", "");
    player.Yes();
    player.Read("メッセージを入力してください");
    player.Type("_input", "よろしく");
    player.Yes();
    player.Read("イベントフレンド申請を送りました");
    // A request to mint makes her a friend at once, whereas the one to maigoza in the main game
    // stays Applying.
    EXPECT_EQ(player.EventCircle().RelationTo(mint), Relation::Friend);
    EXPECT_EQ(player.Circle().RelationTo(mint), Relation::Stranger);

    player.Search(nebosuke);
    EXPECT_TRUE(player.Sees("申請する"));
    EXPECT_FALSE(player.Find("_primary")->Get<engine::Button>()->IsInteractable()) << "she has applied";

    player.Open("EventScenarioEventFriendApplicateScene");
    player.PressRowOf("ねぼすけ", "_secondary");
    player.Yes();
    player.Read("取り消しました");
    // ねぼすけ was the only request still open, as mint already counts as a friend.
    EXPECT_EQ(player.EventCircle().CountOf(Relation::Applying), 0);

    player.Open("EventScenarioEventFriendListScene");
    // The event has its own limit of 30, beside the 50 of the main game.
    EXPECT_TRUE(player.Sees("6/30"));
    player.Picture("friends-event-list");
    player.PressRowOf("カノン", "_secondary");
    player.Yes();
    player.Yes();
    player.Read("ゴールドはもらえません");
    player.PressRowOf("カノン", "_primary");
    // Settle runs only once the scene is reached, and the assertion ends the test if either fails.
    ASSERT_TRUE(player.ReachScene("EventScenarioEventFriendProfileScene") && player.Settle());
    player.Picture("friends-event-profile");
    player.Press("_configButton");
    player.Yes();
    player.GoBy("_no", "EventScenarioEventFriendListScene");
    EXPECT_EQ(player.EventCircle().RelationTo(kanon), Relation::Stranger);
    // カノン belongs to both circles, and ending the event friendship must not touch the other.
    EXPECT_EQ(player.Circle().RelationTo(kanon), Relation::Friend);

    player.GoBy("_backButton", "EventScenarioEventFriendTopScene");
    player.Wait(1);
    player.Picture("friends-event-top");
    player.Open("EventScenarioEventFriendHistoryScene");
    EXPECT_FALSE(player.Find("_replyButton")) << "she is no friend any more";
    player.Press("_deleteButton");
    player.Press("_checkMark");
    player.Press("_deleteConfirmButton");
    player.Yes();
    player.Read("削除しました");
    EXPECT_TRUE(player.Sees("メッセージはありません"));

    // Who is not in the event is shown as the main game knows her.
    player.Server().Disturb("event/friend/status", {.status = "3007"});
    // The event's profile is asked for, but the status turns this into the main game's, which
    // shows in the scene reached and in its block button.
    OpenProfile(kanon, {}, ProfileKind::ScenarioEvent);
    ASSERT_TRUE(player.ReachScene("FriendProfileScene") && player.Settle());
    EXPECT_TRUE(player.Find("_blacklistButton"));
}

}  // namespace
