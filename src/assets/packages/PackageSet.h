#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

#include "assets/packages/PackageDataRequest.h"

namespace rosarium {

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

    // True when all of them can be read. When a download has failed, the player gets a notice that leads on.
    // One that nobody offers brings none, and the others can be read.
    Routine<bool> Load(OnProgress onProgress = {}) const;
    // For a screen that can do without a package that nobody offers: false only while such a notice is up.
    Routine<bool> LoadOffered(OnProgress onProgress = {}) const;

  private:
    std::vector<PackageDataRequest> _packages;
};

}  // namespace rosarium
