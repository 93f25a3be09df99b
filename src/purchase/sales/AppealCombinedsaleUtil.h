#pragma once

#include <string>

#include "purchase/sales/Sale.h"

// The pop-up with which a screen advertises one set, when the server wants that. The screen asks while it
// is built, and shows it in turn with its other pop-ups:
//
//     _appeal = co_await AppealCombinedsaleUtil::ApiAppealCombinedSaleGet(AppealCombinedsaleUtil::GACHA);
//     …
//     if (_appeal && co_await AppealCombinedsaleUtil::Show(*_appeal, _status)) Reload();
namespace rosarium {

struct AppealCombinedsaleGet {
    std::string displaySceneKey;
    std::string eventCd;
    std::string appealCombinedsaleCd;
    SaleItem item;
};

namespace AppealCombinedsaleUtil {

inline constexpr const char* FIRST_LOGIN = "first_login";
inline constexpr const char* GACHA = "gacha";
inline constexpr const char* SCENARIO_EVENT_MYPAGE = "scenario_event_mypage";
inline constexpr const char* COLLECT_EVENT_MYPAGE = "collect_event_mypage";

// None when nothing is due. After a refusal a notice leads on, and the waiting routine ends.
Routine<Option<AppealCombinedsaleGet>> ApiAppealCombinedSaleGet(std::string displaySceneKey,
                                                                std::string eventCd = {});
// Whether the player has tried to buy: the screen then reads its balances anew. When she goes on to the
// present box, the waiting routine ends. With the data of "banner/list", a sale without a headline shows its
// banner.
Routine<bool> Show(AppealCombinedsaleGet appeal, UserStatus status, Json banners = {});

}  // namespace AppealCombinedsaleUtil
}  // namespace rosarium
