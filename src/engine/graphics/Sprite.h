#pragma once

#include <memory>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/graphics/Texture.h"

namespace engine {

// A named part of a texture. Made once, then shared as `std::shared_ptr<const Sprite>`.
struct Sprite {
    std::shared_ptr<Texture> texture;
    Rect rect;                  // in pixels from the texture's top left corner, y downwards
    Vector2 pivot{0.5f, 0.5f};  // from the lower left corner, 0 to 1
    float pixelsPerUnit = 1;
    Insets border;  // what a nine-patch doesn't stretch, in pixels
    std::string name;
    Vector2 natural;  // its size in units, where the texture holds it smaller; else what the pixels say

    Vector2 Size() const { return natural == Vector2{} ? rect.Size() * (1 / pixelsPerUnit) : natural; }

    // The whole texture; none when that could not be read.
    static std::shared_ptr<const Sprite> Whole(std::shared_ptr<Texture> texture, std::string name = {}) {
        if (!texture) return nullptr;
        Rect rect = texture->Whole();
        return std::make_shared<Sprite>(
            Sprite{.texture = std::move(texture), .rect = rect, .name = std::move(name)});
    }
};

}  // namespace engine
