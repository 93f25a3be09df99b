/*
 * Drives coroutines from one list of shared records. Start runs a routine to its first wait, Step
 * resumes the innermost frame of those that are due, and the end of the outermost one marks the
 * record as ended. Stopping merely sets that mark; Sweep destroys the frames. Sweep must not run
 * inside Step, which counts on the list not shrinking.
 */
#include "engine/scene/Routine.h"

#include <algorithm>

#include "engine/base/Guarded.h"

namespace engine {

Routines::~Routines() {
    for (auto& running : _all) running->ended = true;
    Sweep();
}

RoutineHandle Routines::Start(Object& owner, Routine<> routine, const void* tag) {
    auto running = std::make_shared<RunningRoutine>();
    running->runner = this;
    running->clock = &_clock;
    running->owner = owner;
    running->tag = tag;
    auto handle = routine.Release();
    // Must be set before the first resume, as each co_await takes the record from the promise.
    handle.promise().running = running.get();
    running->outer = running->leaf = handle;
    _all.push_back(running);
    Resume(*running);
    return RoutineHandle(std::move(running));
}

void Routines::StartAlone(Object& owner, const void* tag, Routine<> routine) {
    auto isSame = [&](auto& running) {
        return running->tag == tag && running->owner == &owner && !running->ended;
    };
    if (std::ranges::none_of(_all, isSame)) Start(owner, std::move(routine), tag);
}

void Routines::StopAll(const Object& owner) {
    for (auto& running : _all) {
        if (running->owner == &owner) running->ended = true;
    }
}

void Routines::Step(bool endOfFrame) {
    // What starts during this step has just run its first part.
    size_t count = _all.size();
    // A NextFrame begun in frame 7 has since 7, so it is passed over until frame 8. At the end of
    // the frame no since matches, and an EndOfFrame begun in frame 7 goes on in frame 7.
    uint64_t tooNew = endOfFrame ? UINT64_MAX : _clock.Frame();
    for (size_t i = 0; i < count; ++i) {
        RunningRoutine& running = *_all[i];
        if (running.ended || !running.wait || running.wait->isForEndOfFrame != endOfFrame) continue;
        if (running.since == tooNew || !running.owner) continue;
        bool isDue = false;
        if (!Guarded("what a routine waits for", [&] { isDue = running.wait->IsDue(); }))
            running.ended = true;
        if (isDue && !running.ended) Resume(running);
    }
}

void Routines::Resume(RunningRoutine& running) {
    // The wait lives in the coroutine's frame and goes as that runs on; the next co_await sets a
    // new one.
    running.wait = nullptr;
    running.leaf.resume();
    // A stopped routine is ended but not done. Errors of awaited routines are rethrown in their
    // callers, so the outermost promise holds what nobody caught.
    if (!running.ended || !running.outer.done()) return;
    auto outer = Routine<>::Handle::from_address(running.outer.address());
    if (auto& error = outer.promise().error) Guarded("a routine", [&] { std::rethrow_exception(error); });
}

void Routines::Sweep() {
    std::vector<std::shared_ptr<RunningRoutine>> ended;
    std::erase_if(_all, [&](auto& running) {
        if (!running->ended && running->owner) return false;
        running->ended = true;
        ended.push_back(std::move(running));
        return true;
    });
    // The list is in order before anything is freed: what a frame holds may start or stop routines as it
    // goes.
    for (auto& running : ended) {
        if (running->outer) std::exchange(running->outer, {}).destroy();
    }
}

void All::Begin(RunningRoutine& running) {
    Object* owner = running.owner.Get();
    for (Routine<>& routine : _routines) {
        if (owner) _started.push_back(running.runner->Start(*owner, std::move(routine)));
    }
}

bool All::IsDue() {
    return std::none_of(_started.begin(), _started.end(), [](auto& routine) { return routine.IsRunning(); });
}

}  // namespace engine
