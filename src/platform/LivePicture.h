#pragma once

#include <cstdint>
#include <mutex>
#include <utility>
#include <vector>

namespace engine {

// A picture that changes by itself, as movies and web pages paint it: rows from the top, four bytes a pixel
// (red, green, blue, alpha), alpha not multiplied in.
struct LivePicture {
    int width = 0;
    int height = 0;
    std::vector<uint8_t> rgba;

    void Resize(int newWidth, int newHeight) {
        width = newWidth;
        height = newHeight;
        rgba.resize(size_t(width) * height * 4);
    }
};

// Hands pictures from the thread that paints to the frame that shows. Neither waits for the other, only the newest
// picture counts, and after the first few no memory is taken any more.
class LivePictureExchange {
  public:
    // Painter: fill this, then publish it.
    LivePicture& Canvas() { return _painted; }
    void Publish() {
        std::lock_guard guard(_lock);
        std::swap(_painted, _waiting);
        _fresh = true;
    }
    // Frame: the newest picture, or none when it has been taken already. Good until the next call.
    const LivePicture* Take() {
        std::lock_guard guard(_lock);
        if (!std::exchange(_fresh, false)) return nullptr;
        std::swap(_waiting, _shown);
        return &_shown;
    }

  private:
    std::mutex _lock;
    bool _fresh = false;
    LivePicture _painted;
    LivePicture _waiting;
    LivePicture _shown;
};

}  // namespace engine
