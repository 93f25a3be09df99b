/*
 * Sends calls through the whole request layer to a local game server and checks the replies, the
 * notices and what is kept on the device. Core builds one running client; the server and the
 * folder belong to the fixture, so a second Core on the same folder acts as the app after a
 * restart. Run starts a Call as a routine and plays frames until it has ended. Server-side trouble
 * is set up with Disturb, SetMaintenance or SetData before the call, and Asked tells which
 * requests really went out.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "core/AppSceneManager.h"
#include "core/TirelaAppManager.h"
#include "core/net/Call.h"
#include "core/net/ResponseCacheManager.h"
#include "core/net/WWWClient.h"
#include "core/net/WWWClientConf.h"
#include "core/store/UserConfig.h"
#include "engine/base/Files.h"
#include "localgame/Server.h"
#include "platform/ScriptedPlatform.h"
#include "tests/Play.h"
#include "tests/core/RecordingUIManager.h"

using namespace rosarium;
using testing::ElementsAre;
using testing::IsEmpty;

void RecordingUIManager::showNetworkRetryNotice(WWWClient& client) {
    // Only keeps the client. Trying again is left to the test, so that it does not happen in the
    // middle of this call.
    retrying = client;
    Call("showNetworkRetryNotice");
}

namespace {

// The request layer alone, with a real server behind it and somebody who writes down the notices.
struct Core {
    // The order counts: platform and UI manager are in the Game before LoadAppManager, and address
    // and key are set before the configuration is initialized.
    explicit Core(localgame::Server& server, const std::filesystem::path& folder) {
        auto platform = Platform::Desktop({.silent = true});
        auto scripted = Platform::Scripted();
        platform->device = scripted->device;
        platform->native = scripted->native;
        // Files and preferences both lie in the folder of the test, which is what lets a later
        // Core find the masters and the identity of an earlier one.
        platform->folders.persistent = folder;
        platform->preferences = std::make_shared<Preferences>(folder / "preferences");
        play.game.Keep(platform);
        // Brings finished network replies into the game once a frame. The lambda holds a share of
        // the platform, so it stays alive as long as the hook.
        play.game.At(Game::Phase::Deliver, [platform] { platform->Deliver(0); });
        // Tells Play that replies are still out. The test with the silent server removes it so
        // that game time runs on to the timeout.
        play.isBusy = [platform] { return platform->IsBusy(); };
        // The lambda keeps the address of this Core, which therefore must not be moved or copied
        // once it is built.
        play.game.Keep<UIManager>().create = [this] { return &ui; };
        TirelaAppManager::LoadAppManager();
        TirelaAppManager::Instance().SetEnabled(false);  // it would begin the game
        WWWClientConf& conf = WWWClientConf::Instance();
        conf.SetApiUrl(server.Url());
        conf.secret = localgame::Server::Key();
        WWWClientConf::Initialize();
    }

    // Runs the call to its end; a routine that was left alone answers with Abandoned.
    Replies Run(Call call) {
        Replies replies;
        bool done = false;
        // Has no captures on purpose: a coroutine made from a lambda reads them through the
        // closure, while parameters live in its own frame. The two references point to locals of
        // Run, and done is set last, when replies is complete.
        auto wait = [](Call call, Replies& replies, bool& done) -> Routine<> {
            replies = co_await std::move(call);
            done = true;
        };
        // Started on the lasting root and not on the scene root, whose children can be destroyed
        // while a call is under way.
        play.game.AllRoutines().Start(play.game.LastingRoot(),
                                      wait(std::move(call).OrAbandoned(), replies, done));
        play.Until([&] { return done; }, 90);
        return replies;
    }

    Play play;
    RecordingUIManager ui;
};

class CallTest : public testing::Test {
  protected:
    // Also makes the server forget, so each expectation sees only what was asked since the one
    // before.
    std::vector<std::string> Asked() {
        std::vector<std::string> names;
        for (auto& request : server.Requests()) names.push_back(request.what);
        server.ForgetRequests();
        return names;
    }

    TemporaryFolder folder;
    localgame::Server server;
};

TEST_F(CallTest, MastersComeFromTheDeviceWhileTheyAreTheSame) {
    {
        // The braces end this Core before the next one starts on the same folder, as when the app
        // is closed and opened again.
        Core core(server, folder.Path());
        EXPECT_TRUE(core.Run(Call(Master("chara/mst"))));
        EXPECT_THAT(Asked(), ElementsAre("chara/mst"));
        Replies both = core.Run(Call(Master("chara/mst").And("loadingtips/mst")));
        EXPECT_THAT(Asked(), ElementsAre("loadingtips/mst")) << "only what is new";
        EXPECT_FALSE(both["chara/mst"].IsNull());
        EXPECT_FALSE(both["loadingtips/mst"].IsNull());
    }
    Core restarted(server, folder.Path());
    EXPECT_FALSE(restarted.Run(Call(Master("chara/mst").And("loadingtips/mst")))["chara/mst"].IsNull());
    EXPECT_THAT(Asked(), IsEmpty());

    server.SetData("loadingtips/mst", "[]");
    restarted.Run(Call(User("user/badge")));  // any reply tells of the change
    restarted.Run(Call(Master("chara/mst")));
    // Only the tips have changed, yet chara/mst is fetched again: one hash stands for all masters,
    // so a change in one makes every stored one out of date.
    EXPECT_THAT(Asked(), ElementsAre("user/badge", "chara/mst"));
}

TEST_F(CallTest, ADamagedStoreCostsARequestAndNoIdentity) {
    constexpr const char* cache = "Cache002.txt";
    // Keeps the first two thirds, as if writing had stopped: 900 characters become 600.
    auto cut = [](std::string text) { return text.substr(0, text.size() * 2 / 3); };
    // Turns a stretch in the middle round and leaves the length as it was: of 100 characters,
    // those from 50 to 74 are reversed.
    auto scratch = [](std::string text) {
        std::ranges::reverse(text.begin() + text.size() / 2, text.end() - text.size() / 4);
        return text;
    };
    std::pair<const char*, std::function<std::string(std::string)>> damages[] = {
        {cache, cut},
        {cache, scratch},
        {cache, [](auto text) { return "no colon\n" + text; }},
        {"AdvancedPrefs.txt", cut}};
    std::set<std::string> players;
    // Starts a client anew, loads two masters and returns how many requests that took. Both have
    // to arrive whatever state the files are in.
    auto ask = [&] {
        Core core(server, folder.Path());
        Replies replies = core.Run(Call(Master("chara/mst").And("loadingtips/mst")));
        EXPECT_FALSE(replies["chara/mst"].IsNull() || replies["loadingtips/mst"].IsNull());
        core.play.TakeErrors();
        // Has to come before Asked(), which makes the server forget the requests and the uuids
        // with them.
        for (auto& request : server.Requests()) players.insert(request.uuid);
        return Asked().size();
    };
    ask();
    for (auto& [file, damage] : damages) {
        std::string path = folder.Path() / file, text = ReadFile(path).value();
        WriteFileSafely(path, damage(text));
        // The first start after the damage must fetch again, and the second must find a store that
        // has been put right.
        EXPECT_GT(ask(), 0u) << file;
        EXPECT_EQ(ask(), 0u) << file;
    }
    EXPECT_EQ(players.size(), 1u) << "always the same";
    EXPECT_FALSE(players.contains(""));
}

// Killed, or without room on the disk, the client may leave one of its files old and the other new.
TEST_F(CallTest, AnAnswerFromOldMastersIsNeverTakenForANewOne) {
    // Each count is a restart. The user call goes first because its reply tells the client which
    // masters are valid now.
    auto countTips = [&] {
        Core core(server, folder.Path());
        core.Run(Call(User("user/badge")));
        return core.Run(Call(Master("loadingtips/mst")))["loadingtips/mst"].Size();
    };
    EXPECT_GT(countTips(), 0u);
    std::string old = ReadFile(folder.Path() / "Cache002.txt").value();
    server.SetData("loadingtips/mst", "[]");
    EXPECT_EQ(countTips(), 0u);
    // Puts the old cache beside the newer preferences. The tips in it belong to an earlier hash,
    // so they must be fetched again and not counted.
    WriteFileSafely(folder.Path() / "Cache002.txt", old);
    EXPECT_EQ(countTips(), 0u);
}

TEST_F(CallTest, OneReplyNeverHoldsOldAndNewMasters) {
    Core core(server, folder.Path());
    core.Run(Call(Master("loadingtips/mst")));
    server.SetData("loadingtips/mst", "[]");
    // The tips are on the device and only chara/mst has to be fetched, but its reply brings a new
    // hash. The stored tips no longer fit beside it and have to be replaced before the caller gets
    // anything.
    Replies replies = core.Run(Call(Master("loadingtips/mst").And("chara/mst")));
    EXPECT_EQ(replies["loadingtips/mst"].Text(), "[]");
    EXPECT_GT(replies["chara/mst"].Size(), 0u);
}

TEST(ResponseCache, NeedsToKnowWhichMastersAnAnswerIsFrom) {
    Game game;
    RequestData asked{true, {{"item/mst", {}}}};
    auto keep = [&](const char* header) {
        std::string body =
            fmt::format(R"({{"header":{},"response":[{{"action":"item/mst","data":[7]}}]}})", header);
        ResponseCacheManager::Save(Response(Json::Parse(body), {}, true), asked.RequestParams);
        return ResponseCacheManager::GetData(asked);
    };
    // Without a master_hash nobody could tell later whether the answer is out of date, so it is
    // not kept at all.
    EXPECT_THAT(keep(R"({"status":"200"})"), IsEmpty());
    UserConfig::MasterAPIHash.Set("m1");
    auto known = keep(R"({"status":"200","master_hash":"m1"})");
    ASSERT_EQ(known.size(), 1u) << "at once, before it is packed";
    EXPECT_EQ(known[0].data.Text(), "[7]");
}

TEST_F(CallTest, EveryFailureEndsInTheNoticeThatBelongsToIt) {
    using Outcome = Replies::Outcome;
    constexpr const char* error = "showUncachedNetworkErrorNotice";
    struct {
        localgame::Trouble trouble;
        Outcome outcome;
        std::vector<std::string> notices;
    } cases[] = {
        {{.status = "1412"}, Outcome::Refused, {}},  // the caller handles it
        {{.status = "1411"}, Outcome::Refused, {error}},
        {{.httpStatus = 500}, Outcome::Abandoned, {error}},
        {{.cutAfter = 10},
         Outcome::Abandoned,
         {"showNetworkRetryNotice", "showNetworkRetryNotice", "showNetworkRetryLimitNotice"}},
    };
    Core core(server, folder.Path());
    // Takes the client out at the end of a frame, so each notice leads to one new attempt. A reply
    // cut short gives notice, retry, notice, retry and then the limit, which makes three attempts.
    core.play.game.At(Game::Phase::End, [&] {
        if (auto client = std::exchange(core.ui.retrying, nullptr))
            client->Request();  // the player tries again
    });
    for (auto& [trouble, outcome, notices] : cases) {
        server.Disturb("user/badge", trouble);
        core.ui.calls.clear();
        bool handled = false;
        // The handler for 1412 goes along in each case, so the other rows also show that it is not
        // called for a foreign status.
        Replies replies =
            core.Run(Call(User("user/badge"), OnStatus("1412", [&](auto&) { handled = true; })));
        EXPECT_EQ(replies.HowItEnded(), outcome) << trouble.status << trouble.httpStatus;
        EXPECT_EQ(handled, trouble.status == "1412");
        // Input locks and connecting displays are in the list as well; only the notices are
        // compared.
        std::erase_if(core.ui.calls, [](auto& call) { return call.find("Notice") == call.npos; });
        EXPECT_EQ(core.ui.calls, notices) << trouble.status << trouble.httpStatus;
    }
    // After all these failures the same client must still be able to get an answer.
    server.Calm();
    EXPECT_TRUE(core.Run(Call(User("user/badge"))));
    core.play.TakeErrors();
}

TEST_F(CallTest, AReplyThatIsNoSuccessIsNoAnswer) {
    Core core(server, folder.Path());
    auto http = std::make_shared<ScriptedHttp>();
    // Replaces the network of the platform, so the bodies below arrive word for word and the
    // server is not asked.
    core.play.game.Keep<Platform>().http = http;
    // Completes the two open headers below. The first says "500" although HTTP reports 200, the
    // second gives 200 as a number where a string is expected.
    constexpr const char* rest = R"(},"response":[{"action":"user/badge","data":{"present":1}}]})";
    for (std::string body :
         {std::string(R"({"header":{"status":"500")") + rest,
          std::string(R"({"header":{"status":200)") + rest, std::string("{}"), std::string("<html>")}) {
        core.ui.calls.clear();
        http->answer = [&](auto&) { return HttpReply{.status = 200, .body = body}; };
        EXPECT_EQ(core.Run(Call(User("user/badge"))).HowItEnded(), Replies::Outcome::Abandoned) << body;
        EXPECT_TRUE(core.ui.Has("showUncachedNetworkErrorNotice")) << body;
    }
    core.play.TakeErrors();
}

TEST_F(CallTest, AHandlerThatFailsKeepsNobodyWaiting) {
    Core core(server, folder.Path());
    auto fail = [](auto&) { throw std::runtime_error("oh"); };
    server.Disturb("user/badge", {.status = "1412"});
    // The exception must not change how the call ends: it is still Refused, as it would be with a
    // handler that works.
    EXPECT_EQ(core.Run(Call(User("user/badge"), OnStatus("1412", fail))).HowItEnded(),
              Replies::Outcome::Refused);
    server.Calm();
    bool finished = false;
    // Goes past Call to the layer below, where mOnFinishAllRequest must come although
    // mOnFinishedJson has thrown.
    RequestWWW::Request(RequestData{false, {{"user/badge", {}}}},
                        {.mOnFinishedJson = fail, .mOnFinishAllRequest = [&](auto&) { finished = true; }});
    core.play.Until([&] { return finished; });
    // One error for each of the two handlers that threw.
    EXPECT_EQ(core.play.TakeErrors().size(), 2u);
}

TEST_F(CallTest, MaintenanceAndSilenceEndTheWait) {
    Core core(server, folder.Path());
    server.SetMaintenance(true, "お知らせ", "18時まで");
    EXPECT_EQ(core.Run(Call(User("user/badge"))).HowItEnded(), Replies::Outcome::Abandoned);
    EXPECT_TRUE(core.ui.Has("ShowMaintenanceNotice お知らせ 18時まで"));
    server.SetMaintenance(false);

    // The server holds its reply back for three seconds of real time, while the frames carry game
    // time past the limit of the request.
    server.Disturb("user/badge", {.delay = std::chrono::seconds(3)});
    core.play.isBusy = {};  // time goes on
    EXPECT_EQ(core.Run(Call(User("user/badge"))).HowItEnded(), Replies::Outcome::Abandoned);
    EXPECT_TRUE(core.ui.Has("showUncachedNetworkErrorNotice"));
    // The list was not emptied in between, so this covers both halves: each display that was
    // opened has been closed again.
    EXPECT_EQ(std::ranges::count(core.ui.calls, "ShowConnectingDisplay"),
              std::ranges::count(core.ui.calls, "CloseConnectingDisplay"));
    core.play.TakeErrors();
}

TEST_F(CallTest, GroupsFollowEachOtherAndMayLookAtWhatCameBefore) {
    Core core(server, folder.Path());
    std::vector<std::string> told;
    // The first group holds two requests and the second one. mPrepared thus sees 0 and then 2
    // earlier responses, and the end sees 3.
    RequestWWW::Request(
        {RequestDataCluster{
             {RequestData{false, {{"user/badge", {}}}}, RequestData{true, {{"chara/mst", {}}}}}},
         RequestDataCluster{{RequestData{false, {{"user/statusmin", {}}}}}}},
        {.mPrepared =
             [&](RequestDataCluster& next, const RequestWWW::Responses& previous, RequestWWW& batch) {
                 told.push_back(fmt::format("{} before {}", previous.size(),
                                            next.RequestDatas[0].RequestParams[0].ActionName));
                 batch.ContinueRequest();
             },
         .mOnFinishAllRequest =
             [&](const RequestWWW::Responses& all) {
                 told.push_back(fmt::format("{} in all", all.size()));
             }});
    core.play.Until([&] { return told.size() == 3; });
    EXPECT_THAT(told, ElementsAre("0 before user/badge", "2 before user/statusmin", "3 in all"));
}

TEST_F(CallTest, ARequestWhoseScreenIsGoneTakesItsIndicatorAlong) {
    Core core(server, folder.Path());
    bool abandoned = false;
    RequestWWW::Request(RequestData{false, {{"user/badge", {}}}},
                        {.mOnAbandoned = [&] { abandoned = true; }});
    // No frame is run after this, so both the callback and the closing of the display must come
    // from the destruction itself.
    core.play.game.SceneRoot().DestroyChildren();
    EXPECT_TRUE(abandoned);
    EXPECT_TRUE(core.ui.Has("CloseConnectingDisplay"));
}

TEST(Version, PartsAreComparedAsNumbers) {
    struct {
        const char* own;
        const char* store;
        bool older;
    } cases[] = {{"1.9.9", "1.10.0", true}, {"2.0.0", "1.10.0", false}, {"1.2.3", "1.2.3", false},
                 {"1.2.3", "1.2", false},   {"1.2.3", "", false},       {"1.2.3", "1.2.4.1", true}};
    for (auto [own, store, older] : cases)
        EXPECT_EQ(CheckLatestVersion(own, store), older) << own << " " << store;
}

}  // namespace
