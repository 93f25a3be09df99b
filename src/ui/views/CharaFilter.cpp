/*
 * Holds the chosen character in the picker's content and shows its face. Offer sets the choice
 * silently, while a tap asks the player and passes the answer to Choose, which tells the
 * listeners.
 */
#include "ui/views/CharaFilter.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "engine/scene/Description.h"

namespace rosarium {

REGISTER_COMPONENT(CharaFilter);

void CharaFilter::Describe(Description& d) {
    d.Field("offersCommon", &CharaFilter::SetOffersCommon)
        .Event("choose", &CharaFilter::onChoose)
        .Has(MEMBERS(CharaFilter, _face, OnClick));
}

void CharaFilter::Offer(std::vector<std::string> charaCodes, std::string chosen) {
    _picker.enabledCharaCds = std::move(charaCodes);
    _picker.initSelectCharaCd = std::move(chosen);
    (void)StartRoutine(ShowChosen());
}

void CharaFilter::Choose(const std::string& charaCode) {
    if (charaCode == Chosen()) return;
    _picker.initSelectCharaCd = charaCode;
    (void)StartRoutine(ShowChosen());
    onChoose(Chosen());
}

Routine<> CharaFilter::AskPlayer() {
    CharaPickerController::Content picker = _picker;
    // Changed only in the copy, so a dismissed picker leaves the real choice as it was.
    if (_preselectsAll) picker.initSelectCharaCd = SelectAll;
    int chara = co_await Ask<CharaPickerController>(picker);
    if (chara != dismissed) Choose(std::to_string(chara));
}

Routine<> CharaFilter::ShowChosen() {
    co_await PackageSet{PackageTextureChara}.Need();
    // The choice is read after the wait, so that of two overlapping calls both show the latest.
    _face->Show(PackageTextureChara, Chosen() + "/collection/filter.png");
}

}  // namespace rosarium
