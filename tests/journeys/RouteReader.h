#pragma once

#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/input/Toggle.h"
#include "localgame/actions/Routes.h"
#include "story/catalogue/complete/CompleteScreen.h"
#include "story/catalogue/list/ChapterViewCell.h"
#include "story/player/DefaultSelectItemController.h"
#include "story/player/StoryPlayer.h"
#include "tests/journeys/Journey.h"

// A journey through the partner's story, with the steps that a reader takes again and again.
struct RouteReader : Journey {
    using Change = std::function<void(localgame::Visit&)>;

    // On the chapter list, after the server's player has been changed so.
    explicit RouteReader(const Change& change = {}, const JourneySetup& setup = {}) : Journey(setup) {
        if (change) Server().Change(change);
        Open("StoryScene");
    }

    // Puts her before that ticket, as if she had read nothing yet.
    static void PlaceAt(localgame::Visit& visit, const std::string& ticket, localgame::Love love = {}) {
        visit.player.Part<localgame::routes::Routes>() = {};
        localgame::routes::ProgressWith(visit, visit.player.chara_cd).ticket_cd = ticket;
        visit.player.love = love;
        visit.player.stories = visit.player.stills = visit.player.letters = {};
    }

    template <class T>
    T* Shown() {
        return game.SceneRoot().GetBelow<T>();
    }

    // Taps that, and lets dialogs and pages come and go.
    void Press(std::string_view nameOrText) {
        Tap(nameOrText);
        Wait(0.7);
    }
    void PressChapter(const std::string& code) {
        for (auto* cell : game.SceneRoot().GetAllBelow<rosarium::ChapterViewCell>())
            if (cell->Item().Status.ChapterCode() == code) Tap(cell->GetNode());
        Wait(1);
    }

    void AwaitStory() {
        Until([&] { return Shown<rosarium::StoryPlayer>(); });
        Settle();
    }
    // Skips to the choice, and takes that answer.
    void Answer(size_t index) {
        if (!Until([&] { return Shown<rosarium::DefaultSelectItemController>(); }, 120)) return;
        Wait(1);
        Tap(Shown<rosarium::DefaultSelectItemController>()
                ->GetNode()
                .GetAllBelow<engine::Toggle>()
                .at(index)
                ->GetNode());
        Wait(0.5);
        Press("決める");
    }
    void Skip() {
        auto* player = Shown<rosarium::StoryPlayer>();
        if (!player)
            throw std::runtime_error(fmt::format("no story, but {}", fmt::join(VisibleTexts(), " | ")));
        player->Driver().DebugToggleSkipMode();
    }
    void AwaitCompletion() {
        Until([&] { return Shown<rosarium::CompleteScreen>(); }, 120);
        Settle();
    }
    // From the tap that pays until the story runs to its end by itself.
    void ReadOn(std::string_view button, rosarium::Option<size_t> answer = {}) {
        Tap(button);
        AwaitStory();
        Skip();
        if (answer) Answer(*answer);
    }
    // … and to the screen that closes the reading.
    void Read(std::string_view button, rosarium::Option<size_t> answer = {}) {
        ReadOn(button, answer);
        AwaitCompletion();
    }

    // Past the start screen of the mission that is coming.
    void StartMission() {
        Until([&] { return Find("_clickTarget"); }, 120);
        Settle();
        Tap("_clickTarget");
        Wait(1.5);
    }
    void AwaitMissionClear() {
        Until([&] { return Find("タップしてつづける"); });
        Settle();
        Wait(0.5);
    }
    // Both from the end of the reading to the screen that closes it.
    void ClearLessonMission() {
        StartMission();
        Server().Change([](localgame::Visit& visit) { visit.Apply("nml_003_002", 2); });
        Open("MissionScene");
        Tap("ミッションをクリアする");
        AwaitMissionClear();
        Tap("_next");
        AwaitCompletion();
    }
    void ClearAvatarMission() {
        StartMission();
        Press("_normalAvatar");
        Press("挑戦する");  // the regular player wears it already
        Press("_yes");
        AwaitMissionClear();
        Tap("_next");
        AwaitStory();
        Skip();
        AwaitCompletion();
    }
    // Through all news, and on with the last button.
    void LeaveCompletion(std::string_view button) {
        for (int pages = 0; pages < 10 && Find("次へ"); ++pages) Press("次へ");
        Press(button);
        Settle();
    }
};
