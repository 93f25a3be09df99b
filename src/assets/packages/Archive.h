#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "assets/packages/Bytes.h"
#include "foundations/Option.h"

struct zip;

namespace rosarium {

// A ZIP file whose entries lie in it uncompressed, read from any thread.
class Archive {
  public:
    // None when it has no directory that can be read. The file stays open: it may be replaced or deleted
    // meanwhile.
    static std::shared_ptr<const Archive> Open(const std::filesystem::path& file);
    static std::shared_ptr<const Archive> Open(const Bytes& bytes);
    ~Archive();
    Archive(const Archive&) = delete;
    Archive& operator=(const Archive&) = delete;

    // The paths of all files.
    std::vector<std::string> Files() const;
    // Empty when there is no such file; nothing at all when its bytes are not those that were packed.
    Option<Bytes> Read(const std::string& path) const;

  private:
    struct Source;
    // Gives how many bytes there were.
    using ReadAt = std::function<size_t(size_t from, char* to, size_t size)>;

    Archive(size_t size, ReadAt read);
    static std::shared_ptr<const Archive> Open(size_t size, ReadAt read);
    Option<size_t> Begin(uint64_t index) const;

    std::unique_ptr<Source> _source;
    mutable std::mutex _lock;  // guards the two handles: source and directory
    zip* _zip = nullptr;
};

}  // namespace rosarium
