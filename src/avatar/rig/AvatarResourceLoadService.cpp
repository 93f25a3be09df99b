/*
 * Fetches the pictures of one avatar item and stores them in the item record itself, so whoever
 * holds that record can draw it. The atlas, the JSON of its frames and, for an item with
 * AnimationFlg, a template from an asset pack are loaded together. The sprites are made and stored
 * once all of them have ended.
 */
#include "avatar/rig/AvatarResourceLoadService.h"

#include "assets/packages/AssetPack.h"
#include "assets/packages/Packages.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"

namespace rosarium::AvatarResourceLoadService {
namespace {

// Lets loads with different result types wait in one list of Routine<>. The result must outlive
// the routine.
template <class T>
Routine<> Into(T& result, Routine<T> loading) {
    result = co_await std::move(loading);
}

}  // namespace

PackageSet Packages() {
    return {PackageTextureAvatar, PackageTextureChara, PackageTextureItem, PackageVoiceAvatar,
            NotPackageTemplateAvatarRoom};
}

Routine<> LoadAvatarMaterial(AvatarItemRef item) {
    // Layers in the record mean that it was loaded before, so a second call returns at once.
    if (!item->SpriteList.empty()) co_return;
    const std::string& code = item->AvatarItemCd;
    SpriteRef atlas;
    Json frames;
    TemplateRef parts;
    std::vector<Routine<>> loads;
    loads.push_back(Into(atlas, PackageTextureAvatar.LoadSprite(MaterialPath(code))));
    loads.push_back(Into(frames, PackageTextureAvatar.LoadJsonAsDictionary("json/" + code + ".json")));
    if (item->AnimationFlg) loads.push_back(Into(parts, LoadAvatarAssetPack(code)));
    co_await All(std::move(loads));

    auto sprites = UserAvatarItem::CreateSprites(atlas ? atlas->texture : nullptr, frames);
    // Nothing has been stored yet, so the list stays empty and a later call tries again.
    if (!sprites) co_return LOG_WARNING("the atlas of {} cannot be read", code);
    item->SpriteList = std::move(*sprites);
    item->AnimatedParts = std::move(parts);
}

Routine<TemplateRef> LoadAvatarAssetPack(std::string code) {
    auto pack = co_await NotPackageTemplateAvatarRoom.LoadAssetPack(code);
    co_return pack ? pack->FindTemplate(code) : nullptr;
}

void Animate(Node& node) {
    for (Animator* animator : node.GetAllBelow<Animator>(true)) animator->Play(size_t{0}, 0);
}

}  // namespace rosarium::AvatarResourceLoadService
