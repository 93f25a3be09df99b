/*
 * Reads a folder of JSON files into one map by relative path, with dates counted and parts merged
 * into their whole. Find, Set and Hash reach the map through All, which reads the folder at the
 * first need; this is why const methods fill mutable members. Set drops the stored hash, and Hash
 * makes it again when asked.
 */
#include "localgame/Data.h"

#include <set>
#include <stdexcept>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundations/Crypt.h"
#include "localgame/Calendar.h"

namespace localgame {

using rosarium::Json;
using rosarium::JsonValue;

namespace {

Json ParseFile(const std::filesystem::path& file, const std::string& text) {
    Json value = Json::Parse(text);
    if (value.IsNull()) LOG_ERROR("{} cannot be used", file.string());
    return value;
}

Json ReadDatedJson(const std::filesystem::path& file, int64_t now) {
    try {
        return ParseFile(file, WithDates(engine::ReadFile(file).value_or(""), now));
    } catch (const std::invalid_argument& error) {
        LOG_ERROR("{}: {}", file.string(), error.what());
        return {};
    }
}

JsonValue Merged(const Json& earlier, const Json& later, Lists lists) {
    // A null leaves the earlier value as it is: a part that cannot be read spoils nothing, and a
    // null member removes nothing.
    if (later.IsNull()) return earlier;
    JsonValue merged(earlier);
    if (earlier.IsObject() && later.IsObject()) {
        // {"a": {"x": 1}} and {"a": {"y": 2}} become {"a": {"x": 1, "y": 2}}.
        for (auto& [key, value] : later.Members()) merged[key] = Merged(earlier[key], value, lists);
    } else if (earlier.IsArray() && later.IsArray() && lists == Lists::Appended) {
        for (const Json& row : later.Elements()) merged.Add(row);
    } else {
        merged = later;
    }
    return merged;
}

}  // namespace

Json ReadJson(const std::filesystem::path& file) {
    return ParseFile(file, engine::ReadFile(file).value_or(""));
}

Json Merge(const Json& earlier, const Json& later, Lists lists) {
    // Merged builds a JsonValue; going through its text makes a Json of it.
    return earlier.IsNull() ? later : Json::Parse(Merged(earlier, later, lists).Text());
}

Json FindRow(const Json& rows, std::string_view key, std::string_view code) {
    for (const Json& row : rows.Elements())
        if (row.GetAsString(key) == code) return row;
    return {};
}

const std::map<std::string, Json, std::less<>>& Data::All() const {
    // The path is emptied before reading, so the folder is read once and later calls return the
    // map at once.
    if (!_unread.empty()) Read(std::exchange(_unread, {}));
    return _files;
}

void Data::Read(const std::filesystem::path& folder) const {
    if (!std::filesystem::exists(folder)) return;
    // In this order a file comes before its parts.
    std::set<std::string> names;
    for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() == ".json")
            names.insert(file.path().lexically_relative(folder).replace_extension().generic_string());
    }
    for (const std::string& name : names) {
        // With a "card/mst.json", the file "card/mst/gacha" is added to "card/mst"; without one it
        // stays under its own name. A name without a slash is its own whole, as substr then takes
        // all of it.
        std::string whole = name.substr(0, name.rfind('/'));
        Json& value = _files[names.contains(whole) ? whole : name];
        value = Merge(value, ReadDatedJson(folder / (name + ".json"), _now), Lists::Appended);
    }
}

Json Data::Find(std::string_view name) const {
    auto found = All().find(name);
    return found != All().end() ? found->second : Json();
}

void Data::Set(std::string_view name, Json value) {
    All();  // what lies in the folder doesn't come later and replace it
    _files.insert_or_assign(std::string(name), std::move(value));
    _hash.clear();
}

const std::string& Data::Hash() const {
    if (!_hash.empty()) return _hash;
    std::string all;
    // The map is sorted by name, so equal contents give an equal hash, in whatever order they were
    // set.
    for (auto& [name, value] : All()) all += name + value.Text();
    return _hash = rosarium::Hash::MakeSHA1(all);
}

}  // namespace localgame
