#include "assets/packages/Bytes.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace rosarium {

Bytes Bytes::OfFile(const std::filesystem::path& file) {
    int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (handle < 0) return {};
    struct stat status{};
    size_t size = fstat(handle, &status) == 0 ? static_cast<size_t>(status.st_size) : 0;
    void* start = size > 0 ? mmap(nullptr, size, PROT_READ, MAP_SHARED, handle, 0) : MAP_FAILED;
    close(handle);
    if (start == MAP_FAILED) return {};
    std::shared_ptr<const void> mapping(start, [size](void* mapped) { munmap(mapped, size); });
    return {std::move(mapping), {static_cast<const char*>(start), size}};
}

}  // namespace rosarium
