/*
 * Turns the server's answer to the use of an event item into a list of rewards with titles, and
 * shows them page by page. Codes are gathered from the answer's JSON, looked up in the event's own
 * bonus list, and each bonus found is spread out into its rewards. Bonuses for clearing a route
 * and the normal ones are told apart by one test, which the two getters use in opposite ways. A
 * page comes back after a story or a share until she moves on.
 */
#include "events/shell/BonusPages.h"

#include <algorithm>
#include <iterator>

#include "events/shell/EventShare.h"
#include "events/state/CollectEvent.h"
#include "events/state/EventRewards.h"
#include "foundations/LanguageManager.h"
#include "records/StorySpecial.h"
#include "ui/Ask.h"

namespace rosarium {
namespace {

// Whatever text an element holds is taken for a code.
std::vector<std::string> GetBonusCodes(const Json& bonuses) {
    // Keys do not matter and repeats are kept: [{"a": "x1"}, {"b": "x2"}, {"a": "x1"}] gives x1,
    // x2, x1.
    std::vector<std::string> codes;
    for (const Json& earned : bonuses.Elements()) {
        for (const auto& [key, value] : earned.Members()) {
            if (auto code = earned.GetAsStringOption(key)) codes.push_back(*code);
        }
    }
    return codes;
}

std::vector<BonusList::Bonus> FindAllBonuses(const BonusList& list, const std::vector<std::string>& codes) {
    std::vector<BonusList::Bonus> found;
    for (const std::string& code : codes) {
        // A code that the event's list does not know is dropped without a word.
        if (auto bonus = list.FindBonus(code)) found.push_back(*bonus);
    }
    // Being stable, the sort leaves bonuses of equal order_no in the order of the answer.
    std::ranges::stable_sort(found, {}, &BonusList::Bonus::order_no);
    return found;
}

// The clearing of a touch game's route is celebrated elsewhere.
bool IsNormalBonus(const BonusList::Bonus& bonus) {
    return !bonus.IsCharaClearBonus() && !bonus.IsAllCharaClearBonus();
}

std::string GetPresentName(const ItemEvent& event, const BonusList::CollectionBonus& bonus) {
    if (event.family == EventFamily::Collect) {
        // An overflow bonus is named by the event's first overflow count; its own
        // collect_item_count is not read.
        int64_t items = bonus.over_flow_flg ? event.FirstOverflowCount() : bonus.collect_item_count;
        // Collect events count in uses, not items: 30 items at 10 a use give 3, and 35 give 3 too,
        // as the division drops the rest. The lower bound of 1 keeps a unit count of 0 from
        // dividing by zero. The cast holds because the family has just been checked.
        return Localize(bonus.over_flow_flg ? "COLLECT_ITEM_TOUCH_GAME_OVERFLOW_REAWRD_FORMAT"
                                            : "COLLECT_ITEM_TOUCH_GAME_COUNT_REAWRD_FORMAT",
                        event.use_action,
                        items / std::max(1, static_cast<const CollectEvent&>(event).use_unit_count),
                        event.use_unit);
    }
    if (bonus.over_flow_flg) {
        return Localize("ELECT_ITEM_TOUCH_GAME_OVERFLOW_REAWRD_FORMAT", event.use_action,
                        event.FirstOverflowCount(), event.use_unit);
    }
    return Localize("ELECT_ITEM_TOUCH_GAME_COUNT_REAWRD_FORMAT", event.use_action, bonus.collect_item_count,
                    event.use_unit);
}

// Empty for all but a story that can be read.
std::string TicketOfReward(const Reward& reward) {
    // Reads the master table, which must be loaded by then. An empty ticket makes the page treat
    // the reward as no story.
    return reward.kind == RewardKind::SpecialStory ? Masters::Row<StorySpecial>(reward.code).ticket_cd : "";
}

class TouchGameRewardModalController : public Modal {
  public:
    // Next must stay below the other two: ShowBonusPages opens the page again for answers greater
    // than Next.
    enum { Next, PlayStory, Share };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(TouchGameRewardModalController, _bonusTitle, _bonusItemName, _whereabouts,
                      _parameterBase, _parameter, _thumbnailImage, _playStoryButton, _nextText,
                      _shareButton));
    }

    void ShowBonusOne(const EventRecord& event, const EventBonusItem& bonus, bool hasRead) {
        RewardLine line(bonus.Item, EventRewards::StyleOf(event.family));
        _bonusTitle->SetText(bonus.Title);
        _bonusItemName->SetText(line.GetDisplayPresentName());
        _whereabouts->SetText(EventRewards::WhereaboutsOf(bonus.Item));
        _parameterBase->SetActive(line.parameter > 0);
        _parameter->SetText(line.GetPresentDisplayCharmValue());
        bool isStory = !TicketOfReward(bonus.Item).empty();
        _playStoryButton->SetActive(isStory);
        // A story not yet read gets the label for putting it off; once it is read, or if there is
        // none, the button just closes.
        _nextText->SetText(Localize(isStory && !hasRead ? "EVENT_BONUS_STORY_LATER" : "CLOSE"));
        _shareButton->SetActive(bonus.IsShareable);
        EventRewards::ShowThumbnail(*_thumbnailImage, event, bonus.Item);
    }

  private:
    Ref<Label> _bonusTitle, _bonusItemName, _whereabouts, _parameter, _nextText;
    Ref<Node> _parameterBase, _playStoryButton, _shareButton;
    Ref<Thumbnail> _thumbnailImage;
};
REGISTER_COMPONENT(TouchGameRewardModalController);

}  // namespace

std::vector<EventBonusItem> GetNormalBonuses(const ItemEvent& event, const Json& itemUse) {
    std::vector<EventBonusItem> items;
    auto add = [&](const std::string& title, const RewardLists& rewards) {
        for (const Reward& reward : EventRewards::All(event.family, rewards))
            items.push_back({title, reward});
    };
    Json earned = itemUse["collect_modal"];
    // Each group is sorted by itself, so a touch bonus with order_no 1 still follows one from
    // bonus_list with order_no 5.
    for (const char* group : {"bonus_list", "touch_bonus", "vote_bonus"}) {
        for (const auto& bonus : FindAllBonuses(event.bonus_list, GetBonusCodes(earned[group]))) {
            if (IsNormalBonus(bonus)) add(bonus.title, bonus.rewards);
        }
    }
    // One code can stand for several collection bonuses here. They are titled by the count that
    // earns them and are neither filtered nor sorted.
    for (const std::string& code : GetBonusCodes(earned["collection_bonus_list"])) {
        for (const auto& bonus : event.bonus_list.FindAllCollectBonusItems(code))
            add(GetPresentName(event, bonus), bonus.rewards);
    }
    return items;
}

std::vector<EventBonusItem> GetClearBonuses(const ItemEvent& event, const Json& itemUse) {
    Json earned = itemUse["collect_modal"];
    std::vector<std::string> codes = GetBonusCodes(earned["bonus_list"]);
    // Joined before the lookup, unlike the normal bonuses, so that order_no runs across both
    // groups.
    std::ranges::copy(GetBonusCodes(earned["touch_bonus"]), std::back_inserter(codes));
    std::vector<BonusList::Bonus> found = FindAllBonuses(event.bonus_list, codes);
    std::erase_if(found, IsNormalBonus);
    // The second stable sort puts the group type first and keeps order_no within it: (type 2,
    // order 1), (1, 2), (1, 3) becomes (1, 2), (1, 3), (2, 1). Sorting in the reverse order would
    // lose this.
    std::ranges::stable_sort(found, {}, &BonusList::Bonus::bonus_group_type);

    std::vector<EventBonusItem> items;
    for (const BonusList::Bonus& bonus : found) {
        for (const Reward& reward : EventRewards::All(event.family, bonus.rewards))
            items.push_back({bonus.title, reward, bonus.IsAllCharaClearBonus()});
    }
    return items;
}

// The list is taken by value because the coroutine refers to its elements across awaits. The
// screen is only referred to and must outlive the routine.
Routine<> ShowBonusPages(EventScreen& screen, std::vector<EventBonusItem> bonuses) {
    using RewardModal = TouchGameRewardModalController;
    for (const EventBonusItem& bonus : bonuses) {
        bool hasRead = false;
        // Captures hasRead by reference, so a page that opens again sees the new value.
        auto fill = [&](RewardModal& modal) { modal.ShowBonusOne(screen.Record(), bonus, hasRead); };
        // Stays with one reward while the answer is PlayStory or Share. PlayStory followed by Next
        // asks twice, the second time with hasRead set.
        for (int answer; (answer = co_await Ask<RewardModal>(fill)) > RewardModal::Next;) {
            if (answer == RewardModal::PlayStory) {
                co_await screen.PlayDigestStory(TicketOfReward(bonus.Item));
                hasRead = true;
            } else {
                co_await ShareEventPicture(
                    screen, Localize("SNS_SHARING_COLLECT_EVENT_ALL_CHARA_CLEAR", screen.Record().title));
            }
        }
    }
}

}  // namespace rosarium
