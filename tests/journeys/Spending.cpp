/*
 * Checks that a payment is made once and is not forgotten, by holding the server's reply back on
 * the line. GoToTheButton walks to the place, Aim finds where the button is, and HoldBack names
 * the action to hold. The first test goes on tapping, lets the reply through and counts the
 * requests. The second copies the game's folder while the reply is held, starts a new game on the
 * copy with the player as the server had her by then, and checks what she finds.
 */
#include "tests/journeys/Spending.h"

#include <algorithm>
#include <optional>
#include <regex>

#include "engine/base/Files.h"
#include "foundations/Format.h"

namespace {

// Calls `look` wherever she stands on the way.
void GoToTheButton(Customer& she, const Spending& place, const std::function<void()>& look = [] {}) {
    if (!place.scene.empty()) {
        she.Open(place.scene, place.argument ? place.argument() : rosarium::SceneArgument());
        she.Wait(0.5);
        look();
    }
    if (place.way) place.way(she);
    look();
    for (const std::string& tap : place.taps) {
        she.Press(tap);
        she.Settle();
        look();
    }
}

// Where her finger comes down, whatever is there by then.
std::optional<engine::Vector2> Aim(Customer& she, const Spending& place) {
    GoToTheButton(she, place);
    // What was sent on the way does not count: the first test expects exactly one request for the
    // action from here on.
    she.Server().ForgetRequests();
    engine::Node* button = she.Find(place.button);
    EXPECT_TRUE(button) << "nothing to tap is called " << place.button;
    if (!button) return {};
    she.LookAt(she.WhereIs(*button));
    // Asked anew after the look, so that the tap goes to where the button is by then.
    return she.WhereIs(*button);
}

void HoldBack(Customer& she, const std::string& action) {
    she.Line().holdsBack = [action](const engine::HttpRequest& request) {
        return std::ranges::count(Line::ActionsOf(request), action) > 0;
    };
}

int64_t Held(Customer& she, const std::string& balance) {
    int64_t held = 0;
    she.Server().Change([&](localgame::Visit& visit) { held = visit.Holds(balance); });
    return held;
}

// The number has to stand alone, plain or with commas: 1200 is found in "1200" and "1,200 left",
// but not in "11,200" or "12000".
bool SeesNumber(Customer& she, int64_t number) {
    const std::regex whole(rosarium::Format("(^|[^0-9,])({0}|{0:#,0})($|[^0-9,])", number));
    return std::ranges::any_of(she.VisibleTexts(), [&](auto& text) { return regex_search(text, whole); });
}

}  // namespace

TEST_P(Spends, OnceForImpatientTapsOnASlowLine) {
    const Spending& place = GetParam();
    Customer she(place.setup);
    auto button = Aim(she, place);
    ASSERT_TRUE(button);
    // Not held back before this point, so that the way to the button gets its replies even if it
    // uses the same action.
    HoldBack(she, place.action);
    // Two quick ones within a frame, then one in each.
    she.input.Move(*button);
    for (bool down : {true, false, true, false}) she.input.SetDown(down);
    auto tap = [&] {
        she.Tap(*button);
        return she.Line().IsHolding();
    };
    ASSERT_TRUE(she.Until(tap)) << place.action << " was not sent";
    // Longer than a button is deaf by itself.
    for (double end = she.game.Time().Now() + 3; she.game.Time().Now() < end;) tap();
    EXPECT_FALSE(she.input.IsOn()) << "she could go elsewhere, or pay again, before the reply has come";

    she.Line().holdsBack = nullptr;
    she.Wait(3);
    EXPECT_EQ(she.Server().Count(place.action), 1);
}

TEST_P(Spends, WhatTheServerSaysAfterAKill) {
    const Spending& place = GetParam();
    // Holds when exactly one of the two is given: naming both fails just as naming none does.
    ASSERT_NE(place.balance.empty(), !place.afterKill) << "name a balance, or say what she finds";
    engine::TemporaryFolder running, killed;
    JourneySetup setup = place.setup;
    setup.folder = running.Path();
    {
        Customer she(setup);
        auto button = Aim(she, place);
        ASSERT_TRUE(button);
        const int64_t before = Held(she, place.balance);
        HoldBack(she, place.action);
        she.LookAt(*button);
        she.Tap(*button);
        ASSERT_TRUE(she.Until([&] { return she.Line().IsHolding(); })) << place.action << " was not sent";
        EXPECT_GT(she.Player().counts[place.action], 0) << "the server has refused";
        if (!place.balance.empty()) EXPECT_NE(Held(she, place.balance), before) << place.balance;

        // A killed program writes nothing more: what the disk has now is all that is left of it.
        std::filesystem::copy(running.Path(), killed.Path(), std::filesystem::copy_options::recursive);
        setup.folder = killed.Path();
        setup.prepare = [&place, paid = she.Player(), now = she.Server().Now()](localgame::Server& server) {
            // The paid player goes in last, so that the place's own preparation cannot put her
            // back to what she was before the payment.
            if (place.setup.prepare) place.setup.prepare(server);
            server.SetTime(now);
            server.Change([&](localgame::Visit& visit) { visit.player = paid; });
        };
    }

    Customer again(setup);
    if (place.afterKill) return place.afterKill(again);
    // Read before the walk, which stops short of the last tap: going there again must leave the
    // balance as it is.
    const int64_t held = Held(again, place.balance);
    bool wasSeen = false;
    GoToTheButton(again, place, [&] { wasSeen = wasSeen || SeesNumber(again, held); });
    EXPECT_TRUE(wasSeen) << held << " of " << place.balance << " is shown nowhere on the way";
    EXPECT_EQ(Held(again, place.balance), held) << "it was paid again";
}
