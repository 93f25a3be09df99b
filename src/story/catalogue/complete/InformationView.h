#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "engine/view/Label.h"
#include "rewards/Thumbnail.h"

namespace rosarium {

// One page of news. A layout shows what it has a part for.
struct Information {
    std::string title;
    std::string lead;
    std::string message;
    std::string note;
    Option<PictureFile> picture;
    Option<Reward> reward;
    Option<Voice> voice;
};

// News of one kind after a reading, on one page or several. Most kinds are only a layout of this class:
//
//     RewardView  FaceView  StillView  LetterView  RouteView  RouteAppealView
class InformationView : public Component {
  public:
    static void Describe(Description& d);

    // Without any it has one empty page.
    void Setup(std::vector<Information> pages);
    int InformationCount() const { return int(_pages.size()); }

    // The player sees it now: he speaks, and what moves begins.
    virtual void Present() { PlayVoice(); }
    // Turns to its next page. True when it has none, and is finished.
    bool Next();

    void PlayVoice();

  private:
    void SetInformation(const Information& page);

    std::vector<Information> _pages{{}};
    size_t _index = 0;
    Ref<Label> _title, _leadText, _message, _note, _serif;
    Ref<Node> _voiceArea;
    Ref<Picture> _picture;
    Ref<Thumbnail> _thumbnail;
};

}  // namespace rosarium
