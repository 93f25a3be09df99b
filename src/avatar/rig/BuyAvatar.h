#pragma once

#include <cstdint>
#include <string>

#include "purchase/Offer.h"

namespace rosarium {

struct AvatarOffer {
    std::string avatarItemCode;
    std::string originalCharaCode;  // his face and his line are on the result …
    std::string charaCode;          // … unless the server has a line for this one
    bool isPointOnly = false;
    int userAvatarCount = 0;  // the copies that she owns
    std::string changeScene;  // the editor that the result offers, if any
};

struct ShoppingResult {
    OfferEnd end = OfferEnd::Declined;  // BoughtAndGoesOn: the editor is being opened
    int64_t UserAvatarId = 0;
};

// Sells one avatar item for gems or gold, and with it more room when the closet is full. It fetches all that
// it needs itself.
//
//     ShoppingResult result = co_await OfferAvatar({.avatarItemCode = code, .originalCharaCode = "1"});
//     if (result.end == OfferEnd::Bought) co_await Reload();
Routine<ShoppingResult> OfferAvatar(AvatarOffer offer);

}  // namespace rosarium
