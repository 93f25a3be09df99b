/*
 * Measures three costs of a scene: stepping many waiting routines, building nodes from a layout
 * text, and frames of a standing against a scrolling list. The first two run against a bare
 * coroutine and RapidJSON as rivals, the last compares the engine with itself. Setup stays outside
 * the measured functions.
 */
#include <coroutine>
#include <cstdlib>
#include <ctime>

#include "benches/Bench.h"
#include "benches/RapidJson.h"
#include "engine/graphics/Display.h"
#include "engine/input/ScrollView.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/view/Camera.h"
#include "engine/view/Label.h"
#include "engine/view/Stage.h"

using namespace rosarium::benches;
using namespace engine;

namespace {

// Has no behaviour; it merely gives the routines a component that owns them.
class Waiter : public Component {};
REGISTER_COMPONENT(Waiter);

// The least that a coroutine can be: goes on whenever it is told to.
struct Bare {
    // Suspends at the start and at the end, so nothing runs before the first resume, and the
    // coroutine's frame stays until somebody calls destroy on the handle.
    struct promise_type {
        Bare get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { std::abort(); }
    };
    std::coroutine_handle<promise_type> handle;
};

Routine<> Ours() {
    while (true) co_await NextFrame();
}
Bare Rival() {
    while (true) co_await std::suspend_always();
}

// Processor time of all threads of the process, so work that is handed to another thread counts
// too, while sleeping does not.
double CpuSeconds() {
    timespec now;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

}  // namespace

BENCH("a frame of 10,000 waiting routines, bare coroutines") {
    Game game;
    Waiter& owner = game.SceneRoot().AddChild().Add<Waiter>();
    // A clock and a set of routines apart from the game's, so that a step contains these 10,000
    // routines and no other part of a frame.
    Clock clock;
    Routines ours(clock);
    std::vector<Bare> bare;
    for (int i = 0; i < 10000; ++i) {
        ours.Start(owner, Ours());
        bare.push_back(Rival());
    }
    bench.Time(
        [&] {
            clock.Advance(0.01);
            ours.Step(false);
        },
        [&] {
            for (Bare& one : bare) one.handle.resume();
        });
    // The handles do not own their coroutines, so their memory has to be given back by hand.
    for (Bare& one : bare) one.handle.destroy();
}

BENCH("a screen of 1,000 nodes from its layout, RapidJSON only reading as much") {
    Game game;
    Layouts& layouts = game.Keep<Layouts>();
    std::string layout = "Node { size: 750 1334\n", json = "[";
    for (int i = 0; i < 1000; ++i) {
        // Doubled braces are fmt's way of writing a single one. Both texts carry the same names,
        // numbers and colours.
        layout += fmt::format(
            "  Fill {{ name: n{0}  at: {0} {1}  size: 100 {1}  color: #B23A63  alpha: 0.5 }}\n", i, i % 7);
        json += fmt::format(
            "{}{{\"name\":\"n{}\",\"at\":[{},{}],\"size\":[100,{}],\"color\":\"#B23A63\",\"alpha\":0.5}}",
            i ? "," : "", i, i, i % 7, i % 7);
    }
    layout += "}";
    json += "]";
    bench.Time(
        [&] {
            // The nodes are destroyed within the measured work, so that they do not pile up from
            // one round to the next.
            Node& made = layouts.Read(layout, "Bench")->Make(game.SceneRoot());
            made.Destroy();
            game.Frame(0.01);
        },
        [&] { Keep(RapidJsonParse(json)); });
}

// The same list of texts, standing and scrolling: what a frame costs the processor.
BENCH("a still screen, while its list scrolls", 0.05) {
    Game game;
    Stage& stage = game.Keep<Stage>();
    OpenedDisplay opened = OpenOffscreen(750, 1334);
    stage.SetDisplay(opened.display.get());
    Node& canvas = game.SceneRoot().AddChild();
    canvas.Add<Canvas>();
    std::string rows;
    // Rows lie 64 apart, the last at -3776, and so fit the content's height of 4000.
    for (int i = 0; i < 60; ++i) {
        rows += fmt::format(
            "Label {{ text: \"宵月の庭で、君を待っている。{0}\"  size: 700 60  at: 0 {1} }}\n", i, -i * 64);
    }
    ScrollView& view =
        *game.Keep<Layouts>()
             .Read(
                 "TapArea { stretch: 0 + ScrollView { content: c } + Clip { }\n Node { id: c anchor: top "
                 "size: 750 4000\n" +
                     rows + "} }",
                 "Bench")
             ->Make(canvas)
             .Get<ScrollView>();
    constexpr int frames = 60;
    float way = 1;
    auto cost = [&](bool scrolls) {
        // This frame goes by before the clock is read and is not part of the figure.
        game.Frame(0.033);
        double begin = CpuSeconds();
        for (int i = 0; i < frames; ++i) {
            if (scrolls) {
                // Above 2000 the list turns back by 7 a frame, at 0 or below it goes forward by 7,
                // and in between it keeps its way. That is kept outside the function, so the
                // direction lasts from one call to the next.
                if (view.Offset().y > 2000 || view.Offset().y <= 0)
                    way = view.Offset().y > 2000 ? -7.0f : 7.0f;
                view.SetOffset(view.Offset() + Vector2{0, way});
            }
            game.Frame(0.033);
        }
        // The mean of 60 frames, in microseconds.
        return (CpuSeconds() - begin) / frames * 1e6;
    };
    bench.Figure("µs", [&] { return cost(false); }, [&] { return cost(true); });
    // The display is declared after the game and so destroyed before it; the stage must let go of
    // it first.
    stage.SetDisplay(nullptr);
}
