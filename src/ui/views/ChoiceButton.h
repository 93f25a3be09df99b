#pragma once

#include "engine/view/Label.h"
#include "ui/views/Picker.h"

namespace rosarium {

// Says what is chosen of a few things, and lets the player choose another one: sort orders, filters, months.
//
//     ChoiceButton { id: _month  title: "RANKING_MONTH"  on.choose: OnChooseMonth }
//
//     _month->Offer(months);
class ChoiceButton : public Component {
  public:
    static void Describe(Description& d);

    // Keys or texts.
    void Offer(std::vector<std::string> texts, int chosen = 0);
    int Chosen() const { return _picker.chosen; }
    void Choose(int index);

    void OnClick() { (void)StartRoutine(AskPlayer()); }
    Signal<int> onChoose;

  private:
    void SetTitle(std::string title) { _picker.title = std::move(title); }
    Routine<> AskPlayer();

    Picker::Content _picker;
    Ref<Label> _label;
};

}  // namespace rosarium
