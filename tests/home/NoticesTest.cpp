/*
 * Walks through the notices, the event list and the settings as a player would, against the
 * journey's own server. Replies are set or disturbed before the scene that asks for them is
 * opened. What a web page shows is not in the game's own labels, so the tests put a script into
 * the page and wait for its answer. Other checks count requests, read the stored settings or look
 * at the calls made to the phone.
 */
#include <gmock/gmock.h>

#include <thread>

#include "assets/sound/SoundVolume.h"
#include "core/store/UserConfig.h"
#include "engine/input/Slider.h"
#include "foundations/LanguageManager.h"
#include "home/News.h"
#include "localgame/Player.h"
#include "tests/home/HomeVisitor.h"
#include "ui/services/QVWebViewObject.h"

using namespace rosarium;

namespace {

// Searches below each root in turn and gives the first page found, or null if none is open. The
// tests also use the null to see that a page has gone.
QVWebViewObject* ShownPage(Journey& journey) {
    for (Node* root : journey.game.Roots())
        if (auto* page = root->GetBelow<QVWebViewObject>()) return page;
    return nullptr;
}

// What the page itself says that it shows.
std::string TextOfPage(Journey& journey) {
    QVWebViewObject* page = ShownPage(journey);
    if (!page) return "";
    // Shared with the handler, which stays subscribed after this function returns. A late answer
    // then still writes to a living string.
    auto text = std::make_shared<std::string>();
    // Clears what was subscribed under this page's key, such as the handler of an earlier call,
    // before the new one takes its place.
    page->onJS.Unsubscribe(*page);
    page->onJS.Subscribe(*page, [text](const std::string& said, const std::string&) { *text = said; });
    // The prefix keeps the answer from being empty even if the page is blank, as the loop below
    // takes an empty text for no answer yet.
    page->EvaluateJS("CallFromJS('page: ' + document.body.innerText);");
    // Each try runs one frame and gives the browser 10 ms of real time. A page that stays silent
    // ends the loop after 1000 tries, at least 10 seconds, with an empty text.
    for (int tries = 0; text->empty() && tries < 1000; ++tries) {
        journey.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return *text;
}

// Needs a scene with a "_list" to be open, since the result of Find is used unchecked. The marks
// are told from the rows' other images by their node's name.
int NewMarks(Journey& journey) {
    auto images = journey.Find("_list")->GetAllBelow<Image>();
    return int(
        std::ranges::count_if(images, [](Image* image) { return image->GetNode().Name() == "_newMark"; }));
}

TEST(Notices, APostIsReadOnceAndLosesItsMarkOnAllTabs) {
    HomeVisitor she(JourneySetup{});
    she.Open("NoticeScene");
    she.Picture("news-list");
    int unread = NewMarks(she);
    she.Tap(*she.Find("_tabs")->Children()[2]);
    she.Wait(0.5);
    EXPECT_FALSE(she.Sees("庭園だより"));
    // The post is opened twice, but only the first time may send "news/read", as the count below
    // shows.
    for (int times = 0; times < 2; ++times) {
        she.Press("機種変更の前に、引き継ぎの準備を");
        EXPECT_THAT(TextOfPage(she), testing::HasSubstr("準備のしかた"));
        she.Press("閉じる");
    }
    EXPECT_EQ(she.Server().Count("news/read"), 1);
    she.Press("すべて");
    EXPECT_EQ(NewMarks(she), unread - 1);
    // Opening the scene anew shows that the mark is gone for good, and not just from the rows that
    // were on display.
    she.Open("NoticeScene");
    EXPECT_EQ(NewMarks(she), unread - 1);
}

TEST(Notices, PersonalOnesAreShownAsTheyWereWritten) {
    HomeVisitor she(JourneySetup{});
    // The body holds both kinds of quotes, a line break and a backslash, which are the characters
    // that would end or alter a string in a script. "soon" starts tomorrow and must stay hidden,
    // so "key" is the newest to be shown.
    she.Server().SetData("privatenews/list", R"({"posts": [
        {"private_news_cd": "old", "title": "むかしの", "started_at": "{day-3}"},
        {"private_news_cd": "soon", "title": "あしたの", "started_at": "{day+1}"},
        {"private_news_cd": "key", "title": "お部屋の鍵", "started_at": "{day}", "body": "<p>'鍵'と\"錠\"\n\\です</p>"}]})");
    she.Open("PrivateNoticeScene");
    she.Picture("private-notices");
    EXPECT_TRUE(she.Sees("ひよりさま"));
    EXPECT_FALSE(she.Sees("あしたの"));
    EXPECT_EQ(she.TextOf("_headline"), "お部屋の鍵");
    she.Press("お部屋の鍵");
    // The line break comes back as one space, because HTML folds white space in running text.
    EXPECT_THAT(TextOfPage(she), testing::HasSubstr("'鍵'と\"錠\" \\です"));
    EXPECT_EQ(she.LastAsked("privatenews/read").GetAsString("private_news_cd"), "key");
    she.Press("閉じる");
    EXPECT_FALSE(ShownPage(she));
}

TEST(Notices, TheFirstPersonalOneIsAsOldAsHerStay) {
    for (auto player : {"newcomer", "regular"}) {
        HomeVisitor she(JourneySetup{.player = player});
        she.Open("PrivateNoticeScene");
        // The expected text is made with the same function as the notices use, so this checks
        // which date is taken and not how it is written. Two players guard against a fixed date.
        EXPECT_EQ(she.TextOf("_date"), home::PublishDateString(she.Server().GetPlayer().created_at));
    }
}

TEST(Notices, APageThatDoesNotComeSaysSo) {
    HomeVisitor she(JourneySetup{});
    // Only the page's address fails. The list still loads, so there is a row to tap.
    she.Server().Disturb("web/news/", {.httpStatus = 500});
    she.Open("NoticeScene");
    she.Tap("機種変更の前に、引き継ぎの準備を");
    EXPECT_TRUE(she.Until([&] { return she.Sees(Localize("WEBVIEW_FAILED")); }));
    she.Press("閉じる");
    EXPECT_FALSE(she.HasDialog());
}

TEST(EventList, ShowsTheBannersOfTheRunningEvents) {
    HomeVisitor she(JourneySetup{});
    she.Open("MyPageScene");
    she.ClosePopups();
    ASSERT_TRUE(she.GoesTo("イベント", "EventTopScene"));
    she.Wait(1);
    for (auto title : {"物語イベント\n「星灯りの夜会」", "収集イベント\n「薔薇のお茶会」",
                       "投票イベント\n「宵月総選挙」"}) {
        Node* row = she.Find(title);
        ASSERT_TRUE(row) << title;
        // The title is only a label within the row. The way leads up to the row's button and from
        // there down to its picture, whose sprite shows that the image has arrived.
        EXPECT_TRUE(row->GetAbove<Button>()->GetNode().Find("_image")->Get<Image>()->GetSprite()) << title;
    }
}

TEST(EventList, FiltersByTabAndOpensWithoutThePromotionServer) {
    HomeVisitor she(JourneySetup{});
    she.Open("EventTopScene");
    she.Wait(1);
    she.Picture("event-list");
    EXPECT_TRUE(she.Sees("月夜の手紙"));
    she.Press("その他");
    EXPECT_FALSE(she.Sees("月夜の手紙"));
    she.Press("ガチャ");
    she.Picture("event-list-draws");
    EXPECT_TRUE(she.GoesTo("月下の\n薔薇ガチャ", "GachaScene"));

    // With this server failing, its row is missing from the list, but the other rows must still be
    // there and lead on.
    she.Server().Disturb("promotion/", {.httpStatus = 500});
    she.Open("EventTopScene");
    EXPECT_FALSE(she.Sees("月夜の手紙"));
    she.Press("その他");
    EXPECT_TRUE(she.GoesTo("四人の本編を配信中！\nまずは試し読みから", "ChangePartnerScene"));
}

TEST(SettingsAndHelp, EveryRowLeadsSomewhereAndBack) {
    HomeVisitor she(JourneySetup{});
    she.Open("ConfigHelpScene");
    she.Picture("settings-and-help");
    // The row to tap, and words that its page must contain.
    std::pair<const char*, const char*> pages[] = {{"ヘルプ", "親密度と結末"},
                                                   {"お問い合わせ", "お問い合わせ"},
                                                   {"未成年・保護者の方へ", "保護者"},
                                                   {"ご意見・ご要望", ""},
                                                   {"利用規約", "第一条"},
                                                   {"プライバシーポリシー", "お預かりするもの"},
                                                   {"売買についてのご注意", "禁止"},
                                                   {"資金決済法に基づく表示", "ジェム"},
                                                   {"著作権について", "ご遠慮"},
                                                   {"権利表記", "フィクション"},
                                                   {"ライセンス", "FreeType"},
                                                   {"クレジット", "出演"}};
    for (auto [row, words] : pages) {
        // Stops the test on failure, as each later row can only be tapped from the settings scene.
        ASSERT_TRUE(she.GoesTo(row, "BasicWebviewScene")) << row;
        EXPECT_THAT(TextOfPage(she), testing::HasSubstr(words)) << row;
        ASSERT_TRUE(she.GoesTo("_backButton", "ConfigHelpScene")) << row;
    }
    // Without a browser the phone still records the call, and a message appears that has to be
    // closed before the next row.
    she.Phone().hasBrowser = false;
    she.Press("公式サイト");
    EXPECT_THAT(she.Phone().calls, testing::Contains(testing::HasSubstr("web/official/index.html")));
    she.Press("閉じる");  // of the message that no browser opens
    she.Press("データ引き継ぎ");
    EXPECT_TRUE(AppSceneManager::Instance().GetSceneHistory("TakeOverSettingScene"));
}

TEST(SettingsAndHelp, StoresEachChangeAtOnce) {
    HomeVisitor she(JourneySetup{});
    she.Open("ConfigHelpScene");
    she.Press("設定");
    auto choose = [&](const char* setting, const char* side) {
        she.Tap(*she.Find(setting)->Find(side)), she.Wait(0.5);
    };
    // Choosing the same side twice must leave it off. A button that merely toggled would have
    // turned it on again.
    for (int times = 0; times < 2; ++times) choose("_effect", "_off");
    she.Drag(*she.Find("_voiceSlider"), {200, 0});
    she.Picture("settings");
    EXPECT_FALSE(UserConfig::MinigameEffectFlg.Get());
    // A neighbouring setting must not change along with the one that was chosen.
    EXPECT_TRUE(UserConfig::StaminaPushNotificationFlg.Get());
    EXPECT_NEAR(CoreManager::Instance().Sound().Volume().Voice(), 1, 0.01);

    she.Press("閉じる");
    she.Press("設定");
    // Opening the dialog again must show the stored value without writing a default over it.
    EXPECT_FALSE(UserConfig::MinigameEffectFlg.Get());
    choose("_effect", "_on");
    EXPECT_TRUE(UserConfig::MinigameEffectFlg.Get());
}

}  // namespace
