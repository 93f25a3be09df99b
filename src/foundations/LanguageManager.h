#pragma once

#include <map>
#include <string>
#include <string_view>

#include "foundations/Format.h"

namespace rosarium {

// Every text that the player reads, by key: content/texts/stringsdata.csv. In a text, \n breaks the line, and
// a key between two percent signs stands for the text of that key. A key that the table lacks is an error in
// the log, and shows itself.
class LanguageManager {
  public:
    LanguageManager();
    // A table with the columns Key and Japanese. With a key given twice it is useless, and stays empty.
    explicit LanguageManager(std::string_view table);

    static LanguageManager& Instance();

    std::string LocalizeText(std::string_view key, bool withInterpolation) const;
    // A text that a layout gives: a key stands for its text, anything else for itself.
    std::string LocalizeLayout(const std::string& text) const;
    bool Has(std::string_view key) const { return _texts.contains(key); }

  private:
    std::string_view FindText(std::string_view key) const;

    std::map<std::string, std::string, std::less<>> _texts;
};

// The text of a key with its numbered places filled: Localize("NUM_GOLD_WITH_UNIT", gold).
template <class... Arguments>
std::string Localize(std::string_view key, const Arguments&... arguments) {
    std::string text = LanguageManager::Instance().LocalizeText(key, true);
    if constexpr (sizeof...(arguments) == 0)
        return text;
    else
        return Format(text, arguments...);
}

}  // namespace rosarium
