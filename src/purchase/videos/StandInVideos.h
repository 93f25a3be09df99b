#pragma once

#include <memory>

#include "foundations/Using.h"
#include "platform/Reporting.h"

namespace rosarium {

// For a platform that has no service of rewarded videos: a few seconds of our own, always ready.
std::shared_ptr<RewardedVideo> MakeStandInVideos();

}  // namespace rosarium
