#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "engine/graphics/Display.h"
#include "engine/input/Input.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Game.h"
#include "engine/view/Label.h"
#include "engine/view/Stage.h"

// The real client loop without a window: the clock is stepped by hand, taps go through the dispatcher.
class Play {
  public:
    static constexpr double frameSeconds = 1.0 / 30;

    // The three screen shapes that everything must look right on, and what pictures of them are called.
    static constexpr engine::Vector2 phone{750, 1334};
    static constexpr engine::Vector2 tallPhone{750, 1624};
    static constexpr engine::Vector2 tablet{1024, 1366};
    struct Shape {
        const char* name;
        engine::Vector2 size;
    };
    static constexpr Shape shapes[] = {{"phone", phone}, {"tall", tallPhone}, {"tablet", tablet}};

    explicit Play(engine::Vector2 screen = phone);
    ~Play();

    engine::Game game;
    engine::Stage& stage;
    engine::Input& input;
    engine::Layouts& layouts;

    // What comes from outside, such as an answer of the server, takes no game time.
    std::function<bool()> isBusy;
    void Frame(int count = 1, double seconds = frameSeconds);
    // On a slow line a player is patient: her seconds count from when all answers are there.
    std::function<bool()> isLate;
    void Wait(double seconds);
    // From now on nothing is drawn but pictures, which makes a long way about ten times as fast.
    void PlayUnseen() { stage.SetUnseen(true); }
    // For a while in which the game itself takes pictures.
    void PlaySeen();
    // Steps frames until the condition holds; false, and a failed test, when it takes longer than that in
    // game time.
    bool Until(std::function<bool()> condition, double seconds = 30);

    // --- a player's fingers ---
    void Tap(engine::Vector2 screen);
    // Whoever aims at something has seen it first: waits until a tap there comes too soon no more.
    void LookAt(engine::Vector2 screen);
    void Tap(engine::Node& node);
    // The button or label with that name or text that is visible; a failed test when there is none.
    void Tap(std::string_view nameOrText);
    void Drag(engine::Vector2 from, engine::Vector2 to, int frames = 5);
    void Drag(engine::Node& node, engine::Vector2 by, int frames = 5);

    // --- a player's eyes ---
    engine::Vector2 WhereIs(engine::Node& node);  // its middle, on the screen
    engine::Node* Find(std::string_view nameOrText);
    std::vector<std::string> VisibleTexts();
    bool Sees(std::string_view text);
    // Keeps what the screen shows as build/pictures/NAME.png (KeepPicture.h).
    void Picture(const std::string& name);
    engine::Pixels Screen();

    // A layout written in the test, as a child of a canvas over the whole screen.
    engine::Node& Show(std::string layout);
    engine::Node& Canvas();

    // Errors that the log has got since the last call; those that remain at the end fail the test.
    std::vector<std::string> TakeErrors();

  private:
    static Play* _onDisplay;  // all draw on the same one

    engine::Display& _display;
    std::vector<std::string> _errors;
    engine::LogListener _errorLog;
    engine::Ref<engine::Node> _canvas;
};
