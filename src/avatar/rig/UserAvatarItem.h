#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/layout/Template.h"
#include "engine/view/Graphic.h"
#include "foundations/Flag.h"
#include "foundations/Record.h"
#include "records/AvatarMst.h"

namespace rosarium {

// One layer of an item, cut from its atlas.
struct AvatarSprite {
    std::string SpriteName;  // that of its slot
    SpriteRef Sprite;
    // Its middle on the doll's canvas, y downwards.
    float TransX = 0;
    float TransY = 0;
};

// Where something stands in the room; AvatarConfig.h tells how that is measured.
struct AvatarCoordinate {
    float X = 0;
    float Y = 0;
    float Z = 0;
    float Angle = 0;  // clockwise
    Flag ReverseFlg;

    void Read(Fields& fields);
};

// One copy of an item in a player's closet. The avatar master has to be there when it is read.
struct UserAvatarItem {
    static constexpr int64_t notOwned = -1;

    int64_t UserItemId = 0;
    std::string AvatarItemCd;
    Flag EquipFlg;  // worn, or placed
    Flag FavoriteFlg;
    Flag AnimationFlg;
    bool IsSelectSell = false;
    int64_t CreatedAt = 0;
    AvatarCoordinate Coordinate;

    // What a doll has loaded of it.
    std::vector<AvatarSprite> SpriteList;
    TemplateRef AnimatedParts;

    void Read(Fields& fields);
    // For trying on what the player doesn't own.
    static std::shared_ptr<UserAvatarItem> NotOwned(std::string avatarItemCd);

    // The empty row when the master lacks the item: it is then of no type, so nothing lists or shows it.
    const AvatarMst& Master() const;
    bool InitEquipFlg() const { return Master().init_equip_flg; }
    bool IsOfType(std::string_view avatarType) const { return Master().avatar_type == avatarType; }
    bool IsOfCategory(std::string_view category) const { return Master().item_category_cd == category; }
    bool Fits(std::string_view charaCd) const {
        return Master().chara_cd.empty() || Master().chara_cd == charaCd;
    }
    // Once equipped it has a place in the room: the two bodies, and all things but backgrounds.
    bool IsPlaceable() const;

    // The layers in the order of the frame list; none when that is no frame list.
    static Option<std::vector<AvatarSprite>> CreateSprites(const std::shared_ptr<Texture>& atlas,
                                                           const Json& frameList);

  private:
    const AvatarMst* _master = nullptr;
};

// Lists, dolls and the store all hold the same records: what one of them changes, the others see.
using AvatarItemRef = std::shared_ptr<UserAvatarItem>;
using AvatarItems = std::vector<AvatarItemRef>;

}  // namespace rosarium
