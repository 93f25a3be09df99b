/*
 * Plays the exchange of stamps and tickets for goods from three sides. A simulated customer goes
 * through the scenes and reads what they show, the client's model is given hand-made entries and a
 * status, and the local server is asked directly, without screens. Stamps are the item nml_009_001
 * in the player's data, so a test sets that number first and later compares it with the screen or
 * the history.
 */
#include <gtest/gtest.h>

#include "economy/items/exchange/BarterstampModel.h"
#include "records/ItemMst.h"
#include "tests/journeys/Customer.h"
#include "tests/journeys/Spending.h"
#include "tests/localgame/Caller.h"
#include "ui/SceneArguments.h"

using namespace rosarium;

namespace {

using localgame::Visit;

const ScreenPlace treasury{.code = "treasury"};

// Sets the balance, whatever it was before; it does not add to it.
void GiveStamps(Customer& her, int64_t count) {
    her.Server().Change([&](Visit& visit) { visit.player.items["nml_009_001"] = count; });
}

// Rows for the shared Spends suite: the scene to open, the way to its question, the button that
// agrees, the request this sends and the item that pays. Tickets also need the code of their
// exchange place.
const Spending exchangeSpendings[] = {
    {.name = "Stamps",
     .scene = "BarterstampScene",
     .argument = [] { return ScreenPlace{.tab = 2}; },
     .way = Customer::PressingRowOf("朝露のしずく"),
     .button = "_yes",
     .action = "barterstamp/exchange",
     .balance = "nml_009_001"},
    {.name = "Tickets",
     .setup = {.prepare =
                   [](localgame::Server& server) {
                       server.Change([](Visit& visit) { visit.player.items["nml_014_001"] = 47; });
                   }},
     .scene = "TicketExchangeScene",
     .argument = [] { return ScreenPlace{.tab = 2, .code = treasury.code}; },
     .taps = {"_button"},
     .button = "_yes",
     .action = "ticketexchange/exchange",
     .balance = "nml_014_001"}};
INSTANTIATE_TEST_SUITE_P(Exchanges, Spends, testing::ValuesIn(exchangeSpendings), Spending::NameOf);

TEST(Exchanges, StampsBecomePresentsAndAHistory) {
    Customer her;
    GiveStamps(her, 46);
    her.Open("BarterstampScene");
    her.Picture("stamps");
    // This card costs 150 (400 become 250 in a later test), so 46 stamps are too few. The row can
    // still be pressed, but its question has no button to agree.
    her.PressRowOf("紅蓮の忠誠");
    EXPECT_TRUE(her.Sees("スタンプが足りません"));
    EXPECT_FALSE(her.Find("_yes"));
    her.Press("_no");
    her.Press("アバター");
    her.Picture("stamps-avatars");

    her.Press("アイテム");
    her.PressRowOf("朝露のしずく");
    // One costs 2 stamps, so three cost 6 and 46 become 40.
    her.ChooseCount("3回");
    EXPECT_TRUE(her.Sees("6枚で交換"));
    her.Picture("stamps-question");
    her.Press("_yes");
    her.Picture("stamps-done");
    her.Press("_stay");
    EXPECT_TRUE(her.Find("40"));
    // 40 stamps would pay for more; it is the limit of three a day that closes the row.
    EXPECT_FALSE(her.RowOf("朝露のしずく")->Find("_button")->Get<Button>()->IsInteractable());
    EXPECT_TRUE(her.Sees("今日はのこり0回"));
    her.Picture("stamps-items");

    her.Press("_history");
    her.Settle();
    EXPECT_TRUE(her.Sees("朝露のしずく × 3"));
    // The history shows the balance after the exchange, then the change.
    EXPECT_TRUE(her.Sees("40（-6）"));
    her.Picture("stamps-history");
}

TEST(Exchanges, AFrameIsSavedForReceivedAndTriedOn) {
    Customer her;
    GiveStamps(her, 40);
    her.Server().Change(
        [](Visit& visit) { visit.Grant(localgame::Reward::Item("nml_009_002")); });  // ten more
    her.Open("BarterstampScene", ScreenPlace{.tab = 2});
    her.PressRowOf("薔薇園のフレーム");
    her.Press("_yes");
    her.Press("_last");
    her.Settle();
    // An exchanged frame first waits among the presents. It has to be received here before the
    // item box can offer it.
    her.PressRowOf("薔薇園のフレーム ×1", "_receive");
    her.Press("_yes");
    her.Press("閉じる");
    her.Open("ItemBoxScene", ScreenPlace{.tab = 2});
    her.PressRowOf("薔薇園のフレーム");
    EXPECT_TRUE(her.Sees("「薔薇園のフレーム」に変更しますか"));
    her.Picture("stamps-frame");
}

TEST(Exchanges, FiltersOutlastAnExchangeAndACardComesOnce) {
    Customer her({.shape = Play::tallPhone});
    GiveStamps(her, 400);
    her.Server().Change([](Visit& visit) { visit.SendToBox("gacha_sorei_3"); });
    her.Open("BarterstampScene", ScreenPlace{.tab = 9});
    // A card still waiting in the present box counts as owned, so its row is closed already.
    EXPECT_FALSE(her.RowOf("白薔薇のささやき")->Find("_button")->Get<Button>()->IsInteractable());
    // The card arrives behind the open screen's back. Its row can still be pressed, so the refusal
    // comes after the question, and the 400 stamps must stay untouched.
    her.Server().Change([](Visit& visit) { visit.Grant(localgame::Reward{"card", "eito_4"}); });
    her.PressRowOf("無重力ティータイム");
    her.Press("_yes");
    EXPECT_TRUE(her.Sees("すでに持っている"));
    her.Press("閉じる");
    EXPECT_EQ(her.Player().items["nml_009_001"], 400);

    her.Choose("_category", "期間限定");
    her.PressRowOf("紅蓮の忠誠");
    her.Press("_yes");
    her.Press("_stay");
    EXPECT_TRUE(her.Find("250"));
    // This row was there before the category was chosen. If it came back after the exchange, the
    // filter would have been lost.
    EXPECT_FALSE(her.RowOf("無重力ティータイム"));

    her.Press("物語");
    her.PressRowOf("最後のひと枠");
    her.Press("_yes");
    EXPECT_TRUE(her.Sees("物語を読みに行く"));
    // A story is added to the player's stories at once and needs no receiving.
    EXPECT_TRUE(Has(her.Player().stories, "stamp_book"));
}

TEST(Exchanges, TicketsHaveTheSameScreensWithOtherKeys) {
    Customer her({.shape = Play::tablet});
    her.Open("TicketExchangeHistoryScene", treasury);
    EXPECT_TRUE(her.Sees("まだ交換したことはありません"));
    her.Open("TicketExchangeScene", treasury);
    her.Picture("tickets");
    her.PressRowOf("黒衣のエスコート");
    her.Press("_yes");
    // Tickets name the goods exchange_item_cd, where stamps use exchange_cd.
    EXPECT_EQ(her.LastAsked("ticketexchange/exchange").GetAsString("exchange_item_cd"), "ticket_raigo_4");
    her.Press("_stay");
    EXPECT_TRUE(her.RowOf("黒衣のエスコート")) << "the masters are read a second time";
    her.Press("_history");
    her.Settle();
    EXPECT_TRUE(her.Sees("黒衣のエスコート"));
    // She begins with three tickets and this exchange costs them all.
    EXPECT_TRUE(her.Sees("0（-3）"));

    // A place that does not exist gives an empty list with its message, not an error.
    her.Open("TicketExchangeScene", ScreenPlace{.code = "unknown"});
    EXPECT_TRUE(her.Sees("いま交換できる品はありません"));
}

TEST(Exchanges, OfferWhatRunsAndHasItsRows) {
    Play play;
    Masters::Set<ItemMst>(Json::Parse(R"([{"item_cd": "dew"}])"));
    auto entry = [](const char* code, int order, int64_t start = 0, int64_t end = 0,
                    const char* item = "dew") {
        return exchange::ExchangeEntry{.exchange_cd = code,
                                       .type = "item",
                                       .item_cd = item,
                                       .started_at = start,
                                       .ended_at = end,
                                       .order_no = order};
    };
    // At time 100 \"b\" has just begun and is in, while \"over\" ends at 100 and is out; 0 means
    // no bound. \"unlisted\" is missing from this status and \"odd\" has no item row, so both drop
    // out. The rest go by order_no, and \"b\" stays before \"a\" because equal numbers keep the
    // order given.
    auto status =
        Json::Parse(R"({"list": [{"exchange_cd": "barred", "possible_barter_count": 5}, {"exchange_cd": "a"},
        {"exchange_cd": "b"}, {"exchange_cd": "over"}, {"exchange_cd": "early"}, {"exchange_cd": "odd"}]})");
    auto models = exchange::BarterstampModel::ListOf(
        {entry("b", 2, 100), entry("a", 2), entry("barred", 1), entry("over", 0, 0, 100),
         entry("early", 0, 101), entry("unlisted", 0), entry("odd", 0, 0, 0, "gone")},
        *status.As<exchange::ExchangeStatus>(), 100);
    std::vector<std::string> codes;
    for (const auto& model : models) codes.push_back(model.exchange_cd);
    ASSERT_EQ(codes, (std::vector<std::string>{"barred", "b", "a"}));
    // A remaining count of 5 does not open an entry whose status lacks is_possible_flg.
    EXPECT_FALSE(models[0].IsPossible());
}

TEST(Exchanges, OfferNoMoreThanSheCanHave) {
    // The most is what the balance pays for, rounded down, within the remaining count: 25 / 10
    // gives 2. A remaining count of -1 means no limit and is capped at 30, while a real limit of
    // 40 may exceed that. A card comes once at most, and a price of 0 gives 0 instead of a
    // division by zero.
    const struct {
        const char* type;
        int owned, price, remaining, most;
    } cases[] = {{"item", 25, 10, 5, 2},  {"item", 1000, 1, -1, 30}, {"item", 1000, 1, 40, 40},
                 {"card", 100, 10, 5, 1}, {"item", 5, 10, 5, 0},     {"item", 5, 0, 5, 0}};
    for (auto [type, owned, price, remaining, most] : cases) {
        exchange::BarterstampModel model{{.type = type, .exchange_count = price}};
        model.PossibleBarterCount = remaining;
        EXPECT_EQ(model.MostFor(owned), most) << type << " " << owned << " " << price;
    }
}

TEST(Exchanges, OfferClothesOnceAndFurnitureAgain) {
    localgame::Caller her({.player = "regular"});
    her.server.Change([](Visit& visit) {
        visit.SendToBox("stamp_p_clothes_0007");
        visit.Grant(localgame::Reward{"avatar", "r_sofa_velvet"});
    });
    const Json entries = her.User("barterstamp/status")["list"];
    // Clothes are closed while they wait in the box, but a sofa already owned is offered again. A
    // missing flag reads as -1 and fails either way.
    for (auto [entry, isOffered] : {std::pair{"stamp_p_clothes_0007", 0}, {"stamp_r_sofa_velvet", 1}})
        EXPECT_EQ(localgame::FindRow(entries, "exchange_cd", entry).GetAsInt("is_possible_flg", -1),
                  isOffered)
            << entry;
    EXPECT_EQ(her.StatusOf("barterstamp/exchange",
                           {{"exchange_cd", "stamp_p_clothes_0007"}, {"exchange_count", 1}}),
              "1806");
}

TEST(Exchanges, TheServerKeepsLimitsAndGivesNothingTwice) {
    localgame::Caller her({.player = "regular"});
    auto dew = [&](int count) {
        return her.StatusOf("barterstamp/exchange",
                            {{"exchange_cd", "stamp_nml_002_001"}, {"exchange_count", count}});
    };
    // The refused -1 uses up nothing: three still pass, a fourth does not, and the next day begins
    // a new count.
    EXPECT_NE(dew(-1), "200");
    EXPECT_EQ(dew(3), "200");
    EXPECT_NE(dew(1), "200");
    her.server.PassTime(std::chrono::days(1));
    EXPECT_EQ(dew(1), "200");

    // Taken after the exchange but before receiving, so the last present is the single dew just
    // bought.
    localgame::Player before = her.server.GetPlayer();
    JsonValue present{{"user_present_id", before.presents.back().user_present_id}};
    // The same present stands twice in one request, and the request is sent twice. The second is
    // answered with an error, and the item count rises by one in all.
    JsonValue twice{{"present_type", "item"}, {"present_list", JsonValue::Array{present, present}}};
    her.User("present/receive", twice);
    EXPECT_EQ(her.User("present/receive", twice).GetAsArray<std::string>("error_cds"),
              std::vector<std::string>{"1302"});
    EXPECT_EQ(her.server.GetPlayer().items["nml_002_001"], before.items["nml_002_001"] + 1);
}

}  // namespace
