#include <algorithm>
#include <optional>

#include "localgame/Actions.h"
#include "localgame/Calendar.h"
#include "localgame/Events.h"
#include "localgame/Others.h"

// All rankings: of charm and lessons, of the month, and of the events.
namespace localgame {
namespace {

struct MonthOfPoints {
    int64_t month = 0;
    int64_t points = 0;
    int64_t paid_from = 0;  // the best place of the band whose prize she has got; 0: none yet

    void List(FieldList& fields) { fields(NAMED(month, points, paid_from)); }
};

struct RankingRecord {
    static constexpr auto key = "rankings";

    int64_t day = 0;
    int64_t points_before_today = 0;
    int64_t month = 0;  // of her last visit; 0: all her points are of the month in which she first asks
    int64_t points_before_month = 0;    // her total when she came into that month
    std::vector<MonthOfPoints> months;  // that she has left. One to which the clock comes back goes on
    // The last of them, of players who were saved when only that was kept.
    int64_t former_month = 0;
    int64_t former_month_points = 0;

    void List(FieldList& fields) {
        fields(NAMED(day, points_before_today, month, points_before_month, months));
        fields(NAMED(former_month, former_month_points));
    }
};

int64_t LastTally(int64_t now) {
    constexpr int64_t tenMinutes = 10 * 60;
    return now - now % tenMinutes;
}

// `until`: when the ranking was made. The others last played some minutes before that, or when they were last seen,
// and she then or at `hers`.
JsonValue RankedRows(const std::vector<Ranked>& ranking, const char* scoreKey, int64_t until,
                     std::optional<int64_t> hers = {}) {
    JsonValue::Array rows;
    for (const Ranked& row : ranking) {
        const Profile& player = row.profile;
        int64_t playedAt =
            row.isMe ? hers.value_or(until) : std::min(until - (101 - player.zeal) * 97, player.last_login);
        rows.push_back(With(
            player.Row(), {{"rank", row.rank}, {scoreKey, row.score}, {"parameter_updated_date", playedAt}}));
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

// Of those who have played since yesterday. Their times stand still while hers goes on.
std::vector<Ranked> DailyRanking(Visit& visit, bool isOfLessons) {
    const RankingRecord& record = visit.player.Part<RankingRecord>();
    bool hasBegun = record.day == DayNumber(visit.now);
    int64_t today = hasBegun ? visit.player.wallet.minigame_point - record.points_before_today : 0;
    return Ranking(visit, isOfLessons ? today : visit.Charm(), [&](const Profile& other) -> int64_t {
        if (other.last_login < Midnight(visit.now, -1)) return 0;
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
    auto kept = std::ranges::find(record.months, month, &MonthOfPoints::month);
    int64_t points = kept == record.months.end() ? 0 : kept->points;
    if (month == record.month) points += visit.player.wallet.minigame_point - record.points_before_month;
    return points;
}

// Daily at five, and from the 23rd on every ten minutes, as the page says.
int64_t LastMonthlyTally(int64_t now) {
    if (DayNumber(now) % 100 >= 23) return LastTally(now);
    int64_t atFive = Midnight(now) + 5 * secondsAnHour;
    if (now < atFive) atFive = Midnight(now, -1) + 5 * secondsAnHour;
    return std::max(atFive, MonthBegin(now));
}

// The others' points grow until the month is over, and two months never make up more than all that they have.
std::vector<Ranked> MonthlyRanking(Visit& visit, int64_t month) {
    int64_t begin = MonthBegin(visit.now), length = MonthBegin(visit.now, 1) - begin;
    int64_t passed = month == MonthNumber(visit.now) ? LastMonthlyTally(visit.now) - begin : length;
    auto points = [=](const Profile& other) {
        int64_t whole = other.minigame_point * (20 + (other.zeal * 7 + month) % 30) / 100;
        return std::max<int64_t>(whole * passed / length, 1);
    };
    return Ranking(visit, PointsInMonth(visit, month), points, Crowd());
}

// Every month has the same.
std::vector<Json> MonthlyBands(const Visit& visit) {
    return visit.masters.Find("monthlyranking/mst")["rank_list"][size_t{0}]["bonus_list"].Elements();
}

// A clock that was ahead may have ended the month too early. Then only a better prize follows.
void SendMonthlyRewards(Visit& visit, MonthOfPoints& over) {
    int64_t rank = MyRank(MonthlyRanking(visit, over.month));
    for (const Json& band : MonthlyBands(visit)) {
        int64_t from = band.GetAsLong("from", 0);
        if (rank < from || rank > band.GetAsLong("to", 0)) continue;
        if (over.paid_from != 0 && over.paid_from <= from) return;
        over.paid_from = from;
        for (const Json& present : band["present_list"].Elements())
            visit.SendToBox(present.GetAsString("present_cd"));
    }
}

// However long she has stayed away, the month in which she last played is paid when she comes back.
void BeginRankingMonth(Visit& visit) {
    RankingRecord& record = visit.player.Part<RankingRecord>();
    int64_t before = record.month;
    if (int64_t former = std::exchange(record.former_month, 0))
        record.months.push_back({former, record.former_month_points, former < before ? 1 : 0});
    int64_t points = PointsInMonth(visit, before);
    record.month = MonthNumber(visit.now);
    if (before == 0 || before == record.month) return;
    auto over = std::ranges::find(record.months, before, &MonthOfPoints::month);
    if (over == record.months.end()) over = record.months.insert(over, MonthOfPoints{before});
    over->points = points;
    record.points_before_month = visit.player.wallet.minigame_point;
    if (before < record.month) SendMonthlyRewards(visit, *over);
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
              {"parameter_updated_date", visit.now}}},
            {"last_monthly_list",
             {{"last_month", lastMonth}, {"rank", MyRank(MonthlyRanking(visit, lastMonth))}}}};
}

JsonValue ListMonthlyRanking(Visit& visit) {
    BeginRankingMonth(visit);
    int64_t thisMonth = MonthNumber(visit.now), lastMonth = MonthNumber(visit.now, -1);
    JsonValue reply{{"this_month", thisMonth}, {"last_month", lastMonth}};
    auto add = [&](const std::string& which, int64_t month, int64_t until, int64_t hers) {
        std::vector<Ranked> ranking = MonthlyRanking(visit, month);
        reply[which + "_monthly_ranking_list"] = RankedRows(ranking, "monthly_point", until, hers);
        reply[which + "_monthly_border_ranking_list"] =
            RankedRows(BordersOf(ranking, MonthlyBands(visit)), "monthly_point", until, hers);
        reply[which + "_monthly_last_ranking_generated_date"] = until;
    };
    int64_t monthBegin = MonthBegin(visit.now);
    add("this", thisMonth, LastMonthlyTally(visit.now), visit.now);
    add("last", lastMonth, monthBegin - 1, monthBegin - 1);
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
