#include "assets/packages/PackageSet.h"

#include <algorithm>

#include "assets/packages/ResourceDataManager.h"
#include "core/CoreManager.h"
#include "engine/input/Input.h"
#include "engine/scene/Game.h"

namespace rosarium {

PackageSet::PackageSet(std::initializer_list<PackageDataRequest> packages) {
    for (const PackageDataRequest& package : packages) Add(package);
}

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

Routine<bool> PackageSet::Load(OnProgress onProgress) const {
    return CoreManager::Instance().ResourceDataManager().LoadPackage(*this, std::move(onProgress));
}

Routine<bool> PackageSet::LoadOffered(OnProgress onProgress) const {
    bool isWhole = co_await Load(std::move(onProgress));
    co_return isWhole || !Game::Current().Keep<Input>().Only();
}

}  // namespace rosarium
