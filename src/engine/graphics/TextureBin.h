#pragma once

#include <mutex>
#include <vector>

namespace engine {

// Names of the card's objects that nobody needs any more. Textures die on any thread; the renderer empties
// the bin. There is one for each life of the drawing context: a texture that knows another bin has to be
// uploaded again.
struct TextureBin {
    std::mutex lock;
    std::vector<unsigned> textures;
    std::vector<unsigned> framebuffers;
};

}  // namespace engine
