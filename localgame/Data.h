#pragma once

#include <ctime>
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "foundations/Json.h"

namespace localgame {

// Null, with a line in the log, when there is no such file or it is not JSON.
rosarium::Json ReadJson(const std::filesystem::path& file);

// Objects are merged member by member, and of other values the later one holds; lists as one chooses.
enum class Lists { Appended, Replaced };
rosarium::Json Merge(const rosarium::Json& earlier, const rosarium::Json& later, Lists lists);

// The first row with that text under that key; null when there is none.
rosarium::Json FindRow(const rosarium::Json& rows, std::string_view key, std::string_view code);

// A folder of JSON files, by path without ending: "chara/mst". Masters, fixed answers, players and stories
// are such folders. The files in a folder `x/` that lies beside an `x.json` are parts of it, in the order of
// their names: so each subject keeps its rows of a common master in a file of its own.
class Data {
  public:
    Data() = default;
    // `now` is what the dates in the files are counted from (Calendar.h). The folder is read when something of it is
    // first needed, which the start of the game doesn't wait for.
    explicit Data(std::filesystem::path folder, int64_t now = std::time(nullptr))
        : _unread(std::move(folder)), _now(now) {}

    // Null when there is none.
    rosarium::Json Find(std::string_view name) const;
    // Row("card/mst", "card_cd", code)
    rosarium::Json Row(std::string_view name, std::string_view key, std::string_view code) const {
        return FindRow(Find(name), key, code);
    }
    const std::map<std::string, rosarium::Json, std::less<>>& All() const;
    void Set(std::string_view name, rosarium::Json value);
    // Changes with every value.
    const std::string& Hash() const;

  private:
    void Read(const std::filesystem::path& folder) const;

    mutable std::filesystem::path _unread;
    int64_t _now = 0;
    mutable std::map<std::string, rosarium::Json, std::less<>> _files;
    mutable std::string _hash;  // empty: to be made
};

}  // namespace localgame
