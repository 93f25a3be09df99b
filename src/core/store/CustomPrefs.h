#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/LatestFile.h"
#include "engine/base/Workers.h"
#include "foundations/Singleton.h"

namespace rosarium {

// The texts that the client keeps out of the preferences: hashes, what was downloaded. They lie encrypted in
// one file, which is written whole by Flush.
class CustomPrefs : public Singleton<CustomPrefs> {
  public:
    // In the platform's folder; without a platform nothing outlives the game. Throws when the file is there and
    // cannot be read.
    CustomPrefs();
    // The key has 8 bytes.
    CustomPrefs(const std::filesystem::path& folder, std::string key) { Open(folder, std::move(key)); }
    ~CustomPrefs() { Flush(); }

    // Empty for a key that is not there.
    std::string GetString(std::string_view key) const;
    void SetString(std::string_view key, std::string_view value);
    void DeleteKey(std::string_view key);
    // All for which this holds.
    void DeleteKeys(const std::function<bool(std::string_view key)>& goes);
    // Does nothing without a change. False when the file could not be written; the next call tries again.
    bool Flush();
    // The same without waiting for the disk.
    void FlushBeside();

  private:
    struct Entry {
        std::string text;
        std::string type;
    };

    void Open(const std::filesystem::path& folder, std::string key);
    std::string Load() const;
    void Deserialise(std::string_view text);
    std::string Serialise() const;

    std::shared_ptr<LatestFile> _file;
    std::string _key;
    std::map<std::string, Entry, std::less<>> _entries;
    uint64_t _changes = 0;
    uint64_t _changesWrittenBeside = 0;
    Work<std::monostate> _writing;
};

}  // namespace rosarium
