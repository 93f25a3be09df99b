#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/scene/Routine.h"
#include "story/driver/ticket/StoryTicket.h"

namespace rosarium {

// Which story, and what is special about reading it here.
struct StoryReading {
    std::string TicketCode;
    // Where the commands come from, if not from the beginning of the ticket. Asked once, when all is ready.
    std::function<std::shared_ptr<ICommandProvider>(NovelContext&, std::shared_ptr<StoryTicket>)>
        GetCommandProvider;
    // Who the texts speak of, if not the name that the player has given.
    std::function<std::string()> GetPlayerName;
    // What has to be done behind the closed curtain, when the story is ready.
    std::function<Routine<>()> OnStart;
    // For a story that cannot be had, in place of the way to the title; the reading then counts as left.
    std::function<void()> AbortByError;
    // The reader sees the first picture, and the story still waits. False: he leaves.
    std::function<Routine<bool>()> OnOpened;
    // The way out: what the button says, and what is asked before it is taken.
    std::string ExitText = "STORY_MENU_EXIT";
    std::function<Routine<bool>()> ConfirmExit;
    // Whoever leaves half-way goes to the home screen, and the waiting routine ends there. False: it is told,
    // and leads him on itself.
    bool LeavesForHome = true;
    // Its music ends before the curtain closes. False: it goes on until the next screen has its own.
    bool StopsMusic = false;
};

enum class StoryEnd { Finished, Left };

// Plays a story in place of the screen that asks for it:
//
//     co_await PlayStory(GetNode(), {.TicketCode = "prologue_1"});
//
// Before and after it the curtain closes and input goes off; whoever goes on turns both back, or opens
// another scene. A story that cannot be had leads to the title, and the waiting routine ends there.
Routine<StoryEnd> PlayStory(Node& screen, StoryReading reading);

}  // namespace rosarium
