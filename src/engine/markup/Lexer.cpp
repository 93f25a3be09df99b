/*
 * Splits the text of a document into tokens, each with the place where it begins. Run skips blanks
 * and comments, then reads one token by its first character, until nothing is left. _rest is what
 * is still unread and _place is where it begins, so the two have to move together. Mistakes go
 * into the document's problems and reading goes on. The tokens' texts are views into the
 * document's source or its unescaped strings, so the document must outlive them.
 */
#include "engine/markup/Lexer.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/base/ParseColor.h"
#include "engine/text/Utf8.h"

namespace engine::markup {
namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsNameStart(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }
// Dots, slashes and dashes belong to a word, so "Templates/UI/TalkModal" is one token.
bool IsNamePart(char c) { return IsNameStart(c) || IsDigit(c) || c == '.' || c == '/' || c == '-'; }

class Lexer {
  public:
    explicit Lexer(Document& document) : _document(document), _rest(*document.source) {
        // Drops a UTF-8 byte order mark, which would otherwise be reported as a stray character;
        // columns still start at 1 after it.
        if (_rest.starts_with("\xEF\xBB\xBF")) _rest.remove_prefix(3);
    }

    std::vector<Token> Run() {
        std::vector<Token> tokens;
        // A guess of one token for six bytes; it only saves the list from growing often.
        tokens.reserve(_rest.size() / 6 + 1);
        while (SkipBlank()) {
            Token token{.place = _place};
            if (Read(token)) tokens.push_back(token);
        }
        // The list closes with a token that has nothing but a place, so it is never empty.
        tokens.push_back({.place = _place});
        return tokens;
    }

  private:
    // Whether anything is left.
    bool SkipBlank() {
        constexpr std::string_view WideSpace = "\u3000";
        while (!_rest.empty()) {
            if (_rest[0] == '\n') {
                _rest.remove_prefix(1);
                _place = {_place.line + 1, 1};
            } else if (_rest[0] == ' ' || _rest[0] == '\t' || _rest[0] == '\r') {
                Take(1);
            } else if (_rest.starts_with(WideSpace)) {
                // Three bytes but one column, which is why Take does not fit here.
                _rest.remove_prefix(WideSpace.size());
                ++_place.column;
            } else if (_rest.starts_with("//")) {
                // The line break stays, so that the branch above counts the line. Without one,
                // find gives npos and the minimum is the whole rest.
                _rest.remove_prefix(std::min(_rest.find('\n'), _rest.size()));
            } else {
                return true;
            }
        }
        return false;
    }

    bool Read(Token& token) {
        char c = _rest[0];
        if (std::string_view("{}():,+").find(c) != std::string_view::npos) {
            token.kind = Token::Kind::Sign;
            token.sign = c;
            token.text = Take(1);
        } else if (IsNameStart(c)) {
            token.kind = Token::Kind::Name;
            token.text = TakeWord();
        } else if (IsDigit(c) || c == '-' || c == '.') {
            ReadNumber(token);
        } else if (c == '#') {
            ReadColor(token);
        } else if (c == '"') {
            ReadText(token);
        } else {
            Stray();
            return false;
        }
        return true;
    }

    void ReadNumber(Token& token) {
        token.kind = Token::Kind::Number;
        token.text = TakeWord();
        const char* end = token.text.data() + token.text.size();
        // The whole word must be used up: "12px" stops at the p, and "1e5" at the e because the
        // fixed format knows no exponent. The token is kept even so, and only a problem is added.
        auto [stop, error] = std::from_chars(token.text.data(), end, token.number, std::chars_format::fixed);
        // from_chars also reads "-inf" and "-nan". The comparison is false for both, and for what
        // is too large for the float that the number may be turned into later.
        const bool isFinite = std::abs(token.number) <= std::numeric_limits<float>::max();
        if (!isFinite) token.number = 0;
        if (error != std::errc() || stop != end || !isFinite)
            Complain(token.place, "'{}' is not a number", token.text);
    }

    void ReadColor(Token& token) {
        token.kind = Token::Kind::Color;
        token.text = TakeWord();
        std::optional<engine::Color> color = ParseColor(token.text);
        if (!color) Complain(token.place, "'{}' is not a colour: write #RRGGBB or #RRGGBBAA", token.text);
        // A faulty colour still gives a token, with the default colour.
        token.color = color.value_or(engine::Color());
    }

    void ReadText(Token& token) {
        token.kind = Token::Kind::Text;
        Take(1);
        const char* begin = _rest.data();
        bool escaped = false, good = true;
        // A line break ends the text too, so a forgotten quote spoils no more than its own line.
        while (!_rest.empty() && _rest[0] != '"' && _rest[0] != '\n') {
            // The backslash is taken together with the character after it, so that \" does not end
            // the text. At the end of a line it stands alone.
            if (_rest[0] == '\\' && _rest.size() > 1 && _rest[1] != '\n') {
                escaped = true;
                Take(1);
            }
            size_t before = _rest.size();
            // A broken byte shows as NoCharacter with just one byte taken; more bytes than that
            // are not held against the text.
            if (TakeCharacter(_rest) == NoCharacter && before - _rest.size() == 1) good = false;
            // Columns count characters: one that takes three bytes moves the place by one.
            ++_place.column;
        }
        token.text = {begin, static_cast<size_t>(_rest.data() - begin)};
        if (!good) Complain(token.place, "this text is not UTF-8");
        // Only texts with a backslash are copied; the others stay views into the source.
        if (escaped) token.text = Unescape(token);
        if (_rest.starts_with('"')) {
            Take(1);
        } else {
            Complain(token.place, "this text has no closing '\"' on its line");
        }
    }

    std::string_view Unescape(const Token& token) {
        // The view returned points into this string, so the container must not move its strings
        // when it grows.
        std::string& text = _document.unescaped.emplace_back();
        for (std::string_view rest = token.text; !rest.empty();) {
            char c = rest[0];
            rest.remove_prefix(1);
            if (c != '\\' || rest.empty()) {
                text += c;
                continue;
            }
            char escape = rest[0];
            rest.remove_prefix(1);
            if (escape == 'n') {
                text += '\n';
            } else if (escape == 't') {
                text += '\t';
            } else if (escape == '"' || escape == '\\') {
                text += escape;
            } else if (!(escape == 'u' && UnescapeCode(rest, text))) {
                Complain(token.place,
                         "this text holds an unknown escape: there are \\n \\t \\\" \\\\ and \\u0000");
            }
        }
        return text;
    }

    // Four hexadecimal digits after \u.
    static bool UnescapeCode(std::string_view& rest, std::string& text) {
        uint32_t code = 0;
        std::string_view digits = rest.substr(0, 4);
        auto [stop, error] = std::from_chars(digits.data(), digits.data() + digits.size(), code, 16);
        // Fewer than four digits stop short of data() + 4. The shift catches D800 to DFFF, halves
        // of surrogate pairs that are no characters of their own: D800 >> 11 is 1B, E000 >> 11 is
        // 1C.
        if (error != std::errc() || stop != digits.data() + 4 || code >> 11 == 0x1B) return false;
        rest.remove_prefix(4);
        AppendCharacter(text, code);
        return true;
    }

    // One problem a line is enough: what follows a stray character is seldom better.
    void Stray() {
        std::string_view before = _rest;
        // Takes a whole character, so that one of several bytes is shown in full and is not met
        // again byte by byte.
        bool known = TakeCharacter(_rest) != NoCharacter;
        std::string_view character = before.substr(0, before.size() - _rest.size());
        // Lines count from 1 and _strayLine starts at 0, so the first line is reported too.
        if (_strayLine != _place.line) {
            // Control characters are not printed into the report. Without the cast, bytes from
            // 0x80 on could be negative and pass for such.
            if (known && static_cast<unsigned char>(character[0]) >= ' ') {
                Complain(_place, "'{}' has no meaning here", character);
            } else {
                Complain(_place, "this is not text");
            }
        }
        _strayLine = _place.line;
        ++_place.column;
    }

    std::string_view TakeWord() {
        size_t length = 1;
        // The first character is taken unseen, as it may be a # that is no name part. A slash is
        // one, but two begin a comment: "12//wide" gives "12".
        while (length < _rest.size() && IsNamePart(_rest[length]) && !_rest.substr(length).starts_with("//"))
            ++length;
        return Take(length);
    }

    // Only for what is plain ASCII.
    std::string_view Take(size_t length) {
        std::string_view taken = _rest.substr(0, length);
        _rest.remove_prefix(length);
        // Bytes are counted as columns, which holds only while each character is one byte.
        _place.column += static_cast<int>(length);
        return taken;
    }

    template <typename... Arguments>
    void Complain(Place place, fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        _document.problems.push_back({place, fmt::format(format, std::forward<Arguments>(arguments)...)});
    }

    Document& _document;
    std::string_view _rest;
    Place _place{1, 1};
    int _strayLine = 0;
};

}  // namespace

std::vector<Token> Tokenize(Document& document) { return Lexer(document).Run(); }

}  // namespace engine::markup
