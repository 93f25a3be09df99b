#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"

namespace engine {

// The pictures of the interface, packed on few pages by the build. A page is read when one of its pictures is first
// asked for.
class SpriteFile {
  public:
    explicit SpriteFile(const std::filesystem::path& index);

    // None when there is no such picture.
    std::shared_ptr<const Sprite> Find(std::string_view name);

  private:
    struct Entry {
        int page = 0;
        Sprite sprite;
        std::shared_ptr<const Sprite> made;
    };

    std::shared_ptr<Texture> Page(size_t index);

    std::filesystem::path _folder;
    std::vector<std::string> _pageFiles;
    std::vector<std::shared_ptr<Texture>> _pages;
    std::map<std::string, Entry, std::less<>> _entries;
};

}  // namespace engine
