/*
 * Keeps JSON answers by key and version, in memory and in one text file of lines `name:packed`,
 * both parts in Base64. A new answer lands in `fresh` and can be read there at once; Store() later
 * packs it into `packed` and rewrites the whole file from that map. Reading looks in `fresh`
 * first, then unpacks a line and compares versions. The shelf is shared, so that jobs and readers
 * on other threads can outlive the cache object.
 */
#include "core/net/DictionaryFileCache.h"

#include <zlib.h>

#include <map>
#include <mutex>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundations/Crypt.h"

namespace rosarium {
namespace {

// For zlib 15 is the largest window, and 16 more asks for a gzip wrapper, whose header has room
// for the comment.
constexpr int gzipWindow = 15 + 16;

Bytef* ZlibBytes(const std::string& text) { return reinterpret_cast<Bytef*>(const_cast<char*>(text.data())); }

// A gzip stream has a place for a comment: there stands the version.
std::string Compress(const std::string& text, const std::string& version) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY);
    gz_header header{};
    header.comment = ZlibBytes(version);
    // Set before deflateBound(), so that the bound counts the version too and a single deflate()
    // has room for all. zlib keeps the pointers: `header` and `version` must last until then.
    deflateSetHeader(&stream, &header);
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = ZlibBytes(text);
    stream.avail_in = text.size();
    stream.next_out = ZlibBytes(packed);
    stream.avail_out = packed.size();
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// None when the bytes are no whole gzip stream, or one of another version.
Option<std::string> Decompress(const std::string& packed, const std::string& version) {
    z_stream stream{};
    inflateInit2(&stream, gzipWindow);
    // One byte more than the version, for the closing zero. zlib cuts a longer comment at
    // comm_max: for version "12" a comment "123" fills all three bytes and so differs from "12"
    // with its zero. Without a comment the question marks stay.
    std::string comment(version.size() + 1, '?');
    gz_header header{};
    header.comment = ZlibBytes(comment);
    header.comm_max = comment.size();
    inflateGetHeader(&stream, &header);
    stream.next_in = ZlibBytes(packed);
    stream.avail_in = packed.size();
    std::string text;
    int state = Z_OK;
    // Each round adds four times the packed size, at least 4096 bytes, and cuts off what stayed
    // unused: 1000 packed bytes give steps of 4096, 2000 give 8000. A torn stream ends in
    // Z_BUF_ERROR, which leaves the loop.
    while (state == Z_OK) {
        size_t done = text.size();
        text.resize(done + std::max<size_t>(packed.size() * 4, 4096));
        stream.next_out = ZlibBytes(text) + done;
        stream.avail_out = text.size() - done;
        state = inflate(&stream, Z_NO_FLUSH);
        text.resize(text.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || comment != version + '\0') return {};
    return text;
}

}  // namespace

struct DictionaryFileCache::Shelf {
    struct Answer {
        std::string version;
        Json data;
    };

    explicit Shelf(std::filesystem::path path) : file(std::move(path)) { Load(); }
    void Load();
    void Store();
    Option<Json> Read(const std::string& name, const std::string& version);

    const std::filesystem::path file;
    std::mutex storing;  // for the whole of Store(): whoever comes later writes whatever is there by then
    std::mutex lock;     // guards the answers; Store() takes it only for moments
    std::map<std::string, std::shared_ptr<const Answer>> fresh;  // not packed yet
    std::map<std::string, std::string> packed;                   // as in the file; only Store() changes it
};

void DictionaryFileCache::Shelf::Load() {
    std::string text = ReadFile(file).value_or("");
    for (std::string_view rest = text; !rest.empty();) {
        std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        while (line.ends_with('\r') || line.ends_with(' ')) line.remove_suffix(1);
        size_t colon = line.find(':');
        // What follows a torn line is no more to be trusted than that line.
        if (colon == line.npos) return LOG_ERROR("DictionaryFileCache.Load(): a line without a colon");
        // The first colon is the border, as Base64 has none. Of two lines with one name the later
        // stands.
        packed.insert_or_assign(std::string(line.substr(0, colon)), std::string(line.substr(colon + 1)));
    }
}

void DictionaryFileCache::Shelf::Store() {
    std::lock_guard one(storing);
    std::unique_lock guard(lock);
    auto taken = fresh;
    guard.unlock();
    if (taken.empty() || file.empty()) return;

    for (auto& [key, answer] : taken) {
        std::string line = Crypt::ToBase64(Compress(answer->data.Text(), answer->version));
        guard.lock();
        packed.insert_or_assign(key, std::move(line));
        // Compares pointers, and SetData() makes a new object even for equal data. The name is
        // still in `fresh`, since nothing but Store() erases there and `storing` admits one at a
        // time.
        if (fresh[key] == answer) fresh.erase(key);  // else there is a newer one by now
        guard.unlock();
    }
    std::string text;
    // Needs no `lock`: `storing` is still held, so nobody changes `packed` meanwhile.
    for (auto& [key, line] : packed) text.append(key).append(":").append(line).append("\n");
    if (!WriteFileSafely(file, text)) {
        LOG_ERROR("DictionaryFileCache.Save(): {} cannot be written", file.filename().string());
    }
}

Option<Json> DictionaryFileCache::Shelf::Read(const std::string& name, const std::string& version) {
    std::unique_lock guard(lock);
    if (auto answer = fresh.find(name); answer != fresh.end()) {
        // A fresh answer of another version ends the search, as the packed line is older still.
        return answer->second->version == version ? answer->second->data : Option<Json>();
    }
    Option<std::string> line = GetOption(packed, name).Map(std::identity());
    guard.unlock();  // unpacking takes long, and the game may want another answer meanwhile
    return line.FlatMap(Crypt::FromBase64)
        .FlatMap([&](const std::string& bytes) { return Decompress(bytes, version); })
        .Map([](const std::string& text) { return Json::Parse(text); });
}

DictionaryFileCache::DictionaryFileCache(std::filesystem::path file, std::shared_ptr<Workers> workers)
    : _shelf(std::make_shared<Shelf>(std::move(file))), _workers(std::move(workers)) {}

// Waits on `storing` for a Store() under way, then writes what was set since.
DictionaryFileCache::~DictionaryFileCache() { _shelf->Store(); }

Option<Json> DictionaryFileCache::GetData(const std::string& key, const std::string& version) const {
    return _shelf->Read(Crypt::ToBase64(key), version);
}

std::function<Option<Json>()> DictionaryFileCache::Reader(const std::string& key,
                                                          const std::string& version) const {
    return [shelf = _shelf, name = Crypt::ToBase64(key), version] { return shelf->Read(name, version); };
}

void DictionaryFileCache::SetData(const std::string& key, const std::string& version, const Json& data) {
    std::lock_guard guard(_shelf->lock);
    _shelf->fresh[Crypt::ToBase64(key)] = std::make_shared<Shelf::Answer>(version, data);
}

void DictionaryFileCache::Save() {
    if (_workers)
        _storing = _workers->Run([shelf = _shelf] { shelf->Store(); }, std::monostate(), Priority::Low);
}

}  // namespace rosarium
