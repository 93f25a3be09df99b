#pragma once

#include "engine/view/Label.h"
#include "home/BvRoundBannerRequest.h"
#include "ui/Modal.h"

namespace rosarium::home {

// Advertises another game, once a day. A tap on its picture opens its page.
class MypageRoundModal : public Modal {
  public:
    static void Describe(Description& d);

    struct Content {
        BvRoundBannerResult round;
        SpriteRef picture;  // none when it could not be had
    };
    void Fill(const Content& content);

  private:
    void OnPressContents();

    std::string _code;
    Ref<Image> _roundImage;
    Ref<Label> _roundText;
};

}  // namespace rosarium::home
