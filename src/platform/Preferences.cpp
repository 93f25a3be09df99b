/*
 * Holds the settings in a map and turns them into text and back. _changes goes up with each real
 * change, and Save and SaveBeside use it to tell whether there is anything new to write; both go
 * through the same LatestFile. The constructor reads the file and checks it by writing the result
 * again and comparing.
 */
#include "platform/Preferences.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

// The file is text: a first line with the number of entries, so that a cut file is noticed, then one line an
// entry: type, key and value between tabs. What reads is written again in the same way, to the letter.
constexpr std::string_view preferencesHeader = "preferences 1 ";

// Tabs and newlines separate fields and lines, so they must not appear raw. Doubling the backslash
// keeps a backslash followed by t apart from a tab.
std::string EscapeLine(std::string_view text) {
    std::string out;
    for (char c : text) {
        if (c == '\\')
            out += "\\\\";
        else if (c == '\t')
            out += "\\t";
        else if (c == '\n')
            out += "\\n";
        else
            out += c;
    }
    return out;
}

std::string UnescapeLine(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        // A lone backslash at the end stands for itself.
        if (text[i] != '\\' || i + 1 == text.size()) {
            out += text[i];
            continue;
        }
        char c = text[++i];
        out += c == 't' ? '\t' : c == 'n' ? '\n' : c;
    }
    return out;
}

// The text up to the separator, which is taken off `rest`; nothing when there is none.
std::optional<std::string_view> CutAt(char separator, std::string_view& rest) {
    size_t end = rest.find(separator);
    if (end == std::string_view::npos) return std::nullopt;
    std::string_view piece = rest.substr(0, end);
    rest.remove_prefix(end + 1);
    return piece;
}

// The number must fill the text: "12x", an empty text and a value outside the range of T all give
// nothing.
template <class T>
std::optional<T> WholeNumber(std::string_view text) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

}  // namespace

Preferences::Preferences(std::filesystem::path file) {
    if (file.empty()) return;
    _file = std::make_shared<LatestFile>(file);
    auto text = ReadKeptFile(file);
    if (!text) return;
    _values = Read(*text);
    // Catches lost lines too: with a header that says 3 and only two entries read, the new header
    // says 2 and the texts differ.
    if (Write(_values) == *text) return;
    std::filesystem::path kept = NameForDamaged(file);
    LOG_ERROR("the preferences are damaged: what can be read stays, and the old file as {}", kept.string());
    ++_changes;
    // The old text is set aside first; only if that worked is the file replaced here.
    if (WriteFileSafely(kept, *text)) Save();
}

void Preferences::Set(std::string_view key, Value value) {
    auto found = _values.find(key);
    // An equal value is no change, so setting it over and over causes no writing. The same number
    // in another type does count.
    if (found != _values.end() && found->second == value) return;
    _values.insert_or_assign(std::string(key), std::move(value));
    ++_changes;
}

void Preferences::Delete(std::string_view key) {
    auto found = _values.find(key);
    if (found == _values.end()) return;
    _values.erase(found);
    ++_changes;
}

void Preferences::DeleteAll() {
    if (!_values.empty()) ++_changes;
    _values.clear();
}

bool Preferences::Save() {
    return !_file || _file->Holds(_changes) || _file->Write(_changes, Write(_values));
}

void Preferences::SaveBeside(Workers& workers) {
    if (!_file || std::exchange(_changesSavedBeside, _changes) == _changes) return;
    // The text is made here and the job has its own hold on the file, so it touches no member
    // while the settings go on changing.
    auto write = [file = _file, change = _changes, text = Write(_values)] { file->Write(change, text); };
    _saving = workers.Run(std::move(write), std::monostate(), Priority::High);
}

// The map gives its entries in key order, so equal settings make equal text, which the
// constructor's comparison needs.
std::string Preferences::Write(const Values& values) {
    std::string text = fmt::format("{}{}\n", preferencesHeader, values.size());
    for (const auto& [key, value] : values) {
        std::string name = EscapeLine(key);
        if (auto* number = std::get_if<int>(&value)) text += fmt::format("int\t{}\t{}\n", name, *number);
        if (auto* number = std::get_if<float>(&value)) text += fmt::format("float\t{}\t{}\n", name, *number);
        if (auto* string = std::get_if<std::string>(&value))
            text += fmt::format("string\t{}\t{}\n", name, EscapeLine(*string));
    }
    return text;
}

// A last line without its newline is not read, since it may have been cut short.
Preferences::Values Preferences::Read(std::string_view text) {
    Values values;
    while (auto line = CutAt('\n', text)) {
        auto type = CutAt('\t', *line);
        auto key = CutAt('\t', *line);
        // The header has no tabs and drops out here, as does a value with a raw tab, which Write
        // would have escaped.
        if (!type || !key || line->find('\t') != line->npos) continue;
        std::optional<Value> value;
        if (*type == "int") value = WholeNumber<int>(*line);
        if (*type == "float") value = WholeNumber<float>(*line);
        if (*type == "string") value = UnescapeLine(*line);
        // Of a key that comes twice the first entry stays; the text then differs when written
        // again, and the file counts as damaged.
        if (value) values.emplace(UnescapeLine(*key), std::move(*value));
    }
    return values;
}

}  // namespace engine
