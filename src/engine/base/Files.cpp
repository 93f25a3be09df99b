/*
 * Reads whole files and replaces them in one step. WriteFileSafely fills a temporary file beside
 * the target and renames it only when its bytes are on the disk; a process killed in between
 * leaves that file behind, and SweepUnfinishedFiles finds it by the mark in its name. ReadKeptFile
 * builds on ReadFile and turns a failure on an existing file into an exception.
 */
#include "engine/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <stdexcept>
#include <system_error>

#include "engine/base/Log.h"

namespace engine {
namespace {

// Begins with a dot, and mkstemp puts no further dot behind it, so path::extension gives the mark
// with its random letters. The sweep depends on that.
constexpr std::string_view unfinishedMark = ".unfinished-";

std::string Reason() { return std::generic_category().message(errno); }

// write may take only part of the bytes or be interrupted by a signal, so it goes on with the rest
// until nothing is left.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written < 0) return false;
        bytes.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::exists(path, error)) return std::nullopt;
    std::ifstream in(path, std::ios::binary);
    std::string bytes;
    auto size = std::filesystem::file_size(path, error);
    if (in && !error) {
        bytes.resize(size);
        if (in.read(bytes.data(), static_cast<std::streamsize>(size))) return bytes;
    }
    LOG_ERROR("{} cannot be read", path.string());
    return std::nullopt;
}

std::optional<std::string> ReadKeptFile(const std::filesystem::path& path) {
    auto bytes = ReadFile(path);
    std::error_code error;
    // When even the existence cannot be found out, the file counts as there.
    if (!bytes && (std::filesystem::exists(path, error) || error))
        throw std::runtime_error(fmt::format("{} cannot be read", path.string()));
    return bytes;
}

std::filesystem::path NameForDamaged(const std::filesystem::path& path) {
    std::filesystem::path name = path.string() + ".damaged";
    std::error_code ignored;
    // For a.json the names tried are a.json.damaged, a.json.damaged-2, a.json.damaged-3 and so on,
    // up to the first free one.
    for (int number = 2; std::filesystem::exists(name, ignored); ++number)
        name = fmt::format("{}.damaged-{}", path.string(), number);
    return name;
}

bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes) {
    std::error_code ignored;
    std::filesystem::create_directories(path.parent_path(), ignored);
    // A name of its own: two writers of one file never mix.
    std::string beside = fmt::format("{}{}XXXXXX", path.string(), unfinishedMark);
    // Replaces the six X in place. The file lies in the folder of the target because rename works
    // only within one file system.
    int file = mkstemp(beside.data());
    if (file < 0) {
        LOG_ERROR("{} cannot be written: {}", path.string(), Reason());
        return false;
    }
    // Without fsync the rename could reach the disk before the bytes, and a crash would leave an
    // empty or partial file under the real name.
    bool written = WriteAll(file, bytes) && fsync(file) == 0;
    // close stands first so that it runs even after a failed write; its own failure counts as
    // well.
    written = close(file) == 0 && written;
    if (written && rename(beside.c_str(), path.c_str()) == 0) return true;
    LOG_ERROR("{} cannot be written: {}", path.string(), Reason());
    unlink(beside.c_str());
    return false;
}

void SweepUnfinishedFiles(const std::filesystem::path& folder, std::filesystem::file_time_type before) {
    std::error_code error, ignored;
    // Ends quietly at the first error, so a folder that doesn't exist means no work.
    for (std::filesystem::recursive_directory_iterator file(folder, error), end; !error && file != end;
         file.increment(error)) {
        bool isUnfinished = file->path().extension().native().starts_with(unfinishedMark);
        if (isUnfinished && file->last_write_time(ignored) < before) std::filesystem::remove(*file, ignored);
    }
}

}  // namespace engine
