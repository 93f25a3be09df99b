#include "core/services/BvRoundManager.h"

#include <charconv>

#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/TirelaCustomActiviryUtil.h"
#include "core/services/HalvoUtil.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Description.h"
#include "foundations/Crypt.h"
#include "foundations/Json.h"

namespace rosarium {
namespace {

constexpr size_t longestStatus = 3;

// A failure arrives in place of the id.
Option<int> ReadStatus(const std::string& message) {
    int status = 0;
    const char* end = message.data() + message.size();
    if (message.empty() || message.size() > longestStatus) return {};
    if (std::from_chars(message.data(), end, status).ptr != end) return {};
    return status;
}

}  // namespace

REGISTER_COMPONENT(BvRoundManager);

void BvRoundManager::Describe(Description& d) {
    d.Has(MEMBERS(BvRoundManager, onStartGenerateIdentify, onGetAdIdInfo, onEndGenerateIdentify));
}

BvRoundManager& CoreManager::BvRoundManager() { return OnNode<class BvRoundManager>(); }

Routine<> BvRoundManager::StartRequestBvRoundIds() {
    _isGetBvRoundId = false;
    _statusCode = SUCCESS;
    if (!Guarded("the search for the player's id", TirelaCustomActiviryUtil::InitializeBvRound))
        onEndGenerateIdentify(std::to_string(AD_ID_FETCH_FAILED));
    if (!co_await Until([this] { return _isGetBvRoundId; }, patience)) _statusCode = TIME_OUT_FAILED;

    std::string iv = Const::GetBvIv();
    auto hide = [&](const std::string& identifier) {
        return Crypt::EncryptUTF8Base64(identifier, Const::GetK(), iv).GetOrElse("");
    };
    LOG_INFO("promotion: status {}, {}", _statusCode, _bvRoundId.empty() ? "no id" : "with an id");
    _bvRoundData = {.BvSocialId = _bvRoundId,
                    .DeviceId = hide(HalvoUtil::GetDUUID()),
                    .Olduuid = hide(HalvoUtil::GetOstrelCommonUserId()),
                    .advertising_id = hide(_advertisingIdentify),
                    .is_limit_ad_tracking = _isLimitAdTracking,
                    .BvIv = iv};
}

void BvRoundManager::onGetAdIdInfo(std::string message) {
    Json info = Json::Parse(message);
    _advertisingIdentify = info.GetAsString("advertisingIdentify");
    _isLimitAdTracking = info.GetAsString("isLimitAdTracking");
}

void BvRoundManager::onEndGenerateIdentify(std::string message) {
    Option<int> status = ReadStatus(message);
    if (status) _statusCode = *status;
    if (_bvRoundId.empty() || _isStatusForId) {
        _bvRoundId = message;
        _isStatusForId = status.NonEmpty();
    }
    _isGetBvRoundId = true;
}

}  // namespace rosarium
