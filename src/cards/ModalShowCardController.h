#pragma once

#include "cards/CardView.h"
#include "ui/Ask.h"

namespace rosarium {

// A card over the whole screen, until the player taps it away.
//
//     co_await Ask<ModalShowCardController>(card);
class ModalShowCardController : public AppModal {
  public:
    static void Describe(Description& d);

    using Content = CardMst;
    void Fill(const CardMst& card) { (void)StartRoutine(ShowCard(card)); }

    void OnCloseButton() { Close(); }

  private:
    Routine<> ShowCard(CardMst card);

    Ref<Node> _ground;
    Ref<CardView> _card;
    Ref<Group> _modalObject;
};

}  // namespace rosarium
