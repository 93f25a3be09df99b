#pragma once

#include "engine/scene/Component.h"
#include "foundations/Json.h"
#include "ui/actions/EventFamilies.h"

namespace rosarium {

// Makes the event that an action names the active one, and opens a screen of it.
struct EventEntry {
    EventFamily family;
    const char* scene;
    const char* sceneWithVote = nullptr;     // where that one is another
    const char* sceneBeforeEntry = nullptr;  // where the player has to take part first
    bool isRanking = false;  // is told that it was opened from outside; others need no argument

    static EventEntry Ranking(EventFamily family, const char* scene, const char* sceneWithVote = nullptr) {
        return {family, scene, sceneWithVote, nullptr, true};
    }
    void operator()(const Json& param, Component& caller) const;
};

void UseElectionTickets(const Json& param, Component& caller);
void OpenElectionHistory(const Json& param, Component& caller);

}  // namespace rosarium
