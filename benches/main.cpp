/*
 * Runs the registered benches whose names contain the first argument, in order of name, and prints
 * tab-separated lines of results. Registration objects fill one shared list; main sorts it and
 * hands each chosen entry to a forked child, which builds a Bench, lets the body fill it and
 * prints it. Timing goes from Time, which finds how many calls to take together, to Figure, which
 * repeats the measurements, and to Once, which stores the medians for Print. The program fails
 * when no name matched or a child did not end well.
 */
#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <vector>

#include "benches/Bench.h"
#include "engine/base/Log.h"

namespace rosarium::benches {
namespace {

constexpr int Rounds = 9;
constexpr double EnoughSeconds = 0.02, EnoughForAllRounds = 0.5;

struct Entry {
    std::string name;
    double goal;
    void (*body)(Bench&);
};

// Made at the first call, so that a Registration built before `main` finds the list ready, in
// whatever order the files are initialized.
std::vector<Entry>& Entries() {
    static std::vector<Entry> entries;
    return entries;
}

double Seconds(const Bench::Work& work, long calls) {
    auto begin = std::chrono::steady_clock::now();
    for (long i = 0; i < calls; ++i) work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

// A clock reads a short call badly: so many calls are taken together that they last long enough. This also
// warms caches up.
long CallsWorthTiming(const Bench::Work& work) {
    // With a call of 3 ms, batches of 1, 2 and 4 take 3, 6 and 12 ms, and 8 calls take 24 ms: the
    // result is 8.
    long calls = 1;
    while (Seconds(work, calls) < EnoughSeconds) calls *= 2;
    return calls;
}

double Median(std::vector<double> values) {
    // Takes its own copy, for nth_element reorders it. There must be at least one value; of an
    // even number the upper middle one counts, so 1, 2, 3, 4 give 3.
    auto middle = values.begin() + values.size() / 2;
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

std::string Readable(double value, const std::string& unit) {
    if (unit.empty()) return fmt::format("{:.0f}", value);
    if (unit != "s") return fmt::format("{:.4g} {}", value, unit);
    if (value < 1e-6) return fmt::format("{:.3g} ns", value * 1e9);
    if (value < 1e-3) return fmt::format("{:.3g} µs", value * 1e6);
    if (value < 1) return fmt::format("{:.3g} ms", value * 1e3);
    return fmt::format("{:.3g} s", value);
}

// In a process of its own: what one leaves behind, in memory above all, is no matter of the next.
bool MeasureApart(const Entry& entry) {
    pid_t child = fork();
    if (child == 0) {
        engine::SetLogLevel(engine::LogLevel::Warning);
        try {
            Bench bench(entry.name, entry.goal);
            entry.body(bench);
            bench.Print();
            // The child must end here: if it returned, it would go on with main's loop and measure
            // the remaining entries too.
            std::exit(0);
        } catch (const std::exception& error) {
            fmt::print(stderr, "{}: {}\n", entry.name, error.what());
            std::exit(1);
        }
    }
    // Stays 1 when there is no child to wait for, so a failed fork counts as broken. A child
    // killed by a signal leaves a status other than 0 as well.
    int status = 1;
    waitpid(child, &status, 0);
    return status == 0;
}

}  // namespace

Registration::Registration(void (*body)(Bench&), const char* name, double goal) {
    Entries().push_back({name, goal, body});
}

void Bench::Time(const Work& ours, const Work& rival) {
    long oursCalls = CallsWorthTiming(ours), rivalCalls = CallsWorthTiming(rival);
    Figure(
        "s", [&] { return Seconds(ours, oursCalls) / oursCalls; },
        [&] { return Seconds(rival, rivalCalls) / rivalCalls; });
}

void Bench::Figure(const std::string& unit, const Measure& ours, const Measure& rival) {
    std::vector<double> oursValues, rivalValues;
    // Something else on the machine falls easily on a few short rounds, and hardly on half of many.
    auto enough = std::chrono::steady_clock::now() + std::chrono::duration<double>(EnoughForAllRounds);
    // At least nine rounds, and more until half a second is over. Ours and the rival take turns,
    // so that a slow spell of the machine falls on both.
    for (int round = 0; round < Rounds || std::chrono::steady_clock::now() < enough; ++round) {
        oursValues.push_back(ours());
        rivalValues.push_back(rival());
    }
    Once(unit, Median(std::move(oursValues)), Median(std::move(rivalValues)));
}

void Bench::Figure(const std::string& unit, const Measure& ours) {
    // A rival of 0 makes Print leave the columns for rival and ratio empty.
    Figure(unit, ours, [] { return 0.0; });
}

void Bench::Once(const std::string& unit, double ours, double rival) {
    _unit = unit;
    _ours = ours;
    _rival = rival;
}

void Bench::Print() const {
    bool hasRival = _rival > 0;
    fmt::print("{}\t{}\t{}\t{}\t{}\n", _name, Readable(_ours, _unit), hasRival ? Readable(_rival, _unit) : "",
               hasRival ? fmt::format("{:.3f}", _ours / _rival) : "",
               _goal == NoGoal ? "" : fmt::format("{:g}", _goal));
    std::fflush(stdout);
    for (const Bench& other : _others) other.Print();
}

}  // namespace rosarium::benches

int main(int argc, char** argv) {
    using namespace rosarium::benches;
    const char* part = argc > 1 ? argv[1] : "";
    auto& entries = Entries();
    std::sort(entries.begin(), entries.end(), [](auto& a, auto& b) { return a.name < b.name; });

    int measured = 0, broken = 0;
    for (const Entry& entry : entries) {
        if (!std::strstr(entry.name.c_str(), part)) continue;
        ++measured;
        broken += !MeasureApart(entry);
    }
    if (measured == 0) {
        fmt::print(stderr, "no bench has \"{}\" in its name. There are:\n", part);
        for (const Entry& entry : entries) fmt::print(stderr, "  {}\n", entry.name);
    }
    return measured == 0 || broken > 0;
}
