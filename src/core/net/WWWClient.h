#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "foundations/Json.h"
#include "platform/Http.h"

namespace rosarium {

// One exchange with the game server. It ends in exactly one way: a reply or a refusal is handed over; or a
// notice is shown that leads elsewhere, and nothing can come any more.
class WWWClient : public Component {
  public:
    static constexpr int MaxRetryCount = 2;
    static constexpr float TimeoutSec = 60;

    // Text of the request, ready to be sent. Whoever sends something new begins here, and it gets an id of its
    // own.
    void Init(std::string url, std::string body, std::string actionNames);

    Fresh<std::function<void(const Json& body)>> onDoneJson;
    Fresh<std::function<void(const HttpReply&)>> onFail;
    Fresh<std::function<void()>> onAbandoned;

    // Also sends the same once more, after a failure of the network. The server may have done it already, and
    // only its answer got lost: it knows the request by its id, and does nothing twice.
    void Request();

  protected:
    void Destroyed() override;

  private:
    enum class Way { Open, Told, Abandoned };

    Routine<> Send();
    Routine<Json> Parse(std::string text);
    void Take(const HttpReply& reply, const Json& body);
    void TakeSuccess(const HttpReply& reply, const Json& body);
    void TakeNetworkError(const HttpReply& reply);
    void Abandon();
    void ShowConnecting(bool show);

    std::string _url;
    std::string _id;
    std::string _body;
    std::string _actionNames;
    Fresh<HttpExchange> _exchange;
    int _failedCount = 0;
    bool _showsConnecting = false;
    Way _way = Way::Open;
};

}  // namespace rosarium
