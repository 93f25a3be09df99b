#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

#include "assets/packages/PackageDataRequest.h"

namespace rosarium {

enum class LoadEnd {
    Whole,
    NotOffered,  // nobody offers one of the packages; the others can be read
    Failed,      // the player has been told, by a notice that leads on
};

// The packages that a screen needs, loaded together.
class PackageSet {
  public:
    using OnProgress = std::function<void(float percent)>;

    PackageSet() = default;
    PackageSet(std::initializer_list<PackageDataRequest> packages);

    // Each package once.
    PackageSet& Add(const PackageDataRequest& package);
    PackageSet& Add(const PackageSet& others);
    const std::vector<PackageDataRequest>& Packages() const { return _packages; }

    // For a screen. When the load has failed, the waiting routine ends here; without a package that nobody
    // offers it goes on, and the places of its pictures stay empty.
    Routine<LoadEnd> Need(OnProgress onProgress = {}) const;
    // For whoever goes on in any case: true when all of them can be read.
    Routine<bool> Load(OnProgress onProgress = {}) const;

  private:
    std::vector<PackageDataRequest> _packages;
};

}  // namespace rosarium
