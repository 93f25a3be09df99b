#pragma once

#include "cards/CardSummary.h"
#include "ui/views/List.h"

namespace rosarium {

// A card of the player's with its everyday lines, which speak when they are tapped.
class CardDetailController : public Modal {
  public:
    static void Describe(Description& d);

    enum Answer { DeckOrganize, CardSetting };
    using Content = CardMst;
    void Fill(const CardMst& card);

  private:
    void PlayVoice(int index);

    std::vector<CardMst::Message> _lines;
    Ref<CardSummary> _summary;
    Ref<List> _voiceList;
};

}  // namespace rosarium
