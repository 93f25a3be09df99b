/*
 * Fills a dialog with pictures from the event's files and opens the scene behind each button. Init
 * has to run before the buttons are of use, because it stores the event and the story state that
 * two of the click handlers read. The fever badges are worked out once, in Init, and do not change
 * while the dialog stays open.
 */
#include "events/shell/EventItemSourcesModal.h"

#include <algorithm>

#include "events/state/EventFiles.h"
#include "events/state/FeverUtility.h"
#include "events/state/SceneMove.h"
#include "foundations/LanguageManager.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"

namespace rosarium {
namespace {

// The badge around the label says twofold to fivefold; a lesser fever has none.
void ShowFeverBadge(Label& label, FeverType type, const ItemEvent& event, const UserStatus& player) {
    // The factor is cut to a whole number after the clamp: 2.9 gives 2, and 7 gives 5. A factor of
    // 1.5 becomes 1 and no active fever counts as 0, so both fall below the limit of 2 and hide
    // the badge.
    Option<Fever> fever = FeverUtility::FindActiveFever(type, event, player);
    int times = fever ? int(std::clamp(fever->Coefficient(type), 0.0f, 5.0f)) : 0;
    // The parent is switched, not the label, so that the frame around the text disappears with it.
    label.GetNode().Parent()->SetActive(times >= 2);
    label.SetText(Localize("EVENT_ITEM_SOURCE_FEVER_TIMES", times));
}

}  // namespace

REGISTER_COMPONENT(EventItemSourcesModal);

void EventItemSourcesModal::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(EventItemSourcesModal, _storyButtonImage, _minigameButtonImage, _missionButtonImage,
                  _shopButtonImage, _descriptionImage, _storyButtonFever, _minigameButtonFever,
                  _missionButtonFever));
    d.Has(MEMBERS(EventItemSourcesModal, GoToStoryListOrChangePartner, OnClickMinigameButton,
                  OnClickShopButton, OnClickBarterstampButton, OnClickCombinedsaleButton));
}

void EventItemSourcesModal::Init(const ItemEvent& event, const UserStatus& player) {
    // Keeps a copy for the sale button, which is pressed after Init has returned. Only the
    // EventRecord part of the ItemEvent is stored, so the item's name has to be taken from the
    // parameter here.
    _event = event;
    _isStoryInProgress = player.IsStoryInProgress();
    SetTitle(Localize("COLLECT_EVENT_MENU_MODAL_TITLE_2", event.collect_item_name));
    EventFiles files(event);
    files.Show(*_storyButtonImage, "scenes/mypage/collect/story.png");
    files.Show(*_minigameButtonImage, "scenes/mypage/collect/minigame.png");
    files.Show(*_missionButtonImage, "scenes/mypage/collect/mission.png");
    files.Show(*_shopButtonImage, "scenes/mypage/collect/shop.png");
    files.Show(*_descriptionImage, "scenes/mypage/collect/description.png");
    ShowFeverBadge(*_storyButtonFever, FeverType::Story, event, player);
    ShowFeverBadge(*_minigameButtonFever, FeverType::Minigame, event, player);
    ShowFeverBadge(*_missionButtonFever, FeverType::Story, event, player);
}

// With a story in progress the player goes on to it; without one she is sent to choose a partner
// first.
void EventItemSourcesModal::GoToStoryListOrChangePartner() {
    OpenScene(_isStoryInProgress ? "StoryScene" : "ChangePartnerScene");
}

void EventItemSourcesModal::OnClickMinigameButton() { OpenScene("MinigameTopScene"); }
void EventItemSourcesModal::OnClickShopButton() { OpenScene("ItemShopScene"); }

void EventItemSourcesModal::OnClickBarterstampButton() {
    OpenScene("BarterstampScene", ScreenPlace{.tab = 2});
}

void EventItemSourcesModal::OnClickCombinedsaleButton() { SceneMove::MoveToCombinedsaleScene(_event); }

}  // namespace rosarium
