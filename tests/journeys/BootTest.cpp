#include <gtest/gtest.h>

#include "core/IUIManager.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

TEST(Boot, ReachesTheFirstScene) {
    Journey journey;
    journey.ReachScene("ComingScene");
    journey.Wait(2);
    journey.Picture("coming");
    UIManager::Instance().ShowMaintenanceNotice("", "18時まで");
    journey.Wait(1);
    journey.Picture("notice");
}

}  // namespace
