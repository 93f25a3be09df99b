#pragma once

#include <cstdint>

// What the touch game counts by itself between two words from the server.
namespace rosarium::collect {

struct TouchCountInfo {
    int64_t NumTouchesThisPlay = 0;
    int64_t TotalTouchCount = 0;  // over the whole event
    int NumRequiredTouches = 0;   // still, to clear the stage

    void AddCount(int number) {
        NumTouchesThisPlay += number;
        TotalTouchCount += number;
        NumRequiredTouches -= number;
    }
};

struct TouchGameCollectItemData {
    int64_t UnitCost = 0;
    int64_t Qt = 0;
    int64_t ConsumeQt = 0;  // in this visit

    int64_t CapableCount() const { return UnitCost == 0 ? 0 : Qt / UnitCost; }
    bool CanTouch() const { return Qt >= UnitCost; }
    int64_t GetRequiredForTouch(int count) const { return count * UnitCost; }
    void Consume(int64_t numCollectItems) {
        Qt -= numCollectItems;
        ConsumeQt += numCollectItems;
    }
};

}  // namespace rosarium::collect
