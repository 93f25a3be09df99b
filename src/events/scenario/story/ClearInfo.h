#pragma once

#include <string>
#include <vector>

#include "events/scenario/Routes.h"
#include "events/scenario/Standing.h"
#include "rewards/Reward.h"

namespace rosarium::scenario {

// One page of the news after a ticket.
struct ClearInfo {
    enum class InfoKind { Mission, Bonus, SecretEnd, Epilogue };

    InfoKind Kind;
    std::string Name;  // of the bonus or the secret end; of an epilogue, its preview
    Reward reward;     // of a bonus
};

// Whether that ticket was her first ending with a character who has an epilogue.
bool IsEpilogueUnlocked(const ScenarioEvent& event, const UserStatus& status,
                        const StoryCompleteticket& result);

// What a ticket has brought, in the order in which she is told: the mission, the bonuses by their types with
// a page for each reward, the secret end unless this device has announced it, the epilogue.
std::vector<ClearInfo> CreateInformations(const ScenarioEvent& event, const Standing& standing,
                                          const StorySceneParam& read, bool isSecretEndAnnounced);

}  // namespace rosarium::scenario
