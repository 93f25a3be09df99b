#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "localgame/Visit.h"

// A subject joins the game by constants in its own file, actions/<Subject>.cpp; there is no list of subjects.
//
//     const UserActions gachaActions{{"gacha/list", ListGachas}, {"gacha/exec", Draw}};
//     const Addition missionBadge{"user/badge", AddMissionBadge};
//     const OnCount missionProgress{AdvanceMissions};
namespace localgame {

using Action = std::function<JsonValue(Visit&)>;
using MasterAction = std::function<JsonValue(const Json& asked, const Data& masters)>;
using Adding = std::function<void(Visit&, JsonValue& reply)>;
using CountListener = std::function<void(Visit&, const std::string& deed, int64_t times)>;
using GrantListener = std::function<void(Visit&, const Reward&)>;

// The reply of an action whose reply nobody reads.
inline JsonValue Done() { return JsonValue::Object(); }

// User actions that need code. They go before a fixed answer in answers/.
struct UserActions {
    UserActions(std::initializer_list<std::pair<const char*, Action>> actions);
};

// Masters that are more than their file.
struct MasterActions {
    MasterActions(std::initializer_list<std::pair<const char*, MasterAction>> actions);
};

// Runs after a user action of another subject, or a fixed answer, and may write into its reply.
struct Addition {
    Addition(const char* action, Adding add);
};

// Hear of every Visit::Count, and of every Visit::Grant (presents as what they hold).
struct OnCount {
    explicit OnCount(CountListener listen);
};
struct OnGrant {
    explicit OnGrant(GrantListener listen);
};

// What these constants have filled before `main`, and nobody changes after.
struct Registry {
    static Registry& Get();

    std::map<std::string, Action> userActions;
    std::map<std::string, MasterAction> masterActions;
    std::multimap<std::string, Adding> additions;
    std::vector<CountListener> countListeners;
    std::vector<GrantListener> grantListeners;
    std::vector<std::string> claimedTwice;
};

}  // namespace localgame
