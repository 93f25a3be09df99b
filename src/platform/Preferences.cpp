#include "platform/Preferences.h"

#include <fmt/format.h>

#include <charconv>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

// The file is text: a first line with the number of entries, so that a cut file is noticed, then one line an
// entry: type, key and value between tabs.
constexpr std::string_view preferencesHeader = "preferences 1 ";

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
    std::error_code error;
    if (!std::filesystem::exists(file, error)) return;
    auto text = ReadFile(file);
    if (auto values = text ? Read(*text) : std::nullopt) {
        _values = std::move(*values);
        return;
    }
    std::filesystem::path kept = file.string() + ".damaged";
    std::filesystem::rename(file, kept, error);
    LOG_ERROR("the preferences are damaged and start empty; the old file is kept as {}", kept.string());
}

void Preferences::Set(std::string_view key, Value value) {
    auto found = _values.find(key);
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
    auto write = [file = _file, change = _changes, text = Write(_values)] { file->Write(change, text); };
    _saving = workers.Run(std::move(write), std::monostate(), Priority::High);
}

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

std::optional<Preferences::Values> Preferences::Read(std::string_view text) {
    if (!text.starts_with(preferencesHeader)) return std::nullopt;
    text.remove_prefix(preferencesHeader.size());
    auto count = WholeNumber<size_t>(CutAt('\n', text).value_or(""));

    Values values;
    while (auto line = CutAt('\n', text)) {
        auto type = CutAt('\t', *line);
        auto key = CutAt('\t', *line);
        if (!type || !key) return std::nullopt;
        std::optional<Value> value;
        if (*type == "int") value = WholeNumber<int>(*line);
        if (*type == "float") value = WholeNumber<float>(*line);
        if (*type == "string") value = UnescapeLine(*line);
        if (!value) return std::nullopt;
        values.emplace(UnescapeLine(*key), std::move(*value));
    }
    if (count != values.size() || !text.empty()) return std::nullopt;
    return values;
}

}  // namespace engine
