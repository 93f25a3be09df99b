#pragma once

#include <string>

#include "assets/packages/PackageSet.h"
#include "avatar/rig/UserAvatarItem.h"

// Where the avatars' pictures lie.
namespace rosarium::AvatarResourceLoadService {

// To be loaded before any avatar is shown.
PackageSet Packages();

// In PackageTextureAvatar.
inline std::string MaterialPath(const std::string& code) { return "material/" + code + ".png"; }

// Gives a doll's item its layers and moving parts, unless it has them. One that cannot be read stays without.
Routine<> LoadAvatarMaterial(AvatarItemRef item);
// The layout of an item that moves; none when it cannot be had.
Routine<TemplateRef> LoadAvatarAssetPack(std::string code);
// Sets all going that can move there.
void Animate(Node& node);

}  // namespace rosarium::AvatarResourceLoadService
