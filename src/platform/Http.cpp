/*
 * Runs the caller's side of web requests, whatever carries them. Start wraps a request into a
 * shared job for Send; Deliver fetches the finished jobs with Collect and calls their handlers.
 * The HttpExchange shares the job, and dropping it sets the flag that silences the handler.
 */
#include "platform/Http.h"

#include <algorithm>
#include <cctype>

#include "engine/base/Files.h"
#include "engine/base/Guarded.h"

namespace engine {

bool HeaderNameLess::operator()(std::string_view a, std::string_view b) const {
    // The cast is needed because tolower is undefined for negative char values.
    auto lower = [](char c) { return std::tolower(static_cast<unsigned char>(c)); };
    return std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(),
                                        [&](char x, char y) { return lower(x) < lower(y); });
}

std::string HttpReply::Header(std::string_view name) const {
    auto found = headers.find(name);
    return found == headers.end() ? std::string() : found->second;
}

HttpExchange& HttpExchange::operator=(HttpExchange&& other) noexcept {
    Drop();
    _job = std::move(other._job);
    return *this;
}

void HttpExchange::Drop() {
    if (_job) _job->dropped = true;
    _job.reset();
}

const HttpReply& HttpExchange::Reply() const {
    static const HttpReply none;
    // Before delivery the carrier may still be writing the reply, so an empty one is shown.
    return _job && _job->delivered ? _job->reply : none;
}

HttpExchange Http::Start(HttpRequest request, HttpHandler handler) {
    auto job = std::make_shared<detail::HttpJob>();
    job->request = std::move(request);
    job->handler = std::move(handler);
    ++_open;
    Send(job);
    return HttpExchange(std::move(job));
}

void Http::Deliver() {
    for (const Job& job : Collect()) {
        // Counted before the test for dropped jobs, since Start counted those too.
        --_open;
        if (job->dropped) continue;
        job->delivered = true;
        if (job->handler) Guarded("the handler of a web request", [&] { job->handler(job->reply); });
    }
}

void ScriptedHttp::Send(Job job) {
    requests.push_back(job->request);
    _waiting.push_back(std::move(job));
}

std::vector<Http::Job> ScriptedHttp::Collect() {
    std::vector<Job> finished;
    std::erase_if(_waiting, [&](Job& job) {
        if (!job->dropped) job->reply = answer(job->request);
        HttpReply& reply = job->reply;
        // Status 0 without an error means no answer yet: the job stays and is asked again at the
        // next Collect.
        if (!job->dropped && reply.status == 0 && reply.error.empty()) return false;
        // The size is taken before the body moves into the file.
        job->received = job->announced = static_cast<int64_t>(reply.body.size());
        if (reply.IsSuccess() && !job->request.toFile.empty()) {
            WriteFileSafely(job->request.toFile, std::exchange(reply.body, {}));
        }
        finished.push_back(std::move(job));
        return true;
    });
    return finished;
}

}  // namespace engine
