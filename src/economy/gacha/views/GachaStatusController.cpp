/*
 * Shows the player's gems and medals, and on the plate a help dialog that can lead to the
 * exchange. Start colours the labels once; SetGachaStatusText changes only the texts, so it can be
 * called again for each new status. GachaStatusPlate holds no balances and does not depend on the
 * controller.
 */
#include "economy/gacha/views/GachaStatusController.h"

#include "economy/gacha/DrawTexts.h"
#include "engine/scene/Description.h"
#include "foundations/Format.h"
#include "ui/Ask.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/dialogs/MessageDialog.h"

namespace rosarium::gacha {
namespace {

class GachaStatusPlate : public Component {
  public:
    static void Describe(Description& d) { d.Has(MEMBERS(GachaStatusPlate, OpenHelpModal)); }

  private:
    Routine<> OpenHelpModal() {
        // Travels in ScreenPlace to BarterstampController, which switches to that tab if it is
        // within range.
        constexpr int exchangeTabOfMedals = 2;
        int answer = co_await Ask<ConfirmDialog>({.title = "GACHA_HELP_TITLE",
                                                  .message = "GACHA_HELP_MESSAGE",
                                                  .yes = "GACHA_HELP_EXCHANGE",
                                                  .no = "CLOSE",
                                                  .isClosable = true});
        // Any other answer, closing included, leaves the player where she is.
        if (answer == ConfirmDialog::Yes)
            OpenScene("BarterstampScene", ScreenPlace{.tab = exchangeTabOfMedals});
    }
};
REGISTER_COMPONENT(GachaStatusPlate);

}  // namespace

REGISTER_COMPONENT(GachaStatusController);

void GachaStatusController::Describe(Description& d) {
    d.Field("captionColor", &GachaStatusController::_captionColor)
        .Field("valueColor", &GachaStatusController::_valueColor)
        .Has(MEMBERS(GachaStatusController, _gemFreeText, _gemPurchasedText, _medalText, _medalOver4Text,
                     _medalOver5Text));
}

void GachaStatusController::Start() {
    // Colours every label below, the values too, so the loop for the values must come second. The
    // other way round they would end in the caption colour.
    for (Label* label : GetNode().GetAllBelow<Label>()) label->SetColor(_captionColor);
    for (const auto& value : {_gemFreeText, _gemPurchasedText, _medalText, _medalOver4Text, _medalOver5Text})
        value->SetColor(_valueColor);
}

void GachaStatusController::SetGachaStatusText(const UserStatus& status) {
    // Free and purchased gems are shown apart and are not summed here.
    _gemFreeText->SetText(WithCommas(status.PointFree));
    _gemPurchasedText->SetText(WithCommas(status.PointPurchased));
    // Asks for the medals of a kind without naming a gacha, whereas the payment modal counts those
    // for one gacha by MedalsFor.
    _medalText->SetText(GetMedalNumText(status.AllMedals(MedalKind::Normal)));
    _medalOver4Text->SetText(GetMedalNumText(status.AllMedals(MedalKind::Over4)));
    _medalOver5Text->SetText(GetMedalNumText(status.AllMedals(MedalKind::Over5)));
}

}  // namespace rosarium::gacha
