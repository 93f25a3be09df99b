/*
 * Works out where a package's file lies on this device and under which key the store remembers its
 * version. Forget belongs before a download and Save after it has succeeded, so that a broken one
 * is not taken for a whole file.
 */
#include "assets/packages/CachedFile.h"

#include "core/store/CustomPrefs.h"
#include "foundations/Crypt.h"
#include "foundations/Url.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

constexpr std::string_view downloadHistory = "ResourceDataDownloadHistory::";

std::string KeyOf(std::string_view kind, const Partition& partition, std::string_view name) {
    // Code "a", number 2 and version "7" of an archive give
    // "ResourceDataDownloadHistory::MEDI_CACHE_a_2_7".
    return fmt::format("{}{}_CACHE_{}_{}_{}", downloadHistory, kind, partition.Code, partition.Number, name);
}

}  // namespace

std::filesystem::path CachedFile::InstallDir() {
    // Another text here would give another folder, and whatever has been downloaded so far would
    // no longer be found.
    static const std::string folder = Hash::MakeSHA1("5b0e7c93a1d64f28e9c03b7d6a5f1e42");
    return Game::Current().Keep<Platform>().folders.persistent / folder;
}

std::filesystem::path CachedFile::FolderOf(const Partition& partition) {
    return InstallDir() / Hash::MakeSHA1(partition.Code) / std::to_string(partition.Number);
}

// Hashing turns a path with folders into one flat file name. Loading and installing both have to
// come through here to meet at the same file.
std::string CachedFile::NameOf(std::string_view path) { return Hash::MakeSHA1(fmt::format("/{}", path)); }

CachedFile CachedFile::Archive(const Partition& partition) {
    // Without a slash, rfind gives npos, which wraps to 0 when 1 is added, so the whole address
    // serves as the name.
    std::string name = partition.Url.substr(partition.Url.rfind('/') + 1);
    return {.Url = partition.Url,
            .DstPath = FolderOf(partition) / Hash::MakeSHA1(name),
            .CacheKey = KeyOf("MEDI", partition, partition.Version),
            .Version = partition.Version,
            .isArchive = true};
}

CachedFile CachedFile::Single(const Partition& partition, std::string_view path) {
    std::string fromRoot = fmt::format("/{}", path);
    // Only the address is escaped; the file name and the key are made from the plain path.
    return {.Url = partition.Url + Url::EscapePath(fromRoot),
            .DstPath = FolderOf(partition) / NameOf(path),
            .CacheKey = KeyOf("DIRECTORY", partition, fromRoot),
            .Version = partition.Version};
}

bool CachedFile::Exists() const {
    std::error_code error;
    return CustomPrefs::Instance().GetString(CacheKey) == Version &&
           std::filesystem::is_regular_file(DstPath, error);
}

void CachedFile::ClearWay() const {
    std::error_code ignored;
    if (std::filesystem::is_directory(DstPath, ignored)) std::filesystem::remove_all(DstPath, ignored);
}

void CachedFile::Save() const {
    CustomPrefs::Instance().SetString(CacheKey, Version);
    CustomPrefs::Instance().FlushBeside();
}

void CachedFile::Forget() const {
    // An archive's key ends with its version, and the others mean the same file.
    auto fileOf = [this](std::string_view key) { return isArchive ? key.substr(0, key.rfind('_')) : key; };
    CustomPrefs& store = CustomPrefs::Instance();
    // For an archive whose key ends with "_a_2_7" this also deletes the one with "_a_2_6". For a
    // single file only the very same key goes.
    store.DeleteKeys([&](std::string_view key) { return fileOf(key) == fileOf(CacheKey); });
    store.FlushBeside();
}

}  // namespace rosarium
