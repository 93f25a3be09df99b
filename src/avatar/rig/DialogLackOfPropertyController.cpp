/*
 * Fills one dialog for two kinds of shortage. Both share the same labels, and a table of text keys
 * decides what these say, so a further currency needs a new table and a choice in Fill.
 */
#include "avatar/rig/DialogLackOfPropertyController.h"

#include "foundations/LanguageManager.h"

namespace rosarium {
namespace {

// Keys for Localize, not finished text. The amount key takes a number and serves both the price
// and the balance.
struct LackWords {
    const char *title, *required, *own, *message, *button, *amount;
};

constexpr LackWords lackOfPoints{"LACK_OF_POINT_TITLE", "REQUIRED_POINT_LABEL", "OWN_POINT_LABEL",
                                 "CONFIRM_BUY_GEM",     "GOTO_GEM_SHOP",        "NUM_MAGICKSTONE_WITH_UNIT"};
constexpr LackWords lackOfGold{"LACK_OF_GOLD_TITLE", "REQUIRED_GOLD_LABEL", "OWN_GOLD_LABEL",
                               "CONFIRM_BUY_GOLD",   "GOTO_MINIGAME",       "NUM_GOLD_WITH_UNIT"};

}  // namespace

REGISTER_COMPONENT(DialogLackOfPropertyController);

void DialogLackOfPropertyController::Describe(Description& d) {
    Modal::Describe(d);
    d.Has(MEMBERS(DialogLackOfPropertyController, _requiredLabel, _requiredValue, _ownLabel, _ownValue,
                  _message, _buttonFace));
}

void DialogLackOfPropertyController::Fill(const Purchase& purchase) {
    // Only ShortOfGold selects the gold words; every other end falls to the points table.
    const LackWords& words = purchase.end == Purchase::End::ShortOfGold ? lackOfGold : lackOfPoints;
    SetTitle(Localize(words.title));
    _requiredLabel->SetText(Localize(words.required));
    _requiredValue->SetText(Localize(words.amount, purchase.price));
    _ownLabel->SetText(Localize(words.own));
    _ownValue->SetText(Localize(words.amount, purchase.balance));
    _message->SetText(Localize(words.message));
    _buttonFace->SetText(Localize(words.button));
}

}  // namespace rosarium
