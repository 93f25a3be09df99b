/*
 * Turns raw story texts into what is shown, and counts how many letters of a text are visible
 * while it is typed. NovelString makes real line breaks first, then fills in names, then drops
 * blank lines, so that breaks brought in by a value are tidied as well. Typematic keeps no text,
 * only its length and a count that Update raises until it reaches that length.
 */
#include "story/driver/NovelText.h"

#include <algorithm>
#include <utility>

#include "engine/text/Utf8.h"
#include "foundations/ReplaceAll.h"

namespace rosarium {
namespace {

std::string BreakLines(std::string text) { return ReplaceAll(std::move(text), "\\n", "\n"); }

// A sign opens a name only if another sign follows before any blank or the end: in "5% off,
// %NAME%" the first stays as it is. Bytes are compared unsigned, or those of multi-byte letters
// could count as blanks.
std::string FillInNames(const std::string& text, const BlackBoard& parameters) {
    auto endsName = [](unsigned char character) { return character == '%' || character <= ' '; };
    std::string filled;
    for (auto at = text.begin(); at != text.end(); ++at) {
        auto end = *at == '%' ? std::find_if(at + 1, text.end(), endsName) : text.end();
        if (end == text.end() || *end != '%') {
            filled += *at;
            continue;
        }
        auto value = parameters.find(std::string(at + 1, end));
        if (value != parameters.end()) filled += value->second.Value;
        if (end == at + 1) filled += '%';
        at = end;
    }
    return filled;
}

}  // namespace

std::string NovelString(const std::string& text, const BlackBoard& parameters) {
    std::string result;
    for (char character : FillInNames(BreakLines(text), parameters)) {
        bool isBlankLine = character == '\n' && result.ends_with('\n');
        if (!isBlankLine) result += character;
    }
    // Runs of breaks are already down to one, so a single pop is enough.
    if (result.ends_with('\n')) result.pop_back();
    return result;
}

Typematic::Typematic(const std::string& message) {
    for (std::string_view rest = message; !rest.empty();)
        if (TakeCharacter(rest) != '\n') ++_length;
    _isBusy = _length > 0;
}

void Typematic::Update(float deltaTime, float secPerLetter) {
    if (!_isBusy || secPerLetter <= 0) {
        Flush();
        return;
    }
    if (std::exchange(_isFirst, false)) return;
    _elapsed += deltaTime;
    int newLetters = static_cast<int>(_elapsed / secPerLetter);
    if (newLetters == 0) return;
    // The rest counts towards the next letter: at 0.05 a letter, 0.12 seconds give two letters and
    // keep 0.02.
    _elapsed -= newLetters * secPerLetter;
    // The first letter does not come alone.
    _numLetters = std::max(_numLetters, 1) + newLetters;
    _isBusy = _numLetters < _length;
}

void Typematic::Flush() {
    _numLetters = _length;
    _isBusy = false;
}

}  // namespace rosarium
