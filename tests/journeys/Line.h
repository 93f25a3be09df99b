#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/Http.h"

// The line between a journey's client and its server. The server does what it is asked; what the client then
// hears of it, and when, is up to the test.
class Line : public engine::Http {
  public:
    explicit Line(std::shared_ptr<engine::Http> real) : _real(std::move(real)) {}

    // Gets each reply as it arrives, and may change it.
    std::function<void(const engine::HttpRequest&, engine::HttpReply&)> bend;
    // For as long as this holds, the request's reply is kept back. Game time goes on meanwhile.
    std::function<bool(const engine::HttpRequest&)> holdsBack;

    // With SLOW_LINE in the environment the client hears of every reply so many seconds of game time late.
    static double Lateness();
    bool IsLate() const;

    bool IsCarrying() const { return _real->IsBusy(); }
    // Whether a reply has arrived and is kept back.
    bool IsHolding() const;

    // What a request asks of the game server; nothing when it asks for a file.
    static std::vector<std::string> ActionsOf(const engine::HttpRequest& request);

  private:
    struct Carried {
        Job job;
        engine::HttpExchange exchange;
        bool hasArrived = false;
        double heardFrom = 0;  // game time
    };

    void Send(Job job) override;
    std::vector<Job> Collect() override;
    bool HasEnded(Carried& carried) const;
    static bool IsLate(const Carried& carried);

    std::shared_ptr<engine::Http> _real;
    std::vector<Carried> _carried;
};
