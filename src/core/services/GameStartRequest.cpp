#include "core/services/GameStartRequest.h"

#include "core/CoreManager.h"
#include "core/net/WWWClientConf.h"
#include "core/services/BvRoundManager.h"
#include "core/services/HalvoUtil.h"

namespace rosarium {

Call GameStartRequest::Request() {
    const BvRoundData& identifiers = CoreManager::Instance().BvRoundManager().GetBvRoundData();
    return Call(User(GameStartAction, {{"brevan_id", identifiers.BvSocialId},
                                       {"device_id", identifiers.DeviceId},
                                       {"olduuid", identifiers.Olduuid},
                                       {"advertising_id", identifiers.advertising_id},
                                       {"is_limit_ad_tracking", identifiers.is_limit_ad_tracking},
                                       {"bv_iv", identifiers.BvIv},
                                       {"user_agent", CustomUserAgent::MakeUserAgentString()},
                                       {"fcm_token", HalvoUtil::GetBeaconInstanceIDToken()}}));
}

}  // namespace rosarium
