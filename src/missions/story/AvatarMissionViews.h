#pragma once

#include "engine/input/Button.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"
#include "engine/view/Label.h"
#include "records/AvatarMst.h"
#include "rewards/Thumbnail.h"

namespace rosarium::missions {

struct WearingState {
    bool IsOwn = false;
    bool IsWearing = false;
};

// One of the two items that the mission accepts.
class MissionAvatarView : public Component {
  public:
    static constexpr float TransitionSeconds = 0.4f;

    static void Describe(Description& d);

    void Setup(const AvatarMst& item, WearingState state);
    void SetAvatarOwnState(WearingState state);
    // It rises as the chosen one, makes way for the other, or is offered again.
    void Show();
    void Hide();
    void Reset(WearingState state);

  private:
    void MoveTo(float height, float alpha, bool isOffered, float seconds);

    bool _takesGold = true;
    Tween::Handle _moving;
    Tween::Handle _buttonFading;
    Ref<Node> _panel;
    Ref<Thumbnail> _thumbnail;
    Ref<Label> _name;
    Ref<Label> _charmValue;
    Ref<Node> _costFrame;
    Ref<Label> _goldCostValue;
    Ref<Label> _pointCostValue;
    Ref<Label> _ownState;
    Ref<Node> _button;
    Ref<Label> _caption;
};

enum class ApplyState { Disabled, Try, PutOn, Challenge };

// The buttons below the doll: one that takes the choice back, and one for what is to be done next.
class ApplyButtonController : public Component {
  public:
    static void Describe(Description& d);

    ApplyState State() const { return _state; }
    void Cancel() { Enter(ApplyState::Disabled, false); }
    void TryAvatar(bool isPremium) { Enter(ApplyState::Try, isPremium); }
    void PutOnAvatar(bool isPremium) { Enter(ApplyState::PutOn, isPremium); }
    void Challenge(bool isPremium) { Enter(ApplyState::Challenge, isPremium); }

  private:
    void Enter(ApplyState state, bool isPremium);

    ApplyState _state = ApplyState::Disabled;
    Ref<Button> _cancelButton;
    Ref<Button> _buyButton;
    Ref<Node> _applyButtonNormal;
    Ref<Node> _applyButtonPremium;
};

}  // namespace rosarium::missions
