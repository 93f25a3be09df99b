/*
 * Says how scenes with special needs are opened, and lists the scenes that there are. The table
 * pairs a scene's name with a SceneSample, which small makers build from an argument, a change to
 * the server or another player. Of looks a name up there and falls back to a plain sample, so
 * Scenes can return names that the table lacks: it takes them from the layouts folder.
 */
#include "events/collect/CollectRoutes.h"
#include "localgame/Events.h"
#include "localgame/actions/Routes.h"
#include "platform/Folders.h"
#include "players/Routes.h"
#include "tests/journeys/GachaDraws.h"
#include "tests/journeys/RouteReader.h"
#include "tests/journeys/SceneSample.h"
#include "tests/minigames/EarnDates.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/services/BasicWebview.h"

using namespace rosarium;

namespace {

// The lambda keeps its own copy, so the sample can outlive the value it was made from, and each
// call makes the argument anew.
template <class Argument>
SceneSample With(Argument argument) {
    return {.argument = [argument] { return argument; }};
}

SceneSample After(void (*prepare)(localgame::Server&)) { return {.setup = {.prepare = prepare}}; }

SceneSample AsNewcomer() { return {.setup = {.player = "newcomer"}}; }

void PutAtLessonMission(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) {
        // PlaceAt empties the routes, so the mission has to be set after it or it would be lost
        // with them.
        RouteReader::PlaceAt(visit, "sorei_2_1");
        localgame::routes::ProgressWith(visit, "1").mission_cd = "sorei_2_lesson";
    });
}

void LeaveScenarioEvent(localgame::Server& server) {
    server.Change([](localgame::Visit& visit) {
        localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0).hers = {};
    });
}

void PutAtLoveMission(localgame::Server& server) {
    server.SetData(localgame::Endpoint::User, "event/story/nextticket",
                   R"({"mission_cd": "lantern_sorei_love", "required_b_parameter": 600})");
}

}  // namespace

// Built once, at the first call. A key must match the scene's name to the letter: for a misspelt
// one Of finds nothing and quietly gives the plain sample.
const std::map<std::string, SceneSample>& SceneSample::All() {
    static const std::map<std::string, SceneSample> samples{
        {"BasicWebviewScene", With(BasicWebviewParam{.url = "about:blank", .title = "お知らせ"})},
        {"BonusMinigameTopScene", After(EarnDates)},
        {"EventCollectEventScratchGameScene", With(collect::ScratchParam{"3"})},
        {"EventScenarioEventBonusMinigameTopScene", After(EarnDates)},
        {"EventScenarioEventFriendProfileScene", With(ProfileParam{"Q7Y6U3Z2S"})},
        {"EventScenarioEventMissionScene", After(PutAtLoveMission)},
        {"EventScenarioEventTopScene", After(LeaveScenarioEvent)},
        {"FriendProfileScene", With(ProfileParam{"9JUPSXWX7"})},
        {"GachaAnimationScene", With(gacha::TenOfAllKinds())},
        {"GachaResultScene", With(gacha::TenOfAllKinds())},
        {"MissionScene", After(PutAtLessonMission)},
        {"NameEntryScene", AsNewcomer()},
        {"PrologueStoryScene", AsNewcomer()},
        {"ScenariosaleScene", With(ScreenPlace{.code = "four_tales"})},
        {"SimpleStoryPlayerScene", With(SimpleStoryParam{"rehearsal"})},
        {"TicketExchangeHistoryScene", With(ScreenPlace{.code = "treasury"})},
        {"TicketExchangeScene", With(ScreenPlace{.code = "treasury"})},
    };
    return samples;
}

const SceneSample& SceneSample::Of(const std::string& scene) {
    // Static like the table, so the reference stays valid after the return.
    static const SceneSample plain;
    auto found = All().find(scene);
    return found == All().end() ? plain : found->second;
}

std::set<std::string> SceneSample::Scenes() {
    std::set<std::string> scenes;
    std::error_code missing;
    std::filesystem::path layouts = Folders::Usual("").content / "layouts";
    // Thanks to the error code, a missing folder gives no round of the loop instead of an
    // exception, and the result is empty.
    for (auto& file : std::filesystem::directory_iterator(layouts, missing))
        if (IsSceneIn(layouts, file.path().stem())) scenes.insert(file.path().stem());
    scenes.erase("BootScene");
    return scenes;
}
