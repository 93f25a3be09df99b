#include "entry/TakeOver.h"

#include "core/store/UserConfig.h"
#include "events/state/EventManager.h"

namespace rosarium::entry {

void ForgetFormerPlayer() {
    UserConfig::ClearByInitUser();
    UserConfig::MyPageFrameCode.Set("");  // the next one may not own it
    UserConfig::SetCompleteTicketResult("", "");
    UserConfig::DeleteScenarioEventSecretEndIsOpen();
    ScenarioEventManager::Instance().entryCache.clear();
}

}  // namespace rosarium::entry
