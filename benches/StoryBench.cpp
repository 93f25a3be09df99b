/*
 * Plays a generated chapter through a headless client and measures the work of a frame while
 * pictures load, the loading beside an animated mark, and the memory of skipping against reading.
 * Reader offers the pictures and the compiled story on a local server before it creates the
 * client. Open has to come first, since it brings up the scene whose driver the benches use; after
 * that Read advances one frame at a time until the story's callback marks the end.
 */
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <ctime>
#include <optional>

#include "assets/packages/PackageFiles.h"
#include "assets/packages/Packages.h"
#include "benches/Bench.h"
#include "benches/OwnSeconds.h"
#include "engine/base/Files.h"
#include "engine/graphics/Display.h"
#include "engine/input/Input.h"
#include "engine/text/TextPainter.h"
#include "engine/view/Label.h"
#include "engine/view/Stage.h"
#include "harness/Headless.h"
#include "localgame/StoryScript.h"
#include "story/player/StoryPlayer.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"

namespace rosarium::benches {
namespace {

namespace fs = std::filesystem;

// Every scene shows another place and another person.
constexpr int Scenes = 24;

// The script and the linked files both take their names from here, so they cannot drift apart.
std::string Place(int scene) { return fmt::format("place_{}", scene); }

// People take turns in fours, left in even scenes and right in odd ones, and the one before is
// hidden first. Scene 5 hides sorei and shows yorin on the right.
std::string ChapterScript() {
    constexpr std::string_view people[] = {"sorei", "yorin", "raigo", "eito"};
    std::string script = "@chapter long\n@music calm\n";
    for (int i = 0; i < Scenes; ++i) {
        script += fmt::format("@background {} fade-in\n", Place(i));
        if (i > 0) script += fmt::format("@{} hide\n", people[(i - 1) % 4]);
        script += fmt::format("@{} {}\n", people[i % 4], i % 2 ? "right" : "left");
        script += "雨に消えるたび、書きなおしたのだろう。\n　同じ文字が、幾重にもかさなっていた。\n\n";
        script += "言いおわる前に、肩に外套がかかっていた。\n\n";
    }
    return script;
}

// Somebody who reads that chapter, as often as one likes.
class Reader {
  public:
    Reader() {
        _server.Offer({.package = "NotPackageTextureStoryBg", .content = _places.Path()});
        auto names = Json::Parse(engine::ReadFile("localgame/stories/names.json").value());
        auto story = localgame::CompileStory("long", ChapterScript(), names);
        if (!story.faults.empty()) throw std::runtime_error(story.faults[0]);
        _server.SetData("story/ticket", story.ticket.Text());
        // The client is optional so that it can be made this late, when the server already has the
        // pictures and the ticket.
        _client.emplace(_device.Path(), _server.Url());
    }

    Game& TheGame() { return _client->game; }
    bool IsLoading() { return _client->platform->IsBusy(); }
    bool IsAtEnd() const { return _isAtEnd; }
    // Needs the story's scene to be there, so it may be called once Open has returned.
    StoryDriver& Driver() { return TheGame().SceneRoot().GetBelow<StoryPlayer>()->Driver(); }
    const std::vector<fs::path>& Pictures() const { return _pictures; }

    // Until the curtain is up.
    void Open() {
        _isAtEnd = false;
        _frames = 0;
        // The callback keeps a pointer to this reader, which therefore has to stay in place until
        // the story is over.
        OpenScene("SimpleStoryPlayerScene", SimpleStoryParam{"long", [this] { _isAtEnd = true; }});
        // At least one frame runs before the first check. The player must exist and the input be
        // on; the short sleep leaves time to the threads that load.
        do {
            TheGame().Frame(frame);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        } while (!TheGame().SceneRoot().GetBelow<StoryPlayer>() || !TheGame().Keep<Input>().IsOn());
    }
    // One tap shows the rest of the message, the next one goes on.
    void Read() {
        Input& input = TheGame().Keep<Input>();
        input.Move({375, 700});
        // Down in one frame of twelve and up in the other eleven, so each press is a new tap: five
        // a second at 60 frames.
        input.SetDown(_frames++ % 12 == 0);
        TheGame().Frame(frame);
    }

    static constexpr double frame = 1 / 60.0;

  private:
    // The game's own pictures, each under several names.
    std::vector<fs::path> HangPictures() {
        std::vector<fs::path> all;
        for (auto& file : fs::directory_iterator("build/content/backgrounds"))
            all.push_back(fs::absolute(file));
        for (int i = 0; i < Scenes; ++i) {
            // Pictures repeat when there are fewer than scenes: with five of them, place_7 shows
            // the third. There has to be at least one, as their number is the divisor.
            fs::create_symlink(all[i % all.size()], _places.Path() / (Place(i) + ".jpg"));
        }
        return all;
    }

    engine::TemporaryFolder _device, _places;
    // This initializer already writes links into _places, which therefore has to be declared
    // before it.
    std::vector<fs::path> _pictures = HangPictures();
    localgame::Server _server;
    std::optional<Headless> _client;
    int _frames = 0;
    bool _isAtEnd = false;
};

BENCH("a frame's own work while a story's next pictures load, against half of decoding one", 1) {
    Reader reader;
    Stage& stage = reader.TheGame().Keep<Stage>();
    DrawList drawn;
    // Records what every camera sees, and the screen's own, without a display to draw on, so the
    // drawing's preparation counts as part of the frame.
    auto record = [&] {
        reader.TheGame().Keep<Texts>().painter.BeginFrame();
        for (Camera* camera : reader.TheGame().SceneRoot().GetAllBelow<Camera>())
            stage.Record(*camera, drawn);
        stage.Record(stage.ScreenCamera(), drawn);
    };
    auto longestFrame = [&] {
        double longest = 0;
        for (reader.Open(); !reader.IsAtEnd(); std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
            // Asked before the frame, because the frame itself may finish the loading and would
            // then be left out.
            bool loads = reader.IsLoading();
            double seconds = OwnSecondsOf([&] {
                reader.Read();
                record();
            });
            // Frames without loading are passed over; the result is the slowest of the others, not
            // a mean.
            if (loads) longest = std::max(longest, seconds);
        }
        return longest;
    };
    auto decoding = [&] {
        double seconds = 0;
        for (const fs::path& picture : reader.Pictures()) {
            // Reading the file stays outside the measured work, so the figure is decoding alone,
            // as a mean over all pictures.
            std::string file = engine::ReadFile(picture).value();
            seconds += OwnSecondsOf([&] { Keep(engine::DecodePicture(file)); });
        }
        return seconds / double(reader.Pictures().size());
    };
    bench.Figure("s", longestFrame, [&] { return decoding() / 2; });
}

BENCH("loading a story's pictures beside a mark that bobs, against a still screen", 1.1) {
    Reader reader;
    auto display = engine::OpenOffscreen(750, 1334).display;
    Stage& stage = reader.TheGame().Keep<Stage>();
    stage.SetDisplay(display.get());
    reader.Open();
    reader.Driver().Context().IsPaused = true;
    // Shows one frame and sleeps for what is left of its sixtieth of a second. If the frame took
    // longer, the remainder is negative and the sleep returns at once.
    auto show = [&] {
        double next = Now(CLOCK_MONOTONIC) + Reader::frame;
        int drawn = stage.DrawnFrames();
        reader.TheGame().Frame(Reader::frame);
        // A frame has ended when its picture is there.
        if (stage.DrawnFrames() != drawn) Keep(stage.GetRenderer()->Read(display->Canvas(), {0, 0, 1, 1}));
        std::this_thread::sleep_for(std::chrono::duration<double>(next - Now(CLOCK_MONOTONIC)));
    };
    // Loads one picture after another and counts in the caller's variable. That variable stays
    // valid because loading does not return before the count has reached Scenes.
    auto load = [](int& loaded) -> Routine<> {
        for (; loaded < Scenes; ++loaded)
            (void)co_await NotPackageTextureStoryBg.LoadSprite(Place(loaded) + ".jpg");
    };
    auto loading = [&](bool isMoving) {
        reader.Driver().Context().UiController.OpenPagePrompt(isMoving);
        // Twenty frames pass after the mark is changed and before the clock starts, so the change
        // itself is not measured.
        for (int i = 0; i < 20; ++i) show();
        // Comes before every measurement, as both sides load the same pictures and would otherwise
        // not start alike.
        PackageFiles::Instance().Forget();
        double begin = Now(CLOCK_MONOTONIC);
        int loaded = 0;
        reader.TheGame().AllRoutines().Start(reader.TheGame().LastingRoot(), load(loaded));
        while (loaded < Scenes) show();
        return Now(CLOCK_MONOTONIC) - begin;
    };
    bench.Figure("s", [&] { return loading(true); }, [&] { return loading(false); });
    // The display is declared after the reader and so destroyed before it; the stage must not keep
    // pointing to it.
    stage.SetDisplay(nullptr);
}

// Of a process that does nothing else.
double MostMegabytesOf(void (*work)()) {
    // The peak of a process never goes down again, so every measurement needs a child of its own.
    // A plain function pointer means that the work cannot capture anything and has to build its
    // own reader.
    pid_t child = fork();
    if (child == 0) {
        work();
        // Leaves without the exit handlers and buffered output that were copied from the parent.
        _exit(0);
    }
    int status = 0;
    rusage usage{};
    wait4(child, &status, 0, &usage);
    if (status != 0) throw std::runtime_error("the story was not read to its end");
    return double(usage.ru_maxrss) / 1024;
}

BENCH("memory of a chapter that is skipped, against the same read by taps and 32 MB", 1) {
    auto skip = [] {
        Reader reader;
        reader.Open();
        reader.Driver().DebugToggleSkipMode();
        while (!reader.IsAtEnd()) reader.Read();
    };
    auto read = [] {
        Reader reader;
        reader.Open();
        while (!reader.IsAtEnd()) {
            // Nobody taps before the picture is there.
            if (reader.IsLoading()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            // While something loads, the frame advances by no time and without a tap, so the story
            // waits for its picture and the rhythm of taps is not used up.
            reader.IsLoading() ? reader.TheGame().Frame(0) : reader.Read();
        }
    };
    bench.Figure("MB", [&] { return MostMegabytesOf(skip); }, [&] { return MostMegabytesOf(read) + 32; });
}

}  // namespace
}  // namespace rosarium::benches
