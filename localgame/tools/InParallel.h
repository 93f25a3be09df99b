#pragma once

#include <algorithm>
#include <atomic>
#include <functional>
#include <future>
#include <thread>
#include <vector>

namespace localgame {

// Jobs for all cores. They begin in the order in which they were added, so one may wait for an earlier one.
class InParallel {
  public:
    using Done = std::shared_future<void>;

    Done Add(std::function<void()> job) {
        return _done.emplace_back(_jobs.emplace_back(std::move(job)).get_future());
    }

    // Until all have ended. Throws what the first that failed has thrown.
    void Run() {
        std::atomic<size_t> next = 0;
        auto work = [&] {
            for (size_t i; (i = next++) < _jobs.size();) _jobs[i]();
        };
        std::vector<std::jthread> threads(std::max(1u, std::thread::hardware_concurrency()));
        for (std::jthread& thread : threads) thread = std::jthread(work);
        for (const Done& done : _done) done.get();
    }

  private:
    std::vector<std::packaged_task<void()>> _jobs;
    std::vector<Done> _done;
};

}  // namespace localgame
