/*
 * Fills the records of a collect event from a reply and answers questions about them. Each Read
 * takes its fields as optional ones. The lookups search the lists that Read has filled, so they
 * make sense only after it.
 */
#include "events/state/CollectStatus.h"

#include <algorithm>

#include "events/state/Formatter.h"
#include "events/state/Lookup.h"

namespace rosarium::collect {

void UserStatus::TouchRoute::Read(Fields& fields) {
    fields.Optional(NAMED(touch_route_cd, chara_cd, stage_no, touch_count, clear_flg));
}

std::string UserStatus::DisplayRank() const {
    return Formatter::FormatRank(EventFamily::Collect, ranking, rankin_flg, ranking_tally_flg);
}

// The result refers into touch_route_list and must not be kept once that list is read anew or the
// status is gone.
Option<const UserStatus::TouchRoute&> UserStatus::GetCurrentRoute() const {
    return FirstWith(touch_route_list, &TouchRoute::touch_route_cd, touch_select_route_cd);
}

bool UserStatus::IsRouteCleared(std::string_view routeCode) const {
    return FirstWith(touch_route_list, &TouchRoute::touch_route_cd, routeCode).Exists(&TouchRoute::clear_flg);
}

// An empty list counts as all cleared, since no route speaks against it.
bool UserStatus::IsAllRouteCleared() const {
    return std::ranges::all_of(touch_route_list, &TouchRoute::clear_flg);
}

void UserStatus::Read(Fields& fields) {
    fields.Optional(
        NAMED(tutorial_end_flg, total_get_collect_count, total_collect_count, next_collect_count));
    fields.Optional(NAMED(ranking, rankin_flg, ranking_tally_flg, collect_bonus_cd, voice_cd));
    fields.Optional(
        NAMED(parameter_updated_date, touch_select_route_cd, touch_remain_count, touch_route_list));
}

// A bonus stays earned once it has been received; an expired one is not.
bool BonusEarlylist::EarlyBonus::IsEarned() const {
    return status == EarlyBonusStatus::Earned || status == EarlyBonusStatus::EarnedAndReceived;
}

Option<const BonusEarlylist::EarlyBonus&> BonusEarlylist::FindByBonusCode(std::string_view bonusCode) const {
    return FirstWith(early_bonus_list, &EarlyBonus::bonus_cd, bonusCode);
}

void ItemHistory::HistoryInfo::Read(Fields& fields) {
    fields.Optional(NAMED(history_type, history_text, history_date, history_count));
    fields.Optional(NAMED(history_from, history_to, total_count_before, total_count_after));
}

void TouchSelect::Read(Fields& fields) {
    fields.Optional(NAMED(route_cd, voice_cd, sheet, message_text));
    // A choice that comes as vote_chara_cd lands in route_cd too, so callers look in one place for
    // either.
    fields.Optional("vote_chara_cd", route_cd);
}

}  // namespace rosarium::collect
