#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundations/Json.h"

namespace rosarium {

// The reply to one request, with what each of its actions has brought.
class Response {
  public:
    struct Entry {
        std::string action;
        Json data;
    };

    // Stands for a reply that has not come: not succeeded, no data.
    Response() = default;
    // `body` is what the server sent; `cached` adds what it was not asked for because the device still knew it.
    // Without a body the device knew all of it.
    Response(const Json& body, std::vector<Entry> cached, bool isMasterApi);

    const std::string& Status() const { return _status; }
    bool IsSucceded() const { return _status == "200"; }
    bool IsMasterApi() const { return _isMasterApi; }
    const std::string& MasterHash() const { return _masterHash; }
    // These are 0 in replies of the master endpoint.
    int64_t Timestamp() const { return _timestamp; }
    bool IsInTutorial() const { return _inTutorial == 1; }
    int64_t StaminaMaxSchedule() const { return _staminaMaxSchedule; }
    bool IsRequestAppReview() const { return _isRequestAppReview == 1; }

    // Null when the reply has none for that action.
    Json GetData(std::string_view action) const;

  private:
    std::string _status;
    std::string _masterHash;
    std::vector<Entry> _entries;
    bool _isMasterApi = false;
    int64_t _timestamp = 0;
    int64_t _inTutorial = 0;
    int64_t _staminaMaxSchedule = 0;
    int64_t _isRequestAppReview = 0;
};

// A refusal that the sender may know what to do with.
class WWWRecoverbleError {
  public:
    WWWRecoverbleError() = default;
    explicit WWWRecoverbleError(std::string_view body);

    const std::string& Status() const { return _status; }  // four digits; Statuses.h names them
    const std::string& Name() const { return _name; }
    const std::string& Message() const { return _message; }

  private:
    std::string _status;
    std::string _name;
    std::string _message;
};

}  // namespace rosarium
