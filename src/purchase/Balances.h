#pragma once

#include <cstdint>
#include <initializer_list>
#include <utility>

#include "records/UserStatus.h"

namespace rosarium {

// Writes the new totals of a reply into the status, each from its key. One that the reply lacks stays.
inline void TakeBalances(const Json& reply, UserStatus& status,
                         std::initializer_list<std::pair<const char*, int64_t UserStatus::*>> balances) {
    for (auto [key, balance] : balances) {
        if (auto total = reply[key].As<double>()) status.*balance = WholePart(*total);
    }
}

}  // namespace rosarium
