/*
 * Packs rectangles under a skyline: steps from left to right that cover the page's width without a
 * gap, each with the height up to which it is taken. Add rests a rectangle on the lowest fitting
 * step and raises the outline there; hollows beneath are lost until Clear.
 */
#include "engine/graphics/SkylinePacker.h"

namespace engine {

SkylinePacker::SkylinePacker(int width, int height) : _width(width), _height(height) { Clear(); }

void SkylinePacker::Clear() { _steps = {{0, 0, _width}}; }

// How high a rectangle of this width would rest when its left edge stands at that step.
std::optional<int> SkylinePacker::HeightAt(size_t step, int width) const {
    if (_steps[step].x + width > _width) return {};
    int top = 0;
    for (int covered = 0; covered < width; covered += _steps[step++].width)
        top = std::max(top, _steps[step].y);
    return top;
}

std::optional<PackedPlace> SkylinePacker::Add(int width, int height) {
    if (width <= 0 || height <= 0) return {};
    size_t best = _steps.size();
    // One more than the highest top that fits: 71 for a height of 30 on a page of 100. Among equal
    // tops the leftmost wins.
    int bestTop = _height - height + 1;
    for (size_t i = 0; i < _steps.size(); ++i) {
        std::optional<int> top = HeightAt(i, width);
        if (!top || *top >= bestTop) continue;
        best = i;
        bestTop = *top;
    }
    if (best == _steps.size()) return {};
    PackedPlace place{_steps[best].x, bestTop};
    _steps.insert(_steps.begin() + best, {place.x, place.y + height, width});
    // What the new step covers shrinks or goes.
    int right = place.x + width;
    // After 15 are placed over steps 10 and 20 wide, the first goes and the second keeps 15, from
    // x 15 on.
    for (size_t next = best + 1; next < _steps.size() && _steps[next].x < right;) {
        Step& covered = _steps[next];
        int cut = std::min(covered.width, right - covered.x);
        covered.x += cut;
        covered.width -= cut;
        if (covered.width > 0) break;
        _steps.erase(_steps.begin() + next);
    }
    return place;
}

}  // namespace engine
