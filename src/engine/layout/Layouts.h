#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/Reading.h"
#include "engine/layout/Template.h"

namespace engine {

// Colours and styles that all layouts share, from one theme file.
struct Theme {
    std::vector<markup::Document> documents;  // the styles point into them
    std::map<std::string, Color, std::less<>> colors;
    std::map<std::string, const markup::Block*, std::less<>> styles;
};

// Reads layout files into templates, each once.
class Layouts {
  public:
    // Where pictures come from: those of the app, or those of a downloaded package.
    using SpriteSource = std::function<SpriteRef(std::string_view name)>;

    // All files of a folder and those below it. A file's name is the template's; folders do not count.
    void AddFolder(const std::filesystem::path& folder);
    void AddSprites(SpriteSource source) { _sprites.push_back(std::move(source)); }
    // `colors { primary: #B23A63 … }` and one block for each style: `title { size: 36 … }`.
    void ReadTheme(std::string text, std::string_view file);
    const Color* FindColor(std::string_view name) const;

    bool Has(std::string_view name) const { return _files.contains(Plain(name)); }
    std::vector<std::string> Names() const;
    // For whoever looks for what the screen shows: "GachaScene (src/economy/gacha)", as seen from the folder
    // where the program was started.
    std::string WhereIs(std::string_view name) const;
    // By name, or by a path of which only the last part counts ("Templates/UI/TalkModal"). A file with
    // problems is logged with all of them and gives what could be read; a missing one gives none.
    TemplateRef Find(std::string_view name);
    // A copy of the app's layout by that name. Throws when there is none.
    Node& Make(std::string_view name, Node& parent) { return Existing(name).Make(parent); }
    template <class T>
    T& Make(std::string_view name, Node& parent) {
        return Existing(name).Make<T>(parent);
    }
    // A layout that is not the app's own, such as one of a package.
    TemplateRef Read(std::string text, std::string name, SpriteSource sprites = {});

    // What the last reading of each file had to complain about, one line a problem.
    const std::vector<std::string>& Problems() const { return _problems; }

    SpriteRef FindSprite(std::string_view name) const;
    const markup::Block* FindStyle(std::string_view name) const;

  private:
    const Template& Existing(std::string_view name);
    static std::string Plain(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

    std::map<std::string, std::filesystem::path> _files;
    std::map<std::string, TemplateRef> _templates;
    std::vector<SpriteSource> _sprites;
    Theme _theme;
    std::vector<std::string> _problems;
};

}  // namespace engine
