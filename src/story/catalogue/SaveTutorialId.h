#pragma once

#include "core/Const.h"
#include "core/net/Call.h"

namespace rosarium {

// Tells the server how far the first run of the game has come. At its end a present is due.
inline Call SaveTutorialId(int tutorialId) {
    User actions("tutorial/save", {{"tutorial_id", tutorialId}});
    if (tutorialId == Const::TutorialEndId) actions.And("user/compensate");
    return Call(std::move(actions));
}

}  // namespace rosarium
