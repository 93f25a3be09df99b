/*
 * Opens the menu from the header and follows its buttons to other scenes, a message or the login
 * stamps. MenuJourney prepares the counts on the server and creates the header; each test then
 * sets what it needs, calls OpenMenu and taps by the words on the buttons.
 */
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/IUIManager.h"
#include "core/services/UserBadge.h"
#include "core/store/TicketProgression.h"
#include "tests/journeys/Journey.h"
#include "ui/shell/MenuPopup.h"

using namespace rosarium;

namespace {

// A screen with a header, and its menu open.
struct MenuJourney : Journey {
    explicit MenuJourney(Vector2 shape = phone) : Journey(shape) {
        Idle();
        // Set before the header is created. 250 is the count that has to appear as "99+".
        Server().SetData("user/badge", R"({"present": 3, "panelmission_present": 12, "friend": 250})");
        (void)game.AllRoutines().Start(game.LastingRoot(), UIManager::Instance().CreateHeaderFooter());
        Wait(1);
    }
    void Opens(const std::string& scene) {
        // There may be no history yet, so the pointer is tested before the name.
        Until([&] {
            auto* last = AppSceneManager::Instance().GetLastSceneHistory();
            return last && last->sceneName == scene;
        });
        Wait(1);
    }
    void OpenMenu() {
        Tap("_menuButton");
        Wait(1);
    }
};

TEST(MenuPopup, ShowsWhatWaitsAndLeadsThere) {
    for (auto [name, shape] : Play::shapes) {
        MenuJourney journey(shape);
        // The tall phone gets no stamps here, so the menu is tried with and without them.
        if (shape != Play::tallPhone) MenuPopup::Instance().SetLoginstamp([]() -> Routine<> { co_return; });
        journey.OpenMenu();
        journey.Picture(std::string("menu-") + name);
        for (const char* badge : {"3", "12", "99+"}) EXPECT_TRUE(journey.Sees(badge)) << badge;
        // Changed while the menu is open: the badge has to follow without opening it again.
        CoreManager::Instance().UserBadge().Friend.Set(0);
        EXPECT_FALSE(journey.Sees("99+"));

        journey.Tap("お知らせ");
        journey.Opens("NoticeScene");
        EXPECT_FALSE(journey.Sees("設定・ヘルプ")) << "the menu goes with its screen";
    }
}

TEST(MenuPopup, KeepsThePartnerWhileAStoryIsOpen) {
    MenuJourney journey;
    TicketProgression{.ChapterCode = "c1", .TicketCode = "t1"}.Save();
    journey.OpenMenu();
    journey.Tap("パートナーを選ぶ");
    journey.Wait(1);
    EXPECT_TRUE(journey.Sees("読みかけの物語"));
    journey.Picture("menu_partner_suspended");
    journey.Tap("閉じる");
    journey.Wait(1);
    // The menu is still open after the message was closed, so the same button can be tapped again
    // and now leads on.
    TicketProgression::Remove();
    journey.Tap("パートナーを選ぶ");
    journey.Opens("ChangePartnerScene");
}

TEST(MenuPopup, ComesBackAfterTheLoginStamps) {
    MenuJourney journey;
    bool goesOn = false;
    MenuPopup::Instance().SetLoginstamp(nullptr);
    journey.OpenMenu();
    journey.Tap("ログインスタンプを見る");
    journey.Wait(1);
    EXPECT_TRUE(journey.Sees("プロフィール")) << "without stamps the button is there, and does nothing";
    // Runs until goesOn is set, which holds the stamps open long enough to see that the menu is
    // hidden meanwhile.
    MenuPopup::Instance().SetLoginstamp([&]() -> Routine<> { co_await Until([&] { return goesOn; }); });
    journey.Tap("ログインスタンプを見る");
    journey.Wait(1);
    EXPECT_FALSE(journey.Sees("プロフィール"));
    goesOn = true;
    journey.Wait(1);
    EXPECT_TRUE(journey.Sees("プロフィール"));
}

}  // namespace
