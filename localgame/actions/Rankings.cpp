#include <algorithm>
#include <optional>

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
    int64_t former_month = 0;  // in which she played before this one
    int64_t former_month_points = 0;

    void List(FieldList& fields) {
        fields(NAMED(day, points_before_today, month, points_before_month));
        fields(NAMED(former_month, former_month_points));
    }
};

int64_t LastTally(int64_t now) {
    constexpr int64_t tenMinutes = 10 * 60;
    return now - now % tenMinutes;
}

// `until`: when the ranking was made. The others last played some minutes before that, and she then or at `hers`.
JsonValue RankedRows(const std::vector<Ranked>& ranking, const char* scoreKey, int64_t until,
                     std::optional<int64_t> hers = {}) {
    JsonValue::Array rows;
    for (const Ranked& row : ranking) {
        int64_t playedAt = row.isMe ? hers.value_or(until) : until - (101 - row.profile.zeal) * 97;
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

int64_t PointsInMonth(Visit& visit, int64_t month) {
    const RankingRecord& record = visit.player.Part<RankingRecord>();
    if (month == record.month) return visit.player.wallet.minigame_point - record.points_before_month;
    return month == record.former_month ? record.former_month_points : 0;
}

// The others' points are the same as long as the month is spoken of, and two months never make up more than
// all that they have.
std::vector<Ranked> MonthlyRanking(Visit& visit, int64_t month) {
    auto points = [month](const Profile& other) {
        return other.minigame_point * (20 + (other.zeal * 7 + month) % 30) / 100;
    };
    return Ranking(visit, PointsInMonth(visit, month), points, Crowd());
}

// Every month has the same.
std::vector<Json> MonthlyBands(const Visit& visit) {
    return visit.masters.Find("monthlyranking/mst")["rank_list"][size_t{0}]["bonus_list"].Elements();
}

void SendMonthlyRewards(Visit& visit, int64_t month) {
    int64_t rank = MyRank(MonthlyRanking(visit, month));
    for (const Json& band : MonthlyBands(visit)) {
        if (rank < band.GetAsLong("from", 0) || rank > band.GetAsLong("to", 0)) continue;
        for (const Json& present : band["present_list"].Elements())
            visit.SendToBox(present.GetAsString("present_cd"));
    }
}

// However long she has stayed away, the month in which she last played is paid when she comes back.
void BeginRankingMonth(Visit& visit) {
    RankingRecord& record = visit.player.Part<RankingRecord>();
    int64_t before = record.month, points = PointsInMonth(visit, before);
    record.month = MonthNumber(visit.now);
    if (before == 0 || before == record.month) return;
    record.former_month = before;
    record.former_month_points = points;
    record.points_before_month = visit.player.wallet.minigame_point;
    SendMonthlyRewards(visit, before);
}

// The home screen asks for it, so her rewards are in the box when she first comes home in a month.
JsonValue MonthlyStatus(Visit& visit) {
    BeginRankingMonth(visit);
    int64_t month = MonthNumber(visit.now), lastMonth = MonthNumber(visit.now, -1);
    int64_t points = PointsInMonth(visit, month);
    return {{"ranking_tally_flg", 1},
            {"this_monthly_list",
             {{"this_month", points > 0 ? month : int64_t{0}},
              {"rank", MyRank(MonthlyRanking(visit, month))},
              {"monthly_point", points},
              {"parameter_updated_date", LastTally(visit.now)}}},
            {"last_monthly_list",
             {{"last_month", lastMonth}, {"rank", MyRank(MonthlyRanking(visit, lastMonth))}}}};
}

JsonValue ListMonthlyRanking(Visit& visit) {
    BeginRankingMonth(visit);
    int64_t thisMonth = MonthNumber(visit.now), lastMonth = MonthNumber(visit.now, -1);
    JsonValue reply{{"this_month", thisMonth}, {"last_month", lastMonth}};
    auto add = [&](const std::string& which, int64_t month, int64_t until) {
        std::vector<Ranked> ranking = MonthlyRanking(visit, month);
        reply[which + "_monthly_ranking_list"] = RankedRows(ranking, "monthly_point", until);
        reply[which + "_monthly_border_ranking_list"] =
            RankedRows(BordersOf(ranking, MonthlyBands(visit)), "monthly_point", until);
        reply[which + "_monthly_last_ranking_generated_date"] = until;
    };
    int64_t monthBegin = Midnight(visit.now, 1 - int(DayNumber(visit.now) % 100));
    add("this", thisMonth, LastTally(visit.now));
    add("last", lastMonth, monthBegin - 1);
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
        int64_t hers = event.hers.updated_at;
        return {{"ranking_list", RankedRows(ranking, scoreKey, until, hers)},
                {"border_ranking_list",
                 RankedRows(BordersOf(ranking, RewardBands(event, chara)), scoreKey, until, hers)},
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
