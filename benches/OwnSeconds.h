#pragma once

#include <ctime>
#include <functional>

namespace rosarium::benches {

inline double Now(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// What this thread itself works on it, however busy the machine is.
inline double OwnSecondsOf(const std::function<void()>& work) {
    double begin = Now(CLOCK_THREAD_CPUTIME_ID);
    work();
    return Now(CLOCK_THREAD_CPUTIME_ID) - begin;
}

}  // namespace rosarium::benches
