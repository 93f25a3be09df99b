#pragma once

#include <string>
#include <vector>

#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "purchase/ValueChanges.h"
#include "ui/Ask.h"

namespace rosarium {

// An avatar item has been bought: what a character says to it, and what it has changed.
class BuyResultDialogController : public Modal {
  public:
    static void Describe(Description& d);

    enum Answer { Closed, ChangeClothes };
    struct Content {
        std::string charaCode;
        Option<Voice> voice;
        std::vector<ValueChange> changes;
        bool offersChange = false;
    };
    void Fill(const Content& content);

  private:
    void PlayVoice();

    Option<Voice> _voice;
    Ref<Picture> _faceThumbnail;
    Ref<Node> _balloon;
    Ref<Label> _serif;
    Ref<ValueChanges> _changes;
    Ref<Node> _avatarChanges;
};

}  // namespace rosarium
