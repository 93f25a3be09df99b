#pragma once

#include <functional>
#include <list>
#include <string>

// Measures ours against a rival in the same run:
//
//     BENCH("read the user's JSON", 1.0) {
//         auto text = MakeUserJson();
//         bench.Time([&] { Keep(ReadUser(text)); }, [&] { Keep(RapidRead(text)); });
//     }
//
// The number is the goal: the ratio ours / rival that is still good. BENCH("name") has none.
namespace rosarium::benches {

constexpr double NoGoal = 0;

class Bench {
  public:
    using Work = std::function<void()>;
    using Measure = std::function<double()>;

    Bench(std::string name, double goal) : _name(std::move(name)), _goal(goal) {}

    // The time of one call.
    void Time(const Work& ours, const Work& rival);

    // Any other figure, asked for as often as a time is taken: memory, draws, the seconds a child process
    // took.
    void Figure(const std::string& unit, const Measure& ours, const Measure& rival);

    // A figure that has no rival.
    void Figure(const std::string& unit, const Measure& ours);

    // A figure that takes long to get, and is much the same every time.
    void Once(const std::string& unit, double ours, double rival = 0);

    // One more row, for another figure of the same run.
    Bench& Also(std::string name, double goal = NoGoal) {
        return _others.emplace_back(std::move(name), goal);
    }

    void Print() const;

  private:
    std::string _name;
    double _goal;
    std::list<Bench> _others;
    std::string _unit;
    double _ours = 0;
    double _rival = 0;
};

// Makes the compiler believe that somebody needs the value.
template <class T>
void Keep(const T& value) {
    asm volatile("" : : "r"(&value) : "memory");
}

struct Registration {
    Registration(void (*body)(Bench&), const char* name, double goal = NoGoal);
};

}  // namespace rosarium::benches

#define BENCH(...) BENCH_EXPANDED(__COUNTER__, __VA_ARGS__)
#define BENCH_EXPANDED(number, ...) BENCH_NUMBERED(number, __VA_ARGS__)
#define BENCH_NUMBERED(number, ...) BENCH_NAMED(Measured##number, Entry##number, __VA_ARGS__)
#define BENCH_NAMED(body, entry, ...)                                      \
    static void body(rosarium::benches::Bench&);                           \
    static const rosarium::benches::Registration entry(body, __VA_ARGS__); \
    static void body([[maybe_unused]] rosarium::benches::Bench& bench)
