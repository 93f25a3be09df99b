#pragma once

#include "foundations/Json.h"

namespace rosarium {

// Which scene comes next on a new player's way: title, download, name, prologue, partner choice, home. The
// server's `tutorial_id` says how far she has come.
namespace TutorialSceneBranch {

void ChangeScene_Title();
// With the data of "user/statusmin".
void ChangeScene_Downloading(const Json& statusMin);

}  // namespace TutorialSceneBranch

}  // namespace rosarium
