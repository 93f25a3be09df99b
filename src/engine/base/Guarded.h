#pragma once

#include <exception>
#include <string_view>

#include "engine/base/Log.h"

namespace engine {

// Calls what must not take its caller down with it: a handler, a piece of work. What it throws is logged;
// then false.
template <class F>
bool Guarded(std::string_view what, F&& call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        LOG_ERROR("{} failed: {}", what, error.what());
    } catch (...) {
        LOG_ERROR("{} failed", what);
    }
    return false;
}

}  // namespace engine
