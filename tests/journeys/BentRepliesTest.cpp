#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <optional>
#include <regex>

#include "assets/packages/Packages.h"
#include "assets/packages/ResourceDataManager.h"
#include "core/CoreManager.h"
#include "core/store/UserConfig.h"
#include "entry/TeamOfServiceModal.h"
#include "events/state/EventManager.h"
#include "localgame/Visit.h"
#include "tests/journeys/BentReplies.h"
#include "tests/journeys/SceneSample.h"
#include "tests/journeys/WayOn.h"
#include "ui/OpenScene.h"

// Every scene is opened once while all goes well, and then again for each request that it has sent and each
// thing that can befall the reply. Whatever comes of it, the player must be able to tap her way out.
using namespace rosarium;

namespace {

// Actions that a scene sends in one request.
struct Asked {
    std::vector<std::string> actions;
    bool isMaster = false;

    static Asked Of(const HttpRequest& request) {
        return {Line::ActionsOf(request), request.url.ends_with("master/api/")};
    }
    bool Has(const std::string& action) const { return std::ranges::count(actions, action) > 0; }
    bool Overlaps(const Asked& other) const {
        return isMaster == other.isMaster &&
               std::ranges::any_of(actions, [&](auto& action) { return other.Has(action); });
    }
};

struct Mishap {
    Asked asked;
    Bend bend;
};

// A client that opens one scene again and again, as the same player. Starting one anew takes far longer.
class Visitor : public Journey {
  public:
    explicit Visitor(const std::string& scene) : Journey(SceneSample::Of(scene).setup), _scene(scene) {
        game.Keep<Platform>().browser = std::make_shared<ScriptedWebBrowser>();
        game.Keep<Platform>().movies = std::make_shared<ScriptedMoviePlayers>();
        UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);
        Line().bend = [this](const HttpRequest& request, HttpReply& reply) { Hear(request, reply); };
        Line().holdsBack = [this](const HttpRequest& request) {
            return _mishap && _mishap->bend.isSilent && Befalls(request);
        };
    }

    std::vector<Asked> RecordStart() {
        Enter([] { return false; });
        return _heard;
    }

    // False when the scene has not sent that request this time.
    bool Suffers(const Mishap& mishap) {
        if (mishap.asked.isMaster || (_mishap && _mishap->asked.isMaster)) ForgetMasters();
        if (_mishap && _mishap->asked.Has("manifest/resource")) Packages().ClearManifestData();
        _mishap = mishap;
        _hasBefallen = false;
        Enter([this] { return _hasBefallen; });
        return _hasBefallen;
    }

  private:
    static ResourceDataManager& Packages() { return CoreManager::Instance().ResourceDataManager(); }

    // What a scene asks in its first two seconds belongs to its start.
    void Enter(const std::function<bool()>& hasSeenEnough) {
        _formerScene = game.SceneRoot().AddChild("Witness");
        KnowPackages();
        for (auto family : {EventFamily::Scenario, EventFamily::Collect, EventFamily::Elect})
            EventManager::SwitchEvent(family, "none");
        Server().Change([&](localgame::Visit& visit) { visit.player = _she; });
        AppSceneManager& scenes = AppSceneManager::Instance();
        scenes.ClearSceneHistory();
        scenes.SetSceneHistory("BlankScene");
        OpenScene(_scene, SceneSample::Of(_scene).Argument());
        for (int frame = 0; frame < 100 && _formerScene; ++frame) Frame(1, Clock::longestFrame);
        for (int frame = 0; frame < 20 && wayon::ComesToRest(*this) && !hasSeenEnough(); ++frame)
            Frame(1, Clock::longestFrame);
    }

    // As on a player's phone, where the download scene has asked which there are. That one asks again.
    void KnowPackages() {
        auto load = []() -> Routine<> { co_await Packages().LoadPackage(PackageSet{PackageTextureItem}); };
        RoutineHandle loading = game.AllRoutines().Start(game.LastingRoot(), load());
        Until([&] { return !loading.IsRunning(); });
    }

    // As when the server has new ones: neither the device nor the memory answers for it any more.
    void ForgetMasters() {
        _masterHash = fmt::format("edition {}", ++_editions);
        UserConfig::MasterAPIHash.Set(_masterHash);
    }

    void TellMasterHash(std::string& body) const {
        constexpr std::string_view key = R"("master_hash":")";
        size_t at = body.find(key);
        if (at == body.npos || _masterHash.empty()) return;
        at += key.size();
        body.replace(at, body.find('"', at) - at, _masterHash);
    }

    static const std::string& SenderOf(const HttpRequest& request) {
        return request.headers.at("X-Engine-Scene-Name");
    }
    // Also in the scenes that this one leads to. By the time that she is at the title, all is well again.
    bool Befalls(const HttpRequest& request) const {
        if (!_mishap || _formerScene || !_mishap->asked.Overlaps(Asked::Of(request))) return false;
        return SenderOf(request) == _scene || SenderOf(request) != "TitleScene";
    }

    void Hear(const HttpRequest& request, HttpReply& reply) {
        if (::Line::ActionsOf(request).empty()) return;
        TellMasterHash(reply.body);
        if (!_formerScene && SenderOf(request) == _scene) Note(Asked::Of(request));
        if (!Befalls(request)) return;
        _hasBefallen = true;
        _mishap->bend.Apply(_mishap->asked.actions, reply);
    }

    void Note(Asked asked) {
        for (const Asked& known : _heard) {
            if (known.isMaster != asked.isMaster) continue;
            std::erase_if(asked.actions, [&](auto& action) { return known.Has(action); });
        }
        if (!asked.actions.empty()) _heard.push_back(std::move(asked));
    }

    std::string _scene;
    localgame::Player _she = Server().GetPlayer();
    Ref<Node> _formerScene;
    std::vector<Asked> _heard;
    std::optional<Mishap> _mishap;
    bool _hasBefallen = false;
    int _editions = 0;
    std::string _masterHash;
};

// Each bend for all of a request; and each action empty alone, since the others' rows name what it lacks.
std::vector<Mishap> MishapsOf(const std::vector<Asked>& start) {
    std::vector<Mishap> mishaps;
    for (const Asked& asked : start) {
        for (const Bend& bend : Bend::All()) mishaps.push_back({asked, bend});
        if (asked.actions.size() == 1) continue;
        for (const std::string& action : asked.actions)
            mishaps.push_back({{{action}, asked.isMaster}, Bend::Empty()});
    }
    return mishaps;
}

// That a reply is of no use may be logged; that code has broken over it, or a text is missing, is a fault.
void ExpectNothingBroken(const std::vector<std::string>& errors) {
    static const std::regex broken("could not be built|failed: |there is no text for|there is no scene");
    for (const std::string& error : errors) EXPECT_FALSE(std::regex_search(error, broken)) << error;
}

class BentReplies : public testing::TestWithParam<std::string> {};

TEST_P(BentReplies, LeaveThePlayerAWayOn) {
    const std::string& scene = GetParam();
    std::optional<Visitor> visitor(scene);
    const std::vector<Asked> start = visitor->RecordStart();
    for (const Mishap& mishap : MishapsOf(start)) {
        std::string row = fmt::format("{}: {}", fmt::join(mishap.asked.actions, " "), mishap.bend.name);
        SCOPED_TRACE(row);
        LOG_INFO("{}", row);  // should it crash
        // Some things are asked for only once in a run.
        if (!visitor->Suffers(mishap)) {
            ExpectNothingBroken(visitor->TakeErrors());
            EXPECT_TRUE(visitor.emplace(scene).Suffers(mishap)) << "it was not sent";
        }
        std::string stuck = wayon::WhereSheIsStuck(*visitor);
        EXPECT_TRUE(stuck.empty()) << "she is stuck " << stuck;
        ExpectNothingBroken(visitor->TakeErrors());
        if (!stuck.empty()) visitor.emplace(scene);
    }
}

INSTANTIATE_TEST_SUITE_P(AllScenes, BentReplies, testing::ValuesIn(SceneSample::Scenes()),
                         [](auto& scene) { return scene.param; });

}  // namespace
