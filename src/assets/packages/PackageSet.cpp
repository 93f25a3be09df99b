/*
 * Collects packages without repeats and has ResourceDataManager load them. Need and Load start the
 * same routine and differ only in what they make of its end.
 */
#include "assets/packages/PackageSet.h"

#include <algorithm>

#include "assets/packages/ResourceDataManager.h"
#include "core/CoreManager.h"

namespace rosarium {
namespace {

// It takes a copy of the set, which may be gone before the routine starts.
Routine<LoadEnd> Loading(const PackageSet& packages, PackageSet::OnProgress onProgress) {
    return CoreManager::Instance().ResourceDataManager().LoadPackage(packages, std::move(onProgress));
}

Routine<LoadEnd> EndsOnFailure(Routine<LoadEnd> loading) {
    LoadEnd end = co_await std::move(loading);
    if (end == LoadEnd::Failed) co_await EndRoutine();
    co_return end;
}

// NotOffered gives false as well, although the other packages can be read then.
Routine<bool> EndsWhole(Routine<LoadEnd> loading) { co_return co_await std::move(loading) == LoadEnd::Whole; }

}  // namespace

PackageSet::PackageSet(std::initializer_list<PackageDataRequest> packages) {
    for (const PackageDataRequest& package : packages) Add(package);
}

// The code alone decides what is the same. A request that opens the package takes the place of an
// earlier one, and a download-only request never does: whether A comes before or after
// A.DownloadOnly(), the set ends up with the A that is opened.
PackageSet& PackageSet::Add(const PackageDataRequest& package) {
    auto same = std::ranges::find(_packages, package.Code(), &PackageDataRequest::Code);
    if (same == _packages.end()) {
        _packages.push_back(package);
    } else if (package.AutoBind()) {
        *same = package;
    }
    return *this;
}

PackageSet& PackageSet::Add(const PackageSet& others) {
    for (const PackageDataRequest& package : others._packages) Add(package);
    return *this;
}

Routine<LoadEnd> PackageSet::Need(OnProgress onProgress) const {
    return EndsOnFailure(Loading(*this, std::move(onProgress)));
}

Routine<bool> PackageSet::Load(OnProgress onProgress) const {
    return EndsWhole(Loading(*this, std::move(onProgress)));
}

}  // namespace rosarium
