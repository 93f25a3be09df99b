#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <variant>

#include "engine/base/Workers.h"
#include "foundations/Json.h"

namespace rosarium {

// Answers of the server by key, packed, in one file with a line for each. What is set can be read at once; it
// is packed and written beside the game.
//
// Each answer carries the version of the masters that it is from. So it doesn't matter which version others
// have noted when the client is killed, or the disk is full: an answer of another version is none.
class DictionaryFileCache {
  public:
    // Without a file they last as long as the object, without workers they are written at its end.
    explicit DictionaryFileCache(std::filesystem::path file, std::shared_ptr<Workers> workers = {});
    ~DictionaryFileCache();

    // None when there is none of this version, or when what is kept is damaged.
    Option<Json> GetData(const std::string& key, const std::string& version) const;
    // The same for later, on any thread.
    std::function<Option<Json>()> Reader(const std::string& key, const std::string& version) const;
    void SetData(const std::string& key, const std::string& version, const Json& data);
    void Save();

  private:
    struct Shelf;

    std::shared_ptr<Shelf> _shelf;
    std::shared_ptr<Workers> _workers;
    Work<std::monostate> _storing;
};

}  // namespace rosarium
