#pragma once

#include "foundations/Using.h"
#include "platform/Folders.h"

namespace rosarium {

// Where this game keeps its files. `main` gives them to the Game; without that, as in most tests, the game
// reads the content that it ships with and keeps nothing on the disk: the other two are empty.
const Folders& AppFolders();

}  // namespace rosarium
