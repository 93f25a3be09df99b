#pragma once

#include <string>
#include <vector>

#include "core/net/Call.h"
#include "ui/actions/EventErrors.h"

namespace rosarium {

// What the parts of a vote event's screen ask of one endpoint, by action: each is fetched once, and all that
// are still missing together.
template <class Endpoint>
class KeyedRequests {
  public:
    // The parameters of who adds an action first count.
    void AddKey(const std::string& action, JsonValue::Object parameters = {}) {
        if (!Find(action)) _keys.push_back({action, std::move(parameters), {}});
    }
    // So that it can be added and fetched anew.
    void DeleteKey(const std::string& action) {
        std::erase_if(_keys, [&](const Key& key) { return key.action == action; });
    }

    // When the server refuses, a notice leads on and the waiting routine ends here.
    Routine<> Fetch() {
        Endpoint missing;
        for (const Key& key : _keys) {
            if (key.value.IsNull()) missing.And(key.action, key.parameters);
        }
        if (missing.request.RequestParams.empty()) co_return;
        Replies replies = co_await Call(missing, OnStatus(ErrorHandler::CommonHandler(EventFamily::Elect)));
        if (!replies) co_await EndRoutine();
        for (Key& key : _keys) {
            if (key.value.IsNull()) key.value = replies[key.action];
        }
        _timestamp = replies.All().front().Timestamp();
    }

    // Null until it has been fetched.
    Json GetValue(const std::string& action) const { return Find(action).Map(&Key::value).GetOrElse(Json()); }
    int64_t GetTimestamp() const { return _timestamp; }

  private:
    struct Key {
        std::string action;
        JsonValue::Object parameters;
        Json value;
    };
    Option<const Key&> Find(const std::string& action) const {
        return FirstOption(_keys, [&](const Key& key) { return key.action == action; });
    }

    std::vector<Key> _keys;
    int64_t _timestamp = 0;
};

using ElectEventRequestUserAPIRoutineWrapper = KeyedRequests<User>;
using ElectEventRequestMasterAPIRoutineWrapper = KeyedRequests<Master>;

}  // namespace rosarium
