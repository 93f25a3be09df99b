#pragma once

#include <string>

#include "assets/packages/Picture.h"
#include "records/Letter.h"
#include "ui/Ask.h"

namespace rosarium {

// A letter that the player has received, read out by who wrote it.
//
//     co_await Ask<ModalLetterPopupController>({.letter = letter, .name = playerName, .playsVoice = true});
class ModalLetterPopupController : public Modal {
  public:
    static void Describe(Description& d);

    struct Content {
        Letter letter;
        std::string name;  // the player's
        bool playsVoice = false;
    };
    void Fill(const Content& content) { ShowLetter(content.letter, content.name, content.playsVoice); }
    void ShowLetter(const Letter& letter, const std::string& name, bool playsVoice);
    void PlayVoice();

  private:
    Routine<> ShowSignature(std::string charaCode);

    Option<Voice> _voice;
    Ref<Label> _textLetterTitle;
    Ref<Label> _textLetter;
    Ref<Picture> _imageSign;
    Ref<Node> _voiceButton;
};

}  // namespace rosarium
