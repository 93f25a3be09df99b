#pragma once

#include <string>

#include "economy/gacha/GachaUserStatus.h"

// What balances, draw buttons and their dialogs say.
namespace rosarium::gacha {

// "12", or with the limited ones beside it; with `forceLimited` also when there are none.
std::string GetMedalNumText(Medals medals, bool forceLimited = false);
// The same after so many were spent.
std::string GetSubMedalNumText(Medals medals, int64_t spent, bool forceLimited);

// The draws until a promised rarity, or the tens that are left; empty when the gacha counts nothing.
std::string CounterText(const Gacha& gacha);
// The same below a result, where a gacha that counts both says both.
std::string RetryText(const Gacha& gacha);

struct PlayButtonFace {
    enum class Icon { Gem, Medal, MedalOver4 };

    std::string action;
    std::string cost;
    std::string tag;
    Icon icon = Icon::Gem;
    bool isLimitedMedal = false;
    bool isShown = true;
    bool isInteractable = true;
    bool shines = false;  // it is the bargain of this gacha
};
PlayButtonFace FaceOf(const Gacha& gacha, const UserStatus& status, PlayCount type);

// What a draw takes; a free one has no before and after.
struct Payment {
    std::string useItem;
    std::string before;
    std::string after;
    std::string message;

    bool operator==(const Payment&) const = default;
};
// Where she has nothing to choose …
Payment PaymentOf(const Gacha& gacha, const UserStatus& status, PlayCount type);
// … and where she has chosen that kind. Gems stand in for too few normal medals.
Payment PaymentOf(const Gacha& gacha, const UserStatus& status, PlayCount type, MedalKind chosen);

std::string DrawTitle(const Gacha& gacha, PlayCount type);
std::string DrawButtonText(const Gacha& gacha, PlayCount type);
std::string ShortMessage(const Gacha& gacha, const UserStatus& status, PlayCount type);

}  // namespace rosarium::gacha
