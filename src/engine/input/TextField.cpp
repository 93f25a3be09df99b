/*
 * Edits a line or several lines of UTF-8 text while Input has this field selected. OnClick asks
 * Input for the selection, which comes back through OnSelected; then OnText, OnComposing and OnKey
 * bring what is typed. Edits of _text by the player end in Changed, which redraws and tells
 * onChanged, and losing the selection tells onEnd. _caretAt counts bytes and must stay at the
 * start of a character, so it moves by Before and After.
 */
#include "engine/input/TextField.h"

#include <algorithm>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "engine/text/Utf8.h"

namespace engine {

REGISTER_COMPONENT(TextField);

namespace {

// Bytes of the form 10xxxxxx continue a character: in "é", stored as C3 A9, place 1 is inside. The
// end of the text is not, which stops the loop in After.
bool IsInside(const std::string& text, size_t place) {
    return place < text.size() && (static_cast<unsigned char>(text[place]) & 0xC0) == 0x80;
}

bool IsControl(char32_t character) { return character < 0x20 || (character >= 0x7F && character < 0xA0); }

int CountCharacters(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) TakeCharacter(text);
    return count;
}

}  // namespace

void TextField::Describe(Description& d) {
    Selectable::Describe(d);
    d.Field("limit", &TextField::SetLimit)
        .Field("severalLines", &TextField::SetSeveralLines)
        .Field("masked", &TextField::_masked)
        .Field("label", &TextField::_label)
        .Field("hint", &TextField::_hint)
        .Field("caret", &TextField::_caret)
        .Event("changed", &TextField::onChanged)
        .Event("end", &TextField::onEnd);
}

void TextField::Start() {
    // The selection may have come before the start, and Show needs it for the caret.
    _selected = GetGame().Keep<Input>().Selected() == this;
    Selectable::Start();
    Show();
}

// Takes the text as it is: the limit and the filter for control characters apply in OnText, and
// onChanged is not told.
void TextField::SetText(std::string text) {
    _text = std::move(text);
    _caretAt = _text.size();
    Show();
}

size_t TextField::Before(size_t place) const {
    if (place == 0) return 0;
    // In "aé", three bytes long, this goes from 3 over 2 to 1.
    do --place;
    while (IsInside(_text, place));
    return place;
}

size_t TextField::After(size_t place) const {
    if (place >= _text.size()) return _text.size();
    do ++place;
    while (IsInside(_text, place));
    return place;
}

void TextField::Show() {
    std::string shown = _text;
    // Only the shown copy gets the unsettled letters; _text waits until they are settled.
    shown.insert(_caretAt, _composing);
    size_t caret = _caretAt + _composing.size();
    if (_masked) {
        // Each star is one byte, so the caret changes from bytes to characters: behind "aé" it
        // goes from 3 to 2. It has to be counted before the stars replace the text.
        caret = CountCharacters(std::string_view(shown).substr(0, caret));
        shown = std::string(CountCharacters(shown), '*');
    }
    if (_hint) _hint->SetActive(shown.empty());
    if (!_label) return;
    _label->SetText(shown);
    if (!_caret) return;
    _caret->SetActive(_selected && _blink < 0.5f);
    // The layout counts from the label's lower left corner.
    Rect box = _label->GetNode().LocalRect();
    Vector2 place = _label->Layout().CaretAt(caret) + Vector2{box.x, box.y};
    _caret->SetWorldPosition({_label->GetNode().ToWorld(place), _caret->WorldDepth()});
}

void TextField::Changed() {
    _blink = 0;
    Show();
    onChanged(_text);
}

void TextField::Update() {
    if (!_selected) return;
    // A field that stops working gives up the selection, and onEnd follows through OnSelected.
    if (!Works()) return GetGame().Keep<Input>().Select(nullptr);
    float before = _blink;
    _blink = std::fmod(_blink + GetGame().Time().Delta(), 1.0f);
    // Redraws only when the blink crosses half a second, not in every frame.
    if ((before < 0.5f) != (_blink < 0.5f)) Show();
}

void TextField::OnClick(const Touch& touch) {
    if (!Works()) return;
    GetGame().Keep<Input>().Select(this);
    if (_label) {
        Rect box = _label->GetNode().LocalRect();
        MoveCaret(_label->GetNode().ToLocal(touch.place) - Vector2{box.x, box.y});
    }
    _blink = 0;
    Show();
}

// To the letter that is seen there; it stays while the label shows something else than the text.
void TextField::MoveCaret(Vector2 inText) {
    if (_masked || !_composing.empty()) return;
    _caretAt = std::min(_label->Layout().SourceAt(inText), _text.size());
}

void TextField::OnSelected(bool selected) {
    _selected = selected;
    // The input method forgets what it has not settled; the player has typed it all the same.
    if (!_composing.empty()) OnText(std::exchange(_composing, {}));
    ShowState();
    Show();
    // Comes last, so that listeners get the text with the settled letters in it.
    if (!selected) onEnd(_text);
}

void TextField::OnText(const std::string& text) {
    // Settled text takes the place of the unsettled. OnSelected passes a moved-out string, since
    // _composing itself would be emptied here before it is read.
    _composing.clear();
    // A limit of 0 means none. With a limit of 5 and three characters there, two more fit; a text
    // already over the limit takes nothing.
    int free = _limit > 0 ? _limit - CountCharacters(_text) : INT32_MAX;
    std::string_view rest = text;
    std::string taken;
    for (; free > 0 && !rest.empty(); --free) {
        char32_t character = TakeCharacter(rest);
        if (!IsControl(character) || (character == '\n' && _severalLines)) AppendCharacter(taken, character);
    }
    _text.insert(_caretAt, taken);
    _caretAt += taken.size();
    Changed();
}

// Unsettled letters neither count against the limit nor reach onChanged.
void TextField::OnComposing(const std::string& text) {
    _composing = text;
    Show();
}

void TextField::Erase(size_t from, size_t to) {
    // Backspace at the beginning and Delete at the end come here with an empty range, and
    // onChanged stays silent.
    if (from == to) return;
    _text.erase(from, to - from);
    _caretAt = from;
    Changed();
}

void TextField::OnKey(Key key) {
    switch (key) {
        case Key::Backspace: return Erase(Before(_caretAt), _caretAt);
        case Key::Delete: return Erase(_caretAt, After(_caretAt));
        case Key::Left: _caretAt = Before(_caretAt); break;
        case Key::Right: _caretAt = After(_caretAt); break;
        case Key::Up:
        case Key::Down: {
            if (!_label || _label->Layout().Lines().empty()) return;
            const TextLayout& layout = _label->Layout();
            float line = layout.Lines()[0].height;
            // Aims at half the letter size above the caret's point, then one line up or down: with
            // size 20 and lines of 24, that is 34 up or 14 down.
            MoveCaret(layout.CaretAt(_caretAt) +
                      Vector2{0, layout.Style().size / 2 + (key == Key::Up ? line : -line)});
            break;
        }
        case Key::Home: _caretAt = 0; break;
        case Key::End: _caretAt = _text.size(); break;
        case Key::Enter:
            if (_severalLines) return OnText("\n");
            return GetGame().Keep<Input>().Select(nullptr);
        // Keeps the text. Giving up the selection also tells Input::Step that the back key has
        // been used, so onBack is not told.
        case Key::Escape: return GetGame().Keep<Input>().Select(nullptr);
        default: return;
    }
    _blink = 0;
    Show();
}

}  // namespace engine
