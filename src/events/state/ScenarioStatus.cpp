/*
 * Fills the records of a scenario event from the server's fields, and turns the player's standing
 * into texts and answers for the screens. The Read methods here pass their members through NAMED,
 * so a member's name is also the name of its field, and renaming one cuts it off from the data.
 */
#include "events/state/ScenarioStatus.h"

#include "events/state/Formatter.h"
#include "foundations/Format.h"

namespace rosarium::scenario {

void UserStatus::VoteChara::Read(Fields& fields) {
    fields.Optional(NAMED(vote_chara_cd, vote_parameter, parameter_updated_date));
}

std::string UserStatus::DisplayRank() const {
    return Formatter::FormatRank(EventFamily::Scenario, ranking, rankin_flg, ranking_tally_flg);
}

std::string UserStatus::DisplayEventParameter() const { return WithCommas(event_p); }

// While no chapter has begun, the player counts as being at chapter 1. Otherwise the status is the
// chapter's number as text: "2" is true for 2 only, and a number outside 1 to 3 is false even if
// the status has the same digits.
bool UserStatus::IsReadingChapter(int number) const {
    if (story_status == StoryStatusNotStory) return number == 1;
    return number >= 1 && number <= 3 && story_status == std::to_string(number);
}

void UserStatus::Read(Fields& fields) {
    fields.Optional(NAMED(entry_flg, chara_cd, event_chara_cd, event_route_cd, user_status));
    fields.Optional(NAMED(story_status, route_type, fever_cd, fever_time, event_p));
    fields.Optional(NAMED(ranking, rankin_flg, ranking_tally_flg, parameter_updated_date));
    fields.Optional(NAMED(friend_count, friend_count_max, clear_count, max_clear_count, stamina_point));
    fields.Optional(NAMED(vote_parameter, vote_chara_list));
}

void EpilogGet::Epilog::Read(Fields& fields) {
    fields.Optional(NAMED(epilog_item_cd, chara_cd, event_chara_cd, letter_limit_time, purchase_status));
}

void BonusSpecialitem::Item::Read(Fields& fields) {
    fields.Optional(NAMED(special_item_cd, get_flg, is_limit_flg, limit_time));
}

void ParameterHistory::HistoryInfo::Read(Fields& fields) {
    fields.Optional(NAMED(history_date, history_param, vote_chara_cd, history_from, history_to));
}

}  // namespace rosarium::scenario
