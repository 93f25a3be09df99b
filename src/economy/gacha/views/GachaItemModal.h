#pragma once

#include <string>

#include "rewards/Thumbnail.h"
#include "ui/Modal.h"

namespace rosarium::gacha {

// The card or avatar of that present, with the day when it runs out if it does.
void ShowPrize(Thumbnail& thumbnail, const std::string& presentCd);

// A closer look at one prize.
class GachaItemModal : public Modal {
  public:
    struct Content {
        std::string presentCd;
        std::string message;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    Ref<Thumbnail> _image;
    Ref<Label> _message;
};

}  // namespace rosarium::gacha
