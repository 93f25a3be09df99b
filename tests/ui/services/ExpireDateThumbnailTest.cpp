/*
 * Checks when ExpireDateThumbnailFactory::Compose lays a strip with an item's last day of use over
 * a thumbnail. The server's item/mst gives tea an end and ring none, and each test composes
 * repeatedly on one node and counts the strips below it.
 */
#include "foundations/UnixTime.h"
#include "tests/journeys/Journey.h"
#include "ui/services/ExpireDateThumbnail.h"

using namespace rosarium;

namespace {

class ItemExpiry : public testing::Test {
  protected:
    ItemExpiry() {
        journey.Idle();
        journey.Wait(1);
        int64_t end = UnixTime::FromDateTime({.year = 2031, .month = 6, .day = 12, .hour = 23});
        std::string items =
            R"([{"item_cd": "tea", "use_end": )" + std::to_string(end) + R"(}, {"item_cd": "ring"}])";
        journey.Server().SetData("item/mst", items);
        thumbnail = &journey.Show("Image { sprite: ZOR_common_frame_sr  size: 200 200  at: 0 -300 }");
    }
    // How many strips lie over the thumbnail then.
    size_t Compose(const char* item) {
        (void)journey.game.AllRoutines().Start(*thumbnail,
                                               ExpireDateThumbnailFactory::Compose(item, thumbnail));
        journey.Wait(0.1);
        return thumbnail->GetAllBelow<ExpireDateThumbnail>().size();
    }

    Journey journey;
    Node* thumbnail = nullptr;
};

TEST_F(ItemExpiry, IsToldByOneStrip) {
    EXPECT_EQ(Compose("tea"), 1);
    EXPECT_TRUE(journey.Sees("6/12(木)23時まで"));
    journey.Picture("item_expiry");
    // Composing again replaces the strip instead of adding one, and ring then has to take it away.
    // All four calls share one request.
    EXPECT_EQ(Compose("tea"), 1);
    EXPECT_EQ(Compose("ring"), 0);
    EXPECT_EQ(Compose("unknown"), 0);
    EXPECT_EQ(journey.Server().Count("item/mst"), 1);
}

TEST_F(ItemExpiry, IsNotToldWithoutTheMaster) {
    // Fails just once: a failed load must not be remembered, so the second Compose asks again.
    journey.Server().Disturb("item/mst", {.httpStatus = 500, .times = 1});
    EXPECT_EQ(Compose("tea"), 0);
    journey.TakeErrors();
    EXPECT_EQ(Compose("tea"), 1);
}

}  // namespace
