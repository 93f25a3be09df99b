/*
 * Builds the two bonus lists of the events in which items are collected or votes are cast. Each
 * BonusesOf puts what its event answers differently into an ItemEventRules and hands it to an
 * ItemEventBonuses, which reads the event's bonus list by these rules. PickUp makes one row for a
 * whole bonus, Collection one row for each reward. In the collection the earned mark compares raw
 * item counts, while the texts show them as uses through usesOf.
 */
#include <algorithm>
#include <limits>

#include "events/state/EventRewards.h"
#include "events/state/FamilyRow.h"
#include "foundations/LanguageManager.h"
#include "rankings/bonuses/BonusRows.h"

namespace rosarium::rankings {
namespace {

using EarlyBonus = collect::BonusEarlylist::EarlyBonus;

// What the collect event and the vote event answer differently.
struct ItemEventRules {
    // Asked only for a bonus without an early entry.
    std::function<bool(const BonusList::Bonus&)> isGoalReached;
    std::function<int64_t(const BonusList::RankingBonus&)> rankingOrder;  // before that of the ranks
    std::function<int64_t(int64_t items)> usesOf;
    int64_t used = 0;
    bool marksNew = false;
};

// It keeps a reference to the event, and the rules may hold references to the status, so it must
// not outlive the call that made it.
class ItemEventBonuses {
  public:
    ItemEventBonuses(const ItemEvent& event, ItemEventRules rules)
        : _event(event), _rules(std::move(rules)) {}

    std::vector<BonusRow> PickUp(const collect::BonusEarlylist& earlyList) const {
        std::vector<BonusRow> rows;
        // Copied, because the event is const and the list gets sorted; bonuses with the same
        // order_no keep the order they came in.
        auto bonuses = _event.bonus_list.bonus;
        std::ranges::stable_sort(bonuses, {}, &BonusList::Bonus::order_no);
        for (const BonusList::Bonus& bonus : bonuses) {
            BonusRow& row = rows.emplace_back(PickUpRow(bonus.title, bonus.description, bonus.rewards));
            auto early = earlyList.FindByBonusCode(bonus.bonus_cd);
            // An early entry decides alone, even when the goal itself is reached.
            row.isEarned = early ? early->IsEarned() : _rules.isGoalReached(bonus);
            if (early) row.countdown = GetCountDownText(*early);
        }

        auto bands = _event.bonus_list.ranking_bonus;
        // The order from the rules comes first, then the first rank. With equal orders, bands from
        // 101 and from 1 end up as 1, 101.
        std::ranges::stable_sort(bands, {},
                                 [&](auto& band) { return std::pair(_rules.rankingOrder(band), band.from); });
        for (const BonusList::RankingBonus& band : bands) {
            std::string title = Text("BONUS_LIST_RANKING_TITLE_FORMAT", band.title, band.from, band.to);
            // Bands get neither an earned mark nor a countdown.
            rows.push_back(PickUpRow(title, band.description, band.rewards));
        }
        return rows;
    }

    std::vector<BonusRow> Collection() const {
        std::vector<std::pair<std::pair<int64_t, int>, BonusRow>> keyed;
        for (const BonusList::CollectionBonus& bonus : _event.bonus_list.collect_bonuses) {
            // Overflow bonuses go behind the plain counts: 50, overflow and 10 come out as 10, 50,
            // overflow. Within one count the priority of the reward decides, lower first.
            int64_t order =
                bonus.over_flow_flg ? std::numeric_limits<int64_t>::max() : bonus.collect_item_count;
            for (const RewardLists::Entry& reward : EventRewards::All(_event.family, bonus.rewards))
                keyed.push_back({{order, EventRewards::GetPriority(reward)}, CollectionRow(bonus, reward)});
        }
        std::ranges::stable_sort(keyed, {}, [](auto& row) { return row.first; });

        std::vector<BonusRow> rows;
        for (auto& [key, row] : keyed) rows.push_back(std::move(row));
        return rows;
    }

  private:
    static constexpr int PickUpVoiceLength = 29, CollectionVoiceLength = 23;

    std::string Text(const char* key, const auto&... arguments) const {
        return Localize(RowOf(_event.family).Key(key), arguments...);
    }

    RewardLine LineOf(const Reward& reward, int voiceLength) const {
        return RewardLine(reward, EventRewards::StyleOf(_event.family).WithVoiceLength(voiceLength));
    }

    std::string GetCountDownText(const EarlyBonus& early) const {
        if (!early.IsAvaiable()) return Text("BONUS_LIST_LIMIT_EXPIRED");
        // The limit is in seconds and only whole minutes are shown: 5430 gives 1 and 30, and 59
        // gives 0 and 0.
        return Text("BONUS_LIST_LIMIT_TIME_FORMAT", early.limit / 3600, early.limit % 3600 / 60);
    }

    BonusRow PickUpRow(const std::string& title, const std::string& description,
                       const RewardLists& rewards) const {
        // isEarned and countdown are left at their defaults for PickUp to fill in.
        BonusRow row{
            .headline = title, .description = description, .isStory = !rewards.special_story_list.empty()};
        for (const RewardLists::Entry& reward : EventRewards::All(_event.family, rewards)) {
            RewardLine line = LineOf(reward, PickUpVoiceLength);
            row.lines.push_back({reward, _rules.marksNew && reward.isNew, line.GetPresentNameWithQt(),
                                 JoinLines({Text("BONUS_LIST_PICKUP_TITLE", _event.title, title),
                                            ParameterText(reward, line)})});
        }
        return row;
    }

    BonusRow CollectionRow(const BonusList::CollectionBonus& bonus, const RewardLists::Entry& reward) const {
        RewardLine line = LineOf(reward, CollectionVoiceLength);
        bool isStory = reward.kind == RewardKind::SpecialStory;
        // A rarity of 0 or less counts as none, and JoinLines then drops its line.
        std::string rarity = line.rarity > 0 ? Localize("LABEL_RARITY") + std::to_string(line.rarity) : "";
        // An overflow bonus is never marked as earned. For the others reaching the count is
        // enough: 50 used of 50 earns it.
        return {.headline = GetConditionString(bonus),
                .isEarned = !bonus.over_flow_flg && _rules.used >= bonus.collect_item_count,
                .isStory = isStory,
                .isOverflow = bonus.over_flow_flg,
                .lines = {{reward, _rules.marksNew && reward.isNew, line.GetPresentNameWithQt(),
                           JoinLines({isStory ? line.description : "", rarity,
                                      line.GetPresentDisplayCharmValue()})}}};
    }

    std::string GetConditionString(const BonusList::CollectionBonus& bonus) const {
        const std::string& unit = _event.use_unit;
        if (!bonus.over_flow_flg)
            return Text("TOUCH_GAME_TOUCH_COUNT_FORMAT_WITH_UNIT", _rules.usesOf(bonus.collect_item_count),
                        unit);
        // Both numbers come from the event and not from the bonus, so the overflow bonuses of one
        // event have the same headline.
        return Text("BONUS_LIST_OVERFLOW_CONDITION", _rules.usesOf(_event.FirstOverflowCount()),
                    _rules.usesOf(_event.collect_item_coefficient), unit, unit);
    }

    const ItemEvent& _event;
    ItemEventRules _rules;
};

}  // namespace

BonusLists BonusesOf(const CollectEvent& event, const collect::UserStatus& status,
                     const collect::BonusEarlylist& early) {
    // A bonus of neither kind counts as not reached.
    auto isCleared = [&](const BonusList::Bonus& bonus) {
        if (bonus.IsCharaClearBonus()) return status.IsRouteCleared(bonus.touch_route_cd);
        return bonus.IsAllCharaClearBonus() && status.IsAllRouteCleared();
    };
    ItemEventBonuses bonuses(event, {.isGoalReached = isCleared,
                                     .rankingOrder = [](auto&) { return 0; },
                                     .usesOf = [&](int64_t items) { return event.UsesOf(items); },
                                     .used = status.total_collect_count,
                                     .marksNew = true});
    return {bonuses.PickUp(early), bonuses.Collection()};
}

BonusLists BonusesOf(const ElectEvent& event, const elect::UserStatus& status,
                     const collect::BonusEarlylist& early) {
    // The same collect_item_count is the mark to reach for each kind of vote bonus; a bonus of no
    // such kind stays unreached.
    auto hasVoted = [&](const BonusList::Bonus& bonus) {
        int norma = bonus.collect_item_count;
        if (bonus.IsCharaVoteBonus()) return status.IsRouteVoteNormaCleared(bonus.vote_chara_cd, norma);
        if (bonus.IsVoteGroupBonus())
            return status.IsGroupVoteNormaCleared(event, bonus.vote_group_cd, norma);
        return bonus.IsAllCharaVoteBonus() && status.IsAllRouteVoteNormaCleared(norma);
    };
    // Votes count one for one, so usesOf returns them as they are. marksNew stays false, so no
    // reward is shown as new here even if its isNew is set.
    ItemEventBonuses bonuses(
        event, {.isGoalReached = hasVoted,
                .rankingOrder = [&](auto& band) { return event.bonus_list.RankingBonusOrderKey(band); },
                .usesOf = [](int64_t votes) { return votes; },
                .used = status.total_collect_count()});
    return {bonuses.PickUp(early), bonuses.Collection()};
}

}  // namespace rosarium::rankings
