#include "assets/packages/Archive.h"

#include <libdeflate.h>
#include <zip.h>

#include <cstring>

#include "engine/base/Log.h"

namespace rosarium {

// Lets the library read our bytes, and remembers where it has just read.
struct Archive::Source {
    explicit Source(std::string_view bytes) : bytes(bytes) { zip_error_init(&error); }

    std::string_view bytes;
    size_t at = 0;
    size_t lastRead = 0;
    zip_error_t error;

    static zip_int64_t Do(void* self, void* data, zip_uint64_t size, zip_source_cmd_t command) {
        return static_cast<Source*>(self)->Do(data, size, command);
    }

  private:
    zip_int64_t Do(void* data, zip_uint64_t size, zip_source_cmd_t command) {
        switch (command) {
            case ZIP_SOURCE_OPEN: at = 0; return 0;
            case ZIP_SOURCE_READ: return Read(data, size);
            case ZIP_SOURCE_SEEK: return Seek(data, size);
            case ZIP_SOURCE_TELL: return static_cast<zip_int64_t>(at);
            case ZIP_SOURCE_STAT: return Stat(*static_cast<zip_stat_t*>(data));
            case ZIP_SOURCE_ERROR: return zip_error_to_data(&error, data, size);
            case ZIP_SOURCE_CLOSE:
            case ZIP_SOURCE_FREE: return 0;
            case ZIP_SOURCE_SUPPORTS:
                return zip_source_make_command_bitmap(ZIP_SOURCE_OPEN, ZIP_SOURCE_READ, ZIP_SOURCE_SEEK,
                                                      ZIP_SOURCE_TELL, ZIP_SOURCE_STAT, ZIP_SOURCE_ERROR,
                                                      ZIP_SOURCE_CLOSE, ZIP_SOURCE_FREE, -1);
            default: return -1;
        }
    }
    zip_int64_t Read(void* data, size_t size) {
        lastRead = at;
        size = std::min(size, bytes.size() - at);
        std::memcpy(data, bytes.data() + at, size);
        at += size;
        return static_cast<zip_int64_t>(size);
    }
    zip_int64_t Seek(void* data, zip_uint64_t size) {
        zip_int64_t goal = zip_source_seek_compute_offset(at, bytes.size(), data, size, &error);
        if (goal < 0) return -1;
        at = static_cast<size_t>(goal);
        return 0;
    }
    zip_int64_t Stat(zip_stat_t& status) const {
        zip_stat_init(&status);
        status.size = bytes.size();
        status.valid = ZIP_STAT_SIZE;
        return sizeof status;
    }
};

std::shared_ptr<const Archive> Archive::Open(Bytes bytes) {
    if (bytes.Empty()) return nullptr;  // The library would call it an archive without files.
    std::shared_ptr<const Archive> archive(new Archive(std::move(bytes)));
    return archive->_zip ? archive : nullptr;
}

Archive::Archive(Bytes bytes) : _bytes(std::move(bytes)), _source(std::make_unique<Source>(_bytes.View())) {
    zip_source_t* source = zip_source_function_create(&Source::Do, _source.get(), nullptr);
    if (!source) return;
    _zip = zip_open_from_source(source, ZIP_RDONLY, nullptr);
    if (!_zip) zip_source_free(source);
}

Archive::~Archive() {
    if (_zip) zip_discard(_zip);
}

std::vector<std::string> Archive::Files() const {
    std::lock_guard guard(_lock);
    std::vector<std::string> files;
    for (zip_int64_t i = 0; i < zip_get_num_entries(_zip, 0); ++i) {
        std::string name = zip_get_name(_zip, static_cast<zip_uint64_t>(i), 0);
        if (!name.ends_with('/')) files.push_back(std::move(name));
    }
    return files;
}

std::optional<Bytes> Archive::Read(const std::string& path) const {
    std::unique_lock guard(_lock);
    zip_stat_t entry;
    if (zip_stat(_zip, path.c_str(), 0, &entry) != 0 || entry.size == 0) return Bytes();
    std::optional<size_t> begin = Begin(entry.index);
    guard.unlock();

    if (begin && entry.comp_method == ZIP_CM_STORE && entry.size <= _bytes.Size() - *begin) {
        Bytes file = _bytes.Part(*begin, entry.size);
        if (libdeflate_crc32(0, file.View().data(), file.Size()) == entry.crc) return file;
    }
    LOG_ERROR("{} is damaged in its archive", path);
    return {};
}

// The library only gives copies. So it reads one byte, and we look where.
std::optional<size_t> Archive::Begin(uint64_t index) const {
    zip_file_t* file = zip_fopen_index(_zip, index, ZIP_FL_COMPRESSED);
    if (!file) return {};
    char byte;
    bool isRead = zip_fread(file, &byte, 1) == 1;
    zip_fclose(file);
    return isRead ? std::optional(_source->lastRead) : std::nullopt;
}

}  // namespace rosarium
