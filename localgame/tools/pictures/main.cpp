#include <fmt/format.h>
#include <fontconfig/fontconfig.h>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <map>
#include <regex>
#include <sstream>

#include "localgame/StoryWords.h"
#include "localgame/tools/Fill.h"
#include "localgame/tools/Lists.h"
#include "tools/drawings/Drawing.h"

// Draws the pictures of the lists in localgame/pictures/: many of them are one drawing with other names and
// people. What has not changed since the last time is left alone.
namespace fs = std::filesystem;

namespace {

std::string ReadWhole(const fs::path& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file.string() + " cannot be read");
    return {std::istreambuf_iterator<char>(in), {}};
}

std::map<std::string, std::string> ReadValues(const std::vector<std::string>& words) {
    std::map<std::string, std::string> values;
    for (const std::string& word : words) {
        size_t equals = word.find('=');
        if (equals == word.npos) throw std::runtime_error(fmt::format("'{}' should be NAME=VALUE", word));
        values[word.substr(0, equals)] = word.substr(equals + 1);
    }
    return values;
}

// Changes with the drawing, and with the pictures that stand in it.
size_t Fingerprint(const std::string& drawing, const fs::path& root) {
    static const std::regex reference("xlink:href=\"([^#\"]+)\"");
    std::string all = drawing;
    for (std::sregex_iterator found(drawing.begin(), drawing.end(), reference), end; found != end; ++found)
        all += std::to_string(fs::last_write_time(root / (*found)[1].str()).time_since_epoch().count());
    return std::hash<std::string>()(all);
}

using Fingerprints = std::map<std::string, size_t>;

void DrawList(const fs::path& root, const fs::path& list, const fs::path& out, Fingerprints& old,
              Fingerprints& drawn) {
    std::istringstream lines(ReadWhole(list));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line.empty() || line[0] == '#') continue;
        try {
            localgame::Words words(line);
            std::string name = words.TakeFirst("the picture");
            std::string drawing = ReadWhole(list.parent_path() / words.TakeFirst("the drawing"));
            drawing = localgame::Fill(drawing, ReadValues(words.Left()));
            drawn[name] = Fingerprint(drawing, root);
            if (old[name] == drawn[name] && fs::exists(out / name)) continue;
            fs::create_directories((out / name).parent_path());
            // Seen from the project's root, so that a drawing can hold others.
            drawings::Drawing::FromText(drawing, root / "drawing.svg").Draw(1).Save(out / name);
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("{}:{}: {}", list.string(), number, error.what()));
        }
    }
}

void DrawAll(const fs::path& root, const fs::path& folder, const fs::path& out) {
    Fingerprints old, drawn;
    std::ifstream in(out / "drawn.txt");
    for (std::string name; in >> name;) in >> old[name];
    for (const fs::path& list : localgame::ListsIn(folder)) DrawList(root, list, out, old, drawn);
    std::ofstream record(out / "drawn.txt");
    for (auto& [name, fingerprint] : drawn) record << name << " " << fingerprint << "\n";
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 4) {
        std::cerr << "usage: pictures ROOT FOLDER OUT\n";
        return 1;
    }
    try {
        fs::path root = argv[1];
        FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>((root / "content/fonts").c_str()));
        DrawAll(root, argv[2], argv[3]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
