/*
 * Draws the two items of the avatar mission and the buttons below them. An item's height, opacity
 * and readiness for taps change together in MoveTo, while the buttons follow a single state that
 * Enter applies to all of them. Neither class decides what comes next: the mission's controller
 * sets them, and reads the button state back to learn what a tap on it means.
 */
#include "missions/story/AvatarMissionViews.h"

#include "engine/view/Group.h"
#include "foundations/LanguageManager.h"

namespace rosarium::missions {

REGISTER_COMPONENT(MissionAvatarView);
REGISTER_COMPONENT(ApplyButtonController);

void MissionAvatarView::Describe(Description& d) {
    d.Field("takesGold", &MissionAvatarView::_takesGold);
    d.Has(MEMBERS(MissionAvatarView, _panel, _thumbnail, _name, _charmValue, _costFrame, _goldCostValue,
                  _pointCostValue, _ownState, _button, _caption));
}

void MissionAvatarView::Setup(const AvatarMst& item, WearingState state) {
    _thumbnail->Show(Reward{RewardKind::Avatar, item.avatar_item_cd, 1, item.item_cd});
    _name->SetText(item.item_name);
    _charmValue->SetText(std::to_string(item.charm_value));
    _goldCostValue->SetText(Localize("NUM_GOLD_WITH_UNIT", item.gold_price));
    // Switches the label's parent, so that whatever surrounds the price goes with it. An item at 0
    // gold shows no gold price, nor does a view with takesGold off.
    _goldCostValue->GetNode().Parent()->SetActive(_takesGold && item.gold_price > 0);
    _pointCostValue->SetText(Localize("NUM_MAGICKSTONE_WITH_UNIT", item.point_price));
    SetAvatarOwnState(state);
}

void MissionAvatarView::SetAvatarOwnState(WearingState state) {
    _costFrame->SetActive(!state.IsOwn);
    _ownState->GetNode().SetActive(state.IsOwn);
    _ownState->SetText(Localize(state.IsWearing ? "AVATAR_MISSION_WEARING" : "AVATAR_MISSION_OWNED"));
    // Wearing is asked before owning, because a worn item is also an owned one and would otherwise
    // get the caption for putting it on.
    _caption->SetText(Localize(state.IsWearing ? "AVATAR_MISSION_CONFIRM_AVATAR"
                               : state.IsOwn   ? "AVATAR_MISSION_PUT_ON"
                                               : "AVATAR_MISSION_TRY_AVATAR"));
}

// The chosen item stops taking taps just as the hidden one does, and its button fades out. Only
// Reset offers either of them again.
void MissionAvatarView::Show() {
    constexpr float rise = 32;
    MoveTo(rise, 1, false, TransitionSeconds);
}

void MissionAvatarView::Hide() { MoveTo(0, 0, false, TransitionSeconds); }

void MissionAvatarView::Reset(WearingState state) {
    SetAvatarOwnState(state);
    // Coming back takes half the time of a choice, 0.2 instead of 0.4 seconds.
    MoveTo(0, 1, true, TransitionSeconds / 2);
}

void MissionAvatarView::MoveTo(float height, float alpha, bool isOffered, float seconds) {
    // An earlier move left running would finish with its own Call, and could switch off a panel
    // that Reset has just brought back.
    _moving.Stop();
    _buttonFading.Stop();
    Get<Group>()->SetTakesTaps(isOffered);
    // The panel has to be active while it fades, on the way out too. The Call at the end switches
    // it off once alpha has reached 0.
    _panel->SetActive(true);
    _moving = Tween(*_panel)
                  .Move({0, height}, seconds, Ease::InOutQuad)
                  .With()
                  .Fade(alpha, seconds)
                  .Call([this, alpha] { _panel->SetActive(alpha > 0); })
                  .Play();
    _buttonFading = Tween(*_button).Fade(isOffered ? 1 : 0, seconds, Ease::InOutQuad).Play();
}

void ApplyButtonController::Describe(Description& d) {
    d.Field("cancel", &ApplyButtonController::_cancelButton)
        .Field("buy", &ApplyButtonController::_buyButton)
        .Field("normal", &ApplyButtonController::_applyButtonNormal)
        .Field("premium", &ApplyButtonController::_applyButtonPremium);
}

void ApplyButtonController::Enter(ApplyState state, bool isPremium) {
    _state = state;
    bool isOwned = state == ApplyState::PutOn || state == ApplyState::Challenge;
    _cancelButton->SetInteractable(state != ApplyState::Disabled);
    _buyButton->SetInteractable(state == ApplyState::Try);
    // The buy button is visible in Disabled and Try, but takes taps only in Try. From PutOn on,
    // one of the two apply buttons replaces it: PutOn with isPremium set shows the premium one,
    // labelled for finishing the outfit.
    _buyButton->GetNode().SetActive(!isOwned);
    _applyButtonNormal->SetActive(isOwned && !isPremium);
    _applyButtonPremium->SetActive(isOwned && isPremium);
    if (!isOwned) return;
    const char* face =
        state == ApplyState::PutOn ? "AVATAR_MISSION_FINISH_OUTFIT" : "AVATAR_MISSION_CHALLENGE";
    (isPremium ? _applyButtonPremium : _applyButtonNormal)->GetBelow<Label>()->SetText(Localize(face));
}

}  // namespace rosarium::missions
