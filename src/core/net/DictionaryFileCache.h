#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "foundations/Using.h"

namespace rosarium {

// Texts by key, compressed, in one file with a line for each.
class DictionaryFileCache {
  public:
    // Without a file they last as long as the object.
    explicit DictionaryFileCache(std::filesystem::path file) : _file(std::move(file)) { Load(); }

    // Empty when there is none, or when what is kept is damaged.
    std::string GetData(const std::string& key) const;
    void SetData(const std::string& key, const std::string& value);
    void Save();

  private:
    void Load();

    std::filesystem::path _file;
    std::map<std::string, std::string> _data;  // both sides as they stand in the file
    bool _isChanged = false;
};

}  // namespace rosarium
