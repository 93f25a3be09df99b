#pragma once

#include <fmt/format.h>

#include <charconv>
#include <map>
#include <string>

#include "foundations/Option.h"

namespace rosarium {

// A text or a number, kept as it is read.
struct ParamValue {
    ParamValue() = default;
    template <class T>
    ParamValue(const T& value) : Value(fmt::to_string(value)) {}

    // None when it is no such number.
    Option<int> AsInt() const { return As<int>(); }
    Option<float> AsFloat() const { return As<float>(); }

    std::string Value;

  private:
    template <class T>
    Option<T> As() const {
        T number{};
        const char* end = Value.data() + Value.size();
        auto [stop, error] = std::from_chars(Value.data(), end, number);
        if (error != std::errc() || stop != end) return {};
        return number;
    }
};

// Values that story texts name between two percent signs, such as the player's "NAME".
using BlackBoard = std::map<std::string, ParamValue>;

// A text of a ticket as it is read. \n in it breaks the line; blank lines and breaks at the end are dropped.
// A name that the board lacks leaves nothing, two signs in a row leave one.
std::string NovelString(const std::string& text, const BlackBoard& parameters);

// How many letters of a text are to be seen, as it is typed.
class Typematic {
  public:
    explicit Typematic(const std::string& message = {});

    bool IsBusy() const { return _isBusy; }
    int NumLetters() const { return _numLetters; }
    // Without a time for each letter all are seen at once.
    void Update(float deltaTime, float secPerLetter);
    void Flush();

  private:
    int _length = 0;  // without line breaks
    int _numLetters = 0;
    float _elapsed = 0;
    bool _isBusy = false;
    bool _isFirst = true;
};

}  // namespace rosarium
