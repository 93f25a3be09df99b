/*
 * Plays the present box scene as a customer against the local server. A test first shapes the
 * server, either by changing the player record or by replacing a reply. It then opens the box on a
 * tab, presses buttons by their text or node name, and compares what is shown with the player
 * record and the requests received. The order matters: the scene reads its lists when it opens, so
 * the setup comes before OpenBox. The table of spendings goes to the shared Spends suite, and the
 * last test calls ReceiveErrorNotice directly, without a scene.
 */
#include <gtest/gtest.h>

#include "economy/items/presentbox/PresentPagingController.h"
#include "economy/items/presentbox/PresentReceive.h"
#include "tests/journeys/Customer.h"
#include "tests/journeys/Spending.h"
#include "ui/SceneArguments.h"

using namespace rosarium;

namespace {

using localgame::Endpoint;
using localgame::Visit;

struct Recipient : Customer {
    using Customer::Customer;

    void OpenBox(int64_t tab = 0) { Open("PresentBoxScene", rosarium::ScreenPlace{.tab = tab}); }
    presents::PresentPagingController& Tab() {
        // The controller is looked up afresh at each call, because opening the box again builds
        // another scene; the box must be open, as the pointer is not checked.
        return *game.SceneRoot().GetBelow<presents::PresentPagingController>();
    }
    // Presses the button and then confirms. With nothing to receive a notice comes instead of the
    // question, so a test of the empty box presses the first button by itself.
    void ReceiveAll() {
        Press("まとめて受け取る");
        Press("_yes");
    }
    // In place of all that waits; every `limited`th has a limit.
    void Box(const std::string& present, int count, int limited = 0) {
        Server().Change([&](Visit& visit) {
            visit.player.presents.clear();
            // Counting from 1 makes the limited ones fall on multiples: 120 presents with
            // `limited` 4 give 30 with a limit. The test for zero comes first and keeps the
            // remainder from dividing by zero.
            for (int i = 1; i <= count; ++i) visit.SendToBox(present, limited && i % limited == 0 ? 5 : 0);
        });
        // Rewards share the first tab with presents, so an empty reward list makes the count there
        // equal to the presents sent.
        Server().SetData(Endpoint::User, "reward/list", "{}");
    }
    // The limit is set relative to what the closet holds now, so 0 means full and 1 means that one
    // more piece fits.
    void LeaveRoomFor(int clothes) {
        Server().Change([&](Visit& visit) { visit.player.room_avatar_max = visit.ClosetCount() + clothes; });
    }
};

SceneArgument AvatarTab() { return ScreenPlace{.tab = 2}; }

// Of the clothes that waited, none is left to be had a second time.
void FindsThemGone(Customer& she) {
    she.Open("PresentBoxScene", AvatarTab());
    EXPECT_TRUE(she.Sees("受け取れるアバターはありません"));
    // Read from the server's own state rather than from the screen, so the number shown is checked
    // against an independent count.
    int64_t inCloset = 0;
    she.Server().Change([&](Visit& visit) { inCloset = visit.ClosetCount(); });
    EXPECT_TRUE(she.Sees(fmt::format("{} / ", inCloset)));
}

// The purchase of room names the balance it draws on. Receiving and deleting move no balance, so
// they are checked by FindsThemGone, which opens the clothes tab again.
const Spending presentBoxSpendings[] = {{.name = "Closet",
                                         .scene = "PresentBoxScene",
                                         .argument = AvatarTab,
                                         .taps = {"_roomAvatarCountButton"},
                                         .button = "_yes",
                                         .action = "shop/buyitem",
                                         .balance = "gem"},
                                        {.name = "PresentsReceived",
                                         .scene = "PresentBoxScene",
                                         .argument = AvatarTab,
                                         .taps = {"まとめて受け取る"},
                                         .button = "_yes",
                                         .action = "present/receive",
                                         .afterKill = FindsThemGone},
                                        {.name = "PresentsDeleted",
                                         .scene = "PresentBoxScene",
                                         .argument = AvatarTab,
                                         .taps = {"_deleteSelectButton", "_allCheckButton", "_deleteButton"},
                                         .button = "_yes",
                                         .action = "present/delete",
                                         .afterKill = FindsThemGone}};
INSTANTIATE_TEST_SUITE_P(PresentBox, Spends, testing::ValuesIn(presentBoxSpendings), Spending::NameOf);

TEST(PresentBox, GivesOneThenAllAndRemembersThem) {
    Recipient her;
    // A copy from before the first press; it is not const because operator[] on the items adds a
    // zero for an item she has not had yet.
    localgame::Player before = her.Player();
    her.OpenBox();
    her.Picture("presents");

    her.PressRowOf("朝露のしずく ×3", "_receive");
    her.Picture("presents-one");
    her.Press("_yes");
    EXPECT_TRUE(her.Sees("「朝露のしずく」を"));
    her.Press("閉じる");
    EXPECT_EQ(her.Player().items["nml_002_001"], before.items["nml_002_001"] + 3);
    EXPECT_FALSE(her.RowOf("朝露のしずく ×3"));

    // Counted after the first present has gone, so the number in the notice must equal the rows
    // still waiting, the reward among them.
    int waiting = her.Tab().Count();
    her.ReceiveAll();
    EXPECT_TRUE(her.Sees(fmt::format("{}件のアイテムを受け取りました", waiting)));
    her.Press("閉じる");
    EXPECT_TRUE(her.Sees("受け取れるアイテムはありません"));
    EXPECT_EQ(her.Player().wallet.gold, before.wallet.gold + 2000);
    EXPECT_EQ(her.Player().wallet.point_free, before.wallet.point_free + 50) << "the reward";
    her.Press("まとめて受け取る");
    EXPECT_TRUE(her.Sees("受け取れるプレゼントはありません"));
    her.Press("閉じる");

    her.Press("_history");
    her.Settle();
    her.Picture("presents-history");
    for (auto name : {"朝露のしずく ×3", "ゴールド ×2000", "ジェム ×50"})
        EXPECT_TRUE(her.RowOf(name)) << name;
}

TEST(PresentBox, AFullClosetTakesWhatFitsAndOffersMoreRoom) {
    Recipient her({.shape = Play::tallPhone});
    her.Box("joiner_vase", 3);
    // Room for one of the three: one piece is taken and two stay behind, which are the numbers in
    // the notice below.
    her.LeaveRoomFor(1);
    localgame::Player before = her.Player();
    her.OpenBox(2);
    her.Picture("presents-avatars");

    her.ReceiveAll();
    EXPECT_TRUE(
        her.Sees("1件のアバターを受け取りました。\nクローゼットがいっぱいのため、\n2件が残っています"));
    her.Press("購入へ");
    her.Picture("presents-closet");
    her.Press("_yes");
    // The default of -1 tells a missing flag from one that was sent as 0.
    EXPECT_EQ(her.LastAsked("shop/buyitem").GetAsInt("buy_closet_flg", -1), 0);
    her.Press("_stay");
    EXPECT_EQ(her.Tab().Count(), 2);
    // The one piece received filled the closet exactly to its old limit, so the old limit is now
    // the count on the left and the raised limit stands on the right.
    EXPECT_TRUE(her.Sees(fmt::format("{} / {}", before.room_avatar_max, her.Player().room_avatar_max)));

    her.ReceiveAll();
    her.Press("閉じる");
    // One piece came before the purchase of room and two after it.
    EXPECT_EQ(her.Player().avatars.size(), before.avatars.size() + 3);
    EXPECT_TRUE(her.Player().presents.empty());
}

TEST(PresentBox, OffersNoClosetThatCannotBeBought) {
    Recipient her;
    her.LeaveRoomFor(0);
    // Spends exactly what she holds, so the price of 100 cannot be met and the refusal must come
    // without a request to the shop.
    her.Server().Change([](Visit& visit) { visit.Spend({"gem", visit.Holds("gem")}); });
    her.OpenBox(2);
    her.Press("_roomAvatarCountButton");
    her.Press("_yes");
    EXPECT_TRUE(her.Sees("必要なジェム 100個"));
    EXPECT_EQ(her.Server().Count("shop/buyitem"), 0);
    her.Press("閉じる");

    // With no shop items in the masters there is no room to sell, so the full closet is reported
    // without the button that leads to the purchase.
    her.Server().SetData(Endpoint::Master, "shop/item", "[]");
    her.OpenBox(2);
    her.OpenBox(2);  // the first reply has told her of the new masters
    her.ReceiveAll();
    EXPECT_TRUE(her.Sees("クローゼットがいっぱいのため"));
    EXPECT_FALSE(her.Sees("購入へ"));
}

TEST(PresentBox, ARewardThatWasTakenSaysSoAndLetsThePresentsCome) {
    Recipient her;
    her.OpenBox();
    // One row of the first tab is the reward, which is refused below; the rest are presents and
    // must still arrive.
    int presents = her.Tab().Count() - 1;
    her.Server().Disturb("reward/receive", {.status = "3301"});
    her.ReceiveAll();
    her.Wait(3);
    EXPECT_TRUE(her.Sees("すでに受け取り済みの報酬"));
    her.Press("閉じる");
    EXPECT_TRUE(her.Sees(fmt::format("{}件のアイテムを受け取りました", presents)));
    her.Press("閉じる");
    EXPECT_TRUE(her.input.IsOn());
}

TEST(PresentBox, WithTheFilterOnTheFirstHundredOfAllAreSent) {
    Recipient her;
    her.Box("castle_gold", 120, 4);
    her.OpenBox(7);  // no tab: the first
    her.Press("_limitButton");
    EXPECT_EQ(her.Tab().ShownCount(), 30);
    // The filter narrows what is shown, not what is sent: 30 rows are visible, yet the request
    // lists 100 presents and leaves the choice to receive_type.
    her.ReceiveAll();
    Json asked = her.LastAsked("present/receive");
    EXPECT_EQ(asked["present_list"].Elements().size(), 100u);
    EXPECT_EQ(asked.GetAsString("receive_type"), "limit");
    her.Press("閉じる");
    EXPECT_FALSE(her.Tab().IsFilter());
    // Every fourth present has a limit, so 25 of the 100 sent are taken, and 120 - 25 = 95 remain,
    // shown without the filter.
    EXPECT_EQ(her.Tab().ShownCount(), 95);
}

TEST(PresentBox, DeletesWhatIsSelectedOnAllPages) {
    Recipient her({.shape = Play::tablet});
    her.Box("joiner_vase", 101);
    her.OpenBox(2);
    her.Press("整理");
    her.Press("カード");
    EXPECT_TRUE(her.Tab().IsDeleting()) << "the other tabs are closed";
    // Each page is marked by its own press, so the total of 101 is reached only if marks outlast
    // the turning of pages.
    for (int page = 0; page < 6; ++page) {
        her.Press("全選択");
        her.Press("right");
    }
    her.Press("_deleteButton");
    // 101 at once is refused with a notice that gives the number; the marks stay, and taking one
    // away below brings it to the 100 that pass.
    EXPECT_TRUE(her.Sees("101件が選ばれています"));
    her.Press("閉じる");

    her.Press("left");
    her.Press("_checkMark");
    her.Picture("presents-delete");
    her.Press("_deleteButton");
    her.Press("_yes");
    EXPECT_TRUE(her.Sees("100件のプレゼントを削除しました"));
    her.Press("閉じる");
    EXPECT_FALSE(her.Tab().IsDeleting());
    EXPECT_EQ(her.Tab().Count(), 1);

    her.Press("_history");
    her.Settle();
    EXPECT_TRUE(her.Sees("削除　"));
    her.Press("_backButton");
    her.Settle();
    EXPECT_TRUE(her.Sees("クローゼット")) << "back on the tab of the clothes";
}

TEST(PresentBox, OrdersItemsByTimeAndTheOtherTabsByTheServer) {
    Recipient her;
    her.Server().SetData(Endpoint::User, "reward/list", R"({"reward_list": [
        {"user_reward_id": 9, "item_cd": "gem_001", "granted_at": 200}, {"user_reward_id": 8, "item_cd": "gone"}]})");
    her.Server().SetData(Endpoint::User, "present/list", R"({"present_list": [
        {"user_present_id": 1, "present_item_cd": "castle_gold", "add_present_time": 5000000000},
        {"user_present_id": 2, "present_item_cd": "castle_gold", "add_present_time": 200},
        {"user_present_id": 3, "present_item_cd": "castle_dew", "add_present_time": 200},
        {"user_present_id": 4, "present_item_cd": "unknown", "add_present_time": 300},
        {"user_present_id": 5, "present_item_cd": "castle_card", "add_present_time": 300},
        {"user_present_id": 6, "present_item_cd": "castle_card", "add_present_time": 100}]})");
    auto ids = [&](int tab) {
        her.OpenBox(tab);
        std::vector<int64_t> shown;
        for (int i = 0; i < her.Tab().Count(); ++i) shown.push_back(her.Tab().Row(i).Id);
        return shown;
    };
    // Newest first. At the equal time 200 present 3 precedes 2, and reward 9 follows both. Present
    // 4 and reward 8 name items that are not known and are left out.
    EXPECT_EQ(ids(0), (std::vector<int64_t>{1, 3, 2, 9}));
    // Card 6 has the earlier time and still stands before 5, so this tab does not use the
    // newest-first order of the items.
    EXPECT_EQ(ids(1), (std::vector<int64_t>{6, 5}));
}

TEST(PresentBox, OnlyASingleReasonHasANotice) {
    Play play;
    // An empty `text` means no notice at all, while "" means a notice without words, as for the
    // reason 9999.
    const struct {
        std::vector<std::string> reasons;
        Option<std::string> text;
        bool isReload;
    } cases[] = {{{"1301"}, "PRESENT_ERROR_02", false}, {{"1304"}, "PRESENT_ERROR_05", true},
                 {{"1020"}, "PRESENT_ERROR_01", false}, {{"9999"}, "", false},
                 {{"1301", "1304"}, {}, false},         {{}, {}, false}};
    for (const auto& [reasons, text, isReload] : cases) {
        auto notice = presents::ReceiveErrorNotice({.error_cds = reasons}, presents::ItemType::item, 10);
        // Map keeps the absence of a notice apart from an empty text, and Exists gives false when
        // there is no notice, so both checks suit every row.
        EXPECT_EQ(notice.Map(&presents::ReceiveNotice::text), text);
        EXPECT_EQ(notice.Exists(&presents::ReceiveNotice::isReload), isReload);
    }
}

}  // namespace
