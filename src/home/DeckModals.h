/*
 * A change to one place of the deck travels as a DeckChange through two dialogs. The first holds
 * the card before and the card after and asks for a yes or no; the second presents the card that
 * came in. Both take the same Content, so the asker can pass one value to each in turn and renew
 * its after between them.
 */
#pragma once

#include "assets/sound/Voice.h"
#include "home/DeckViews.h"
#include "ui/Modal.h"

namespace rosarium::home {

// What she has asked for.
struct DeckChange {
    enum class Kind { Remove, Set, Change, Swap };

    // The order of the fields counts: SelectCard fills them by position as place, before, after.
    // PlaceName answers SUB for None too.
    SelectState place = SelectState::None;
    Deck before;
    Deck after;

    Kind GetKind() const;
    // For the keys of texts.
    const char* PlaceName() const { return place == SelectState::Partner ? "MAIN" : "SUB"; }
};

class OGSelectConfirmModalController : public Modal {
  public:
    enum Answer { No, Yes };

    static void Describe(Description& d);

    using Content = DeckChange;
    void Fill(const DeckChange& change);

  private:
    Ref<OGSelectCharaSmallControl> _beforeCharaControl;
    Ref<OGSelectCharaSmallControl> _afterCharaControl;
    Ref<Node> _changeImage;
    Ref<Node> _replaceImage;
    Ref<Label> _announceText;
    Ref<Label> _confirmButtonText;
    Ref<Node> _statusPanel;
    Ref<Label> _beforeCharm;
    Ref<Label> _afterCharm;
};

// The card that has come into the deck says a word.
class OGCompleteModalController : public Modal {
  public:
    static void Describe(Description& d);

    using Content = DeckChange;
    void Fill(const DeckChange& change);

  private:
    void CallVoice();

    Ref<Node> _cardPanel;
    Ref<OGSelectCharaSmallControl> _afterCharaControl;
    Ref<Node> _voiceIcon;
    Ref<Label> _announceText;
    Ref<Node> _statusPanel;
    Ref<Label> _charmText;
    Option<Voice> _voice;
};

}  // namespace rosarium::home
