#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <regex>
#include <string>
#include <vector>

// The house stands as long as nobody below needs somebody above, and no feature needs another.
namespace {

namespace fs = std::filesystem;

const std::vector<std::string> floors = {
    "engine",     "platform",     "foundations",  "core",         "assets",         "ui",    "story/driver",
    "story/view", "story/player", "records",      "rewards",      "tutorial",       "cards", "purchase",
    "avatar/rig", "players",      "events/state", "events/shell", "story/catalogue"};

const std::vector<std::string> features = {
    "entry",          "home",         "avatar",        "missions",     "minigames",
    "friends",        "rankings",     "collection",    "devtools",     "events/scenario",
    "events/collect", "events/elect", "economy/items", "economy/gacha"};

struct Room {
    std::string name;
    size_t floor;  // all features live on the top
};

std::optional<Room> RoomOf(const std::string& path) {
    for (size_t i = 0; i < floors.size(); ++i) {
        if (path.starts_with(floors[i] + "/")) return Room{floors[i], i};
    }
    for (const std::string& feature : features) {
        if (path.starts_with(feature + "/")) return Room{feature, floors.size()};
    }
    return {};
}

std::vector<std::string> LinesOf(const fs::path& file) {
    std::vector<std::string> lines;
    std::ifstream source(file);
    for (std::string line; std::getline(source, line);) lines.push_back(line);
    return lines;
}

// Where each layout and each component has its home. Layouts know them by name only.
std::map<std::string, std::string> HomesOfBlocks() {
    static const std::regex registration(R"(REGISTER_COMPONENT\((\w+)\);)");
    std::map<std::string, std::string> homes;
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        auto path = fs::relative(entry.path(), "src");
        if (path.extension() == ".ui") homes.emplace(path.stem(), path);
        if (path.extension() != ".cpp") continue;
        std::smatch found;
        for (const std::string& line : LinesOf(entry.path())) {
            if (std::regex_match(line, found, registration)) homes.emplace(found[1], path);
        }
    }
    return homes;
}

// The files that a line of code includes, or whose blocks a line of a layout names.
std::vector<std::string> NeededBy(const std::string& line, bool isLayout) {
    static const auto homes = HomesOfBlocks();
    static const std::regex name(R"(//.*|"[^"]*"|\b[A-Z]\w*)");  // or what may hold one that doesn't count
    std::vector<std::string> needed;
    if (line.starts_with("#include \"")) needed.push_back(line.substr(10, line.find('"', 10) - 10));
    if (!isLayout) return needed;
    for (std::sregex_iterator word(line.begin(), line.end(), name), end; word != end; ++word) {
        auto home = homes.find(word->str());
        if (home != homes.end()) needed.push_back(home->second);
    }
    return needed;
}

TEST(Floors, UseOnlyWhatLiesBelow) {
    for (const auto& entry : fs::recursive_directory_iterator("src")) {
        auto path = fs::relative(entry.path(), "src").string();
        if (!entry.is_regular_file() || path.find('/') == path.npos) continue;
        auto room = RoomOf(path);
        EXPECT_TRUE(room) << "src/" << path << " lies in no room of the house";
        if (!room) continue;
        for (const std::string& line : LinesOf(entry.path())) {
            for (const std::string& needed : NeededBy(line, path.ends_with(".ui"))) {
                auto other = RoomOf(needed);
                EXPECT_TRUE(other && (other->floor < room->floor || other->name == room->name))
                    << "src/" << path << " may not use " << needed;
            }
        }
    }
}

// The types that a file defines for the whole program, with their namespaces. It counts on the project's
// format.
std::vector<std::string> PublicTypesOf(const fs::path& file) {
    static const std::regex opening(R"(namespace ?([\w:]*) \{)");
    static const std::regex definition(
        R"((?:struct|class|enum class|enum) (\w+)(?: final)?(?: : .*)?(?: \{.*)?)");
    std::vector<std::string> types, namespaces;
    for (const std::string& line : LinesOf(file)) {
        if (line.empty() || line[0] == ' ') continue;
        if (line.starts_with("}  // namespace") && !namespaces.empty()) namespaces.pop_back();
        std::smatch found;
        if (std::regex_match(line, found, opening)) namespaces.push_back(found[1]);
        if (!std::regex_match(line, found, definition) || std::ranges::count(namespaces, "") > 0) continue;
        std::string name;
        for (const std::string& outer : namespaces) name += outer + "::";
        types.push_back(name + found[1].str());
    }
    return types;
}

// The linker takes two such types for one without a word, and one of them then runs the other's code.
TEST(Floors, HoldNoTwoTypesOfOneName) {
    std::map<std::string, fs::path> homes;
    for (const char* folder : {"src", "localgame", "tests"}) {
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
            for (const std::string& type : PublicTypesOf(entry.path())) {
                const fs::path& home = homes.try_emplace(type, entry.path()).first->second;
                EXPECT_EQ(home, entry.path())
                    << type << " is defined twice: give one a namespace, or an anonymous one";
            }
        }
    }
    EXPECT_TRUE(homes.count("engine::Node"));
}

}  // namespace
