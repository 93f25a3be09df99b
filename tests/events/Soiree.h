/*
 * Turns a place on the event's route into a setup for a journey: At writes the way and her love
 * into the server's state before the test begins.
 */
#pragma once

#include "localgame/Events.h"
#include "localgame/actions/ScenarioWays.h"
#include "tests/journeys/Journey.h"

// Places on Sorei's route of the scenario event, for the regular player to begin at.
namespace soiree {

inline const localgame::ScenarioWay atLoveMission{.chapter = 2};
inline const localgame::ScenarioWay atFork{.chapter = 2, .ticket = 2, .missions = {"lantern_sorei_love"}};
inline const localgame::ScenarioWay afterFirstEnd{
    .chapter = 3, .ticket = 2, .ending = "a", .is_ended = true, .ends = {"lantern_sorei/a"}};

inline localgame::Event Of(localgame::Visit& visit) {
    return localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0);
}

inline JourneySetup At(localgame::ScenarioWay way, int64_t love = 8400) {
    auto place = [=](localgame::Visit& visit) {
        // The event is a local value, yet writing to its hers has to change the visit, and tests
        // rely on the same through Of.
        localgame::Event event = Of(visit);
        visit.player.Part<localgame::ScenarioWays>().ways[event.code] = way;
        event.hers.points = love;
        // Nothing is spent, so the whole of love is hers to give.
        event.hers.used = 0;
    };
    return {.prepare = [place](localgame::Server& server) { server.Change(place); }};
}

}  // namespace soiree
