#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <optional>
#include <ostream>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "foundations/Using.h"

namespace rosarium {

// A value that may be missing. `Option<const Card&>` refers to one that lives elsewhere, as look-ups return
// it.
//     if (auto card = cards.Find(code)) Show(card->name);
//     cards.Find(code).Map(&Card::name).GetOrElse("")
template <class T>
class Option {
    using Target = std::remove_reference_t<T>;
    static constexpr bool kRefers = std::is_reference_v<T>;

  public:
    using Value = std::remove_cvref_t<T>;

    Option() = default;
    Option(std::nullopt_t) {}
    template <class U = T>
        requires(!std::is_same_v<std::remove_cvref_t<U>, Option> && std::is_convertible_v<U &&, T> &&
                 (!kRefers || std::is_lvalue_reference_v<U>))
    Option(U&& value) {
        if constexpr (kRefers)
            _value = &value;
        else
            _value.emplace(std::forward<U>(value));
    }

    bool IsEmpty() const { return !_value; }
    bool NonEmpty() const { return !IsEmpty(); }
    explicit operator bool() const { return NonEmpty(); }
    auto& operator*() const { return *_value; }
    auto& operator*() { return *_value; }
    auto* operator->() const { return &*_value; }

    auto& Get() const {
        if (IsEmpty()) throw std::logic_error("invoke Get with empty content");
        return *_value;
    }

    // The alternative is a value, or a function that makes it only when it is needed.
    template <class U>
    Value GetOrElse(U&& alternative) const& {
        if (NonEmpty()) return *_value;
        if constexpr (std::is_invocable_v<U>)
            return std::forward<U>(alternative)();
        else
            return Value(std::forward<U>(alternative));
    }
    // What ends here need not be copied: it may be a long list.
    template <class U>
    Value GetOrElse(U&& alternative) && {
        if constexpr (!kRefers)
            if (NonEmpty()) return std::move(*_value);
        return std::as_const(*this).GetOrElse(std::forward<U>(alternative));
    }
    template <class U>
    Option OrElse(U&& alternative) const {
        if (NonEmpty()) return *this;
        if constexpr (std::is_invocable_v<U>)
            return std::forward<U>(alternative)();
        else
            return std::forward<U>(alternative);
    }

    template <class F>
    auto Map(F&& mapper) const -> Option<std::remove_cvref_t<std::invoke_result_t<F, const Value&>>> {
        if (IsEmpty()) return {};
        return std::invoke(std::forward<F>(mapper), *_value);
    }
    // The mapper returns an Option itself.
    template <class F>
    auto FlatMap(F&& mapper) const -> std::invoke_result_t<F, const Value&> {
        if (IsEmpty()) return {};
        return std::invoke(std::forward<F>(mapper), *_value);
    }
    template <class U, class F>
    U Fold(U defaultValue, F&& reducer) const {
        return NonEmpty() ? std::invoke(std::forward<F>(reducer), *_value) : std::move(defaultValue);
    }
    template <class F>
    bool Exists(F&& predicate) const {
        return NonEmpty() && std::invoke(std::forward<F>(predicate), *_value);
    }
    // Also true of none.
    template <class F>
    bool All(F&& predicate) const {
        return IsEmpty() || Exists(std::forward<F>(predicate));
    }
    template <class F>
    Option Filter(F&& predicate) const {
        return Exists(std::forward<F>(predicate)) ? *this : Option();
    }
    template <class F>
    void ForEach(F&& procedure) const {
        if (NonEmpty()) std::invoke(std::forward<F>(procedure), *_value);
    }

    // Looks on in the middle of a chain, whether there is a value or not.
    template <class F>
    Option Tap(F&& action) const {
        std::invoke(std::forward<F>(action), *this);
        return *this;
    }

    // A list of one element, or of none.
    auto* begin() const { return NonEmpty() ? &*_value : nullptr; }
    auto* end() const { return begin() + NonEmpty(); }

    friend bool operator==(const Option& a, const Option& b) {
        return a.IsEmpty() || b.IsEmpty() ? a.IsEmpty() == b.IsEmpty() : *a._value == *b._value;
    }
    friend std::ostream& operator<<(std::ostream& out, const Option& option)
        requires requires { out << *option; }
    {
        return option ? out << "[Some: get={" << *option << "}]" : out << "None";
    }

  private:
    std::conditional_t<kRefers, Target*, std::optional<Value>> _value{};
};

template <class... Options>
bool ExistsAll(const Options&... options) {
    return (options.NonEmpty() && ...);
}

// The first element that satisfies the predicate; it stays in its list.
template <class List, class F>
auto FirstOption(const List& list, F&& predicate) -> Option<decltype(*std::begin(list))> {
    auto found = std::find_if(std::begin(list), std::end(list), std::forward<F>(predicate));
    if (found == std::end(list)) return {};
    return *found;
}
template <class List>
auto FirstOption(const List& list) {
    return FirstOption(list, [](const auto&) { return true; });
}
template <class List, class F>
void FirstOption(const List&& list, F&& predicate) = delete;

template <class Map, class Key>
Option<const typename Map::mapped_type&> GetOption(const Map& map, const Key& key) {
    auto found = map.find(key);
    if (found == map.end()) return {};
    return found->second;
}
template <class Map, class Key>
void GetOption(const Map&& map, const Key& key) = delete;

// What the function makes of each element, without the empty results.
template <class List, class F>
auto SelectSome(const List& list, F&& map) {
    std::vector<typename std::invoke_result_t<F, decltype(*std::begin(list))>::Value> result;
    for (const auto& element : list)
        if (auto made = std::invoke(map, element)) result.push_back(std::move(*made));
    return result;
}

// What is in those that are not empty.
template <class List>
auto Compact(const List& options) {
    return SelectSome(options, [](const auto& option) { return option; });
}

}  // namespace rosarium
