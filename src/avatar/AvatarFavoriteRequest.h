#pragma once

#include <cstdint>
#include <functional>
#include <utility>

#include "core/net/Call.h"
#include "core/net/Statuses.h"

namespace rosarium::AvatarFavoriteRequest {

// Marks an avatar item as a favourite, or takes the mark away. `onNotHave` hears that the player has it no
// more.
inline Call Request(
    int64_t userItemId, bool isOn, std::function<void(const WWWRecoverbleError&)> onNotHave = [](auto&) {}) {
    return Call(User(isOn ? "avatar/favorite/add" : "avatar/favorite/delete", {{"user_item_id", userItemId}}),
                OnStatus(Statuses::NotHaveAvatarError, std::move(onNotHave)));
}

}  // namespace rosarium::AvatarFavoriteRequest
