/*
 * Hands out a starting gift when the client reports keys under "key_name". The handler walks the
 * fixed gift table, not the request, so unknown keys are ignored and a repeated key counts once. A
 * set of keys kept with the player makes each gift a single grant.
 */
#include <algorithm>
#include <set>

#include "localgame/Actions.h"

namespace localgame {
namespace {

struct FirstUseGift {
    const char* key;
    const char* itemCode;
    const char* balance;  // that the item stands for
    int64_t count;
};
constexpr FirstUseGift firstUseGifts[] = {{"storyListHisStoryFlg", "gem_001", "gem", 100},
                                          {"avatarMissionFlg", "gold_001", "gold", 1000}};

struct GivenForFirstUse {
    static constexpr auto key = "first_use";
    std::set<std::string> given;
    void List(FieldList& fields) { fields(NAMED(given)); }
};

void GiveForFirstUse(Visit& visit, JsonValue& reply) {
    auto keys = visit.asked.GetAsArray<std::string>("key_name");
    JsonValue::Array presents;
    for (const FirstUseGift& gift : firstUseGifts) {
        if (std::ranges::count(keys, gift.key) == 0) continue;
        // insert() both tests and marks the key; a gift taken before fails here and is left out of
        // the reply.
        if (!visit.player.Part<GivenForFirstUse>().given.insert(gift.key).second) continue;
        // Read before the grant, so that "before" and "after" differ by the gift.
        int64_t before = visit.Holds(gift.balance);
        visit.Grant(Reward::Balance(gift.balance, gift.count));
        presents.push_back({{"key", gift.key},
                            {"item_cd", gift.itemCode},
                            {"before", before},
                            {"after", visit.Holds(gift.balance)}});
    }
    reply["present_list"] = std::move(presents);
}

const Addition firstUsePresents{"tutorial/savefirstuse", GiveForFirstUse};

}  // namespace
}  // namespace localgame
