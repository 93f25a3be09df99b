#pragma once

#include <vector>

#include "core/net/RequestWWW.h"

namespace rosarium {

// Keeps master data on the device, and answers from there for as long as the server's masters are the same.
class ResponseCacheManager {
  public:
    // What the device still knows of this request; nothing for the user endpoint.
    static std::vector<Response::Entry> GetData(const RequestData& request);
    // `asked` are the actions that the server has answered.
    static void Save(const Response& response, const std::vector<RequestParam>& asked);
    // All of it is out of date from now on.
    static void DeleteCacheAll();
};

}  // namespace rosarium
