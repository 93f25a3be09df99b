/*
 * Checks when a shop item may be bought, how many at once, and when an owned item may be used. The
 * tables alter an item or a status that would otherwise pass, then compare the attention key and
 * the amount. The two answers are separate: an item can be hindered and still have an amount above
 * 0.
 */
#include <gtest/gtest.h>

#include "purchase/ItemRows.h"

using namespace rosarium;

namespace {

TEST(ShopItem, IsSoldWithinItsTermsAndHerMeans) {
    const struct {
        const char *shopCategory, *itemCategory;
        // Changes only what its row is about. The rest stays as built in the loop below.
        void (*arrange)(ShopItem&, UserStatus&);
        std::string hindrance;
        // The smallest of the limits wins. Untouched, 350 gems at 100 each give 3, although 10 may
        // be bought at a time. A purchase limit of 5 with 4 bought leaves 1, and a rating of 75
        // leaves room for 25, which is 2 whole items of 10.
        int64_t most;
    } cases[] = {
        {"1", "nml_001", [](auto&, auto&) {}, "", 3},
        {"1", "nml_001", [](auto& item, auto&) { item.master.end = 200; }, "OUT_OF_TERM_CANT_PURCHASE", 3},
        {"1", "nml_001", [](auto& item, auto&) { item.master.point_price = 0; }, "", 0},
        {"4", "nml_003", [](auto& item, auto&) { item.master.one_time_limit_count = 2; }, "", 2},
        {"4", "nml_003", [](auto& item, auto&) { item.master.point_price = 351; }, "", 0},
        {"4", "nml_003", [](auto& item, auto&) { item.master.gold_price = 9999; }, "", 3},
        {"4", "nml_003",
         [](auto& item, auto& status) {
             // Gold decides only once there is no gem price: 450 at 100 gives 4. In the row
             // before, a gold price of 9999 changes nothing.
             item.master.point_price = 0;
             item.master.gold_price = 100;
             status.gold = 450;
         },
         "", 4},
        {"1", "nml_001", [](auto& item, auto&) { item.limit = {.buy_count = 4, .buy_limit = 5}; }, "", 1},
        {"1", "nml_001", [](auto& item, auto&) { item.limit = {.buy_count = 5, .buy_limit = 5}; },
         "MAX_PURCHASED_CANT_PURCHASE", 0},
        {"1", "nml_001", [](auto& item, auto&) { item.userItemCount = 99999; }, "MAX_INVENTORY_CANT_PURCHASE",
         0},
        {"2", "nml_002", [](auto&, auto& status) { status.stamina_point = 99; }, "", 1},
        {"2", "nml_002", [](auto&, auto& status) { status.stamina_point = 100; },
         "STAMINA_POINT_MAX_CANT_PURCHASE", 1},
        {"5", "nml_007", [](auto&, auto& status) { status.love_p_a = 75; }, "", 2},
        {"5", "nml_007", [](auto&, auto& status) { status.love_p_b = 100; }, "MAX_LOVE_RATING_CANT_USE", 0},
        {"5", "nml_005", [](auto&, auto& status) { status.story_status = 1; },
         "NOT_START_STORY_CANT_PURCHASE", 3},
        {"10", "nml_008", [](auto&, auto& status) { status.scenarioStatus = {{.entry_at = -1}}; },
         "EVENT_CLOSED_CANT_PURCHASE", 3},
        {"15", "nml_016", [](auto&, auto& status) { status.collectStatus = {{.entry_at = 0}}; }, "", 3},
    };
    for (auto& one : cases) {
        // The rows have no names, so a failure is traced by its index.
        SCOPED_TRACE(&one - cases);
        ShopItem item{{.shop_category_cd = one.shopCategory,
                       .item_effect = 10,
                       .point_price = 100,
                       .one_time_limit_count = 10},
                      one.itemCategory};
        // The last argument is the time, and the row with an end of 200 is already out of term:
        // the end itself is excluded.
        UserStatus status(Json::Parse(R"({"point": 350, "love_p_max": 100, "story_status": 2})"), {}, 200);
        one.arrange(item, status);
        // The table leaves out the common prefix, and no hindrance is an empty string.
        EXPECT_EQ(item.Hindrance(status), one.hindrance.empty() ? "" : "ATTENTION_" + one.hindrance);
        EXPECT_EQ(item.MostAtOnce(status), one.most);
    }
}

TEST(ItemRows, LoveItemsNeedTheirTermAndAnyEntry) {
    const struct {
        // At time 100 a start of 100 is open and an end of 100 is over. A 0 leaves that side
        // unbounded.
        int64_t start, end, secondEntry;
        // The term is looked at before the entry, so a row that fails both names the term.
        // Category nml_003 asks for no entry.
        const char *category, *attention;
    } cases[] = {{100, 101, 5, "nml_008", ""},
                 {0, 0, 5, "nml_008", ""},
                 {101, 0, 5, "nml_008", "ATTENTION_OUT_OF_TERM_CANT_USE"},
                 {0, 100, 5, "nml_008", "ATTENTION_OUT_OF_TERM_CANT_USE"},
                 {0, 0, -1, "nml_008", "ATTENTION_EVENT_CLOSED_CANT_USE"},
                 {0, 100, -1, "nml_008", "ATTENTION_OUT_OF_TERM_CANT_USE"},
                 {0, 0, -1, "nml_003", ""}};
    for (const auto& [start, end, secondEntry, category, attention] : cases) {
        UserStatus status;
        status.Timestamp = 100;
        // The first entry is always closed, so a second one that is open must be enough.
        status.scenarioStatus = {{.entry_at = -1}, {.entry_at = secondEntry}};
        const ItemMst item{.category_cd = category, .use_start = start, .use_end = end};
        EXPECT_EQ(HindranceToUse(item, status), attention) << category << " " << start << " " << end;
    }
}

}  // namespace
