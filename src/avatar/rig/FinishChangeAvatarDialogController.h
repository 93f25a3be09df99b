#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "assets/sound/Voice.h"
#include "avatar/rig/AvatarController.h"
#include "ui/Ask.h"

namespace rosarium {

// Celebrates a finished change: the doll in the light, and what a character says to it.
//
//     int answer = co_await Ask<FinishChangeAvatarDialogController>(
//         {.data = &_data, .avatarType = "mav", .voice = line, .isMissionMode = true});
//
// The voice goes on when it has closed.
class FinishChangeAvatarDialogController : public Modal {
  public:
    static void Describe(Description& d);

    // In mission mode it has the first two as buttons; otherwise any tap ends it.
    enum Answer { Closed, Next, Tapped };
    struct Content {
        const AvatarDataManager* data = nullptr;
        std::string avatarType;  // whose doll is shown; for the room none, and the screen stays in sight
        std::string charaCode;   // whose face; empty: that of who speaks about her dressing
        Option<Voice> voice;
        bool isMissionMode = false;
    };
    void Fill(const Content& content);

  private:
    Ref<Node> _dispFinishAvatarPanel;
    Ref<AvatarController> _avatarController;
    Ref<Picture> _faceThumbnail;
    Ref<Node> _balloon;
    Ref<Label> _voiceMessage;
    Ref<Node> _missionButtons;
    Ref<Node> _anywhere;
};

}  // namespace rosarium
