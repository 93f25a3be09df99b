#pragma once

#include "economy/gacha/DrawTexts.h"
#include "ui/Modal.h"
#include "ui/dialogs/ValueChangeViewerManager.h"

namespace rosarium::gacha {

// What a draw takes, in words and as before → after.
class GachaPaymentView : public Component {
  public:
    static void Describe(Description& d);
    void Show(const Payment& payment);

  private:
    Ref<Label> _message;
    Ref<ValueChangeViewerManager> _change;
};

// Asks whether to draw; answers like a ConfirmDialog.
class GachaExecModalController : public Modal {
  public:
    struct Content {
        std::string title;
        std::string buttonText;
        Payment payment;
    };

    static void Describe(Description& d);
    void Fill(const Content& content);

  private:
    Ref<GachaPaymentView> _payment;
    Ref<Label> _buttonText;
};

}  // namespace rosarium::gacha
