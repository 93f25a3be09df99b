#pragma once

#include <functional>
#include <string>

#include "ui/OpenScene.h"

namespace rosarium {

struct ProfileParam {
    std::string FriendSearchCode;
    std::function<void()> BackButtonPressAction;  // none: the header has no back button
};

inline constexpr SceneRoute<ProfileParam> MyProfileRoute{"MyProfileScene"};
inline constexpr SceneRoute<ProfileParam> FriendProfileRoute{"FriendProfileScene"};
inline constexpr SceneRoute<ProfileParam> EventFriendProfileRoute{"EventScenarioEventFriendProfileScene"};

enum class ProfileKind { Main, ScenarioEvent };

// Anybody's profile, the player's own too. The history passes over it: `back` is the only way back.
//
//     OpenProfile(row.friend_search_code, [] { OpenScene("RankingScene"); });
void OpenProfile(const std::string& friendSearchCode, std::function<void()> back,
                 ProfileKind kind = ProfileKind::Main);

}  // namespace rosarium
