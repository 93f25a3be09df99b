#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "assets/packages/Bytes.h"

struct zip;

namespace rosarium {

// A ZIP file whose entries lie in it uncompressed, read in place from any thread.
class Archive {
  public:
    // None when it has no directory that can be read.
    static std::shared_ptr<const Archive> Open(Bytes bytes);
    ~Archive();
    Archive(const Archive&) = delete;
    Archive& operator=(const Archive&) = delete;

    // The paths of all files.
    std::vector<std::string> Files() const;
    // Empty when there is no such file; nothing at all when its bytes are not those that were packed.
    std::optional<Bytes> Read(const std::string& path) const;

  private:
    struct Source;

    explicit Archive(Bytes bytes);
    std::optional<size_t> Begin(uint64_t index) const;

    Bytes _bytes;
    std::unique_ptr<Source> _source;
    mutable std::mutex _lock;  // guards the two handles: source and directory
    zip* _zip = nullptr;
};

}  // namespace rosarium
