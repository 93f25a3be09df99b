/*
 * Maps files into memory, cuts parts out of them that share the mapping, and gives memory back to
 * the system.
 */
#include "assets/packages/Bytes.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>

namespace rosarium {

Bytes Bytes::OfFile(const std::filesystem::path& file) {
    int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (handle < 0) return {};
    struct stat status{};
    size_t size = fstat(handle, &status) == 0 ? static_cast<size_t>(status.st_size) : 0;
    // A mapping cannot have length zero, so an empty file ends like one that cannot be opened.
    void* start = size > 0 ? mmap(nullptr, size, PROT_READ, MAP_SHARED, handle, 0) : MAP_FAILED;
    // The mapping outlasts the handle.
    close(handle);
    if (start == MAP_FAILED) return {};
    std::shared_ptr<const void> mapping(start, [size](void* mapped) { munmap(mapped, size); });
    Bytes bytes(std::move(mapping), {static_cast<const char*>(start), size});
    bytes._file = bytes._view;
    return bytes;
}

Bytes Bytes::Part(size_t from, size_t size) const {
    Bytes part = *this;
    part._view = _view.substr(from, size);
    return part;
}

void Bytes::LetGo() const {
    if (_file.empty()) return;
    // The system has brought in their neighbours with them.
    constexpr size_t around = 256 << 10;
    size_t offset = size_t(_view.data() - _file.data());
    // Rounded down, as madvise needs a start on a page border: offset 600 KiB gives 344, then 256.
    // Dropped pages are read from the file again when touched.
    size_t begin = (offset - std::min(offset, around)) / around * around;
    size_t end = std::min(_file.size(), offset + _view.size() + around);
    madvise(const_cast<char*>(_file.data()) + begin, end - begin, MADV_DONTNEED);
}

}  // namespace rosarium
