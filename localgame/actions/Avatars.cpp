/*
 * Handles what is equipped and where it stands, the saved outfits, favourites and sales. Items are
 * named by user_item_id, which AvatarNamedBy turns into an entry of the player's own list or a
 * Refusal. SaveAvatars rewrites the equipped state from the request, and SaveOutfit copies
 * whatever is equipped at that moment, so a new look must be saved as avatars before it is kept as
 * an outfit. Outfits hold copies of the items, which is why a sale has to clear both places.
 */
#include <algorithm>

#include "localgame/Actions.h"
#include "localgame/Wardrobe.h"

// What the player wears, places, keeps as an outfit, and sells.
namespace localgame {
namespace {

// The reference points into the player's vector and is no longer valid once items are added or
// erased there.
OwnedAvatar& AvatarNamedBy(Visit& visit, const Json& entry) {
    auto& owned = visit.player.avatars;
    auto found = std::ranges::find(owned, entry.GetAsLong("user_item_id", 0), &OwnedAvatar::user_item_id);
    if (found == owned.end()) throw Refusal{"1007", "NotHaveAvatarError", "そのアバターは持っていません。"};
    return *found;
}

JsonValue ListAvatars(Visit& visit) {
    std::string code = visit.asked.GetAsString("friend_search_code");
    if (code.empty() || code == visit.player.friend_search_code)
        return {{"have_avatar_list", ToJson(visit.player.avatars)},
                {"selected_chara", visit.player.avatar_chara_cd}};
    // Another player's list is built anew at each call from ready-made looks.
    const Profile& other = FindOther(visit, code);
    return {{"have_avatar_list", ToJson(AvatarsOf(other, visit.looks, visit.masters))},
            {"selected_chara", other.chara_cd}};
}

// An outfit whose background has been sold lists none.
void EquipSomeBackground(Visit& visit) {
    // One pass does both jobs: it ends at the first equipped background, and meanwhile remembers
    // the last one with init_equip_flg. If she owns no such background, nothing changes.
    OwnedAvatar* byDefault = nullptr;
    for (OwnedAvatar& owned : visit.player.avatars) {
        Json row = visit.masters.Row("avatar/mst", "avatar_item_cd", owned.avatar_item_cd);
        if (row.GetAsString("item_category_cd") != "rav_01") continue;
        if (owned.equip_flg) return;
        if (row.GetAsInt("init_equip_flg", 0) == 1) byDefault = &owned;
    }
    if (byDefault) byDefault->equip_flg = true;
}

JsonValue SaveAvatars(Visit& visit) {
    // All is taken off first, so an item that the request leaves out ends up unequipped and
    // without a place.
    for (OwnedAvatar& owned : visit.player.avatars) {
        owned.equip_flg = false;
        owned.coordinate = {};
    }
    for (const Json& entry : visit.asked["equip_avatars"].Elements()) {
        OwnedAvatar& owned = AvatarNamedBy(visit, entry);
        owned.equip_flg = true;
        owned.coordinate = FromJson<AvatarPlace>(entry["coordinate"]);
    }
    // Has to follow the loop, which sets the flags that are looked at here.
    EquipSomeBackground(visit);
    visit.player.avatar_chara_cd = visit.asked.GetAsString("chara_cd", visit.player.avatar_chara_cd);
    // Both pictures are replaced together, and only when thumbnail_image is sent; otherwise the
    // old pair stays.
    if (std::string picture = visit.asked.GetAsString("thumbnail_image"); !picture.empty()) {
        Wardrobe& wardrobe = visit.player.Part<Wardrobe>();
        wardrobe.thumbnail_image = std::move(picture);
        wardrobe.thumbnail_image_s = visit.asked.GetAsString("thumbnail_image_s");
    }
    return Done();
}

// Each brings its charm in gold, and leaves the outfits that had it.
JsonValue SellAvatars(Visit& visit) {
    for (const Json& entry : visit.asked["user_item_ids"].Elements()) {
        // A copy on purpose: the erase below removes the original while isSold still needs its ID.
        // An ID listed twice is refused the second time, because the item is gone by then.
        OwnedAvatar sold = AvatarNamedBy(visit, entry);
        Json row = visit.masters.Row("avatar/mst", "avatar_item_cd", sold.avatar_item_cd);
        // One item that cannot be sold refuses the whole request, also the items before it in the
        // list.
        if (sold.equip_flg || row.GetAsInt("init_equip_flg", 0) == 1)
            throw Refusal{"0101", "ParametersError", "そのアバターは売却できません。"};
        // Compares the ID and not the code, so a second piece of the same kind stays.
        auto isSold = [&](const OwnedAvatar& item) { return item.user_item_id == sold.user_item_id; };
        std::erase_if(visit.player.avatars, isSold);
        for (SavedOutfit& outfit : visit.player.Part<Wardrobe>().outfits)
            std::erase_if(outfit.equip_avatar_list, isSold);
        visit.Grant(Reward::Balance("gold", row.GetAsLong("charm_value", 0)));
    }
    return Done();
}

Action MarkFavourite(bool isOn) {
    // isOn is captured by value, because the action is called long after this function has
    // returned.
    return [isOn](Visit& visit) {
        AvatarNamedBy(visit, visit.asked).favorite_flg = isOn;
        return Done();
    };
}

int64_t OutfitCount(Visit& visit) { return std::ssize(visit.player.Part<Wardrobe>().outfits); }

JsonValue ListOutfits(Visit& visit) {
    return {{"outfit_max", visit.player.room_coordinate_max},
            {"saved_count", OutfitCount(visit)},
            {"outfit_list", ToJson(visit.player.Part<Wardrobe>().outfits)}};
}

JsonValue SaveOutfit(Visit& visit) {
    // With a maximum of 10, a count of 9 still lets one in and a count of 10 refuses.
    if (OutfitCount(visit) >= visit.player.room_coordinate_max)
        throw Refusal{"0101", "ParametersError", "これ以上コーデを保存できません。"};
    SavedOutfit outfit{visit.player.NewId(), visit.player.avatar_chara_cd, {}};
    // Items go in with their present places; later changes to her avatars do not reach the outfit.
    std::ranges::copy_if(visit.player.avatars, std::back_inserter(outfit.equip_avatar_list),
                         &OwnedAvatar::equip_flg);
    visit.player.Part<Wardrobe>().outfits.push_back(outfit);
    return {{"user_avatar_outfit_id", outfit.user_avatar_outfit_id}};
}

JsonValue DeleteOutfit(Visit& visit) {
    int64_t id = visit.asked.GetAsLong("user_avatar_outfit_id", 0);
    // An unknown ID removes nothing and is still answered with Done.
    std::erase_if(visit.player.Part<Wardrobe>().outfits,
                  [&](auto& outfit) { return outfit.user_avatar_outfit_id == id; });
    return Done();
}

const UserActions avatarActions{{"avatar/list", ListAvatars},
                                {"avatar/save", SaveAvatars},
                                {"avatar/delete", SellAvatars},
                                {"avatar/favorite/add", MarkFavourite(true)},
                                {"avatar/favorite/delete", MarkFavourite(false)},
                                {"outfit/list", ListOutfits},
                                {"outfit/save", SaveOutfit},
                                {"outfit/delete", DeleteOutfit}};
const Addition outfitCount{
    "user/status", [](Visit& visit, JsonValue& reply) { reply["coordinate_count"] = OutfitCount(visit); }};

}  // namespace
}  // namespace localgame
