#pragma once

#include "assets/packages/PackageSet.h"

namespace rosarium {

// What has to be on the device before the game begins.
struct DownLoadPackages {
    static PackageSet AllDownloadPackages();
};

}  // namespace rosarium
