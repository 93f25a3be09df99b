#pragma once

#include <array>
#include <string>

#include "cards/CardView.h"
#include "ui/Ask.h"

namespace rosarium {

// Shows a card at full size, and asks in which of the three places of the home screen it is to stand. It
// answers with that place, or `dismissed`.
class CardSettingView : public AppModal {
  public:
    static void Describe(Description& d);

    using Slots = std::array<std::string, 3>;  // the cards at the left, in the centre, at the right
    struct Content {
        CardMst card;
        Slots currCardCodeList;
    };
    void Fill(const Content& content);

    int AnswerOf(int button) const override { return _cardIdx; }
    // As the server calls a place.
    static const char* GetPositionString(int slot);

  private:
    Routine<> LoadCard();
    void SetThumbnail(int index);
    void SlideIn(float direction);
    void OnSwipe(int slots);
    void OnClickLeft() { SetThumbnail(_cardIdx - 1); }
    void OnClickRight() { SetThumbnail(_cardIdx + 1); }

    Content _content;
    int _cardIdx = 1;
    Tween::Handle _sliding;

    Ref<Node> _ground;
    Ref<Group> _contents;
    Ref<CardView> _card;
    Ref<Group> _slot;
    Ref<Picture> _thumbnail;
    Ref<Node> _emptySlot;
    Ref<Label> _slotName;
    Ref<Node> _left;
    Ref<Node> _right;
    std::vector<Ref<Node>> _markers;
    Ref<Button> _decide;
    Ref<Label> _decideText;
};

// Lets the player choose a place for the card, and puts it there. False when she thinks better of it.
//
//     if (co_await SetHomeCard(card, status.CardCdList())) co_await Ask<CardChangeFinishController>(card);
Routine<bool> SetHomeCard(CardMst card, CardSettingView::Slots currCardCodeList);

}  // namespace rosarium
