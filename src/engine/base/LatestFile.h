#pragma once

#include <atomic>
#include <cstdint>
#include <mutex>

#include "engine/base/Files.h"

namespace engine {

// A file that is written whole after each change, by whichever thread: an older state never takes the place
// of a newer one.
class LatestFile {
  public:
    explicit LatestFile(std::filesystem::path path) : path(std::move(path)) {}

    // States are numbered; 0 is what the file held before.
    bool Holds(uint64_t state) const { return _written >= state; }
    // False when it could not be written.
    bool Write(uint64_t state, std::string_view bytes) {
        std::lock_guard guard(_lock);
        if (Holds(state)) return true;
        if (!WriteFileSafely(path, bytes)) return false;
        _written = state;
        return true;
    }

    const std::filesystem::path path;

  private:
    std::mutex _lock;
    std::atomic<uint64_t> _written = 0;
};

}  // namespace engine
