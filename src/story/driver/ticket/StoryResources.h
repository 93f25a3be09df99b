#pragma once

#include <string>
#include <vector>

#include "story/driver/ticket/StoryTicket.h"

namespace rosarium {

// What scenes need from the packages: each name once, in the order in which they need it.
struct StoryResources {
    std::vector<std::string> Backgrounds;
    std::vector<std::string> Characters;
    std::vector<std::string> CutIns;
    std::vector<std::string> Voices;  // sounds by their names
    bool NeedsEffects = false;

    void Add(const StoryScene& scene);
};

// The scenes that may come next, along every answer; the nearest first.
std::vector<const StoryScene*> ScenesAhead(const StoryTicket& ticket, const StoryScene& scene,
                                           size_t count = 3);

}  // namespace rosarium
