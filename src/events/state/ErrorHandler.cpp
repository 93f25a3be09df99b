/*
 * Maps the refusals of event requests to the notices that answer them. The maps are handed to a
 * request, and a handler runs when its status comes back.
 */
#include "events/state/ErrorHandler.h"

#include "core/IUIManager.h"
#include "core/net/Statuses.h"
#include "engine/base/Log.h"

namespace rosarium::ErrorHandler {
namespace {

StatusHandlers::mapped_type Shows(void (IUIManager::*notice)()) {
    // Only the member pointer is captured; the UI manager is looked up when the refusal arrives,
    // not when the map is made.
    return [notice](const WWWRecoverbleError& refusal) {
        LOG_INFO("{}", refusal.Message());
        (UIManager::Instance().*notice)();
    };
}

}  // namespace

StatusHandlers CommonHandler(EventFamily family) {
    // Collect and Elect share one status; Scenario has its own.
    auto status = family == EventFamily::Scenario ? Statuses::NotPeriodScenarioEventError
                                                  : Statuses::NotPeriodCollectEventError;
    return {{status, Shows(&IUIManager::ShowEventPeriodErrorModal)}};
}

StatusHandlers CollectEventElectionUseTicketHandler() {
    return {{Statuses::NotPeriodCollectEventError, Shows(&IUIManager::ShowEventPeriodErrorModal)},
            {Statuses::CollectEventBVIDError, Shows(&IUIManager::showCollectEventBVIDErrorNotice)},
            {Statuses::CollectEventResetMarathonError,
             Shows(&IUIManager::showCollectEventResetMarathonErrorNotice)},
            {Statuses::CollectEventNetworkError, Shows(&IUIManager::showCollectEventNetworkErrorNotice)}};
}

}  // namespace rosarium::ErrorHandler
