/*
 * Dresses a doll by putting the layers of items into its named slots. The public calls start
 * routines that wait for the materials first and then change the slots without another wait. Dress
 * rebuilds everything, while Equip and PutOff alter what is worn. EquipFlg is written on the
 * shared items themselves, so whoever holds the same items sees the change.
 */
#include "avatar/rig/AvatarController.h"

#include <algorithm>
#include <set>

#include "avatar/rig/AvatarAnimeContoroller.h"
#include "avatar/rig/AvatarConfig.h"
#include "avatar/rig/AvatarResourceLoadService.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(AvatarController);

void AvatarController::Created() {
    // The slots are gathered once; Slot searches this list and returns the first with the name.
    auto slots = GetNode().GetAllBelow<AvatarStatus>(true);
    _myAvatarStatus.assign(slots.begin(), slots.end());
}

AvatarStatus* AvatarController::Slot(std::string_view name) const {
    auto slot = FirstOption(_myAvatarStatus, [&](auto& slot) { return slot->SpritePath() == name; });
    return slot ? slot->Get() : nullptr;
}

RoutineHandle AvatarController::LoadMyAvatar(const AvatarDataManager& data) {
    return SetAvatarItemAll(data.GetDefaultMyAvatar(), data.GetEquipMyAvatar());
}

RoutineHandle AvatarController::LoadPartnerAvatar(const AvatarDataManager& data) {
    return SetAvatarItemAll(data.GetDefaultPartnerAvatar(data.AvatarCharaCd), data.GetEquipPartnerAvatar());
}

RoutineHandle AvatarController::SetAvatarItemAll(AvatarItems defaults, AvatarItems worn) {
    StopRoutines();  // what was still on its way was meant for the outfit before
    return StartRoutine(Dress(std::move(defaults), std::move(worn)));
}

// Unlike SetAvatarItemAll and TryOn, this stops no routine that is still running.
RoutineHandle AvatarController::EquipAvatar(AvatarItemRef item) {
    return StartRoutine(Equip(std::move(item)));
}
RoutineHandle AvatarController::PutOffAvatar(AvatarItemRef item) {
    return StartRoutine(PutOff(std::move(item)));
}

RoutineHandle AvatarController::TryOn(AvatarItems defaults, AvatarItems worn, AvatarItemRef item) {
    StopRoutines();
    return StartRoutine(DressAndEquip(std::move(defaults), std::move(worn), std::move(item)));
}

Routine<> AvatarController::DressAndEquip(AvatarItems defaults, AvatarItems worn, AvatarItemRef item) {
    // Loaded ahead of Dress; otherwise the outfit would be seen without the item while Equip waits
    // for its material.
    co_await AvatarResourceLoadService::LoadAvatarMaterial(item);
    co_await Dress(std::move(defaults), std::move(worn));
    co_await Equip(std::move(item));
}

Routine<> AvatarController::Dress(AvatarItems defaults, AvatarItems worn) {
    // A set, so an item that is both default and worn is loaded once.
    std::set<AvatarItemRef> needed(defaults.begin(), defaults.end());
    needed.insert(worn.begin(), worn.end());
    std::vector<Routine<>> loads;
    for (auto& item : needed) loads.push_back(AvatarResourceLoadService::LoadAvatarMaterial(item));
    co_await All(std::move(loads));

    // Old defaults go as well, or a slot without a new one would get back a piece of the former
    // outfit.
    for (auto& slot : _myAvatarStatus) {
        slot->ClearAvatarItem();
        slot->DefaultItem = nullptr;
    }
    for (auto& item : defaults) SetAsDefault(item);
    // Later items cover earlier ones in a shared slot. Worn as dress, default hair, hat, they
    // become default hair, dress, hat: the chosen pieces keep their order and end on top.
    std::ranges::stable_partition(worn, &UserAvatarItem::InitEquipFlg);
    for (auto& item : worn) EquipAvatarItem(item, Over::AllSlots);
}

Routine<> AvatarController::Equip(AvatarItemRef item) {
    co_await AvatarResourceLoadService::LoadAvatarMaterial(item);
    // Without layers there is nothing to show; going on would still set the item's EquipFlg.
    if (item->SpriteList.empty()) co_return;
    for (const AvatarSprite& layer : item->SpriteList) {
        AvatarStatus* slot = Slot(layer.SpriteName);
        // If the old item fills slots A and B and the new one only B, A is emptied too, and the
        // defaults then fill it.
        if (slot && slot->EquipItem()) TakeOffWhole(slot->EquipItem());
    }
    EquipAvatarItem(item, Over::AllSlots);
    // Just the empty slots, so that a default with several layers does not cover the new item.
    ApplyDefaultAvatar(Over::EmptySlots);
}

Routine<> AvatarController::PutOff(AvatarItemRef item) {
    co_await AvatarResourceLoadService::LoadAvatarMaterial(item);
    for (const AvatarSprite& layer : item->SpriteList) {
        if (AvatarStatus* slot = Slot(layer.SpriteName)) slot->ClearAvatarItem();
    }
    item->EquipFlg = false;
    ApplyDefaultAvatar(Over::AllSlots);
}

void AvatarController::EquipAvatarItem(const AvatarItemRef& item, Over over) {
    for (const AvatarSprite& layer : item->SpriteList) {
        AvatarStatus* slot = Slot(layer.SpriteName);
        if (slot && (over == Over::AllSlots || !slot->EquipItem())) slot->Show(item, layer);
    }
    // Set even if no slot took a layer.
    item->EquipFlg = true;
}

// Shows the item but leaves EquipFlg alone, so a default that merely fills a gap does not count as
// equipped when the outfit is saved.
void AvatarController::SetAsDefault(const AvatarItemRef& item) {
    for (const AvatarSprite& layer : item->SpriteList) {
        AvatarStatus* slot = Slot(layer.SpriteName);
        if (!slot) continue;
        slot->DefaultItem = item;
        slot->Show(item, layer);
    }
}

// Taken by value: if the argument comes from a slot, clearing that slot cannot change what the
// others are compared with.
void AvatarController::TakeOffWhole(AvatarItemRef item) {
    item->EquipFlg = false;
    for (auto& slot : _myAvatarStatus) {
        if (slot->EquipItem() == item) slot->ClearAvatarItem();
    }
}

// A default that returns this way is marked as equipped by EquipAvatarItem.
void AvatarController::ApplyDefaultAvatar(Over over) {
    for (auto& slot : _myAvatarStatus) {
        if (slot->DefaultItem && !slot->EquipItem()) EquipAvatarItem(slot->DefaultItem, over);
    }
}

void AvatarController::InitAvatarPosition(AvatarItemRef body) {
    SetAvatarCoordinate(std::move(body));
    GetNode().SetScale(1.f);
}

void AvatarController::OpenEyes() {
    // Blinking ends first, or the animation could close the eyes again after they are set.
    if (auto* blinking = Get<AvatarAnimeContoroller>()) blinking->StopAnimation();
    AvatarStatus *open = Slot(AvatarConfig::MEyesOpen), *closed = Slot(AvatarConfig::MEyesClose);
    if (!open || !closed) return;
    open->GetNode().SetActive(true);
    closed->GetNode().SetActive(false);
}

}  // namespace rosarium
