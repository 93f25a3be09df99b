/*
 * Fills a panel of the vote event from the event's data and the player's status: item and vote
 * counts, the next bonus and the labels of the buttons. Init does this in one pass and keeps
 * neither argument, so a changed status shows only after another call. It ends with ShowNextBonus,
 * which picks a single reward to stand for the next bonus.
 */
#include "events/elect/ElectEventRouteStatusController.h"

#include <algorithm>

#include "events/state/EventFiles.h"
#include "events/state/EventRewards.h"
#include "foundations/LanguageManager.h"

namespace rosarium::elect {

REGISTER_COMPONENT(ElectEventRouteStatusController);

void ElectEventRouteStatusController::Describe(Description& d) {
    d.Has(MEMBERS(ElectEventRouteStatusController, _collectItemImage, _collectItemName, _haveCollectItemCount,
                  _totalTouchName, _totalTouchCount, _nextBonusText, _nextTouchCount));
    d.Has(MEMBERS(ElectEventRouteStatusController, _nextCollectionBonusImage, _changePartnerButton,
                  _goToTouchGameButton, _goToTouchGameButtonImage, _voteText));
}

void ElectEventRouteStatusController::Init(const ElectEvent& event, const UserStatus& status) {
    _collectItemName->SetText(event.collect_item_name);
    _haveCollectItemCount->SetText(
        Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_5", status.ItemsHeld(), event.unit));
    _totalTouchName->SetText(Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_2", event.use_action));
    _totalTouchCount->SetText(
        Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_6", status.total_collect_count(), event.use_unit));
    _nextBonusText->SetText(Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_4", event.use_action));
    _nextTouchCount->SetText(
        Localize("ELECT_EVENT_MYPAGE_TAB_TITLE_7", status.next_collect_count, event.use_unit));
    _changePartnerButton->SetText(Localize("ELECT_EVENT_MYPAGE_BUTTON_1", event.use_action));
    _voteText->SetText(Localize("ELECT_EVENT_MYPAGE_VOTE", event.use_action));

    EventFiles(event).Show(*_collectItemImage, "common/collect_item.png");
    EventFiles(event).Show(*_goToTouchGameButtonImage, "scenes/mypage/vote_btn.png");
    // Voting takes at least one held item: 0 turns the button off, 1 is enough.
    _goToTouchGameButton->SetInteractable(status.ItemsHeld() > 0);
    ShowNextBonus(event, status.collect_bonus_cd);
}

void ElectEventRouteStatusController::ShowNextBonus(const ElectEvent& event,
                                                    const std::string& collectBonusCode) {
    // One code can match several bonuses, and each can give several rewards, so they are gathered
    // into one list before a single one is chosen.
    std::vector<Reward> rewards;
    for (const BonusList::CollectionBonus& bonus :
         event.bonus_list.FindAllCollectBonusItems(collectBonusCode)) {
        for (const Reward& reward : EventRewards::All(event.family, bonus.rewards)) rewards.push_back(reward);
    }
    // On an empty list min_element gives the end, which must not be dereferenced. The image then
    // keeps what it showed before.
    if (rewards.empty()) return;
    // The lowest priority value wins, and the first among equals: values 3, 1, 1 choose the second
    // reward.
    _nextCollectionBonusImage->Show(*std::ranges::min_element(rewards, {}, EventRewards::GetPriority));
}

}  // namespace rosarium::elect
