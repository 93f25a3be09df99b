#pragma once

#include <malloc.h>
#include <unistd.h>

#include <fstream>

namespace rosarium::benches {

struct ResidentPages {
    ResidentPages() { std::ifstream("/proc/self/statm") >> reserved >> all >> ofFiles; }
    static double Megabytes(long pages) { return double(pages) * double(sysconf(_SC_PAGESIZE)) / (1 << 20); }

    long reserved = 0;
    long all = 0;
    long ofFiles = 0;
};

inline double ResidentMegabytes() { return ResidentPages::Megabytes(ResidentPages().all); }

// What the system cannot take back, as it can the pages of files: all that any allocator holds, used or not.
inline double HeapMegabytes() {
    ResidentPages pages;
    return ResidentPages::Megabytes(pages.all - pages.ofFiles);
}

// What has been allocated and not freed.
inline double AllocatedMegabytes() {
    struct mallinfo2 info = mallinfo2();
    return double(info.uordblks + info.hblkhd) / (1 << 20);
}

}  // namespace rosarium::benches
