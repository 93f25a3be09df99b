#include <time.h>

#include "benches/Bench.h"
#include "core/AppSceneManager.h"
#include "economy/items/presentbox/PresentBoxListCellData.h"
#include "engine/base/Files.h"
#include "harness/Headless.h"
#include "localgame/Visit.h"
#include "ui/OpenScene.h"
#include "ui/views/List.h"

namespace rosarium::benches {
namespace {

double ThreadMilliseconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

struct BoxOpening {
    double milliseconds = 0;  // that the game's thread has worked
    size_t rows = 0;
};

// From the tap until the curtain is open, in frames of a sixtieth of a second. They take that long only while
// something is on its way: no frame is added or left out by that.
BoxOpening OpenBox(Headless& client) {
    Ref<Node> witness = client.game.SceneRoot().AddChild();
    Input& input = client.game.Keep<Input>();
    BoxOpening opening;
    OpenScene("PresentBoxScene");
    while (witness || !input.IsOn()) {
        if (client.platform->IsBusy()) std::this_thread::sleep_for(Headless::frame);
        double before = ThreadMilliseconds();
        client.game.Frame(1.0 / 60);
        opening.milliseconds += ThreadMilliseconds() - before;
    }
    for (List* list : client.game.SceneRoot().GetAllBelow<List>(true)) opening.rows += list->CellCount();
    if (opening.rows == 0) throw std::runtime_error("the box shows nothing");
    return opening;
}

// Making records of the reply, which has been parsed beside the game's thread.
double ReadingMilliseconds(Headless& client) {
    auto read = []() -> Routine<Replies> { co_return co_await Call(User("present/list")); };
    Replies replies = client.Result(read());
    double before = ThreadMilliseconds();
    Keep(replies.List<presents::PresentEntry>("present/list", "present_list"));
    return ThreadMilliseconds() - before;
}

// The second time, when packages and masters are there; without the reading of the reply.
BoxOpening OpenBoxWith(int count) {
    localgame::Server server({.player = "regular"});
    server.Change([&](localgame::Visit& visit) {
        const char* kinds[] = {"castle_gold", "castle_dew", "castle_stamps", "castle_card", "joiner_vase"};
        visit.player.presents.clear();
        for (int i = 0; i < count; ++i)
            visit.player.presents.push_back(
                {visit.player.NewId(), kinds[i % 5], visit.now - i * 7919 % 100'000});
    });
    TemporaryFolder device;
    Headless client(device.Path(), server.Url());
    OpenBox(client);
    BoxOpening opening = OpenBox(client);
    opening.milliseconds -= ReadingMilliseconds(client);
    return opening;
}

BENCH("present box: opening with 5,000 presents beyond reading them, against 100", 1.5) {
    BoxOpening many, few;
    bench.Figure(
        "ms", [&] { return (many = OpenBoxWith(5000)).milliseconds; },
        [&] { return (few = OpenBoxWith(100)).milliseconds; });
    bench.Also("present box: rows made, the same", 1).Once("", double(many.rows), double(few.rows));
}

}  // namespace
}  // namespace rosarium::benches
