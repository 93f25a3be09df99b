#pragma once

#include "engine/graphics/Renderer.h"

namespace engine {

// Adds one to the parts that are to be drawn again. None overlaps another. Each part costs a walk through all
// quads, so neighbours become one: the sooner, the more quads and parts there are.
void AddPart(std::vector<Rect>& parts, Rect part, int quads = 0);

// What a camera shows on the screen, kept until its next picture is there: only where that differs the screen
// has to be drawn again.
class ShownView {
  public:
    // Takes the next picture over. Gives the parts that have changed, in the world of the view: none when
    // nothing has, everything when it is hard to tell.
    std::vector<Rect> Replace(DrawList& list, const View& view);
    void Draw(Renderer& renderer) const { renderer.Draw(_list, _view); }

  private:
    bool IsAlike(const DrawList& list, const View& view) const;
    std::vector<Rect> Difference(const DrawList& list) const;

    DrawList _list;
    View _view;
    uint64_t _contents = 0;  // of its textures, when they were shown
};

}  // namespace engine
