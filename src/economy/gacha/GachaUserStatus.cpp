/*
 * Gathers what the player can pay draws with and counts the medals by kind. Of is the way in: the
 * gacha list fills the status through Read, the other reply supplies the two gem counts, and
 * limited medals of gachas that aren't listed are dropped. The medal counts trust that filtering
 * and don't look at it again.
 */
#include "economy/gacha/GachaUserStatus.h"

#include <algorithm>
#include <set>

namespace rosarium::gacha {
namespace {

// Takes the status itself or one of its limited rows, as both name their three counts alike.
int64_t CountOf(const auto& holder, MedalKind kind) {
    if (kind == MedalKind::Normal) return holder.Medal;
    return kind == MedalKind::Over4 ? holder.MedalOver4 : holder.MedalOver5;
}

}  // namespace

void UserStatus::LimitedMedalStatus::Read(Fields& fields) {
    fields.Optional("gacha_cd", GachaCd);
    fields.Within(0, mostCounted).Optional("medal, over4_medal, over5_medal", Medal, MedalOver4, MedalOver5);
}

void UserStatus::Read(Fields& fields) {
    fields.Within(0, mostCounted).Optional("point, gold", Point, Gold);
    fields.Within(0, mostCounted).Optional("medal, over4_medal, over5_medal", Medal, MedalOver4, MedalOver5);
    fields.Optional("limited_medal", LimitedMedalList);
}

UserStatus UserStatus::Of(const Json& statusMin, const Json& gachaList) {
    auto status = gachaList.As<UserStatus>().GetOrElse(UserStatus());
    // A missing count becomes 0 and a negative one is raised to 0, so Gems adds two numbers within
    // range.
    status.PointPurchased = std::clamp<int64_t>(statusMin.GetAsLong("point_purchased", 0), 0, mostCounted);
    status.PointFree = std::clamp<int64_t>(statusMin.GetAsLong("point_free", 0), 0, mostCounted);

    // AllMedals adds up whatever rows are left, so without this step medals of an ended gacha
    // would count as payable.
    std::set<std::string> running;
    for (const Json& gacha : gachaList["gacha_list"].Elements())
        running.insert(gacha.GetAsString("gacha_cd"));
    std::erase_if(status.LimitedMedalList, [&](const auto& row) { return !running.contains(row.GachaCd); });
    return status;
}

Medals UserStatus::MedalsFor(const Gacha& gacha, MedalKind kind) const {
    auto row = std::ranges::find(LimitedMedalList, gacha.Code, &LimitedMedalStatus::GachaCd);
    // Without a row for this gacha the limited count is 0 and the common medals remain.
    return {CountOf(*this, kind), row == LimitedMedalList.end() ? 0 : CountOf(*row, kind)};
}

Medals UserStatus::AllMedals(MedalKind kind) const {
    Medals medals{CountOf(*this, kind)};
    for (const LimitedMedalStatus& row : LimitedMedalList) medals.limited += CountOf(row, kind);
    return medals;
}

bool UserStatus::HasAnyMedal() const {
    return std::ranges::any_of(medalKinds, [this](MedalKind kind) { return AllMedals(kind).Total() > 0; });
}

}  // namespace rosarium::gacha
