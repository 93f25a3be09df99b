/*
 * Builds the tree of a layout text by recursive descent, and puts what is wrong into a list of
 * problems instead of stopping. Parse first gives the text a fixed home in the document, then
 * Parser cuts it into tokens and walks them once, looking one token past the current one to tell
 * properties, blocks and values apart. A mistake is noted and reading goes on at a likely next
 * place. The problems are sorted at the end, as they are not found in the order of the file.
 */
#include "engine/markup/Markup.h"

#include <fmt/format.h>

#include "engine/markup/Lexer.h"

namespace engine::markup {
namespace {

// Bounds the recursion of ReadBlock. The root is at depth 0, so a block at depth 63 is still read
// and one at 64 is skipped.
constexpr int Deepest = 64;

class Parser {
  public:
    explicit Parser(Document& document) : _document(document), _tokens(Tokenize(document)) {}

    // Looks for the first '{' and takes the token before it as the root's name. In `Name {` that
    // leaves _at at 1; any other position is a problem, but the block is read all the same.
    void Run() {
        while (!Peek().Is('{') && Peek().kind != Token::Kind::End) ++_at;
        if (Peek().kind == Token::Kind::End) {
            Complain(_tokens[0].place, "a file holds one block: Name {{ … }}");
            return;
        }
        if (_at != 1 || _tokens[0].kind != Token::Kind::Name) {
            Complain(_tokens[0].place, "a file begins with its one block: Name {{ … }}");
        }
        if (_at > 0) _document.root = Begin(_tokens[_at - 1]);
        ReadBlock(_document.root, 0);
        if (Peek().kind == Token::Kind::End) return;
        Complain(Peek().place, "'{}' is closed before this: is there a '}}' too many?", _document.root.name);
        // After a '}' too many the rest is still read into the root, so that its problems are told
        // too. ReadItem stops before a '}' without taking it, so the loop must take it here or it
        // would stand still.
        while (Peek().kind != Token::Kind::End) {
            if (!Take('}')) ReadItem(_document.root, 0);
        }
    }

  private:
    // Past the end this gives the last token again, the End, so looking ahead needs no check of
    // the size.
    const Token& Peek(size_t ahead = 0) const { return _tokens[std::min(_at + ahead, _tokens.size() - 1)]; }
    const Token& Next() { return _tokens[std::min(_at++, _tokens.size() - 1)]; }
    bool Take(char sign) {
        if (!Peek().Is(sign)) return false;
        ++_at;
        return true;
    }
    // Needs at least one token taken before, as it looks at _tokens[_at - 1].
    bool OnLineOfLast(const Token& token) const { return token.place.line == _tokens[_at - 1].place.line; }

    static Block Begin(const Token& name) { return {.name = name.text, .place = name.place}; }

    // From the '{' on, which may be missing, to the '}'.
    void ReadBlock(Block& block, int depth) {
        Place open = Peek().place;
        Take('{');
        if (depth >= Deepest) {
            Complain(open, "blocks stand more than {} deep in each other", Deepest);
            // The block's contents are passed over without being parsed, so they add no problems
            // of their own.
            SkipBlock();
            return;
        }
        while (!Peek().Is('}') && Peek().kind != Token::Kind::End) ReadItem(block, depth);
        if (!Take('}')) Complain(open, "the '{{' of '{}' is never closed", block.name);
        FindTwins(block);
    }

    void SkipBlock() {
        // Counting starts at 1 for the '{' that ReadBlock has taken. In `a { } }` it goes 1, 2, 1,
        // 0, and _at ends behind the last '}'.
        for (int open = 1; open > 0 && Peek().kind != Token::Kind::End; ++_at) {
            open += Peek().Is('{') ? 1 : Peek().Is('}') ? -1 : 0;
        }
    }

    void ReadItem(Block& block, int depth) {
        bool component = Take('+');
        // The reference stays good while _at moves on, because _tokens does not change after the
        // constructor.
        const Token& name = Peek();
        if (name.kind != Token::Kind::Name) {
            Complain(name.place, "a property or a block should begin here, not {}", Quote(name));
            SkipToItem(depth);
            return;
        }
        ++_at;
        // A '+' makes it a block even where no '{' follows; ReadBlock does without the brace once
        // the problem is noted.
        if (component || Peek().Is('{') || MissesBrace()) {
            if (!Peek().Is('{')) Complain(name.place, "'{{' is missing after '{}'", name.text);
            std::vector<Block>& list = component ? block.components : block.children;
            // The new block may be filled in place: the recursion grows only lists inside it, not
            // the list that holds it.
            ReadBlock(list.emplace_back(Begin(name)), depth + 1);
        } else if (Peek().Is(':') || (StartsValue(false) && OnLineOfLast(Peek()))) {
            // `width 5` is read as `width: 5`, with a problem. The value must be on the name's
            // line, or the next line's item would be taken for it.
            if (!Take(':')) Complain(name.place, "':' is missing after '{}'", name.text);
            Property property{name.text, name.place};
            ReadValues(property, depth);
            // A property without values is dropped, which keeps the rule that one in the tree has
            // at least one.
            if (!property.values.empty()) block.properties.push_back(std::move(property));
        } else {
            Complain(name.place, "'{}' stands alone: a property goes on with ':', a block with '{{'",
                     name.text);
        }
    }

    // `Label id: _title }`
    bool MissesBrace() const {
        // The line matters: a name alone on its line, with `id: 3` on the next, is a lone name
        // before a property and not an unopened block.
        return Peek().kind == Token::Kind::Name && Peek(1).Is(':') && OnLineOfLast(Peek());
    }

    // To what looks like the next item, past a nameless block.
    void SkipToItem(int depth) {
        // The first token is passed before the end is tested, so a bad one cannot stop the parser
        // for good. In `5 width: 3` the 5 is skipped and reading goes on at `width`.
        do {
            if (Peek().Is('{')) {
                // Read only for its problems and then thrown away; the depth still counts, so the
                // limit holds here too.
                Block nameless;
                ReadBlock(nameless, depth + 1);
                return;
            }
            if (Peek().Is('}') || Peek().kind == Token::Kind::End) return;
            ++_at;
        } while (OnLineOfLast(Peek()) &&
                 !(Peek().kind == Token::Kind::Name && (Peek(1).Is(':') || Peek(1).Is('{'))));
    }

    // Values end with their line, or where the next item begins; after a ',' they go on in any case.
    void ReadValues(Property& property, int depth) {
        bool needed = true, afterComma = false;
        // `size: 3, 4` and `size: 3 4` both give two values. The comma makes the next one needed,
        // which also lets it stand on a later line.
        while (needed || (StartsValue(false) && OnLineOfLast(Peek()))) {
            if (!StartsValue(needed) || !(afterComma || OnLineOfLast(Peek()))) {
                // Values read before the problem stay: `size: 3,` with nothing after it keeps the
                // 3.
                Complain(property.place, "'{}' has no value{}", property.name,
                         afterComma ? " after its ','" : "");
                return;
            }
            property.values.push_back(ReadValue(depth));
            needed = afterComma = Take(',');
        }
    }

    // A block is a value only where one is needed, else it is the next child.
    bool StartsValue(bool needed) const {
        const Token& token = Peek();
        // A name before ':' is the next property. `Image {` is a value right after `icon:` or a
        // comma, but after a finished value it begins a child.
        if (token.kind == Token::Kind::Name) return !Peek(1).Is(':') && (needed || !Peek(1).Is('{'));
        return token.kind != Token::Kind::Sign && token.kind != Token::Kind::End;
    }

    Value ReadValue(int depth) {
        const Token& name = Peek();
        Value value = ReadPlainValue();
        // Only a plain name can go on as a block or a call; `true` and `false` have become flags
        // by now.
        if (value.kind != Value::Kind::Name) return value;
        if (Peek().Is('{')) {
            value.kind = Value::Kind::Block;
            value.block = std::make_unique<Block>(Begin(name));
            ReadBlock(*value.block, depth + 1);
        } else if (Take('(')) {
            value.kind = Value::Kind::Call;
            // Arguments are plain values, so a call inside a call ends the list and is a problem.
            // Commas are optional, and line ends do not count.
            while (StartsValue(false)) {
                value.arguments.push_back(ReadPlainValue());
                Take(',');
            }
            if (!Take(')')) Complain(name.place, "the '(' of '{}' is never closed", name.text);
        }
        return value;
    }

    Value ReadPlainValue() {
        const Token& token = Next();
        Value value{.place = token.place, .number = token.number, .color = token.color, .text = token.text};
        switch (token.kind) {
            case Token::Kind::Number: value.kind = Value::Kind::Number; break;
            case Token::Kind::Text: value.kind = Value::Kind::Text; break;
            case Token::Kind::Color: value.kind = Value::Kind::Color; break;
            // Callers have checked StartsValue, so only a Name gets here. A quoted "true" is a
            // Text and stays one.
            default:
                value.flag = token.text == "true";
                if (value.flag || token.text == "false") value.kind = Value::Kind::Flag;
        }
        return value;
    }

    void FindTwins(const Block& block) {
        std::vector<const Property*> sorted;
        for (const Property& property : block.properties) sorted.push_back(&property);
        // Sorting by name, then place, puts equal names side by side in the order of the file. The
        // first is accepted and each later one reported, so three give two problems. Only pointers
        // are sorted; the block keeps its order.
        std::ranges::sort(sorted, {}, [](const Property* p) { return std::pair(p->name, p->place); });
        for (size_t i = 1; i < sorted.size(); ++i) {
            if (sorted[i]->name != sorted[i - 1]->name) continue;
            Complain(sorted[i]->place, "'{}' stands twice in '{}'", sorted[i]->name, block.name);
        }
    }

    static std::string Quote(const Token& token) {
        if (token.kind == Token::Kind::End) return "the end of the file";
        return token.kind == Token::Kind::Text ? "a text" : fmt::format("'{}'", token.text);
    }

    template <typename... Arguments>
    void Complain(Place place, fmt::format_string<Arguments...> format, Arguments&&... arguments) {
        // Messages without arguments pass through format as well, so a literal brace is doubled in
        // them too.
        _document.problems.push_back({place, fmt::format(format, std::forward<Arguments>(arguments)...)});
    }

    Document& _document;
    std::vector<Token> _tokens;
    size_t _at = 0;
};

void SortProblems(std::vector<Problem>& problems) {
    // The text decides between problems at one place, since this sort does not keep the order of
    // equals.
    std::ranges::sort(problems, {}, [](const Problem& p) { return std::tie(p.place, p.text); });
}

}  // namespace

const Property* Block::Find(std::string_view property) const {
    // The pointer leads into `properties`, so it is good only until that vector changes.
    auto found = std::ranges::find(properties, property, &Property::name);
    return found == properties.end() ? nullptr : &*found;
}

Document Parse(std::string text) {
    // The string sits behind a pointer because a short one may keep its characters inside itself:
    // moving it would break the views in the tree, while moving the document does not.
    Document document{.source = std::make_unique<const std::string>(std::move(text))};
    Parser(document).Run();
    SortProblems(document.problems);
    return document;
}

std::string Report(std::string_view file, std::vector<Problem> problems) {
    // Sorts its own copy, so the caller's list stays as it was.
    SortProblems(problems);
    std::string report;
    for (const Problem& problem : problems) {
        if (!report.empty()) report += '\n';
        report += fmt::format("{}:{}:{}: {}", file, problem.place.line, problem.place.column, problem.text);
    }
    return report;
}

std::string_view Describe(Value::Kind kind) {
    switch (kind) {
        case Value::Kind::Number: return "a number";
        case Value::Kind::Text: return "a text";
        case Value::Kind::Flag: return "true or false";
        case Value::Kind::Name: return "a name";
        case Value::Kind::Color: return "a colour";
        case Value::Kind::Call: return "a call";
        case Value::Kind::Block: break;
    }
    return "a block";
}

}  // namespace engine::markup
