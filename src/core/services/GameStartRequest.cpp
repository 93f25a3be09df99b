#include "core/services/GameStartRequest.h"

#include "core/CoreManager.h"
#include "core/net/WWWClientConf.h"
#include "core/services/BvRoundManager.h"
#include "core/services/HalvoUtil.h"
#include "engine/scene/Game.h"

namespace rosarium {
namespace {

struct KeptGameStart {
    Json result;
};

Call AskGameStart() {
    using GameStartRequest::GameStartAction;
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

}  // namespace

Routine<Replies> GameStartRequest::Request() {
    Json& kept = Game::Current().Keep<KeptGameStart>().result;
    kept = {};
    Replies replies = co_await AskGameStart();
    kept = replies[GameStartAction];
    co_return replies;
}

const Json& GameStartRequest::LastResult() { return Game::Current().Keep<KeptGameStart>().result; }

}  // namespace rosarium
