/*
 * Gives the positions of one hit or of ten, the ten being a single one in row 0 and three full
 * rows after it: 1 + 3 * 3.
 */
#include "economy/gacha/SharingImageOrganizer.h"

namespace rosarium::gacha {

std::vector<engine::Vector2> SharingImageOrganizer::GetPositions(bool isTen) const {
    if (!isTen) return {StartingPosOnSingleTime};

    constexpr int middle = COLUMN_COUNT / 2;
    std::vector<engine::Vector2> positions;
    for (int row = 0; row < ROW_COUNT; ++row) {
        for (int column = 0; column < COLUMN_COUNT; ++column) {
            if (row == 0 && column != middle) continue;
            float x = (Width + Margin) * float(column);
            // With the default sizes row 0 has y 480 - 50 = 430; the last row has 120 at the sides
            // and 70 in the middle.
            float y = (Height + Margin) * float(ROW_COUNT - row) - (column == middle ? Height / 2 : 0);
            positions.push_back(StartingPosOnTenTimes + engine::Vector2{x, y});
        }
    }
    return positions;
}

}  // namespace rosarium::gacha
