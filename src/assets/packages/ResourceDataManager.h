#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "assets/packages/Binder.h"
#include "assets/packages/Manifest.h"
#include "assets/packages/PackageSet.h"
#include "assets/sound/CueSheet.h"
#include "engine/scene/Component.h"

namespace rosarium {

// Turns packages into something that can be read: knows what the content servers offer, brings it to this
// device and opens it. CoreManager::Instance().ResourceDataManager() is the one.
class ResourceDataManager : public Component {
  public:
    using OnProgress = PackageSet::OnProgress;

    // The player has to know: ui answers these with a notice that leads back to the title.
    Signal<> onNetworkError;
    Signal<> onCanNotReadResource;

    // See PackageSet. Without a manifest it begins with that.
    Routine<LoadEnd> LoadPackage(PackageSet packages, OnProgress onProgress = {});

    // Asks what the content servers offer. False when there is no answer, or an empty one.
    Routine<bool> UpdateManifestData();
    // Everything is looked up anew: no package is open any more, and only the app's own sounds are there.
    void ClearManifestData();

    // How many bytes are still to come. A package that the servers don't know has none.
    int64_t DownloadPackageSize(const PackageSet& packages) const;
    void DeleteExpiredPartitions();
    // Empties the device; wait for it before anything is loaded again.
    RoutineHandle DeleteAllResource();

    // The open package, or none.
    std::shared_ptr<BaseBinder> GetBinderCache(const PackageDataRequest& package) const;
    void SaveBinderCache(const std::string& code, std::shared_ptr<BaseBinder> binder);

  protected:
    void Created() override;
    void Update() override;

  private:
    struct Download;
    struct Opened;

    // None, with a line in the log, when the servers don't know it.
    const Manifest* FindManifest(const PackageDataRequest& package) const;
    std::vector<Download> StartDownloads(const PackageSet& packages);
    Routine<bool> Finish(std::vector<Download> downloads, OnProgress onProgress);
    Routine<bool> BindAll(PackageSet packages);
    Routine<> BindPackage(PackageDataRequest package);
    void CloseAll();
    void TakeCueSheets(std::map<std::string, CueSheet> sheets);
    // What does not read as it was written. False when all is well.
    static bool DeleteDamaged(BaseBinder& binder);
    Routine<> Delete(std::vector<std::filesystem::path> places);

    std::map<std::string, Manifest, std::less<>> _manifests;
    std::map<std::string, std::shared_ptr<BaseBinder>, std::less<>> _binderCachePool;
    int _clearings = 0;
    CueSheet _music;  // takes the place of the app's own when the present scene has ended
};

}  // namespace rosarium
