#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

// For the tests it is always the same noon: the client, the local server and all libraries ask here. So a
// picture looks the same at every hour, and no test meets midnight.
extern "C" std::time_t time(std::time_t* result) noexcept {
    constexpr std::time_t noon = 1781524800;  // 15 June 2026, 12:00 UTC
    if (result) *result = noon;
    return noon;
}

int main(int argc, char** argv) {
    setenv("TZ", "UTC", 1);  // it is noon wherever this machine stands
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
