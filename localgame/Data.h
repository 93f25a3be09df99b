#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "foundations/Json.h"

namespace localgame {

// Null, with a line in the log, when there is no such file or it is not JSON.
rosarium::Json ReadJson(const std::filesystem::path& file);

// A folder of JSON files, by path without ending: "chara/mst". Masters, fixed answers and stories are such
// folders.
class Data {
  public:
    Data() = default;
    explicit Data(const std::filesystem::path& folder);

    // Null when there is none.
    rosarium::Json Find(std::string_view name) const;
    void Set(std::string_view name, rosarium::Json value);
    // Changes with every value.
    std::string Hash() const;

  private:
    std::map<std::string, rosarium::Json, std::less<>> _files;
};

}  // namespace localgame
