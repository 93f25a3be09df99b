#pragma once

#include "engine/markup/Markup.h"

namespace engine::markup {

struct Token {
    enum class Kind { Sign, Name, Number, Text, Color, End };

    Kind kind = Kind::End;
    char sign = 0;  // one of { } ( ) : , +
    Place place;
    double number = 0;
    engine::Color color;
    std::string_view text;  // of a Text what it says, of the others what stands in the file

    bool Is(char wanted) const { return kind == Kind::Sign && sign == wanted; }
};

// Cuts the document's source into tokens, the last one an End. What cannot be read becomes a problem of the
// document.
std::vector<Token> Tokenize(Document& document);

}  // namespace engine::markup
