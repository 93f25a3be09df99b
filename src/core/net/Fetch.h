#pragma once

#include <fmt/format.h>

#include <utility>

#include "engine/scene/Game.h"
#include "engine/scene/Routine.h"
#include "foundations/Using.h"
#include "platform/Platform.h"

namespace rosarium {

// Asks others than the game server, and waits so many seconds for the reply. Whoever stops waiting cancels
// the request.
//
//     HttpReply reply = co_await Fetch({.url = address}, 10);
//     if (!reply.IsSuccess()) …
class [[nodiscard]] Fetch : public Wait {
  public:
    explicit Fetch(HttpRequest request, float patience = 60)
        : _request(std::move(request)), _patience(patience) {}

    void Begin(RunningRoutine& running) override {
        _clock = running.clock;
        _end = _clock->Now() + _patience;
        _exchange = Game::Current().Keep<Platform>().http->Start(std::move(_request));
    }
    bool IsDue() override { return _exchange.IsDone() || _clock->Now() >= _end; }
    HttpReply Result() {
        if (_exchange.IsDone()) return _exchange.Reply();
        return {.error = fmt::format("no reply within {} s", _patience)};
    }

  private:
    HttpRequest _request;
    float _patience;
    double _end = 0;
    const Clock* _clock = nullptr;
    HttpExchange _exchange;
};

}  // namespace rosarium
