#include "core/services/AdUtility.h"

#include "core/Const.h"
#include "core/TirelaAppManager.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {
Attribution& GetAttribution() { return *Game::Current().Keep<Platform>().attribution; }
const Const::Services& Tokens() { return Game::Current().Keep<Const::Services>(); }
}  // namespace

void AdUtility::Initialize() {
    GetAttribution().Start(Tokens().AttributionAppToken);
    Track(Tokens().LaunchAdToken);
    Game::Current().Keep<AppStart>().rewardedVideos();
}

void AdUtility::TrackEndTutorial() { Track(Tokens().EndTutorialAdToken); }

void AdUtility::Track(const std::string& adToken) {
    if (!adToken.empty()) GetAttribution().Track(adToken);
}

void AdUtility::GetAdId(std::function<void(const std::string&)> callback) {
    GetAttribution().AskAdvertisingId(std::move(callback));
}
int AdUtility::GetAppTrackingAuthorizationStatus() { return GetAttribution().TrackingStatus(); }
void AdUtility::RequestTrackingAuthorization(std::function<void(int)> callback) {
    GetAttribution().AskForTracking(std::move(callback));
}

}  // namespace rosarium
