#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/net/RequestWWW.h"
#include "engine/scene/Routine.h"
#include "foundations/Record.h"

// Asks the game server and waits for the answer:
//
//     Replies replies = co_await Call(User("user/status").And("deck/get", {{"deck_no", 1}}),
//                                     Master("item/mst"),
//                                     OnStatus(Statuses::NotGemQuantityError, [&](auto&) { ShowShop(); }));
//     if (!replies) co_return;                        // refused: the handler, or the common notice, has run
//     auto items = replies.List<Item>("item/mst");
//
// When no answer can come any more, a notice leads elsewhere and the waiting routine ends there;
// OrAbandoned() lets it go on instead. What a tap has caused goes out with Send (ui/Send.h).
namespace rosarium {

// What is asked of one endpoint.
class Actions {
  public:
    Actions& And(std::string action, JsonValue::Object parameters = {}) {
        request.RequestParams.push_back({std::move(action), std::move(parameters)});
        return *this;
    }
    RequestData request;
};
struct User : Actions {
    User() = default;
    explicit User(std::string action, JsonValue::Object parameters = {}) {
        And(std::move(action), std::move(parameters));
    }
};
struct Master : Actions {
    Master() { request.IsMasterApi = true; }
    explicit Master(std::string action, JsonValue::Object parameters = {}) : Master() {
        And(std::move(action), std::move(parameters));
    }
};

// Handlers for refusals, by status.
using StatusHandlers = std::map<std::string, std::function<void(const WWWRecoverbleError&)>>;
struct OnStatus {
    OnStatus(std::string status, std::function<void(const WWWRecoverbleError&)> handler)
        : handlers{{std::move(status), std::move(handler)}} {}
    OnStatus(StatusHandlers handlers) : handlers(std::move(handlers)) {}
    StatusHandlers handlers;
};

// Refusals that bring no notice: whoever waits looks at them.
struct Expect : OnStatus {
    template <class... Status>
    explicit Expect(const Status&... statuses) : OnStatus(StatusHandlers{{statuses, [](auto&) {}}...}) {}
};

class Replies;
// What an answer leaves on the device: done as it arrives, also when whoever asked has gone meanwhile.
struct Store {
    std::function<void(const Replies&)> store;
};

class Replies {
  public:
    enum class Outcome { Answered, Refused, Abandoned };

    Outcome HowItEnded() const { return _outcome; }
    explicit operator bool() const { return _outcome == Outcome::Answered; }
    const WWWRecoverbleError& Refusal() const { return _refusal; }

    // It was refused in a way that nobody expected, or abandoned: a notice leads on.
    bool HasNotice() const { return _hasNotice; }

    // The data of an action; null when there is none.
    Json operator[](std::string_view action) const;
    // Where both endpoints were asked for an action of one name: `replies.OfMaster()["story/list"]`.
    Replies OfUser() const { return Of(false); }
    Replies OfMaster() const { return Of(true); }
    // The same as a record with its defaults.
    template <class T>
    T As(std::string_view action) const {
        return (*this)[action].template As<T>().GetOrElse(T());
    }
    // A list of records: the data itself, or what it holds under the key.
    template <class T>
    std::vector<T> List(std::string_view action, std::string_view key = {}) const {
        Json data = (*this)[action];
        if (!key.empty()) data = data[key];
        return data.template As<std::vector<T>>().GetOrElse(std::vector<T>());
    }
    // The server's time of the user reply: "now" for everything that the screen decides by time.
    int64_t Timestamp() const {
        for (const Response& response : _responses) {
            if (!response.IsMasterApi()) return response.Timestamp();
        }
        return 0;
    }
    const std::vector<Response>& All() const { return _responses; }

  private:
    friend class Call;
    Replies Of(bool isMasterApi) const;

    std::vector<Response> _responses;
    Outcome _outcome = Outcome::Answered;
    WWWRecoverbleError _refusal;
    bool _hasNotice = false;
};

class [[nodiscard]] Call : public Wait {
  public:
    template <class... Parts>
    explicit Call(Parts... parts) {
        (Add(std::move(parts)), ...);
    }
    Call(Call&&) noexcept = default;
    ~Call() {
        if (_state) _state->isAwaited = false;
    }
    Call&& OrAbandoned() && {
        _goesOnWhenAbandoned = true;
        return std::move(*this);
    }

    void Begin(RunningRoutine& running) override;
    bool IsDue() override;
    Replies Result() { return std::move(_state->replies); }

  private:
    struct State {
        Replies replies;
        std::function<void(const Replies&)> store;
        bool ended = false;
        bool isAwaited = true;  // the handlers may still touch what the waiting routine holds
    };

    void Add(Actions actions) {
        if (!actions.request.RequestParams.empty())
            _requests.RequestDatas.push_back(std::move(actions.request));
    }
    void Add(OnStatus onStatus) { _handlers.merge(onStatus.handlers); }
    void Add(Store store) { _state->store = std::move(store.store); }

    RequestDataCluster _requests;
    StatusHandlers _handlers;
    bool _goesOnWhenAbandoned = false;
    RunningRoutine* _running = nullptr;
    std::shared_ptr<State> _state = std::make_shared<State>();
};

}  // namespace rosarium
