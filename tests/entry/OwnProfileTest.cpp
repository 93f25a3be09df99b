/*
 * Lets a Typist fill in fields and answer questions in the profile and the account transfer, and
 * compares three places afterwards: what the screen says, what the device keeps in UserConfig, and
 * what the server holds for the player. The transfer tests first build an OldPhone, which
 * registers a password and keeps the id, code and routes of its player. A second Typist then
 * starts on a copy of that server and takes the account over with EnterAccount. Between them they
 * cover refused input, answers that come late or fail, and traces that the former player must not
 * leave.
 */
#include <gtest/gtest.h>

#include <mutex>
#include <set>

#include "core/store/UserConfig.h"
#include "entry/DirectStart.h"
#include "entry/TeamOfServiceModal.h"
#include "localgame/Calendar.h"
#include "tests/journeys/Typist.h"
#include "tests/localgame/Caller.h"
#include "ui/OpenScene.h"
#include "ui/views/Picker.h"

using namespace rosarium;

namespace {

TEST(OwnProfile, NameIntroductionAndBirthdayAreEdited) {
    Typist player;
    // The button for the birthday is there only while none is set, as the end of this test shows,
    // so the day is taken away first.
    player.Server().Change([](localgame::Visit& visit) { visit.player.birthday.clear(); });
    player.Open("MyProfileScene");
    player.Picture("profile-own");

    player.Press("_nameEditButton");
    // Eight letters where six are allowed; this one is refused straight after the first yes.
    player.Type("_input", "ななもじのなまえ");
    player.Yes();
    player.Read("1文字以上6文字以内");
    player.Type("_input", "運営");
    // Length is no trouble here, so the first yes leads on to the question, and the word is
    // refused only after the second.
    player.Yes();
    player.Yes();
    player.Read("使用できない言葉");
    player.Picture("profile-edit");
    player.Type("_input", "つむぎ");
    player.Yes();
    player.Tap(engine::Vector2{20, 300});
    player.Wait(1);
    EXPECT_TRUE(player.Sees("この名前にしますか")) << "a tap beside the question is no answer";
    player.Yes();
    EXPECT_EQ(UserConfig::PlayerName.Get(), "つむぎ");
    player.Read("名前を変更しました");
    EXPECT_TRUE(player.Sees("つむぎ"));

    player.Press("_selfIntroButton");
    // Thirty full-width letters are worth sixty narrow ones, so 61 is just one too many.
    player.Type("_input", std::string(61, 'a'));
    player.Yes();
    player.Read("全角30文字以内で");
    player.Type("_input", Typist::markup);
    player.Yes();
    player.Yes();
    player.No();
    // Markup must be shown as the letters that were typed, and must not take effect as formatting.
    EXPECT_TRUE(player.Sees(Typist::markup));
    EXPECT_EQ(player.Player().introduction, Typist::markup);

    player.Press("_birthdayButton");
    player.Press("_dayButton");
    // Chooses entry 30 of the days, later than any February has. When the month then becomes 2,
    // the day must come down to 29, which is what is saved as "0229".
    player.Find("_select")->GetAbove<Picker>()->OnSelectedToggleExclusion(30);
    player.Press("_select");
    player.Choose("_monthButton", "2");
    player.Picture("profile-birthday");
    player.Press("_okButton");
    player.Tap(engine::Vector2{20, 300});
    player.Wait(1);
    EXPECT_TRUE(player.Sees("02月29日")) << "a tap beside the question does not undo the choice";
    player.Yes();
    player.Read("02月29日");
    EXPECT_EQ(player.Player().birthday, "0229");
    // A birthday can be given once; after that the button is gone.
    EXPECT_FALSE(player.Find("_birthdayButton"));

    player.Press("ステータス");
    player.Picture("profile-status");
    EXPECT_TRUE(player.Sees("22日目"));
}

TEST(OwnProfile, ABirthdayThatTheServerRefusesIsNotReportedAsSaved) {
    Typist player;
    player.Server().Change([](localgame::Visit& visit) { visit.player.birthday.clear(); });
    player.Open("MyProfileScene");
    player.Press("_birthdayButton");
    player.Choose("_monthButton", "2");
    player.Choose("_dayButton", "3");
    player.Press("_okButton");

    // The server has one by now, and takes no second.
    player.Server().Change([](localgame::Visit& visit) { visit.player.birthday = "0614"; });
    player.Yes();
    // The request did go out with the chosen day. It is the answer that must keep the page from
    // showing it and the server from losing the 14th of June.
    EXPECT_EQ(player.LastAsked("user/savebirthday").GetAsString("birthday"), "0203");
    EXPECT_TRUE(player.Find("_forceNoticeModal"));
    EXPECT_FALSE(player.Sees("02月03日"));
    EXPECT_EQ(player.Player().birthday, "0614");
    player.TakeErrors();
}

TEST(OwnProfile, WhoeverWasBornOnALeapDayHasABirthdayEachYear) {
    localgame::Caller player;
    player.server.Change([](localgame::Visit& visit) { visit.player.birthday = "0229"; });
    std::multiset<int64_t> birthdays;
    // 4 * 365 + 1 = 1461 days, a span that holds one leap day.
    for (int day = 0; day < 4 * 365 + 1; ++day) {
        player.server.PassTime(std::chrono::days(1));
        // The last four digits are month and day: 20240229 becomes 229.
        int64_t date = localgame::DayNumber(player.server.Now()) % 10000;
        // Asks only on the days around the end of February, which is enough to catch a bonus on
        // the 28th, the 29th or the first of March.
        if (date < 225 || date > 303) continue;
        size_t presents = player.server.GetPlayer().presents.size();
        player.User("birthday/bonus");
        // The bonus shows only as a present more than before. The multiset keeps repeated dates,
        // so a second bonus in one year would be noticed too.
        if (player.server.GetPlayer().presents.size() > presents) birthdays.insert(date);
    }
    // In the three common years the 28th takes the place of the 29th; in the leap year the 28th
    // brings nothing.
    EXPECT_EQ(birthdays, (std::multiset<int64_t>{228, 228, 228, 229}));
}

TEST(OwnProfile, OpensWithWhatCannotBeRead) {
    Typist player({.shape = Play::tablet});
    // Neither value is a date that can be read, and the list of presents is empty. The page must
    // open all the same and leave out the count of days.
    player.Server().SetData(localgame::Endpoint::User, "user/status",
                            R"({"created_at": "soon", "birthday": "3"})");
    player.Server().SetData(localgame::Endpoint::Master, "present/mst", "{}");
    player.Open("MyProfileScene");
    player.Press("ステータス");
    player.Picture("profile-tablet");
    EXPECT_TRUE(player.Sees("0/50"));
    EXPECT_FALSE(player.Sees("日目"));

    player.Open("TakeOverSettingScene");
    player.Wait(1);
    EXPECT_FALSE(player.Find("_appealMessage"));
    EXPECT_TRUE(player.Sees("未登録"));
}

// Gives the routes as text, so that two players can be compared whole with one comparison.
std::string RoutesOf(Typist& player) { return Json::Parse(player.Player().Stored().Text())["routes"].Text(); }

// The constructor plays through the whole visit to the settings and closes the game at its end.
// What is left is the folder with the server's data and the three values that later tests compare
// with.
struct OldPhone {
    engine::TemporaryFolder folder;
    std::string id, code, routes;

    OldPhone() {
        Typist player({.folder = folder.Path()});
        player.Open("TakeOverSettingScene");
        player.Wait(1);
        player.Picture("takeover-appeal");
        // The appeal lies over the page and has to go before anything can be typed.
        player.Press("_close");
        auto regist = [&](const char* password, const char* again) {
            player.Type("_inputPassword", password);
            player.Type("_inputPasswordConfirm", again);
            player.Press("_passwordRegistButton");
        };
        // Three letters, one fewer than the shortest password allowed. The last try below uses
        // eight, the longest.
        regist("abc", "abc");
        player.Read("4文字から8文字までにして");
        regist("rose1234", "rose");
        player.Read("一致しません");
        player.Picture("takeover-setting");
        regist("rose1234", "rose1234");
        player.Read("パネルミッションを達成");
        player.Press("コピー");
        // The id is taken the way a player would take it, from the clipboard after pressing copy.
        id = player.Phone().clipboard;
        code = player.Player().friend_search_code;
        routes = RoutesOf(player);
    }

    // Another device, with the same players on its server.
    JourneySetup NewPhoneIn(const std::filesystem::path& other) const {
        // Copies the server's data, so what the new phone does leaves the old folder as it was.
        // This must happen before a Typist starts in the new folder, which is why its result is
        // passed straight to the constructor.
        std::filesystem::copy(folder.Path() / "server", other / "server");
        return {.player = "newcomer", .folder = other};
    }
};

// Stops at the question whose account it is; the caller gives the answer.
void EnterAccount(Typist& player, const std::string& id, const char* password) {
    player.Type("_inputTakeOverID", id);
    player.Type("_inputPassword", password);
    player.Press("_takeOverButton");
}

TEST(TakeOver, BringsTheAccountAndLeavesNothingOfTheFormerPlayer) {
    std::string log;
    std::mutex logging;
    // Begins before the old phone does, so the log also covers the registering of the password.
    // Messages may come from several threads, hence the lock.
    engine::LogListener listener([&](auto, auto, std::string_view text) {
        std::scoped_lock lock(logging);
        log += text;
    });
    OldPhone old;
    engine::TemporaryFolder folder;
    Typist player(old.NewPhoneIn(folder.Path()));
    // Gives the newcomer a card and, below, settings on the device. Each of them must be gone
    // after the transfer.
    player.Server().Change([](localgame::Visit& visit) { visit.Grant(localgame::Reward{"card", "eito_5"}); });
    UserConfig::LastStoryTicketCode.Set("prologue_1");
    UserConfig::MyPageFrameCode.Set("moonlight");
    UserConfig::SetCompleteTicketResult("chapter_1", "{}");
    UserConfig::SetScenarioEventSecretEndIsOpen(0);
    player.Open("TakeOverScene");
    player.Picture("takeover");

    EnterAccount(player, old.id, "wrong");
    player.Read("IDまたはパスワードが違います");
    // A failed try must not touch anything on the device.
    EXPECT_EQ(UserConfig::LastStoryTicketCode.Get(), "prologue_1");
    std::string typed = old.id;
    for (char& sign : typed) sign = char(std::tolower(sign));
    // Small letters, spaces on both sides, one of them full-width, and a password in full-width
    // letters must all lead to the same account.
    EnterAccount(player, " " + typed + "　", "ｒｏｓｅ１２３４");
    EXPECT_TRUE(player.Sees("「ひより」さん"));
    player.Yes();
    player.Read("おかえりなさい");

    EXPECT_EQ(UserConfig::PlayerName.Get(), "ひより");
    EXPECT_EQ(UserConfig::FriendSearchCode.Get(), old.code);
    EXPECT_EQ(UserConfig::LastStoryTicketCode.Get(), "");
    EXPECT_EQ(UserConfig::MyPageFrameCode.Get(), "");
    EXPECT_EQ(UserConfig::GetCompleteTicketResult("chapter_1"), "");
    EXPECT_FALSE(UserConfig::GetScenarioEventSecretEndIsOpen(0));
    EXPECT_FALSE(Has(player.Player().cards, "eito_5"));
    EXPECT_EQ(RoutesOf(player), old.routes);
    // Shows that the routes hold something; two empty texts would be equal as well.
    EXPECT_NE(old.routes.find("sorei"), old.routes.npos);
    player.Open("MyProfileScene");
    EXPECT_TRUE(player.Sees(old.id) && player.Sees("06月14日"));
    player.Picture("profile-taken-over");
    player.Press("ステータス");
    EXPECT_TRUE(player.Sees("28,400G") && player.Sees("3,860") && player.Sees("6/50"));

    std::scoped_lock lock(logging);
    // The two searches below would also succeed on an empty log and then prove nothing.
    EXPECT_FALSE(log.empty());
    EXPECT_EQ(log.find("rose1234"), log.npos);
    EXPECT_EQ(log.find(old.id), log.npos);
}

TEST(TakeOver, LeadsFromTheTitleBackToItAndOnToHerHome) {
    constexpr auto start = "タップして物語をはじめる";
    OldPhone old;
    engine::TemporaryFolder folder;
    Typist player(old.NewPhoneIn(folder.Path()));
    // Consent is stored beforehand, so the title does not stop at the terms.
    UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);
    auto reachTitle = [&] { return player.Until([&] { return player.Sees(start); }, 60) && player.Settle(); };
    // Clears the scene that would be started directly, so the game goes from boot to the title.
    player.game.Keep<DirectStart>().scene.clear();
    OpenScene("BootScene");
    ASSERT_TRUE(reachTitle());
    EXPECT_FALSE(player.Sees(old.code));

    player.Tap("_takeOverButton");
    ASSERT_TRUE(player.ReachScene("TakeOverScene") && player.Settle());
    EnterAccount(player, old.id, "rose1234");
    player.Yes();
    player.Read("おかえりなさい");
    player.Tap("_backButton");
    ASSERT_TRUE(reachTitle());
    // The same check failed before the transfer. Now the title shows the code of the account that
    // was brought over.
    EXPECT_TRUE(player.Sees(old.code));

    player.Tap(start);
    ASSERT_TRUE(player.ReachScene("DownLoadingScene"));
    // This device has none of the packages yet, so an existing account still has to go through the
    // download and the movie.
    ASSERT_TRUE(player.Until([&] { return player.Find("_yes"); })) << "the question before the download";
    player.Wait(1);
    player.Yes();
    ASSERT_TRUE(player.Until([&] { return player.Sees("スキップ"); })) << "the opening movie";
    player.Wait(0.5);
    player.Press("スキップ");
    player.Press("はい");
    ASSERT_TRUE(player.Until([&] { return player.Find("_nextButton"); }));
    player.Tap("_nextButton");
    ASSERT_TRUE(player.ReachScene("MyPageScene") && player.Settle()) << "neither name entry nor prologue";
    EXPECT_EQ(UserConfig::PlayerName.Get(), "ひより");
    EXPECT_EQ(player.Player().friend_search_code, old.code);
    EXPECT_EQ(RoutesOf(player), old.routes);
}

TEST(TakeOver, WhoseAnswerNeverCameIsNoticedAtTheTitle) {
    OldPhone old;
    engine::TemporaryFolder folder;
    Typist player(old.NewPhoneIn(folder.Path()));
    UserConfig::AgreeTeamOfService.Set(TeamOfServiceModal::keyword);
    UserConfig::LastStoryTicketCode.Set("prologue_1");
    UserConfig::MyPageFrameCode.Set("moonlight");
    player.Open("TakeOverScene");
    EnterAccount(player, old.id, "rose1234");

    // Holds only the exchange that carries out the transfer, so the device does not learn how it
    // ended.
    player.Line().holdsBack = [](const engine::HttpRequest& request) {
        return std::ranges::count(Line::ActionsOf(request), "takeover/exec") > 0;
    };
    player.Tap("_yes");
    player.Tap("_yes");
    ASSERT_TRUE(player.Until([&] { return player.Line().IsHolding(); }));
    // Without the answer, nothing on the device has been reset yet.
    ASSERT_EQ(UserConfig::LastStoryTicketCode.Get(), "prologue_1");
    OpenScene("TitleScene");

    // The title must find out by itself that the server now has another player here, and do the
    // reset that was missed.
    ASSERT_TRUE(player.Until([&] { return player.Sees(old.code); }, 60));
    // The transfer was carried out once and is not sent again.
    EXPECT_EQ(player.Server().Count("takeover/exec"), 1);
    EXPECT_EQ(UserConfig::PlayerName.Get(), "ひより");
    EXPECT_EQ(UserConfig::LastStoryTicketCode.Get(), "");
    EXPECT_EQ(UserConfig::MyPageFrameCode.Get(), "");
}

TEST(TakeOver, ResetsTheDeviceEvenWhenTheNextRequestFails) {
    OldPhone old;
    engine::TemporaryFolder folder;
    Typist player(old.NewPhoneIn(folder.Path()));
    UserConfig::LastStoryTicketCode.Set("prologue_1");
    player.Open("TakeOverScene");
    EnterAccount(player, old.id, "rose1234");
    // Set after the account is entered, so the transfer itself succeeds and only the request for
    // the status that follows it fails.
    player.Server().Disturb("user/statusmin", {.status = "0004"});
    player.Yes();
    EXPECT_TRUE(player.Find("_forceNoticeModal"));
    // The former player's settings go as soon as the transfer has succeeded, whatever becomes of
    // the next request.
    EXPECT_EQ(UserConfig::LastStoryTicketCode.Get(), "");
    player.TakeErrors();
}

}  // namespace
