/*
 * Checks how work passes from Run to a thread and its result back through Deliver to the handler.
 * Handlers run on the thread that calls Deliver, so a test sees nothing until it calls it. With
 * zero threads Deliver does the work as well, which makes the order predictable.
 */
#include <gmock/gmock.h>

#include <future>

#include "engine/base/Workers.h"

namespace engine {
namespace {

void DeliverAll(Workers& workers) {
    while (workers.IsBusy()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        workers.Deliver();
    }
}

TEST(WorkersTest, HandsResultsOverOnTheCallersThreadInDeliver) {
    Workers workers(2);
    std::thread::id workedOn, handledOn;
    std::string handled;
    auto work = workers.Run(
        [&] {
            workedOn = std::this_thread::get_id();
            return std::make_unique<std::string>("picture");
        },
        [&](std::unique_ptr<std::string> result) {
            handledOn = std::this_thread::get_id();
            handled = *result;
        });
    auto asked = workers.Run([] { return 42; });
    // The thread may have finished by now, but work counts as done only once Deliver has handed it
    // over.
    EXPECT_FALSE(asked.IsDone());
    DeliverAll(workers);
    EXPECT_EQ(handled, "picture");
    EXPECT_EQ(handledOn, std::this_thread::get_id());
    EXPECT_NE(workedOn, handledOn);
    EXPECT_TRUE(work.IsDone());
    EXPECT_EQ(asked.Take(), 42);
}

TEST(WorkersTest, DroppedWorkIsNotBegunNorDelivered) {
    Workers workers(1);
    std::promise<void> begun, goOn;
    std::vector<std::string> seen;
    auto running = workers.Run(
        [&] {
            begun.set_value();
            goOn.get_future().wait();
        },
        [&] { seen.push_back("handler of the running one"); });
    auto waiting = workers.Run([&] { seen.push_back("waiting one"); });
    // The only thread must be inside the first work before the handles go. It stays there until
    // goOn is set, so the second work cannot begin before it is dropped.
    begun.get_future().wait();
    running.Drop();
    waiting = {};
    goOn.set_value();
    DeliverAll(workers);
    EXPECT_THAT(seen, testing::IsEmpty());
}

TEST(WorkersTest, WithoutThreadsWorkRunsInDeliverByPriority) {
    Workers workers(0);
    std::vector<std::string> order;
    auto add = [&](std::string name) { return [&order, name] { order.push_back(name); }; };
    auto later = workers.Run(add("low"), [] {}, Priority::Low);
    // Assigning to later drops the "low" work before its turn, so "low" never appears. Work added
    // by a handler waits for the next Deliver.
    auto next = workers.Run(add("normal"), [&] { later = workers.Run(add("next frame")); });
    auto first = workers.Run(add("high"), [] {}, Priority::High);
    EXPECT_THAT(order, testing::IsEmpty());
    workers.Deliver();
    EXPECT_THAT(order, testing::ElementsAre("high", "normal"));
    workers.Deliver();
    EXPECT_THAT(order, testing::ElementsAre("high", "normal", "next frame"));
}

TEST(WorkersTest, AThrownErrorGivesTheEmptyResult) {
    Workers workers(0);
    std::string result = "untouched";
    // The handler is still called, with a default-made string in place of the result.
    auto work = workers.Run([]() -> std::string { throw std::runtime_error("no picture"); },
                            [&](std::string text) { result = text; });
    workers.Deliver();
    EXPECT_EQ(result, "");
}

}  // namespace
}  // namespace engine
