/*
 * Builds the avatar list shown for another player out of ready-made looks, and names the snapshot
 * that best matches a list of equipped items. AvatarsOf picks outfits and room by remainder from
 * the profile, so nothing has to be stored. NearestSnapshot goes the other way, scoring outfits
 * and rooms against what is worn. Both need at least one room in Looks.
 */
#include "localgame/Wardrobe.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

namespace localgame {
namespace {

template <class Test>
const Looks::Outfit& OutfitByNumber(const Looks& looks, int64_t number, Test fits) {
    std::vector<const Looks::Outfit*> fitting;
    for (const Looks::Outfit& outfit : looks.outfits) {
        if (fits(outfit)) fitting.push_back(&outfit);
    }
    // The remainder keeps the index in range: 7 with 3 fitting outfits gives index 1. Adding or
    // reordering outfits changes what existing players are seen in.
    return fitting.empty() ? looks.OutfitNamed("sorei_plain") : *fitting[number % fitting.size()];
}

}  // namespace

std::vector<OwnedAvatar> AvatarsOf(const Profile& other, const Looks& looks, const Data& masters) {
    std::string hisBody = fmt::format("p_body_{:0>4}", other.chara_cd);
    auto& hers = OutfitByNumber(looks, other.zeal, [](auto& outfit) { return outfit.IsHers(); });
    auto& his =
        OutfitByNumber(looks, other.zeal, [&](auto& outfit) { return outfit.items.front() == hisBody; });
    const Looks::Room& room = looks.rooms[other.zeal % looks.rooms.size()];

    std::vector<OwnedAvatar> items;
    auto add = [&](const std::string& code, AvatarPlace place) {
        Json row = masters.Row("avatar/mst", "avatar_item_cd", code);
        // IDs count from 1 and are unique within this list only.
        items.push_back({.user_item_id = int64_t(items.size()) + 1,
                         .avatar_item_cd = code,
                         .equip_flg = true,
                         .animation_flg = row.GetAsInt("animation_flg", 0) == 1,
                         .coordinate = place});
    };
    add(room.background, {});
    // Three things stand at depths 150, 100 and 50; all pieces of one figure share its depth.
    double depth = 50.0 * room.things.size();
    for (auto& [thing, x, y] : room.things) {
        AvatarPlace place{double(x), double(y), depth};
        depth -= 50;
        for (auto& code : thing == "her" ? hers.items : thing == "him" ? his.items : std::vector{thing})
            add(code, place);
    }
    return items;
}

std::string NearestSnapshot(const Looks& looks, const std::vector<OwnedAvatar>& items) {
    std::set<std::string> worn;
    for (const OwnedAvatar& item : items) {
        if (item.equip_flg) worn.insert(item.avatar_item_cd);
    }
    auto likeness = [&](const Looks::Outfit& outfit) {
        // Her outfits score 0 or more, so -1 keeps the others from winning.
        return outfit.IsHers()
                   ? std::ranges::count_if(outfit.items, [&](auto& code) { return worn.contains(code); })
                   : -1;
    };
    auto isHerRoom = [&](const Looks::Room& room) { return worn.contains(room.background); };
    // Among equals the first wins, so an unknown background gives the first room.
    return std::ranges::max_element(looks.outfits, {}, likeness)->name + "-" +
           std::ranges::max_element(looks.rooms, {}, isHerRoom)->background;
}

}  // namespace localgame
