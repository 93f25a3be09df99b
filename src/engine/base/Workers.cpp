/*
 * Runs jobs on threads and hands their results back on the thread that calls Deliver. A job goes
 * from Queue into _waiting, through TakeNext to a thread, then into _finished and out through
 * Deliver; dropped jobs take the same path, so that _open is counted down.
 */
#include "engine/base/Workers.h"

#include <algorithm>

#include "engine/base/Guarded.h"

namespace engine {

void detail::Job::Run() {
    if (!dropped) Guarded("background work", [this] { Work(); });
}

// One core is left to the game: 4 give 3 threads, 16 give 4. An unknown count is reported as 0 and
// gives 1.
Workers::Workers() : Workers(std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 1, 1, 4)) {}

Workers::Workers(int threads) {
    for (int i = 0; i < threads; ++i) _threads.emplace_back([this] { WorkUntilStopped(); });
}

Workers::~Workers() {
    {
        std::lock_guard guard(_lock);
        _stopped = true;
    }
    _news.notify_all();
    for (auto& thread : _threads) thread.join();
}

void Workers::Queue(JobPointer job, Priority priority) {
    // Counted without the lock, so Queue belongs on the thread that calls Deliver.
    ++_open;
    {
        std::lock_guard guard(_lock);
        _waiting[static_cast<size_t>(priority)].push_back(std::move(job));
    }
    _news.notify_one();
}

// Needs the lock.
Workers::JobPointer Workers::TakeNext() {
    for (auto& queue : _waiting) {
        if (queue.empty()) continue;
        JobPointer job = std::move(queue.front());
        queue.pop_front();
        return job;
    }
    return nullptr;
}

void Workers::WorkUntilStopped() {
    std::unique_lock guard(_lock);
    while (!_stopped) {
        JobPointer job = TakeNext();
        if (!job) {
            _news.wait(guard);
            continue;
        }
        guard.unlock();
        job->Run();
        guard.lock();
        _finished.push_back(std::move(job));
    }
}

void Workers::Deliver() {
    std::unique_lock guard(_lock);
    if (_threads.empty()) {
        while (JobPointer job = TakeNext()) _finished.push_back(std::move(job));
    }
    // What a handler starts now comes back in a later frame.
    std::vector<JobPointer> finished = std::exchange(_finished, {});
    guard.unlock();
    for (auto& job : finished) {
        // Run only now, so a handler can still drop a job that comes later in this round.
        if (_threads.empty()) job->Run();
        --_open;
        if (job->dropped) continue;
        job->delivered = true;
        Guarded("the handler of background work", [&] { job->Deliver(); });
    }
}

}  // namespace engine
