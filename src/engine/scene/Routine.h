#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/scene/Clock.h"
#include "engine/scene/Object.h"

// Steps spread over frames, as coroutines that belong to an object:
//
//     Routine<> Curtain::Open() {
//         co_await Seconds(0.2f);
//         co_await FadeIn();          // another routine: its first step runs at once
//     }
//     StartRoutine(Open());           // runs to the first wait inside the call
//
// A routine ends silently with its owner, goes on while the owner is hidden, and can be stopped by its handle.
// What it awaits is part of it: when that works on another object, which may go earlier, let that one own it:
// `co_await panel->StartRoutine(panel->Close())`.
//
// A routine that is started or returned takes its parameters by value, but for what outlives it: when it goes
// on, its caller has returned and taken its temporaries along.
namespace engine {

class Routines;
struct RunningRoutine;
template <class T>
class Work;

// What a routine can wait for. Asked once a frame whether it is due, from the next frame on.
class Wait {
  public:
    explicit Wait(bool forEndOfFrame = false) : isForEndOfFrame(forEndOfFrame) {}
    virtual ~Wait() = default;
    const bool isForEndOfFrame;
    virtual void Begin(RunningRoutine&) {}
    virtual bool IsDueAtOnce() { return false; }
    virtual bool IsDue() = 0;
};

// One started routine with all that it calls; `leaf` is the innermost that waits.
struct RunningRoutine {
    Routines* runner = nullptr;
    const Clock* clock = nullptr;
    Ref<Object> owner;
    std::coroutine_handle<> outer;
    std::coroutine_handle<> leaf;
    Wait* wait = nullptr;
    uint64_t since = 0;  // the frame in which it began to wait
    bool ended = false;
    const void* tag = nullptr;  // see Routines::StartAlone
};

class RoutineHandle {
  public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RunningRoutine> running) : _running(std::move(running)) {}
    // The copy of a tree has started nothing yet.
    RoutineHandle(const RoutineHandle& other)
        : _running(ObjectTable::IsCopying() ? nullptr : other._running) {}
    RoutineHandle(RoutineHandle&&) noexcept = default;
    RoutineHandle& operator=(const RoutineHandle&) = default;
    RoutineHandle& operator=(RoutineHandle&&) noexcept = default;
    bool IsRunning() const { return _running && !_running->ended && _running->owner; }
    void Stop() {
        if (_running) _running->ended = true;
    }

  private:
    std::shared_ptr<RunningRoutine> _running;
};

namespace detail {

struct RoutinePromiseBase;

template <class W>
struct WaitAwaiter {
    W wait;
    RunningRoutine* running;

    bool await_ready() { return wait.IsDueAtOnce(); }
    void await_suspend(std::coroutine_handle<> handle) {
        running->leaf = handle;
        running->wait = &wait;
        running->since = running->clock->Frame();
        wait.Begin(*running);
    }
    auto await_resume() {
        if constexpr (requires { wait.Result(); }) return wait.Result();
    }
};

struct FinalAwaiter {
    bool await_ready() noexcept { return false; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> handle) noexcept {
        auto& promise = handle.promise();
        if (promise.continuation) return promise.continuation;
        promise.running->ended = true;
        return std::noop_coroutine();
    }
    void await_resume() noexcept {}
};

}  // namespace detail

template <class T = void>
class Routine;

namespace detail {

struct RoutinePromiseBase {
    RunningRoutine* running = nullptr;
    std::coroutine_handle<> continuation;
    std::exception_ptr error;

    std::suspend_always initial_suspend() noexcept { return {}; }
    FinalAwaiter final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }

    template <class W>
        requires std::is_base_of_v<Wait, W>
    WaitAwaiter<W> await_transform(W wait) {
        return {std::move(wait), running};
    }
    template <class T>
    auto await_transform(Routine<T> routine);
    auto await_transform(RoutineHandle handle);
    template <class T>
    auto await_transform(Work<T> work);
};

template <class T>
struct RoutinePromise : RoutinePromiseBase {
    std::optional<T> value;
    Routine<T> get_return_object();
    void return_value(T result) { value = std::move(result); }
    T Take() { return std::move(*value); }
};
template <>
struct RoutinePromise<void> : RoutinePromiseBase {
    Routine<void> get_return_object();
    void return_void() {}
    void Take() {}
};

}  // namespace detail

template <class T>
class [[nodiscard]] Routine {
  public:
    using promise_type = detail::RoutinePromise<T>;
    using Handle = std::coroutine_handle<promise_type>;

    explicit Routine(Handle handle) : _handle(handle) {}
    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

    Handle Get() const { return _handle; }
    Handle Release() { return std::exchange(_handle, {}); }

  private:
    Handle _handle;
};

// Runs all routines of a game.
class Routines {
  public:
    explicit Routines(const Clock& clock) : _clock(clock) {}
    ~Routines();

    RoutineHandle Start(Object& owner, Routine<> routine, const void* tag = nullptr);
    // Does nothing while one with that tag runs for the owner.
    void StartAlone(Object& owner, const void* tag, Routine<> routine);
    void StopAll(const Object& owner);
    // Goes on with what is due: once in the frame, and once more at its end for those that wait for that.
    void Step(bool endOfFrame);
    // Frees what has ended. Frames may hold references into destroyed objects, so this comes before those are
    // freed.
    void Sweep();

    size_t Count() const { return _all.size(); }

  private:
    void Resume(RunningRoutine& running);

    const Clock& _clock;
    std::vector<std::shared_ptr<RunningRoutine>> _all;
};

namespace detail {

template <class T>
Routine<T> RoutinePromise<T>::get_return_object() {
    return Routine<T>(Routine<T>::Handle::from_promise(*this));
}
inline Routine<void> RoutinePromise<void>::get_return_object() {
    return Routine<void>(Routine<void>::Handle::from_promise(*this));
}

template <class T>
auto RoutinePromiseBase::await_transform(Routine<T> routine) {
    struct Inner {
        Routine<T> routine;
        RunningRoutine* running;
        bool await_ready() { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<> outer) {
            auto& promise = routine.Get().promise();
            promise.running = running;
            promise.continuation = outer;
            return routine.Get();
        }
        T await_resume() {
            auto& promise = routine.Get().promise();
            if (promise.error) std::rethrow_exception(promise.error);
            return promise.Take();
        }
    };
    return Inner{std::move(routine), running};
}

}  // namespace detail

// --- What to wait for ---

class NextFrame : public Wait {
  public:
    bool IsDue() override { return true; }
};

class EndOfFrame : public Wait {
  public:
    EndOfFrame() : Wait(true) {}
    bool IsDue() override { return true; }
};

// Game time: stands still with the game, and a slow frame counts little.
class Seconds : public Wait {
  public:
    explicit Seconds(float seconds) : _until(seconds) {}
    void Begin(RunningRoutine& running) override {
        _clock = running.clock;
        _until += _clock->Now();
    }
    bool IsDue() override { return _clock->Now() >= _until - 1e-6; }

  private:
    double _until;
    const Clock* _clock = nullptr;
};

class RealSeconds : public Wait {
  public:
    explicit RealSeconds(float seconds) : _until(seconds) {}
    void Begin(RunningRoutine& running) override {
        _clock = running.clock;
        _until += _clock->RealNow();
    }
    bool IsDue() override { return _clock->RealNow() >= _until - 1e-6; }

  private:
    double _until;
    const Clock* _clock = nullptr;
};

// Goes on at once when the condition holds already. With a patience it waits no longer than so many seconds
// of game time, and tells whether the condition held:
//
//     if (!co_await Until([&] { return _isAnswered; }, 3)) ShowError();
class Until : public Wait {
  public:
    explicit Until(std::function<bool()> condition, double patience = std::numeric_limits<double>::infinity())
        : _condition(std::move(condition)), _end(patience) {}
    void Begin(RunningRoutine& running) override {
        _clock = running.clock;
        _end += _clock->Now();
    }
    bool IsDueAtOnce() override { return _holds = _condition(); }
    bool IsDue() override { return (_holds = _condition()) || _clock->Now() >= _end; }
    bool Result() const { return _holds; }

  private:
    std::function<bool()> _condition;
    double _end;
    const Clock* _clock = nullptr;
    bool _holds = false;
};

// Never goes on: the routine ends here, with all those that wait for it to return. For when something else
// has taken over.
class EndRoutine : public Wait {
  public:
    void Begin(RunningRoutine& running) override { running.ended = true; }
    bool IsDue() override { return false; }
};

// Several routines at once; goes on when all have ended. They end with the one that waits.
class All : public Wait {
  public:
    template <class... R>
    explicit All(R... routines) {
        (_routines.push_back(std::move(routines)), ...);
    }
    explicit All(std::vector<Routine<>> routines) : _routines(std::move(routines)) {}
    All(All&&) noexcept = default;
    ~All() {
        for (RoutineHandle& routine : _started) routine.Stop();
    }
    void Begin(RunningRoutine& running) override;
    bool IsDue() override;

  private:
    std::vector<Routine<>> _routines;
    std::vector<RoutineHandle> _started;
};

namespace detail {

inline auto RoutinePromiseBase::await_transform(RoutineHandle handle) {
    return WaitAwaiter<Until>{Until([handle] { return !handle.IsRunning(); }), running};
}

template <class T>
struct UntilDone : Wait {
    explicit UntilDone(Work<T> work) : work(std::move(work)) {}
    bool IsDueAtOnce() override { return work.IsDone(); }
    bool IsDue() override { return work.IsDone(); }
    T Result() { return work.Take(); }
    Work<T> work;
};

template <class T>
auto RoutinePromiseBase::await_transform(Work<T> work) {
    return WaitAwaiter<UntilDone<T>>{UntilDone<T>(std::move(work)), running};
}

}  // namespace detail

}  // namespace engine
