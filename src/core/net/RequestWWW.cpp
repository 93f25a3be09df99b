/*
 * Sends a batch of request groups one after another, with the requests of a group side by side.
 * StartGroup() lets the sender prepare a group, ContinueRequest() sends it, and each request ends
 * in CountFinished(), whether the device answered, the server replied or it refused. The last one
 * to finish removes the group and starts the next. The callbacks of the running clients hold the
 * batch, so it lives on without an owner.
 */
#include "core/net/RequestWWW.h"

#include <utility>

#include "core/IUIManager.h"
#include "core/LocalNotification.h"
#include "core/net/ResponseCacheManager.h"
#include "core/net/WWWClient.h"
#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Game.h"

namespace rosarium {
namespace {

std::string BodyOf(const RequestData& request) {
    JsonValue::Array actions;
    for (const RequestParam& param : request.RequestParams) {
        actions.push_back({{"action", param.ActionName}, {"data", param.ApiParameters}});
    }
    return JsonValue{{"header", WWWClientConf::Instance().BodyHeader()}, {"requests", std::move(actions)}}
        .Text();
}

// Whatever it does with its answer, the batch goes on.
template <class Callback, class... Args>
bool Tell(const Callback& callback, Args&... args) {
    // A callback that was not set counts as a success, so callers need no check of their own.
    return !callback || Guarded("whoever sent a request", [&] { callback(args...); });
}

std::string NamesOf(const RequestData& request) {
    std::string names;
    for (const RequestParam& param : request.RequestParams)
        names += (names.empty() ? "" : ", ") + param.ActionName;
    return names;
}

}  // namespace

std::shared_ptr<RequestWWW> RequestWWW::Request(RequestData request, CallBack callBack) {
    return Request({RequestDataCluster{{std::move(request)}}}, std::move(callBack));
}

std::shared_ptr<RequestWWW> RequestWWW::Request(std::vector<RequestDataCluster> groups, CallBack callBack) {
    auto batch = std::make_shared<RequestWWW>();
    batch->_mCallBack = std::move(callBack);
    batch->_myRequestDataCluster = std::move(groups);
    batch->StartGroup();
    return batch;
}

void RequestWWW::StartGroup() {
    // Empties the list for the new group, while `previous` still hands the last group's replies to
    // mPrepared.
    Responses previous = std::exchange(_responses, {});
    if (_myRequestDataCluster.empty()) {
        // Taken out of the member before the call, so it cannot run twice and what it captured is
        // released afterwards.
        Tell(std::exchange(_mCallBack.mOnFinishAllRequest, nullptr), _allResponses);
        return;
    }
    if (!_mCallBack.mPrepared) return ContinueRequest();
    // The group is passed by reference, so changes to it are what ContinueRequest() sends. Nothing
    // is sent until the callback calls that; if it fails, the batch would wait for ever, hence
    // Abandon().
    if (!Tell(_mCallBack.mPrepared, _myRequestDataCluster.front(), previous, *this)) Abandon();
}

void RequestWWW::ContinueRequest() {
    _parallelConnectionCount = 0;
    // What the device answers may finish the group, and begin the next one, inside this loop.
    RequestDataCluster group = _myRequestDataCluster.front();
    // No request would ever report back, so the group is counted here: the count becomes 1, which
    // is not below 0, and the next group starts.
    if (group.RequestDatas.empty()) return CountFinished();
    for (const RequestData& request : group.RequestDatas) Send(request);
}

void RequestWWW::Send(const RequestData& request) {
    std::vector<Response::Entry> cached = ResponseCacheManager::GetData(request);
    RequestData rest = request;
    std::erase_if(rest.RequestParams, [&](const RequestParam& param) {
        return std::ranges::find(cached, param.ActionName, &Response::Entry::action) != cached.end();
    });
    if (rest.RequestParams.empty()) {
        // The device had everything, so the response is made from the cached entries alone and no
        // connection is opened.
        Take(Response(Json(), std::move(cached), request.IsMasterApi));
        return CountFinished();
    }
    Ask(rest, [=, self = shared_from_this(), masters = UserConfig::MasterAPIHash.Get()](const Json& body) {
        Response response(body, cached, request.IsMasterApi);
        // Say A came from the device and B was asked for. If the hash is still the one from the
        // time of sending, both go out as one response; if not, A is dropped and both are asked
        // for anew.
        if (cached.empty() || response.MasterHash() == masters) return self->Finished(rest, response);
        // The masters have just changed: what the device knew doesn't fit the rest any more.
        self->Ask(request, [=](const Json& whole) {
            self->Finished(request, Response(whole, {}, request.IsMasterApi));
        });
    });
}

void RequestWWW::Ask(const RequestData& request, std::function<void(const Json& body)> done) {
    const WWWClientConf& conf = WWWClientConf::Instance();
    Node& node = Game::Current().SceneRoot().AddChild("Request");
    WWWClient& client = node.Add<WWWClient>();
    client.Init(request.IsMasterApi ? conf.masterApiUrl : conf.userApiUrl, BodyOf(request), NamesOf(request));
    client.onDoneJson = [done = std::move(done), &node](const Json& body) {
        // The node goes first, because `done` may already start the next group with nodes of its
        // own.
        node.Destroy();
        done(body);
    };
    client.onFail = [self = shared_from_this(), &node](const HttpReply& reply) {
        node.Destroy();
        self->Refused(WWWRecoverbleError(reply.body));
    };
    client.onAbandoned = [self = shared_from_this()] { self->Abandon(); };
    client.Request();
}

void RequestWWW::Take(const Response& response) {
    _responses.push_back(response);
    // `_responses` serves the group and `_allResponses` the batch; both have the reply before the
    // callback hears of it.
    _allResponses.push_back(response);
    Tell(_mCallBack.mOnFinishedJson, response);
}

void RequestWWW::Finished(const RequestData& request, const Response& response) {
    Take(response);
    CountFinished();
    ResponseCacheManager::Save(response, request.RequestParams);
    UserConfig::MasterAPIHash.Set(response.MasterHash());
    HookHttpRequest::HookResponse(response);
}

void RequestWWW::Refused(const WWWRecoverbleError& error) {
    auto handler = _mCallBack.mOnRecoverbleErrors.find(error.Status());
    if (handler != _mCallBack.mOnRecoverbleErrors.end()) {
        Tell(handler->second, error);
    } else {
        LOG_ERROR("想定外のエラー発生の為、共通のエラー画面へ遷移します ({} {})", error.Status(),
                  error.Name());
        UIManager::Instance().showUncachedNetworkErrorNotice();
    }
    Tell(_mCallBack.mOnError, error);
    // A refusal counts as finished too, so the group goes on. It adds no response: of three
    // requests with one refused, mRequested gets two.
    CountFinished();
}

void RequestWWW::CountFinished() {
    size_t count = _myRequestDataCluster.front().RequestDatas.size();
    // In a group of three the first two return here, and the third goes on. After Abandon() nobody
    // gets past, so neither mRequested nor a further group follows.
    if (_abandoned || ++_parallelConnectionCount < count) return;
    Tell(_mCallBack.mRequested, _responses);
    _myRequestDataCluster.erase(_myRequestDataCluster.begin());
    StartGroup();
}

void RequestWWW::Abandon() {
    // Several requests of a group may be abandoned one by one; the flag lets the sender hear of it
    // once.
    if (std::exchange(_abandoned, true)) return;
    Tell(_mCallBack.mOnAbandoned);
}

}  // namespace rosarium
