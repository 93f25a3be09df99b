#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Guarded.h"
#include "engine/scene/Argument.h"

namespace engine {

// What a layout binds to an event: it is data, so it is copied with the component, unlike handlers added at
// run time.
struct BoundHandler {
    Ref<Object> target;
    const Method* method = nullptr;
    std::vector<Argument> fixed;  // given in the layout: replaces the event's own arguments
};

class SignalBase {
  public:
    void Bind(BoundHandler handler) { _bound.push_back(std::move(handler)); }

  protected:
    std::vector<BoundHandler> _bound;
};

// An event. A subscription names its owner and ends with it; handlers may subscribe, leave, or destroy
// anything. What one throws is logged, and the others are called all the same.
template <class... Args>
class Signal : public SignalBase {
  public:
    using Handler = std::function<void(Args...)>;

    Signal() = default;
    Signal(const Signal& other) : SignalBase(other) {}
    Signal(Signal&&) noexcept = default;
    Signal& operator=(Signal&&) noexcept = default;

    void Subscribe(Object& owner, Handler handler) {
        // An event that never comes must not collect the subscriptions of all that have gone.
        if (_entries.size() == _entries.capacity()) ForgetEnded();
        _entries.push_back(std::make_shared<Entry>(Entry{owner, std::move(handler)}));
    }
    void Unsubscribe(const Object& owner) {
        for (auto& entry : _entries) {
            if (entry->owner == &owner) entry->owner = nullptr;
        }
    }

    void operator()(Args... args) {
        if (!_bound.empty()) CallBound(args...);
        if (_entries.empty()) return;
        // A copy of the list: it stays whole whatever the handlers do, and keeps the running one alive.
        auto entries = _entries;
        for (auto& entry : entries) {
            if (entry->owner) Guarded("a handler", [&] { entry->handler(args...); });
        }
        ForgetEnded();
    }

  private:
    struct Entry {
        Ref<Object> owner;
        Handler handler;
    };

    void CallBound(const Args&... args) {
        std::vector<Argument> given{ToArgument(args)...};
        for (auto& handler : std::vector(_bound)) {
            Object* target = handler.target.Get();
            if (!target) continue;
            Guarded(handler.method->name,
                    [&] { (*handler.method)(*target, handler.fixed.empty() ? given : handler.fixed); });
        }
    }
    void ForgetEnded() {
        std::erase_if(_entries, [](auto& entry) { return !entry->owner; });
    }

    std::vector<std::shared_ptr<Entry>> _entries;
};

// A value that tells each subscriber its present content at once, and every change after that.
template <class T>
class Observable {
  public:
    Observable(T value = {}) : _value(std::move(value)) {}

    const T& Get() const { return _value; }
    operator const T&() const { return _value; }
    void Set(T value) {
        if (_value == value) return;
        _value = std::move(value);
        _changed(_value);
    }
    void Subscribe(Object& owner, std::function<void(const T&)> handler) {
        _changed.Subscribe(owner, handler);
        Guarded("a handler", [&] { handler(_value); });
    }

  private:
    T _value;
    Signal<const T&> _changed;
};

}  // namespace engine
