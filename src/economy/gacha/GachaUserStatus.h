#pragma once

#include <array>
#include <string>
#include <vector>

#include "economy/gacha/Gacha.h"

namespace rosarium::gacha {

// Each pays for one draw; the last two promise a rarity.
enum class MedalKind { Normal, Over4, Over5 };
inline constexpr std::array medalKinds{MedalKind::Normal, MedalKind::Over4, MedalKind::Over5};

// Of one kind: those for any gacha, and those for one alone, which are spent first.
struct Medals {
    int64_t common = 0;
    int64_t limited = 0;

    int64_t Total() const { return common + limited; }
};

// What the player can pay draws with.
struct UserStatus {
    struct LimitedMedalStatus {
        std::string GachaCd;
        int64_t Medal = 0;
        int64_t MedalOver4 = 0;
        int64_t MedalOver5 = 0;
        void Read(Fields& fields);
    };

    int64_t PointPurchased = 0;
    int64_t PointFree = 0;
    int64_t Point = 0;  // all gems, as "gacha/list" counts them
    int64_t Gold = 0;
    int64_t Medal = 0;
    int64_t MedalOver4 = 0;
    int64_t MedalOver5 = 0;
    std::vector<LimitedMedalStatus> LimitedMedalList;  // only of gachas that are running

    // From the data of "user/statusmin" and "gacha/list".
    static UserStatus Of(const Json& statusMin, const Json& gachaList);
    static UserStatus Of(const Replies& replies) {
        return Of(replies["user/statusmin"], replies["gacha/list"]);
    }

    int64_t Gems() const { return PointPurchased + PointFree; }
    Medals MedalsFor(const Gacha& gacha, MedalKind kind) const;
    // With the limited ones of all gachas.
    Medals AllMedals(MedalKind kind) const;
    bool HasAnyMedal() const;

    void Read(Fields& fields);
};

}  // namespace rosarium::gacha
