#pragma once

#include <string_view>

#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// A chapter's number on a ribbon in the colour of its route.
class StoryChapterNumberView : public Component {
  public:
    static void Describe(Description& d);

    void Init(std::string_view route, int chapterNum);

  private:
    Ref<Node> _chapterRibonImage_Normal;
    Ref<Node> _chapterRibonImage_RouteA;
    Ref<Node> _chapterRibonImage_RouteB;
    Ref<Label> _chapterNumber;
};

}  // namespace rosarium
