#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "engine/view/Graphic.h"
#include "foundations/Record.h"

namespace rosarium {

// Which page of another game is promoted at the moment. Without one of its required texts there is no banner.
struct BvRoundBannerResult {
    std::string code;
    std::string imageURL;
    std::string imageURLModalMypage;
    std::string roundText;

    void Read(Fields& fields);
};
struct BvRoundWebBrowserBannerResult {
    std::string url;
    std::string imageURL;
    std::string roundText;

    void Read(Fields& fields);
};

// Asks the promotion server; `endpoint` is its address as "banner/list" gives it. None when it has nothing to
// show, or is silent for 10 s.
namespace BvRoundBannerRequest {

constexpr float TimeoutSec = 10;

Routine<Option<BvRoundBannerResult>> RequestRoundBanner(std::string endpoint);
Routine<Option<BvRoundWebBrowserBannerResult>> RequestWebBrowserBanner(std::string endpoint);
// Shows the image with the picture, or hides it when there is none.
Routine<> DownloadRoundBannerImage(std::string url, Ref<Image> image);

}  // namespace BvRoundBannerRequest
}  // namespace rosarium
