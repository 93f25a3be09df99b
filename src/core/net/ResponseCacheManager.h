#pragma once

#include <functional>
#include <vector>

#include "core/net/RequestWWW.h"

namespace rosarium {

// Keeps master data on the device, and answers from there for as long as the server's masters are the same.
class ResponseCacheManager {
  public:
    // What the device still knows of this request; nothing for the user endpoint.
    static std::vector<Response::Entry> GetData(const RequestData& request);
    // Whether it has noted an answer to this master action, without parameters, that is up to date.
    static bool Knows(const char* action);
    // What unpacks that answer, on any thread.
    static std::function<Option<Json>()> Reader(const char* action);
    // `asked` are the actions that the server has answered.
    static void Save(const Response& response, const std::vector<RequestParam>& asked);
    // All of it is out of date from now on, and so are the masters in memory.
    static void DeleteCacheAll();
};

}  // namespace rosarium
