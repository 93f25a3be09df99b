#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Web requests. They travel beside the game, and the frame only collects what has finished:
//
//     _saving = http.Start({.method = "POST", .url = url, .body = text}, [this](const HttpReply& reply) { …
//     });
//
// Dropping the exchange cancels the request. A caller that has waited long enough does just that.
namespace engine {

struct HeaderNameLess {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
};
// Names without regard to case; a header that comes several times has its values joined by ", ".
using HttpHeaders = std::map<std::string, std::string, HeaderNameLess>;

struct HttpRequest {
    std::string method = "GET";
    std::string url;  // http or https, also after redirects
    HttpHeaders headers;
    std::string body;
    std::filesystem::path toFile;       // takes the body of a reply 2xx, whole or not at all
    std::chrono::seconds patience{90};  // without a single byte, the exchange ends with an error
};

struct HttpReply {
    int status = 0;     // 0 when no whole reply came
    std::string error;  // and this is why
    HttpHeaders headers;
    std::string body;  // as it came; empty when it went to a file

    bool IsSuccess() const { return status >= 200 && status < 300; }
    std::string Header(std::string_view name) const;  // empty when missing
};

using HttpHandler = std::function<void(const HttpReply&)>;

namespace detail {
struct HttpJob {
    HttpRequest request;
    HttpHandler handler;
    HttpReply reply;
    std::atomic<int64_t> received = 0;
    std::atomic<int64_t> announced = 0;
    std::atomic<bool> dropped = false;
    bool delivered = false;
};
}  // namespace detail

// The hold on a request. An empty one has ended.
class [[nodiscard]] HttpExchange {
  public:
    HttpExchange() = default;
    explicit HttpExchange(std::shared_ptr<detail::HttpJob> job) : _job(std::move(job)) {}
    HttpExchange(HttpExchange&&) noexcept = default;
    HttpExchange& operator=(HttpExchange&& other) noexcept;
    ~HttpExchange() { Drop(); }

    void Drop();
    bool IsDone() const { return !_job || _job->delivered; }
    // Of an exchange that is done; else an empty one.
    const HttpReply& Reply() const;
    // The same without a copy of the body, once.
    HttpReply TakeReply() { return _job && _job->delivered ? std::move(_job->reply) : HttpReply(); }
    int64_t ReceivedBytes() const { return _job ? _job->received.load() : 0; }
    int64_t AnnouncedBytes() const { return _job ? _job->announced.load() : 0; }  // 0: not known

  private:
    std::shared_ptr<detail::HttpJob> _job;
};

class Http {
  public:
    virtual ~Http() = default;

    HttpExchange Start(HttpRequest request, HttpHandler handler = {});
    // Hands over the replies that have come. On the game's thread, once a frame.
    void Deliver();
    // Whether any request has not been delivered yet.
    bool IsBusy() const { return _open > 0; }

  protected:
    using Job = std::shared_ptr<detail::HttpJob>;

  private:
    virtual void Send(Job job) = 0;
    virtual std::vector<Job> Collect() = 0;

    int _open = 0;
};

// The real one.
std::unique_ptr<Http> MakeDesktopHttp();

// Answers by itself, for tests.
class ScriptedHttp : public Http {
  public:
    // Asked for each request in Deliver(). Status 0 without an error leaves the request waiting, to be asked
    // again.
    std::function<HttpReply(const HttpRequest&)> answer = [](const HttpRequest&) {
        return HttpReply{.status = 404};
    };
    std::vector<HttpRequest> requests;  // all that were started

  private:
    void Send(Job job) override;
    std::vector<Job> Collect() override;

    std::vector<Job> _waiting;
};

}  // namespace engine
