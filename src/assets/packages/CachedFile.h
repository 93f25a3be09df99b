#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "assets/packages/Manifest.h"

namespace rosarium {

// A file of a package: where it comes from, and where it lies on this device. It is there when the client's
// store says which version was downloaded whole, and the file still exists.
struct CachedFile {
    std::string Url;
    std::filesystem::path DstPath;
    std::string CacheKey;
    std::string Version;
    bool isArchive = false;

    // The folder that holds all packages, that of one partition in there, and what a single file is called in
    // that.
    static std::filesystem::path InstallDir();
    static std::filesystem::path FolderOf(const Partition& partition);
    static std::string NameOf(std::string_view path);
    // A whole partition.
    static CachedFile Archive(const Partition& partition);
    // A single file of a partition that is a folder.
    static CachedFile Single(const Partition& partition, std::string_view path);

    bool Exists() const;
    // Removes a folder that lies in the file's place, whoever has put it there: no download could replace it.
    void ClearWay() const;
    void Save() const;
    // For the time in which another version may take its place.
    void Forget() const;
};

}  // namespace rosarium
