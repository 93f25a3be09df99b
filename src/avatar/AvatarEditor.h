#pragma once

#include "assets/sound/HardCodedVoices.h"
#include "avatar/AvatarSceneBaseController.h"
#include "ui/views/ChoiceButton.h"

namespace rosarium::avatar {

// What the three editors share: the player's own items in her order, saving, and leaving without.
class AvatarEditor : public AvatarSceneBaseController {
  public:
    static void Describe(Description& d);

  protected:
    ScreenPlan Plan() override;
    Routine<> BuildRoutine(const Replies& replies) final;
    AvatarItems ItemsOf(const std::string& itemCategoryCd) const final;

    virtual RoutineHandle LoadAvatar() = 0;
    std::vector<AvatarTile> Categories() const override;
    // Before the finish is celebrated over the screen.
    virtual void HideControls() {}

    // From now on there is something to save, and to lose.
    void MarkChanged() { _finishButton->SetInteractable(true); }
    // Half seen while a tap on it can do nothing.
    static void Offer(Button& button, bool isPossible);
    Routine<> OnSaveAvatar();

  private:
    void OnSelectSortCategory(int);
    Routine<> OnClickFinishButton();
    Routine<> OnClickCancelChangeAvatarButton();

    Ref<ChoiceButton> _sortButton;
    VoiceMaster _voiceMst;
};

}  // namespace rosarium::avatar
