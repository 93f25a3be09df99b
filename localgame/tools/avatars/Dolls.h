#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "tools/drawings/Drawing.h"

namespace localgame {

// The drawings of all that dolls can wear, taken apart into their layers.
class Dolls {
  public:
    explicit Dolls(const std::filesystem::path& folder);

    // That part of the canvas, so many pixels wide. Where two items share a slot, the later one is seen.
    drawings::Picture Draw(const std::vector<std::string>& items, drawings::Box part, int width) const;
    // The item's layers side by side, and the list that tells where each lies and belongs.
    void SaveAtlas(const std::string& item, const std::filesystem::path& picture,
                   const std::filesystem::path& frames) const;

  private:
    struct Item {
        std::string definitions;
        std::map<std::string, std::string> layers;  // by slot
    };

    std::vector<std::string> _slots;  // from back to front
    std::map<std::string, Item> _items;
};

}  // namespace localgame
