#include "core/net/DictionaryFileCache.h"

#include <zlib.h>

#include <sstream>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundations/Crypt.h"

namespace rosarium {
namespace {

constexpr int gzipWindow = 15 + 16;

std::string Compress(const std::string& text) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = text.size();
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = packed.size();
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// Empty when the bytes are no whole gzip stream.
std::string Decompress(const std::string& packed) {
    z_stream stream{};
    inflateInit2(&stream, gzipWindow);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
    stream.avail_in = packed.size();
    std::string text;
    int state = Z_OK;
    while (state == Z_OK) {
        size_t done = text.size();
        text.resize(done + std::max<size_t>(packed.size() * 4, 4096));
        stream.next_out = reinterpret_cast<Bytef*>(text.data() + done);
        stream.avail_out = text.size() - done;
        state = inflate(&stream, Z_NO_FLUSH);
        text.resize(text.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    return state == Z_STREAM_END ? text : "";
}

}  // namespace

std::string DictionaryFileCache::GetData(const std::string& key) const {
    auto found = _data.find(Crypt::ToBase64(key));
    if (found == _data.end()) return {};
    return Crypt::FromBase64(found->second).Map(Decompress).GetOrElse("");
}

void DictionaryFileCache::SetData(const std::string& key, const std::string& value) {
    std::string packed = Crypt::ToBase64(Compress(value));
    std::string& kept = _data[Crypt::ToBase64(key)];
    if (kept == packed) return;
    kept = std::move(packed);
    _isChanged = true;
}

void DictionaryFileCache::Load() {
    std::istringstream lines(ReadFile(_file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        while (!line.empty() && (line.back() == '\r' || line.back() == ' ')) line.pop_back();
        size_t colon = line.find(':');
        // What follows a torn line is no more to be trusted than that line.
        if (colon == line.npos) return LOG_ERROR("DictionaryFileCache.Load(): a line without a colon");
        _data[line.substr(0, colon)] = line.substr(colon + 1);
    }
}

void DictionaryFileCache::Save() {
    if (!_isChanged || _file.empty()) return;
    _isChanged = false;
    std::string text;
    for (auto& [key, value] : _data) text.append(key).append(":").append(value).append("\n");
    if (!WriteFileSafely(_file, text)) LOG_ERROR("DictionaryFileCache.Save(): {} cannot be written", _file.filename().string());
}

}  // namespace rosarium
