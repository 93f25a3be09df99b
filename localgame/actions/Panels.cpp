/*
 * Counts the player's deeds towards panel boards and daily tasks and hands out their presents.
 * AdvanceTasks raises the counts of the matching tasks on the sheets that run at that moment, so a
 * deed done before a sheet starts is not made up for later. The get functions compare these counts
 * with what each task needs, and the receive functions note a task as received before they grant
 * its present. Both kinds keep a Tally, but the daily one is emptied when the day changes and
 * therefore has to be reached through Today.
 */
#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Events.h"

// Panel boards and daily tasks. In their masters each task names the `deed` that it counts, and its
// `need_count`.
namespace localgame::panels {
namespace {

struct Tally {
    std::map<std::string, int64_t> counts;  // by the task's code
    std::set<std::string> received;

    // Looks without adding, so asking about a task that she has not begun leaves no entry behind.
    int64_t CountOf(const std::string& code) const { return counts.contains(code) ? counts.at(code) : 0; }
    // A task that names no need_count is reached with its first deed.
    bool Reaches(const std::string& code, const Json& task) const {
        return CountOf(code) >= task.GetAsLong("need_count", 1);
    }
    void List(FieldList& fields) { fields(NAMED(counts, received)); }
};

void GrantPresent(Visit& visit, const Json& presentInfo) {
    visit.Grant(Reward::Present(presentInfo.GetAsString("present_cd")));
}

// Boards, or groups of daily tasks.
std::vector<Json> Running(const Visit& visit, const char* master) {
    // Keeps the order of the master, which matters to TodaysTasks, as it takes the first group.
    std::vector<Json> rows;
    for (const Json& row : visit.masters.Find(master).Elements())
        if (IsWithin(visit.now, row.GetAsLong("start", 0), row.GetAsLong("end", 0))) rows.push_back(row);
    return rows;
}

// --- boards ---

struct Boards : Tally {
    static constexpr auto key = "boards";
};

constexpr const char* panelKey = "panelmission_panel_cd";

// Goes by presents received, not by counts reached: a board whose panels are all cleared is not
// complete until she has taken each present.
bool IsComplete(const Boards& hers, const Json& board) {
    for (const Json& panel : board["panels"].Elements())
        if (!hers.received.contains(panel.GetAsString(panelKey))) return false;
    return true;
}

JsonValue GetBoard(Visit& visit) {
    Json board =
        visit.masters.Row("panelmission/mst", "panelmission_cd", visit.asked.GetAsString("panelmission_cd"));
    // Whether the board still runs is not asked here, so she can look at one whose time is over.
    // ReceivePanel searches the running ones only.
    if (board.IsNull()) throw Refusal{"1602", "PanelmissionMissionMstDataError", "There is no such board."};
    const Boards& hers = visit.player.Part<Boards>();
    JsonValue::Array panels;
    for (const Json& panel : board["panels"].Elements()) {
        std::string code = panel.GetAsString(panelKey);
        panels.push_back({{panelKey, code},
                          {"clear_flg", ToJson(hers.Reaches(code, panel))},
                          {"receive_flg", ToJson(hers.received.contains(code))}});
    }
    return {{"all_comp_present_status", IsComplete(hers, board) ? 1 : -1}, {"panels", panels}};
}

JsonValue ReceivePanel(Visit& visit) {
    const std::string code = visit.asked.GetAsString(panelKey);
    Boards& hers = visit.player.Part<Boards>();
    for (const Json& board : Running(visit, "panelmission/mst")) {
        Json panel = FindRow(board["panels"], panelKey, code);
        // The insertion has to stand last, as it marks the panel as received. Placed earlier, it
        // would use up the present of a panel that is not cleared yet. It fails for a code already
        // in the set, so a second request ends in the refusal below.
        if (panel.IsNull() || !hers.Reaches(code, panel) || !hers.received.insert(code).second) continue;
        GrantPresent(visit, panel["present_info"]);
        // The panel just received counts already, so the last one brings the board's own present
        // in the same request. As no panel can be received twice, that present cannot come again
        // this way.
        if (IsComplete(hers, board)) GrantPresent(visit, board["comp_present_info"]);
        return {{"all_clear_flg", ToJson(IsComplete(hers, board))}};
    }
    throw Refusal{"1601", "PanelmissionLogDataError", "この報酬は、いまは受け取れません。"};
}

// A setting that was turned down is answered too, and must not count.
void CountTakeOver(Visit& visit, JsonValue& reply) {
    // A reply without the flag is taken for one that was turned down.
    if (!Json::Parse(reply.Text())["flg"].As<bool>().GetOrElse(false)) return;
    // Announced the first time only, so the question has to come before the deed is counted below.
    if (!visit.player.counts.contains("takeover")) reply["panelmission_panel_clear_list"].Add("4");
    visit.Count("takeover");
}

// --- daily tasks ---

struct Daily : Tally {
    static constexpr auto key = "daily";
    // The day that the counts belong to. The initial 0 matches no real day, so the first call of
    // Today sets it.
    int64_t day = 0;

    void List(FieldList& fields) {
        // This List hides the one of Tally. Without the call, the counts and the received codes
        // would be left out.
        Tally::List(fields);
        fields(NAMED(day));
    }
};

constexpr const char* dailyKey = "dailymission_cd";

Daily& Today(Visit& visit) {
    Daily& daily = visit.player.Part<Daily>();
    // The first use on a new day empties counts and received codes together, so each task can be
    // done and rewarded afresh. The object is overwritten in place, and references to it stay
    // good.
    if (daily.day != DayNumber(visit.now)) daily = {{}, DayNumber(visit.now)};
    return daily;
}

// A visit to an event can be asked for only while one runs.
bool IsOffered(Visit& visit, const Json& task) {
    std::string type = task.GetAsString("dailymission_type");
    if (type == "scenario_event_login") return !Event::Running(visit, Event::Family::Scenario).empty();
    // Tasks of any type other than the two event visits are offered at all times.
    return type != "collect_event_login" || !Event::Running(visit, Event::Family::Items).empty();
}

std::vector<Json> TodaysTasks(Visit& visit) {
    std::vector<Json> groups = Running(visit, "dailymission/mst"), tasks;
    // Without a running group there is no front to take below.
    if (groups.empty()) return {};
    for (const Json& task : groups.front()["panels"].Elements())
        if (IsOffered(visit, task)) tasks.push_back(task);
    return tasks;
}

bool IsClearedToday(Visit& visit, const Json& task) {
    auto isCompletion = [](const Json& each) { return each.GetAsInt("comp_mission_flg", 0) == 1; };
    // An ordinary task goes by its own count. The completion task has none to go by and looks at
    // the others instead.
    if (!isCompletion(task)) return Today(visit).Reaches(task.GetAsString(dailyKey), task);
    // Every ordinary task offered today must be cleared. One that asks for an event that is not
    // running is not in the list, so it does not stand in the way. Completion tasks are passed
    // over, or the function would call itself without end.
    return std::ranges::all_of(TodaysTasks(visit), [&](const Json& other) {
        return isCompletion(other) || IsClearedToday(visit, other);
    });
}

JsonValue GetDaily(Visit& visit) {
    const Daily& today = Today(visit);
    JsonValue::Array tasks;
    for (const Json& task : TodaysTasks(visit)) {
        std::string code = task.GetAsString(dailyKey);
        tasks.push_back({{dailyKey, code},
                         {"count", today.CountOf(code)},
                         {"clear_flg", ToJson(IsClearedToday(visit, task))},
                         {"receive_flg", ToJson(today.received.contains(code))}});
    }
    return {{"dailymission_ymd", today.day}, {"user_dailymission", tasks}};
}

JsonValue ReceiveDaily(Visit& visit) {
    const std::string code = visit.asked.GetAsString(dailyKey);
    // She sends the day that her screen was showing. If it says 20240401 and today is 20240402,
    // the request is refused, since the counts behind that screen are gone.
    if (visit.asked.GetAsLong("dailymission_ymd", 0) != Today(visit).day)
        throw Refusal{"1611", "DailymissionDateChangeError", "日付が変わりました。"};
    std::vector<Json> tasks = TodaysTasks(visit);
    auto task = std::ranges::find(tasks, code, [](const Json& each) { return each.GetAsString(dailyKey); });
    if (task == tasks.end()) throw Refusal{"1610", "DailymissionMstDataError", "There is no such task."};
    // Comes before the insertion below, so that asking too early does not mark the task as
    // received.
    if (!IsClearedToday(visit, *task))
        throw Refusal{"1613", "DailymissionNotClearError", "まだ達成していません。"};
    if (!Today(visit).received.insert(code).second)
        throw Refusal{"1612", "DailymissionReceivedError", "受け取り済みです。"};
    GrantPresent(visit, (*task)["present_info"]);
    return Done();
}

// --- both ---

void AdvanceTasks(Visit& visit, const std::string& deed, int64_t times) {
    auto advance = [&](const char* master, const char* codeKey, Tally& tally) {
        // One deed can advance several tasks at once, on boards and in the daily groups alike.
        // Counts go on rising past need_count, which does no harm as Reaches asks for at least
        // that many.
        for (const Json& sheet : Running(visit, master))
            for (const Json& task : sheet["panels"].Elements())
                if (task.GetAsString("deed") == deed) tally.counts[task.GetAsString(codeKey)] += times;
    };
    advance("panelmission/mst", panelKey, visit.player.Part<Boards>());
    advance("dailymission/mst", dailyKey, Today(visit));
}

void CountWaitingRewards(Visit& visit, JsonValue& reply) {
    int64_t waiting = 0;
    const Boards& hers = visit.player.Part<Boards>();
    for (const Json& board : Running(visit, "panelmission/mst")) {
        for (const Json& panel : board["panels"].Elements()) {
            std::string code = panel.GetAsString(panelKey);
            // Adds one for a panel that is cleared but whose present has not been taken.
            waiting += hers.Reaches(code, panel) && !hers.received.contains(code);
        }
    }
    // The completion task is counted like any other, so clearing the last ordinary one can raise
    // the badge by two.
    for (const Json& task : TodaysTasks(visit))
        waiting += IsClearedToday(visit, task) && !Today(visit).received.contains(task.GetAsString(dailyKey));
    reply["panelmission_present"] = waiting;
}

const UserActions panelActions{{"panelmission/get", GetBoard},
                               {"panelmission/receivepresent", ReceivePanel},
                               {"dailymission/get", GetDaily},
                               {"dailymission/receivepresent", ReceiveDaily}};
const OnCount taskProgress{AdvanceTasks};
const Addition takeOverPanel{"takeover/save", CountTakeOver};
const Addition panelBadge{"user/badge", CountWaitingRewards};

}  // namespace
}  // namespace localgame::panels
