/*
 * Fetches the round banners as JSON and loads their pictures. Both public requests go through
 * RequestBanner, which builds the URL, parses a successful reply and returns an empty option when
 * no banner came of it, with a warning in the log. The Read functions decide which texts a banner
 * cannot do without.
 */
#include "home/BvRoundBannerRequest.h"

#include <algorithm>

#include "core/Const.h"
#include "core/net/Fetch.h"
#include "engine/base/Log.h"
#include "foundations/UnixTime.h"

namespace rosarium {
namespace {

void RefuseEmpty(Fields& fields, std::initializer_list<const std::string*> texts) {
    if (std::ranges::any_of(texts, [](auto* text) { return text->empty(); })) fields.Refuse("a text");
}

// The endpoint is copied, but path and place are views that must outlive the wait; both callers
// pass string literals.
template <class Banner>
Routine<Option<Banner>> RequestBanner(std::string endpoint, std::string_view path,
                                      std::string_view place = {}) {
    // The current time makes the URL change, so that a cached reply is not served again.
    std::string url = fmt::format("{}{}?content={}&platform={}&t=false&_rnd={}", endpoint, path,
                                  Const::ContentCode, Const::Platform_GooglePlay, UnixTime::Now());
    HttpReply reply = co_await Fetch({.url = url}, BvRoundBannerRequest::TimeoutSec);
    Option<Banner> banner;
    if (reply.IsSuccess()) {
        Json body = Json::Parse(reply.body);
        banner = (place.empty() ? body : body[place]).As<Banner>();
    }
    if (!banner) LOG_WARNING("no banner from {}: {} {}", url, reply.status, reply.error);
    co_return banner;
}

}  // namespace

void BvRoundBannerResult::Read(Fields& fields) {
    fields.Optional("code, round_img_url2, round_img_url_modal_mypage, round_text", code, imageURL,
                    imageURLModalMypage, roundText);
    // imageURLModalMypage is left out here, so a banner without it is still accepted.
    RefuseEmpty(fields, {&code, &imageURL, &roundText});
}

void BvRoundWebBrowserBannerResult::Read(Fields& fields) {
    fields.Optional("url, img_url2, text", url, imageURL, roundText);
    RefuseEmpty(fields, {&url, &imageURL, &roundText});
}

Routine<Option<BvRoundBannerResult>> BvRoundBannerRequest::RequestRoundBanner(std::string endpoint) {
    return RequestBanner<BvRoundBannerResult>(std::move(endpoint), "round/get/shuffle.json", "content");
}

Routine<Option<BvRoundWebBrowserBannerResult>> BvRoundBannerRequest::RequestWebBrowserBanner(
    std::string endpoint) {
    return RequestBanner<BvRoundWebBrowserBannerResult>(std::move(endpoint), "event/get/now.json");
}

Routine<> BvRoundBannerRequest::DownloadRoundBannerImage(std::string url, Ref<Image> image) {
    // Hidden first, so that no old picture shows during the download; if it fails, the image stays
    // hidden.
    image->GetNode().SetActive(false);
    SpriteRef picture = co_await FetchPicture(url);
    // The image may have been destroyed during the wait, so the reference is checked again.
    if (!picture || !image) co_return;
    image->SetSprite(picture);
    image->GetNode().SetActive(true);
}

}  // namespace rosarium
