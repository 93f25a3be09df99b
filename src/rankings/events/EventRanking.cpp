/*
 * Turns an event and the player's status in it into one EventRanking, so that a ranking screen
 * need not know which kind of event it shows. The collect event and the total ranking of a
 * scenario event have no votes; the vote event and the character ranking of a scenario event add
 * them through VotesOf. Ranks per character are not known here: each CharaStanding starts unranked
 * and is completed from a later reply.
 */
#include "rankings/events/EventRanking.h"

#include <algorithm>

#include "events/state/ActionNames.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "rankings/ranked/RankedList.h"

namespace rosarium::rankings {
namespace {

std::string TextOr(std::string text, std::string otherwise) { return text.empty() ? otherwise : text; }

// His entry in either master, and the first of his reward bands that begins at the top.
CharaStanding CharaStandingOf(const auto& event, const auto& bands, const std::string& code,
                              Standing standing) {
    auto chara = FirstOption(event.vote_chara_list, [&](auto& row) { return row.vote_chara_cd == code; });
    auto top = FirstOption(bands, [&](auto& band) { return band.vote_chara_cd == code && band.from == 1; });
    // Without a band from rank 1 topBandEnd is 0, and IsRouteTopRankRankIn is then false for any
    // rank. With a band from 1 to 100, rank 100 still counts and 101 does not.
    return {code, chara ? chara->chara_cd : "", standing, top ? top->to : 0};
}

std::vector<VoteGroup> GroupsOf(const ElectEvent& event, const elect::UserStatus& status) {
    std::vector<VoteGroup> groups;
    for (const ElectEvent::VoteGroup& row : event.vote_group_list) {
        VoteGroup group{.voteGroupName = row.group_name,
                        .voteLabel = Localize("ELECT_EVENT_RANKING_LABEL_GROUP_PARAMETER", event.use_action)};
        for (const ElectEvent::VoteChara& member : event.vote_chara_list) {
            if (member.vote_group_cd != row.vote_group_cd) continue;
            group.charaCdList.push_back(member.chara_cd);
            // A member without a score adds nothing: scores of 30 and 12 and a third member
            // without one make 42. Scores go by vote_chara_cd, while the list holds chara_cd.
            if (auto score = status.FindScore(member.vote_chara_cd)) group.voteNum += score->vote_count;
        }
        groups.push_back(std::move(group));
    }
    return groups;
}

EventRanking::Votes VotesOf(const ElectEvent& event, const elect::UserStatus& status) {
    EventRanking::Votes votes{
        .statusAction = ActionNames::CollectUserAllRouteRanking,
        .listAction = ActionNames::CollectRouteRankingList,
        .tileFolder = "scenes/ranking/thumbnails/",
        .paramLabel = Localize("ELECT_EVENT_RANKING_LABEL_ROUTE_EVENT_PARAMETER", event.use_action),
        .rankLabel = Localize("ELECT_EVENT_RANKING_LABEL_MYRANK"),
        .voteLabel =
            Localize("ELECT_EVENT_RANKING_LABEL_ROUTE_SELECT_ROUTE_EVENT_PARAMETER", event.use_action),
        .voteRankLabel = Localize("ELECT_EVENT_RANKING_LABEL_ROUTE_SELECT_ROUTE_MYRANK"),
        .hasGroups = event.vote_group_flg,
        .groups = GroupsOf(event, status)};
    // The characters come from the player's status and in its order, so one it does not list gets
    // no entry. Only score and date are given, which leaves the rank at -1 and the flag false.
    for (const elect::ElectScore& score : status.vote_chara_list) {
        votes.charas.push_back(CharaStandingOf(event, event.bonus_list.ranking_bonus, score.vote_chara_cd,
                                               {score.vote_count, score.parameter_updated_date}));
    }
    return votes;
}

EventRanking::Votes VotesOf(const ScenarioEvent& event, const scenario::UserStatus& status) {
    std::string label = Localize("SCENARIO_EVENT_ROUTE_STATUS_RANKING_PARAMETER_LABEL");
    // hasGroups stays false and groups empty.
    EventRanking::Votes votes{.statusAction = ActionNames::EventRankingVoteStatus,
                              .listAction = ActionNames::EventRankingVoteList,
                              .tileFolder = "election/vote_chara_ranking/",
                              .paramLabel = label,
                              .rankLabel = Localize("ELECT_EVENT_RANKING_LABEL_MYRANK"),
                              .voteLabel = label,
                              .voteRankLabel = Localize("SCENARIO_EVENT_ROUTE_STATUS_RANKING_LABEL")};
    // The event's one bonus list holds several types, so the bands of the vote ranking are picked
    // out first; a band of another type could give a wrong topBandEnd.
    auto bands = BonusFinder::FindByBonusType(event, BonusType::BonusTypeVoteRanking);
    for (const scenario::UserStatus::VoteChara& hers : status.vote_chara_list) {
        votes.charas.push_back(CharaStandingOf(event, bands, hers.vote_chara_cd,
                                               {hers.vote_parameter, hers.parameter_updated_date}));
    }
    return votes;
}

}  // namespace

// A rank below 1 or a missing flag goes along as not ranked, and the wording is left to
// GetRankingText.
std::string Standing::RankText(bool isTallied) const {
    return GetRankingText("ELECT_EVENT_RANKING_RANK_LABEL", rank, isTallied, IsRanked());
}

EventRanking RankingOf(const CollectEvent& event, const collect::UserStatus& status) {
    // At least 1, as it divides. A total of 57 with 10 items per use gives a score of 5, and the
    // rows are divided by the same number, so both compare. The shared score is the undivided
    // total.
    int64_t itemsPerUse = std::max(event.use_unit_count, 1);
    return {.listAction = ActionNames::CollectRankingList,
            .own = {status.total_collect_count / itemsPerUse, status.parameter_updated_date, status.ranking,
                    status.rankin_flg},
            .isTallied = status.ranking_tally_flg,
            .paramLabel = Localize("COLLECT_EVENT_RANKING_LABEL_EVENT_PARAMETER", event.use_action),
            .rankLabel = Localize("RANKING_LABEL_MYRANK"),
            .rankValue = status.DisplayRank(),
            .rowLabel = Localize("COLLECT_EVENT_RANKING_LABEL_TOTAL_EVENT_PARAMETER", event.use_action),
            .notice = TextOr(event.event_wording.ranking_notice,
                             Localize("COLLECT_EVENT_RANKING_NOTICE", event.use_action)),
            .itemsPerPoint = itemsPerUse,
            .sharedLabel = Localize("SNS_SHARING_TOTAL_KISS", event.use_action),
            .sharedScore = status.total_collect_count};
}

EventRanking RankingOf(const ElectEvent& event, const elect::UserStatus& status, int64_t now) {
    const elect::ElectScore& total = status.total_elect_score;
    // The flag is always set here, so the rank alone decides: 1 or more is ranked.
    Standing own{total.vote_count, total.parameter_updated_date, total.GetRank(), true};
    std::string label = Localize("ELECT_EVENT_RANKING_LABEL_EVENT_PARAMETER", event.use_action);
    return {.listAction = ActionNames::CollectRankingList,
            .own = own,
            .isTallied = status.ranking_tally_flg,
            .paramLabel = label,
            .rankLabel = Localize("ELECT_EVENT_RANKING_LABEL_MYRANK"),
            .rankValue = own.RankText(status.ranking_tally_flg),
            .rowLabel = label,
            .notice = TextOr(event.event_wording.GetRankingNotice(now, event.ended_at),
                             Localize("ELECT_EVENT_RANKING_NOTICE", event.use_action)),
            .sharedLabel = label,
            .sharedScore = own.score,
            .votes = VotesOf(event, status)};
}

EventRanking TotalRankingOf(const ScenarioEvent& event, const scenario::UserStatus& status, int64_t now) {
    std::string parameter = Localize("SCENARIO_EVENT_EVENT_PARAMETER");
    // votes stays empty, which makes the controller treat this as a ranking without characters.
    // itemsPerPoint stays 1, so the rows' scores are shown as they come.
    return {.listAction = ActionNames::EventRankingList,
            .own = {status.event_p, status.parameter_updated_date, status.ranking, status.rankin_flg},
            .isTallied = status.ranking_tally_flg,
            .paramLabel = Localize("SCENARIO_EVENT_RANKING_TOTAL_PARAMETER"),
            .rankLabel = Localize("SCENARIO_EVENT_RANKING_LABEL_MYRANK"),
            .rankValue = status.DisplayRank(),
            .rowLabel = parameter,
            .notice = TextOr(event.Wording("ranking_notice"), Localize("SCENARIO_EVENT_RANKING_TITLE")),
            .sharedLabel = parameter,
            .sharedScore = status.event_p,
            .profile = event.isActive(now) ? ProfileKind::ScenarioEvent : ProfileKind::Main};
}

EventRanking CharaRankingOf(const ScenarioEvent& event, const scenario::UserStatus& status, int64_t now) {
    // The two texts are put into the wording type of the item events, so that its GetRankingNotice
    // can choose by the time and the end of the event.
    ItemEvent::EventWording wording{.ranking_notice = event.Wording("ranking_notice"),
                                    .ranking_notice_last10min = event.Wording("ranking_notice_last10min")};
    // Starts from the total ranking and replaces what differs. own, its labels and listAction stay
    // those of the total, so the total panel goes by event_p while sharing gives vote_parameter.
    EventRanking ranking = TotalRankingOf(event, status, now);
    ranking.votes = VotesOf(event, status);
    ranking.rankValue = ranking.own.RankText(ranking.isTallied);
    ranking.notice =
        TextOr(wording.GetRankingNotice(now, event.ended_at), Localize("SCENARIO_EVENT_RANKING_NOTICE"));
    // Read from votes, so votes has to be set before.
    ranking.sharedLabel = ranking.votes->paramLabel;
    ranking.sharedScore = status.vote_parameter;
    // Unlike in the total ranking, the profile does not depend on whether the event is still
    // active.
    ranking.profile = ProfileKind::ScenarioEvent;
    return ranking;
}

}  // namespace rosarium::rankings
