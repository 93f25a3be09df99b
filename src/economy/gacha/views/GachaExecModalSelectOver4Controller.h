#pragma once

#include <vector>

#include "economy/gacha/views/GachaExecModalController.h"
#include "engine/input/Toggle.h"

namespace rosarium::gacha {

// Asks which kind of medal pays. The answer is that MedalKind, or `dismissed`.
class GachaExecModalSelectOver4Controller : public Modal {
  public:
    struct Content {
        Gacha gacha;
        UserStatus status;
        PlayCount type = PlayCount::One;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);
    int AnswerOf(int button) const override;

  private:
    void Offer(MedalKind kind);
    Option<MedalKind> Chosen() const;
    void UpdateDisp();

    Content _content;
    std::vector<Ref<Toggle>> _toggleList;  // by MedalKind
    SpriteRef _gemIcon;
    Ref<GachaPaymentView> _payment;
    Ref<Button> _buttonOK;
    Ref<Label> _buttonOKText;
};

}  // namespace rosarium::gacha
