/*
 * Sends one request and sorts its outcome: data, refusal, or a notice with nothing to follow. Init
 * must come before Request; Request may be repeated, and Send then reuses the same id and body.
 * _way records whether the outcome has been passed on, so that onAbandoned runs only if neither of
 * the other handlers was reached.
 */
#include "core/net/WWWClient.h"

#include <utility>

#include "core/AppSceneManager.h"
#include "core/IUIManager.h"
#include "core/TirelaAppManager.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/Crypt.h"
#include "platform/Platform.h"

namespace rosarium {

void WWWClient::Init(std::string url, std::string body, std::string actionNames) {
    constexpr size_t neverTheSame = 20;
    _id = StringUtils::GeneratePassword(neverTheSame);
    _url = std::move(url);
    _body = std::move(body);
    _actionNames = std::move(actionNames);
}

void WWWClient::Request() { StartRoutine(Send()); }

Routine<> WWWClient::Send() {
    _exchange = GetGame().Keep<Platform>().http->Start(
        {.method = "POST",
         .url = _url,
         .headers = {{"Content-Type", "application/json"},
                     {"X-Request-Id", _id},
                     {"X-Engine-Scene-Name", AppSceneManager::Instance().ActiveScene()},
                     {"X-QV-Device", "Android"}},
         .body = _body});
    ShowConnecting(true);
    // Silence for 60 seconds ends the exchange at once; unlike a network failure it is not counted
    // and offers no retry.
    bool isDone = co_await Until([this] { return _exchange.IsDone(); }, TimeoutSec);
    ShowConnecting(false);
    if (!isDone) {
        _exchange.Drop();
        LOG_ERROR("Timeout Error! [{}]", _actionNames);
        UIManager::Instance().showUncachedNetworkErrorNotice();
        co_return Abandon();
    }
    HttpReply reply = _exchange.TakeReply();
    Json body;
    if (reply.status == 200) body = co_await Parse(std::move(reply.body));
    // If a handler fails inside Take, _way is already Told, and Abandon calls nobody.
    if (!Guarded("what follows a reply", [&] { Take(reply, body); })) Abandon();
}

// A large master would hold up the frame; for anything else the detour costs more than it saves.
Routine<Json> WWWClient::Parse(std::string text) {
    constexpr size_t large = 128 * 1024;
    if (text.size() < large) co_return Json::Parse(text);
    // Moving the text out frees it when parsing ends, not when the task is destroyed.
    auto parse = [text = std::move(text)]() mutable { return Json::Parse(std::exchange(text, {})); };
    co_return co_await GetGame().Keep<Platform>().workers->Run(std::move(parse), {}, Priority::High);
}

void WWWClient::Take(const HttpReply& reply, const Json& body) {
    if (reply.status == 200) return TakeSuccess(reply, body);
    if (reply.status == 400) {
        LOG_WARNING("API Call Error: [{}]", _actionNames);
        // Set before the handler runs, which may destroy this component; Destroyed would otherwise
        // report an abandoned request as well.
        _way = Way::Told;
        return onFail(reply);
    }
    if (reply.status == 0) return TakeNetworkError(reply);
    LOG_ERROR("Server Status Error: {} [{}]", reply.status, _actionNames);
    UIManager::Instance().showUncachedNetworkErrorNotice();
    Abandon();
}

void WWWClient::TakeSuccess(const HttpReply& reply, const Json& body) {
    _failedCount = 0;
    TirelaAppManager& app = TirelaAppManager::Instance();
    app.OnHttpHeaderRecieve(reply.headers);
    // No notice is shown from here; the headers went to the app just before.
    if (reply.Header("Mainte-Mode") == "true") return Abandon();
    // Refusals come with status 400. Without data a screen would take anything else for a success.
    if (body["header"].GetAsString("status") != "200") {
        LOG_ERROR("the reply to [{}] cannot be used", _actionNames);
        UIManager::Instance().showUncachedNetworkErrorNotice();
        return Abandon();
    }
    app.OnResourceHashDataRecieve(body["header"].GetAsString("resource_hash"));
    _way = Way::Told;
    onDoneJson(body);
}

void WWWClient::TakeNetworkError(const HttpReply& reply) {
    LOG_WARNING("no reply to [{}]: {}", _actionNames, reply.error);
    // With MaxRetryCount 2, the first and second failures offer a retry and the third gives up.
    // _way stays Open meanwhile, so destroying the component during the notice still reports it.
    if (_failedCount < MaxRetryCount) {
        ++_failedCount;
        return UIManager::Instance().showNetworkRetryNotice(*this);
    }
    _failedCount = 0;
    UIManager::Instance().showNetworkRetryLimitNotice();
    Abandon();
}

void WWWClient::Abandon() {
    // The state changes before the call, so a handler that leads back here is not called twice.
    if (std::exchange(_way, Way::Abandoned) == Way::Open && onAbandoned) onAbandoned();
}

void WWWClient::ShowConnecting(bool show) {
    // Only a change reaches the UI, so Destroyed can hide the indicator even if Send already did.
    if (std::exchange(_showsConnecting, show) == show) return;
    if (show) {
        UIManager::Instance().ShowConnectingDisplay(true);
    } else {
        UIManager::Instance().CloseConnectingDisplay();
    }
}

// Its screen is gone: nobody else would take the indicator away.
void WWWClient::Destroyed() {
    // Dropped first, as nobody is left to take the reply.
    _exchange.Drop();
    ShowConnecting(false);
    Abandon();
}

REGISTER_COMPONENT(WWWClient);

}  // namespace rosarium
