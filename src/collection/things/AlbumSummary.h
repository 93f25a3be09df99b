#pragma once

#include "assets/packages/Picture.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"

namespace rosarium::collection {

// For dialogs: the thumbnail of a still or a frame, its name, and how it is won.
class AlbumSummary : public Component {
  public:
    static void Describe(Description& d);
    void Show(const PictureFile& thumbnail, const std::string& name, const std::string& situation);

  private:
    Ref<Picture> _thumbnail;
    Ref<Label> _name;
    Ref<Label> _situation;
};

}  // namespace rosarium::collection
