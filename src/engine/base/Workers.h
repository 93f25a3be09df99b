#pragma once

#include <array>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

// Decoding, file reading and compression beside the game's thread.
//
//     _decoding = workers.Run([bytes] { return Decode(bytes); }, [this](Pixels pixels) { Show(pixels); });
//     Pixels pixels = co_await workers.Run([bytes] { return Decode(bytes); });      // in a routine
//
// The work runs on some thread and must own what it uses. Its result comes back in Deliver(), at its fixed
// place in the frame: to the handler, or to whoever asks the handle. Dropping the handle cancels: work that
// has not begun never will, and a handler is not called any more. Work that throws is logged and has the
// empty result T{}.
namespace engine {

enum class Priority { High, Normal, Low };

namespace detail {

struct Job {
    virtual ~Job() = default;
    virtual void Work() = 0;
    virtual void Deliver() = 0;
    void Run();
    std::atomic<bool> dropped = false;
    bool delivered = false;
};

template <class T>
struct JobWithResult : Job {
    T result{};
};

template <class F>
using ResultOf =
    std::conditional_t<std::is_void_v<std::invoke_result_t<F&>>, std::monostate, std::invoke_result_t<F&>>;

template <class F, class Handler>
struct JobOf : JobWithResult<ResultOf<F>> {
    JobOf(F work, Handler handler) : work(std::move(work)), handler(std::move(handler)) {}
    void Work() override {
        if constexpr (std::is_void_v<std::invoke_result_t<F&>>)
            work();
        else
            this->result = work();
    }
    void Deliver() override {
        if constexpr (std::is_invocable_v<Handler&>)
            handler();
        else if constexpr (!std::is_same_v<Handler, std::monostate>)
            handler(std::move(this->result));
    }
    F work;
    Handler handler;
};

}  // namespace detail

// The hold on a piece of work. An empty one has ended.
template <class T>
class [[nodiscard]] Work {
  public:
    Work() = default;
    explicit Work(std::shared_ptr<detail::JobWithResult<T>> job) : _job(std::move(job)) {}
    Work(Work&&) noexcept = default;
    Work& operator=(Work&& other) noexcept {
        Drop();
        _job = std::move(other._job);
        return *this;
    }
    ~Work() { Drop(); }

    void Drop() {
        if (_job) _job->dropped = true;
        _job.reset();
    }
    bool IsDone() const { return !_job || _job->delivered; }
    // The result of work that is done and has no handler.
    T Take() { return _job && _job->delivered ? std::move(_job->result) : T{}; }

  private:
    std::shared_ptr<detail::JobWithResult<T>> _job;
};

class Workers {
  public:
    // As many threads as help.
    Workers();
    // Without threads the work runs inside Deliver(), in its order: a test then sees the same every time.
    explicit Workers(int threads);
    // Waits for the work that has begun and forgets the rest.
    ~Workers();
    Workers(const Workers&) = delete;
    Workers& operator=(const Workers&) = delete;

    template <class F, class Handler = std::monostate>
    Work<detail::ResultOf<F>> Run(F work, Handler handler = {}, Priority priority = Priority::Normal) {
        auto job = std::make_shared<detail::JobOf<F, Handler>>(std::move(work), std::move(handler));
        Queue(job, priority);
        return Work<detail::ResultOf<F>>(std::move(job));
    }

    // Hands over what has finished. On the game's thread, once a frame.
    void Deliver();
    // Whether any work has not been delivered yet.
    bool IsBusy() const { return _open > 0; }

  private:
    using JobPointer = std::shared_ptr<detail::Job>;

    void Queue(JobPointer job, Priority priority);
    JobPointer TakeNext();
    void WorkUntilStopped();

    std::mutex _lock;
    std::condition_variable _news;
    std::array<std::deque<JobPointer>, 3> _waiting;  // by priority
    std::vector<JobPointer> _finished;
    bool _stopped = false;
    int _open = 0;
    std::vector<std::thread> _threads;
};

}  // namespace engine
