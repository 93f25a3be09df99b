/*
 * Keeps a fixed table of item categories and answers from it which ones an avatar type offers and
 * which caption key belongs to a code. Both walk the table from the top, so the order of its rows
 * is the order in which categories are offered. The results are views of string literals and stay
 * valid for the whole run.
 */
#include "avatar/AvatarCategoryConfig.h"

#include "avatar/rig/AvatarConfig.h"

namespace rosarium::avatar {
namespace {

// A row belongs to the type that its code starts with. A new one needs that prefix, and a place
// where the lists should show it.
constexpr ItemCategory itemCategories[] = {
    {"rav_01", "ROOM_AVATAR_CATEGORY_NAME_BG"},
    {"rav_02", "ROOM_AVATAR_CATEGORY_NAME_WALL"},
    {"rav_03", "ROOM_AVATAR_CATEGORY_NAME_FLOOR"},
    {"rav_04", "ROOM_AVATAR_CATEGORY_NAME_CEILING"},
    {"rav_05", "ROOM_AVATAR_CATEGORY_NAME_ORNAMENT"},
    {"rav_06", "ROOM_AVATAR_CATEGORY_NAME_MINICHARA"},
    {"rav_07", "ROOM_AVATAR_CATEGORY_NAME_EFFECT"},
    {"mav_01", "ROOM_AVATAR_CATEGORY_NAME_MY_AVATAR"},
    {"mav_02", "MY_AVATAR_CATEGORY_NAME_SET"},
    {"mav_03", "MY_AVATAR_CATEGORY_NAME_MAKE"},
    {"mav_04", "MY_AVATAR_CATEGORY_NAME_HAIR"},
    {"mav_05", "MY_AVATAR_CATEGORY_NAME_ONEPIECE"},
    {"mav_06", "MY_AVATAR_CATEGORY_NAME_TOPS"},
    {"mav_07", "MY_AVATAR_CATEGORY_NAME_BOTTOMS"},
    {"mav_08", "MY_AVATAR_CATEGORY_NAME_OUTER"},
    {"mav_09", "MY_AVATAR_CATEGORY_NAME_FOOT"},
    {"mav_10", "MY_AVATAR_CATEGORY_NAME_ACCESSORY"},
    {"mav_11", "MY_AVATAR_CATEGORY_NAME_ITEM"},
    {"mav_12", "MY_AVATAR_CATEGORY_NAME_EFFECT"},
    {"pav_01", "ROOM_AVATAR_CATEGORY_NAME_PARTNER_AVATAR"},
    {"pav_02", "PARTNER_AVATAR_CATEGORY_NAME_SET"},
    {"pav_03", "PARTNER_AVATAR_CATEGORY_NAME_HAIR"},
    {"pav_04", "PARTNER_AVATAR_CATEGORY_NAME_CLOTHES"},
    {"pav_05", "PARTNER_AVATAR_CATEGORY_NAME_OUTER"},
    {"pav_06", "PARTNER_AVATAR_CATEGORY_NAME_FOOT"},
    {"pav_07", "PARTNER_AVATAR_CATEGORY_NAME_ACCESSORY"},
    {"pav_08", "PARTNER_AVATAR_CATEGORY_NAME_ITEM"},
    {"pav_09", "PARTNER_AVATAR_CATEGORY_NAME_PRIVATE"},
    {"pav_10", "PARTNER_AVATAR_CATEGORY_NAME_EFFECT"},
};

}  // namespace

std::vector<ItemCategory> AvatarCategoryConfig::Of(std::string_view avatarType) {
    std::vector<ItemCategory> offered;
    for (const ItemCategory& category : itemCategories) {
        bool isBody = category.code == AvatarConfig::MyBodyCategory ||
                      category.code == AvatarConfig::PartnerBodyCategory;
        // Only this list leaves the bodies out; getCsvKey makes no such exception. An empty type
        // would match each row, since any string starts with the empty one.
        if (category.code.starts_with(avatarType) && !isBody) offered.push_back(category);
    }
    return offered;
}

std::string_view AvatarCategoryConfig::getCsvKey(std::string_view code) {
    for (const ItemCategory& category : itemCategories) {
        if (category.code == code) return category.csvKey;
    }
    return {};
}

}  // namespace rosarium::avatar
