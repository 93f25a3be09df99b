// What the title does before a player may begin: gather identifiers, start the game, register for messages.
#include "core/Const.h"
#include "core/CoreManager.h"
#include "core/services/AdUtility.h"
#include "core/services/AppShareSheet.h"
#include "core/services/BvRoundManager.h"
#include "core/services/GameStartRequest.h"
#include "core/services/HalvoUtil.h"
#include "entry/WelkUtil.h"
#include "foundations/Crypt.h"
#include "foundations/Json.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;
using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;

namespace {

// Runs the game's entry routines one at a time against the journey's scripted phone and server,
// with no scene of its own at work. A test says what the phone answers, runs a routine to its end,
// and then looks at the last request or at the calls that the phone has noted.
class EntryServices : public testing::Test {
  protected:
    EntryServices() { journey.Idle(); }

    void Run(Routine<> routine) {
        // The lasting root owns the routine, so a change of scene would not end it.
        RoutineHandle running =
            journey.game.AllRoutines().Start(journey.game.LastingRoot(), std::move(routine));
        journey.Until([&] { return !running.IsRunning(); }, 60);
    }
    // What the platform says at the end of its search for the player's id, if anything.
    void Gather(std::optional<std::string> answer) {
        journey.Phone().Provide("Activity", "initializeBvRound",
                                [this, answer](const NativeArguments&) -> NativeValue {
                                    // The answer arrives as a message while the call is still
                                    // running. Without one the routine gets nothing and has to run
                                    // into its time limit.
                                    if (answer)
                                        journey.Phone().Send("CoreManager", "onEndGenerateIdentify", *answer);
                                    return {};
                                });
        Run(manager.StartRequestBvRoundIds());
    }
    // Goes through all requests and keeps the latest match, so a repeated request hides the former
    // ones. If there was none, the result is an empty Json.
    Json LastAsked(std::string_view what) {
        Json data;
        for (auto& request : journey.Server().Requests()) {
            if (request.what == what) data = Json::Parse(request.data);
        }
        return data;
    }

    Journey journey;
    // Declared after journey, and so set up after it: the manager is taken from the CoreManager
    // only once the journey stands.
    BvRoundManager& manager = CoreManager::Instance().BvRoundManager();
};

TEST_F(EntryServices, StartTheGameWithHiddenIdentifiers) {
    // The replies are passed by reference into a routine that runs on over several frames; they
    // must live until Run has returned.
    auto start = [](Replies& replies) -> Routine<> { replies = co_await GameStartRequest::Request(); };
    Replies replies;
    Run(start(replies));
    // No identifiers have been gathered yet, and the request goes out all the same, with this word
    // in place of one.
    EXPECT_EQ(LastAsked("user/gamestart").GetAsString("brevan_id"), "error");

    journey.Phone().Provide("HalvoDID", "get", [](auto&) { return NativeValue("device-7"); });
    Run(manager.StartRequestBvRoundIds());
    Run(start(replies));
    Json asked = LastAsked("user/gamestart");
    EXPECT_EQ(asked.GetAsString("brevan_id"), "desktop");
    // The device's id travels encrypted, with its initialization vector beside it. Decrypting with
    // the game's key must give back exactly what the phone said.
    EXPECT_EQ(
        Crypt::DecryptUTF8Base64(asked.GetAsString("device_id"), Const::GetK(), asked.GetAsString("bv_iv")),
        Option<std::string>("device-7"));
    EXPECT_EQ(asked.GetAsString("is_limit_ad_tracking"), "true");
    auto result = replies.As<GameStartRequest::Result>(GameStartRequest::GameStartAction);
    EXPECT_FALSE(result.friend_search_code.empty());
    EXPECT_TRUE(result.banned.IsEmpty());
}

TEST_F(EntryServices, KeepTheIdThatWasFoundAndTheNewestStatus) {
    struct Case {
        std::optional<std::string> answer;
        int status;
        std::string id;
    };
    // The cases build on each other. A failure code serves as id only while there is none, so
    // "104" is kept at first and gives way to the real id. After that neither a failure, nor
    // silence, nor another id replaces it, while the status follows the latest search.
    const Case cases[] = {
        {"104", BvRoundManager::TIME_OUT_FAILED, "104"},
        {"player-of-all-games", BvRoundManager::SUCCESS, "player-of-all-games"},
        {"102", BvRoundManager::ENCRYPT_FAILED, "player-of-all-games"},
        {std::nullopt, BvRoundManager::TIME_OUT_FAILED, "player-of-all-games"},
        {"somebody else", BvRoundManager::SUCCESS, "player-of-all-games"},
    };
    for (auto& [answer, status, id] : cases) {
        Gather(answer);
        EXPECT_EQ(manager.GetStatusCode(), status);
        EXPECT_EQ(manager.GetBvRoundData().BvSocialId, id);
    }
}

TEST_F(EntryServices, RegisterForMessagesOnce) {
    // Long enough to need both fields of the beacon: the first takes 99 letters and the second the
    // remaining 51.
    const std::string token(150, 't');
    journey.Phone().Provide("HalvoPushUtilities", "getInstanceID", [&](auto&) { return NativeValue(token); });
    HalvoUtil::SendBeaconAnariticsPushToken();
    EXPECT_THAT(journey.Phone().calls, Contains(EndsWith("instanceID_1=" + token.substr(0, 99) +
                                                         " instanceID_2=" + token.substr(99))));

    Run(WelkUtil::SendPushToken());
    // The push server gets the token in one piece.
    EXPECT_EQ(LastAsked("push/token").GetAsString("fcm_token"), token);
    EXPECT_EQ(LastAsked("push/token").GetAsString("contents"), "zor");

    journey.game.Keep<Const::Services>().PushServiceUrl = journey.Server().Url("nowhere/");
    Run(WelkUtil::SendPushToken());
    // The address now leads nowhere. The failure must be reported as one error, and the routine
    // must still come to its end.
    EXPECT_THAT(journey.TakeErrors(), testing::ElementsAre(HasSubstr("WELK Error: 404")));
}

TEST_F(EntryServices, ReportOnlyEventsWithAToken) {
    auto& calls = journey.Phone().calls;
    // Drops the calls made while the journey was starting, because the list is compared as a whole
    // below.
    calls.clear();
    // Must be set before Initialize, which hands the token to the phone.
    journey.game.Keep<Const::Services>().AttributionAppToken = "app";
    AdUtility::Initialize();
    // An event without a token leaves no call behind; the list below has only the other one.
    AdUtility::Track("");
    AdUtility::Track("ending");
    AppShareSheet::ShareImage("見て！", "card.png");
    EXPECT_THAT(calls, testing::ElementsAre("StartAttribution app", "Track ending",
                                            "Share 見て！ https://rosarium.example/ card.png"));
}

}  // namespace
