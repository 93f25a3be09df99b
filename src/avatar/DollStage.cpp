/*
 * Puts one doll and its background on show. Show starts both loads and WaitFor joins them, so the
 * caller gets one handle for the pair.
 */
#include "avatar/DollStage.h"

#include "avatar/rig/AvatarConfig.h"
#include "engine/scene/Description.h"
#include "engine/scene/Tween.h"

namespace rosarium::avatar {

REGISTER_COMPONENT(DollStage);

void DollStage::Describe(Description& d) {
    d.Has(MEMBERS(DollStage, _bgAvatar, _doll, _soles)).Field("sparkle", &DollStage::_sparkle);
}

RoutineHandle DollStage::Show(const AvatarDataManager& data, std::string_view avatarType) {
    bool isHers = avatarType == AvatarConfig::MyAvatarType;
    _soles->SetActive(isHers || data.HasChosenPartner());
    // Both loads are started as arguments, before WaitFor runs, so they overlap and the order of
    // its awaits does not matter.
    return StartRoutine(WaitFor(_bgAvatar->Show(data.GetEquipBgAvatar()),
                                isHers ? _doll->LoadMyAvatar(data) : _doll->LoadPartnerAvatar(data)));
}

Routine<> DollStage::WaitFor(RoutineHandle background, RoutineHandle doll) {
    co_await background;
    co_await doll;
}

void DollStage::Sparkle() {
    Tween(*_soles).Scale(1.025f, 0.07f).Scale(1, 0.2f, Ease::OutBack).Play();
    // Each call makes its own sparks, which its tween destroys.
    Node& sparks = _sparkle->Make(*_soles);
    Tween(sparks).Wait(1).Call([&sparks] { sparks.Destroy(); }).Play();
}

}  // namespace rosarium::avatar
