/*
 * Splits a direction into words and lets handlers pick them out. Most Takes find their word
 * anywhere in the line, so writers are free in the order, while TakeFirst gives whatever stands
 * first and suits names once the known words are gone.
 */
#include "localgame/StoryWords.h"

#include <fmt/format.h>

#include <cstdlib>
#include <stdexcept>

namespace localgame {
namespace {

// The whole word has to be a number: "-3" and "2.5" are, "2s" is not. strtod also stops at the end
// of an empty word, hence the extra check.
std::optional<double> AsNumber(const std::string& word) {
    char* end = nullptr;
    double number = std::strtod(word.c_str(), &end);
    return !word.empty() && *end == '\0' ? std::optional(number) : std::nullopt;
}

}  // namespace

double ReadNumber(const std::string& word) {
    if (auto number = AsNumber(word)) return *number;
    throw std::runtime_error(fmt::format("'{}' should be a number", word));
}

Words::Words(std::string_view line) {
    while (!line.empty()) {
        size_t skip = std::min(line.find_first_not_of(' '), line.size());
        line.remove_prefix(skip);
        if (line.empty()) break;
        bool isQuoted = line.front() == '"';
        size_t end = std::min(line.find(isQuoted ? '"' : ' ', 1), line.size());
        // From "a b" in quotes the word a b is cut, without its marks. If the closing mark is
        // missing, the word runs to the end of the line.
        _words.emplace_back(line.substr(isQuoted, end - isQuoted));
        line.remove_prefix(std::min(end + isQuoted, line.size()));
    }
}

std::string Words::TakeFirst(std::string_view what) {
    if (_words.empty()) throw std::runtime_error(fmt::format("{} is missing", what));
    std::string first = _words.front();
    _words.erase(_words.begin());
    return first;
}

bool Words::Take(std::string_view word) { return std::erase(_words, word) > 0; }

// The first known word in the line wins; a second, as in "left right", is left over.
std::optional<int> Words::Take(const Numbers& known) {
    auto word = std::ranges::find_if(_words, [&](auto& candidate) { return known.contains(candidate); });
    if (word == _words.end()) return std::nullopt;
    int number = known.at(*word);
    _words.erase(word);
    return number;
}

std::optional<double> Words::TakeNumber() {
    auto word = std::ranges::find_if(_words, [](auto& candidate) { return AsNumber(candidate).has_value(); });
    if (word == _words.end()) return std::nullopt;
    double number = *AsNumber(*word);
    _words.erase(word);
    return number;
}

std::vector<std::string> Words::TakeBehind(std::string_view word, size_t count) {
    auto found = std::ranges::find(_words, word);
    if (found == _words.end()) return {};
    auto end = found + 1 + static_cast<ptrdiff_t>(count);
    // A missing word is allowed and gives an empty result, but one with too little behind it is a
    // mistake.
    if (end > _words.end()) throw std::runtime_error(fmt::format("{} words belong behind '{}'", count, word));
    std::vector<std::string> behind(found + 1, end);
    _words.erase(found, end);
    return behind;
}

}  // namespace localgame
