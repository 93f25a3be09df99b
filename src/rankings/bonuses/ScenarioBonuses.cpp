/*
 * Builds the two bonus lists of a scenario event. BonusesOf drops the unlisted bonuses, sorts the
 * rest and sends each by its type either to ScenarioRankingRow or into a row joined with the
 * player's own entry from the special items. Both ways turn the rewards into lines through
 * ScenarioLines. Sorting comes before the split, so each page keeps that order.
 */
#include <algorithm>

#include "events/state/EventRewards.h"
#include "events/state/Lookup.h"
#include "foundations/LanguageManager.h"
#include "foundations/ReplaceAll.h"
#include "rankings/bonuses/BonusRows.h"

namespace rosarium::rankings {
namespace {

using namespace BonusType;
using SpecialItem = scenario::BonusSpecialitem::Item;

bool IsOfType(const ScenarioEvent::Bonus& bonus, std::initializer_list<std::string_view> types) {
    return std::ranges::find(types, bonus.bonus_type) != types.end();
}

// With a band from 1 to 10, "%START% - %END%" becomes "1 - 10".
std::string WithRanks(const ScenarioEvent::Bonus& band) {
    std::string text = ReplaceAll(band.detail_word, "%START%", std::to_string(band.from));
    return ReplaceAll(std::move(text), "%END%", std::to_string(band.to));
}

std::vector<BonusLine> ScenarioLines(const RewardLists& rewards, const std::string& source) {
    constexpr int voiceLength = 33;
    std::vector<BonusLine> lines;
    for (const RewardLists::Entry& reward : EventRewards::All(EventFamily::Scenario, rewards)) {
        RewardLine line(reward, ScenarioEventRewards.WithVoiceLength(voiceLength));
        // Only items carry their count in the title, so three of one read as its name followed by
        // × 3.
        std::string count = reward.kind == RewardKind::Item ? " × " + std::to_string(reward.count) : "";
        lines.push_back(
            {reward, reward.isNew, line.name + count, JoinLines({source, ParameterText(reward, line)})});
    }
    return lines;
}

// Empty for a bonus that is not an early one. The bonuses for all ends do not depend on a route;
// the gold and silver ones do, so a missing route is told before the time is looked at.
std::string ScenarioCountdown(const ScenarioEvent::Bonus& bonus, Option<const SpecialItem&> hers,
                              bool hasRoute) {
    bool isForAllEnds = IsOfType(bonus, {BonusTypeEarlyAllEndClear, BonusTypeEarlyAllPremierEndClear,
                                         BonusTypeEarlyAllSweetEndClear, BonusTypeEarlyAllSecretEndClear});
    if (!isForAllEnds && !IsOfType(bonus, {BonusTypeEarlyClearGold, BonusTypeEarlyClearSilver})) return {};
    if (!isForAllEnds && !hasRoute) return Localize("SCENARIO_EVENT_BONUS_LIST_NOT_SELECT_ROUTE");
    // No entry, a get_flg of 1 and a limit of -1 all read as finished, and they are caught before
    // the division below.
    if (!hers || hers->get_flg == 1 || hers->limit_time == -1)
        return Localize("SCENARIO_EVENT_BONUS_LIST_BONUS_FINISHED");
    // Seconds as hours and minutes: 7380 gives 2 and 3.
    return Localize("SCENARIO_EVENT_BONUS_LIST_RANKING_TIME_FORMAT", hers->limit_time / 3600,
                    hers->limit_time % 3600 / 60);
}

BonusRow ScenarioRankingRow(const ScenarioEvent& event, ScenarioEvent::Bonus bonus) {
    // The bonus came by value, so the stories are taken out of a copy and the event keeps them.
    bonus.rewards.special_story_list.clear();
    std::string source =
        Localize("SCENARIO_EVENT_BONUS_LIST_RANKING_ITEM_DESCRIPTION_FORMAT", event.title, bonus.bonus_name);
    return {.headline = Localize("SCENARIO_EVENT_BONUS_LIST_RANKING_TITLE_FORMAT", bonus.bonus_name,
                                 bonus.from, bonus.to),
            .description = WithRanks(bonus),
            .lines = ScenarioLines(bonus.rewards, source)};
}

}  // namespace

BonusLists BonusesOf(const ScenarioEvent& event, const scenario::UserStatus& status,
                     const scenario::BonusSpecialitem& special) {
    auto bonuses = event.bonus_list;
    // An order_no of 0 keeps a bonus off both lists. This works on a copy, as the event is const.
    std::erase_if(bonuses, [](const ScenarioEvent::Bonus& bonus) { return bonus.order_no == 0; });
    std::ranges::stable_sort(bonuses, {}, &ScenarioEvent::Bonus::order_no);

    BonusLists pages;
    for (const ScenarioEvent::Bonus& bonus : bonuses) {
        if (IsOfType(bonus, {BonusTypeRanking, BonusTypeVoteRanking})) {
            pages.second.push_back(ScenarioRankingRow(event, bonus));
            continue;
        }
        // The entry's special_item_cd is compared with the code of the bonus. Without an entry the
        // row stays unearned.
        auto hers = FirstWith(special.special_item_list, &SpecialItem::special_item_cd, bonus.event_bonus_cd);
        pages.first.push_back(
            {.headline = bonus.bonus_name,
             .description = bonus.detail_word,
             .countdown = ScenarioCountdown(bonus, hers, !status.event_route_cd.empty()),
             .isEarned = hers && hers->get_flg != 0,
             .lines = ScenarioLines(bonus.rewards, "【" + event.title + "】" + bonus.bonus_name)});
    }
    return pages;
}

}  // namespace rosarium::rankings
