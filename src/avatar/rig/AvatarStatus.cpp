/*
 * Puts one layer of an item into a doll's slot: its sprite, size and place, and a playing copy of
 * any moving part that bears the sprite's name.
 */
#include "avatar/rig/AvatarStatus.h"

#include "avatar/rig/AvatarResourceLoadService.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(AvatarStatus);

void AvatarStatus::Show(AvatarItemRef item, const AvatarSprite& layer) {
    ClearAvatarItem();
    _equipItem = std::move(item);
    SetSprite(layer.Sprite);
    Node& node = GetNode();
    node.SetSize(layer.Sprite->Size());
    // The layer's y counts the other way: a TransY of 30 puts the slot at -30.
    node.SetAnchoredPosition({layer.TransX, -layer.TransY});
    if (!_equipItem->AnimatedParts) return;
    for (auto& part : _equipItem->AnimatedParts->Root().Children()) {
        if (part->Name() != layer.SpriteName) continue;
        // The template stays with the item for the next Show; the copy is the slot's own, and
        // ClearAvatarItem destroys it.
        Node& made = node.AddChild(part->MakeCopy());
        made.SetAnchoredPosition({});
        AvatarResourceLoadService::Animate(made);
    }
}

void AvatarStatus::ClearAvatarItem() {
    _equipItem = nullptr;
    SetSprite(nullptr);
    GetNode().DestroyChildren();
}

}  // namespace rosarium
