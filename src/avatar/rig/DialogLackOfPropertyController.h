#pragma once

#include "purchase/Buy.h"
#include "ui/Ask.h"

namespace rosarium {

// What a purchase takes beside what the player has, and the way to more.
class DialogLackOfPropertyController : public Modal {
  public:
    static void Describe(Description& d);

    enum Answer { Back, GetMore };
    using Content = Purchase;  // one that was short
    void Fill(const Purchase& purchase);

  private:
    Ref<Label> _requiredLabel, _requiredValue, _ownLabel, _ownValue, _message, _buttonFace;
};

}  // namespace rosarium
