#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Calendar.h"
#include "localgame/Events.h"
#include "localgame/Others.h"

// All rankings: of charm and lessons, of the month, and of the events.
namespace localgame {
namespace {

struct RankingRecord {
    static constexpr auto key = "rankings";

    int64_t day = 0;
    int64_t points_before_today = 0;
    int64_t month = 0;  // 0: all her points are of the month in which she first asks
    int64_t points_before_month = 0;
    int64_t last_month_points = 0;
    bool is_reward_due = false;  // for the last month

    void List(FieldList& fields) {
        fields(NAMED(day, points_before_today, month, points_before_month, last_month_points, is_reward_due));
    }
};

int64_t LastTally(int64_t now) {
    constexpr int64_t tenMinutes = 10 * 60;
    return now - now % tenMinutes;
}

// `until`: when the ranking was made. The others last played some minutes before that.
JsonValue RankedRows(const std::vector<Ranked>& ranking, const char* scoreKey, int64_t until) {
    JsonValue::Array rows;
    for (const Ranked& row : ranking) {
        int64_t playedAt = until - (row.isMe ? 0 : (101 - row.profile.zeal) * 97);
        rows.push_back(
            With(row.profile.Row(),
                 {{"rank", row.rank}, {scoreKey, row.score}, {"parameter_updated_date", playedAt}}));
    }
    return rows;
}

// The last player within each band of rewards.
std::vector<Ranked> BordersOf(const std::vector<Ranked>& ranking, const std::vector<Json>& bands) {
    std::vector<Ranked> borders;
    for (size_t i = 0; i < ranking.size(); ++i) {
        auto endsHere = [i](const Json& band) { return band.GetAsLong("to", 0) == int64_t(i) + 1; };
        if (std::ranges::any_of(bands, endsHere)) borders.push_back(ranking[i]);
    }
    return borders;
}

// --- charm and lessons ---

// Every request is counted, so the first of a day comes before its first lesson.
void BeginRankingDay(Visit& visit) {
    RankingRecord& record = visit.player.Part<RankingRecord>();
    if (std::exchange(record.day, DayNumber(visit.now)) != record.day)
        record.points_before_today = visit.player.wallet.minigame_point;
}

// Of those who have played within a day.
std::vector<Ranked> DailyRanking(Visit& visit, bool isOfLessons) {
    const RankingRecord& record = visit.player.Part<RankingRecord>();
    bool hasBegun = record.day == DayNumber(visit.now);
    int64_t today = hasBegun ? visit.player.wallet.minigame_point - record.points_before_today : 0;
    return Ranking(visit, isOfLessons ? today : visit.Charm(), [&](const Profile& other) -> int64_t {
        if (other.last_login < visit.now - secondsADay) return 0;
        return isOfLessons ? other.zeal * 4 : other.avatar_point;
    });
}

JsonValue ListPlayerRanking(Visit& visit) {
    int category = visit.asked.GetAsInt("ranking_category", 0);
    auto points = category == 1 ? &Profile::minigame_point : &Profile::avatar_point;
    int64_t until = LastTally(visit.now);
    return {{"ranking_category", category},
            {"daily", RankedRows(DailyRanking(visit, category == 1), "point", until)},
            {"history", RankedRows(Ranking(visit, MyProfile(visit).*points, points), "point", until)},
            {"last_timestamp", until}};
}

void AddDailyPlaces(Visit& visit, JsonValue& reply) {
    std::string code = visit.asked.GetAsString("friend_search_code", visit.player.friend_search_code);
    for (bool isOfLessons : {false, true}) {
        for (const Ranked& row : DailyRanking(visit, isOfLessons)) {
            if (row.profile.friend_search_code != code) continue;
            reply["ranking_data"].Add(JsonValue{{"category_type", isOfLessons ? "minigame" : "avatar"},
                                                {"period_type", "daily"},
                                                {"rank", row.rank}});
        }
    }
}

// --- the month ---

int64_t ThisMonthsPoints(Visit& visit) {
    return visit.player.wallet.minigame_point - visit.player.Part<RankingRecord>().points_before_month;
}

void BeginRankingMonth(Visit& visit) {
    RankingRecord& record = visit.player.Part<RankingRecord>();
    int64_t before = std::exchange(record.month, MonthNumber(visit.now));
    if (before == 0 || before == record.month) return;
    record.last_month_points = before == MonthNumber(visit.now, -1) ? ThisMonthsPoints(visit) : 0;
    record.points_before_month = visit.player.wallet.minigame_point;
    record.is_reward_due = true;
}

std::vector<Json> MonthlyBands(const Visit& visit, int64_t month) {
    for (const Json& row : visit.masters.Find("monthlyranking/mst")["rank_list"].Elements())
        if (row.GetAsLong("report_month", 0) == month) return row["bonus_list"].Elements();
    return {};
}

std::vector<Ranked> ThisMonthsRanking(Visit& visit) {
    return Ranking(visit, ThisMonthsPoints(visit), &Profile::minigame_point, Crowd());
}

std::vector<Ranked> LastMonthsRanking(Visit& visit) {
    auto points = [](const Profile& other) {
        return other.minigame_point * (70 + other.zeal * 7 % 60) / 100;
    };
    return Ranking(visit, visit.player.Part<RankingRecord>().last_month_points, points, Crowd());
}

void SendMonthlyRewards(Visit& visit) {
    if (!std::exchange(visit.player.Part<RankingRecord>().is_reward_due, false)) return;
    int64_t rank = MyRank(LastMonthsRanking(visit));
    for (const Json& band : MonthlyBands(visit, MonthNumber(visit.now, -1))) {
        if (rank < band.GetAsLong("from", 0) || rank > band.GetAsLong("to", 0)) continue;
        for (const Json& present : band["present_list"].Elements())
            visit.SendToBox(present.GetAsString("present_cd"));
    }
}

// The home screen asks for it, so her rewards are in the box when she first comes home in a month.
JsonValue MonthlyStatus(Visit& visit) {
    BeginRankingMonth(visit);
    SendMonthlyRewards(visit);
    int64_t points = ThisMonthsPoints(visit);
    return {{"ranking_tally_flg", 1},
            {"this_monthly_list",
             {{"this_month", points > 0 ? MonthNumber(visit.now) : int64_t{0}},
              {"rank", MyRank(ThisMonthsRanking(visit))},
              {"monthly_point", points},
              {"parameter_updated_date", LastTally(visit.now)}}},
            {"last_monthly_list",
             {{"last_month", MonthNumber(visit.now, -1)}, {"rank", MyRank(LastMonthsRanking(visit))}}}};
}

JsonValue ListMonthlyRanking(Visit& visit) {
    BeginRankingMonth(visit);
    JsonValue reply{{"this_month", MonthNumber(visit.now)}, {"last_month", MonthNumber(visit.now, -1)}};
    auto add = [&](const std::string& which, int64_t month, const std::vector<Ranked>& ranking,
                   int64_t until) {
        reply[which + "_monthly_ranking_list"] = RankedRows(ranking, "monthly_point", until);
        reply[which + "_monthly_border_ranking_list"] =
            RankedRows(BordersOf(ranking, MonthlyBands(visit, month)), "monthly_point", until);
        reply[which + "_monthly_last_ranking_generated_date"] = until;
    };
    int64_t monthBegin = Midnight(visit.now, 1 - int(DayNumber(visit.now) % 100));
    add("this", MonthNumber(visit.now), ThisMonthsRanking(visit), LastTally(visit.now));
    add("last", MonthNumber(visit.now, -1), LastMonthsRanking(visit), monthBegin - 1);
    return reply;
}

// --- the events ---

std::vector<Json> RewardBands(const Event& event, const std::string& voteCharaCode) {
    std::vector<Json> bands =
        event.IsScenario() ? event.Bonuses() : event.row["bonus_list"]["ranking_bonus"].Elements();
    std::erase_if(bands,
                  [&](const Json& band) { return band.GetAsString("vote_chara_cd") != voteCharaCode; });
    return bands;
}

// The total ranking, or that of the character whom the request names.
Action ListsEventRanking(Event::Family family, const char* scoreKey) {
    return [=](Visit& visit) -> JsonValue {
        Event event = Event::AskedEvenIfOver(visit, family);
        std::string chara = visit.asked.GetAsString("vote_chara_cd");
        std::vector<Ranked> ranking = event.Ranking(chara);
        int64_t until = std::min(LastTally(visit.now), event.row.GetAsLong("ended_at", 0));
        return {{"ranking_list", RankedRows(ranking, scoreKey, until)},
                {"border_ranking_list",
                 RankedRows(BordersOf(ranking, RewardBands(event, chara)), scoreKey, until)},
                {"last_ranking_generated_date", until}};
    };
}

Action ListsVoteRanks(Event::Family family) {
    return [=](Visit& visit) -> JsonValue {
        Event event = Event::AskedEvenIfOver(visit, family);
        JsonValue::Array ranks;
        for (const Json& chara : event.row["vote_chara_list"].Elements()) {
            std::string code = chara.GetAsString("vote_chara_cd");
            int64_t rank = MyRank(event.Ranking(code));
            ranks.push_back({{"vote_chara_cd", code}, {"rank", rank}, {"rankin_flg", rank > 0 ? 1 : 0}});
        }
        return {{"rank_list", ranks}};
    };
}

const UserActions rankingActions{
    {"ranking/list", ListPlayerRanking},
    {"monthlyranking/status", MonthlyStatus},
    {"monthlyranking/list", ListMonthlyRanking},
    {"event/ranking/list", ListsEventRanking(Event::Family::Scenario, "event_parameter")},
    {"event/ranking/votelist", ListsEventRanking(Event::Family::Scenario, "vote_parameter")},
    {"event/ranking/votestatus", ListsVoteRanks(Event::Family::Scenario)},
    {"collect/ranking/list", ListsEventRanking(Event::Family::Items, "total_collect_count")},
    {"collect/ranking/votelist", ListsEventRanking(Event::Family::Items, "vote_count")},
    {"collect/ranking/votestatus", ListsVoteRanks(Event::Family::Items)}};
const Addition dailyPlaces{"friend/status", AddDailyPlaces};
const OnCount rankingPeriods{[](Visit& visit, const std::string&, int64_t) {
    BeginRankingDay(visit);
    BeginRankingMonth(visit);
}};

}  // namespace
}  // namespace localgame
