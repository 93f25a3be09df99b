#pragma once

#include <string>

#include "foundations/Option.h"

namespace rosarium {

enum class StoryKind { Normal, Prologue, Pov, BonusPremium, BonusNormal, ScenarioEvent };

// A reading that was left in the middle. The device remembers one.
struct TicketProgression {
    StoryKind Kind = StoryKind::Normal;
    std::string ChapterCode;
    std::string TicketCode;
    std::string SceneCode;  // empty: the ticket's beginning
    int TicketNoInChapter = 0;

    void Save() const;
    static Option<TicketProgression> Load();
    static void Remove();
    // One of the stories that belong to the partner, who cannot be changed meanwhile.
    static bool IsStorySuspended();

    friend bool operator==(const TicketProgression&, const TicketProgression&) = default;
};

}  // namespace rosarium
