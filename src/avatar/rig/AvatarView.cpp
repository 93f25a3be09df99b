/*
 * Builds a player's room from an AvatarDataManager: the background, both dolls and a RoomObject
 * for each placed thing. LoadAllAvatar removes the old things, starts the loads, sets the dolls'
 * positions without waiting, and returns a handle that ends when all loads have. Placed reads the
 * room back in order of depth, while LateUpdate keeps it scaled to the component's rectangle.
 */
#include "avatar/rig/AvatarView.h"

#include <algorithm>

#include "avatar/rig/AvatarConfig.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(AvatarView);

void AvatarView::Describe(Description& d) {
    d.Field("whole", &AvatarView::_whole)
        .Has(MEMBERS(AvatarView, _room, _behind, _bgAvatar, _itemsParent, _myAvatar, _partnerAvatar));
}

RoutineHandle AvatarView::LoadAllAvatar(const AvatarDataManager& data) {
    ClearAvatarAll();
    std::vector<RoutineHandle> loads{ShowBackground(data.GetEquipBgAvatar()), _myAvatar->LoadMyAvatar(data)};
    _myAvatar->InitAvatarPosition(data.GetEquipMyAvatarBody());

    AvatarItemRef partner = data.GetEquipPartnerAvatarBody();
    // Without a partner the doll is given nothing to wear, so that no clothes of the last room's
    // partner stay on it.
    loads.push_back(partner ? _partnerAvatar->LoadPartnerAvatar(data)
                            : _partnerAvatar->SetAvatarItemAll({}, {}));
    _partnerAvatar->InitAvatarPosition(partner);
    _partnerAvatar->GetNode().SetActive(partner != nullptr);

    for (auto& item : data.GetEquipRoomAvatar()) {
        // The list also has the dolls' bodies, which their own controllers show.
        if (item->IsOfType(AvatarConfig::RoomAvatarType)) loads.push_back(AddObject().EquipRoomAvatar(item));
    }
    return StartRoutine(WaitForAll(std::move(loads)));
}

Routine<> AvatarView::WaitForAll(std::vector<RoutineHandle> loads) {
    for (RoutineHandle& load : loads) co_await load;
}

void AvatarView::ClearAvatarAll() {
    for (RoomObject* object : _itemsParent->GetAllBelow<RoomObject>()) object->GetNode().Destroy();
}

RoutineHandle AvatarView::ShowBackground(const AvatarItemRef& background) {
    if (_whole) _behind->Show(background);
    return _bgAvatar->Show(background);
}

RoomObject& AvatarView::AddObject() { return _itemsParent->AddChild().Add<RoomObject>(); }

std::vector<PlacedAvatar*> AvatarView::Placed() const {
    auto placed = _itemsParent->GetAllBelow<PlacedAvatar>();
    std::erase_if(placed, [](PlacedAvatar* each) { return !each->Item(); });
    // Of two at one depth the later one is drawn over the other.
    std::ranges::reverse(placed);
    // The sort keeps the reversed order among equals: A at 100, B at 50 and C at 50 come out as C,
    // B, A.
    std::ranges::stable_sort(placed, {},
                             [](PlacedAvatar* each) { return each->GetNode().LocalPosition().z; });
    return placed;
}

void AvatarView::LateUpdate() {
    Vector2 size = GetNode().Size();
    float wide = size.x / AvatarConfig::DrawPanelWidth, high = size.y / AvatarConfig::DrawPanelHeight;
    // With ratios 1.2 and 0.9, the smaller shows the whole room and leaves a margin; the larger
    // fills the rectangle and lets the room reach beyond it.
    float scale = _whole ? std::min(wide, high) : std::max(wide, high);
    if (_room->Scale().x != scale) _room->SetScale(scale);
}

}  // namespace rosarium
