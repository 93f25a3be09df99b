/*
 * Turns the player's status into the cards of her home page and picks the lines a card may say at
 * a given time. The lines come out grouped by situation, the general ones first, and ready for
 * display.
 */
#include "home/HomeCards.h"

#include <fmt/format.h>

#include "core/net/Masters.h"
#include "foundations/ReplaceAll.h"
#include "foundations/UnixTime.h"

namespace rosarium::home {
namespace {

// Night runs over midnight: 22 to 4. Then 5 to 9 is morning, 10 to 15 afternoon and 16 to 21
// evening.
const char* SituationAt(int hour) {
    if (hour < 5 || hour >= 22) return "night";
    if (hour < 10) return "morning";
    return hour < 16 ? "afternoon" : "evening";
}

std::string WithLineFeeds(std::string text) { return ReplaceAll(std::move(text), "<br/>", "\n"); }

}  // namespace

std::vector<CardMst> HomeCardsOf(const UserStatus& status) {
    std::vector<CardMst> cards;
    for (const std::string& code : status.CardCdList()) {
        cards.push_back(code.empty() ? CardMst() : Masters::Row<CardMst>(code));
        // The size already counts the row just added, so an empty third place becomes
        // card_default_03. A filled place gets its code written back, so even a row the master
        // lacks keeps it.
        cards.back().card_cd = code.empty() ? fmt::format("card_default_{:02}", cards.size()) : code;
    }
    return cards;
}

std::vector<CardMst::Message> CalcMessageList(const CardMst& card, int64_t now, std::string_view birthday) {
    DateTime time = UnixTime::FromUnixTime(now);
    std::vector<std::string_view> situations{"normal", SituationAt(time.hour)};
    // Both numbers are padded to two digits: the fifth of March is 0305.
    if (birthday == fmt::format("{:02}{:02}", time.month, time.day)) situations.push_back("birthday");

    std::vector<CardMst::Message> lines;
    for (std::string_view situation : situations) {
        for (const CardMst::Message& line : card.messages) {
            if (line.situation_type != situation) continue;
            // The line is copied before its breaks are changed, so the card keeps its own text.
            lines.emplace_back(line).message_text = WithLineFeeds(line.message_text);
        }
    }
    return lines;
}

}  // namespace rosarium::home
