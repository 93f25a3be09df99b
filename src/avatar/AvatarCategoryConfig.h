#pragma once

#include <string_view>
#include <vector>

namespace rosarium::avatar {

struct ItemCategory {
    std::string_view code;
    std::string_view csvKey;  // of its caption
};

namespace AvatarCategoryConfig {

// Those that lists of that avatar type offer, in their order: all but the bodies.
std::vector<ItemCategory> Of(std::string_view avatarType);
// Empty for a code that is none.
std::string_view getCsvKey(std::string_view code);

}  // namespace AvatarCategoryConfig
}  // namespace rosarium::avatar
