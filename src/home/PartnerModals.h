/*
 * Declares the dialogs for choosing a partner. Each takes what it shows as a Content through Fill,
 * which sets the labels, pictures and nodes that Describe lists. The question offers several
 * answers, while the greetings speak to the player once the choice is made.
 */
#pragma once

#include "engine/view/Label.h"
#include "home/Chara.h"
#include "records/CardMst.h"
#include "rewards/Thumbnail.h"
#include "ui/Modal.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace rosarium::home {

// Is it to be him? A route that she has left in the middle goes on, or begins again.
class ChangePartnerConfirmModalController : public Modal {
  public:
    // StartOver and Continue belong to a route left in the middle, Choose to one that was not.
    enum Answer { Cancel, Choose, StartOver, Continue };

    static void Describe(Description& d);

    struct Content {
        Chara chara;
        // When true, Fill passes over an interrupted route and leaves out the line about love
        // being kept.
        bool isInTutorial = false;
    };
    void Fill(const Content& content);

  private:
    Ref<Picture> _charaThumbnailImage;
    Ref<Label> _charaInfoText;
    Ref<Label> _confirmText;
    Ref<Label> _nonInterrputionAttentionText;
    Ref<Label> _continueButtonText;
    Ref<Node> _interruptionComponents;
    Ref<Node> _nonInterruptionComponents;
};

// He greets her, perhaps with a card.
class ChangePartnerCompleteModalController : public Modal {
  public:
    static void Describe(Description& d);

    struct Content {
        Chara chara;
        bool isInTutorial = false;
        // None when the greeting brings no card; the card node is then hidden.
        Option<CardMst> card;
    };
    void Fill(const Content& content);

  private:
    Routine<> OnClickShare();

    // A copy, since Fill is given its content by reference and sharing happens later.
    Chara _chara;
    Ref<Picture> _charaThumbnailImage;
    Ref<Label> _charaInfoText;
    Ref<Label> _completeText;
    Ref<Node> _cardObject;
    Ref<Thumbnail> _cardThumbnailImage;
    Ref<Label> _cardInfoText;
    Ref<Label> _nextButtonText;
    Ref<SingleImageTextureCapture> _capture;
};

class TutorialChangePartnerCompleteModalController : public Modal {
  public:
    static void Describe(Description& d);

    using Content = Chara;
    void Fill(const Chara& guide);

  private:
    Ref<Picture> _charaThumbnailImage;
    Ref<Label> _charaInfoText;
};

}  // namespace rosarium::home
