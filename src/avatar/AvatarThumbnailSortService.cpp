/*
 * Sorts lists of avatar items by a menu entry and gives the text keys for a menu. SortAvatarItem
 * picks a key for the entry and hands it to a stable ascending or descending sort; grouping by
 * copies first counts the codes.
 */
#include "avatar/AvatarThumbnailSortService.h"

#include <algorithm>
#include <map>

namespace rosarium::avatar::AvatarThumbnailSortService {
namespace {

// Keeps the copies of one item together. Codes are ASCII.
int32_t HashOfCode(std::string_view code) {
    uint32_t halves[] = {5381, 5381};
    // Characters at even places go into the first half, those at odd places into the second. For
    // the code 1, the first half becomes 5381 * 33 ^ 49 = 177556 and the second stays 5381. The
    // unsigned arithmetic wraps on overflow.
    for (size_t i = 0; i < code.size(); ++i) halves[i % 2] = (halves[i % 2] * 33) ^ uint8_t(code[i]);
    return int32_t(halves[0] + halves[1] * 1566083941u);
}

template <class Key>
void Ascending(AvatarItems& items, Key key) {
    std::ranges::stable_sort(items, std::less(), [&](auto& item) { return key(*item); });
}

template <class Key>
void Descending(AvatarItems& items, Key key) {
    // Sorting with greater, not reversing an ascending result, keeps equal items in their given
    // order.
    std::ranges::stable_sort(items, std::greater(), [&](auto& item) { return key(*item); });
}

void SortByCopies(AvatarItems& items) {
    // The views point into the items' own codes. Sorting moves the references and not the items,
    // so they stay valid.
    std::map<std::string_view, int> copies;
    for (auto& item : items) ++copies[item->AvatarItemCd];
    Ascending(items, [&](auto& item) {
        // The negated count puts the largest group first. With A three times, B once and C three
        // times, the counts give -3, -1 and -3: A and C lead, ordered by hash, and B comes last.
        return std::pair(-copies[item.AvatarItemCd], HashOfCode(item.AvatarItemCd));
    });
}

}  // namespace

std::vector<std::string> Captions(std::span<const AvatarSort> menu) {
    // Indexed by the value of AvatarSort, so the order must match the enum: MostCharm is 3 and
    // finds the fourth key. A new enumerator needs its key at the same place.
    constexpr const char* keys[] = {"AVATAR_SORT_CATEGORY_OPENED_AT_DESC",
                                    "AVATAR_SORT_CATEGORY_OPENED_AT_ASC",
                                    "AVATAR_SORT_CATEGORY_HAVE_POINT_DESC",
                                    "AVATAR_SORT_CATEGORY_CHARM_DESC",
                                    "AVATAR_SORT_CATEGORY_CHARM_ASC",
                                    "AVATAR_SORT_CATEGORY_FAVORITE",
                                    "AVATAR_SORT_CATEGORY_EQUIP",
                                    "AVATAR_SORT_CATEGORY_NOT_EQUIP",
                                    "NEW_SEQUENCE",
                                    "OLD_SEQUENCE"};
    std::vector<std::string> captions;
    for (AvatarSort sort : menu) captions.emplace_back(keys[int(sort)]);
    return captions;
}

AvatarItems SortAvatarItem(AvatarItems items, AvatarSort sort) {
    auto gained = [](auto& item) { return item.CreatedAt; };
    auto charm = [](auto& item) { return item.Master().charm_value; };
    auto onSale = [](auto& item) { return item.Master().shop_start; };
    switch (sort) {
        case Newest: Descending(items, gained); break;
        case Oldest: Ascending(items, gained); break;
        case MostCopies: SortByCopies(items); break;
        case MostCharm: Descending(items, charm); break;
        case LeastCharm: Ascending(items, charm); break;
        case Favourites:
            // True is greater than false, so favourites lead, and within both groups the newest
            // come first. The two cases below work the same way with the worn flag.
            Descending(items, [](auto& item) { return std::pair(item.FavoriteFlg.isSet, item.CreatedAt); });
            break;
        case Worn:
            Descending(items, [](auto& item) { return std::pair(item.EquipFlg.isSet, item.CreatedAt); });
            break;
        case NotWorn:
            Descending(items, [](auto& item) { return std::pair(!item.EquipFlg, item.CreatedAt); });
            break;
        case NewestOnSale: Descending(items, onSale); break;
        case OldestOnSale: Ascending(items, onSale); break;
    }
    return items;
}

}  // namespace rosarium::avatar::AvatarThumbnailSortService
