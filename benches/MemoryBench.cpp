/*
 * Checks that a long session does not keep growing, and what a web page and a movie leave behind
 * on the heap. LongSession visits scenes as different players and then rests at home, where
 * Holdings are taken, so that snapshots are compared at the same place and as the same player. The
 * first bench compares rounds within one process. The second forks a process for each figure and
 * gets the result through a pipe.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "benches/Bench.h"
#include "benches/Megabytes.h"
#include "core/services/GameStartRequest.h"
#include "events/state/EventManager.h"
#include "localgame/Visit.h"
#include "platform/movie/MovieView.h"
#include "tests/journeys/SceneSample.h"
#include "ui/OpenScene.h"
#include "ui/services/BasicWebview.h"

namespace rosarium::benches {
namespace {

// All are doubles, counts too, because Bench takes its figures as such.
struct Holdings {
    double resident;  // MB; the graphics card's share is in it where that is software
    double heap;
    double allocated;
    double objects;
    double routines;
    double textures;
};

// The player `regular`, with every frame drawn.
class LongSession : public Journey {
  public:
    explicit LongSession(Vector2 screen) : Journey(JourneySetup{.shape = screen}) { PlaySeen(); }

    void VisitAllScenes() {
        for (const std::string& scene : SceneSample::Scenes()) {
            const SceneSample& sample = SceneSample::Of(scene);
            // Become replaces the player's whole record, so it has to come before prepare, whose
            // changes to the player would otherwise be lost.
            Become(sample.setup.player);
            if (sample.setup.prepare) sample.setup.prepare(Server());
            Visit(scene, sample.Argument());
            // Sampled once the scene has settled, and kept as the maximum over all rounds.
            _mostResident = std::max(_mostResident, ResidentMegabytes());
        }
        // Every round ends as the same player, or the snapshots at home would differ by their
        // data.
        Become("regular");
    }

    void ReadWebPage() {
        Visit("BasicWebviewScene",
              BasicWebviewParam{.url = Server().Url("web/privacy/"), .title = "お知らせ"});
        Stay(2);
    }

    void WatchMovie() {
        Visit("movie");
        Stay(3);
        MovieView* movie = game.SceneRoot().GetBelow<MovieView>();
        // Proves that playback has moved on within the three seconds; a movie that stood still
        // would make the heap figure meaningless.
        if (!movie || movie->Position() <= 0) throw std::runtime_error("the movie does not play");
    }

    Holdings RestAtHome() {
        Visit("MyPageScene");
        // The server lives in this process, so its record of requests would look like growth of
        // the game.
        Server().ForgetRequests();
        Stay(3);
        // A journey notes what goes wrong, and goes on.
        if (testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed() || !TakeErrors().empty())
            throw std::runtime_error("something went wrong on the way");
        return {ResidentMegabytes(),
                HeapMegabytes(),
                AllocatedMegabytes(),
                double(ObjectTable::Current().Count()),
                double(game.AllRoutines().Count()),
                double(Texture::Count())};
    }

    double MostResident() const { return _mostResident; }

  private:
    // In the longest frames that there are, since drawing them is most of the work.
    void Visit(const std::string& scene, SceneArgument argument = {}) {
        OpenScene(scene, std::move(argument));
        Frame(16, Clock::longestFrame);
        // A scene may send the player on to another one; the round would then measure the wrong
        // scene, so this ends it.
        if (!Settle() || Scene() != scene) throw std::runtime_error(scene + " has led to " + Scene());
    }

    // In real time, since pages and movies keep their own.
    void Stay(double seconds) {
        for (int frame = 0; frame < seconds / frameSeconds; ++frame) {
            std::this_thread::sleep_for(std::chrono::duration<double>(frameSeconds));
            Frame();
        }
    }

    // As that player is at her first visit: every round finds the same.
    void Become(const std::string& name) {
        // The untouched player comes from a server made just for this and is kept, so later rounds
        // start from equal data.
        if (!_players.contains(name)) _players.emplace(name, localgame::Server({.player = name}).GetPlayer());
        Server().Change([&](localgame::Visit& visit) {
            // Puts the fresh copy in place, except for the two fields below, which stay those of
            // the player that the server had.
            localgame::Player before = std::exchange(visit.player, _players.at(name));
            visit.player.friend_search_code = before.friend_search_code;
            visit.player.created_at = before.created_at;
        });
        ScenarioEventManager::Instance().entryCache.clear();
        // Stores the new name and compares the old one in a single step. Becoming "regular" twice
        // in a row resets the data above both times but sends the start request at most once.
        if (std::exchange(_player, name) == name) return;
        auto start = []() -> Routine<> { co_await GameStartRequest::Request(); };
        RoutineHandle starting = game.AllRoutines().Start(game.LastingRoot(), start());
        Until([&] { return !starting.IsRunning(); });
    }

    std::map<std::string, localgame::Player> _players;
    std::string _player = "regular";
    double _mostResident = 0;
};

BENCH("all scenes: memory after the third round, against the second", 1.05) {
    LongSession she({375, 667});
    Holdings after[3];
    // The first round is not compared, since whatever is loaded once and then kept would look like
    // a leak.
    for (Holdings& round : after) {
        she.VisitAllScenes();
        round = she.RestAtHome();
    }
    auto& [first, second, third] = after;
    // With a goal of 1.05, 200 MB after the second round allow 210 after the third.
    bench.Once("MB", third.resident, second.resident);
    bench.Also("all scenes: allocated, the same", 1.05).Once("MB", third.allocated, second.allocated);
    // Counts have a goal of 1, so a single object more than in the round before misses it.
    bench.Also("all scenes: nodes and components alive, the same", 1).Once("", third.objects, second.objects);
    bench.Also("all scenes: routines alive, the same", 1).Once("", third.routines, second.routines);
    bench.Also("all scenes: textures alive, the same", 1).Once("", third.textures, second.textures);
    bench.Also("all scenes: the most memory in any of them").Once("MB", she.MostResident());
}

// In a process of its own, which has seen nothing else.
double HeapAtHome(const std::function<void(LongSession&)>& before) {
    // The child has its own copy of all variables, so its heap value can come back only through
    // the pipe.
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    pid_t child = fork();
    double heap = 0;
    if (child == 0) {
        {
            LongSession she(Play::phone);
            // Home is visited before the step too, so that both runs have loaded it and differ
            // only in the step.
            she.RestAtHome();
            before(she);
            heap = she.RestAtHome().heap;
        }
        // Leaves here so that the child does not run on into the parent's code. The block above
        // has already ended the session, as std::exit destroys no locals.
        std::exit(write(ends[1], &heap, sizeof heap) != sizeof heap);
    }
    // While the parent held this end open, read would wait forever for a child that died without
    // writing.
    close(ends[1]);
    // If the child fails, the pipe closes empty, read returns 0 and the error below is thrown
    // after the child is reaped.
    bool isTold = read(ends[0], &heap, sizeof heap) == sizeof heap;
    close(ends[0]);
    waitpid(child, nullptr, 0);
    if (!isTold) throw std::runtime_error("she did not come home");
    return heap;
}

BENCH("heap at home after a web page and the movie, against without them", 1.25) {
    double with = HeapAtHome([](LongSession& she) {
        she.ReadWebPage();
        she.WatchMovie();
    });
    // The same path with an empty step, so the cost of starting and going home is in both figures.
    bench.Once("MB", with, HeapAtHome([](LongSession&) {}));
}

}  // namespace
}  // namespace rosarium::benches
