#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "engine/view/Label.h"
#include "tutorial/Tutorials.h"

namespace rosarium {

// The guide, what he speaks of, and what he says.
class TutorialPage : public Component {
  public:
    static void Describe(Description& d);

    void ShowGuide(int charaCode);
    void Show(const Tutorial& tutorial, int page);

    Signal<> onVoice;  // the guide was tapped

  private:
    void OnClickGuide() { onVoice(); }

    Ref<Picture> _characterImage;
    Ref<Image> _emblem;
    Ref<Label> _text;
    Ref<Node> _steps;
};

}  // namespace rosarium
