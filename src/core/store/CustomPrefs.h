#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "foundations/Singleton.h"

namespace rosarium {

// The texts that the client keeps out of the preferences: hashes, what was downloaded. They lie encrypted in
// one file, which is written whole by Flush.
class CustomPrefs : public Singleton<CustomPrefs> {
  public:
    // In the platform's folder; without a platform nothing outlives the game.
    CustomPrefs();
    // The key has 8 bytes.
    CustomPrefs(const std::filesystem::path& folder, std::string key) { Open(folder, std::move(key)); }

    // Empty for a key that is not there.
    std::string GetString(std::string_view key) const;
    void SetString(std::string_view key, std::string_view value);
    void DeleteKey(std::string_view key);
    // Does nothing without a change. False when the file could not be written; the next call tries again.
    bool Flush();

  private:
    struct Entry {
        std::string text;
        std::string type;
    };

    void Open(const std::filesystem::path& folder, std::string key);
    std::string Load() const;
    void Deserialise(std::string_view text);
    std::string Serialise() const;

    std::filesystem::path _file;
    std::filesystem::path _plainFile;
    std::string _key;
    std::map<std::string, Entry, std::less<>> _entries;
    bool _changed = false;
};

}  // namespace rosarium
