#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Object.h"

// Calls by name: what layouts bind to events, and what the platform sends to a component.
namespace engine {

using Argument = std::variant<std::monostate, bool, int64_t, double, std::string, Vector2, Ref<Object>>;

template <class T>
Argument ToArgument(const T& value) {
    if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, Vector2>) {
        return value;
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        return static_cast<int64_t>(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        return static_cast<double>(value);
    } else if constexpr (std::is_convertible_v<T, std::string>) {
        return std::string(value);
    } else if constexpr (std::is_base_of_v<Object, T>) {
        return Ref<Object>(const_cast<T&>(value));
    } else if constexpr (std::is_convertible_v<T, Ref<Object>>) {
        return Ref<Object>(value);
    } else {
        return {};
    }
}

// What does not fit reads as the type's empty value, so that a wrong argument in data never breaks a call.
template <class T>
struct FromArgument {
    static_assert(
        std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string> ||
            std::is_same_v<T, Vector2>,
        "no layout can hand this to a method, which would get an empty one: subscribe to the signal in code");

    static T Read(const Argument& argument) {
        return std::visit(
            [](const auto& value) -> T {
                using V = std::decay_t<decltype(value)>;
                if constexpr (std::is_enum_v<T>) {
                    if constexpr (std::is_same_v<V, int64_t>) return static_cast<T>(value);
                } else if constexpr (std::is_arithmetic_v<T>) {
                    if constexpr (std::is_arithmetic_v<V>) return static_cast<T>(value);
                } else if constexpr (std::is_constructible_v<T, V> && !std::is_same_v<V, std::monostate>) {
                    return T(value);
                }
                return T{};
            },
            argument);
    }
};
// A component is also found through its node, which is what a layout names.
template <class T>
struct FromArgument<Ref<T>> {
    static Ref<T> Read(const Argument& argument) {
        auto* given = std::get_if<Ref<Object>>(&argument);
        Object* object = given ? given->Get() : nullptr;
        if (!object) return {};
        if (T* fits = dynamic_cast<T*>(object)) return Ref<T>(fits);
        return Ref<T>(dynamic_cast<T*>(
            object->FindPart([](Object& part) { return dynamic_cast<T*>(&part) != nullptr; })));
    }
};
template <class T>
    requires std::is_base_of_v<Object, T>
struct FromArgument<T*> {
    static T* Read(const Argument& argument) { return FromArgument<Ref<T>>::Read(argument).Get(); }
};

// A method of a component class that data may call.
struct Method {
    std::string name;
    size_t parameters = 0;
    std::function<void(Object& target, std::span<const Argument>)> call;

    // Arguments too many are left out, missing ones read as empty.
    void operator()(Object& target, std::span<const Argument> arguments) const { call(target, arguments); }
};

template <class C, class R, class... Args>
R CallWith(C& target, R (C::*method)(Args...), std::span<const Argument> given) {
    [[maybe_unused]] auto at = [&](size_t i) { return i < given.size() ? given[i] : Argument{}; };
    return [&]<size_t... I>(std::index_sequence<I...>) {
        return (target.*method)(FromArgument<std::decay_t<Args>>::Read(at(I))...);
    }(std::index_sequence_for<Args...>{});
}

template <class C, class... Args>
Method DescribeMethod(std::string name, void (C::*method)(Args...)) {
    return {std::move(name), sizeof...(Args), [method](Object& target, std::span<const Argument> given) {
                CallWith(static_cast<C&>(target), method, given);
            }};
}

}  // namespace engine
