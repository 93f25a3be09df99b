#pragma once

#include "core/net/Response.h"

namespace rosarium::HookHttpRequest {

// Sees every reply of the server: it tells when the player's stamina will be full.
void HookResponse(const Response& response);

}  // namespace rosarium::HookHttpRequest
