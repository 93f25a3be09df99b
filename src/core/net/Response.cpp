/*
 * Merges the server's answer with what the device already had into one list of entries, which
 * GetData searches by action. Server entries go in first, so their data wins, and a failed status
 * hides all of it. WWWRecoverbleError reads the header of a refusal.
 */
#include "core/net/Response.h"

#include <algorithm>

namespace rosarium {

Response::Response(const Json& body, std::vector<Entry> cached, bool isMasterApi)
    : _isMasterApi(isMasterApi) {
    Json header = body["header"];
    // What the device answered by itself counts as a success; an empty request to the user endpoint does not.
    _status = header.GetAsString("status", body.IsNull() && isMasterApi ? "200" : "");
    _masterHash = header.GetAsString("master_hash");
    for (const Json& entry : body["response"].Elements()) {
        _entries.push_back({entry.GetAsString("action"), entry["data"]});
    }
    // An action already in the list is skipped, so repeated cached entries go in once.
    for (Entry& entry : cached) {
        if (std::ranges::find(_entries, entry.action, &Entry::action) == _entries.end()) {
            _entries.push_back(std::move(entry));
        }
    }
    // The fields below keep their 0 for the master endpoint.
    if (isMasterApi) return;
    _timestamp = header.GetAsLong("timestamp", 0);
    _inTutorial = header.GetAsLong("in_tutorial", 0);
    _staminaMaxSchedule = header.GetAsLong("stamina_max_schedule", 0);
    _isRequestAppReview = header.GetAsLong("is_request_app_review", 0);
}

Json Response::GetData(std::string_view action) const {
    // Cached entries are withheld too when the status is not "200".
    if (!IsSucceded()) return {};
    auto found = std::ranges::find(_entries, action, &Entry::action);
    return found == _entries.end() ? Json() : found->data;
}

WWWRecoverbleError::WWWRecoverbleError(std::string_view body) {
    Json header = Json::Parse(body)["header"];
    _status = header.GetAsString("status");
    _name = header.GetAsString("error_name");
    _message = header.GetAsString("error_msg");
}

}  // namespace rosarium
