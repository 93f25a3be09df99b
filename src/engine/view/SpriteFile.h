#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"

namespace engine {

// The pictures of the interface, packed on few pages by the build. A page is decoded when one of its pictures
// is first drawn; one that holds a single picture leaves the memory again.
class SpriteFile {
  public:
    using Pages = std::function<std::shared_ptr<Texture>(const std::string& file)>;

    explicit SpriteFile(const std::filesystem::path& index);
    // For pages that lie elsewhere than in a folder.
    SpriteFile(const std::string& index, Pages pages);
    SpriteFile(const SpriteFile&) = delete;

    // None when there is no such picture.
    std::shared_ptr<const Sprite> Find(std::string_view name);

  private:
    struct Entry {
        int page = 0;
        Sprite sprite;
        std::shared_ptr<const Sprite> made;
    };

    bool HasOneSprite(const std::string& pageFile) const;
    std::shared_ptr<Texture> Page(size_t index);

    Pages _readPage;
    std::vector<std::string> _pageFiles;
    std::vector<std::optional<std::shared_ptr<Texture>>> _pages;  // a broken one is not read again
    std::map<std::string, Entry, std::less<>> _entries;
};

}  // namespace engine
