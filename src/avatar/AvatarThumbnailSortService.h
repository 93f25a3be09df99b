#pragma once

#include <span>
#include <string>
#include <vector>

#include "avatar/rig/UserAvatarItem.h"

namespace rosarium::avatar {

enum class AvatarSort {
    Newest,
    Oldest,
    MostCopies,
    MostCharm,
    LeastCharm,
    Favourites,
    Worn,
    NotWorn,
    // Of a shop's goods, by the beginning of their sale.
    NewestOnSale,
    OldestOnSale,
};

namespace AvatarThumbnailSortService {

using enum AvatarSort;
// What each screen's menu offers.
constexpr AvatarSort AvatarSortCategory_Closet[] = {Newest,     Oldest,     MostCopies, MostCharm,
                                                    LeastCharm, Favourites, Worn,       NotWorn};
constexpr AvatarSort AvatarSortCategory_Foremost[] = {Newest,     Oldest, MostCharm, LeastCharm,
                                                      Favourites, Worn,   NotWorn};
constexpr AvatarSort AvatarShopSortCategory[] = {NewestOnSale, OldestOnSale, MostCharm, LeastCharm};

// The keys of their texts.
std::vector<std::string> Captions(std::span<const AvatarSort> menu);
// Equal ones keep their order.
AvatarItems SortAvatarItem(AvatarItems items, AvatarSort sort);

}  // namespace AvatarThumbnailSortService
}  // namespace rosarium::avatar
