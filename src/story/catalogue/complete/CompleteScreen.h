#pragma once

#include <string>

#include "story/catalogue/complete/InformationDialog.h"
#include "story/catalogue/complete/SceneContext.h"
#include "ui/Screen.h"

namespace rosarium {

// What closes a reading: the partner with the name of what was read, news, and one button. Its layout is
//
//     CompleteFrame { + StoryCompleteController { } }
class CompleteScreen : public Screen {
  public:
    static void Describe(Description& d);

  protected:
    // For a subclass to add to.
    ScreenPlan Plan() override;
    // The replies are those of the plan.
    void SetupHeader(const Replies& replies, std::string charaCode, std::string chapterVoiceCharaCode,
                     const std::string& chapterText);
    void SetButtonTitle(const char* key);
    virtual void OnClickNext() = 0;

    void Start() override;

    SceneContext _sceneContext;
    Ref<InformationDialog> _dialog;

  private:
    Ref<Node> _secondSeason;
    Ref<Picture> _titleImage;
    Ref<Label> _chapterNo;
    Ref<Button> _nextButton;
    Ref<Label> _nextText;
};

}  // namespace rosarium
