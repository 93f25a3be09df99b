#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/net/Masters.h"
#include "foundations/Record.h"

namespace rosarium::gacha {

// Prices, balances and counts are read up to this, so that their sums cannot overflow.
inline constexpr int64_t mostCounted = 1'000'000'000'000;

// The draw buttons. The number of the first two is that of their hits.
enum class PlayCount { One = 1, Ten = 10, Discount = 99 };

// One running gacha: an element of "gacha_list".
struct Gacha {
    static constexpr int64_t DISP_NEW_SEC = 7 * 24 * 60 * 60;

    // In gems.
    struct GachaPrice {
        int64_t One = 0;
        int64_t Ten = 0;
        int64_t Discount = 0;
        void Read(Fields& fields);
    };
    // Each run of `Count` draws brings that rarity; 0: there is no such promise.
    struct CountRarity {
        int64_t Count = 0;
        int64_t Rarity = 0;
        void Read(Fields& fields);
    };
    struct CharaPickup {
        std::string CharaCd;  // empty: nobody
        int64_t StartedAt = 0;
        int64_t EndedAt = 0;
        void Read(Fields& fields);
    };
    struct LineupPresent {
        std::string Code;  // of "present/mst"
        int64_t OrderNo = 0;
        int32_t NewDispFlg = 0;
        void Read(Fields& fields);
    };

    std::string Code;
    std::string Name;
    std::string TopImage;
    bool EventFlg = false;
    bool RevivalFlg = false;
    bool DiscountFlg = false;
    bool FreeFlg = false;
    bool PurchasedTenFlg = false;  // only by tens, and only for gems that were paid for
    int64_t OrderNo = 0;
    int64_t Start = 0;
    int64_t End = 0;
    int64_t LimitCount = 0;
    int64_t ExecCount = 0;
    GachaPrice Price;
    CountRarity countRarity;
    CharaPickup CharaPickupInfo;
    std::vector<LineupPresent> Presents;             // in their order, each once
    std::map<std::string, float> PickupItems;        // a percentage of their own, by present
    std::map<int64_t, int64_t> RarityProbabilities;  // percent, by rarity

    bool IsLimited() const { return ExecCount >= LimitCount; }
    bool IsNew(int64_t now) const { return Start > now - DISP_NEW_SEC; }

    // Whose cards come more often, and until when; empty when nobody's do.
    std::string GetPickupDateFormat() const;
    std::string PeriodText() const;

    void Read(Fields& fields);
};

// Those of "gacha/list", in the order in which they are shown.
std::vector<Gacha> RunningGachas(const Replies& replies);

// What the names and pictures of lineups and hits come from.
MasterSet GachaMasters();

}  // namespace rosarium::gacha
