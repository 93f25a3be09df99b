#pragma once

#include "home/Chara.h"

namespace rosarium::home {

// From the change button to his greeting: asks her, saves her choice, and shows what it brought. False when
// she thought better of it.
Routine<bool> RunPartnerChange(Chara chara, bool isInTutorial);

// The guide's word at the end of her first choice.
Routine<> ShowTutorialChangeCharaComplete(Chara guide);

}  // namespace rosarium::home
