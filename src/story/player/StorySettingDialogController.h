#pragma once

#include "engine/input/Slider.h"
#include "story/driver/NovelContext.h"
#include "ui/Modal.h"

namespace rosarium {

// The menu of the reading screen: how loud, how fast, what was said, and the way out.
class StorySettingDialogController : public Modal {
  public:
    enum Answer { TextLog, Exit };

    static void Describe(Description& d);
    // Everything that the reader moves is heard and kept at once.
    void SetContext(NovelContext& context, const std::string& exitText);

  private:
    Ref<Slider> _bgmVolume;
    Ref<Slider> _seVolume;
    Ref<Slider> _voiceVolume;
    Ref<Slider> _textSpeed;
    Ref<Label> _exitButtonText;
};

}  // namespace rosarium
