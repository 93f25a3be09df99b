/*
 * Plays the way from the title to the start prompt against a scripted phone, server and web
 * browser. A Visitor starts the game unseen; a test that needs other answers sets them before its
 * first WaitFor, so that they are in place when the title asks. Visible texts, request counts and
 * UserConfig values then tell how far she got and what was kept.
 */
#include "core/store/UserConfig.h"
#include "engine/loop/Loop.h"
#include "entry/TeamOfServiceModal.h"
#include "tests/journeys/Journey.h"

using namespace rosarium;

namespace {

// Comes to the title with the terms accepted, unless the test wants them.
struct Visitor : Journey {
    explicit Visitor(bool knowsTerms = true) {
        PlayUnseen();
        // Member initializers run before the constructor's body, so the browser declared further
        // down already exists here.
        game.Keep<Platform>().browser = browser;
        if (knowsTerms) UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);
    }
    void WaitFor(std::string_view text, double seconds = 60) {
        EXPECT_TRUE(Until([&] { return Sees(text); }, seconds)) << text;
        Wait(0.5);
    }

    std::shared_ptr<ScriptedWebBrowser> browser = std::make_shared<ScriptedWebBrowser>();
    static constexpr const char* start = "タップして物語をはじめる";
};

TEST(Title, WithoutAnAnswerANoticeLeadsBackToIt) {
    Visitor visitor;
    // Returns without sending onEndGenerateIdentify, so the title waits for an identity that does
    // not come and ends in the notice.
    NativeBridge::Method identify = [](const NativeArguments&) -> NativeValue { return {}; };
    visitor.Phone().Provide("Activity", "initializeBvRound", identify);
    visitor.WaitFor("通信エラー");
    EXPECT_EQ(visitor.Server().Count("user/gamestart"), 0);

    visitor.Phone().Provide("Activity", "initializeBvRound", [&](const NativeArguments&) -> NativeValue {
        visitor.Phone().Send("CoreManager", "onEndGenerateIdentify", "me");
        return {};
    });
    // The identity arrives this time, but an empty array in place of the status object has to lead
    // to the same notice.
    visitor.Server().SetData("user/statusmin", "[]");
    visitor.Tap("タイトルへ");
    // Both notices hold the same text, so without this second the next WaitFor could be satisfied
    // by the one just closed.
    visitor.Wait(1);
    visitor.WaitFor("通信エラー");
    visitor.Server().SetData("user/statusmin", R"({"nickname": "リリ"})");
    visitor.Tap("タイトルへ");
    visitor.WaitFor(Visitor::start);
    EXPECT_EQ(UserConfig::PlayerName.Get(), "リリ");
}

TEST(Title, BeginsOnAPhoneWithoutTheMakersServices) {
    Visitor visitor;
    for (auto [plugin, method] : {std::pair{"Activity", "initializeBvRound"},
                                  {"HalvoDID", "get"},
                                  {"OstrelCommonUserId", "get"},
                                  {"HalvoPushUtilities", "getInstanceID"}}) {
        visitor.Phone().Provide(plugin, method, [](const NativeArguments&) -> NativeValue {
            throw NativeError("there is no such service");
        });
    }
    visitor.WaitFor(Visitor::start);
    EXPECT_FALSE(visitor.TakeErrors().empty());
}

TEST(Title, TellsABannedPlayerWhyAndWhereToAsk) {
    Visitor visitor;
    // Set beforehand so that the empty value expected below shows that it was cleared, not that it
    // was never there.
    UserConfig::LastStoryTicketCode.Set("an older player's");
    visitor.Server().SetData("user/gamestart", R"({"friend_search_code": "ROSE7", "init_user_flg": 1,
                             "banned": {"notice_message": "ご利用を停止しています"}})");
    visitor.Server().SetData("user/statusmin", R"({"nickname": "リリ"})");
    visitor.WaitFor("ご利用を停止しています");
    visitor.WaitFor(Visitor::start);
    EXPECT_TRUE(visitor.Sees("ROSE7"));
    // The status offers a nickname, yet nothing of it may be stored for a banned player.
    EXPECT_EQ(UserConfig::PlayerName.Get(), "");
    EXPECT_EQ(UserConfig::LastStoryTicketCode.Get(), "");
    EXPECT_EQ(UserConfig::FriendSearchCode.Get(), "ROSE7");
    visitor.Picture("title-banned");
    visitor.Tap("_yes");
    visitor.ReachScene("BasicWebviewScene");
}

TEST(Title, AsksForTrackingWhereThePlatformWantsItAndGoesOnWithoutAnAnswer) {
    struct SilentPhone : ScriptedPhone {
        // Drops the callback without calling it, so the title has to go on by itself.
        void AskForTracking(std::function<void(int)>) override {}
    };
    Visitor visitor;
    auto phone = std::make_shared<SilentPhone>();
    phone->trackingStatus = 0;
    visitor.game.Keep<Platform>().attribution = phone;
    visitor.WaitFor("次の画面で許可をお願いします");
    EXPECT_EQ(visitor.Server().Count("user/gamestart"), 0);
    visitor.Tap("OK");
    visitor.WaitFor(Visitor::start, 90);
}

TEST(Terms, ThatNeverComeCanBeAskedForAgainOrRefused) {
    Visitor visitor(false);
    visitor.WaitFor("同意しない");
    // Nothing has called Loaded on the page, so the failure text has to come within these 61
    // seconds.
    visitor.WaitFor("ページを読み込めませんでした", 61);
    visitor.Tap("もう一度読み込む");
    visitor.Wait(1);
    EXPECT_FALSE(visitor.Sees("ページを読み込めませんでした"));
    // The page opened last is the one to report; after that the same 61 seconds must pass without
    // the failure text.
    visitor.browser->pages.back()->Loaded();
    visitor.Wait(61);
    EXPECT_FALSE(visitor.Sees("ページを読み込めませんでした"));
    EXPECT_FALSE(visitor.game.Keep<AppEvents>().asksForEnd);
    visitor.Tap("同意しない");
    visitor.Wait(1);
    EXPECT_TRUE(visitor.game.Keep<AppEvents>().asksForEnd);
    EXPECT_EQ(UserConfig::AgreeTeamOfService.Get(), "");
}

}  // namespace
