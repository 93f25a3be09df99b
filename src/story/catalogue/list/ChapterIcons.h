#pragma once

#include "engine/input/Button.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"
#include "story/catalogue/chapters/UserChapterStatus.h"

// What a chapter's row offers beside the chapter.
namespace rosarium {

// The chapter's mission; once it is cleared, the story that it has opened.
class MissionIcon : public Component {
  public:
    static void Describe(Description& d);

    void SetMission(const UserChapterStatus& status);

  private:
    Ref<Node> _image;
    Ref<Image> _emblem;
    Ref<Label> _name;
    Ref<Node> _clearMark;
    Ref<Node> _occuredMark;
    Ref<Node> _normalStory;
    Ref<Node> _storyButton;
    Ref<Button> _secretStoryButton;
    SpriteRef _avatar, _parameter, _secret;
};

class LetterIcon : public Component {
  public:
    static void Describe(Description& d);

    void SetLetter(LetterStatus status);

  private:
    Ref<Node> _noLetterImage;
    Ref<Node> _inactiveImage;
    Ref<Node> _unacquiredImage;
    Ref<Node> _letterButton;
};

class PovButton : public Component {
  public:
    static void Describe(Description& d);

    void SetState(PovStatus status);

  private:
    Ref<Button> _povFace;
    Ref<Node> _locked;
    Ref<Node> _canBuy;
};

}  // namespace rosarium
