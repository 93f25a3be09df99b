#pragma once

#include <mutex>
#include <utility>

#include "engine/graphics/Pixels.h"

namespace engine {

// Hands pictures from the thread that paints them to the frame that shows them. Neither waits for the other,
// only the newest picture counts, and after the first few no memory is taken any more.
class PixelsExchange {
  public:
    // Painter: a picture to fill whole, with colours multiplied by alpha, and then to publish.
    Pixels& Canvas(int width, int height) {
        _painted.width = width;
        _painted.height = height;
        _painted.premultiplied = true;
        _painted.bytes.resize(_painted.RowSize() * height);
        return _painted;
    }
    void Publish() {
        std::lock_guard guard(_lock);
        std::swap(_painted, _waiting);
        _fresh = true;
    }

    // Frame: the newest picture, or none when it has been taken already. Good until the next call.
    const Pixels* Take() {
        std::lock_guard guard(_lock);
        if (!std::exchange(_fresh, false)) return nullptr;
        std::swap(_waiting, _shown);
        return &_shown;
    }

  private:
    std::mutex _lock;
    bool _fresh = false;
    Pixels _painted;
    Pixels _waiting;
    Pixels _shown;
};

}  // namespace engine
