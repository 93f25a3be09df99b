/*
 * Finds where an app keeps its data, cache and shipped content, makes temporary folders and locks
 * a folder against other processes. Usual only reads the environment and the file system and
 * creates nothing.
 */
#include "platform/Folders.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <cstdlib>
#include <stdexcept>
#include <string>

namespace engine {
namespace {

namespace fs = std::filesystem;

// A relative path counts as not set, as the XDG rules want it.
fs::path AbsoluteFrom(const std::string& variable) {
    const char* value = std::getenv(variable.c_str());
    fs::path path = value ? value : "";
    return path.is_absolute() ? path : fs::path();
}

fs::path ShippedContent() {
    std::error_code error;
    fs::path folder = fs::read_symlink("/proc/self/exe", error).parent_path();
    // For /opt/tea/bin/tea this tries /opt/tea/bin/content, /opt/tea/content and /opt/content, and
    // stops at the root. If the link can't be read the path is empty, and the relative "content"
    // remains.
    for (; folder.has_relative_path(); folder = folder.parent_path()) {
        if (fs::is_directory(folder / "content", error)) return folder / "content";
    }
    return "content";
}

}  // namespace

Folders Folders::Usual(std::string_view app) {
    std::string prefix(app);
    std::transform(prefix.begin(), prefix.end(), prefix.begin(),
                   [](unsigned char c) { return std::toupper(c); });
    fs::path home = AbsoluteFrom("HOME");
    if (home.empty()) home = fs::temp_directory_path();

    // For "tea", XDG_CACHE_HOME=/x gives /x/tea, and TEA_CACHE=/y goes before it with /y/tea.
    auto choose = [&](const char* own, const char* xdg, const char* belowHome) {
        fs::path base = AbsoluteFrom(prefix + own);
        if (base.empty()) base = AbsoluteFrom(xdg);
        // Always a folder of the app's own, since it may be deleted as a whole.
        return (base.empty() ? home / belowHome : base) / app;
    };
    fs::path content = AbsoluteFrom(prefix + "_CONTENT");
    return {.persistent = choose("_DATA", "XDG_DATA_HOME", ".local/share"),
            .cache = choose("_CACHE", "XDG_CACHE_HOME", ".cache"),
            .content = content.empty() ? ShippedContent() : content};
}

TemporaryFolder::TemporaryFolder() {
    std::string name = (fs::temp_directory_path() / "app.XXXXXX").string();
    // mkdtemp puts the final name in place of the six X and makes the folder.
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder can be made at " + name);
    _path = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    fs::remove_all(_path, ignored);
}

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    fs::create_directories(folder.parent_path(), ignored);
    _file = open((folder.string() + ".lock").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0600);
    // Only EWOULDBLOCK tells of another holder. A failed open makes flock fail with EBADF, which
    // counts as not taken.
    _isTaken = flock(_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (_file >= 0) close(_file);
}

}  // namespace engine
