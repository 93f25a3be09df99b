#include "core/store/CustomPrefs.h"

#include "core/store/StoreKeys.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundations/Crypt.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

// The text in the file is "key : value : type ; key : value : type", where a backslash protects ; and : and
// itself.
constexpr std::string_view entrySeparator = " ; ", fieldSeparator = " : ", textType = "System.String";
constexpr std::string_view otherTypes[] = {"System.Int32", "System.Int64", "System.Boolean", "System.Single"};
// Left behind by earlier versions.
constexpr std::string_view oldCachePrefix = "action_cache_20170612";

std::string EscapeEntry(std::string_view text) {
    std::string escaped;
    for (char c : text) {
        if (c == '\\' || c == ';' || c == ':') escaped += '\\';
        escaped += c;
    }
    return escaped;
}

std::string UnescapeEntry(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\\' && i + 1 < text.size()) ++i;
        plain += text[i];
    }
    return plain;
}

bool WriteStore(LatestFile& file, uint64_t change, std::string_view text, std::string_view key) {
    auto hidden = text.empty() ? Option<std::string>("") : Crypt::EncryptDes(text, key);
    return hidden && file.Write(change, Crypt::ToBase64(*hidden));
}

std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> pieces;
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}

}  // namespace

CustomPrefs::CustomPrefs() {
    const Platform* platform = Game::Current().Find<Platform>();
    if (!platform) return;
    std::string device = platform->device->Info().identifier;
    device.resize(4, '0');
    Open(platform->folders.persistent, Game::Current().Keep<StoreKeys>().customPrefs + device);
}

void CustomPrefs::Open(const std::filesystem::path& folder, std::string key) {
    _file = std::make_shared<LatestFile>(folder / "AdvancedPrefs.txt");
    _key = std::move(key);
    Deserialise(Load());
    std::erase_if(_entries,
                  [](const auto& entry) { return entry.first.find(oldCachePrefix) != entry.first.npos; });
}

std::string CustomPrefs::Load() const {
    const std::filesystem::path& file = _file->path;
    auto hidden = ReadKeptFile(file);
    if (!hidden) return ReadKeptFile(file.parent_path() / "Prefs.txt").value_or("");
    if (hidden->empty()) return {};
    auto text = Crypt::FromBase64(*hidden).FlatMap(
        [this](const std::string& bytes) { return Crypt::DecryptDes(bytes, _key); });
    if (text) return *text;
    std::error_code error;
    std::filesystem::path kept = NameForDamaged(file);
    std::filesystem::rename(file, kept, error);
    LOG_ERROR("the store cannot be read and starts empty; the old file is kept as {}", kept.string());
    return {};
}

void CustomPrefs::Deserialise(std::string_view text) {
    if (text.ends_with('\n')) text.remove_suffix(text.ends_with("\r\n") ? 2 : 1);
    for (std::string_view piece : SplitAt(text, entrySeparator)) {
        if (piece.empty()) continue;
        auto parts = SplitAt(piece, fieldSeparator);
        if (parts.size() != 3)
            LOG_WARNING("Prefs::Deserialize() parameterContent has {} elements. ({}).", parts.size(),
                        parts.size() > 3 ? "size over" : "size lack or null");
        if (parts.size() < 3) continue;
        std::string type(parts[2]);
        bool known = type == textType || std::ranges::count(otherTypes, type) > 0;
        if (!known) LOG_ERROR("Unsupported type: {}", type);
        _entries.try_emplace(UnescapeEntry(parts[0]),
                             known ? Entry{UnescapeEntry(parts[1]), type} : Entry{"", std::string(textType)});
    }
}

std::string CustomPrefs::Serialise() const {
    std::string text;
    for (const auto& [key, entry] : _entries) {
        if (!text.empty()) text += entrySeparator;
        text += EscapeEntry(key);
        text += fieldSeparator;
        text += EscapeEntry(entry.text);
        text += fieldSeparator;
        text += entry.type;
    }
    return text;
}

std::string CustomPrefs::GetString(std::string_view key) const {
    return GetOption(_entries, key).Map(&Entry::text).GetOrElse("");
}

void CustomPrefs::SetString(std::string_view key, std::string_view value) {
    auto found = _entries.find(key);
    if (found != _entries.end() && found->second.text == value) return;
    _entries.insert_or_assign(std::string(key), Entry{std::string(value), std::string(textType)});
    ++_changes;
}

void CustomPrefs::DeleteKey(std::string_view key) {
    if (auto found = _entries.find(key); found != _entries.end()) _entries.erase(found);
    ++_changes;
}

void CustomPrefs::DeleteKeys(const std::function<bool(std::string_view key)>& goes) {
    if (std::erase_if(_entries, [&](auto& entry) { return goes(entry.first); }) > 0) ++_changes;
}

bool CustomPrefs::Flush() {
    return !_file || _file->Holds(_changes) || WriteStore(*_file, _changes, Serialise(), _key);
}

void CustomPrefs::FlushBeside() {
    Platform* platform = Game::Current().Find<Platform>();
    if (!platform || !_file || _file->Holds(_changes)) return;
    // Many changes come together, as when a list fetches its pictures: the next writing takes them all.
    if (!_writing.IsDone() || std::exchange(_changesWrittenBeside, _changes) == _changes) return;
    _writing = platform->workers->Run([file = _file, change = _changes, text = Serialise(),
                                       key = _key] { WriteStore(*file, change, text, key); },
                                      [this] { FlushBeside(); });
}

}  // namespace rosarium
