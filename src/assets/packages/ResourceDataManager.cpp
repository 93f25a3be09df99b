/*
 * Brings packages from the content servers to this device and opens them. LoadPackage leads the
 * way: it gets the manifests if there are none, has the Installer download missing archives, and
 * then opens the packages and puts their binders into _binderCachePool, where PackageFiles looks
 * for them. Cue sheets found in an archive go on to the sound system. All loads share the
 * manifests, the pool and _clearings, a count that CloseAll raises so that a load under way can
 * tell that its packages were closed meanwhile.
 */
#include "assets/packages/ResourceDataManager.h"

#include "assets/packages/PackageFiles.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/net/Call.h"
#include "engine/base/Log.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "foundations/Option.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

constexpr double progressPace = 0.2;  // seconds

// What has to be fetched before the package can be opened.
std::vector<Partition> MissingPartitions(const Manifest& manifest) {
    std::vector<Partition> missing;
    if (manifest.Filesystem == FileSystem::TYPE::Directory) return missing;
    // BindPackage leaves out expired partitions as well. The two must agree, or a package would
    // stay closed for want of an archive that is never downloaded.
    std::ranges::copy_if(manifest.Partitions, std::back_inserter(missing), [](const Partition& partition) {
        return !partition.isExpired && !CachedFile::Archive(partition).Exists();
    });
    return missing;
}

// An AssetPack counts as 0, so it adds nothing to the download size and does not move the
// progress.
int64_t AnnouncedSize(const Manifest& manifest, const Partition& partition) {
    return manifest.Filesystem == FileSystem::TYPE::Medi ? partition.Size : 0;
}

// A folder with Ogg files is a cue sheet, called like the folder.
std::map<std::string, CueSheet> FindCueSheets(const std::shared_ptr<const BaseBinder>& binder) {
    std::map<std::string, CueSheet> sheets;
    for (const std::string& file : binder->Files()) {
        std::filesystem::path path = file, folder = path.parent_path();
        // Only folders at the top count: "VOICE_A/01.ogg" becomes the cue "01" of the sheet
        // "VOICE_A", while "01.ogg" and "a/b/01.ogg" are passed over.
        if (path.extension() != ".ogg" || folder.empty() || folder.has_parent_path()) continue;
        // The cue holds the binder and reads its bytes only when it is called.
        sheets[folder][path.stem()] = [binder, file] { return binder->LoadByte(file).Text(); };
    }
    return sheets;
}

}  // namespace

REGISTER_COMPONENT(ResourceDataManager);

// The word class is needed because the function hides the type of the same name.
class ResourceDataManager& CoreManager::ResourceDataManager() { return OnNode<class ResourceDataManager>(); }

// One of the files that a load waits for.
struct ResourceDataManager::Download {
    std::shared_ptr<Installation> installation;
    int64_t size = 0;  // as announced: what arrives may be more or less

    // With 100 announced, a file that is complete after 90 bytes still counts as 100, and one that
    // has received 120 but is not complete counts as 100 too. So the sum never passes what was
    // announced.
    int64_t Received() const {
        bool isWhole = installation->status == Installation::Status::Complete;
        return isWhole ? size : std::min(size, installation->receivedSize);
    }
    // Several loads may wait for the same file, and one of them tells.
    bool TakeFailure() const {
        // The status is tested first, because the exchange would otherwise mark a file that is
        // still busy, and its later failure would go untold.
        return installation->status == Installation::Status::Error &&
               !std::exchange(installation->isFailureTold, true);
    }
};

// What a worker gives back.
struct ResourceDataManager::Opened {
    std::shared_ptr<BaseBinder> binder;
    std::map<std::string, CueSheet> sheets;
};

void ResourceDataManager::Created() {
    GetNode().GetOrAdd<Installer>();
    // The exchange leaves _music empty, so that the sheet is replaced once and not again with each
    // scene.
    GetGame().Keep<Scenes>().onUnloaded.Subscribe(*this, [this](const std::string&) {
        if (!_music.empty())
            CoreManager::Instance().Sound().ReplaceCueSheet(Const::CueSeetName_BUILDIN_BGM,
                                                            std::exchange(_music, {}));
    });
}

// --- what there is ---

Routine<bool> ResourceDataManager::UpdateManifestData() {
    Replies replies = co_await Call(User("user/statusmin"), Master("manifest/resource"));
    _manifests.clear();
    for (Manifest& manifest : replies.List<Manifest>("manifest/resource", "index")) {
        // Expiry goes by the time in the server's reply, not by the clock of this device.
        manifest.SetTime(replies.Timestamp());
        // If a code comes twice, the first manifest stands.
        _manifests.try_emplace(manifest.Code, std::move(manifest));
    }
    // The refusal of a request has been told by whoever sent it.
    if (replies && _manifests.empty()) onNetworkError();
    co_return !_manifests.empty();
}

void ResourceDataManager::ClearManifestData() {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    sound.Stop(SoundChannelKind::Bgm);
    sound.Stop(SoundChannelKind::Se);
    sound.RemoveAllCueSheet();
    for (const char* sheet : {Const::CueSeetName_BUILDIN_SE, Const::CueSeetName_BUILDIN_BGM}) {
        sound.RemoveCueSheet(sheet);
        sound.AddCueSheet(sheet);
    }
    // Otherwise music from a package that is now closed would still come in at the next change of
    // scene.
    _music.clear();
    _manifests.clear();
    CloseAll();
}

// What is still on its way belongs to what was offered before, or hangs on a dead line.
void ResourceDataManager::CloseAll() {
    Get<Installer>()->StopAll();
    // LoadPackage and BindPackage remember this count before they wait and compare it afterwards.
    ++_clearings;
    _binderCachePool.clear();
    PackageFiles::Instance().Forget();
}

// Counts only archives that are missing here and whose size is announced. Directories, AssetPacks
// and packages without a manifest add nothing, so 0 does not mean that there is nothing to load.
int64_t ResourceDataManager::DownloadPackageSize(const PackageSet& packages) const {
    int64_t size = 0;
    for (const PackageDataRequest& package : packages.Packages()) {
        const Manifest* manifest = FindManifest(package);
        if (!manifest) continue;
        for (const Partition& partition : MissingPartitions(*manifest))
            size += AnnouncedSize(*manifest, partition);
    }
    return size;
}

// The pointer leads into _manifests and is good only until they are fetched anew or cleared, so it
// must not be kept across a co_await.
const Manifest* ResourceDataManager::FindManifest(const PackageDataRequest& package) const {
    auto found = _manifests.find(package.Code());
    if (found != _manifests.end()) return &found->second;
    LOG_WARNING("<color=red>{}がマニフェストに存在しません</color>", package.Code());
    return nullptr;
}

// --- loading ---

Routine<LoadEnd> ResourceDataManager::LoadPackage(PackageSet packages, OnProgress onProgress) {
    if (packages.Packages().empty()) co_return LoadEnd::Whole;
    if (_manifests.empty() && !co_await UpdateManifestData()) co_return LoadEnd::Failed;
    // One that nobody offers keeps none of the others away.
    PackageSet offered;
    for (const PackageDataRequest& package : packages.Packages()) {
        // StartDownloads relies on this: it uses the result of FindManifest without a check.
        if (FindManifest(package)) offered.Add(package);
    }
    const int clearings = _clearings;
    bool hasArrived = co_await Finish(StartDownloads(offered), std::move(onProgress));
    // Also done after a failed download, so that the packages whose archives are all here can be
    // read anyway.
    bool isOpen = co_await BindAll(offered);
    // All is closed only on the way back to the title, of which the player knows.
    if (hasArrived && !isOpen && clearings == _clearings) onCanNotReadResource();
    if (!hasArrived || !isOpen) co_return LoadEnd::Failed;
    co_return offered.Packages().size() == packages.Packages().size() ? LoadEnd::Whole : LoadEnd::NotOffered;
}

// False when one of them has stayed closed.
Routine<bool> ResourceDataManager::BindAll(PackageSet packages) {
    // A download-only package never counts as closed, so it is not opened and its absence from the
    // pool is no failure.
    auto isClosed = [this](auto& package) { return package.AutoBind() && !GetBinderCache(package); };
    std::vector<Routine<>> openings;
    for (const PackageDataRequest& package : packages.Packages()) {
        if (isClosed(package)) openings.push_back(BindPackage(package));
    }
    if (!openings.empty()) co_await All(std::move(openings));
    co_return std::ranges::none_of(packages.Packages(), isClosed);
}

std::vector<ResourceDataManager::Download> ResourceDataManager::StartDownloads(const PackageSet& packages) {
    std::vector<Download> downloads;
    for (const PackageDataRequest& package : packages.Packages()) {
        if (GetBinderCache(package)) continue;
        const Manifest& manifest = *FindManifest(package);
        for (const Partition& partition : MissingPartitions(manifest)) {
            downloads.push_back({Get<Installer>()->Install(CachedFile::Archive(partition)),
                                 AnnouncedSize(manifest, partition)});
        }
    }
    return downloads;
}

// False when one of them failed. The player hears of the first: on a dead line the others hang for long.
Routine<bool> ResourceDataManager::Finish(std::vector<Download> downloads, OnProgress onProgress) {
    if (downloads.empty()) co_return true;
    auto isAny = [&](Installation::Status status) {
        return std::ranges::any_of(downloads, [=](auto& d) { return d.installation->status == status; });
    };
    auto isBusy = [&] { return isAny(Installation::Status::Busy); };
    // In percent: 30 of 50 bytes of one file and 0 of 50 of another make 30. When no size is
    // announced at all, the division is by 1 and the result stays 0, even at the end.
    auto report = [&] {
        int64_t received = 0, all = 0;
        for (const Download& download : downloads) received += download.Received(), all += download.size;
        if (onProgress)
            onProgress(static_cast<float>(received) / static_cast<float>(std::max<int64_t>(all, 1)) * 100);
    };
    bool isTold = false;
    while (true) {
        report();
        // count_if visits every download and marks all failures as told. any_of would stop at the
        // first and leave the rest for another load to tell again.
        bool isNews = std::ranges::count_if(downloads, &Download::TakeFailure) > 0;
        if (isNews && !std::exchange(isTold, true)) onNetworkError();
        // Comes after the report, so that the final state is reported too.
        if (!isBusy()) co_return !isAny(Installation::Status::Error);
        co_await Until([&] { return !isBusy(); }, progressPace);
    }
}

Routine<> ResourceDataManager::BindPackage(PackageDataRequest package) {
    const Manifest* manifest = FindManifest(package);
    if (!manifest) co_return;
    // A copy, because the manifest has to keep its expired partitions for DeleteExpiredPartitions.
    std::vector<Partition> partitions = manifest->Partitions;
    std::erase_if(partitions, &Partition::isExpired);
    // Without parts it is open all the same, with nothing in it.
    if (manifest->Filesystem == FileSystem::TYPE::Directory && !partitions.empty()) {
        // Of several partitions that have not expired, a Directory uses only the last. Nothing is
        // downloaded here, so there is no need for a worker.
        SaveBinderCache(package.Code(), std::make_shared<DirectoryBinder>(
                                            package.DecryptType(), partitions.back(), *Get<Installer>()));
        co_return;
    }
    std::vector<std::pair<int, std::filesystem::path>> files;
    for (const Partition& partition : partitions) {
        CachedFile file = CachedFile::Archive(partition);
        // One missing archive keeps the whole package closed, and BindAll then returns false.
        if (!file.Exists()) co_return;
        files.emplace_back(partition.Number, file.DstPath);
    }
    const int clearings = _clearings;
    // Runs on a worker, so it holds copies and touches nothing of this object. The pool and the
    // sound system are changed only after the wait.
    auto open = [files, type = package.DecryptType()] {
        auto binder = std::make_shared<MediBinder>(type);
        for (auto& [number, file] : files) binder->Bind(number, file);
        return Opened{binder, FindCueSheets(binder)};
    };
    Opened opened = co_await GetGame().Keep<Platform>().workers->Run(open);
    // Another load may have been quicker, or the packages have changed.
    if (!opened.binder || GetBinderCache(package) || clearings != _clearings) co_return;
    // The package stays closed, and once the damaged archive is gone the next load finds it
    // missing and downloads it again.
    if (DeleteDamaged(*opened.binder)) co_return;
    SaveBinderCache(package.Code(), opened.binder);
    TakeCueSheets(std::move(opened.sheets));
}

// Music changes between two scenes; the app's own effects make room at once.
void ResourceDataManager::TakeCueSheets(std::map<std::string, CueSheet> sheets) {
    for (auto& [name, sheet] : sheets) {
        if (name == Const::CueSeetName_BUILDIN_BGM) {
            _music = std::move(sheet);
        } else if (name == Const::CueSeetName_BUILDIN_SE) {
            CoreManager::Instance().Sound().ReplaceCueSheet(name, std::move(sheet));
        } else {
            CoreManager::Instance().Sound().AddCueSheet(name, std::move(sheet));
        }
    }
}

std::shared_ptr<BaseBinder> ResourceDataManager::GetBinderCache(const PackageDataRequest& package) const {
    auto found = _binderCachePool.find(package.Code());
    return found == _binderCachePool.end() ? nullptr : found->second;
}

void ResourceDataManager::SaveBinderCache(const std::string& code, std::shared_ptr<BaseBinder> binder) {
    _binderCachePool[code] = std::move(binder);
}

// --- what has to go ---

void ResourceDataManager::Update() {
    // Catches damage that shows only after a package was opened. However many packages drop out of
    // the pool in one go, onCanNotReadResource is called once.
    auto isDamaged = [](auto& entry) { return DeleteDamaged(*entry.second); };
    if (std::erase_if(_binderCachePool, isDamaged) > 0) onCanNotReadResource();
}

// At once: the next load must not find it.
bool ResourceDataManager::DeleteDamaged(BaseBinder& binder) {
    std::set<std::filesystem::path> files = binder.TakeDamaged();
    std::error_code ignored;
    for (const std::filesystem::path& file : files) std::filesystem::remove(file, ignored);
    // True also when a file could not be removed: what counts is that the binder named one.
    return !files.empty();
}

// Deleted archives do not come back as downloads, since MissingPartitions skips expired
// partitions. Directories and AssetPacks are left alone.
void ResourceDataManager::DeleteExpiredPartitions() {
    std::vector<std::filesystem::path> files;
    for (auto& [code, manifest] : _manifests) {
        if (manifest.Filesystem != FileSystem::TYPE::Medi) continue;
        for (const Partition& partition : manifest.Partitions) {
            std::filesystem::path file = CachedFile::Archive(partition).DstPath;
            std::error_code error;
            if (!partition.isExpired || !std::filesystem::exists(file, error)) continue;
            LOG_INFO("対象のファイルが期限切れとなったため削除します。: {}", file.string());
            files.push_back(std::move(file));
        }
    }
    if (!files.empty()) (void)StartRoutine(Delete(std::move(files)));
}

RoutineHandle ResourceDataManager::DeleteAllResource() {
    // Closing comes first, so that downloads are stopped before their folder is deleted. The
    // manifests stay, and the next load can fetch the archives anew without asking for them.
    CloseAll();
    return StartRoutine(Delete({CachedFile::InstallDir()}));
}

Routine<> ResourceDataManager::Delete(std::vector<std::filesystem::path> places) {
    co_await GetGame().Keep<Platform>().workers->Run([places] {
        for (const std::filesystem::path& place : places) {
            // Each place has its own error, so one that cannot be deleted is logged and the rest
            // still go. A place that does not exist is no error.
            std::error_code error;
            std::filesystem::remove_all(place, error);
            if (error) LOG_ERROR("{} cannot be deleted: {}", place.string(), error.message());
        }
    });
}

}  // namespace rosarium
