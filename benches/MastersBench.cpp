/*
 * Measures how a 5 MB master table of clothes is loaded: how long it takes, and how long its worst
 * frame keeps the game's thread busy. WardrobeServer serves the table, WardrobeClient is a freshly
 * started game on a given device folder, and ReadWardrobe drives one load to its end. Whether the
 * table comes from the server, the device or memory depends on whether the folder and the client
 * are new or used before.
 */
#include <time.h>

#include "benches/Bench.h"
#include "benches/RapidJson.h"
#include "engine/base/Files.h"
#include "harness/Headless.h"
#include "records/AvatarMst.h"

namespace rosarium::benches {
namespace {

std::string MakeWardrobe() {
    std::string text = "[";
    // Row 3 is m_dress_00003 with rarity 4 and a price of 21. ReadWardrobe looks for row 9999, so
    // a row has to stay below about 500 bytes for the text to reach it.
    for (int i = 0; text.size() < 5'000'000; ++i) {
        text += fmt::format(
            R"({0}{{"avatar_item_cd":"m_dress_{1:05}","item_cd":"item_{1:05}","item_name":"宵月のドレス その{1}",)"
            R"("rarity":{2},"charm_value":{3},"description":"月明かりの庭で仕立てた、{1}着めの夜会服。",)"
            R"("get_situation":"ガチャで入手","avatar_type":"mav","item_category_cd":"mav_003","chara_cd":"",)"
            R"("init_equip_flg":0,"gold_price":{3},"point_price":0,"shop_item_cd":"shop_{1:05}","start":1,"end":0}})",
            i ? "," : "", i, i % 5 + 1, i * 7 % 900);
    }
    return text + "]";
}

double MillisecondsOf(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

// A server whose master of clothes has 5 MB.
struct WardrobeServer {
    WardrobeServer() { server.SetData(localgame::Endpoint::Master, AvatarMst::action, text); }

    // Kept after it is served, since the rival parses the very same text.
    const std::string text = MakeWardrobe();
    localgame::Server server;
};

struct WardrobeReading {
    double milliseconds = 0;
    double longestFrame = 0;  // what the game's thread has worked in it
};

// Frames follow each other closely, so that the time is the reading's and not that of waiting for a frame.
WardrobeReading ReadWardrobe(Headless& client) {
    auto load = []() -> Routine<> { co_await Masters::Load<AvatarMst>(); };
    WardrobeReading reading;
    // Counts the CPU time of this thread, so the sleep between frames and the work of other
    // threads stay out of longestFrame.
    auto measured = [&](auto frame) {
        double before = MillisecondsOf(CLOCK_THREAD_CPUTIME_ID);
        frame();
        reading.longestFrame =
            std::max(reading.longestFrame, MillisecondsOf(CLOCK_THREAD_CPUTIME_ID) - before);
    };
    double begin = MillisecondsOf(CLOCK_MONOTONIC);
    RoutineHandle loading;
    // Starting is measured like a frame, so that work done within Start itself is not missed.
    measured([&] { loading = client.game.AllRoutines().Start(client.game.LastingRoot(), load()); });
    while (loading.IsRunning()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        measured([&] { client.game.Frame(0.001); });
    }
    // Looks up a late row, so that a failed or cut load cannot pass for a quick one.
    if (!Masters::Find<AvatarMst>("m_dress_09999")) throw std::runtime_error("the master has not come");
    reading.milliseconds = MillisecondsOf(CLOCK_MONOTONIC) - begin;
    return reading;
}

// A client that has just started, and has heard from the server.
struct WardrobeClient : Headless {
    WardrobeClient(const TemporaryFolder& device, WardrobeServer& wardrobe)
        : Headless(device.Path(), wardrobe.server.Url()) {
        // Makes a first call before any reading is timed, which keeps the cost of that first
        // contact out of it.
        Result([]() -> Routine<Replies> { co_return co_await Call(User("user/statusmin")); }());
    }
};

double RapidJsonMilliseconds(const std::string& text) {
    double before = MillisecondsOf(CLOCK_THREAD_CPUTIME_ID);
    Keep(RapidJsonParse(text));
    return MillisecondsOf(CLOCK_THREAD_CPUTIME_ID) - before;
}

BENCH("masters: a table of 5 MB for the second screen, against the first reading from the device", 0.05) {
    WardrobeServer wardrobe;
    TemporaryFolder device;
    // Each call starts a new client on the same device and times only the last of its readings.
    // read(1) is thus the first reading of a new client, and read(2) the second one in the same
    // client.
    auto read = [&](int times) {
        WardrobeClient client(device, wardrobe);
        while (--times > 0) ReadWardrobe(client);
        return ReadWardrobe(client).milliseconds;
    };
    // Fills the device from the server; otherwise the first figure would include the transfer.
    read(1);
    bench.Figure("ms", [&] { return read(2); }, [&] { return read(1); });
}

BENCH("masters: the longest frame while 5 MB come from the server, against RapidJSON's parse", 0.25) {
    WardrobeServer wardrobe;
    auto ours = [&] {
        // A new folder each time, so that no earlier run has left the table on the device.
        TemporaryFolder device;
        WardrobeClient client(device, wardrobe);
        return ReadWardrobe(client).longestFrame;
    };
    bench.Figure("ms", ours, [&] { return RapidJsonMilliseconds(wardrobe.text); });
}

BENCH("masters: the longest frame while 5 MB come from the device, against RapidJSON's parse", 0.25) {
    WardrobeServer wardrobe;
    TemporaryFolder device;
    auto ours = [&] {
        WardrobeClient client(device, wardrobe);
        return ReadWardrobe(client).longestFrame;
    };
    // An unmeasured run that brings the table from the server to the device.
    ours();
    bench.Figure("ms", ours, [&] { return RapidJsonMilliseconds(wardrobe.text); });
    // One request in all shows that each measured run read from the device.
    if (wardrobe.server.Count(AvatarMst::action) != 1) throw std::runtime_error("it came from the server");
}

}  // namespace
}  // namespace rosarium::benches
