#pragma once

#include "engine/graphics/Renderer.h"

namespace engine {

// What a camera shows on the screen, kept until its next picture is there: only where that differs the screen
// has to be drawn again.
class ShownView {
  public:
    // Takes the next picture over. Gives what encloses all that has changed, in the world of the view: empty
    // when nothing has, everything when it is hard to tell.
    Rect Replace(DrawList& list, const View& view);
    void Draw(Renderer& renderer) const { renderer.Draw(_list, _view); }

  private:
    bool IsAlike(const DrawList& list, const View& view) const;
    Rect Difference(const DrawList& list) const;

    DrawList _list;
    View _view;
    uint64_t _contents = 0;  // of its textures, when they were shown
};

}  // namespace engine
