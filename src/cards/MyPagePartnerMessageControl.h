#pragma once

#include "engine/scene/Tween.h"
#include "engine/view/Group.h"
#include "engine/view/Label.h"
#include "foundations/Using.h"

namespace rosarium {

// The balloon with a line of a card. It is a button, and unseen until it has something to say. A long line is
// cut, unless `shortens: false`.
//
//     MyPagePartnerMessageControl { id: _balloon  anchor: bottom  at: 0 368  on.click: OnClickLine }
class MyPagePartnerMessageControl : public Component {
  public:
    static constexpr float FADE_SEC = 0.25f;
    static constexpr int MAX_LENGTH = 74;

    static void Describe(Description& d);

    // With an empty text it fades away.
    void SetMessage(const std::string& msg, bool isPlayVoice);

  private:
    bool _shortens = true;
    Ref<Label> _messageText;
    Ref<Node> _voiceIcon;
    Tween::Handle _fade;
};

}  // namespace rosarium
