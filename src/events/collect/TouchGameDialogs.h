#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "events/collect/TouchGameModels.h"
#include "events/state/CollectEvent.h"
#include "foundations/Using.h"

// What the touch game asks and tells. The records have to outlive the dialog.
namespace rosarium::collect {

Routine<bool> ConfirmBulkTouch(const CollectEvent& event, const TouchGameCollectItemData& items, int touches);
Routine<bool> ConfirmQuit(const CollectEvent& event, const TouchCountInfo& counts);
Routine<bool> ConfirmScratchGame(std::string charaCd);
Routine<> ShowTouchResult(const CollectEvent& event, const TouchGameCollectItemData& items,
                          const TouchCountInfo& counts);

}  // namespace rosarium::collect
