#pragma once

#include "engine/view/Label.h"
#include "home/News.h"
#include "home/PrivateNotice.h"

namespace rosarium::home {

// The title of a post or a notice below its kind and its day: in a row of a list, and above its text.
class NewsHeading : public Component {
  public:
    static void Describe(Description& d);

    void Show(const News::Post& post);
    void Show(const PrivateNotice& notice);

  private:
    void ShowRibbon(const Ref<Node>& ribbon);

    Ref<Node> _event;
    Ref<Node> _important;
    Ref<Node> _other;
    Ref<Node> _personal;
    Ref<Label> _date;
    Ref<Node> _newMark;
    Ref<Label> _headline;
};

}  // namespace rosarium::home
