#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "foundations/Using.h"

namespace rosarium {

// Who this player is for the promotion that the maker's games share. All but the first and the last two are
// encrypted.
struct BvRoundData {
    std::string BvSocialId = "error";
    std::string DeviceId;
    std::string Olduuid;
    std::string advertising_id;
    std::string is_limit_ad_tracking;
    std::string BvIv;
};

// Gathers these identifiers, once for each visit of the title.
class BvRoundManager : public Component {
  public:
    static constexpr int SUCCESS = 0;
    static constexpr int AD_ID_FETCH_FAILED = 100;
    static constexpr int DECRYPT_FAILED = 101;
    static constexpr int ENCRYPT_FAILED = 102;
    static constexpr int JSON_FAILED = 103;
    static constexpr int TIME_OUT_FAILED = 104;

    static void Describe(Description& d);

    // Ends with TIME_OUT_FAILED when the platform does not answer within this time.
    static constexpr double patience = 30;
    Routine<> StartRequestBvRoundIds();
    int GetStatusCode() const { return _statusCode; }
    const BvRoundData& GetBvRoundData() const { return _bvRoundData; }

    // From the platform, in this order.
    void onStartGenerateIdentify(std::string) {}
    void onGetAdIdInfo(std::string message);
    void onEndGenerateIdentify(std::string message);

  private:
    std::string _bvRoundId;
    bool _isStatusForId = false;  // a failure left its code in place of the id
    std::string _advertisingIdentify;
    std::string _isLimitAdTracking;
    int _statusCode = SUCCESS;
    bool _isGetBvRoundId = false;
    BvRoundData _bvRoundData;
};

}  // namespace rosarium
