/*
 * Works out the local position that brings a picture's rectangle to a place on the screen, by
 * taking the rectangle's own offset off the target edge.
 */
#include "story/driver/ImagePosition.h"

namespace rosarium {

Vector3 ImagePosition::GetRealPosition(Rect screen, Vector2 origin, Rect rect) const {
    // The lower edges meet here: a screen from -360 and a rectangle from -100 give -260.
    float ground = screen.y - rect.y;
    float x = origin.x * screen.width - rect.x;
    // Around the middle of what is seen: on short screens the rectangle goes on below that.
    float y = _yPosition == 0 ? ground : 2 * screen.Top() * (_yPosition - 0.5f);
    // Less the middle, an edge is half a width away: for a width of 200, RightOfOutside lands 100
    // beyond the screen's right edge and RightFit 100 within.
    float middle = rect.Centre().x;
    switch (_kind) {
        case Kind::Absolute: return {_position.x - rect.x, _position.y + ground};
        case Kind::RightOfOutside: return {screen.Right() - (rect.x - middle), y};
        case Kind::LeftOfOutside: return {screen.x - (rect.Right() - middle), y};
        case Kind::RightFit: return {screen.Right() - (rect.Right() - middle), y};
        case Kind::LeftFit: return {screen.x - (rect.x - middle), y};
        // The four vertical kinds set y themselves, so _yPosition has no effect on them.
        case Kind::BeneathTheBase: return {x, screen.y - rect.Top()};
        case Kind::AboveTheCeiling: return {x, screen.Top() - rect.y};
        case Kind::TopFit: return {x, screen.Top() - rect.Top()};
        case Kind::BottomFit: return {x, ground};
        case Kind::NormalizedPosition:
            return {screen.Centre().x + 0.5f * screen.width * _position.x,
                    ground + screen.width * _position.y};
        case Kind::Origin: break;
    }
    return {x, y};
}

}  // namespace rosarium
