/*
 * Waits in routines for HTTP replies. Fetch() starts the exchange and gives up after `patience`
 * seconds with a reply that carries an error text, so that callers check one type for both
 * outcomes. FetchPicture() builds on it and lets a worker decode the bytes.
 */
#include "core/net/Fetch.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "engine/scene/Game.h"
#include "foundations/UnixTime.h"
#include "platform/Platform.h"

namespace rosarium {

Routine<HttpReply> Fetch(HttpRequest request, float patience) {
    HttpExchange exchange = Game::Current().Keep<Platform>().http->Start(std::move(request));
    if (co_await Until([&] { return exchange.IsDone(); }, patience)) co_return exchange.TakeReply();
    co_return HttpReply{.error = fmt::format("no reply within {} s", patience)};
}

Routine<SpriteRef> FetchPicture(std::string url) {
    HttpReply reply = co_await Fetch({.url = fmt::format("{}?_ts={}", url, UnixTime::Now())});
    std::string problem = reply.error;
    if (reply.IsSuccess()) {
        DecodedPicture picture = co_await Game::Current().Keep<Platform>().workers->Run(
            [file = std::move(reply.body)] { return DecodePicture(file); });
        // The texture is made here, after the wait, and not in the worker's job, which hands back
        // plain pixels.
        if (!picture.pixels.Empty()) co_return Sprite::Whole(Texture::Create(std::move(picture.pixels)));
        problem = picture.error;
    }
    // Only the site: the rest of the address may tell which player it shows.
    std::string_view site = std::string_view(url).substr(0, url.find('/', url.find("://") + 3));
    LOG_WARNING("no picture from {}: {} {}", site, reply.status, problem);
    co_return nullptr;
}

}  // namespace rosarium
