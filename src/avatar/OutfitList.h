#pragma once

#include <string>
#include <vector>

#include "avatar/rig/AvatarDataManager.h"

namespace rosarium::avatar {

// The saved outfits: the reply of "outfit/list".
struct OutfitList {
    struct Outfit {
        int32_t userAvatarOutfitID = 0;
        std::string selectedChara;
        Json equipAvatarDictList;  // goes back to the server as it came

        // The room that it shows. Where it leaves a slot empty, the owner's default items are seen.
        AvatarDataManager Room(const AvatarDataManager& owner) const;
        void Read(Fields& fields) {
            fields.Optional("user_avatar_outfit_id, selected_chara, equip_avatar_list", userAvatarOutfitID,
                            selectedChara, equipAvatarDictList);
        }
    };

    int32_t outfitMax = 0;
    int32_t savedCount = 0;
    std::vector<Outfit> outfitList;

    void Read(Fields& fields) {
        fields.Optional("outfit_max, saved_count, outfit_list", outfitMax, savedCount, outfitList);
    }
};

}  // namespace rosarium::avatar
