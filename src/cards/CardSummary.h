#pragma once

#include "assets/packages/Picture.h"
#include "records/CardMst.h"
#include "ui/Ask.h"

namespace rosarium {

// For dialogs: a card's picture beside its name, rarity, parameter and how it is won. PackageTextureCard
// belongs into the screen's plan.
class CardSummary : public Component {
  public:
    static void Describe(Description& d);

    void Show(const CardMst& card);
    // After Show, for a screen that words it otherwise.
    void SetParameterText(const std::string& text) { _parameter->SetText(text); }

  private:
    Ref<Picture> _picture;
    Ref<Label> _name;
    Ref<Label> _rarity;
    Ref<Label> _parameter;
    Ref<Label> _situation;
};

// Says that the card stands on the home screen now.
class CardChangeFinishController : public Modal {
  public:
    static void Describe(Description& d);

    using Content = CardMst;
    void Fill(const CardMst& card) { _summary->Show(card); }

  private:
    Ref<CardSummary> _summary;
};

}  // namespace rosarium
