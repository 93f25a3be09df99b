/*
 * Turns touches into moves of RoomItem, reckoned in its parent's coordinates. OnPress settles
 * whether a tap may place, OnDragBegin whether the finger has hold of the item; OnClick and OnDrag
 * act on those answers.
 */
#include "avatar/TransformController.h"

#include <algorithm>

#include "avatar/rig/AvatarConfig.h"
#include "engine/scene/Description.h"

namespace rosarium::avatar {

REGISTER_COMPONENT(TransformController);

void TransformController::Describe(Description& d) { d.Event("dragging", &TransformController::onDragging); }

// Places are centres. An item 200 wide may pass the edge by 100 - 30 = 70, so x ends at 375 + 70 =
// 445 and 30 stay visible. Below a size of 60 the centre stays inside.
Vector2 TransformController::ClampPosition(Vector2 place, Vector2 size) {
    using namespace AvatarConfig;
    constexpr float strip = 30;
    float beyondX = std::max(0.f, size.x / 2 - strip), beyondY = std::max(0.f, size.y / 2 - strip);
    return {std::clamp(place.x, -DrawPanelWidth / 2 - beyondX, DrawPanelWidth / 2 + beyondX),
            std::clamp(place.y, -beyondY, DrawPanelHeight + beyondY)};
}

Vector2 TransformController::InRoom(Vector2 world) const {
    return RoomItem->GetNode().Parent()->ToLocal(world);
}

void TransformController::OnPress(const Touch& touch) {
    // Noted before onPress fires, since a subscriber may set RoomItem during the call.
    _placesOnTap = bool(RoomItem);
    if (!RoomItem) onPress(touch.place);
}

void TransformController::OnClick(const Touch& touch) {
    if (_placesOnTap && RoomItem) RoomItem->MoveTo(Clamped(InRoom(touch.place)));
}

void TransformController::OnDragBegin(const Touch& touch) {
    _isAction = RoomItem && RoomItem->OverlapPoint(touch.begin);
    if (!_isAction) return;
    _prevPos = InRoom(touch.begin);
    onDragging(true);
}

void TransformController::OnDrag(const Touch& touch) {
    if (!_isAction || !RoomItem) return;
    Vector2 finger = Clamped(InRoom(touch.place));
    RoomItem->MoveTo(
        Clamped(RoomItem->GetNode().LocalPosition().Flat() + finger - std::exchange(_prevPos, finger)));
}

void TransformController::OnDragEnd(const Touch&) {
    if (std::exchange(_isAction, false)) onDragging(false);
}

}  // namespace rosarium::avatar
