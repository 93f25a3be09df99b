/*
 * Loads and shows room items, as an animated layout or as a still picture. RoomObject builds on
 * this: it places its node by the item, lets a RoomPicture on the same node load, then takes over
 * the size.
 */
#include "avatar/rig/RoomPicture.h"

#include "assets/packages/Packages.h"
#include "avatar/rig/AvatarResourceLoadService.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(RoomPicture);
REGISTER_COMPONENT(RoomObject);

RoomPicture::RoomPicture() {
    SetTakesTaps(false);
    SetShape(Shape::Covering);
}

RoutineHandle RoomPicture::Show(AvatarItemRef item) {
    // Stops an older load, which could otherwise finish later and replace the newer item.
    _loading.Stop();
    return _loading = StartRoutine(Load(std::move(item)));
}

Routine<> RoomPicture::Load(AvatarItemRef item) {
    using namespace AvatarResourceLoadService;
    TemplateRef moving;
    SpriteRef picture;
    if (item && item->AnimationFlg) moving = co_await LoadAvatarAssetPack(item->AvatarItemCd);
    // Also the fallback when an animated item's layout could not be loaded.
    if (item && !moving) picture = co_await PackageTextureAvatar.LoadSprite(MaterialPath(item->AvatarItemCd));

    // Clearing waits until loading is over, so the old picture stays visible meanwhile.
    GetNode().DestroyChildren();
    _naturalSize = picture ? picture->Size() : Vector2{};
    SetSprite(std::move(picture));
    if (!moving) co_return;
    Node& made = moving->Make(GetNode());
    _naturalSize = made.Size();
    Animate(made);
}

RoutineHandle RoomObject::EquipRoomAvatar(AvatarItemRef item) {
    item->EquipFlg = true;
    SetAvatarCoordinate(std::move(item));
    return StartRoutine(Load());
}

Routine<> RoomObject::Load() {
    RoomPicture& picture = GetNode().GetOrAdd<RoomPicture>();
    // The natural size is known only after this wait.
    co_await picture.Show(Item());
    GetNode().SetSize(picture.NaturalSize());
}

void RoomObject::PutOffRoomAvatar() {
    Item()->EquipFlg = false;
    Item()->Coordinate = {};
    GetNode().Destroy();
}

}  // namespace rosarium
