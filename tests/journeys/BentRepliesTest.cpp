#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <regex>

#include "assets/packages/CachedFile.h"
#include "core/store/UserConfig.h"
#include "entry/TeamOfServiceModal.h"
#include "localgame/Visit.h"
#include "tests/journeys/BentReplies.h"
#include "tests/journeys/SceneSample.h"
#include "tests/journeys/WayOn.h"
#include "ui/OpenScene.h"

using namespace rosarium;

namespace {

// One of the actions that a scene starts with.
struct Asked {
    std::string action;
    bool isMaster = false;
    bool leadsItsRequest = false;  // what befalls a whole request is tried once, with its first action

    bool IsIn(const HttpRequest& request) const {
        return isMaster == request.url.ends_with("master/api/") &&
               std::ranges::count(Line::ActionsOf(request), action) > 0;
    }
};

// A client that opens one scene again and again, as the same player. Starting one anew takes far longer.
class Visitor : public Journey {
  public:
    explicit Visitor(const std::string& scene) : Journey(SceneSample::Of(scene).setup), _scene(scene) {
        game.Keep<Platform>().browser = std::make_shared<ScriptedWebBrowser>();
        game.Keep<Platform>().movies = std::make_shared<ScriptedMoviePlayers>();
        UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);
        static const TemporaryFolder downloads;
        std::filesystem::create_directory_symlink(downloads.Path(), CachedFile::InstallDir());
        Line().bend = [this](const HttpRequest& request, HttpReply& reply) { Hear(request, reply); };
        Line().holdsBack = [this](const HttpRequest& request) { return Meets(request) && _bend->isSilent; };
    }

    std::vector<Asked> RecordStart() {
        Enter();
        EXPECT_TRUE(wayon::ComesToRest(*this));
        Frame(20, Clock::longestFrame);
        return _heard;
    }

    // False when the scene has not asked for it this time.
    bool Suffers(const Asked& asked, const Bend& bend) {
        if (asked.isMaster || _holdsBentMaster) ForgetMasters();
        _holdsBentMaster = asked.isMaster;
        _target = &asked;
        _bend = &bend;
        _wasMet = false;
        Enter();
        for (int frame = 0; frame < 20 && wayon::ComesToRest(*this) && !_wasMet; ++frame)
            Frame(1, Clock::longestFrame);
        wayon::ComesToRest(*this);
        stuck = wayon::WhereSheIsStuck(*this);
        _target = nullptr;
        return _wasMet;
    }

    std::string stuck;

  private:
    void Enter() {
        Server().Change([&](localgame::Visit& visit) { visit.player = _she; });
        AppSceneManager& scenes = AppSceneManager::Instance();
        scenes.ClearSceneHistory();
        scenes.SetSceneHistory("BlankScene");
        Ref<Node> former = game.SceneRoot().AddChild("Witness");
        OpenScene(_scene, SceneSample::Of(_scene).Argument());
        for (int frame = 0; former && frame < 100; ++frame) Frame(1, Clock::longestFrame);
    }

    // As when the server has new ones: neither the device nor the memory answers for it any more.
    void ForgetMasters() {
        _masterHash = fmt::format("edition {}", ++_editions);
        UserConfig::MasterAPIHash.Set(_masterHash);
    }

    bool Meets(const HttpRequest& request) const {
        bool isOfTheScene = request.headers.contains(sceneHeader) && request.headers.at(sceneHeader) == _scene;
        return _target && isOfTheScene && _target->IsIn(request);
    }

    void Hear(const HttpRequest& request, HttpReply& reply) {
        std::vector<std::string> actions = ::Line::ActionsOf(request);
        if (actions.empty()) return;
        Note(request, actions);
        constexpr std::string_view key = "\"master_hash\":\"";
        if (size_t at = reply.body.find(key); at != std::string::npos && !_masterHash.empty()) {
            at += key.size();
            reply.body.replace(at, reply.body.find('"', at) - at, _masterHash);
        }
        if (!Meets(request)) return;
        _wasMet = true;
        _bend->Apply(_target->action, reply);
    }

    void Note(const HttpRequest& request, const std::vector<std::string>& actions) {
        for (const std::string& action : actions) {
            Asked asked{action, request.url.ends_with("master/api/"), action == actions.front()};
            auto isSame = [&](const Asked& known) {
                return known.action == action && known.isMaster == asked.isMaster;
            };
            if (std::ranges::none_of(_heard, isSame)) _heard.push_back(asked);
        }
    }

    static constexpr const char* sceneHeader = "X-Engine-Scene-Name";
    std::string _scene;
    localgame::Player _she = Server().GetPlayer();
    std::vector<Asked> _heard;
    const Asked* _target = nullptr;
    const Bend* _bend = nullptr;
    bool _wasMet = false;
    bool _holdsBentMaster = false;
    int _editions = 0;
    std::string _masterHash;
};

// That a reply is of no use may be logged; that code has broken over it, or a text is missing, is a fault.
void ExpectNothingBroken(const std::vector<std::string>& errors) {
    static const std::regex broken("could not be built|failed: |there is no text for|there is no scene");
    for (const std::string& error : errors) EXPECT_FALSE(std::regex_search(error, broken)) << error;
}

class BentReplies : public testing::TestWithParam<std::string> {};

TEST_P(BentReplies, LeaveThePlayerAWayOn) {
    const std::string& scene = GetParam();
    auto t0 = std::chrono::steady_clock::now();
    auto lap = [&] { auto n = std::chrono::steady_clock::now(); return int(std::chrono::duration<double, std::milli>(n - std::exchange(t0, n)).count()); };
    std::optional<Visitor> visitor(scene);
    printf("STAT boot %d\n", lap());
    std::vector<Asked> start = visitor->RecordStart();
    printf("STAT record %d\n", lap());
    EXPECT_EQ(wayon::WhereSheIsStuck(*visitor), "") << "after a sound start";
    for (const Asked& asked : start) {
        for (const Bend& bend : Bend::All()) {
            if (!bend.data && !asked.leadsItsRequest) continue;
            std::string row = fmt::format("{}, {}: {}", scene, asked.action, bend.name);
            SCOPED_TRACE(row);
            LOG_INFO("{}", row);  // should it crash
            // Some things are asked for only once in a run.
            bool again = !visitor->Suffers(asked, bend);
            if (again) {
                visitor->TakeErrors();
                visitor.emplace(scene);
                EXPECT_TRUE(visitor->Suffers(asked, bend)) << "it was not asked for";
            }
            printf("STAT row %d %d %d %s\n", lap(), again, asked.isMaster, row.c_str());
            ExpectNothingBroken(visitor->TakeErrors());
            EXPECT_EQ(visitor->stuck, "");
            if (!visitor->stuck.empty()) visitor.emplace(scene);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(AllScenes, BentReplies, testing::ValuesIn(SceneSample::Scenes()),
                         [](auto& scene) { return scene.param; });

}  // namespace
