/*
 * Draws the background of an event screen and, where the style asks for it, the logo and the
 * standing partners. Show stores the style's partner settings, which HasStandingPartners and
 * ShowPartners read, so it has to run before them.
 */
#include "events/scenario/EventBackdrop.h"

#include "ui/SetCanvasBounds.h"

namespace rosarium {

REGISTER_COMPONENT(EventBackdrop);

void EventBackdrop::Describe(Description& d) {
    d.Has(MEMBERS(EventBackdrop, _pattern, _background, _logo, _routeCharaView));
}

void EventBackdrop::Show(const EventScreen& screen, LogoPlace place, std::string_view wholePicture) {
    const Option<EventStyle>& style = screen.Style();
    // True only when there is a style, which is why the lines after the early return can read it.
    const bool hasLogo = style && style->isResourceOpt;
    if (style) _chara = style->chara;

    screen.Files().Show(*_pattern, "common/bg_pattern.png");
    screen.Files().Show(*_background, hasLogo ? "common/bg.png" : wholePicture);
    _logo->GetNode().SetActive(hasLogo);
    if (!hasLogo) return;

    screen.Files().Show(*_logo, "common/logo.png");
    // The place is a pointer to a member of the style's logo, so each screen can name its own
    // position and size.
    _logo->GetNode().SetAnchoredPosition((style->logo.*place).pos);
    _logo->GetNode().SetSizeDelta((style->logo.*place).size);
    // Towards the top, so that it stays clear of what stands below it.
    _logo->GetNode().Parent()->SetScale(SetCanvasBounds::HeightRatio(GetNode().Size()));
}

Routine<> EventBackdrop::ShowPartners(Partners partners) {
    if (!HasStandingPartners()) co_return;
    // Stands before the check, so that partners who stay are put back to 0 too.
    _routeCharaView->SetPositionX(0);
    if (_routeCharaView->IsLoaded(partners)) co_return;

    _routeCharaView->Clear();
    // The former partners are already cleared here, so a failure leaves the place empty.
    if (!co_await _routeCharaView->Prepare()) co_return;
    co_await _routeCharaView->CreateChara(partners, _chara.color_dodge);
}

}  // namespace rosarium
