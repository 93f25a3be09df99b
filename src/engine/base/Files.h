#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// Whole files as bytes.
namespace engine {

// Nothing when there is no such file or it cannot be read; only the latter is logged.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// The same for what nobody can replace. Throws when the file is there and cannot be read: who took it for
// missing would soon write over it.
std::optional<std::string> ReadKeptFile(const std::filesystem::path& path);
// A name beside the damaged file, to keep it under; that of no earlier one.
std::filesystem::path NameForDamaged(const std::filesystem::path& path);

// Writes beside the old file and renames over it, so that a crash leaves the one or the other, never half of
// each. Makes the folder when it is missing. False, with a log line, when it failed: the old file is then
// untouched.
bool WriteFileSafely(const std::filesystem::path& path, std::string_view bytes);
// Removes what a killed WriteFileSafely has left below the folder. What is newer than `before` may still be
// written.
void SweepUnfinishedFiles(const std::filesystem::path& folder, std::filesystem::file_time_type before);

}  // namespace engine
