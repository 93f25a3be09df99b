/*
 * Plays purchases and rewarded videos against the local server. A test starts a routine with
 * Begin, steers it by disturbed replies, taps or phone events, and lets Finish run it out before
 * it looks at the result. The server's wallet and the client's UserStatus are held apart, so the
 * tests compare them after a purchase. Input has to be on again at the end, whichever way a
 * routine ended.
 */
#include <gtest/gtest.h>

#include "localgame/Visit.h"
#include "platform/Platform.h"
#include "purchase/Buy.h"
#include "purchase/ItemEffects.h"
#include "purchase/videos/AdMediationUtil.h"
#include "purchase/videos/RewardAdsUtil.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

using End = Purchase::End;
using localgame::Endpoint;

// Has 100 free gems, 50 paid ones and 1000 gold, at a counter without any screen.
struct Customer : Journey {
    Customer() : Journey(JourneySetup{}) {
        // Each item shows one way of pricing: gems with a gold price beside them, paid gems only,
        // gold only, and no price at all. The orders below repeat these prices.
        Server().SetData(Endpoint::Master, "shop/item", R"([
            {"shop_item_cd": "gems", "item_cd": "nml_009_001", "point_price": 50, "gold_price": 9999, "one_time_limit_count": 9},
            {"shop_item_cd": "paid", "item_cd": "nml_009_001", "point_price": 25, "purchased_only_flg": 1, "one_time_limit_count": 9},
            {"shop_item_cd": "gold", "item_cd": "nml_009_001", "gold_price": 500, "one_time_limit_count": 9},
            {"shop_item_cd": "free", "item_cd": "nml_009_001"}])");
        Refill();
        input.SetOn(true);
    }
    // Sets both sides to the same balance. The wallet keeps free and paid gems apart, while
    // status.point is their sum, 100 + 50 = 150, with the paid part named once more.
    void Refill() {
        Server().Change([](localgame::Visit& visit) {
            visit.player.wallet = {.gold = 1000, .point_free = 100, .point_purchased = 50};
        });
        status.gold = 1000;
        status.point = 150;
        status.point_purchased = 50;
    }
    // Only starts the routine and keeps its handle. The caller decides what happens before Finish.
    void Begin(Routine<> routine) {
        running = game.AllRoutines().Start(game.LastingRoot(), std::move(routine));
    }
    void Finish() {
        Until([this] { return !running.IsRunning(); });
    }
    // Takes the order by value, so that the coroutine owns its copy for as long as it is
    // suspended. The outcome lands in purchase, which keeps the previous one until then.
    Routine<> Place(Order order) { purchase = co_await Buy(order, status); }

    UserStatus status;
    Purchase purchase;
    RoutineHandle running;
};

const Order gemOrder{.shop_item_cd = "gems", .price = Price::Of(50, 9999)};
const Order paidOrder{.shop_item_cd = "paid", .price = Price::Of(25, 0, true)};
const Order goldOrder{.shop_item_cd = "gold", .price = Price::Of(0, 500)};

TEST(Buy, TellsHowItEndedAndLeavesTheServersBalance) {
    auto withCloset = [](Order order, int64_t gems) {
        order.buy_closet_flg = true;
        order.closetPrice = gems;
        return order;
    };
    // This order brings its own handler for 1402, so that refusal ends the purchase without a
    // notice.
    Order expecting = gemOrder;
    expecting.onStatus = Expect("1402").handlers;
    // A shortage found before asking has sent 0 and names the price of one piece, not of the whole
    // order: 7 times 143 is 1001, one more than her 1000 gold, yet the price told is 143. Likewise
    // 3 times 17 is 51 against 50 paid gems. INT64_MAX twice must not wrap round into something
    // affordable. A closet for 101 makes a gem order of 50 cost 151.
    const struct {
        const char* what;
        Order order;
        int count;
        std::string refusal;
        End end;
        int sent;
        int64_t price = 0, balance = 0;  // that a shortage names
    } cases[] = {
        {"all her gems, whatever it would cost in gold", gemOrder, 3, "", End::Bought, 1},
        {"all her paid gems", paidOrder, 2, "", End::Bought, 1},
        {"all her gold", goldOrder, 2, "", End::Bought, 1},
        {"for nothing", {.shop_item_cd = "free", .price = Price::Of(0, 0)}, 1, "", End::Bought, 1},
        {"a gem short", {.price = Price::Of(151, 0)}, 1, "", End::ShortOfGems, 0, 151, 150},
        {"free gems do not help", {.price = Price::Of(17, 0, true)}, 3, "", End::ShortOfPaidGems, 0, 17, 50},
        {"a coin short", {.price = Price::Of(0, 143)}, 7, "", End::ShortOfGold, 0, 143, 1000},
        {"beyond counting", {.price = Price::Of(INT64_MAX, 0)}, 2, "", End::ShortOfGems, 0, INT64_MAX, 150},
        {"the closet adds to gems", withCloset(gemOrder, 101), 1, "", End::ShortOfGems, 0, 151, 150},
        {"the closet costs gems beside gold", withCloset(goldOrder, 151), 1, "", End::ShortOfGems, 0, 151,
         150},
        {"1405 means the order's currency", paidOrder, 1, "1405", End::ShortOfPaidGems, 1, 25, 50},
        {"1405 of gold", goldOrder, 1, "1405", End::ShortOfGold, 1, 500, 1000},
        {"1412 means all gems", paidOrder, 1, "1412", End::ShortOfGems, 1, 25, 150},
        {"an expected refusal", expecting, 1, "1402", End::Refused, 1},
        {"another one", gemOrder, 1, "1409", End::Refused, 1},
    };
    Customer customer;
    // Copied, because the count is written into the order below.
    for (auto one : cases) {
        SCOPED_TRACE(one.what);
        // Earlier cases have spent from the balance, so each one starts from a full purse.
        customer.Refill();
        if (!one.refusal.empty())
            customer.Server().Disturb("shop/buyitem", {.status = one.refusal, .times = 1});
        // The server's count runs on through all cases, hence the difference.
        int before = customer.Server().Count("shop/buyitem");
        one.order.count = one.count;
        customer.Begin(customer.Place(one.order));
        customer.Finish();

        EXPECT_EQ(customer.purchase.end, one.end);
        EXPECT_EQ(customer.purchase.price, one.price);
        EXPECT_EQ(customer.purchase.balance, one.balance);
        EXPECT_EQ(customer.Server().Count("shop/buyitem") - before, one.sent);
        EXPECT_TRUE(customer.input.IsOn());
        // Only 1409, which the order has no handler for, leaves a notice. Shortages and the
        // handled 1402 are left to the caller.
        EXPECT_EQ(customer.input.Only() != nullptr, one.refusal == "1409") << "a notice";
        localgame::Wallet wallet = customer.Server().GetPlayer().wallet;
        EXPECT_EQ(customer.status.point, wallet.Gems());
        EXPECT_EQ(customer.status.gold, wallet.gold);
    }
    customer.TakeErrors();
}

TEST(Buy, PaysOnceForARequestThatGotThroughOnlyWithItsRetry) {
    Customer customer;
    // The server does nothing, and the line breaks before a word of that has come back.
    customer.Server().Disturb("shop/buyitem", {.status = "0101", .cutAfter = 0, .times = 1});
    customer.Begin(customer.Place(goldOrder));
    // The broken line brings up a question, and the purchase waits for the answer.
    customer.Until([&] { return customer.input.Only() != nullptr; });
    customer.Wait(1);
    // Nothing is charged yet, so the 500 paid below can only come from the retry.
    EXPECT_EQ(customer.Server().GetPlayer().wallet.gold, 1000);
    customer.Tap("もう一度");
    customer.Finish();
    customer.Wait(1);
    EXPECT_TRUE(customer.purchase);
    EXPECT_TRUE(customer.input.IsOn());
    EXPECT_EQ(customer.Server().GetPlayer().wallet.gold, 500);
    EXPECT_EQ(customer.status.gold, 500);
}

TEST(Buy, GoesOnWithTheRetryOfALostReplyAndEndsWithoutAnAnswer) {
    Customer customer;
    // Without a status the server does carry out the order, and only its reply is lost. The retry
    // must therefore be recognised as the same order: 1000 gold becomes 500, not 0.
    customer.Server().Disturb("shop/buyitem", {.cutAfter = 0, .times = 1});
    customer.Begin(customer.Place(goldOrder));
    customer.Until([&] { return customer.input.Only() != nullptr; });
    customer.Wait(1);
    EXPECT_TRUE(customer.running.IsRunning());
    customer.Tap("もう一度");
    customer.Finish();
    customer.Wait(1);
    EXPECT_TRUE(customer.purchase);
    EXPECT_TRUE(customer.input.IsOn());
    EXPECT_EQ(customer.status.gold, 500);
    EXPECT_EQ(customer.Server().GetPlayer().wallet.gold, 500) << "she has paid once";

    // No number of times is given here, and nobody taps a retry: the routine has to end by itself,
    // with her gems untouched.
    customer.Server().Disturb("shop/buyitem", {.httpStatus = 500});
    customer.Begin(customer.Place(gemOrder));
    customer.Finish();
    EXPECT_EQ(customer.purchase.end, End::Abandoned);
    EXPECT_EQ(customer.status.point, 150);
    customer.TakeErrors();
}

TEST(ItemEffect, NeverTellsOfAChangeThatDidNotHappen) {
    const struct {
        const char* category;
        int64_t UserStatus::* balance;
        // Held is what the client knew before the purchase, replied what the server said after it.
        // Three items of 10 add 30, so the value before is the larger of held and replied - 30:
        // for stamina 72 - 30 = 42 rather than 40, for love 95 rather than 70. The tickets come
        // back unchanged at 5, so their end is reckoned as 5 + 30 = 35.
        int64_t held, replied, before, after;
    } cases[] = {
        {"nml_003", &UserStatus::minigame_point, 120, 150, 120, 150},
        {"nml_002", &UserStatus::stamina_point, 40, 72, 42, 72},  // two came back meanwhile
        {"nml_005", &UserStatus::love_p_a, 95, 100, 95, 100},     // at its limit
        {"nml_001", &UserStatus::remain_tickets, 5, 5, 5, 35},    // not in the reply
    };
    for (auto& one : cases) {
        UserStatus held, replied;
        held.*one.balance = one.held;
        replied.*one.balance = one.replied;
        auto changes = ItemEffect(one.category, 10).Outcome(3, held, replied);
        // Stops here on a wrong size, since the next lines read the first element.
        ASSERT_EQ(changes.size(), 1u) << one.category;
        EXPECT_EQ(changes[0].before, one.before) << one.category;
        EXPECT_EQ(changes[0].after, one.after) << one.category;
    }
}

TEST(RewardedVideo, EarnsItsRewardOnlyWhenWatchedToItsEnd) {
    Customer viewer;
    Option<RewardAdsSave> earned;
    // The coroutine reaches its captures through this lambda, so the lambda has to outlive the
    // run. Checks inside must be EXPECT, because ASSERT returns in a way that a coroutine does not
    // allow.
    auto watch = [&]() -> Routine<> {
        RewardAdsGet offer = co_await RewardAdsUtil::ApiRewardAdsGet(AdsType::Minigame);
        EXPECT_TRUE(RewardAdsUtil::IsOffered(AdsType::Minigame, offer));
        earned = co_await RewardAdsUtil::Watch(AdsType::Minigame, offer);
    };
    viewer.Begin(watch());
    viewer.Wait(2);
    viewer.Picture("rewarded-video");
    // Closed after two seconds, the video earns nothing, and the server is not even asked to save
    // a reward.
    viewer.Tap("_close");
    viewer.Finish();
    EXPECT_TRUE(earned.IsEmpty());
    EXPECT_TRUE(viewer.input.IsOn());
    EXPECT_EQ(viewer.Server().Count("rewardads/save"), 0);

    // The same offer again, now without a tap, so that the video runs to its end.
    viewer.Begin(watch());
    viewer.Finish();
    ASSERT_TRUE(earned);
    EXPECT_EQ(earned->stamina_p, 100);
    EXPECT_TRUE(viewer.input.IsOn());
}

TEST(RewardedVideo, IsLoadedAgainEverLaterAndGivesInputBackWhenItFails) {
    Customer viewer;
    ScriptedPhone& service = viewer.Phone();
    // A shared pointer with an empty owner only points at the phone and never deletes it, as the
    // phone belongs to the journey.
    viewer.game.Keep<Platform>().videos = {std::shared_ptr<void>(), &service};
    AdMediationUtil::Initialize();
    // Looks 0.2 seconds before the retry is due and 0.2 seconds after it, so a load that comes too
    // early fails as well as one that is missing or doubled.
    auto failsAndWaits = [&](double seconds) {
        service.calls.clear();
        service.videoListener({AdEvent::Kind::LoadFailed, "story"});
        viewer.Wait(seconds - 0.2);
        EXPECT_TRUE(service.calls.empty()) << seconds;
        viewer.Wait(0.4);
        EXPECT_EQ(service.calls, std::vector<std::string>{"LoadVideo story"}) << seconds;
    };
    // The wait doubles with each failure and stays at 64 seconds.
    for (double seconds : {2, 4, 8, 16, 32, 64, 64}) failsAndWaits(seconds);
    // A success in another slot also sets the wait for "story" back to 2 seconds.
    service.videoListener({AdEvent::Kind::Loaded, "minigame"});
    failsAndWaits(2);

    service.readyVideos = {"story"};
    auto watch = []() -> Routine<> {
        auto earned = co_await RewardAdsUtil::Watch(AdsType::Story, {"story"});
        EXPECT_TRUE(earned.IsEmpty());
    };
    viewer.Begin(watch());
    // Input is off as soon as Begin returns. The failed display below has to end the routine with
    // an empty result and turn it on again.
    EXPECT_FALSE(viewer.input.IsOn());
    service.videoListener({AdEvent::Kind::DisplayFailed, "story"});
    viewer.Finish();
    EXPECT_TRUE(viewer.input.IsOn());
}

}  // namespace
