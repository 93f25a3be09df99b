/*
 * Turns a row of banners by itself and lets the player drag it. Init fills the carousel, which
 * asks for pictures, pages to turn and glide steps through the methods here. The timer runs only
 * at rest and starts anew with a drag, and the appeal follows the banner that has come to rest.
 */
#include "ui/views/BannerRow.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {

REGISTER_COMPONENT(BannerRow);

void BannerRow::Describe(Description& d) {
    Carousel::Describe(d);
    d.Field("seconds", &BannerRow::_scrollTimerMax);
}

void BannerRow::Created() {
    Carousel::Created();
    onRest.Subscribe(*this, [this](int, bool) { ShowAppeal(); });
}

void BannerRow::Init(std::vector<BannerInfo> banners, const Package& package, std::string eventCode) {
    _package = package;
    _eventCode = std::move(eventCode);
    _scrollTimer = 0;
    GetNode().SetActive(!banners.empty());
    Show(std::move(banners));
    SetCurrentIndex(0);
    // Called directly, so that the first banner has its appeal without any scrolling.
    ShowAppeal();
}

void BannerRow::LoadTexture(Picture& picture, const std::string& bannerCode) const {
    // Banner "b1" is read from "banner/b1_0.png", or for event "e1" from
    // "e1/common/banners/b1_0.png".
    std::string folder = _eventCode.empty() ? "banner" : _eventCode + "/common/banners";
    picture.Show(_package, fmt::format("{}/{}_0.png", folder, bannerCode));
}

void BannerRow::ShowAppeal() {
    auto* appeal = Get<MyPageBannerAppealControl>();
    const BannerInfo* banner = Current<BannerInfo>();
    if (appeal && banner) appeal->SetActiveBannerAppeal(*banner);
}

void BannerRow::OnDragBegin(const Touch& touch) {
    Carousel::OnDragBegin(touch);
    _scrollTimer = 0;
    if (auto* appeal = Get<MyPageBannerAppealControl>()) appeal->SetInactiveBannerAppeal();
}

void BannerRow::Update() {
    Carousel::Update();
    if (!IsAtRest()) return;
    _scrollTimer += GetGame().Time().Delta();
    if (_scrollTimer <= _scrollTimerMax) return;
    _scrollTimer = 0;
    SetScroll();
}

// To the nearest banner, with a little favour for the next one.
int BannerRow::PagesToTurn(float dragged) const {
    // With 4 pages the favour is 0.5 / 5 = 0.1 page: a drag of 0.45 gives 0.55 and turns, one of
    // -0.45 gives -0.35 and does not.
    return int(std::nearbyint(dragged / PageWidth() + 0.5f / float(PageCount() + 1)));
}

// A fifth of what is left in each thirtieth of a second; the last units at an even pace, so that it arrives.
float BannerRow::GlideStep(float way, float seconds) const {
    constexpr float slowest = 90;
    // In a thirtieth of a second 100 units left give a step of 20. With 10 left the share would be
    // 2, so the even pace of 3 is taken.
    return std::max(way * (1 - std::pow(0.8f, seconds * 30)), slowest * seconds);
}

}  // namespace rosarium
