#include "foundations/LanguageManager.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "foundations/CsvTable.h"
#include "foundations/ReplaceAll.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

void BreakLines(std::string& text) { text = ReplaceAll(std::move(text), "\\n", "\n"); }

std::string ReadShippedTexts() {
    const Platform* platform = Game::Current().Find<Platform>();
    Folders folders = platform ? platform->folders : Folders::Usual("");
    return ReadFile(folders.content / "texts/stringsdata.csv").value_or("");
}

}  // namespace

LanguageManager::LanguageManager() : LanguageManager(ReadShippedTexts()) {}

LanguageManager::LanguageManager(std::string_view table) {
    CsvTable csv(table);
    if (csv.columns != std::vector<std::string>{"Key", "Japanese"}) {
        LOG_ERROR("there is no table of texts");
        return;
    }
    for (auto& row : csv.rows) {
        BreakLines(row[1]);
        if (_texts.try_emplace(row[0], std::move(row[1])).second) continue;
        LOG_ERROR("the key {} is given twice: no texts at all", row[0]);
        _texts.clear();
        return;
    }
}

LanguageManager& LanguageManager::Instance() { return Game::Current().Keep<LanguageManager>(); }

std::string_view LanguageManager::FindText(std::string_view key) const {
    auto found = _texts.find(key);
    if (found != _texts.end()) return found->second;
    if (!key.empty()) LOG_ERROR("there is no text for {}", key);
    return key;
}

std::string LanguageManager::LocalizeText(std::string_view key, bool withInterpolation) const {
    std::string_view rest = FindText(key);
    std::string result;
    while (withInterpolation) {
        size_t open = rest.find('%'), close = rest.find('%', open + 1);
        if (open == rest.npos || close == rest.npos) break;
        result += rest.substr(0, open);
        result += FindText(rest.substr(open + 1, close - open - 1));
        rest.remove_prefix(close + 1);
    }
    return result.append(rest);
}

std::string LanguageManager::LocalizeLayout(const std::string& text) const {
    constexpr std::string_view keySigns = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
    bool isKey = Has(text) || (text.find('_') != text.npos && text.find_first_not_of(keySigns) == text.npos);
    return isKey ? LocalizeText(text, true) : text;
}

}  // namespace rosarium
