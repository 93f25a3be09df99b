#pragma once

#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <utility>

#include "records/UserStatus.h"

namespace rosarium {

// Writes the new totals of a reply into the status, each from its key. One that the reply lacks stays.
inline void TakeBalances(const Json& reply, UserStatus& status,
                         std::initializer_list<std::pair<const char*, int64_t UserStatus::*>> balances) {
    constexpr double largest = 1e15;  // a total may come with a fraction, which the player never sees
    for (auto [key, balance] : balances) {
        if (auto total = reply[key].As<double>())
            status.*balance = int64_t(std::clamp(*total, -largest, largest));
    }
}

}  // namespace rosarium
