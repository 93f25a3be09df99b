#pragma once

#include <vector>

#include "engine/base/Geometry.h"

namespace rosarium::gacha {

// Where the hits stand on the picture that is shared: one alone, or one on top of three staggered columns.
struct SharingImageOrganizer {
    static constexpr int COLUMN_COUNT = 3;
    static constexpr int ROW_COUNT = 4;

    engine::Vector2 StartingPosOnSingleTime;
    engine::Vector2 StartingPosOnTenTimes;
    float Width = 100;
    float Height = 100;
    float Margin = 20;

    std::vector<engine::Vector2> GetPositions(bool isTen) const;
};

}  // namespace rosarium::gacha
