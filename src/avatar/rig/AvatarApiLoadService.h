#pragma once

#include <string_view>

#include "avatar/rig/AvatarDataManager.h"
#include "avatar/rig/ThumbnailCapture.h"
#include "core/net/Masters.h"
#include "ui/Screen.h"

// What avatars need of the server.
//
//     ScreenPlan Plan() override { return AvatarApiLoadService::Plan().Header(…); }
//     … _data = AvatarDataManager(replies);  co_await _room->LoadAllAvatar(_data);
namespace rosarium::AvatarApiLoadService {

// For anybody's avatar; AvatarResourceLoadService has the packages.
MasterSet AvatarMasters();
// A plan with all that the player's own avatar needs.
ScreenPlan Plan();
// The same for a screen that is open already. None when it could not be had.
Routine<Option<AvatarDataManager>> OnLoadAvatarApi();

// The items as "avatar/save" wants them.
JsonValue EquipAvatars(const AvatarItems& items);
Actions SaveRequest(std::string charaCd, AvatarSnapshot snapshot, JsonValue equipAvatars,
                    std::string_view changeAvatarType);
// The request that saves all that is equipped now, with a new snapshot unless only the partner has changed.
Routine<Actions> PrepareSave(Ref<Node> screen, const AvatarDataManager& data,
                             std::string_view changeAvatarType);

}  // namespace rosarium::AvatarApiLoadService
