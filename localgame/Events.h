#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "localgame/Others.h"
#include "localgame/Visit.h"

// The events as all their subjects share them: which one is meant, and where the player stands in it.
namespace localgame {

// One that an item has begun for her alone.
struct OwnFever {
    std::string code;
    int64_t started_at = 0;
    int64_t ended_at = 0;

    void List(FieldList& fields) { fields(NAMED(code, started_at, ended_at)); }
};

// A gain, or with a negative count a use.
struct EventChange {
    int64_t at = 0;
    std::string text;
    int64_t count = 0;
    int64_t held = 0;  // afterwards
    int64_t used = 0;  // afterwards
    std::string vote_chara_cd;

    void List(FieldList& fields) { fields(NAMED(at, text, count, held, used, vote_chara_cd)); }
};

// What the next toast tells.
struct UntoldGain {
    std::string text;
    int64_t count = 0;

    void List(FieldList& fields) { fields(NAMED(text, count)); }
};

struct EventStanding {
    int64_t entry_at = -1;
    bool tutorial_end_flg = false;
    std::string route;   // whom she has chosen: an event_route_cd, a route_cd or a vote_chara_cd
    int64_t points = 0;  // of a scenario event; what the others give lies among her items
    int64_t used = 0;
    std::map<std::string, int64_t> votes;  // by vote_chara_cd
    int64_t updated_at = 0;
    int64_t last_login_day = 0;
    OwnFever story_fever, minigame_fever;  // a scenario event has only the second
    std::set<std::string> bonuses;         // the codes of those that she has won
    std::vector<EventChange> history;      // the oldest first
    std::vector<UntoldGain> untold_gains;  // one for each text, the newest last

    void List(FieldList& fields);
};

// Such an item raises no balance: it begins a fever of her own.
bool StartsFever(const Json& item);

// An event during one request.
class Event {
  public:
    enum class Family { Scenario, Items };  // collect and vote events share master and actions

    // The one that the request's "event_cd" names. Refuses one that does not run with 3001 or 3101.
    static Event Asked(Visit& visit, Family family);
    // For what is still answered after an event's end.
    static Event AskedEvenIfOver(Visit& visit, Family family);
    // In the master's order.
    static std::vector<Event> Running(Visit& visit, Family family);

    Json row;
    std::string code;
    EventStanding& hers;

    bool IsScenario() const { return _family == Family::Scenario; }
    bool IsVote() const { return row.GetAsString("event_type") == "vote"; }
    bool IsRunning() const;
    bool IsEntered() const { return hers.entry_at != -1; }
    void Enter();

    // What she can spend: points that she has not voted with, or the event's item.
    int64_t Held() const;
    // What the ranking counts: all her points, or the items that she has used.
    int64_t Score() const { return IsScenario() ? hers.points : hers.used; }
    int64_t VotesFor(const std::string& voteCharaCode) const;
    // The items that "login", "story", "mission", "end" or "minigame" brings now, with a fever counted in.
    int64_t GainFor(const std::string& deed) const;
    // The text goes into her history; in a collect or vote event also into the next toast.
    void Gain(int64_t count, const std::string& text);
    // Refuses more than she holds.
    void Use(int64_t count, const std::string& text, const std::string& voteCharaCode = {});
    // Writes into her history what has just changed by other means.
    void Note(int64_t count, const std::string& text, const std::string& voteCharaCode = {});
    std::vector<EventChange> NewestChanges() const { return {hers.history.rbegin(), hers.history.rend()}; }

    // The master's row of the fever that multiplies "story" or "minigame" for her now; null when none does.
    Json FeverFor(const std::string& deed) const;
    // Begins her own, or makes it longer.
    const OwnFever& StartOwnFever(const std::string& deed, int64_t seconds);
    // Hers while it runs, else an empty one.
    OwnFever RunningOwnFever(const std::string& deed) const;

    // The rows of the master's bonuses; for collect and vote events those of "bonus", out of their wrappers.
    std::vector<Json> Bonuses() const;
    // Once for a code; false when she has it already. Presents go into her box, all else is hers at once.
    bool Award(const std::string& bonusCode, const Json& bonus);
    // Seconds until a bonus whose row has a "limit_at" is no longer to be won; -1 for other rows.
    int64_t SecondsLeftFor(const Json& bonus) const;

    // The total one, or that of the votes for one character.
    std::vector<Ranked> Ranking(const std::string& voteCharaCode = {}) const;
    // "ranking", "rankin_flg", "ranking_tally_flg" and "parameter_updated_date", as both statuses have them.
    JsonValue RankFields() const;

  private:
    Event(Visit& visit, Family family, Json row);
    bool Runs(const Json& fever) const;
    bool Multiplies(const Json& fever, const std::string& deed) const;
    std::string CodeOf(const Json& fever) const;

    Visit& _visit;
    Family _family;
};

}  // namespace localgame
