/*
 * Drives the game by SDL's events and the real clock. Each round of RunLoop waits until the next
 * frame is due, hands on all waiting events and has Pacer run one game frame, until asksForEnd is
 * set. Pacer decides whether that frame may draw and when the next is due. Input, Stage, Pace and
 * AppEvents are shared with the game through Game::Keep, so game code can change the pace or end
 * the loop.
 */
#include "engine/loop/Loop.h"

#include <SDL.h>

#include <chrono>
#include <memory>
#include <optional>
#include <thread>

#include "engine/input/Input.h"

namespace engine {
namespace {

// Only keys that edit or move; written characters arrive as SDL_TEXTINPUT instead.
std::optional<Key> KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        default: return {};
    }
}

bool Pastes(const SDL_Keysym& key) { return key.sym == SDLK_v && (key.mod & KMOD_CTRL); }

void HandOn(const SDL_Event& event, Game& game, Display& display) {
    Input& input = game.Keep<Input>();
    AppEvents& app = game.Keep<AppEvents>();
    // SDL counts window units from the top, the input pixels from the bottom. With a density of 2
    // and a height of 1600, the point (50, 100) becomes (100, 1400).
    auto place = [&](float x, float y) {
        return Vector2{x * display.Density(), display.Height() - y * display.Density()};
    };
    switch (event.type) {
        // Only a flag: the frame of this round still runs before the loop ends.
        case SDL_QUIT: app.asksForEnd = true; break;
        case SDL_MOUSEMOTION: input.Move(place(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            // The position goes first, so that the press counts where it happened even if no
            // motion came before it.
            input.Move(place(event.button.x, event.button.y));
            input.SetDown(event.type == SDL_MOUSEBUTTONDOWN);
            break;
        case SDL_MOUSEWHEEL: input.Turn(event.wheel.preciseY); break;
        case SDL_TEXTINPUT: input.Type(event.text.text); break;
        case SDL_TEXTEDITING: input.Compose(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:
            input.Compose(event.editExt.text);
            // The extended event's text is allocated by SDL and belongs to whoever takes the
            // event; that of SDL_TEXTEDITING lies in the event itself.
            SDL_free(event.editExt.text);
            break;
        case SDL_KEYDOWN:
            // The phone's back key; Escape stands for it on a keyboard.
            if (event.key.keysym.sym == SDLK_AC_BACK || event.key.keysym.sym == SDLK_ESCAPE) {
                input.PressBack();
            } else if (Pastes(event.key.keysym)) {
                input.Type(CopiedText());
            } else if (auto key = KeyOf(event.key.keysym.sym)) {
                input.Press(*key);
            }
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
                game.Keep<Stage>().SetScreenSize({float(display.Width()), float(display.Height())});
            } else if (event.window.event == SDL_WINDOWEVENT_EXPOSED) {
                // The window's content may be lost although nothing in the game has changed, so a
                // new picture has to be asked for.
                game.MarkChanged();
            } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
                app.onFocus(true);
            } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                app.onFocus(false);
            }
            break;
        case SDL_RENDER_DEVICE_RESET:
            // The phone has taken the drawing context and given a new one.
            game.Keep<Stage>().GetRenderer()->Restore();
            game.MarkChanged();
            break;
        case SDL_APP_DIDENTERBACKGROUND: app.onPause(true); break;
        case SDL_APP_DIDENTERFOREGROUND: app.onPause(false); break;
        case SDL_APP_LOWMEMORY: app.onLowMemory(); break;
        default: break;
    }
}

// Where the node lies in the window, in its own units.
SDL_Rect PlaceInWindow(Node& node, Display& display) {
    Canvas* canvas = node.GetAbove<Canvas>();
    Camera& camera = canvas ? canvas->GetCamera() : Game::Current().Keep<Stage>().ScreenCamera();
    auto corners = node.WorldCorners();
    Vector2 upper = camera.ToScreen(corners[1]), lower = camera.ToScreen(corners[3]);
    auto units = [&](float pixels) { return int(pixels / display.Density()); };
    // Corner 1 serves as upper left and corner 3 as lower right. With a density of 2 and a height
    // of 1600, (100, 1000) and (500, 920) give x 50, y 300, width 200 and height 40.
    return {units(upper.x), units(display.Height() - upper.y), units(lower.x - upper.x),
            units(upper.y - lower.y)};
}

// The phone's keyboard comes and goes with the selected text field; an input method shows its choices there.
void FollowSelection(Component* selected, Display& display) {
    // The cast of a null pointer is null, so having nothing selected ends text input as well.
    if (!dynamic_cast<Typed*>(selected)) return SDL_StopTextInput();
    SDL_Rect place = PlaceInWindow(selected->GetNode(), display);
    SDL_SetTextInputRect(&place);
    SDL_ClearComposition();  // what the field before has taken does not come once more
    SDL_StartTextInput();
}

}  // namespace

std::string CopiedText() {
    // SDL hands over ownership of this text; it is freed after the returned string has been made
    // from it.
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

// A time already past returns at once, so a late frame is not held up further.
void Pacer::WaitForFrame() const { std::this_thread::sleep_until(_next); }

void Pacer::Frame(bool isSynced) {
    constexpr std::chrono::milliseconds hurriedPause{1};
    Stage& stage = _game.Keep<Stage>();
    Pace& pace = _game.Keep<Pace>();
    auto now = Time::now();
    bool isEarly = now < _nextDrawn;
    int drawn = stage.DrawnFrames();
    // An early frame comes from a hurry: the game moves on, but its picture waits until
    // _nextDrawn.
    if (isEarly) stage.PutOffDrawing();
    // The exchange gives the time since the last frame, drawn or not, and starts the next
    // measurement.
    _game.Frame(std::chrono::duration<double>(now - std::exchange(_last, now)).count());

    // Without a new picture vertical sync doesn't wait.
    bool hasWaited = isSynced && stage.DrawnFrames() != drawn;
    // At least 1, so that zero or a negative rate cannot spoil the division. At 30 the period is
    // about 33 ms.
    auto period = Time::duration(std::chrono::seconds(1)) / std::max(1, pace.framesPerSecond);
    // After a wait for the display the next frame is due at once, since the next sync sets the
    // pace. Early frames leave _nextDrawn alone, so a hurry does not push the picture back.
    if (!isEarly) _nextDrawn = hasWaited ? now : now + period;
    // A hurry holds for one frame and must be set anew. With a picture due in 20 ms the next frame
    // comes after 1 ms, with one due in half a millisecond it comes then.
    _next = std::exchange(pace.hurries, false) ? std::min(_nextDrawn, now + hurriedPause) : _nextDrawn;
}

int RunLoop(Game& game, Display& display) {
    Stage& stage = game.Keep<Stage>();
    stage.SetDisplay(&display);
    AppEvents& app = game.Keep<AppEvents>();
    Pace& pace = game.Keep<Pace>();
    Input& input = game.Keep<Input>();
    bool asked = false, synced = false;
    int frames = 0;
    Component* selected = nullptr;
    // Nothing is selected yet, so this ends any text input that SDL has begun by itself.
    FollowSelection(selected, display);
    // Else only the first ten signs of what is being composed would come.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");

    Pacer pacer(game);
    while (!app.asksForEnd) {
        pacer.WaitForFrame();
        // `asked` is the wish and `synced` the display's answer. Comparing with the wish means
        // that a refusal is not tried again each frame.
        if (pace.verticalSync != asked) synced = display.SetVerticalSync(asked = pace.verticalSync);
        SDL_Event event;
        while (display.NextEvent(event)) HandOn(event, game, display);
        pacer.Frame(synced);
        // Looked at after the frame, which may have changed the selection. The old pointer is only
        // compared, never followed, so its component may be gone by now.
        if (std::exchange(selected, input.Selected()) != input.Selected()) FollowSelection(selected, display);
        ++frames;
    }
    // Listeners still find the stage with its display; it is taken away only afterwards.
    app.onQuit();
    stage.SetDisplay(nullptr);
    return frames;
}

}  // namespace engine
