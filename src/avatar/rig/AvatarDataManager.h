#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "avatar/rig/UserAvatarItem.h"
#include "core/net/Call.h"

namespace rosarium {

// A player's avatar items, as one screen has them. Changes stay here until the screen saves them. A room that
// comes without a background gets the default one.
//
//     AvatarDataManager mine(replies);  // AvatarApiLoadService.h tells what to ask
//     AvatarDataManager anothers(list["have_avatar_list"], list.GetAsString("selected_chara"));
class AvatarDataManager {
  public:
    AvatarDataManager() = default;
    explicit AvatarDataManager(const Replies& replies);
    AvatarDataManager(const Json& ownedItems, std::string avatarCharaCd);

    std::string Nickname;
    std::string CharaCd;        // her partner in the story
    std::string AvatarCharaCd;  // whose doll stands in her room
    bool HasChosenPartner() const;
    // The character who speaks about her dressing.
    std::string SpeakingCharaCd() const;
    // A later variant of a character has the items and voices of the original one.
    static std::string CheckAvatarCharaCd(std::string_view charaCd);

    // Both hold the same records at first. Everything below but the count of copies reads the working copy.
    const AvatarItems& UserAvatarList() const { return _userAvatarList; }
    const AvatarItems& TempAvatarList() const { return _tempAvatarList; }
    // From now on the working copy has records of its own, as the owned ones are now.
    void resetTempAvatarList();
    void AddToTempAvatarList(AvatarItemRef item) { _tempAvatarList.push_back(std::move(item)); }
    int GetCountByAvatarItemCd(std::string_view code) const;

    AvatarItems Where(const std::function<bool(const UserAvatarItem&)>& test) const;
    AvatarItemRef GetAvatarByAvatarItemCode(std::string_view code) const;
    // What a closet lists: all of that type but the default items.
    AvatarItems GetAvatarListByAvatarType(std::string_view avatarType) const;
    // Without default items. "mav_00" and "pav_00" stand for all that a doll can wear.
    AvatarItems GetAvatarListByItemCategoryCd(std::string_view code) const;

    AvatarItemRef GetDefaultBgAvatar() const;
    AvatarItems GetDefaultMyAvatar() const;
    AvatarItems GetDefaultPartnerAvatar(std::string_view charaCd) const;

    AvatarItems GetEquipAvatarList() const;
    AvatarItems GetEquipMyAvatar() const;
    AvatarItems GetEquipPartnerAvatar() const;
    AvatarItemRef GetEquipBgAvatar() const;
    AvatarItemRef GetEquipMyAvatarBody() const;
    AvatarItemRef GetEquipPartnerAvatarBody() const;
    // All that has a place in the room, the dolls' bodies included.
    AvatarItems GetEquipRoomAvatar() const;
    int GetPlacementNum() const { return int(GetEquipRoomAvatar().size()); }

    // In place of the one before. None: the default background.
    void EquipBgAvatar(AvatarItemRef background);
    // That character's doll in his default items; it stands where the last one stood, if that was in the room.
    void ChangePartner(std::string charaCd);
    // Brings him back if he has left the room.
    void ReDispPartnerAvatar();
    // To his usual place, before all others.
    void InvitePartner();
    bool HasDollOf(std::string_view charaCd) const;
    // Gives all that is placed the depths 50, 100 … in its order from front to back.
    void SortAvatarByZ();

  private:
    AvatarItemRef First(const std::function<bool(const UserAvatarItem&)>& test) const;
    AvatarItemRef EquippedOfCategory(std::string_view category) const;

    AvatarItems _userAvatarList;
    AvatarItems _tempAvatarList;
};

}  // namespace rosarium
