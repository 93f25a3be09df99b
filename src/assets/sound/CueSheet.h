#pragma once

#include <map>
#include <string>

#include "foundations/Using.h"
#include "platform/Sound.h"

namespace rosarium {

// Sounds by cue.
using CueSheet = std::map<std::string, SoundFile, std::less<>>;

}  // namespace rosarium
