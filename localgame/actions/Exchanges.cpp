/*
 * Lets her trade stamps or the tickets of an exchange for cards, clothes, furniture, items and
 * stories. Either kind is first turned into an ExchangeCounter, and the shared functions work on
 * that without knowing which it is. A trade is checked, paid, handed over and then written down in
 * Barters. That record is both the history she is shown and the tally for the limits, so what she
 * may still trade depends on it.
 */
#include "localgame/Actions.h"

// What is paid for with stamps, or with the tickets of an exchange. The two differ in their keys only.
namespace localgame {
namespace {

// One finished trade. The count is how often the entry was taken, while from and to are what she
// held of the currency before and after. The text is stored ready made, so the history needs no
// look at the masters.
struct Barter {
    std::string exchange;  // empty: that of the stamps
    std::string entry;
    std::string text;
    int64_t count = 0;
    int64_t at = 0;
    int64_t from = 0;
    int64_t to = 0;

    void List(FieldList& fields) { fields(NAMED(exchange, entry, text, count, at, from, to)); }
};

struct Barters {
    static constexpr auto key = "exchanges";

    // Shared by all counters and told apart by Barter::exchange. Cutting off old trades would also
    // give her back limits that they had used up.
    std::vector<Barter> made;  // the newest first

    void List(FieldList& fields) { fields(NAMED(made)); }
};

// Made anew for each request. The two keys are names of JSON fields, used for reading the request
// and the master as well as for writing replies, and they point to string literals.
struct ExchangeCounter {
    std::string code;
    std::string currency;
    Json entries;
    const char* entryKey;
    const char* remainingKey;
};

ExchangeCounter StampCounter(const Visit& visit) {
    // The empty code is what marks the trades for stamps in Barters.
    return {"", "nml_009_001", visit.masters.Find("barterstamp/mst")["present_info"], "exchange_cd",
            "possible_barter_count"};
}

ExchangeCounter TicketCounter(const Json& exchange) {
    return {exchange.GetAsString("exchange_cd"), exchange.GetAsString("ticket_item_cd"),
            exchange["item_list"], "exchange_item_cd", "possible_ticketexchange_count"};
}

ExchangeCounter AskedTicketCounter(const Visit& visit) {
    return TicketCounter(
        visit.masters.Row("ticketexchange/mst", "exchange_cd", visit.asked.GetAsString("exchange_cd")));
}

// Rounds follow the calendar and not the time passed: trades in the last minute of one day and the
// first of the next are in different daily rounds. With any other limit type all trades share one
// round, so the limit holds for good.
bool IsInSameRound(const std::string& limitType, int64_t a, int64_t b) {
    if (limitType == "daily") return DayNumber(a) == DayNumber(b);
    if (limitType == "weekly") return WeekBegin(a) == WeekBegin(b);
    if (limitType == "monthly") return MonthNumber(a) == MonthNumber(b);
    return true;
}

// Below 0: as often as she likes.
int64_t RemainingBarters(Visit& visit, const ExchangeCounter& counter, const Json& entry) {
    int64_t remaining = entry.GetAsLong("limit_count", 0);
    if (remaining <= 0) return -1;
    for (const Barter& barter : visit.player.Part<Barters>().made) {
        bool isSame = barter.exchange == counter.code && barter.entry == entry.GetAsString(counter.entryKey);
        // With a limit of 5 and trades of 2 and 1 in this round, 2 remain. Trades from earlier
        // rounds do not count.
        if (isSame && IsInSameRound(entry.GetAsString("limit_type"), barter.at, visit.now))
            remaining -= barter.count;
    }
    // If a limit is lowered below what she has already traded, the difference is negative. Without
    // the max it would read as "no limit".
    return std::max<int64_t>(remaining, 0);
}

// Of a card and of clothes she needs only one. Furniture can stand in her room twice.
bool IsNeedless(const Visit& visit, const Json& entry) {
    std::string card = entry.GetAsString("card_cd"), avatar = entry.GetAsString("avatar_item_cd");
    // What waits in the present box counts as hers too, since HandOverEntry sends cards and
    // clothes there and she may not have opened it yet.
    if (!card.empty()) return visit.HasOrAwaits({"card", card});
    Json row = visit.masters.Row("avatar/mst", "avatar_item_cd", avatar);
    // An entry that has no row in the avatar master, such as one for a plain item, is not worn and
    // so can be had again.
    bool isWorn = !row.IsNull() && row.GetAsString("avatar_type") != "rav";
    return isWorn && visit.HasOrAwaits({"avatar", avatar});
}

JsonValue::Array CounterStatus(Visit& visit, const ExchangeCounter& counter) {
    JsonValue::Array rows;
    for (const Json& entry : counter.entries.Elements()) {
        int64_t remaining = RemainingBarters(visit, counter, entry), start = entry.GetAsLong("started_at", 0);
        // A remaining count of -1 passes as possible, because only 0 means used up. An entry is
        // shown as new for 7 days from its start, and one without a start gets 0.
        rows.push_back({{counter.entryKey, entry.GetAsString(counter.entryKey)},
                        {"is_possible_flg", ToJson(remaining != 0 && !IsNeedless(visit, entry))},
                        {counter.remainingKey, remaining},
                        {"new_disp_ended_at", start > 0 ? start + 7 * secondsADay : 0}});
    }
    return rows;
}

// Cards are looked up by item_cd here, not by card_cd. An entry of none of the three types is
// taken for a story.
std::string NameOfEntry(const Visit& visit, const Json& entry) {
    std::string type = entry.GetAsString("type"), item = entry.GetAsString("item_cd");
    if (type == "card") return visit.masters.Row("card/mst", "item_cd", item).GetAsString("name");
    if (type == "item" || type == "avatar")
        return visit.masters.Row(type + "/mst", "item_cd", item).GetAsString("item_name");
    std::string story = entry.GetAsString("special_story_cd");
    return visit.masters.Row("story/special", "special_story_cd", story).GetAsString("title");
}

// A story is hers at once, all else goes into the present box. Tells how many things that were.
int64_t HandOverEntry(Visit& visit, const Json& entry, int64_t count) {
    if (std::string story = entry.GetAsString("special_story_cd"); !story.empty()) {
        visit.Grant(Reward{"story", story});
        return 1;
    }
    std::string present = entry.GetAsString("present_cd");
    // One present is sent per trade, but the number returned is that of the unwrapped things,
    // which can be higher when a present holds several.
    for (int64_t i = 0; i < count; ++i) visit.SendToBox(present);
    return Unwrapped(Reward::Present(present, count), visit.masters).count;
}

JsonValue MakeBarter(Visit& visit, const ExchangeCounter& counter) {
    constexpr int64_t mostAtOnce = 999;
    std::string code = visit.asked.GetAsString(counter.entryKey);
    Json entry = FindRow(counter.entries, counter.entryKey, code);
    // All checks here come before Spend, so a trade they refuse costs her nothing and leaves no
    // record.
    if (entry.IsNull() ||
        !IsWithin(visit.now, entry.GetAsLong("started_at", 0), entry.GetAsLong("ended_at", 0)))
        throw Refusal{"0101", "ParametersError", "この品は、いま交換できません。"};
    if (IsNeedless(visit, entry)) throw Refusal{"1806", "DuplicateCardError", "すでに持っています。"};
    int64_t count = visit.asked.GetAsLong("exchange_count", 0),
            remaining = RemainingBarters(visit, counter, entry);
    // An entry without a limit still has a bound of 999 for one request. Otherwise the bound is
    // what remains: with 2 left, asking for 3 is refused.
    if (count < 1 || count > (remaining < 0 ? mostAtOnce : remaining))
        throw Refusal{"0101", "ParametersError", "交換できる回数をこえています。"};

    int64_t before = visit.Holds(counter.currency);
    // The key exchange_count has two meanings: in the entry it is the price of one trade, in the
    // request the number of trades. A price of 30 taken 3 times costs 90. Paying comes before
    // handing over, so that a refusal to pay leaves nothing given.
    visit.Spend({counter.currency, entry.GetAsLong("exchange_count", 0) * count});
    int64_t things = HandOverEntry(visit, entry, count), after = visit.Holds(counter.currency);
    std::string text = NameOfEntry(visit, entry) + (things > 1 ? " × " + std::to_string(things) : "");
    auto& made = visit.player.Part<Barters>().made;
    // Put in front, because CounterHistory lists the trades in stored order and the newest must
    // come first.
    made.insert(made.begin(), {counter.code, code, text, count, visit.now, before, after});
    return {{"item_count_before", before}, {"item_count_after", after}};
}

JsonValue CounterHistory(Visit& visit, const ExchangeCounter& counter) {
    JsonValue::Array rows;
    for (const Barter& barter : visit.player.Part<Barters>().made) {
        // Keeps the history of one exchange free of the stamps' trades and those of other
        // exchanges.
        if (barter.exchange != counter.code) continue;
        rows.push_back({{counter.entryKey, barter.entry},
                        {"history_text", barter.text},
                        {"history_date", barter.at},
                        {"history_from", barter.from},
                        {"history_to", barter.to}});
    }
    return {{"history", rows}};
}

JsonValue StampStatus(Visit& visit) {
    ExchangeCounter counter = StampCounter(visit);
    return {{"item_count", visit.Holds(counter.currency)}, {"list", CounterStatus(visit, counter)}};
}

JsonValue TicketStatus(Visit& visit) {
    ExchangeCounter counter = AskedTicketCounter(visit);
    return {{"ticket_item_count", visit.Holds(counter.currency)},
            {"exchange_possible_item_list", CounterStatus(visit, counter)}};
}

// The request names the entry alone.
JsonValue BarterForTickets(Visit& visit) {
    // Searches the exchanges in the order of the master and takes the first that offers the code.
    // An entry code shared by two exchanges would reach just the first, so the codes have to be
    // unique across them. MakeBarter then reads the same code from the request again.
    std::string code = visit.asked.GetAsString("exchange_item_cd");
    for (const Json& exchange : visit.masters.Find("ticketexchange/mst").Elements()) {
        ExchangeCounter counter = TicketCounter(exchange);
        if (!FindRow(counter.entries, counter.entryKey, code).IsNull()) return MakeBarter(visit, counter);
    }
    throw Refusal{"0101", "ParametersError", "No exchange offers " + code};
}

const UserActions exchangeActions{
    {"barterstamp/status", StampStatus},
    {"barterstamp/exchange", [](Visit& visit) { return MakeBarter(visit, StampCounter(visit)); }},
    {"barterstamp/history", [](Visit& visit) { return CounterHistory(visit, StampCounter(visit)); }},
    {"ticketexchange/status", TicketStatus},
    {"ticketexchange/exchange", BarterForTickets},
    {"ticketexchange/history",
     [](Visit& visit) { return CounterHistory(visit, AskedTicketCounter(visit)); }}};

}  // namespace
}  // namespace localgame
