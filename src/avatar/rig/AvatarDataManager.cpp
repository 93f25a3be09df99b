/*
 * Holds a player's avatar items and answers what is worn, owned or on offer. Nearly all questions
 * go to _tempAvatarList, the working list, while _userAvatarList keeps what is owned. What is worn
 * is recorded only in each item's EquipFlg, so equipping means changing flags on shared items.
 * After construction both lists share their items; resetTempAvatarList parts them, and from then
 * on changes to the working list leave the owned items alone.
 */
#include "avatar/rig/AvatarDataManager.h"

#include <algorithm>

#include "avatar/rig/AvatarConfig.h"
#include "records/CharaMst.h"

namespace rosarium {

using namespace AvatarConfig;

// A status without a partner gives defaultCharaCd, for which HasChosenPartner is false.
AvatarDataManager::AvatarDataManager(const Replies& replies)
    : AvatarDataManager(replies["avatar/list"]["have_avatar_list"],
                        replies["user/status"].GetAsString("avatar_chara_cd", defaultCharaCd)) {
    Nickname = replies["user/status"].GetAsString("nickname");
    CharaCd = replies["user/status"].GetAsString("chara_cd");
}

AvatarDataManager::AvatarDataManager(const Json& ownedItems, std::string avatarCharaCd)
    : AvatarCharaCd(std::move(avatarCharaCd)) {
    for (const Json& owned : ownedItems.Elements()) {
        // Elements that cannot be read are left out, and the rest still load.
        if (auto item = owned.As<UserAvatarItem>())
            _userAvatarList.push_back(std::make_shared<UserAvatarItem>(std::move(*item)));
    }
    // Copies references, not items: a flag changed through one list shows in the other.
    _tempAvatarList = _userAvatarList;
    // From here on a background is equipped whenever the player has a default one.
    if (!GetEquipBgAvatar()) EquipBgAvatar({});
}

bool AvatarDataManager::HasChosenPartner() const { return AvatarCharaCd != defaultCharaCd; }

std::string AvatarDataManager::SpeakingCharaCd() const {
    // Without a chosen partner the player's CharaCd speaks.
    return CheckAvatarCharaCd(HasChosenPartner() ? AvatarCharaCd : CharaCd);
}

std::string AvatarDataManager::CheckAvatarCharaCd(std::string_view charaCd) {
    using CharaMstExtension::GetOriginalCharaCd;
    std::string original = GetOriginalCharaCd(charaCd);
    // The common character is replaced by the original of "1".
    return original == CharaMst::COMMON_CHARA_CD ? GetOriginalCharaCd("1") : original;
}

// Starts the working list afresh from the owned items. References handed out earlier still point
// to the old objects and have to be fetched again.
void AvatarDataManager::resetTempAvatarList() {
    _tempAvatarList.clear();
    for (auto& owned : _userAvatarList) _tempAvatarList.push_back(std::make_shared<UserAvatarItem>(*owned));
}

// Counts the owned list, so items added only to the working list are left out.
int AvatarDataManager::GetCountByAvatarItemCd(std::string_view code) const {
    return int(
        std::ranges::count_if(_userAvatarList, [&](auto& item) { return item->AvatarItemCd == code; }));
}

AvatarItems AvatarDataManager::Where(const std::function<bool(const UserAvatarItem&)>& test) const {
    AvatarItems found;
    std::ranges::copy_if(_tempAvatarList, std::back_inserter(found), [&](auto& item) { return test(*item); });
    return found;
}

AvatarItemRef AvatarDataManager::First(const std::function<bool(const UserAvatarItem&)>& test) const {
    return FirstOption(_tempAvatarList, [&](auto& item) { return test(*item); }).GetOrElse(nullptr);
}

AvatarItemRef AvatarDataManager::GetAvatarByAvatarItemCode(std::string_view code) const {
    return First([&](auto& item) { return item.AvatarItemCd == code; });
}

AvatarItems AvatarDataManager::GetAvatarListByAvatarType(std::string_view avatarType) const {
    return Where([&](auto& item) { return !item.InitEquipFlg() && item.IsOfType(avatarType); });
}

AvatarItems AvatarDataManager::GetAvatarListByItemCategoryCd(std::string_view code) const {
    // These two codes mean the whole type: "mav_00" is cut to "mav" and matches all her items
    // except default and placeable ones.
    bool wantsAll = code == "mav_00" || code == "pav_00";
    return Where([&](auto& item) {
        if (item.InitEquipFlg()) return false;
        return wantsAll ? item.IsOfType(code.substr(0, 3)) && !item.IsPlaceable() : item.IsOfCategory(code);
    });
}

AvatarItemRef AvatarDataManager::GetDefaultBgAvatar() const {
    return First([](auto& item) { return item.InitEquipFlg() && item.IsOfCategory(BgCategory); });
}

AvatarItems AvatarDataManager::GetDefaultMyAvatar() const {
    return Where([](auto& item) { return item.InitEquipFlg() && item.IsOfType(MyAvatarType); });
}

AvatarItems AvatarDataManager::GetDefaultPartnerAvatar(std::string_view charaCd) const {
    return Where([&](auto& item) {
        return item.InitEquipFlg() && item.IsOfType(PartnerAvatarType) && item.Fits(charaCd);
    });
}

AvatarItems AvatarDataManager::GetEquipAvatarList() const { return Where(&UserAvatarItem::EquipFlg); }

AvatarItems AvatarDataManager::GetEquipMyAvatar() const {
    return Where([](auto& item) { return item.EquipFlg && item.IsOfType(MyAvatarType); });
}

AvatarItems AvatarDataManager::GetEquipPartnerAvatar() const {
    return Where([](auto& item) { return item.EquipFlg && item.IsOfType(PartnerAvatarType); });
}

// Returns the first match, which relies on one equipped item per category, as EquipBgAvatar
// ensures for backgrounds.
AvatarItemRef AvatarDataManager::EquippedOfCategory(std::string_view category) const {
    return First([&](auto& item) { return item.EquipFlg && item.IsOfCategory(category); });
}

AvatarItemRef AvatarDataManager::GetEquipBgAvatar() const { return EquippedOfCategory(BgCategory); }
AvatarItemRef AvatarDataManager::GetEquipMyAvatarBody() const { return EquippedOfCategory(MyBodyCategory); }
AvatarItemRef AvatarDataManager::GetEquipPartnerAvatarBody() const {
    return EquippedOfCategory(PartnerBodyCategory);
}

AvatarItems AvatarDataManager::GetEquipRoomAvatar() const {
    return Where([](auto& item) { return item.EquipFlg && item.IsPlaceable(); });
}

void AvatarDataManager::EquipBgAvatar(AvatarItemRef background) {
    // The old flag is cleared before the new one is set, so passing the background already in use
    // leaves it equipped. Without a default to fall back on, null leaves none.
    if (AvatarItemRef before = GetEquipBgAvatar()) before->EquipFlg = false;
    if (!background) background = GetDefaultBgAvatar();
    if (background) background->EquipFlg = true;
}

void AvatarDataManager::ChangePartner(std::string charaCd) {
    // His place is read before the flags are cleared, because afterwards the old body can no
    // longer be found as equipped.
    AvatarItemRef before = GetEquipPartnerAvatarBody();
    AvatarCoordinate place =
        before ? before->Coordinate : AvatarCoordinate{removePartnerPos.x, removePartnerPos.y};
    for (auto& item : GetEquipPartnerAvatar()) item->EquipFlg = false;
    for (auto& item : GetDefaultPartnerAvatar(charaCd)) item->EquipFlg = true;
    // The new body takes over the old one's place. With no body before, that is (10000, 10000),
    // which ReDispPartnerAvatar then turns into (-175, 600).
    if (AvatarItemRef body = GetEquipPartnerAvatarBody()) body->Coordinate = place;
    // Moved from last, since the lookup of his default items still needs it.
    AvatarCharaCd = std::move(charaCd);
    ReDispPartnerAvatar();
}

// A partner who already stands in the room keeps his place.
void AvatarDataManager::ReDispPartnerAvatar() {
    AvatarItemRef body = GetEquipPartnerAvatarBody();
    if (body && IsPartnerAvatarRemovePosition({body->Coordinate.X, body->Coordinate.Y})) InvitePartner();
}

void AvatarDataManager::InvitePartner() {
    AvatarItemRef body = GetEquipPartnerAvatarBody();
    if (!body) return;
    // Only the angle is kept; fields not named return to their defaults before the depths are
    // dealt out again.
    body->Coordinate = {.X = defaultPartnerPos.x, .Y = defaultPartnerPos.y, .Angle = body->Coordinate.Angle};
    SortAvatarByZ();
}

// He has a doll if a default body fits him, whether or not it is worn.
bool AvatarDataManager::HasDollOf(std::string_view charaCd) const {
    auto isHisBody = [&](auto& item) {
        return item.InitEquipFlg() && item.IsOfCategory(PartnerBodyCategory) && item.Fits(charaCd);
    };
    return First(isHisBody) != nullptr;
}

// Renumbers the depths in steps of 50: 30, 50 and 100 become 50, 100 and 150. Equal depths keep
// their order in the list. Since the nearest gets 50, MinZ (30) always sorts before the numbered
// ones, and MaxZ (10000) lies behind up to 199 of them.
void AvatarDataManager::SortAvatarByZ() {
    AvatarItems placed = GetEquipRoomAvatar();
    std::ranges::stable_sort(placed, {}, [](auto& item) { return item->Coordinate.Z; });
    float depth = 0;
    for (auto& item : placed) item->Coordinate.Z = depth += IntervalZ;
}

}  // namespace rosarium
