#pragma once

#include <filesystem>
#include <string_view>

#include "engine/base/Files.h"

namespace engine {

// Where an app keeps its files.
struct Folders {
    std::filesystem::path persistent;  // kept: preferences, downloaded packages
    std::filesystem::path cache;       // temporary: the system may empty it between two runs
    std::filesystem::path content;     // what ships with the app; read only

    // As the desktop has it: the XDG folders, and the nearest folder "content" at or above the program. For
    // an app "tea" the variables TEA_DATA, TEA_CACHE and TEA_CONTENT go first.
    static Folders Usual(std::string_view app);
};

// A folder of its own below the system's temporary one, gone with its owner.
class TemporaryFolder {
  public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    const std::filesystem::path& Path() const { return _path; }

  private:
    std::filesystem::path _path;
};

// Keeps a folder to one process, however that ends. The lock lies beside the folder, which may be deleted
// meanwhile, and the programs that the process starts don't inherit it.
class FolderLock {
  public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    // Another one has it. Where nothing can be locked, nobody is kept out.
    bool IsTaken() const { return _isTaken; }

  private:
    int _file;
    bool _isTaken;
};

}  // namespace engine
