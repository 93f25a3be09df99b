#pragma once

#include "assets/packages/Picture.h"
#include "rewards/Reward.h"

namespace rosarium {

// None for letters and voices, whose pictures come with the app, and for what is unknown.
Option<PictureFile> ThumbnailFileOf(const Reward& reward);

// The small picture of any reward in its frame: cards and clothes with their stars, an item that runs out
// with the day.
//
//     Thumbnail { id: _thumbnail  size: 120 120 }
//
//     _thumbnail->Show(Reward::OfPresent(code));
//
// `framed: false` leaves out ground and frame.
class Thumbnail : public Component {
  public:
    static void Describe(Description& d);

    void Show(const Reward& reward);
    // With a picture that the screen has for it, as events have for their stories.
    void Show(const Reward& reward, const PictureFile& picture);
    void Clear() { Show(Reward()); }
    void SetFramed(bool framed);

    Picture& GetPicture() const { return *_picture; }

  private:
    void Decorate(const Reward& reward);

    Ref<Picture> _picture;
    Ref<Node> _ground;
    Ref<Image> _frame;
    SpriteRef _letter;
    SpriteRef _voice;
    SpriteRef _story;  // for one that the master lacks
};

}  // namespace rosarium
