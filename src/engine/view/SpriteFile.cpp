/*
 * Reads a text index of packed sprites and hands them out by name. The constructor only parses the
 * index; a page is read when Find first needs a sprite from it, and both the page slot and the
 * finished sprite are then kept for later calls.
 */
#include "engine/view/SpriteFile.h"

#include <algorithm>
#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {

// The page reader holds this object and counts sprites only when it runs, which is after the index
// has been parsed. Copying is deleted, so the pointer cannot end up in a second object.
SpriteFile::SpriteFile(const std::filesystem::path& index)
    : SpriteFile(ReadFile(index).value_or(""), [this, folder = index.parent_path()](const std::string& file) {
          return Texture::Load(folder / file, {.isPassing = HasOneSprite(file)});
      }) {}

// Order matters in the index: a scale holds for the sprites after it, and a sprite may only name a
// page listed above it, counted from 0.
SpriteFile::SpriteFile(const std::string& index, Pages pages) : _readPage(std::move(pages)) {
    std::istringstream lines(index);
    float scale = 1;
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind, name;
        words >> kind;
        if (kind == "scale") {
            words >> scale;
        } else if (kind == "page") {
            words >> name;
            _pageFiles.push_back(name);
        } else if (kind == "sprite") {
            Entry entry;
            Sprite& sprite = entry.sprite;
            words >> sprite.name >> entry.page;
            words >> sprite.rect.x >> sprite.rect.y >> sprite.rect.width >> sprite.rect.height;
            words >> sprite.natural.x >> sprite.natural.y;
            words >> sprite.border.left >> sprite.border.top >> sprite.border.right >> sprite.border.bottom;
            sprite.pixelsPerUnit = scale;
            // A missing or malformed number fails the stream. The cast makes a negative page huge,
            // so one comparison rejects it too. A repeated name replaces the earlier entry.
            if (words && size_t(entry.page) < _pageFiles.size()) {
                _entries[sprite.name] = std::move(entry);
            } else {
                LOG_ERROR("an index of sprites has the line \"{}\"", line);
            }
        }
    }
    _pages.resize(_pageFiles.size());
}

std::shared_ptr<const Sprite> SpriteFile::Find(std::string_view name) {
    auto found = _entries.find(name);
    if (found == _entries.end()) return nullptr;
    Entry& entry = found->second;
    if (!entry.made) {
        entry.sprite.texture = Page(entry.page);
        entry.made = std::make_shared<const Sprite>(entry.sprite);
    }
    return entry.made;
}

bool SpriteFile::HasOneSprite(const std::string& pageFile) const {
    return std::ranges::count_if(_entries,
                                 [&](auto& entry) { return _pageFiles[entry.second.page] == pageFile; }) == 1;
}

std::shared_ptr<Texture> SpriteFile::Page(size_t index) {
    auto& page = _pages[index];
    // An empty slot means not tried yet; a slot holding null means tried without success.
    if (!page) page = _readPage(_pageFiles[index]);
    return *page;
}

}  // namespace engine
