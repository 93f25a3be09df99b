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

}  // namespace engine
