#pragma once

#include <filesystem>
#include <set>

namespace localgame {

// The .txt files of a folder, in the order of their names: each subject keeps a list of its own.
inline std::set<std::filesystem::path> ListsIn(const std::filesystem::path& folder) {
    std::set<std::filesystem::path> lists;
    for (auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".txt") lists.insert(file.path());
    return lists;
}

}  // namespace localgame
