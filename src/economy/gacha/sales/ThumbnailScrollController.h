#pragma once

#include <functional>
#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "engine/layout/Template.h"
#include "engine/scene/Description.h"

namespace rosarium::sales {

// The items of a story sale side by side, and below them a mark for each, lit while it is in sight.
class ThumbnailScrollController : public Component {
  public:
    static void Describe(Description& d);

    struct Entry {
        PictureFile picture;
        std::function<void()> action;  // none: it only fills a gap
        std::string text;              // dims the picture
        bool isRevival = false;
    };
    void SetThumbails(const std::vector<Entry>& entries);

  protected:
    void LateUpdate() override;

  private:
    TemplateRef _cell;
    TemplateRef _marker;
    Ref<Node> _view;
    Ref<Node> _cells;
    Ref<Node> _markers;
};

}  // namespace rosarium::sales
