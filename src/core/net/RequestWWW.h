#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/net/Response.h"
#include "engine/scene/Object.h"
#include "foundations/Json.h"

namespace rosarium {

// One thing asked of the server.
struct RequestParam {
    std::string ActionName;
    JsonValue::Object ApiParameters;
};

// Actions that travel together to one endpoint.
struct RequestData {
    bool IsMasterApi = false;
    std::vector<RequestParam> RequestParams;
};

// Requests that travel side by side.
struct RequestDataCluster {
    std::vector<RequestData> RequestDatas;
};

// Requests, group after group. Routines use Call (Call.h); groups and callbacks serve code that cannot wait.
class RequestWWW : public std::enable_shared_from_this<RequestWWW> {
  public:
    using Responses = std::vector<Response>;

    struct CallBack {
        // Each reply, as it arrives.
        std::function<void(const Response&)> mOnFinishedJson;
        // Refusals that the sender knows what to do with, by status. All others bring the common notice.
        std::map<std::string, std::function<void(const WWWRecoverbleError&)>> mOnRecoverbleErrors;
        // After every refusal.
        std::function<void(const WWWRecoverbleError&)> mOnError;
        // Before a group is sent: may change it, and must call ContinueRequest.
        std::function<void(RequestDataCluster& next, const Responses& previous, RequestWWW&)> mPrepared;
        // After a group.
        std::function<void(const Responses&)> mRequested;
        // Once, at the end, with all replies of the batch.
        std::function<void(const Responses&)> mOnFinishAllRequest;
        // Once, when nothing of the above can come any more: a notice leads away, or the screen is gone.
        std::function<void()> mOnAbandoned;
    };

    // The batch lives until it has ended, whoever holds it.
    static std::shared_ptr<RequestWWW> Request(RequestData request, CallBack callBack);
    static std::shared_ptr<RequestWWW> Request(std::vector<RequestDataCluster> groups, CallBack callBack);

    void ContinueRequest();

  private:
    void StartGroup();
    void Send(const RequestData& request);
    void Ask(const RequestData& request, std::function<void(const Json& body)> done);
    void Take(const Response& response);
    void Finished(const RequestData& request, const Response& response);
    void Refused(const WWWRecoverbleError& error);
    void CountFinished();
    void Abandon();

    CallBack _mCallBack;
    std::vector<RequestDataCluster> _myRequestDataCluster;  // the first one is under way
    size_t _parallelConnectionCount = 0;                    // of its requests, those that have finished
    Responses _responses;
    Responses _allResponses;
    bool _abandoned = false;
};

}  // namespace rosarium
