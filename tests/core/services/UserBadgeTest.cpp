/*
 * Feeds the badge counters replies in turn and checks what they hold after a good reply, a refused
 * one and one that is only partly usable.
 */
#include "core/CoreManager.h"
#include "core/services/UserBadge.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

TEST(UserBadge, CountsWhatTheServerTells) {
    Journey journey;
    journey.Idle();
    UserBadge& badge = CoreManager::Instance().UserBadge();
    auto refresh = [&](std::string_view reply) {
        journey.Server().SetData("user/badge", reply);
        badge.RefreshRequest();
        journey.Wait(0.1);
    };
    auto counts = [&] {
        return std::vector<int>{badge.Present, badge.Panelmission, badge.Friend,
                                badge.Total,   badge.EventFlg,     badge.CardshopFlg};
    };
    refresh(R"({"present": 3, "panelmission_present": 2, "friend": 0, "event": 1, "cardshop": 0})");
    // The total is 3 + 2 + 0 = 5; the event flag is not added.
    EXPECT_EQ(counts(), (std::vector{3, 2, 0, 5, 1, 0}));
    refresh(R"({"friend": 1})");
    // What a reply leaves out falls back to 0.
    EXPECT_EQ(counts(), (std::vector{0, 0, 1, 1, 0, 0}));
    EXPECT_EQ(journey.Server().Count("user/compensate"), 1);

    journey.Server().Disturb("user/badge", {.status = "1000"});
    refresh(R"({"friend": 9})");
    EXPECT_EQ(badge.Friend, 1);

    journey.Server().Calm();
    refresh(R"({"present": 4, "friend": 40000, "event": 1})");
    // Present is taken before 40000 is refused; friend, total and event keep their 1, 1 and 0 from
    // before.
    EXPECT_EQ(counts(), (std::vector{4, 0, 1, 1, 0, 0}));
    EXPECT_EQ(journey.TakeErrors().size(), 2);
}

}  // namespace
