/*
 * Fills one row of a gacha list: banner, period, badges, optional pickup and counter lines, and
 * the draw buttons. UpdateContent and WantedHeight measure the same banner and test the same two
 * texts, so a line that is hidden takes no height either; a change to one must be made in the
 * other. Both presses reach for the Screen above the cell.
 */
#include "economy/gacha/screens/GachaTopCell.h"

#include <algorithm>

#include "economy/gacha/Routes.h"
#include "engine/scene/Description.h"
#include "ui/Ask.h"
#include "ui/Screen.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/views/Tabs.h"

namespace rosarium::gacha {
namespace {

// A banner keeps its proportions, within what the cell can show.
float BannerHeight(const SpriteRef& banner) {
    constexpr float width = 656, least = 196, most = 400;
    // Leaves before the division when there is no banner or its width is zero.
    if (!banner || banner->Size().x <= 0) return least;
    // A 1312 by 600 banner gives 656 * 600 / 1312 = 300. One of 1312 by 300 gives 150 and is
    // raised to 196.
    return std::clamp(width * banner->Size().y / banner->Size().x, least, most);
}

}  // namespace

REGISTER_COMPONENT(GachaTopCell);

void GachaTopCell::Describe(Description& d) {
    d.Has(MEMBERS(GachaTopCell, _banner, _image, _gachaPeriod, _gachaNew, _gachaRevival, _pickup, _pickupText,
                  _countRarityObj, _countRarityText, _playButtons, OnPressItemBtn, OnPressAnnounceBtn));
}

void GachaTopCell::UpdateContent(const OfferedGacha& offered) {
    const Gacha& gacha = offered.gacha;
    _banner->SetSizeDelta({_banner->SizeDelta().x, BannerHeight(offered.banner)});
    _image->SetSprite(offered.banner);
    _gachaPeriod->SetText(gacha.PeriodText());
    _gachaNew->SetActive(offered.isNew);
    _gachaRevival->SetActive(gacha.RevivalFlg);

    std::string pickup = gacha.GetPickupDateFormat(), counter = CounterText(gacha);
    _pickup->SetActive(!pickup.empty());
    _pickupText->SetText(pickup);
    _countRarityObj->SetActive(!counter.empty());
    _countRarityText->SetText(counter);
    _playButtons->Bind(gacha, offered.status);
}

float GachaTopCell::WantedHeight(const OfferedGacha& offered) {
    constexpr float buttonsAndMargins = 280;
    float height = BannerHeight(offered.banner) + buttonsAndMargins;
    if (!offered.gacha.GetPickupDateFormat().empty()) height += _pickup->SizeDelta().y;
    if (!CounterText(offered.gacha).empty()) height += _countRarityObj->SizeDelta().y;
    return height;
}

void GachaTopCell::OnPressItemBtn() {
    // Read at the moment of the press, so the lineup opens with the tab the screen then has
    // active.
    int tab = GetNode().GetAbove<Screen>()->GetNode().GetBelow<Tabs>()->ActiveTabIndex();
    OpenScene(LineupRoute, {Item().gacha, tab});
}

void GachaTopCell::OnPressAnnounceBtn() { GetNode().GetAbove<Screen>()->StartRoutine(ShowAnnouncement()); }

Routine<> ShowAnnouncement() {
    co_await Ask<MessageDialog>(
        {.title = "GACHA_ANNOUNCE_TITLE", .message = "GACHA_ANNOUNCE_MESSAGE", .isClosable = true});
}

}  // namespace rosarium::gacha
