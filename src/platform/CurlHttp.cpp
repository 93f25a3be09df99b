/*
 * Carries web requests with libcurl on one background thread. Send queues a job under the lock and
 * wakes the thread; Carry takes the queue, makes a Transfer for a job unless another one writes
 * the same file, and drives them through one multi handle. What has ended goes to _finished, where
 * Collect fetches it. The lock guards the two queues and the stop flag, while _transfers belongs
 * to the thread alone. A body goes to memory, or to a file that gets its real name only at the
 * end.
 */
#include <curl/curl.h>
#include <fcntl.h>
#include <unistd.h>

#include <mutex>
#include <system_error>
#include <thread>

#include "engine/base/Log.h"
#include "platform/Http.h"

namespace engine {
namespace {

// Makes the release function part of the pointer's type, so no function pointer is stored. T is
// found at the call, which also suits handles that curl declares as void.
template <auto Release>
struct Releaser {
    template <class T>
    void operator()(T* thing) const {
        Release(thing);
    }
};
using CurlEasy = std::unique_ptr<CURL, Releaser<curl_easy_cleanup>>;
using CurlMulti = std::unique_ptr<CURLM, Releaser<curl_multi_cleanup>>;
using CurlList = std::unique_ptr<curl_slist, Releaser<curl_slist_free_all>>;

// A file that grows beside its goal and takes its place when it is whole.
class GrowingFile {
  public:
    explicit GrowingFile(std::filesystem::path goal)
        : _goal(std::move(goal)), _beside(_goal.string() + ".part") {}
    // _file is 0 or more only between Open and a successful Finish. Whatever was begun and not
    // finished is removed here, and an older file at the goal stays as it was.
    ~GrowingFile() {
        if (_file < 0) return;
        close(_file);
        unlink(_beside.c_str());
    }
    GrowingFile(const GrowingFile&) = delete;
    GrowingFile& operator=(const GrowingFile&) = delete;

    // Opens the file at the first call, even for no bytes; that is how Finish gets an empty file
    // from an empty reply. write may take a part of the bytes or be interrupted by a signal, so
    // the loop goes on with the rest.
    bool Write(std::string_view bytes) {
        if (_file < 0 && !Open()) return Fail();
        _unsynced += bytes.size();
        while (!bytes.empty()) {
            ssize_t written = write(_file, bytes.data(), bytes.size());
            if (written < 0 && errno != EINTR) return Fail();
            if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
        }
        // The disk begins early, since all other requests wait for it at the end.
        constexpr size_t worthTheDisk = 8 << 20;
        // 8 << 20 is 8 MiB. The call only starts the writing and doesn't promise that anything has
        // landed; that is left to the fsync in Finish.
        if (_unsynced >= worthTheDisk) {
            sync_file_range(_file, 0, 0, SYNC_FILE_RANGE_WRITE);
            _unsynced = 0;
        }
        return true;
    }
    bool Finish() {
        // fsync comes before rename, or a crash could leave the goal's name on data that never
        // reached the disk. Both names lie in one folder, so the rename replaces an older file in
        // one step.
        if (!Write({}) || fsync(_file) != 0 || rename(_beside.c_str(), _goal.c_str()) != 0) return Fail();
        // The -1 tells the destructor that nothing is left to remove.
        close(std::exchange(_file, -1));
        return true;
    }
    const std::string& Error() const { return _error; }

  private:
    bool Open() {
        // A folder that could not be made shows in the open below, whose errno Fail reports.
        std::error_code ignored;
        std::filesystem::create_directories(_goal.parent_path(), ignored);
        _file = open(_beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
        return _file >= 0;
    }
    // errno must still be that of the failed call, so nothing may come between the two.
    bool Fail() {
        _error = _goal.string() + " cannot be written: " + std::generic_category().message(errno);
        return false;
    }

    std::filesystem::path _goal;
    std::string _beside;
    std::string _error;
    int _file = -1;
    size_t _unsynced = 0;
};

using HttpJobPointer = std::shared_ptr<detail::HttpJob>;

// One request on its way, on the thread that carries them all.
class Transfer {
  public:
    // Curl keeps plain pointers to this object, to _error and to the request's body. A Transfer
    // must therefore stay at its address, which is why _transfers holds unique_ptrs, and it shares
    // the job so that the body lives long enough.
    Transfer(HttpJobPointer job, const std::string& directHosts)
        : _job(std::move(job)), _file(_job->request.toFile) {
        const HttpRequest& request = _job->request;
        Set(CURLOPT_URL, request.url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // A request that starts with https can be redirected to https only; one that starts with
        // http may go to either. The comparison ignores case, so "HTTPS:" counts too.
        const bool isSecret = curl_strnequal(request.url.c_str(), "https:", 6);
        Set(CURLOPT_REDIR_PROTOCOLS_STR, isSecret ? "https" : "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 10L);
        Set(CURLOPT_NOPROXY, directHosts.c_str());
        // As other programs have it: who signs for servers in place of those that the system trusts.
        if (const char* signers = std::getenv("SSL_CERT_FILE")) Set(CURLOPT_CAINFO, signers);
        Set(CURLOPT_ACCEPT_ENCODING, "");  // all that the library can undo
        // Curl may otherwise use signals for its timeouts, which doesn't go with several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L);  // the end of the game waits for no name server
        Set(CURLOPT_ERRORBUFFER, _error);
        long patience = static_cast<long>(request.patience.count());
        Set(CURLOPT_CONNECTTIMEOUT, patience);
        // No limit for the whole request: it ends when less than 1 byte per second arrives for
        // that long. With a patience of 30 s a slow but steady download may take an hour.
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, patience);
        SetMethod(request);
        SetHeaders(request);
        Set(CURLOPT_HEADERFUNCTION, &OnHeader);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &OnBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
        Set(CURLOPT_XFERINFODATA, this);
        // Curl calls the progress function only when this is 0.
        Set(CURLOPT_NOPROGRESS, 0L);
    }

    CURL* Handle() const { return _curl.get(); }
    const HttpJobPointer& Job() const { return _job; }

    // A status such as 404 is no error here and keeps its body. On an error the whole reply is
    // replaced, so a half received body and its headers are gone. The nearest reason wins: the
    // file's, then the size, then curl's own text, then the general one for the code.
    void Finish(CURLcode code) {
        HttpReply& reply = _job->reply;
        reply.status = Status();
        if (code == CURLE_OK && (!GoesToFile() || _file.Finish())) return;
        reply = {.error = !_file.Error().empty() ? _file.Error()
                          : _isTooLarge          ? "the reply is too large"
                          : *_error              ? _error
                                                 : curl_easy_strerror(code)};
    }

  private:
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(_curl.get(), option, value);
    }

    void SetMethod(const HttpRequest& request) {
        if (request.method == "GET") return;
        if (request.method == "HEAD") return Set(CURLOPT_NOBODY, 1L);
        // The size is given because the body may hold zero bytes, at which curl would otherwise
        // stop. POSTFIELDS alone makes a POST; for a PUT the same way is taken and only the word
        // in the request line changes.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        Set(CURLOPT_POSTFIELDS, request.body.data());
        if (request.method != "POST") Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }

    void SetHeaders(const HttpRequest& request) {
        Append("Expect:");  // no round trip to ask whether the body is welcome
        // Curl reads "Name:" as the wish to leave that header out; "Name;" sends it with an empty
        // value.
        for (const auto& [name, value] : request.headers) Append(name + (value.empty() ? ";" : ": " + value));
        Set(CURLOPT_HTTPHEADER, _headers.get());
    }
    void Append(const std::string& line) {
        // A line break would end the header early and make another one of the rest.
        if (line.find_first_of("\r\n") != std::string::npos) {
            LOG_ERROR("a request header with a line break is left out");
            return;
        }
        // The append returns the head of the list, which is new for the first line, so ownership
        // is given up and taken back around it.
        _headers.reset(curl_slist_append(_headers.release(), line.c_str()));
    }

    int Status() const {
        long status = 0;
        curl_easy_getinfo(_curl.get(), CURLINFO_RESPONSE_CODE, &status);
        return static_cast<int>(status);
    }
    // The page that comes with an error status does not belong in the file.
    bool GoesToFile() const { return !_job->request.toFile.empty() && Status() / 100 == 2; }

    // Curl calls this for one line at a time, the status line and the closing empty line among
    // them. A name that comes twice is joined: "a" and then "b" become "a, b".
    static size_t OnHeader(char* data, size_t, size_t size, Transfer* self) {
        std::string_view line(data, size);
        HttpHeaders& headers = self->_job->reply.headers;
        if (line.starts_with("HTTP/")) headers.clear();  // another reply, after a redirection
        size_t colon = line.find(':');
        if (colon == std::string_view::npos) return size;
        std::string_view value = line.substr(colon + 1);
        // A value of nothing but blanks is fine: min keeps npos within the view, and in the next
        // line npos + 1 wraps to 0, which leaves an empty text.
        value.remove_prefix(std::min(value.find_first_not_of(" \t"), value.size()));
        value = value.substr(0, value.find_last_not_of(" \t\r\n") + 1);
        auto [entry, isNew] = headers.emplace(line.substr(0, colon), value);
        if (!isNew) entry->second.append(", ").append(value);
        return size;
    }

    // Returning less than size makes curl end the transfer, and Finish finds the reason in _file
    // or _isTooLarge. The limit of 64 MiB counts unpacked bytes and holds for bodies in memory
    // only.
    static size_t OnBody(char* data, size_t, size_t size, Transfer* self) {
        if (self->GoesToFile()) return self->_file.Write({data, size}) ? size : 0;
        constexpr size_t most = 64 << 20;  // a few bytes on the line can unpack to any number
        std::string& body = self->_job->reply.body;
        self->_isTooLarge = body.size() + size > most;
        if (self->_isTooLarge) return 0;
        body.append(data, size);
        return size;
    }

    static int OnProgress(Transfer* self, curl_off_t announced, curl_off_t received, curl_off_t, curl_off_t) {
        self->_job->announced = announced;
        self->_job->received = received;
        // Anything but 0 makes curl abort, so a dropped job can end here before Carry looks at its
        // flag.
        return self->_job->dropped;
    }

    // Declared before _file, which takes its path from it.
    HttpJobPointer _job;
    GrowingFile _file;
    char _error[CURL_ERROR_SIZE] = "";
    bool _isTooLarge = false;
    CurlList _headers;
    // Declared last to be destroyed first, while the headers and the error text that curl points
    // to still exist.
    CurlEasy _curl{curl_easy_init()};
};

// All transfers share one thread, and with it the open connections.
class CurlHttp : public Http {
  public:
    CurlHttp() : _multi(curl_multi_init()) {
        // More transfers to the same host wait inside curl for one of its 6 connections.
        curl_multi_setopt(_multi.get(), CURLMOPT_MAX_HOST_CONNECTIONS, 6L);
        for (const char* variable : {"no_proxy", "NO_PROXY"}) {
            if (const char* hosts = std::getenv(variable)) _directHosts += std::string(",") + hosts;
        }
        // Started last, since Carry uses the other members from its first round on.
        _thread = std::thread([this] { Carry(); });
    }
    // The wake ends a poll that could last an hour, and the join keeps the members alive until
    // Carry has left. Requests still on their way end without a reply.
    ~CurlHttp() override {
        {
            std::lock_guard guard(_lock);
            _stopped = true;
        }
        curl_multi_wakeup(_multi.get());
        _thread.join();
    }

  private:
    void Send(Job job) override {
        {
            std::lock_guard guard(_lock);
            _starting.push_back(std::move(job));
        }
        // A wake that comes before the poll isn't lost: it makes the next poll return at once.
        curl_multi_wakeup(_multi.get());
    }
    std::vector<Job> Collect() override {
        std::lock_guard guard(_lock);
        return std::exchange(_finished, {});
    }

    // --- From here on: the thread ---

    void Carry() {
        while (true) {
            std::unique_lock guard(_lock);
            if (_stopped) break;
            // Taken in one swap, so that the lock is free during the transfers and Send and
            // Collect don't wait for them.
            auto starting = std::exchange(_starting, {});
            guard.unlock();

            // The dropped go first: a new request may want the file of one of them.
            EndIf([](const Transfer& transfer) { return transfer.Job()->dropped.load(); },
                  CURLE_ABORTED_BY_CALLBACK);
            for (Job& job : starting) Begin(std::move(job));
            int running = 0;
            curl_multi_perform(_multi.get(), &running);
            int left = 0;
            while (CURLMsg* message = curl_multi_info_read(_multi.get(), &left)) {
                if (message->msg != CURLMSG_DONE) continue;
                // Handle and result are copied out of the message first, because it is no longer
                // valid once the handle is removed.
                EndIf([ended = message->easy_handle](const Transfer& t) { return t.Handle() == ended; },
                      message->data.result);
            }
            // A drop only sets a flag and wakes nobody, so while transfers run the poll ends after
            // 100 ms at the latest. Without transfers only Send and the destructor matter, and
            // both wake it.
            constexpr int anHour = 3'600'000, soonEnoughToSeeADrop = 100;
            curl_multi_poll(_multi.get(), nullptr, 0, _transfers.empty() ? anHour : soonEnoughToSeeADrop,
                            nullptr);
        }
        // Curl wants an easy handle out of the multi handle before it is cleaned up.
        for (auto& transfer : _transfers) curl_multi_remove_handle(_multi.get(), transfer->Handle());
        _transfers.clear();
    }

    void Begin(Job job) {
        const auto& file = job->request.toFile;
        // Two transfers with one goal would write to the same ".part" file, so the second fails at
        // once and doesn't wait.
        bool taken = !file.empty() && std::any_of(_transfers.begin(), _transfers.end(), [&](auto& transfer) {
            return transfer->Job()->request.toFile == file;
        });
        if (taken) {
            job->reply.error = file.string() + " is being written by another request";
            return HandOver(std::move(job));
        }
        auto& transfer = _transfers.emplace_back(std::make_unique<Transfer>(std::move(job), _directHosts));
        curl_multi_add_handle(_multi.get(), transfer->Handle());
    }

    // Dropped jobs are handed over as well, because Http::Deliver counts the open requests down by
    // them.
    template <class Condition>
    void EndIf(Condition condition, CURLcode code) {
        std::erase_if(_transfers, [&](auto& transfer) {
            if (!condition(*transfer)) return false;
            curl_multi_remove_handle(_multi.get(), transfer->Handle());
            transfer->Finish(code);
            Job job = transfer->Job();
            transfer.reset();  // its unfinished file goes before anybody hears of the end
            HandOver(std::move(job));
            return true;
        });
    }

    void HandOver(Job job) {
        std::lock_guard guard(_lock);
        _finished.push_back(std::move(job));
    }

    std::mutex _lock;
    std::vector<Job> _starting;
    std::vector<Job> _finished;
    bool _stopped = false;
    std::string _directHosts = "localhost,127.0.0.1,::1";
    CurlMulti _multi;
    std::vector<std::unique_ptr<Transfer>> _transfers;
    std::thread _thread;
};

}  // namespace

std::unique_ptr<Http> MakeDesktopHttp() { return std::make_unique<CurlHttp>(); }

}  // namespace engine
