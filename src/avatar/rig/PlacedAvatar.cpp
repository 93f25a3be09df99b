/*
 * Keeps a node and its item's saved coordinate in step. SetAvatarCoordinate copies item to node,
 * the moving methods touch the node alone, and FixCoordinate copies back, so a move can be dropped
 * until then.
 */
#include "avatar/rig/PlacedAvatar.h"

#include <cmath>

#include "avatar/rig/AvatarConfig.h"
#include "engine/scene/Node.h"

namespace rosarium {
namespace {

// From 0 to below 360.
float WithinOneTurn(float degrees) {
    // Rounding down also brings negative angles into range: -30 becomes 330.
    return degrees - AvatarConfig::RotateAngleMax * std::floor(degrees / AvatarConfig::RotateAngleMax);
}

}  // namespace

void PlacedAvatar::SetAvatarCoordinate(AvatarItemRef item) {
    if (!item) return;
    _item = std::move(item);
    auto& [x, y, z, angle, isMirrored] = _item->Coordinate;
    GetNode().SetLocalPosition({x, y, z});
    // The item counts clockwise and the node the other way, hence the change of sign here and in
    // FixCoordinate.
    GetNode().SetRotation(-angle);
    GetNode().SetScale({isMirrored ? -1.f : 1.f, 1, 1});
}

bool PlacedAvatar::OverlapPoint(Vector2 world) const {
    return GetNode().LocalRect().Contains(GetNode().ToLocal(world));
}

void PlacedAvatar::MoveTo(Vector2 place) { GetNode().SetLocalPosition({place, GetNode().LocalPosition().z}); }

void PlacedAvatar::Lift() {
    GetNode().SetLocalPosition({GetNode().LocalPosition().Flat(), AvatarConfig::TempZ});
}

void PlacedAvatar::RotateAvatar() {
    GetNode().SetRotation(WithinOneTurn(GetNode().Rotation().z - AvatarConfig::RotateAngleOnce));
}

void PlacedAvatar::ReverseAvatar() { GetNode().SetScale({-GetNode().Scale().x, 1, 1}); }

void PlacedAvatar::InitAvatarCoordinateBeforeMoving() {
    // Needs an item. The node's present depth stays, so a lifted one remains lifted.
    MoveTo({_item->Coordinate.X, _item->Coordinate.Y});
    GetNode().SetRotation(0.f);
    GetNode().SetScale(1.f);
}

void PlacedAvatar::FixCoordinate() {
    Node& node = GetNode();
    _item->Coordinate = {.X = node.LocalPosition().x,
                         .Y = node.LocalPosition().y,
                         .Z = _item->Coordinate.Z,
                         .Angle = -WithinOneTurn(node.Rotation().z),
                         .ReverseFlg = node.Scale().x < 0};
}

}  // namespace rosarium
