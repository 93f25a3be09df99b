#pragma once

#include <string>
#include <vector>

#include "localgame/Data.h"
#include "localgame/Looks.h"
#include "localgame/Others.h"
#include "localgame/Player.h"

namespace localgame {

struct SavedOutfit {
    int64_t user_avatar_outfit_id = 0;
    std::string selected_chara;
    std::vector<OwnedAvatar> equip_avatar_list;

    void List(FieldList& fields) { fields(NAMED(user_avatar_outfit_id, selected_chara, equip_avatar_list)); }
};

// What a player keeps beside her clothes.
struct Wardrobe {
    static constexpr auto key = "wardrobe";

    std::vector<SavedOutfit> outfits;
    std::string thumbnail_image;  // as she sent them; empty before that
    std::string thumbnail_image_s;

    void List(FieldList& fields) { fields(NAMED(outfits, thumbnail_image, thumbnail_image_s)); }
};

// What another player wears and has in her room: ready-made looks, always the same for her.
std::vector<OwnedAvatar> AvatarsOf(const Profile& other, const Looks& looks, const Data& masters);
// The name of the snapshot, among those that the build has drawn, that comes nearest to what is equipped.
std::string NearestSnapshot(const Looks& looks, const std::vector<OwnedAvatar>& items);

}  // namespace localgame
