#pragma once

#include <exception>
#include <string_view>
#include <type_traits>

#include "engine/base/Log.h"

namespace engine {

// Calls what must not take its caller down with it: a handler, a piece of work. What it throws is logged;
// then false. `what` is its name, or tells it when it is needed.
template <class What, class F>
bool Guarded(const What& what, F&& call) {
    auto name = [&] {
        if constexpr (std::is_invocable_v<What>) {
            return what();
        } else {
            return std::string_view(what);
        }
    };
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        LOG_ERROR("{} failed: {}", name(), error.what());
    } catch (...) {
        LOG_ERROR("{} failed", name());
    }
    return false;
}

}  // namespace engine
