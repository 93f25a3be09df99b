#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/packages/PackageSet.h"
#include "core/net/Masters.h"
#include "foundations/Flag.h"

namespace rosarium {

// The numbers are those of the events' bonus lists, which know no stills.
enum class RewardKind {
    Unknown = 0,
    Item = 1,
    Card = 2,
    Avatar = 3,
    Letter = 11,
    SpecialStory = 12,
    SpecialVoice = 13,
    Still = 21,
};

// "item", "card" or "avatar"; anything else is Unknown.
RewardKind PresentKindOf(std::string_view type);

// Something that the player can get. RewardLine says what it is, a Thumbnail shows it; the screen's plan has
//
//     .Masters(Reward::Masters()).Packages(Reward::Packages())
struct Reward {
    RewardKind kind = RewardKind::Unknown;
    std::string code;  // in the master of its kind: item_cd, card_cd, avatar_item_cd, a letter's cd …
    int64_t count = 1;
    // For what is no item itself, where a list tells when it runs out: its row in the item master.
    std::string expiresAs = {};

    // What a row of "present/mst" gives. Unknown when it is missing there, or in the master of its kind.
    static Reward OfPresent(std::string_view presentCd);
    // How many a present holds; `unknown` when "present/mst" lacks it.
    static int64_t GetPresentCount(std::string_view presentCd, int64_t unknown = 1);

    // For all kinds, or for some.
    static MasterSet Masters();
    static MasterSet Masters(const std::vector<RewardKind>& kinds);
    static PackageSet Packages();

    explicit operator bool() const { return kind != RewardKind::Unknown; }
    friend bool operator==(const Reward&, const Reward&) = default;
};

// How the server's lists name a present: by its code, and by that of the thing itself.
struct PresentInfo {
    std::string type;
    std::string present_cd;
    std::string item_cd;
    std::string card_cd;
    std::string avatar_item_cd;
    Flag new_disp_flg;

    Reward ToReward(int64_t countOfUnknownPresent = 1) const;
    void Read(Fields& fields) {
        fields.Optional(NAMED(type, present_cd, item_cd, card_cd, avatar_item_cd, new_disp_flg));
    }
};

}  // namespace rosarium
