#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Envelope.h"
#include "localgame/Events.h"

// What is the vote event's own: who stands on her first page, and the bonuses for whom she has voted for.
namespace localgame {
namespace {

// Without a code she leaves it to chance, anew at every visit; one of them speaks for all.
JsonValue SelectVotePartner(Visit& visit) {
    Event event = Event::Asked(visit, Event::Family::Items);
    std::string him = visit.asked.GetAsString("vote_chara_cd");
    Json candidate = FindRow(event.row["vote_chara_list"], "vote_chara_cd", him);
    if (!event.IsVote() || (!him.empty() && candidate.IsNull()))
        throw Refusal{"0101", "ParametersError", "Nobody of that code stands for election."};
    event.hers.route = him;
    event.hers.tutorial_end_flg = true;
    if (him.empty()) {
        Json everybody = event.row["vote_chara_list"];
        candidate = everybody[size_t(visit.now) % std::max<size_t>(everybody.Size(), 1)];
    }
    Json chara = visit.masters.Row("chara/mst", "chara_cd", candidate.GetAsString("chara_cd"));
    Json line = chara["select"]["selected_voice"];
    return {{"vote_chara_cd", him},
            {"voice_cd", line.GetAsString("voice_cd")},
            {"sheet", line.GetAsString("sheet")},
            {"message_text", line.GetAsString("text")}};
}

bool IsVoteBonusReached(const Event& event, const Json& bonus) {
    std::string type = bonus.GetAsString("bonus_group_type");
    int64_t needed = bonus.GetAsLong("collect_item_count", 0);
    if (type == "vote_chara") return event.VotesFor(bonus.GetAsString("vote_chara_cd")) >= needed;
    if (type != "vote_all_chara" && type != "vote_group") return false;

    int64_t sum = 0, least = INT64_MAX;
    for (const Json& chara : event.row["vote_chara_list"].Elements()) {
        bool isOutside = chara.GetAsString("vote_group_cd") != bonus.GetAsString("vote_group_cd");
        if (type == "vote_group" && isOutside) continue;
        int64_t votes = event.VotesFor(chara.GetAsString("vote_chara_cd"));
        sum += votes;
        least = std::min(least, votes);
    }
    // A group's members count together, but each needs a vote.
    return type == "vote_group" ? least > 0 && sum >= needed : least >= needed;
}

void AwardVoteBonuses(Visit& visit, JsonValue& reply) {
    Event event = Event::Asked(visit, Event::Family::Items);
    if (!event.IsVote()) return;
    JsonValue::Array won;
    for (const Json& bonus : event.Bonuses()) {
        std::string code = bonus.GetAsString("bonus_cd");
        if (IsVoteBonusReached(event, bonus) && event.Award(code, bonus)) won.push_back({{"bonus_cd", code}});
    }
    reply["collect_modal"]["vote_bonus"] = won;
}

// A bonus may have got a voice after she had won it.
void GrantVoicesOfWonBonuses(Visit& visit, JsonValue&) {
    for (const Event& event : Event::Running(visit, Event::Family::Items)) {
        if (!event.IsVote()) continue;
        for (const Json& bonus : event.Bonuses()) {
            if (!event.hers.bonuses.contains(bonus.GetAsString("bonus_cd"))) continue;
            for (const Reward& reward : RewardsOf(bonus))
                if (reward.type == "voice") visit.Grant(reward);
        }
    }
}

// The candidates' own words are for those who have voted.
void OfferSpecialPage(Visit& visit, JsonValue& reply) {
    Event event = Event::AskedEvenIfOver(visit, Event::Family::Items);
    if (!event.IsVote() || event.hers.used == 0) return;
    std::string url = "{server}web/event/collect_event/" + event.code + "/special/index.html";
    reply["vote_specialpage_scene"] = {{"name", "webview"},
                                       {"params", "{'url':'" + url + "','title':'EVENT_MENU_SPECIAL_PAGE'}"}};
}

const UserActions voteActions{{"collect/mypage/select", SelectVotePartner}};
const Addition specialPage{"collect/user/status", OfferSpecialPage};
const Addition voteBonuses{"collect/item/use", AwardVoteBonuses};
const Addition voicesOfWonBonuses{"user/gamestart", GrantVoicesOfWonBonuses};

}  // namespace
}  // namespace localgame
