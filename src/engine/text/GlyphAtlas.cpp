/*
 * Draws each letter once and packs it into shared textures. Find answers from the stored places,
 * or has DrawGlyph make the picture and Add place it; a blank result is stored too.
 */
#include "engine/text/GlyphAtlas.h"

namespace engine {

size_t GlyphAtlas::Hash::operator()(const GlyphKey& key) const {
    // Each field has its own bits, so different keys give different numbers here.
    uint64_t all = key.glyph | uint64_t(key.face) << 16 | uint64_t(key.italic) << 24 |
                   uint64_t(key.size) << 32 | uint64_t(key.rim) << 48 | uint64_t(key.blur) << 56;
    return size_t(all * 0x9E3779B97F4A7C15 >> 20);
}

const GlyphAtlas::Place& GlyphAtlas::Find(const GlyphKey& key) {
    auto found = _places.find(key);
    if (found == _places.end()) found = _places.emplace(key, Add(DrawGlyph(_fonts, key))).first;
    return found->second;
}

GlyphAtlas::Place GlyphAtlas::Add(const GlyphPicture& picture) {
    const Pixels& pixels = picture.pixels;
    if (pixels.Empty() || std::max(pixels.width, pixels.height) > PageSize) return {};
    std::optional<PackedPlace> place;
    if (!_pages.empty()) place = _pages.back().packer.Add(pixels.width, pixels.height);
    if (!place) {
        _pages.push_back({Texture::Create(Pixels(PageSize, PageSize, PixelFormat::Alpha8))});
        // Read without a test below: an empty page must take whatever passed the size check.
        place = _pages.back().packer.Add(pixels.width, pixels.height);
    }
    _pages.back().texture->Add(place->x, place->y, pixels);
    return {_pages.back().texture,
            {float(place->x), float(place->y), float(pixels.width), float(pixels.height)},
            {float(picture.left), float(picture.bottom)}};
}

void GlyphAtlas::BeginFrame() {
    if (Pages() <= MostPages) return;
    // Both go together, since the places also hold the textures and would keep old pages alive.
    _places.clear();
    _pages.clear();
}

}  // namespace engine
