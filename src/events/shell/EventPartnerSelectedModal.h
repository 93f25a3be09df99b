#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "engine/scene/Description.h"
#include "engine/view/Label.h"
#include "events/state/CollectStatus.h"
#include "ui/Modal.h"

namespace rosarium {

// The partner whom she has just chosen answers her. A tap on his face lets him say it again.
class EventPartnerSelectedModal : public Modal {
  public:
    struct Content {
        Option<PictureFile> face;  // none: she has left it to chance
        collect::TouchSelect answer;
        std::string message;  // with markup
        std::string attention;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    void PlayVoice();

    Ref<Node> _speaker, _plate, _tail;
    Ref<Picture> _charaImage;
    Ref<Label> _voiceText, _messageText, _attentionText;
    Option<Voice> _voice;
};

using CollectEventChangePartnerSelectedModal = EventPartnerSelectedModal;
using ElectEventChangePartnerSelectedModal = EventPartnerSelectedModal;

}  // namespace rosarium
