/*
 * Lets libzip read an archive's directory through a callback, but copies and checks the entries'
 * bytes itself. Reading an entry takes the lock to look up its size, checksum and place, then
 * fetches the bytes with the lock released. Opening from a disk file or from memory ends in the
 * same kind of function, which reads at a given offset and keeps no position, so several threads
 * may call it at once.
 */
#include "assets/packages/Archive.h"

#include <isa-l/crc.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zip.h>

#include <cstdio>

#include "engine/base/Log.h"

namespace rosarium {

// What the library reads from. It remembers where that was last.
struct Archive::Source {
    Source(size_t size, ReadAt read) : size(size), read(std::move(read)) { zip_error_init(&error); }

    const size_t size;
    const ReadAt read;
    size_t at = 0;
    // Where the latest read began. Begin takes it for the place of an entry's first byte, so it
    // has to be set on each read, also on one that the page answers.
    size_t lastRead = 0;
    zip_error_t error;

    static zip_int64_t Do(void* self, void* data, zip_uint64_t length, zip_source_cmd_t command) {
        return static_cast<Source*>(self)->Do(data, length, command);
    }

  private:
    std::string page;
    size_t pageBegin = 0;

    zip_int64_t Do(void* data, zip_uint64_t length, zip_source_cmd_t command) {
        switch (command) {
            case ZIP_SOURCE_OPEN: at = 0; return 0;
            case ZIP_SOURCE_READ: return Read(static_cast<char*>(data), length);
            case ZIP_SOURCE_SEEK: return Seek(data, length);
            case ZIP_SOURCE_TELL: return static_cast<zip_int64_t>(at);
            case ZIP_SOURCE_STAT: return Stat(*static_cast<zip_stat_t*>(data));
            case ZIP_SOURCE_ERROR: return zip_error_to_data(&error, data, length);
            case ZIP_SOURCE_CLOSE:
            case ZIP_SOURCE_FREE: return 0;
            case ZIP_SOURCE_SUPPORTS:
                return zip_source_make_command_bitmap(ZIP_SOURCE_OPEN, ZIP_SOURCE_READ, ZIP_SOURCE_SEEK,
                                                      ZIP_SOURCE_TELL, ZIP_SOURCE_STAT, ZIP_SOURCE_ERROR,
                                                      ZIP_SOURCE_CLOSE, ZIP_SOURCE_FREE, -1);
            default: return -1;
        }
    }
    // It wants a few bytes at a time.
    zip_int64_t Read(char* data, size_t length) {
        constexpr size_t pageSize = 4096;
        lastRead = at;
        // A read that starts outside the kept page loads a new one from that very offset. One that
        // starts inside gets at most what the page still holds: with bytes 0 to 4095 kept, a read
        // of 100 at 4090 gives 6, and the next one loads from 4096. At the end of the archive the
        // page comes back empty and the count is 0.
        if (at < pageBegin || at >= pageBegin + page.size()) {
            page.resize(pageSize);
            page.resize(read(at, page.data(), pageSize));
            pageBegin = at;
        }
        size_t count = page.copy(data, length, at - pageBegin);
        at += count;
        return static_cast<zip_int64_t>(count);
    }
    zip_int64_t Seek(void* data, zip_uint64_t length) {
        // Refuses a goal before the start or past the end and notes why in the error; the position
        // then stays as it was.
        zip_int64_t goal = zip_source_seek_compute_offset(at, size, data, length, &error);
        if (goal < 0) return -1;
        at = static_cast<size_t>(goal);
        return 0;
    }
    zip_int64_t Stat(zip_stat_t& status) const {
        zip_stat_init(&status);
        status.size = size;
        status.valid = ZIP_STAT_SIZE;
        return sizeof status;
    }
};

std::shared_ptr<const Archive> Archive::Open(const std::filesystem::path& file) {
    std::FILE* opened = std::fopen(file.c_str(), "rbe");
    if (!opened) return nullptr;
    // The reading function shares this handle, so the file is closed when the last copy of that
    // function goes.
    std::shared_ptr<std::FILE> handle(opened, &std::fclose);
    struct stat status{};
    if (fstat(fileno(opened), &status) != 0) return nullptr;
    // Not mapped: touching pages for the first time takes longer than copying them.
    return Open(size_t(status.st_size), [handle](size_t from, char* to, size_t size) {
        // pread takes its own offset and moves no shared file position. Its -1 for a failure
        // counts as no bytes, which Read then finds too short.
        return size_t(std::max<ssize_t>(0, pread(fileno(handle.get()), to, size, off_t(from))));
    });
}

std::shared_ptr<const Archive> Archive::Open(const Bytes& bytes) {
    return Open(bytes.Size(),
                [bytes](size_t from, char* to, size_t size) { return bytes.View().copy(to, size, from); });
}

std::shared_ptr<const Archive> Archive::Open(size_t size, ReadAt read) {
    if (size == 0) return nullptr;  // The library would call it an archive without files.
    std::shared_ptr<const Archive> archive(new Archive(size, std::move(read)));
    return archive->_zip ? archive : nullptr;
}

Archive::Archive(size_t size, ReadAt read) : _source(std::make_unique<Source>(size, std::move(read))) {
    zip_source_t* source = zip_source_function_create(&Source::Do, _source.get(), nullptr);
    if (!source) return;
    _zip = zip_open_from_source(source, ZIP_RDONLY, nullptr);
    // Once opened, the directory owns the source and frees it. Only after a failure is it still
    // ours to free.
    if (!_zip) zip_source_free(source);
}

Archive::~Archive() {
    // Runs before the members are destroyed, so the library can still call the source while it
    // closes. Nothing is written.
    if (_zip) zip_discard(_zip);
}

std::vector<std::string> Archive::Files() const {
    std::lock_guard guard(_lock);
    std::vector<std::string> files;
    for (zip_int64_t i = 0; i < zip_get_num_entries(_zip, 0); ++i) {
        std::string name = zip_get_name(_zip, static_cast<zip_uint64_t>(i), 0);
        // Names that end with a slash are folders.
        if (!name.ends_with('/')) files.push_back(std::move(name));
    }
    return files;
}

Option<Bytes> Archive::Read(const std::string& path) const {
    std::unique_lock guard(_lock);
    zip_stat_t entry;
    // A packed file without any bytes gives the same answer as one that is missing.
    if (zip_stat(_zip, path.c_str(), 0, &entry) != 0 || entry.size == 0) return Bytes();
    Option<size_t> begin = Begin(entry.index);
    // The library's handles are not touched from here on, so long copies do not hold up other
    // threads.
    guard.unlock();

    // Subtracting keeps a huge size from overflowing the sum: in an archive of 1000 bytes, an
    // entry that begins at 900 may have at most 100.
    if (begin && entry.comp_method == ZIP_CM_STORE && entry.size <= _source->size - *begin) {
        auto bytes = std::make_shared_for_overwrite<char[]>(entry.size);
        size_t size = _source->read(*begin, bytes.get(), entry.size);
        if (size == entry.size &&
            crc32_gzip_refl(0, reinterpret_cast<const uint8_t*>(bytes.get()), size) == entry.crc)
            return Bytes(bytes, {bytes.get(), size});
    }
    LOG_ERROR("{} is damaged in its archive", path);
    return {};
}

// The library would keep all other threads waiting. So it reads one byte, and we look where.
Option<size_t> Archive::Begin(uint64_t index) const {
    // The caller must hold the lock until the offset has been taken, or another thread's read
    // could change it. The flag asks for the bytes as they lie in the archive.
    zip_file_t* file = zip_fopen_index(_zip, index, ZIP_FL_COMPRESSED);
    if (!file) return {};
    char byte;
    bool isRead = zip_fread(file, &byte, 1) == 1;
    zip_fclose(file);
    return isRead ? Option<size_t>(_source->lastRead) : std::nullopt;
}

}  // namespace rosarium
