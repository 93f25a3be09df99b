#pragma once

#include <string>
#include <vector>

#include "assets/packages/Packages.h"
#include "ui/views/Carousel.h"
#include "ui/views/MyPageBanner.h"

namespace rosarium {

// The banners of the home screen or of an event: one at a time, and every ten seconds the next.
//
//     BannerRow { id: _banners  anchor: top-left  at: 20 -116 }
//
//     _banners->Init(banners, PackageTextureScenarioevent, eventCode);
class BannerRow : public Carousel {
  public:
    static void Describe(Description& d);

    // The pictures of an event's banners lie in its folder of the package, which belongs into the screen's
    // plan. Without banners the row is hidden.
    void Init(std::vector<BannerInfo> banners, const Package& package, std::string eventCode = {});
    void SetScroll() { Turn(1); }
    void LoadTexture(Picture& picture, const std::string& bannerCode) const;

    void OnDragBegin(const Touch& touch) override;

  protected:
    void Created() override;
    void Update() override;
    int PagesToTurn(float dragged) const override;
    bool LandsWhenCaught() const override { return false; }
    float GlideStep(float way, float seconds) const override;

  private:
    void ShowAppeal();

    float _scrollTimerMax = 10;
    float _scrollTimer = 0;
    Package _package = PackageTextureBanner;
    std::string _eventCode;
};
using MyPageCunstomScrollView = BannerRow;

}  // namespace rosarium
