/*
 * Shows players' saved faces and shares the downloads. Show builds an address from the code, and
 * Load asks the ThumbnailLoader of the surrounding screen or dialog for the picture. That loader
 * keeps one entry per address, so its cache lasts as long as the node it sits on.
 */
#include "avatar/rig/ThumbnailLoader.h"

#include <fmt/format.h>

#include "core/net/Fetch.h"
#include "core/net/WWWClientConf.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "foundations/Url.h"
#include "ui/Modal.h"
#include "ui/Screen.h"

namespace rosarium {

REGISTER_COMPONENT(PlayerThumbnail);
REGISTER_COMPONENT(ThumbnailLoader);

namespace {

// Neither slashes nor dots: a code is one name in the address, and leads nowhere else.
std::string EscapeFriendCode(std::string_view code) {
    std::string escaped;
    for (char c : code) escaped += c == '/' ? "%2F" : c == '.' ? "%2E" : Url::EscapePath({&c, 1});
    return escaped;
}

SpriteRef DummyThumbnail() { return Game::Current().Keep<Layouts>().FindSprite("ZOR_avatar_dummy"); }

}  // namespace

void PlayerThumbnail::Describe(Description& d) {
    Image::Describe(d);
    d.Field("thumbnailType", &PlayerThumbnail::_thumbnailType);
}

std::string PlayerThumbnail::MakeURL(const std::string& code, ThumbnailType type) {
    if (code.empty()) return {};
    // The folder is the code's last character: for "AB12" the path ends in 2/AB12_s.png when small
    // and 2/AB12.png when large.
    return fmt::format("{}avatar/750/thumbnail/{}/{}{}.png", WWWClientConf::Instance().userdataSiteUrl,
                       EscapeFriendCode({&code.back(), 1}), EscapeFriendCode(code),
                       type == ThumbnailType::Small ? "_s" : "");
}

RoutineHandle PlayerThumbnail::Show(const std::string& friendSearchCode) {
    // Without this, a slow earlier download could put its face over the newer one.
    _loading.Stop();
    SetSprite(nullptr);
    return _loading = StartRoutine(Load(MakeURL(friendSearchCode, _thumbnailType)));
}

Routine<> PlayerThumbnail::Load(std::string url) {
    SpriteRef picture;
    // An empty code gives an empty address, which skips the download and ends at the silhouette.
    if (!url.empty()) picture = co_await ThumbnailLoader::Of(GetNode()).LoadSprite(std::move(url));
    SetSprite(picture ? picture : DummyThumbnail());
}

ThumbnailLoader& ThumbnailLoader::Of(Node& node) {
    Component* owner = node.GetAbove<Screen>();
    if (!owner) owner = node.GetAbove<Modal>();
    return (owner ? owner->GetNode() : node).GetOrAdd<ThumbnailLoader>();
}

Routine<SpriteRef> ThumbnailLoader::LoadSprite(std::string url) {
    // References into a std::map outlive later insertions, so `fetched` remains good across the
    // wait below.
    auto [entry, isNew] = _memoryCache.try_emplace(url);
    Fetched& fetched = entry->second;
    if (isNew) fetched.download = StartRoutine(Download(url));
    // Later callers wait for the same download. A failed one leaves its entry with no picture, so
    // it isn't tried again.
    co_await fetched.download;
    co_return fetched.picture;
}

Routine<> ThumbnailLoader::Download(std::string url) {
    _memoryCache[url].picture = co_await FetchPicture(url);
}

}  // namespace rosarium
