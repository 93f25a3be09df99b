/*
 * Fills the item event's first page with texts, pictures and figures. Init sets what depends on
 * the event and its family: labels, pictures, band and fever ribbon. ShowStanding then writes the
 * player's numbers and passes the code of the next bonus on to SetNextBonusItemToCome, which picks
 * the one reward to show. The event is read from the EventScreen on the same node, and the
 * family's row supplies the text keys, so one page serves more than one family.
 */
#include "events/shell/ItemEventPage.h"

#include <algorithm>
#include <iterator>

#include "events/state/EventRewards.h"
#include "events/state/FamilyRow.h"
#include "events/state/FeverUtility.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(ItemEventPage);

void ItemEventPage::Describe(Description& d) {
    d.Has(MEMBERS(ItemEventPage, _band, _banners, _selfRankingText, _totalTouchCountLabel, _totalTouchCount,
                  _collectItemImage, _haveCollectItemCountLabel, _haveCollectItemCount));
    d.Has(MEMBERS(ItemEventPage, _noNextBonus, _nextCollectionBonusImage, _newIcon, _nextTouchCountLabel,
                  _nextTouchCount));
    d.Has(MEMBERS(ItemEventPage, _changePartnerButton, _collectItemButtonImage, _feverRibbon,
                  _goToTouchGameButton, _goToTouchGameButtonImage, _goText));
    d.Has(MEMBERS(ItemEventPage, OnClickRankingButton, OnClickShopButton, OnClickMenuButton));
}

void ItemEventPage::Init(const Look& look, const UserStatus& player) {
    const ItemEvent& event = Event();
    const FamilyRow& family = RowOf(event.family);
    _band->Show(event, Shell().Style());
    // The ribbon is decided here alone; ShowStanding leaves it as it is.
    _feverRibbon->SetActive(FeverUtility::InAnyFever(event, player));

    _haveCollectItemCountLabel->SetText(look.heldLabel);
    _totalTouchCountLabel->SetText(Localize(family.Key("MYPAGE_TAB_TITLE_2"), event.use_action));
    _nextTouchCountLabel->SetText(look.nextLabel);
    _changePartnerButton->SetText(look.partnerText);
    _goText->SetText(look.goText);

    EventFiles files(event);
    files.Show(*_collectItemImage, "common/collect_item.png");
    files.Show(*_collectItemButtonImage, "scenes/mypage/collect_btn.png");
    files.Show(*_goToTouchGameButtonImage, look.goPicture);
}

// Overwrites all it shows and adds nothing up, so it can be called again with newer figures.
void ItemEventPage::ShowStanding(const Standing& standing) {
    const ItemEvent& event = Event();
    const FamilyRow& family = RowOf(event.family);
    _selfRankingText->SetText(standing.rank);
    _haveCollectItemCount->SetText(
        Localize(family.Key("MYPAGE_TAB_TITLE_5"), standing.itemsHeld, event.unit));
    _totalTouchCount->SetText(Localize(family.Key("MYPAGE_TAB_TITLE_6"), standing.uses, event.use_unit));
    _nextTouchCount->SetText(
        Localize(family.Key("MYPAGE_TAB_TITLE_7"), standing.usesToNextBonus, event.use_unit));
    // Holding no item leaves the button visible but not tappable.
    _goToTouchGameButton->SetInteractable(standing.itemsHeld > 0);
    SetNextBonusItemToCome(standing.collect_bonus_cd);
}

void ItemEventPage::SetNextBonusItemToCome(const std::string& collectBonusCode) {
    const ItemEvent& event = Event();
    // One code can match several bonuses, each with several rewards; all go into one list before
    // one is picked.
    std::vector<RewardLists::Entry> rewards;
    for (const auto& bonus : event.bonus_list.FindAllCollectBonusItems(collectBonusCode))
        std::ranges::copy(EventRewards::All(event.family, bonus.rewards), std::back_inserter(rewards));
    _noNextBonus->SetActive(rewards.empty());
    _nextCollectionBonusImage->GetNode().SetActive(!rewards.empty());
    // The early return also keeps the dereference of the minimum below from meeting an empty list.
    if (rewards.empty()) return _newIcon->SetActive(false);

    // The lowest priority value wins, and the first entry on a tie: with 3, 1, 1 the second entry
    // is shown.
    auto first = std::ranges::min_element(rewards, {}, EventRewards::GetPriority);
    _newIcon->SetActive(first->isNew && event.family == EventFamily::Collect);
    EventRewards::ShowThumbnail(*_nextCollectionBonusImage, event, *first);
}

void ItemEventPage::OnClickRankingButton() { SceneMove::MoveToRanking(Event().family); }

void ItemEventPage::OnClickShopButton() { SceneMove::MoveToCombinedsaleScene(Event()); }

}  // namespace rosarium
