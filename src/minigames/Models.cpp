/*
 * Builds the plain records of the games from the server's JSON, with the Venue or the rules
 * supplying the keys that differ between main game and event. Entrant::Of draws on Player::Of,
 * which calls Card::Of for both places in the deck. Result and History share Gain for their
 * balances, each read as a change and the total after it.
 */
#include "minigames/Models.h"

#include "core/net/Masters.h"
#include "foundations/LanguageManager.h"
#include "foundations/UnixTime.h"
#include "purchase/Price.h"
#include "records/CardMst.h"

namespace rosarium::minigames {

Card Card::Of(const Json& deck, const char* key) {
    const CardMst& row = Masters::Row<CardMst>(deck.GetAsString(key));
    if (row.card_cd.empty()) return {};

    Card card{.CardCode = row.card_cd, .CharaCode = row.chara_cd};
    // One match in the list is enough, and |= keeps it while the loop runs on.
    for (const Json& gaining : deck["gain_card_list"].Elements())
        card.IsGain |= gaining.GetAsString("card_cd") == card.CardCode;
    return card;
}

Player Player::Of(const Venue& venue, const Json& profile, const Json& deck) {
    return {.FriendSearchCode = profile.GetAsString("friend_search_code"),
            .Nickname = profile.GetAsString("nickname"),
            .TotalParameter = SafeSum(profile.GetAsLong(venue.charmKey, 0), deck.GetAsLong("deck_p", 0)),
            .MinigamePoint = profile.GetAsLong(venue.pointKey, 0),
            .PartnerCard = Card::Of(deck, "partner_card_cd"),
            .SubPartnerCard = Card::Of(deck, "sub_partner_card_cd")};
}

Entrant Entrant::Of(const Venue& venue, const Replies& replies, const char* statusAction) {
    Json deck = replies[venue.deckAction];
    // The event's deck reply doubles as the profile, so statusAction is not read there.
    Json profile = venue.isEvent ? deck : replies[statusAction];
    return {.status = UserStatus(profile, replies["user/eventstatus"], replies.Timestamp()),
            .player = Player::Of(venue, profile, deck),
            .IsInFever = venue.isEvent && !deck.GetAsString("fever_cd").empty()};
}

Gain Gain::Of(const Json& data, const char* addKey, const char* afterKey) {
    return {data.GetAsLong(addKey, 0), data.GetAsLong(afterKey, 0)};
}

// After 1500 with 200 added, the balance before was 1300.
int64_t Gain::Before() const { return SafeSum(after, SafeProduct(add, -1)); }

Result Result::Of(const MinigameRules& rules, const Json& data) {
    // An event bonus keeps its count at 0, so its result screen offers a lesson next.
    bool tellsCount = !(rules.isBonus && rules.venue.isEvent);
    // A lesson whose reply lacks the status counts as a draw, since 0 stands in for it.
    return {.IsDraw = !rules.isBonus && data.GetAsLong("result_status", 0) == 0,
            .ExcellentCount = tellsCount ? data.GetAsLong("excellent_count", 0) : 0,
            .Gold = Gain::Of(data, "add_gold", "after_gold"),
            .Point = Gain::Of(data, rules.venue.addPointKey, rules.venue.afterPointKey),
            .PresentItemCode = rules.isBonus ? data.GetAsString("present_item_cd") : ""};
}

History History::Of(const Venue& venue, const Json& row) {
    // The server tells stamina as a positive cost; turned negative, a cost of 20 that leaves 80
    // gives Before() = 100.
    Gain consumed = Gain::Of(row, "consumed_stamina_p", "after_stamina_p");
    return {.Timestamp = row.GetAsLong("timestamp", 0),
            .ResultCategory = row.GetAsString("result_category"),
            .ResultStatus = row.GetAsString("result_status"),
            .Gold = Gain::Of(row, "add_gold", "after_gold"),
            .Point = Gain::Of(row, venue.addPointKey, venue.afterPointKey),
            .Stamina = {SafeProduct(consumed.add, -1), consumed.after},
            .IsOfEvent = venue.isEvent,
            .FriendAddEventP = row.GetAsLong("friend_add_parameter", 0),
            .GainAddEventP = row.GetAsLong("gain_add_parameter", 0)};
}

std::string History::DispDateTime() const {
    return UnixTime::LocalizeDate("MINIGAME_HISTORY_DATE_TIME", Timestamp);
}

}  // namespace rosarium::minigames
