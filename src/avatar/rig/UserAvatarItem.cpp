/*
 * Reads closet items and cuts their atlases into layers. Each item keeps a pointer to its master
 * row, and the questions about type and category are answered from there. CreateSprites turns a
 * frame list into sprites, each with its rectangle in the atlas and its place on the doll.
 */
#include "avatar/rig/UserAvatarItem.h"

#include "avatar/rig/AvatarConfig.h"
#include "core/net/Masters.h"

namespace rosarium {
namespace {

Rect RectOfFrame(const Json& frame) {
    return {frame.GetAsFloat("x", 0), frame.GetAsFloat("y", 0), frame.GetAsFloat("w", 0),
            frame.GetAsFloat("h", 0)};
}

// A frame is measured from the atlas's lower left corner, and its "y" and "h" are written negative.
AvatarSprite CreateSprite(std::string name, Rect frame, Rect source, const std::shared_ptr<Texture>& atlas) {
    // In an atlas 1024 high, a frame with y -100 and h -50 has bottom 100 and height 50, so its
    // rectangle starts at 1024 - 100 - 50 = 874 from the other edge.
    float bottom = -frame.y, height = -frame.height;
    Rect rect{frame.x, atlas->Size().y - bottom - height, frame.width, height};
    auto sprite = std::make_shared<Sprite>(Sprite{.texture = atlas, .rect = rect, .name = name});
    return {std::move(name), std::move(sprite), source.Centre().x, source.Centre().y};
}

}  // namespace

void AvatarCoordinate::Read(Fields& fields) {
    fields.Optional("x, y, z, angle, reverse_flg", X, Y, Z, Angle, ReverseFlg);
}

void UserAvatarItem::Read(Fields& fields) {
    fields.Optional("user_item_id, avatar_item_cd", UserItemId, AvatarItemCd);
    fields.Optional("equip_flg, favorite_flg, animation_flg", EquipFlg, FavoriteFlg, AnimationFlg);
    fields.Optional("created_at, coordinate", CreatedAt, Coordinate);
    // Must follow the reading of AvatarItemCd, which is the key of the row.
    _master = &Masters::Row<AvatarMst>(AvatarItemCd);
}

AvatarItemRef UserAvatarItem::NotOwned(std::string avatarItemCd) {
    auto item = std::make_shared<UserAvatarItem>();
    item->UserItemId = notOwned;
    // Looked up before the code is moved away in the next line.
    item->_master = &Masters::Row<AvatarMst>(avatarItemCd);
    item->AvatarItemCd = std::move(avatarItemCd);
    item->AnimationFlg = item->_master->animation_flg;
    return item;
}

const AvatarMst& UserAvatarItem::Master() const {
    // An item that was neither read nor made by NotOwned has no pointer yet, so its row is looked
    // up on each call.
    return _master ? *_master : Masters::Row<AvatarMst>(AvatarItemCd);
}

bool UserAvatarItem::IsPlaceable() const {
    using namespace AvatarConfig;
    if (IsOfType(RoomAvatarType)) return !IsOfCategory(BgCategory);
    return IsOfCategory(MyBodyCategory) || IsOfCategory(PartnerBodyCategory);
}

Option<std::vector<AvatarSprite>> UserAvatarItem::CreateSprites(const std::shared_ptr<Texture>& atlas,
                                                                const Json& frameList) {
    if (!atlas || !frameList["frames"].IsObject()) return {};
    std::vector<AvatarSprite> sprites;
    for (auto& [file, layer] : frameList["frames"].Members()) {
        Json frame = layer["frame"], source = layer["spriteSourceSize"];
        // One malformed layer rejects the whole list, so a doll never gets half an item.
        if (!frame.IsObject() || !source.IsObject()) return {};
        // The name ends at the first dot: "hair.png" gives "hair".
        sprites.push_back(
            CreateSprite(file.substr(0, file.find('.')), RectOfFrame(frame), RectOfFrame(source), atlas));
    }
    return sprites;
}

}  // namespace rosarium
