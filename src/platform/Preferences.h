#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/LatestFile.h"
#include "engine/base/Workers.h"

namespace engine {

// The app's small settings by name, held in memory and kept in one file. Reading a name that is missing, or
// that holds another type, gives the fallback.
class Preferences {
  public:
    // Without a file they last as long as the object. Throws when it is there and cannot be read.
    explicit Preferences(std::filesystem::path file = {});
    ~Preferences() { Save(); }
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;

    int GetInt(std::string_view key, int fallback = 0) const { return Get(key, fallback); }
    float GetFloat(std::string_view key, float fallback = 0) const { return Get(key, fallback); }
    std::string GetString(std::string_view key, std::string fallback = {}) const {
        return Get(key, std::move(fallback));
    }
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }

    bool Has(std::string_view key) const { return _values.contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();

    // Writes the file when something has changed. False when it could not; the next call tries again.
    bool Save();
    // The same without waiting for the disk, once for each change: a full disk is not asked in every frame.
    void SaveBeside(Workers& workers);

  private:
    using Value = std::variant<int, float, std::string>;
    using Values = std::map<std::string, Value, std::less<>>;

    template <class T>
    T Get(std::string_view key, T fallback) const {
        auto found = _values.find(key);
        const T* value = found == _values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }
    void Set(std::string_view key, Value value);
    static std::string Write(const Values& values);
    // Every line that can be read.
    static Values Read(std::string_view text);

    std::shared_ptr<LatestFile> _file;
    Values _values;
    uint64_t _changes = 0;
    uint64_t _changesSavedBeside = 0;
    Work<std::monostate> _saving;
};

}  // namespace engine
