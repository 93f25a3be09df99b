/*
 * Reads the player's votes in an election and tells her ranks and which bonuses her votes reach.
 * The total and each character's votes are both an ElectScore, so ranks are worked out and
 * displayed in one way. UserStatus::Read fills the total from the reply's top level and leaves the
 * characters unranked until SetRank is called with their ranks.
 */
#include "events/state/ElectStatus.h"

#include <algorithm>

#include "events/state/Formatter.h"
#include "events/state/Lookup.h"
#include "foundations/Url.h"

namespace rosarium::elect {
namespace {

// Its parameters are a text: an object in single quotes, escaped as for an address.
Option<VoteSpecialPageScene> ReadSpecialPage(const Json& scene) {
    std::string text = scene.GetAsString("params");
    // Quotes are exchanged before unescaping, so that an escaped apostrophe within a value stays
    // one: {'title':'it%27s'} becomes {"title":"it's"}.
    std::ranges::replace(text, '\'', '"');
    text = Url::Unescape(text);
    if (text.empty()) return {};
    Json params = Json::Parse(text);
    VoteSpecialPageScene page{scene.GetAsString("name"), params.GetAsString("url"),
                              params.GetAsString("title")};
    if (page.url.empty()) return {};
    return page;
}

}  // namespace

// Gives -1 without a tally, without the flag, or for a rank below 1; a ranking of 0 with the flag
// set is still -1.
int ElectScore::GetRank() const {
    bool isRanked = ranking_score && ranking_score->rankin_flg && ranking_score->ranking > 0;
    return isRanked ? ranking_score->ranking : -1;
}

std::string ElectScore::DisplayRank() const {
    return Formatter::FormatRank(EventFamily::Elect, GetRank(), true, ranking_score.NonEmpty());
}

void ElectScore::SetRank(int rank, bool isTallied) {
    ranking_score = {};
    // A rank of -1 with a tally is kept as "tallied, but not ranked", which differs from having no
    // ranking_score.
    if (isTallied) ranking_score = RankingScore{rank, rank != -1};
}

Option<const ElectScore&> UserStatus::FindScore(std::string_view voteCharaCode) const {
    return FirstWith(vote_chara_list, &ElectScore::vote_chara_cd, voteCharaCode);
}

bool UserStatus::IsRouteVoteNormaCleared(std::string_view voteCharaCode, int norma) const {
    auto score = FindScore(voteCharaCode);
    // A code without a score fails even a norma of 0.
    return score && score->vote_count >= norma;
}

bool UserStatus::IsAllRouteVoteNormaCleared(int norma) const {
    return std::ranges::all_of(vote_chara_list, [&](const ElectScore& score) {
        return IsRouteVoteNormaCleared(score.vote_chara_cd, norma);
    });
}

bool UserStatus::IsGroupVoteNormaCleared(const ElectEvent& event, std::string_view groupCode,
                                         int norma) const {
    int64_t votes = 0;
    for (const ElectScore& score : vote_chara_list) {
        auto chara = event.FindVoteChara(score.vote_chara_cd);
        if (!chara || chara->vote_group_cd != groupCode) continue;
        // With a norma of 10, votes of 9 and 1 pass, while 10 and 0 fail here although the sum
        // would do.
        if (score.vote_count < 1) return false;
        votes += score.vote_count;
    }
    return votes >= norma;
}

void UserStatus::Read(Fields& fields) {
    // ranking_tally_flg has to be read before the loop and the total below, which both depend on
    // it.
    fields.Optional(NAMED(tutorial_end_flg, total_get_collect_count, next_collect_count, ranking_tally_flg));
    fields.Optional(NAMED(collect_bonus_cd, voice_cd, mypage_select_chara_cd, vote_chara_list));
    // The characters' ranks come with another action.
    for (ElectScore& score : vote_chara_list) score.SetRank(-1, ranking_tally_flg);

    ElectScore& total = total_elect_score;
    // Stands for all votes together, not for a character.
    total.vote_chara_cd = "-1";
    int32_t ranking = 0;
    Flag rankin_flg;
    fields.Optional("total_collect_count", total.vote_count);
    fields.Optional("parameter_updated_date", total.parameter_updated_date);
    fields.Optional(NAMED(ranking, rankin_flg));
    if (ranking_tally_flg) total.ranking_score = ElectScore::RankingScore{ranking, rankin_flg};

    Json specialPage;
    fields.Optional("vote_specialpage_scene", specialPage);
    vote_specialpage_scene = ReadSpecialPage(specialPage);
}

}  // namespace rosarium::elect
