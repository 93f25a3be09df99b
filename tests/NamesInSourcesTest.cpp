#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Files.h"
#include "foundations/CsvTable.h"
#include "tests/localgame/Caller.h"

// What the sources name in quotes exists, also where no journey comes by: actions on the local server, and
// keys in the table of texts.
namespace {

namespace fs = std::filesystem;

struct Quoted {
    std::string text;
    std::string before;  // in its line
    fs::path file;
};

void AddQuoted(const std::string& line, const fs::path& file, std::vector<Quoted>& all) {
    for (size_t end = 0, begin; (begin = line.find('"', end)) < line.find("//", end); ++end) {
        for (end = begin + 1; end < line.size() && line[end] != '"'; ++end) end += line[end] == '\\';
        all.push_back({line.substr(begin + 1, end - begin - 1), line.substr(0, begin), file});
    }
}

std::vector<Quoted> QuotedIn(const fs::path& folder) {
    std::vector<Quoted> all;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        std::ifstream source(entry.path());
        for (std::string line; std::getline(source, line);) AddQuoted(line, entry.path(), all);
    }
    return all;
}

bool ConsistsOf(const std::string& text, std::string_view signs) {
    return !text.empty() && text.find_first_not_of(signs) == text.npos;
}

// --- actions ---

std::set<std::string> ActionsOfTheClient() {
    // These are put together at run time.
    std::set<std::string> actions{"deck/save", "event/deck/save", "event/friendmessage/delete",
                                  "event/friendmessage/list", "event/friendmessage/send"};
    for (const Quoted& quoted : QuotedIn("src")) {
        const std::string& text = quoted.text;
        bool hasSteps = text.find('/') != text.npos && !text.starts_with('/') && !text.ends_with('/');
        if (hasSteps && ConsistsOf(text, "abcdefghijklmnopqrstuvwxyz/")) actions.insert(text);
    }
    // These only look like actions; the last is sent for events alone, with their prefix.
    for (const char* other : {"application/json", "avatar/daily", "avatar/total", "content/fonts",
                              "minigame/daily", "minigame/total", "packages/avatars/moving", "friend/search"})
        actions.erase(other);
    return actions;
}

TEST(NamesInSources, EveryActionIsAnsweredByTheLocalServer) {
    localgame::Caller caller({.player = "regular"});
    // Asked without parameters, many refuse; none may break.
    auto isAnswered = [&](const char* endpoint, const std::string& action) {
        rosarium::Json reply = caller.Ask(endpoint, action);
        return reply.IsObject() &&
               !reply["header"].GetAsString("error_msg").starts_with("There is no action");
    };
    auto isKnown = [&](auto& action) { return isAnswered("master", action) || isAnswered("user", action); };
    const std::set<std::string> actions = ActionsOfTheClient();
    for (const std::string& action : actions) EXPECT_TRUE(isKnown(action)) << action;
    EXPECT_TRUE(actions.contains("gacha/exec"));
    EXPECT_FALSE(isKnown("gacha/cheat"));
}

// --- texts ---

class TextTable {
  public:
    TextTable() {
        for (auto& row : rosarium::CsvTable(*engine::ReadFile("content/texts/stringsdata.csv")).rows)
            EXPECT_TRUE(texts.emplace(row[0], row[1]).second) << row[0] << " stands twice";
    }

    // `piece` is joined with others at run time; {} in it stands for anything.
    bool HasKeyWith(const std::string& piece) const {
        std::string_view head = std::string_view(piece).substr(0, piece.find('{'));
        std::string_view tail = std::string_view(piece).substr(piece.rfind('}') + 1);
        return std::ranges::any_of(texts, [&](auto& text) {
            return text.first.find(head) != piece.npos && text.first.find(tail) != piece.npos;
        });
    }

    std::map<std::string, std::string> texts;
};

bool LooksLikeAKey(const std::string& text) {
    // Sheets of sounds, and the environment's variables.
    constexpr std::string_view others[] = {"VOICE_", "BUILDIN_", "ROSARIUM_", "XDG_",
                                           "SDL_",   "SSL_",     "NO_PROXY",  "ABCDEF"};
    return ConsistsOf(text, "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_{}") && std::isupper(text[0]) &&
           text.find('_') != text.npos &&
           std::ranges::none_of(others, [&](auto other) { return text.starts_with(other); });
}

// A key that is put together is checked as a whole by whoever meets it: its lack is an error in the log, and
// that fails every test.
TEST(NamesInSources, EveryKeyHasAText) {
    const TextTable table;
    int keys = 0;
    for (const char* folder : {"src", "localgame/masters", "localgame/answers"}) {
        for (const auto& [text, before, file] : QuotedIn(folder)) {
            bool isLocalized = before.ends_with("Localize(") && !text.ends_with('_');
            if (!isLocalized && !LooksLikeAKey(text)) continue;
            bool isWhole = isLocalized || (file.extension() != ".cpp" && file.extension() != ".h");
            EXPECT_TRUE(table.texts.contains(text) || (!isWhole && table.HasKeyWith(text)))
                << text << " in " << file;
            ++keys;
        }
    }
    EXPECT_GT(keys, 0);
}

TEST(NamesInSources, EveryTextSaysSomethingAndNamesOnlyKeysThatExist) {
    const TextTable table;
    static const std::regex named("%([A-Z][A-Z0-9_]*)%");
    for (const auto& [key, text] : table.texts) {
        EXPECT_FALSE(text.empty()) << key;
        for (std::sregex_iterator found(text.begin(), text.end(), named), end; found != end; ++found)
            EXPECT_TRUE(table.texts.contains((*found)[1])) << (*found)[1] << " in " << key;
    }
}

}  // namespace
