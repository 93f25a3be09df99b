/*
 * Runs whole programs as child processes and compares their duration and peak memory with those of
 * a minimal one. RunProgram starts a program from the folder of the running bench, waits for its
 * end and takes both values from that one run. The benches then add their fixed allowance to the
 * smaller program's value.
 */
#include <fcntl.h>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "benches/Bench.h"
#include "platform/Folders.h"

namespace rosarium::benches {
namespace {

struct Run {
    double seconds;
    double megabytes;  // at most
};

// From its start to its end, unseen, as a player who was here before.
Run RunProgram(const std::string& name, std::vector<std::string> words) {
    // Being static, the folder is shared by all runs, so what one run leaves in its home is there
    // for the next.
    static const engine::TemporaryFolder home;
    auto program = std::filesystem::read_symlink("/proc/self/exe").replace_filename(name).string();
    words.insert(words.begin(), program);
    std::vector<std::string> variables{"SDL_VIDEODRIVER=offscreen", "SDL_AUDIODRIVER=dummy",
                                       "HOME=" + home.Path().string()};
    // posix_spawn wants arrays that end in a null pointer. They point into the strings themselves,
    // which must therefore outlive the call.
    auto pointers = [](std::vector<std::string>& texts) {
        std::vector<char*> list;
        for (std::string& text : texts) list.push_back(text.data());
        list.push_back(nullptr);
        return list;
    };
    posix_spawn_file_actions_t silence;
    posix_spawn_file_actions_init(&silence);
    for (int output : {1, 2}) posix_spawn_file_actions_addopen(&silence, output, "/dev/null", O_WRONLY, 0);

    auto begin = std::chrono::steady_clock::now();
    pid_t child = 0;
    // A failed start gives its error number here; otherwise wait4 puts the child's exit status in
    // the same variable. Either way anything but 0 throws below.
    int status = posix_spawn(&child, program.c_str(), &silence, nullptr, pointers(words).data(),
                             pointers(variables).data());
    posix_spawn_file_actions_destroy(&silence);
    rusage usage{};
    // wait4 reports the usage of this one child, where getrusage would mix in earlier ones.
    if (status == 0) wait4(child, &status, 0, &usage);
    if (status != 0) throw std::runtime_error(name + " did not run to its end");
    // Linux gives ru_maxrss in kilobytes, hence the division by 1024.
    return {std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count(),
            usage.ru_maxrss / 1024.0};
}

Run Ours() { return RunProgram("rosarium", {"--size", "750x1334", "--frames", "1"}); }
Run Smallest() { return RunProgram("smallest", {}); }

BENCH("start to the first frame, against the smallest SDL program and 0.15 s", 1) {
    bench.Figure("s", [] { return Ours().seconds; }, [] { return Smallest().seconds + 0.15; });
}

BENCH("memory at the first frame, against the smallest SDL program and 60 MB", 1) {
    bench.Figure("MB", [] { return Ours().megabytes; }, [] { return Smallest().megabytes + 60; });
}

}  // namespace
}  // namespace rosarium::benches
