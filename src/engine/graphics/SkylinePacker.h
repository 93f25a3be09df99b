#pragma once

#include <optional>
#include <vector>

namespace engine {

struct PackedPlace {
    int x = 0;
    int y = 0;
};

// Finds places for many small rectangles on one page, lowest first. Keeps only the outline of what is taken.
class SkylinePacker {
  public:
    SkylinePacker(int width, int height);
    // None when the page has no room left for this size.
    std::optional<PackedPlace> Add(int width, int height);
    void Clear();

  private:
    struct Step {
        int x;
        int y;
        int width;
    };
    std::optional<int> HeightAt(size_t step, int width) const;

    int _width;
    int _height;
    std::vector<Step> _steps;
};

}  // namespace engine
