#pragma once

#include "assets/packages/Picture.h"
#include "ui/Modal.h"

namespace rosarium::home {

// On her first visit the guide greets the player, and sends her to the story.
class MyPageTutorialPopup : public AppModal {
  public:
    static void Describe(Description& d);

    void Close() override;

  protected:
    void Start() override;

  private:
    Routine<> Greet();
    void PlayVoice();

    std::string _charaCode;
    std::string _soundName;  // "sheet/cue"
    Ref<Picture> _face;
};

}  // namespace rosarium::home
