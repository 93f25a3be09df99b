/*
 * Runs a game inside a test: it advances frames, plays the finger on the input and reads back what
 * is shown. All waiting and touching goes through Frame, so game time moves only as far as a test
 * asks. Every Play draws on one shared offscreen display, which belongs to one stage at a time.
 * Errors logged meanwhile are gathered and fail the test at the end unless TakeErrors fetched
 * them.
 */
#include "tests/Play.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/Log.h"
#include "engine/graphics/Renderer.h"
#include "engine/view/Camera.h"
#include "engine/view/Group.h"
#include "foundations/Random.h"
#include "tests/KeepPicture.h"

using namespace engine;

namespace {

// Opening one takes a while, and every test can use the same.
Display& SharedDisplay(Vector2 screen) {
    // Opened once, at the size the first caller wants; the Resize below fits it to each later one.
    static OpenedDisplay opened = OpenOffscreen(int(screen.x), int(screen.y));
    if (!opened.display) throw std::runtime_error("no display: " + opened.error);
    // Tests of the renderer have had contexts of their own since.
    opened.display->RenewContext();
    opened.display->Resize(int(screen.x), int(screen.y));
    return *opened.display;
}

}  // namespace

Play::Play(Vector2 screen)
    : stage(game.Keep<Stage>()),
      input(game.Keep<Input>()),
      layouts(game.Keep<Layouts>()),
      _display(SharedDisplay(screen)),
      _errorLog([this](LogLevel level, std::string_view, std::string_view text) {
          if (level == LogLevel::Error) _errors.emplace_back(text);
      }) {
    PlaySeen();
    game.Keep<rosarium::RandomSource>().seed(7);  // each run takes the same course
}

Play::~Play() {
    // Only errors that nobody took are left here.
    for (auto& error : _errors) ADD_FAILURE() << "logged: " << error;
    stage.SetDisplay(nullptr);
    // Another Play may have taken the display over since, and then keeps it.
    if (_onDisplay == this) _onDisplay = nullptr;
}

Play* Play::_onDisplay = nullptr;

void Play::PlaySeen() {
    if (_onDisplay != this) {
        // The former holder has to let go first, as two stages must not share the display.
        if (_onDisplay) _onDisplay->stage.SetDisplay(nullptr);
        _onDisplay = this;
        stage.SetDisplay(&_display);
    }
    stage.SetUnseen(false);
}

std::vector<std::string> Play::TakeErrors() { return std::exchange(_errors, {}); }

void Play::Frame(int count, double seconds) {
    for (int i = 0; i < count; ++i) {
        game.Frame(seconds);
        // Gives background work up to 20000 pauses of 1 ms. The frames between them last 0 s, so
        // its results are taken in while the game's clock stands still.
        for (int ms = 0; isBusy && isBusy() && ms < 20000; ++ms) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            game.Frame(0);
        }
    }
}

void Play::Wait(double seconds) {
    // The small subtraction keeps rounding from adding a frame: a quotient of 30.0000000001 gives
    // 30, not 31. Late frames come on top of these.
    for (int left = int(std::ceil(seconds / frameSeconds - 1e-9)); left > 0; --left) {
        Frame();
        while (isLate && isLate()) Frame();
    }
}

bool Play::Until(std::function<bool()> condition, double seconds) {
    for (double end = game.Time().Now() + seconds; game.Time().Now() < end;) {
        // Asked before each frame, so a condition that holds already costs no time.
        if (condition()) return true;
        Frame();
    }
    ADD_FAILURE() << "did not happen within " << seconds << " s";
    return false;
}

// --- fingers ---

void Play::Tap(Vector2 screen) {
    input.Move(screen);
    input.SetDown(true);
    // Press and release each get a frame; without this one the input would be down and up again
    // before the game ran.
    Frame();
    input.SetDown(false);
    Frame();
}

Vector2 Play::WhereIs(Node& node) {
    Camera* camera = &stage.ScreenCamera();
    // A node under a canvas is seen through that canvas's camera, any other through the stage's
    // screen camera.
    if (auto* canvas = node.GetAbove<engine::Canvas>()) camera = &canvas->GetCamera();
    return camera->ToScreen(node.World().Apply(node.LocalRect().Centre()));
}

// Runs frames for as long as the input would drop a touch at this place.
void Play::LookAt(Vector2 screen) {
    while (input.IsDropped(screen)) Frame();
}

void Play::Tap(Node& node) {
    Vector2 place = WhereIs(node);
    LookAt(place);
    Tap(place);
}

void Play::Tap(std::string_view nameOrText) {
    if (Node* node = Find(nameOrText)) return Tap(*node);
    ADD_FAILURE() << "nothing to tap is called " << nameOrText;
}

void Play::Drag(Vector2 from, Vector2 to, int frames) {
    input.Move(from);
    input.SetDown(true);
    Frame();
    for (int i = 1; i <= frames; ++i) {
        // Counting from 1 makes the last step land on the goal: from 0 to 100 in 4 frames it goes
        // 25, 50, 75, 100.
        input.Move(Lerp(from, to, float(i) / frames));
        Frame();
    }
    input.SetDown(false);
    Frame();
}

void Play::Drag(Node& node, Vector2 by, int frames) {
    Vector2 from = WhereIs(node);
    Drag(from, from + by, frames);
}

// --- eyes ---

Node* Play::Find(std::string_view nameOrText) {
    // Within each root a label with exactly this text wins over a node of this name. Names are
    // searched depth first, and an inactive node is passed over with all below it.
    for (Node* root : game.Roots()) {
        for (Graphic* graphic : root->GetAllBelow<Graphic>()) {
            auto* label = dynamic_cast<Label*>(graphic);
            if (label && label->Text() == nameOrText) return &label->GetNode();
        }
        auto find = [&](auto& self, Node& node) -> Node* {
            for (auto& child : node.Children()) {
                if (!child->IsActive()) continue;
                if (child->Name() == nameOrText) return child.get();
                if (Node* found = self(self, *child)) return found;
            }
            return nullptr;
        };
        if (Node* found = find(find, *root)) return found;
    }
    return nullptr;
}

std::vector<std::string> Play::VisibleTexts() {
    std::vector<std::string> texts;
    for (Node* root : game.Roots()) {
        for (Label* label : root->GetAllBelow<Label>()) {
            if (!label->Text().empty()) texts.push_back(label->Text());
        }
    }
    return texts;
}

bool Play::Sees(std::string_view text) {
    for (auto& visible : VisibleTexts()) {
        // A part of a text is enough here, while Find wants the whole.
        if (visible.find(text) != visible.npos) return true;
    }
    return false;
}

Pixels Play::Screen() {
    bool wasUnseen = stage.IsUnseen();
    PlaySeen();
    game.MarkChanged();
    // Draws anew without moving the clock, so that taking a picture doesn't alter the course of
    // the test.
    Frame(1, 0);
    // With more, phones begin to feel it: what is shown together then lies on too many textures.
    constexpr int mostDraws = 20;
    EXPECT_LE(stage.GetRenderer()->Counts().draws, mostDraws);
    Pixels pixels = stage.GetRenderer()->Read(_display.Canvas());
    if (wasUnseen) PlayUnseen();
    return pixels;
}

void Play::Picture(const std::string& name) { KeepPicture(name, EncodePng(Screen())); }

Node& Play::Canvas() {
    // Made on first use, then shared by all that the test shows.
    if (!_canvas) {
        Node& canvas = game.SceneRoot().AddChild("Canvas");
        canvas.Add<engine::Canvas>();
        _canvas = canvas;
    }
    return *_canvas;
}

Node& Play::Show(std::string layout) { return layouts.Read(std::move(layout), "Test")->Make(Canvas()); }
