#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/SkylinePacker.h"
#include "engine/graphics/Texture.h"
#include "engine/text/GlyphPicture.h"

namespace engine {

// Letters as pictures on few pages, drawn when they are first needed.
class GlyphAtlas {
  public:
    static constexpr int PageSize = 2048;
    static constexpr int MostPages = 4;

    struct Place {
        std::shared_ptr<Texture> page;  // none: nothing to draw, as for a space
        Rect source;
        Vector2 corner;  // the lower left one, in pixels from the pen on the base line
    };

    explicit GlyphAtlas(Fonts& fonts) : _fonts(fonts) {}

    // Valid until the next frame begins.
    const Place& Find(const GlyphKey& key);
    // When the letters have come to need more than the most pages, new pages are begun. What was recorded
    // with the old ones keeps them.
    void BeginFrame();
    int Pages() const { return int(_pages.size()); }

  private:
    struct Page {
        std::shared_ptr<Texture> texture;
        SkylinePacker packer{PageSize, PageSize};
    };
    struct Hash {
        size_t operator()(const GlyphKey& key) const;
    };
    Place Add(const GlyphPicture& picture);

    Fonts& _fonts;
    std::vector<Page> _pages;
    std::unordered_map<GlyphKey, Place, Hash> _places;
};

}  // namespace engine
