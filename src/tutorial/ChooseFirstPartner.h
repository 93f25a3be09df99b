#pragma once

#include <functional>
#include <string>

#include "engine/scene/Routine.h"
#include "foundations/Using.h"

namespace rosarium {

// Dresses the partner's avatar as that character, and saves it. Where that fails it ends without returning,
// as Send does; the tutorial then comes again.
using SaveAvatarDelegate = std::function<Routine<>(std::string charaCd)>;

// The tutorial of the partner's avatar, in which the player chooses who that is. Force it while she has none.
Routine<> ChooseFirstPartner(bool forceOpen, SaveAvatarDelegate saveAvatar);

}  // namespace rosarium
