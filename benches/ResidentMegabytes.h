/*
 * Reads the process's resident memory from Linux's statm, whose page counts become units of 2^20
 * bytes.
 */
#pragma once

#include <unistd.h>

#include <fstream>

namespace rosarium::benches {

inline double ResidentMegabytes() {
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

}  // namespace rosarium::benches
