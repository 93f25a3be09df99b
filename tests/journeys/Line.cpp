/*
 * Hands the client's requests to the real Http and decides when their replies are heard. Send
 * starts the exchange and keeps it with its job; Collect asks HasEnded about each and gives back
 * those that are through. A reply first arrives and may be bent, then waits out its lateness in
 * game time, and then stays for as long as holdsBack says so.
 */
#include "tests/journeys/Line.h"

#include <algorithm>
#include <cstdlib>

#include "engine/scene/Game.h"
#include "foundations/Json.h"

bool Line::IsHolding() const {
    return std::ranges::any_of(_carried,
                               [](const Carried& each) { return each.hasArrived && !IsLate(each); });
}

double Line::Lateness() {
    static const bool isSlow = std::getenv("SLOW_LINE") != nullptr;
    return isSlow ? 1.5 : 0;
}

bool Line::IsLate() const {
    return std::ranges::any_of(_carried, [](const Carried& carried) { return IsLate(carried); });
}

bool Line::IsLate(const Carried& carried) {
    return carried.hasArrived && engine::Game::Current().Time().Now() < carried.heardFrom;
}

std::vector<std::string> Line::ActionsOf(const engine::HttpRequest& request) {
    std::vector<std::string> actions;
    if (!request.url.ends_with("/api/")) return actions;
    for (const rosarium::Json& asked : rosarium::Json::Parse(request.body)["requests"].Elements())
        actions.push_back(asked.GetAsString("action"));
    return actions;
}

// The exchange is started first, since the job is moved away in the next line.
void Line::Send(Job job) {
    engine::HttpExchange exchange = _real->Start(job->request);
    _carried.push_back({std::move(job), std::move(exchange)});
}

std::vector<Line::Job> Line::Collect() {
    _real->Deliver();
    std::vector<Job> ended;
    std::erase_if(_carried, [&](Carried& carried) {
        if (!HasEnded(carried)) return false;
        ended.push_back(carried.job);
        return true;
    });
    return ended;
}

bool Line::HasEnded(Carried& carried) const {
    auto& job = *carried.job;
    job.received = carried.exchange.ReceivedBytes();
    job.announced = carried.exchange.AnnouncedBytes();
    // A dropped job ends at once, without a reply and without asking bend or holdsBack.
    if (job.dropped) return true;
    if (!carried.exchange.IsDone()) return false;
    // Sets the mark and yields its old value, so the reply is taken and bent once, however often
    // Collect comes by. With a lateness of 1.5, a reply that arrives at 10 is heard from 11.5 on;
    // with 0 it is not late at all.
    if (!std::exchange(carried.hasArrived, true)) {
        job.reply = carried.exchange.TakeReply();
        if (bend) bend(job.request, job.reply);
        carried.heardFrom = engine::Game::Current().Time().Now() + Lateness();
    }
    return !IsLate(carried) && (!holdsBack || !holdsBack(job.request));
}
