/*
 * Keeps the app's layout files by name and turns each into a template when it is first asked for.
 * AddFolder only records paths, but reads a theme at once; Find then reads the recorded file and
 * keeps what Read makes of it. Read parses the text and runs a LayoutReader, which comes back here
 * for colours. Those are looked up while a layout is read, so the theme has to be in place before
 * the first Find.
 */
#include "engine/layout/Layouts.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/layout/LayoutReader.h"

namespace engine {

void Layouts::AddFolder(const std::filesystem::path& folder) {
    std::error_code missing;
    // A folder that cannot be opened sets `missing` and gives an end iterator, so the loop does
    // not run.
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
        if (entry.path().extension() != ".ui") continue;
        if (entry.path().stem() == "theme") {
            ReadTheme(ReadFile(entry.path()).value_or(""), entry.path().filename().string());
        } else if (!_files.emplace(entry.path().stem().string(), entry.path()).second) {
            // emplace has left the first path in place; the later file is ignored.
            LOG_ERROR("two layouts are called {}", entry.path().stem().string());
        }
    }
}

std::vector<std::string> Layouts::Names() const {
    std::vector<std::string> names;
    for (auto& [name, file] : _files) names.push_back(name);
    return names;
}

std::string Layouts::WhereIs(std::string_view name) const {
    auto file = _files.find(Plain(name));
    if (file == _files.end()) return std::string(name);
    std::error_code unknown;
    std::filesystem::path folder = std::filesystem::proximate(file->second, unknown).parent_path();
    return fmt::format("{} ({})", file->first, folder.string());
}

TemplateRef Layouts::Find(std::string_view path) {
    std::string name = Plain(path);
    if (auto known = _templates.find(name); known != _templates.end()) return known->second;
    auto file = _files.find(name);
    if (file == _files.end()) return nullptr;
    // A layout that nests itself finds itself missing.
    _templates[name] = nullptr;
    // Reading may come back to Find for nested layouts and add entries. The right side is
    // evaluated first, and a map does not move its entries, so the result lands under the right
    // name.
    return _templates[name] = Read(ReadFile(file->second).value_or(""), name);
}

const Template& Layouts::Existing(std::string_view name) {
    // Find also gives null for a layout that is still being read, so that case throws as well.
    if (TemplateRef found = Find(name)) return *found;
    throw std::invalid_argument(fmt::format("there is no layout \"{}\"", name));
}

TemplateRef Layouts::Read(std::string text, std::string name, SpriteSource sprites) {
    markup::Document document = markup::Parse(std::move(text));
    std::vector<markup::Problem> problems = std::move(document.problems);
    // The reader adds to the list that already holds the parser's problems, so one report covers
    // both.
    TemplateRef made = LayoutReader(*this, name, sprites, problems).Read(document.root);
    if (!problems.empty()) {
        std::string report = markup::Report(name + ".ui", std::move(problems));
        LOG_ERROR("a layout has problems:\n{}", report);
        _problems.push_back(std::move(report));
    }
    return made;
}

// --- theme and pictures ---

void Layouts::ReadTheme(std::string text, std::string_view file) {
    // The document is stored before the loop below, because the styles keep pointers to its
    // blocks. A local document would leave them dangling.
    _theme.documents.push_back(markup::Parse(std::move(text)));
    markup::Document& document = _theme.documents.back();
    std::vector<markup::Problem> problems = std::move(document.problems);
    for (const markup::Block& block : document.root.children) {
        if (block.name != "colors") {
            _theme.styles[std::string(block.name)] = &block;
            continue;
        }
        for (const markup::Property& color : block.properties) {
            // Only the first value counts, and it must be a literal colour: one theme colour
            // cannot name another.
            if (color.values[0].kind == markup::Value::Kind::Color) {
                _theme.colors[std::string(color.name)] = color.values[0].color;
            } else {
                problems.push_back({color.values[0].place, "a colour wanted"});
            }
        }
    }
    if (problems.empty()) return;
    _problems.push_back(markup::Report(file, std::move(problems)));
    LOG_ERROR("the theme has problems:\n{}", _problems.back());
}

const Color* Layouts::FindColor(std::string_view name) const {
    auto found = _theme.colors.find(name);
    return found == _theme.colors.end() ? nullptr : &found->second;
}

const markup::Block* Layouts::FindStyle(std::string_view name) const {
    auto found = _theme.styles.find(name);
    return found == _theme.styles.end() ? nullptr : found->second;
}

SpriteRef Layouts::FindSprite(std::string_view name) const {
    // Sources are asked in the order they were added, and the first that knows the name wins.
    for (auto& source : _sprites) {
        if (SpriteRef found = source(name)) return found;
    }
    return nullptr;
}

}  // namespace engine
