/*
 * Plays taps, drags and moves of a finger against small screens and checks which buttons, toggles
 * and scroll views answer. Each test owns a Play, shows a layout in it, feeds play.input and runs
 * frames; what was reported is taken in during a frame, so checks come after Frame, Tap, Drag or
 * Wait. Handlers add to a counter or a string, which shows both what was told and in what order.
 * The screen measures 750 x 1334 and input places count from a corner, so a node without a place
 * of its own lies around 375, 667.
 */
#include <gtest/gtest.h>

#include "engine/input/Button.h"
#include "engine/input/ScrollView.h"
#include "engine/input/Toggle.h"
#include "tests/Play.h"

using namespace engine;

namespace {

TEST(Input, AScrollViewTakesTheDragFromTheButtonUnderIt) {
    Play play;
    int clicks = 0;
    Node& view = play.Show(R"(
        TapArea { stretch: 0
            + ScrollView { content: _content }
            + Clip { }
            Node { id: _content  anchor: top  size: 750 4000
                Fill { name: item  anchor: top  size: 750 1000  + Button { } }
            }
        })");
    Button& button = *play.Find("item")->Get<Button>();
    button.onClick.Subscribe(view, [&] { ++clicks; });
    ScrollView& scroll = *view.Get<ScrollView>();
    // At rest at the top the normalised y is 1, not 0, while the offset there is 0.
    EXPECT_EQ(scroll.NormalisedPosition().y, 1);
    // The drag begins on the button, yet the scroll view takes it over, so the release must not
    // count as a click.
    play.Drag(button.GetNode(), {0, 300});
    EXPECT_EQ(clicks, 0);
    EXPECT_GT(scroll.Offset().y, 200);
    // Long enough for the glide after the drag to run out; the next frame must then leave the
    // offset exactly as it is.
    play.Wait(3);
    float rest = scroll.Offset().y;
    play.Frame();
    EXPECT_EQ(scroll.Offset().y, rest) << "it comes to rest";
    scroll.SetNormalisedPosition({0, 1});
    EXPECT_NEAR(scroll.Offset().y, 0, 0.01f);
    play.Tap(button.GetNode());
    EXPECT_EQ(clicks, 1);

    // A quick finger, or a slow frame: the whole way at once.
    play.input.SetDown(true);
    play.input.Move({375, 1300});
    play.input.SetDown(false);
    play.Frame(2);
    EXPECT_EQ(clicks, 1);
    EXPECT_GT(scroll.Offset().y, 100);
    EXPECT_GT(scroll.Velocity().y, 100);
    // The view is still gliding here. Putting the finger down stops it, so the offsets of two
    // frames in a row must be equal.
    play.input.SetDown(true);
    play.Frame();
    rest = scroll.Offset().y;
    play.Frame();
    EXPECT_EQ(scroll.Offset().y, rest) << "a finger holds it";
}

TEST(Input, AButtonShowsItsState) {
    Play play;
    Button& button = *play.Show(R"(Fill { size: 200 100  + Button { } })").Get<Button>();
    std::string states;
    // Runs a frame first, so that the button has seen the last input, then adds one letter picked
    // by the number of its state. The letters must therefore stand in the order of the ButtonState
    // values.
    auto tell = [&] {
        play.Frame();
        states += "nhpsd"[int(button.State())];
    };
    tell();
    play.input.Move({375, 667});
    tell();
    play.input.SetDown(true);
    tell();
    play.input.SetDown(false);
    tell();
    play.input.Move({5, 5});
    tell();
    button.SetInteractable(false);
    tell();
    // Idle, finger over it, pressed, released but still over it, moved away, switched off.
    EXPECT_EQ(states, "nhphnd");
}

TEST(Input, TheSwitchHoldsForAllButTheNotice) {
    Play play;
    play.Show(R"(
        Node { stretch: 0
            Fill { name: behind  at: 0 -300  size: 200 200  + Button { } }
            Node { name: notice  Fill { name: yes  size: 200 200  + Button { } } }
        })");
    std::string told;
    for (auto name : {"behind", "yes"}) {
        Button& button = *play.Find(name)->Get<Button>();
        // The name is captured by value, because the loop variable is gone by the time a tap calls
        // the handler.
        button.onClick.Subscribe(button, [&told, name] { told += name; });
    }
    play.input.SetOn(false);
    play.Tap("behind");
    play.Tap("yes");
    EXPECT_EQ(told, "");
    // The switch is still off here, but what lies below the notice gets its taps all the same.
    play.input.SetOnly(play.Find("notice"));
    play.Tap("behind");
    play.Tap("yes");
    EXPECT_EQ(told, "yes");
    // The two settings are independent: with the switch on again, SetOnly still keeps taps from
    // what lies outside the notice, until it is given null.
    play.input.SetOn(true);
    play.Tap("behind");
    EXPECT_EQ(told, "yes");
    play.input.SetOnly(nullptr);
    play.Tap("behind");
    EXPECT_EQ(told, "yesbehind");
}

// Whoever is told of a finger may take away what it touches, or switch all taps off.
TEST(Input, WhatIsTouchedMayGoAtAnyMoment) {
    for (auto event : {"press", "drag", "move", "end", "click"}) {
        for (bool switchesOff : {false, true}) {
            // Each of the ten pairs of event and way of stopping gets a fresh Play, since the view
            // may be destroyed in the course of one.
            Play play;
            Node& view = play.Show(R"(
                TapArea { stretch: 0
                    + ScrollView { content: _content }
                    Node { id: _content  anchor: top  size: 750 4000
                        Fill { name: item  anchor: top  size: 750 1000  + Button { } }
                    }
                })");
            // A Ref turns false once its target is destroyed, where a plain reference would
            // dangle.
            Ref<Button> button = play.Find("item")->Get<Button>();
            std::string told;
            auto tell = [&](std::string_view what) {
                // Acts on the chosen event and just once: exchange stores the event's name and
                // hands back the old text, which is empty the first time only.
                if (what != event || !std::exchange(told, event).empty()) return;
                switchesOff ? play.input.SetOn(false) : view.Destroy();
            };
            ScrollView& scroll = *view.Get<ScrollView>();
            scroll.onDragBegin.Subscribe(view, [&] { tell("drag"); });
            scroll.onScroll.Subscribe(view, [&](Vector2) { tell("move"); });
            scroll.onDragEnd.Subscribe(view, [&] { tell("end"); });
            button->onClick.Subscribe(view, [&] { tell("click"); });
            // A click needs a tap of its own, because the drag below takes the press away from the
            // button. The rest then runs on with the view already gone or the taps off.
            if (event == std::string("click")) play.Tap(button->GetNode());
            play.input.Move({375, 900});
            play.input.SetDown(true);
            play.Frame();
            tell("press");
            // Three steps of 40, each with its own frame, so that a drag begins, goes on and can
            // be stopped at any of these points.
            for (float y : {940, 980, 1020}) {
                play.input.Move({375, y});
                play.Frame();
            }
            play.input.SetDown(false);
            play.Frame(3);
            // Without this a case would pass although its event never came.
            EXPECT_EQ(told, event);
            // The scroll view and the button still exist only if taps were switched off; neither
            // may be left dragged or pressed then.
            if (switchesOff)
                EXPECT_FALSE(scroll.IsDragged() || button->State() == ButtonState::Pressed) << event;
        }
    }
}

// Each tap of an impatient player comes in within one slow frame; only the first was meant for what he saw.
TEST(Input, TapsOfOneFrameCountOnce) {
    Play play;
    Node& view = play.Show(R"(Fill { name: button  size: 100 100  + Button { } })");
    int clicks = 0;
    view.Get<Button>()->onClick.Subscribe(view, [&] { ++clicks; });
    play.input.Move({375, 667});
    // Even numbers put the finger down and odd ones lift it: four whole taps, ending with the
    // finger up, before a single frame has run.
    for (int i = 0; i < 8; ++i) play.input.SetDown(i % 2 == 0);
    play.Frame(9);
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(play.input.Now().down);
}

// A button that opens a page is gone when the second tap of a double tap comes down there.
TEST(Input, ASecondTapReachesOnlyWhatTheFirstOneTouched) {
    Play play;
    play.Show(R"(
        Node { stretch: 0
            Fill { name: page  size: 600 200  + Button { } }
            Fill { name: door  size: 100 100  + Button { } }
        })");
    std::string told;
    for (auto name : {"page", "door"}) {
        Button& button = *play.Find(name)->Get<Button>();
        button.onClick.Subscribe(button, [&told, name] { told += name[0]; });
    }
    // The page spans x 75 to 675 and the door 325 to 425, so the first place lies on both, with
    // the door on top, and the second on the page alone.
    constexpr Vector2 there{375, 667}, elsewhere{600, 667};
    // Returns the first letters of what this one tap clicked and empties the record, so that each
    // call stands by itself.
    auto tapAfter = [&](double seconds, Vector2 place) {
        play.Wait(seconds);
        play.Tap(place);
        return std::exchange(told, {});
    };
    EXPECT_EQ(tapAfter(0, there) + tapAfter(0, there), "dd") << "the same thing as often as she likes";
    play.Find("door")->SetActive(false);
    // The page now lies bare under the finger, but the first two taps at this place are still
    // swallowed; the third one counts.
    EXPECT_EQ(tapAfter(0.1, there) + tapAfter(0.1, there), "");
    EXPECT_EQ(tapAfter(0.1, there), "p") << "who taps on gets through";

    play.input.SetOn(false);
    tapAfter(0.5, there);
    play.input.SetOn(true);
    EXPECT_EQ(tapAfter(0.1, there), "") << "the one before was lost on her way here";
    // The rule holds for the place: a tap at once, but somewhere else, is not held back.
    EXPECT_EQ(tapAfter(0, elsewhere), "p");
}

// A quick finger: all of it comes in within one frame.
TEST(Input, APressCountsWhereItHappened) {
    Play play;
    play.Show(R"(Fill { name: button  at: -200 0  size: 100 100  + Button { } })");
    Button& button = *play.Find("button")->Get<Button>();
    int clicks = 0;
    button.onClick.Subscribe(button, [&] { ++clicks; });
    // The button's centre is at 375 - 200 = 175, so it spans x 125 to 225. The finger goes down
    // and up on it, and is at 600, 100 before the first frame runs.
    play.input.Move({175, 667});
    play.input.SetDown(true);
    play.input.SetDown(false);
    play.input.Move({600, 100});
    play.Frame(3);
    EXPECT_EQ(clicks, 1);
    // The click counts where the press was, while Now() tells the last place reported.
    EXPECT_EQ(play.input.Now().place, (Vector2{600, 100}));
}

TEST(Input, OfAGroupAtMostOneIsOn) {
    Play play;
    Node& group = play.Show(R"(
        Node { id: _group  size: 700 100
            + ToggleGroup { }
            Fill { name: a  at: -200 0  size: 100 100  + Toggle { group: _group  on: true } }
            Fill { name: b  at: 0 0     size: 100 100  + Toggle { group: _group } }
            Fill { name: c  at: 200 0   size: 100 100  + Toggle { group: _group } }
        })");
    // Puts together the names of all toggles that are on; two at once would give two letters and
    // fail the comparison.
    auto on = [](Node& of) {
        std::string names;
        for (Toggle* toggle : of.GetAllBelow<Toggle>()) {
            if (toggle->IsOn()) names += toggle->GetNode().Name();
        }
        return names;
    };
    // Whoever fills the screen chooses before anything has started.
    group.Find("b")->Get<Toggle>()->SetOn(true);
    play.Frame();
    EXPECT_EQ(on(group), "b");
    play.Tap("c");
    // A second tap on the toggle that is on leaves it on.
    play.Tap("c");
    EXPECT_EQ(on(group), "c");
    // The copied toggles must point to the copied group; if they kept the first one, switching a
    // on here would switch off c over there.
    Node& copy = group.Copy();
    copy.Find("a")->Get<Toggle>()->SetOn(true);
    EXPECT_EQ(on(copy), "a");
    EXPECT_EQ(on(group), "c") << "each keeps to its own";
}

}  // namespace
