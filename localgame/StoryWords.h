#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace localgame {

// What a writer calls the things that a ticket knows by number.
using Numbers = std::map<std::string_view, int>;

inline const Numbers placeWords{{"center", 1}, {"left", 2}, {"right", 3}};
inline const Numbers entranceWords{{"show", 1},      {"fade-in", 3},   {"from-right", 5},
                                   {"from-left", 6}, {"from-top", 7},  {"from-bottom", 8},
                                   {"zoom-in", 13},  {"zoom-out", 14}, {"jump", 15}};
inline const Numbers exitWords{{"hide", 2},     {"fade-out", 4}, {"to-right", 9},
                               {"to-left", 10}, {"to-top", 11},  {"to-bottom", 12}};
inline const Numbers slideWords{{"slide-center", 16}, {"slide-left", 17}, {"slide-right", 18}};
inline const Numbers gestureWords{{"nod", 1},     {"startle", 2}, {"bump", 3},   {"roll", 4},
                                  {"stagger", 5}, {"shock", 6},   {"tremble", 7}};
inline const Numbers backgroundWords{
    {"show", 1}, {"hide", 2}, {"fade-in", 3}, {"fade-out", 4}, {"white-out", 5}};
inline const Numbers cutinWords{{"at-once", 0},     {"show", 1},       {"hide", 2},      {"fade-in", 3},
                                {"fade-out", 4},    {"from-right", 5}, {"from-left", 6}, {"from-top", 7},
                                {"from-bottom", 8}, {"to-right", 9},   {"to-left", 10},  {"to-top", 11},
                                {"to-bottom", 12}};
inline const Numbers musicWords{{"at-once", 1}, {"fade-in", 2}, {"fade-out", 3}, {"stop", 4}};
inline const Numbers shakeWords{{"turn", 1}, {"pulse", 2}, {"grow", 3}};

// The words of one direction. Each Take removes what it has understood, so that what is left over is a
// mistake.
class Words {
  public:
    explicit Words(std::string_view line);  // "what stands in quotes" is one word

    bool IsEmpty() const { return _words.empty(); }
    const std::vector<std::string>& Left() const { return _words; }

    std::string TakeFirst(std::string_view what);
    bool Take(std::string_view word);
    std::optional<int> Take(const Numbers& known);
    std::optional<double> TakeNumber();
    // What stands behind a word, such as "after 2" or "pan left right 6"; empty when the word is missing.
    std::vector<std::string> TakeBehind(std::string_view word, size_t count);

  private:
    std::vector<std::string> _words;
};

double ReadNumber(const std::string& word);

}  // namespace localgame
