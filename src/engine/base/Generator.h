#pragma once

#include <coroutine>
#include <memory>
#include <optional>
#include <utility>

namespace engine {

// A lazy sequence: the function runs only as far as values are asked for. It may hand out all values of
// another one.
//
//     Generator<int> Countdown(int from) {
//         for (; from > 0; --from) co_yield from;
//         co_yield Countdown(3);
//     }
//     while (auto number = numbers.Next()) Show(*number);
template <class T>
class Generator {
  public:
    struct promise_type {
        std::optional<T> value;
        std::unique_ptr<Generator> inner;

        // Declared, or the function's arguments would fill the members above.
        promise_type() = default;
        Generator get_return_object() {
            return Generator(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always yield_value(T next) {
            value = std::move(next);
            return {};
        }
        std::suspend_always yield_value(Generator next) {
            inner = std::make_unique<Generator>(std::move(next));
            return {};
        }
        void return_void() {}
        void unhandled_exception() { throw; }
    };

    Generator(Generator&& other) noexcept : _routine(std::exchange(other._routine, {})) {}
    Generator& operator=(Generator&& other) noexcept {
        std::swap(_routine, other._routine);
        return *this;
    }
    ~Generator() {
        if (_routine) _routine.destroy();
    }

    // None at the end, and ever after.
    std::optional<T> Next() {
        promise_type& promise = _routine.promise();
        while (!_routine.done()) {
            if (promise.inner) {
                if (auto next = promise.inner->Next()) return next;
                promise.inner.reset();
            }
            _routine.resume();
            if (promise.value) return std::exchange(promise.value, std::nullopt);
        }
        return std::nullopt;
    }

  private:
    explicit Generator(std::coroutine_handle<promise_type> routine) : _routine(routine) {}

    std::coroutine_handle<promise_type> _routine;
};

}  // namespace engine
