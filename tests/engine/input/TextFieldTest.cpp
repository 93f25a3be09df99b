/*
 * Checks typing into a text field, and how SDL's events become the calls a typed-into component
 * receives. The field tests share a fixture: a tap selects the field, then Type and Press feed
 * play.input and run a frame, after which the text can be compared. The last test goes through a
 * real SDL window and event queue instead, with a Listener selected in place of a field.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/input/TextField.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "tests/Play.h"

using namespace engine;

namespace {

class TextFieldTest : public testing::Test {
  protected:
    // The order of these members matters: view is made by play, and field is looked up in view.
    Play play;
    Node& view = play.Show(R"(
        Fill { size: 400 200
            + TextField { label: _label  severalLines: true  limit: 8 }
            Label { id: _label  stretch: 0  textSize: 30  lineHeight: 40  valign: top  taps: false }
        })");
    TextField& field = *view.Get<TextField>();

    void Type(std::string text) {
        play.input.Type(std::move(text));
        play.Frame();
    }
    void Press(Key key) {
        play.input.Press(key);
        play.Frame();
    }
};

TEST_F(TextFieldTest, TakesLettersWhereTheCaretStands) {
    play.Tap(view);
    Type("あい");
    Press(Key::Enter);
    Type("う");
    Press(Key::Up);
    Type("x");
    // Up kept the column: the caret stood after one letter of the second line and went to after
    // the first letter of the first.
    EXPECT_EQ(field.Text(), "あxい\nう");
    Press(Key::Backspace);
    Press(Key::Down);
    Type("123456789");
    // The limit counts characters, not bytes or lines: three kana and the line break make four, so
    // four of the nine digits fit.
    EXPECT_EQ(field.Text(), "あい\nう1234") << "no more than the limit";
    // Home goes to the start of the whole text, not of the line, as Delete then takes the very
    // first letter.
    Press(Key::Home);
    Press(Key::Delete);
    // What is being composed is no place for the caret.
    play.input.Compose("n");
    play.Frame();
    play.Tap(view);
    Type("な");
    EXPECT_EQ(field.Text(), "ない\nう1234");
}

TEST_F(TextFieldTest, TakesNeitherControlsNorASecondLineWhereItHasOne) {
    play.Tap(view);
    // Holds a tab, a delete character, a carriage return, a line feed and U+0085, which takes two
    // bytes in UTF-8. Of these just the line feed may stay, and only in a field of several lines.
    const std::string pasted = "a\tb\x7F\r\n\u0085c";
    Type(pasted);
    EXPECT_EQ(field.Text(), "ab\nc");
    field.SetText("");
    field.SetSeveralLines(false);
    Type(pasted);
    EXPECT_EQ(field.Text(), "abc");
}

TEST_F(TextFieldTest, IsLeftWhenItStopsWorkingOnly) {
    int left = 0;
    field.onEnd.Subscribe(view, [&](const std::string&) { ++left; });
    play.Tap(view);
    play.input.SetOn(false);
    // This corner lies outside the field, so a tap there ends the typing, unless taps are off.
    play.Tap(Vector2{5, 5});
    EXPECT_EQ(left, 0) << "taps are off";
    play.input.SetOn(true);
    play.Tap(Vector2{5, 5});
    EXPECT_EQ(left, 1);
    play.Tap(view);
    field.SetInteractable(false);
    play.Frame();
    // Switching the field off has already ended the typing, so this letter must go nowhere and the
    // count must stay at 2.
    Type("a");
    EXPECT_EQ(left, 2);
    field.SetInteractable(true);
    play.Tap(view);
    view.SetActive(false);
    play.Frame();
    EXPECT_EQ(left, 3);
    EXPECT_FALSE(play.input.Selected()) << "the phone's keyboard goes";
    EXPECT_EQ(field.Text(), "");
}

TEST_F(TextFieldTest, TheBackKeyFirstEndsTheTyping) {
    int heard = 0;
    play.input.onBack.Subscribe(view, [&] { ++heard; });
    play.Tap(view);
    Type("あ");
    // While something is selected the back key is used up by leaving it; the next press reaches
    // onBack. The text typed so far stays.
    play.input.PressBack();
    play.Frame();
    EXPECT_FALSE(play.input.Selected());
    EXPECT_EQ(heard, 0);
    play.input.PressBack();
    play.Frame();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(field.Text(), "あ");
}

// Keeps the last text and the last composition it was handed, so that a test can compare what came
// through the loop.
class Listener : public Component, public Typed {
  public:
    void OnText(const std::string& text) override { typed = text; }
    void OnComposing(const std::string& text) override { composed = text; }
    std::string typed, composed;
};
REGISTER_COMPONENT(Listener);

TEST(Loop, HandsOnLongCompositionsAndWhatIsPasted) {
    // SDL chooses its video driver when video starts, so this has to come before the window is
    // opened.
    SDL_setenv("SDL_VIDEODRIVER", "offscreen", 1);
    OpenedDisplay opened = OpenWindow("test", 20, 10);
    ASSERT_TRUE(opened.display) << opened.error;
    Game game;
    Listener& listener = game.SceneRoot().AddChild().Add<Listener>();
    game.Keep<Input>().Select(&listener);
    // Fourteen characters of three bytes make 42 bytes, more than the 32 that SDL's plain editing
    // event can hold, hence the extended event below.
    const std::string text = "宵の月に薔薇の花が咲いている";
    SDL_Event composing{}, quit{.type = SDL_QUIT};
    // By SDL's rules the receiver of this event frees its text with SDL_free, so the text must
    // come from SDL's own allocator.
    composing.editExt = {.type = SDL_TEXTEDITING_EXT,
                         .timestamp = 0,
                         .windowID = 0,
                         .text = SDL_strdup(text.c_str()),
                         .start = 0,
                         .length = 0};
    SDL_PushEvent(&composing);
    SDL_SetClipboardText("K7TQ2");
    SDL_Event pasting{};
    pasting.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_v, .mod = KMOD_LCTRL}};
    SDL_PushEvent(&pasting);
    // The queue keeps its order: quit goes last, so that the composition and the paste are handled
    // before RunLoop returns.
    SDL_PushEvent(&quit);
    RunLoop(game, *opened.display);
    EXPECT_EQ(listener.composed, text);
    EXPECT_EQ(listener.typed, "K7TQ2");
    EXPECT_TRUE(SDL_GetHintBoolean(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, SDL_FALSE));
}

}  // namespace
