/*
 * Checks six small parts of the interface, each in a test with its own objects and nothing shared
 * between them. The window queue and the state machine are plain objects that the test steps by
 * hand, writing what they call into a string. The other four are built from a short layout in a
 * Furnished, then driven by taps, waiting or direct calls, and read back from node alphas, visible
 * texts or pixels.
 */
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "foundations/FinateStateMachine.h"
#include "platform/Folders.h"
#include "tests/Furnished.h"
#include "ui/dialogs/InitInsertWindowController.h"
#include "ui/dialogs/ValueChangeViewerManager.h"
#include "ui/views/BulkFader.h"
#include "ui/views/ButtonManager.h"
#include "ui/views/TemporaryTextureCapture.h"

using namespace rosarium;

namespace {

TEST(InitInsertWindowController, ShowsEachOnceInItsTurn) {
    InitInsertWindowController queue;
    std::string shown;
    // Add only queues; nothing is shown before the first Next. This step adds another while it
    // runs, which must go to the end, behind the bonus.
    queue.Add([&] {
        shown += "stamp ";
        queue.Add([&] { shown += "news "; });  // while it runs
    });
    queue.Add([&] {
        shown += "bonus ";
        // A step may call Next from inside itself to pass its turn on. The second Next of the test
        // therefore runs the bonus and, nested in it, the news.
        queue.Next();  // had nothing to show
    });
    queue.Next();
    EXPECT_EQ(shown, "stamp ");
    queue.Next();
    EXPECT_EQ(shown, "stamp bonus news ");
    // Next also stands for the closing of what was shown last, so the queue is finished only after
    // one more call that finds nothing left.
    EXPECT_FALSE(queue.IsFinish()) << "the news are still open";
    queue.Next();
    EXPECT_TRUE(queue.IsFinish());
}

// Has two states that write down each call they get, so a test can compare the exact order of
// enter, exec and exit as one string.
struct Machine {
    using Case = FinateStateMachine<Machine>::Case;
    void Idle(Case what) { Tell("idle", what); }
    void Scratching(Case what) {
        Tell("scratching", what);
        // Asks for a change in the middle of being entered, the case in which a state machine
        // could lose its exec or its exit.
        if (what == Case::Enter && isBroken) states.ChangeState(&Machine::Idle);
    }
    void Tell(const char* state, Case what) {
        // Indexed by the number of the Case, so the order here has to follow the enum: enter,
        // exec, exit.
        const char* names[] = {" enter, ", " exec, ", " exit, "};
        told += std::string(state) + names[int(what)];
    }
    std::string Update() {
        // Cleared first, so the result tells of this one update.
        told.clear();
        states.Update();
        return told;
    }

    std::string told;
    bool isBroken = false;
    // Comes after told and isBroken, which are therefore ready before the state machine is built
    // with a reference to their owner.
    FinateStateMachine<Machine> states{*this, &Machine::Idle};
};

TEST(FinateStateMachine, LeavesEntersAndRuns) {
    Machine machine;
    // The first state is entered by the first Update, not by the construction.
    EXPECT_EQ(machine.Update(), "idle enter, idle exec, ");
    // Changing to the state that is already active does nothing: no exit and no second enter.
    machine.states.ChangeState(&Machine::Idle);
    EXPECT_EQ(machine.Update(), "idle exec, ");
    machine.isBroken = true;
    machine.states.ChangeState(&Machine::Scratching);
    // The change asked for during enter waits for the next Update. Scratching still gets its exec
    // now, and its exit comes first in the next round.
    EXPECT_EQ(machine.Update(), "idle exit, scratching enter, scratching exec, ");
    EXPECT_EQ(machine.Update(), "scratching exit, idle enter, idle exec, ")
        << "asked for while it was entered";
    machine.states.Exit();
    EXPECT_EQ(machine.Update(), "");
}

TEST(ButtonManager, OneTapMakesAllItsButtonsDeaf) {
    Furnished play;
    // The buttons have no pause of their own, so a tap that goes missing can only be the manager's
    // doing. Help is not on its list and stays free.
    Node& node = play.Show(R"(Node { + ButtonManager { buttons: buy sell }
        Fill { id: buy   at: -200 0  size: 100 100  + Button { pause: 0 } }
        Fill { id: sell  at: 0 0     size: 100 100  + Button { pause: 0 } }
        Fill { id: help  at: 200 0   size: 100 100  + Button { pause: 0 } } })");
    std::string told;
    for (Button* button : node.GetAllBelow<Button>()) {
        // The button is captured by value, as the loop variable is gone when the tap comes.
        button->onClick.Subscribe(node, [&told, button] { told += button->GetNode().Name() + " "; });
    }
    for (const char* name : {"buy", "sell", "buy", "help"}) play.Tap(name);
    // The first tap on buy silences both buy and sell, so the second and third taps are lost and
    // help gets through. After a second, sell answers again.
    EXPECT_EQ(told, "buy help ");
    play.Wait(1);
    play.Tap("sell");
    EXPECT_EQ(told, "buy help sell ");
}

TEST(BulkFader, WaitsForWhatIsBehind) {
    Furnished play;
    Node& node = play.Show(R"(Node { + BulkFader { buttons: yes  images: frame  texts: hint  duration: 0.4 }
        Fill { id: yes  alpha: 0.5  + Button { }  Label { id: caption  text: "Yes" } }
        Image { id: frame  alpha: 0 }
        Label { id: hint  alpha: 0.2 } })");
    BulkFader& fader = *node.Get<BulkFader>();
    // Whole percentages in the order yes, caption, frame, hint, so that the fades can be compared
    // exactly.
    auto alphas = [&] {
        std::vector<int> percent;
        for (const char* name : {"yes", "caption", "frame", "hint"})
            percent.push_back(int(std::lround(node.Find(name)->Get<Graphic>()->Alpha() * 100)));
        return percent;
    };
    fader.SetOpacity(0, 1);
    EXPECT_EQ(alphas(), (std::vector{50, 50, 0, 20})) << "the caption follows its button";
    fader.StartFadeIn();
    play.Wait(0.1);
    // After a quarter of the time the fade stands at 15, not 25, so it doesn't run evenly. Only
    // the frame is behind that value and moves; the hint at 20 and the button at 50 wait until the
    // fade has caught up with them.
    EXPECT_EQ(alphas(), (std::vector{50, 50, 15, 20}));
    play.Wait(0.4);
    EXPECT_EQ(alphas(), (std::vector{100, 100, 100, 100}));
    EXPECT_FALSE(fader.IsBusy());
    fader.SetOpacity(0, 0.3f);
    fader.StartFadeOut();
    play.Wait(0.2);
    EXPECT_EQ(alphas(), (std::vector{30, 30, 30, 30}));
    play.Wait(0.3);
    EXPECT_EQ(alphas(), (std::vector{0, 0, 0, 0}));
}

TEST(ValueChangeViewerManager, GroupsThousandsWhereAsked) {
    Furnished play;
    auto& viewer = *play.Show("ValueChangeViewer { }").Get<ValueChangeViewerManager>();
    viewer.SetTitle("ジェム");
    // The same number both ways: the call ending in C groups the thousands, the other leaves the
    // digits plain.
    viewer.SetBeforeValueIntC(1234567);
    viewer.SetAfterValueInt(1234567);
    EXPECT_EQ(play.VisibleTexts(), (std::vector<std::string>{"ジェム", "1,234,567", "1234567"}));
    viewer.SetAllBlank();
    EXPECT_TRUE(play.VisibleTexts().empty());
}

TEST(ShareCapture, WritesWhatTheScreenDoesNotShow) {
    Furnished play;
    TemporaryFolder folder;
    // Captures go to the cache folder, so the test points it at a temporary one.
    play.game.Keep<Folders>().cache = folder.Path();
    // The picture is 60 by 40. The image covers its left half, the red fill shows in the right
    // one.
    Node& node = play.Show(R"(ShareCapture { pixels: 60 40
        + SingleImageTextureCapture { }
        Fill { stretch: 0  color: #FF0000 }
        Image { id: _shareImage  anchors: 0 0 0.5 1 } })");
    Pixels green(2, 2);
    // Four bytes a pixel: index 1 is green and index 3 alpha, so pixel 2 sets bytes 9 and 11.
    for (int i = 0; i < 4; ++i) green.bytes[i * 4 + 1] = green.bytes[i * 4 + 3] = 255;
    std::string path =
        node.Get<SingleImageTextureCapture>()->Capture(Sprite::Whole(Texture::Create(green), "green"));
    EXPECT_EQ(path, folder.Path() / "temp_capture.png");
    Pixels picture = DecodePicture(ReadFile(path).value_or("")).pixels;
    // An unreadable file would give a picture of another size, and the test has to stop before it
    // looks up pixels in it.
    ASSERT_EQ(picture.width, 60);
    auto colourAt = [](const Pixels& pixels, int x, int y) {
        const uint8_t* p = pixels.At(x, y);
        return std::array<int, 3>{p[0], p[1], p[2]};
    };
    EXPECT_EQ(colourAt(picture, 10, 20), (std::array{0, 255, 0}));
    EXPECT_EQ(colourAt(picture, 50, 20), (std::array{255, 0, 0}));
    // The red and green must be in the file alone; the middle of the screen stays black.
    EXPECT_EQ(colourAt(play.Screen(), 375, 667), (std::array{0, 0, 0}));

    play.game.Keep<Folders>().cache = folder.Path() / "temp_capture.png";  // no folder: cannot be written
    // A failed write is told by an empty path and exactly one reported error.
    EXPECT_EQ(node.Get<SingleImageTextureCapture>()->Capture(nullptr), "");
    EXPECT_EQ(play.TakeErrors().size(), 1u);
}

}  // namespace
