/*
 * Joins a master row with the player's stored standing in that event, and works out balances,
 * votes, fevers, bonuses and ranks from the two. An Event is built for one request by Asked,
 * AskedEvenIfOver or Running and writes straight into the standing through its reference. The
 * families differ in where the balance lies: a scenario event derives it from points and used, the
 * other kind takes it from an item that the Visit holds. Changes are made before they are noted,
 * because a history entry stores the state afterwards.
 */
#include "localgame/Events.h"

#include <algorithm>
#include <cmath>

#include "localgame/Envelope.h"

namespace localgame {
namespace {

struct EventStandings {
    static constexpr auto key = "events";
    std::map<std::string, EventStanding> standings;  // by event_cd

    void List(FieldList& fields) { fields(NAMED(standings)); }
};

constexpr size_t longestEventHistory = 100;

Json EventRows(const Visit& visit, Event::Family family) {
    return visit.masters.Find(family == Event::Family::Scenario ? "event/mst" : "collect/mst")["event_list"];
}

// The last second belongs to it, as on the client.
bool IsInSeason(const Json& row, const char* start, const char* end, int64_t now) {
    // A row without an end time counts as ended at 0, not as endless.
    return row.GetAsLong(start, 0) <= now && now <= row.GetAsLong(end, 0);
}

Refusal NotInSeason(Event::Family family) {
    if (family == Event::Family::Scenario)
        return {"3001", "NotPeriodScenarioEventError", "イベント期間外です。"};
    return {"3101", "NotPeriodCollectEventError", "イベント期間外です。"};
}

}  // namespace

void EventStanding::List(FieldList& fields) {
    fields(NAMED(entry_at, tutorial_end_flg, route, points, used, votes, updated_at, last_login_day));
    fields(NAMED(story_fever, minigame_fever, bonuses, history, untold_gains));
}

// --- which event ---

Event::Event(Visit& visit, Family family, Json of)
    : row(std::move(of)),
      code(row.GetAsString("event_cd")),
      hers(visit.player.Part<EventStandings>().standings[code]),
      _visit(visit),
      _family(family) {}

Event Event::AskedEvenIfOver(Visit& visit, Family family) {
    Json row = FindRow(EventRows(visit, family), "event_cd", visit.asked.GetAsString("event_cd"));
    // An unknown event and one that has not begun get the same refusal; one that has ended passes.
    if (row.IsNull() || visit.now < row.GetAsLong("started_at", 0)) throw NotInSeason(family);
    return {visit, family, row};
}

Event Event::Asked(Visit& visit, Family family) {
    Event event = AskedEvenIfOver(visit, family);
    if (!event.IsRunning()) throw NotInSeason(family);
    return event;
}

std::vector<Event> Event::Running(Visit& visit, Family family) {
    std::vector<Event> running;
    for (const Json& row : EventRows(visit, family).Elements())
        if (IsInSeason(row, "started_at", "ended_at", visit.now)) running.push_back({visit, family, row});
    return running;
}

bool Event::IsRunning() const { return IsInSeason(row, "started_at", "ended_at", _visit.now); }

void Event::Enter() {
    // Entering again keeps the time of the first entry.
    if (!IsEntered()) hers.entry_at = _visit.now;
}

// --- points and items ---

int64_t Event::Held() const {
    return IsScenario() ? hers.points - hers.used : _visit.Holds(row.GetAsString("item_cd"));
}

int64_t Event::VotesFor(const std::string& voteCharaCode) const {
    // Searching with find keeps a mere question from adding an entry of 0 votes.
    auto votes = hers.votes.find(voteCharaCode);
    return votes == hers.votes.end() ? 0 : votes->second;
}

// A base of 5 for "mission" under a "coefficient_story" of 1.5 makes 7.5, which is rounded to 8.
// Without a fever the row is null and the factor stays 1; a deed missing from the master brings 0.
int64_t Event::GainFor(const std::string& deed) const {
    std::string feverOf = deed == "mission" ? "story" : deed;  // a story's missions are part of it
    float times = FeverFor(feverOf).GetAsFloat("coefficient_" + feverOf, 1);
    return std::llround(row["get_collect_item_conf"].GetAsInt(deed, 0) * times);
}

void Event::Gain(int64_t count, const std::string& text) {
    if (count <= 0) return;
    if (IsScenario()) {
        hers.points += count;
        hers.updated_at = _visit.now;
        return Note(count, text);
    }
    // Whoever grants the item has it noted; only here is it known what for.
    _visit.Grant(Reward::Item(row.GetAsString("item_cd"), count));
    if (!hers.history.empty()) hers.history.back().text = text;
    // One entry is kept for each text and moves to the end with the sum: after A 3 and B 2,
    // another A 4 leaves B 2 and A 7.
    auto same = std::ranges::find(hers.untold_gains, text, &UntoldGain::text);
    if (same != hers.untold_gains.end()) {
        count += same->count;
        hers.untold_gains.erase(same);
    }
    hers.untold_gains.push_back({text, count});
}

// Both refusals come before any change. With 100 points and 30 used in a scenario event, using 20
// raises used to 50, and the history then gets -20 with 50 held. Raising used after Note would
// record the old balance.
void Event::Use(int64_t count, const std::string& text, const std::string& voteCharaCode) {
    if (count <= 0)
        throw Refusal{"3104", "CollectEventUseCollectItemNonPositiveNumberError", "数が正しくありません。"};
    if (count > Held()) throw Refusal{"3103", "CollectEventUseCollectItemOverError", "数が足りません。"};
    if (!IsScenario()) _visit.Spend({row.GetAsString("item_cd"), count});
    hers.used += count;
    hers.updated_at = _visit.now;
    if (!voteCharaCode.empty()) hers.votes[voteCharaCode] += count;
    Note(-count, text, voteCharaCode);
}

// Reads the balance at the time of the call, so it must follow the change that it describes. At
// 100 entries the oldest makes room for the new one.
void Event::Note(int64_t count, const std::string& text, const std::string& voteCharaCode) {
    if (hers.history.size() >= longestEventHistory) hers.history.erase(hers.history.begin());
    hers.history.push_back({_visit.now, text, count, Held(), hers.used, voteCharaCode});
}

// --- fevers ---

bool StartsFever(const Json& item) {
    std::string kind = item.GetAsString("category_type");
    return kind == "sefv" || kind == "cfvm" || kind == "cfvs";
}

bool Event::Runs(const Json& fever) const {
    // Fever rows of the two families name their times differently.
    if (IsScenario()) return IsInSeason(fever, "fever_started_at", "fever_ended_at", _visit.now);
    return IsInSeason(fever, "started_at", "ended_at", _visit.now);
}

bool Event::Multiplies(const Json& fever, const std::string& deed) const {
    // A row without a "type" counts as one for "minigame".
    return fever.GetAsString("type", "minigame") == deed || fever.GetAsString("type") == "both";
}

std::string Event::CodeOf(const Json& fever) const {
    return fever.GetAsString(IsScenario() ? "event_fever_cd" : "fever_cd");
}

// The first fitting row in the master's order wins, so fevers that overlap do not add up. A row
// fits by its own season or because the player's own running fever bears its code.
Json Event::FeverFor(const std::string& deed) const {
    std::string own = RunningOwnFever(deed).code;
    for (const Json& fever : row["fever_list"].Elements())
        if (Multiplies(fever, deed) && (Runs(fever) || CodeOf(fever) == own)) return fever;
    return {};
}

OwnFever Event::RunningOwnFever(const std::string& deed) const {
    // Any deed other than "story" looks at the minigame fever.
    const OwnFever& own = deed == "story" ? hers.story_fever : hers.minigame_fever;
    return _visit.now <= own.ended_at ? own : OwnFever();
}

const OwnFever& Event::StartOwnFever(const std::string& deed, int64_t seconds) {
    OwnFever& own = deed == "story" ? hers.story_fever : hers.minigame_fever;
    for (const Json& fever : row["fever_list"].Elements()) {
        if (fever.GetAsString("fever_type") != "private" || !Multiplies(fever, deed)) continue;
        // Only a fever that is over starts afresh. With 600 seconds begun at 1000 it ends at 1600;
        // another 600 at 1300 move the end to 2200 and leave started_at alone.
        if (own.ended_at < _visit.now) own = {CodeOf(fever), _visit.now, _visit.now};
        own.ended_at += seconds;
        return own;
    }
    throw Refusal{"3107", "CollectEventIllegalFeverDataError", "The event has no such fever."};
}

// --- bonuses ---

std::vector<Json> Event::Bonuses() const {
    if (IsScenario()) return row["bonus_list"].Elements();
    std::vector<Json> bonuses;
    // Each wrapper is an object whose values are the bonuses; its keys are dropped.
    for (const Json& wrapper : row["bonus_list"]["bonus"].Elements())
        for (auto& [key, bonus] : wrapper.Members()) bonuses.push_back(bonus);
    return bonuses;
}

bool Event::Award(const std::string& bonusCode, const Json& bonus) {
    // The code is marked as won by the same insert that tests it, before anything is handed out.
    if (!hers.bonuses.insert(bonusCode).second) return false;
    for (const Reward& reward : RewardsOf(bonus)) {
        if (reward.type == "present")
            _visit.SendToBox(reward.code);
        else
            _visit.Grant(reward);
    }
    return true;
}

int64_t Event::SecondsLeftFor(const Json& bonus) const {
    // A limit that has passed gives 0, which keeps it apart from the -1 for no limit.
    auto limit = bonus.GetAsLongOption("limit_at");
    return limit ? std::max<int64_t>(*limit - _visit.now, 0) : -1;
}

// --- rankings ---

std::vector<Ranked> Event::Ranking(const std::string& voteCharaCode) const {
    // The keenest of the others has the master's "top_score", and gives her own partner most of her votes.
    int64_t top = row.GetAsLong("top_score", 0);
    // With a top score of 20000, a zeal of 100 gives all of it and a zeal of 50 gives 5000.
    auto total = [top](const Profile& other) { return top * other.zeal * other.zeal / 10000; };
    if (voteCharaCode.empty()) return localgame::Ranking(_visit, Score(), total);

    std::string him = FindRow(row["vote_chara_list"], "vote_chara_cd", voteCharaCode).GetAsString("chara_cd");
    return localgame::Ranking(_visit, VotesFor(voteCharaCode), [&](const Profile& other) {
        // Of a total of 5000, her partner is credited with 3500 votes and any other character with
        // 500.
        return total(other) * (other.chara_cd == him ? 7 : 1) / 10;
    });
}

JsonValue Event::RankFields() const {
    // The rank comes from the total ranking, not from one character's votes; a rank of 0 or less
    // clears "rankin_flg".
    int64_t rank = MyRank(Ranking());
    return {{"ranking", rank},
            {"rankin_flg", rank > 0 ? 1 : 0},
            {"ranking_tally_flg", _visit.now >= row.GetAsLong("ranking_started_at", 0) ? 1 : 0},
            {"parameter_updated_date", hers.updated_at}};
}

}  // namespace localgame
