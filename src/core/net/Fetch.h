#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "engine/view/Graphic.h"
#include "foundations/Using.h"
#include "platform/Http.h"

namespace rosarium {

// Asks others than the game server, and waits so many seconds for the reply. Whoever stops waiting cancels
// the request.
//
//     HttpReply reply = co_await Fetch({.url = address}, 10);
//     if (!reply.IsSuccess()) …
Routine<HttpReply> Fetch(HttpRequest request, float patience = 60);

// The picture as it is now: no cache on the way answers with an older one. None, and a line in the log, when
// it could not be had.
Routine<SpriteRef> FetchPicture(std::string url);

}  // namespace rosarium
