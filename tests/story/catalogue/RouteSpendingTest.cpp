/*
 * Describes each payment in a partner's story as a Spending: how the player is prepared, which
 * taps lead to the button that pays, which request it sends and which balance it draws on. The
 * Spends suite runs these descriptions one by one. Where a description has an afterKill step, it
 * reopens the scene and checks that what was paid for is still hers and is not charged again.
 * Because free tickets, limited tickets, ticket items and gems are taken in that order, a test
 * reaches a later balance by emptying the earlier ones.
 */
#include "story/catalogue/Routes.h"
#include "story/player/StoryPlayer.h"
#include "tests/journeys/RouteReader.h"
#include "tests/journeys/Spending.h"

// Everything that a partner's story and its missions take from her.
namespace {

using localgame::Visit;
namespace routes = localgame::routes;

// The change is captured by value, because the setup is kept in a Spending and runs long after
// this function has returned.
JourneySetup ReaderWho(RouteReader::Change change) {
    return {.prepare = [change](localgame::Server& server) { server.Change(change); }};
}

JourneySetup ReaderWithout(std::vector<const char*> balances) {
    return ReaderWho([balances](Visit& visit) {
        // Spending exactly what she holds brings the balance to zero without having to know the
        // starting amount.
        for (const char* code : balances) visit.Spend({code, visit.Holds(code)});
    });
}

JourneySetup ReaderAtMission(const char* ticket, const char* mission) {
    return ReaderWho([=](Visit& visit) {
        // The place comes first, and the mission is then set on the progress found there. The love
        // of 50 and 22 decides which branches are open at the fork.
        RouteReader::PlaceAt(visit, ticket, {50, 22});
        routes::ProgressWith(visit, "1").mission_cd = mission;
    });
}

JourneySetup ReaderOfHisView(int64_t keys) {
    return ReaderWho([keys](Visit& visit) {
        RouteReader::PlaceAt(visit, "sorei_a_1");
        routes::ProgressWith(visit, "1").route = "a";
        // With no keys nothing is granted, so that the same setup leads to the payment with gems.
        if (keys > 0) visit.Grant(localgame::Reward::Item(routes::keyItem, keys));
    });
}

void TapCurrentChapter(Customer& she) {
    // Looks for the current chapter by its status and not by its code, so it works wherever a
    // setup or a completed step has placed her.
    for (auto* cell : she.game.SceneRoot().GetAllBelow<rosarium::ChapterViewCell>())
        if (cell->Item().Status.IsCurrent) she.Tap(cell->GetNode());
    she.Wait(1);
}

// The balance names what should be charged; usedUp lists what would be taken before it.
Spending TicketPaidWith(std::string name, const char* balance, std::vector<const char*> usedUp) {
    return {.name = std::move(name),
            .setup = ReaderWithout(std::move(usedUp)),
            .scene = "StoryScene",
            .way = TapCurrentChapter,
            .button = "_ok",
            .action = "story/validmain",
            .balance = balance};
}

// The dialog shows that, and the story opens without another payment.
void ReadsForNothing(Customer& she, const char* shown) {
    EXPECT_TRUE(she.Sees(shown));
    auto payments = [&] {
        auto counts = she.Player().counts;
        // Keeps just the counters of spending from a copy of all counts, so other deeds, such as
        // opening the story, cannot disturb the comparison.
        std::erase_if(counts, [](auto& count) { return !count.first.starts_with("spend:"); });
        return counts;
    };
    const auto before = payments();
    she.Tap("_ok");
    // Waits for the player of the story, because a payment would be sent before it appears and
    // would otherwise be missed.
    EXPECT_TRUE(she.Until([&] { return she.game.SceneRoot().GetBelow<rosarium::StoryPlayer>(); }));
    EXPECT_EQ(payments(), before);
}

Spending HisViewPaidWith(std::string name, int64_t keys, const char* left) {
    return {.name = std::move(name),
            .setup = ReaderOfHisView(keys),
            .scene = "StoryScene",
            .taps = {"彼目線"},
            .button = "_ok",
            .action = "story/unlockspecial",
            .afterKill = [left](Customer& she) {
                // After the restart the dialog shows no price any more. With 78 keys, one has been
                // used and 77 are left, and reading again must not take another.
                she.Open("StoryScene");
                she.Press("彼目線");
                EXPECT_FALSE(she.Find("_price"));
                ReadsForNothing(she, left);
            }};
}

const Spending nextTicketOfACompletion{
    .name = "NextTicketOfACompletion",
    .scene = "StoryScene",
    .argument = []() -> rosarium::SceneArgument {
        auto firstOfTwo = rosarium::Json::Parse(R"({"ticket_order_no": 1, "last_ticket_order_no": 2})");
        return rosarium::TicketCompleteParam{.CharaCode = "1",
                                             .Result = rosarium::CompleteTicketResult::Create(firstOfTwo)};
    },
    .taps = {"つづきを読む"},
    .button = "_ok",
    .action = "story/validmain",
    .afterKill =
        [](Customer& she) {
            she.Open("StoryScene");
            TapCurrentChapter(she);
            // One free ticket has gone before the kill, and the dialog has to show the same 4 when
            // the story is opened again.
            ReadsForNothing(she, "無料チケット:4");
        }};

// The pending mission is the fork itself. Choosing branch A leads straight to the price of its
// first ticket, and after the kill both the choice and the payment must still hold.
const Spending firstTicketOfABranch{.name = "FirstTicketOfABranch",
                                    .setup = ReaderAtMission("sorei_3_2", "sorei_route"),
                                    .scene = "StoryScene",
                                    .taps = {"_peepingAButton", "この道を選ぶ"},
                                    .button = "_ok",
                                    .action = "story/validmain",
                                    .afterKill = [](Customer& she) {
                                        she.Open("StoryScene");
                                        TapCurrentChapter(she);
                                        EXPECT_TRUE(she.Sees("月明かりの結末　その1"));
                                        ReadsForNothing(she, "無料チケット:4");
                                    }};

const Spending dressOfAMission{.name = "DressOfAMission",
                               .setup = ReaderAtMission("sorei_1_2", "sorei_outfit"),
                               .scene = "MissionScene",
                               .taps = {"_premiumAvatar", "購入する"},
                               .button = "_pointButton",
                               .action = "shop/buyitem",
                               .afterKill = [](Customer& she) {
                                   she.Open("MissionScene");
                                   she.Press("_premiumAvatar");
                                   // The dress is hers after the restart, so the scene offers to
                                   // put it on and no longer to buy it.
                                   EXPECT_TRUE(she.Sees("着がえる"));
                                   EXPECT_FALSE(she.Sees("購入する"));
                               }};

// Each ticket row uses up one balance more than the row before, which walks through the whole
// order of payment down to gems.
INSTANTIATE_TEST_SUITE_P(
    Route, Spends,
    testing::Values(TicketPaidWith("FreeTicket", "ticket", {}),
                    TicketPaidWith("LimitedTicket", routes::limitedTicketItem, {"ticket"}),
                    TicketPaidWith("TicketItem", routes::ticketItem, {"ticket", routes::limitedTicketItem}),
                    TicketPaidWith("TicketForGems", "gem",
                                   {"ticket", routes::limitedTicketItem, routes::ticketItem}),
                    nextTicketOfACompletion, firstTicketOfABranch,
                    HisViewPaidWith("HisViewForAKey", 78, "77"),
                    HisViewPaidWith("HisViewForGems", 0, "3,250"), dressOfAMission),
    Spending::NameOf);

}  // namespace
