#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/SkylinePacker.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Fonts.h"

namespace engine {

// Letters as pictures on few pages, drawn when they are first needed. One byte a pixel.
class GlyphAtlas {
  public:
    static constexpr int PageSize = 2048;
    // Lengths are in quarters of a pixel.
    struct Key {
        uint16_t glyph = 0;
        FontFace face = FontFace::None;
        bool italic = false;
        uint16_t size = 0;
        uint8_t rim = 0;  // grown by that much on all sides
        uint8_t blur = 0;

        friend bool operator==(const Key&, const Key&) = default;
    };
    struct Picture {
        const std::shared_ptr<Texture>* page = nullptr;  // none: nothing to draw, as for a space
        Rect source;
        Vector2 corner;  // lower left, in pixels from the pen on the base line
    };

    // When the letters need more pages than that, all are drawn anew from the next frame on.
    explicit GlyphAtlas(Fonts& fonts, int mostPages = 4) : _fonts(fonts), _mostPages(mostPages) {}

    // Valid until the next frame begins.
    const Picture& Find(const Key& key);
    void BeginFrame();
    // Rises when pictures have moved, so that whoever recorded them records anew.
    int Version() const { return _version; }
    int Pages() const { return int(_pages.size()); }

  private:
    struct Page {
        std::shared_ptr<Texture> texture;
        SkylinePacker packer{PageSize, PageSize};
    };
    struct Hash {
        size_t operator()(const Key& key) const;
    };
    Picture Add(const Key& key);
    Picture Store(const Pixels& pixels);

    Fonts& _fonts;
    int _mostPages;
    int _version = 0;
    std::vector<std::unique_ptr<Page>> _pages;
    std::unordered_map<Key, Picture, Hash> _pictures;
};

}  // namespace engine
