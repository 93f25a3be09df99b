#pragma once

#include "engine/view/Label.h"
#include "home/Deck.h"
#include "rewards/Thumbnail.h"
#include "ui/views/Rows.h"

namespace rosarium::home {

// A card in small, with its charm: in the list, and in the dialogs.
class OGSelectCharaSmallControl : public ListViewCell<DeckCard> {
  public:
    static void Describe(Description& d);

    void UpdateContent(const DeckCard& card) override;

  private:
    Ref<Thumbnail> _cardImage;
    Ref<Node> _charmTag;
    Ref<Label> _charm;
    Ref<Node> _gainMark;
};

// One of the deck's two places, in large.
class OGPartnerController : public Component {
  public:
    static void Describe(Description& d);

    void SetCard(const DeckCard& card);

  private:
    Ref<Picture> _cardImage;
    Ref<Label> _charm;
    Ref<Node> _gainMark;
    Ref<Node> _setObjects;
    Ref<Node> _emptyObjects;
};

// What the deck's charm is made of.
class OGCharmStatusController : public Component {
  public:
    static void Describe(Description& d);

    void SetData(const Deck& deck);

  private:
    Ref<Label> _avatarCharm;
    Ref<Label> _partnerCharm;
    Ref<Label> _subPartnerCharm;
    Ref<Label> _totalCharm;
};

}  // namespace rosarium::home
