/*
 * Forwards the game's wishes to the phone's activity as native calls by method name, with the
 * arguments in a fixed order.
 */
#include "core/TirelaCustomActiviryUtil.h"

#include "core/Const.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"

namespace rosarium {
namespace {

void CallActivity(const std::string& method, const NativeArguments& arguments = {}) {
    Game::Current().Keep<Platform>().native->Call("Activity", method, arguments);
}

}  // namespace

void TirelaCustomActiviryUtil::InitializeBvRound() {
    // The key is read from the kept Services at the moment of the call, so the settings have to be
    // in place before.
    CallActivity("initializeBvRound",
                 {Game::Current().Keep<Const::Services>().BVRKey, std::string(Const::BVRCountryCode),
                  std::string(Const::BVRPlatform), std::string(Const::BVRContentCode)});
}

void TirelaCustomActiviryUtil::BeforeAppFinishDialog(const std::string& title, const std::string& message,
                                                     const std::string& positive,
                                                     const std::string& negative) {
    // Does not wait for the player: TirelaAppManager::Finish does that, watching for the answer
    // that arrives as a message.
    CallActivity("beforeAppFinishDialog", {title, message, positive, negative});
}

void TirelaCustomActiviryUtil::FinishApplication() { CallActivity("finishApplication"); }

}  // namespace rosarium
