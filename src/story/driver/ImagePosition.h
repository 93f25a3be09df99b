#pragma once

#include "engine/base/Geometry.h"
#include "foundations/Using.h"

namespace rosarium {

// Where a story picture stands: at a point, or in relation to its layer and the edges of the screen.
class ImagePosition {
  public:
    enum class Kind {
        Absolute = -1,
        Origin,
        RightOfOutside,
        LeftOfOutside,
        BeneathTheBase,
        AboveTheCeiling,
        RightFit,
        LeftFit,
        TopFit,
        BottomFit,
        NormalizedPosition,
    };

    constexpr explicit ImagePosition(Kind kind, Vector3 position = {}, float yPosition = 0)
        : _kind(kind), _position(position), _yPosition(yPosition) {}
    constexpr explicit ImagePosition(Vector3 position) : ImagePosition(Kind::Absolute, position) {}
    // x in half screen widths from the middle, y in whole widths above the place where the picture stands.
    static constexpr ImagePosition NormalizedPosition(Vector3 position) {
        return ImagePosition(Kind::NormalizedPosition, position);
    }

    static const ImagePosition Center, Origin;
    static const ImagePosition RightOfOutside, LeftOfOutside, BeneathTheBase, AboveTheCeiling;
    static const ImagePosition RightFit, LeftFit, TopFit, BottomFit;

    // The same place, but the picture's middle at this part of the screen's height; 0 stands on the ground.
    constexpr ImagePosition OverrideYPosition(float yPosition) const {
        return ImagePosition(_kind, {}, yPosition);
    }

    // Given in coordinates.
    constexpr bool IsConcrete() const { return _kind == Kind::Absolute; }
    // The picture's local position. `origin` is its layer's, in parts of the screen's width.
    Vector3 GetRealPosition(Rect screen, Vector2 origin, Rect rect) const;

  private:
    Kind _kind;
    Vector3 _position;
    float _yPosition;
};

inline constexpr ImagePosition ImagePosition::Center{Vector3()};
inline constexpr ImagePosition ImagePosition::Origin{Kind::Origin};
inline constexpr ImagePosition ImagePosition::RightOfOutside{Kind::RightOfOutside};
inline constexpr ImagePosition ImagePosition::LeftOfOutside{Kind::LeftOfOutside};
inline constexpr ImagePosition ImagePosition::BeneathTheBase{Kind::BeneathTheBase};
inline constexpr ImagePosition ImagePosition::AboveTheCeiling{Kind::AboveTheCeiling};
inline constexpr ImagePosition ImagePosition::RightFit{Kind::RightFit};
inline constexpr ImagePosition ImagePosition::LeftFit{Kind::LeftFit};
inline constexpr ImagePosition ImagePosition::TopFit{Kind::TopFit};
inline constexpr ImagePosition ImagePosition::BottomFit{Kind::BottomFit};

}  // namespace rosarium
