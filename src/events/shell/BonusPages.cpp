#include "events/shell/BonusPages.h"

#include <algorithm>

#include "events/shell/EventShare.h"
#include "events/state/CollectEvent.h"
#include "events/state/EventRewards.h"
#include "foundations/LanguageManager.h"
#include "records/StorySpecial.h"
#include "ui/Ask.h"

namespace rosarium {
namespace {

// Whatever text an element holds is taken for a code.
std::vector<std::string> EarnedCodes(const Json& list) {
    std::vector<std::string> codes;
    for (const Json& earned : list.Elements()) {
        for (const auto& [key, value] : earned.Members()) {
            if (auto code = earned.GetAsStringOption(key)) codes.push_back(*code);
        }
    }
    return codes;
}

// The clearing of a touch game's route is celebrated elsewhere.
std::vector<BonusList::Bonus> FindNormalBonuses(const BonusList& list,
                                                const std::vector<std::string>& codes) {
    std::vector<BonusList::Bonus> found;
    for (const std::string& code : codes) {
        auto bonus = list.FindBonus(code);
        if (bonus && !bonus->IsCharaClearBonus() && !bonus->IsAllCharaClearBonus()) found.push_back(*bonus);
    }
    std::ranges::stable_sort(found, {}, &BonusList::Bonus::order_no);
    return found;
}

std::string GetPresentName(const ItemEvent& event, const BonusList::CollectionBonus& bonus) {
    if (event.family == EventFamily::Collect) {
        int64_t items = bonus.over_flow_flg ? event.FirstOverflowCount() : bonus.collect_item_count;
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
    return reward.kind == RewardKind::SpecialStory ? Masters::Row<StorySpecial>(reward.code).ticket_cd : "";
}

class TouchGameRewardModalController : public Modal {
  public:
    enum { Next, PlayStory, Share };

    static void Describe(Description& d) {
        Modal::Describe(d);
        d.Has(MEMBERS(TouchGameRewardModalController, _bonusTitle, _bonusItemName, _parameterBase, _parameter,
                      _thumbnailImage, _playStoryButton, _shareButton));
    }

    void ShowBonusOne(const EventRecord& event, const BonusPage& page) {
        RewardLine line(page.Item, EventRewards::StyleOf(event.family));
        _bonusTitle->SetText(page.Title);
        _bonusItemName->SetText(line.DisplayName());
        _parameterBase->SetActive(line.parameter > 0);
        _parameter->SetText(line.GetPresentDisplayCharmValue());
        _playStoryButton->SetActive(!TicketOfReward(page.Item).empty());
        _shareButton->SetActive(page.IsShareable);
        EventRewards::ShowThumbnail(*_thumbnailImage, event, page.Item);
    }

  private:
    Ref<Label> _bonusTitle, _bonusItemName, _parameter;
    Ref<Node> _parameterBase, _playStoryButton, _shareButton;
    Ref<Thumbnail> _thumbnailImage;
};
REGISTER_COMPONENT(TouchGameRewardModalController);

}  // namespace

std::vector<BonusPage> GetNormalBonuses(const ItemEvent& event, const Json& itemUse) {
    std::vector<BonusPage> pages;
    auto add = [&](const std::string& title, const RewardLists& rewards) {
        for (const Reward& reward : EventRewards::All(event.family, rewards))
            pages.push_back({title, reward});
    };
    Json earned = itemUse["collect_modal"];
    for (const char* group : {"bonus_list", "touch_bonus", "vote_bonus"}) {
        for (const auto& bonus : FindNormalBonuses(event.bonus_list, EarnedCodes(earned[group])))
            add(bonus.title, bonus.rewards);
    }
    for (const std::string& code : EarnedCodes(earned["collection_bonus_list"])) {
        for (const auto& bonus : event.bonus_list.FindAllCollectBonusItems(code))
            add(GetPresentName(event, bonus), bonus.rewards);
    }
    return pages;
}

std::vector<BonusPage> GetClearBonuses(const ItemEvent& event, const Json& itemUse) {
    std::vector<BonusList::Bonus> found;
    for (const char* group : {"bonus_list", "touch_bonus"}) {
        for (const std::string& code : EarnedCodes(itemUse["collect_modal"][group])) {
            auto bonus = event.bonus_list.FindBonus(code);
            if (bonus && (bonus->IsCharaClearBonus() || bonus->IsAllCharaClearBonus()))
                found.push_back(*bonus);
        }
    }
    std::ranges::stable_sort(found, {},
                             [](auto& one) { return std::pair(one.bonus_group_type, one.order_no); });
    std::vector<BonusPage> pages;
    for (const BonusList::Bonus& bonus : found) {
        for (const Reward& reward : EventRewards::All(event.family, bonus.rewards))
            pages.push_back({bonus.title, reward, bonus.IsAllCharaClearBonus()});
    }
    return pages;
}

Routine<> ShowBonusPages(EventScreen& screen, std::vector<BonusPage> pages) {
    using RewardModal = TouchGameRewardModalController;
    for (const BonusPage& page : pages) {
        auto fill = [&](RewardModal& modal) { modal.ShowBonusOne(screen.Record(), page); };
        for (int answer; (answer = co_await Ask<RewardModal>(fill)) > RewardModal::Next;) {
            if (answer == RewardModal::PlayStory) {
                co_await screen.PlayDigestStory(TicketOfReward(page.Item));
            } else {
                co_await ShareEventPicture(
                    screen, Localize("SNS_SHARING_COLLECT_EVENT_ALL_CHARA_CLEAR", screen.Record().title));
            }
        }
    }
}

}  // namespace rosarium
