/*
 * Plays the game through the Actions fixture and checks what named actions do, started directly or
 * sent as messages by a web page. Run starts an action on the current scene's Canvas, Say lets the
 * newest scripted page send one, and both then let 1.5 seconds pass so that scene changes can
 * finish. The server, the platform and the scene history are shared by the game and the test. So a
 * test first sets answers or failures, then acts, and then reads request counts, page scripts and
 * the last recorded scene.
 */
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/AppSceneManager.h"
#include "core/CoreManager.h"
#include "core/net/WWWClientConf.h"
#include "engine/input/Input.h"
#include "tests/events/MasterRewriter.h"
#include "tests/journeys/Journey.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"
#include "ui/actions/ActionRunner.h"
#include "ui/services/BasicWebview.h"
#include "ui/services/QVWebViewObject.h"

using namespace rosarium;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Actions : public testing::Test {
  protected:
    // The scripted browser goes in before any page is opened, so the pages the game asks for turn
    // up in browser->pages, where Page() looks.
    Actions() {
        journey.PlayUnseen();
        journey.game.Keep<Platform>().browser = browser;
        journey.Idle();
        journey.Wait(1);
    }
    // The result is what ActionRunner::Run gives at once, before the wait. It tells whether the
    // action was carried out, not where the game stands 1.5 seconds later; for that, look at
    // LastRecorded or journey.Scene().
    bool Run(const char* name, const char* params = "{}") {
        ActionRunner::Parameter action(name);
        action.Param = Json::Parse(params);
        bool isThere = ActionRunner::Run(action, *journey.game.SceneRoot().GetBelow<Canvas>());
        journey.Wait(1.5);
        return isThere;
    }
    // An empty history gives an empty string, so a comparison fails instead of reading through
    // null.
    std::string LastRecorded() {
        auto* last = AppSceneManager::Instance().GetLastSceneHistory();
        return last ? last->sceneName : "";
    }
    // A page must have been opened before, since back() of an empty container is undefined. The
    // lookup is fresh on each call, so after another webview action this can be a different page.
    ScriptedPage& Page() { return *browser->pages.back(); }
    // The page on the screen says this, and everything that follows happens.
    void Say(const std::string& message) {
        Page().Say(message);
        journey.Wait(1.5);
    }

    // Declared before journey, so it is built first and destroyed after it. The constructor shares
    // it with the platform.
    std::shared_ptr<ScriptedWebBrowser> browser = std::make_shared<ScriptedWebBrowser>();
    Journey journey;
};

TEST_F(Actions, OpenScreensWhereTheySay) {
    // Rows that leave out tab and code still check them, as 0 and empty. The ticketexchange row
    // passes the text "1" and expects tab 0, while change_partner passes no tab at all and expects
    // -1.
    struct Case {
        const char* name;
        const char* params;
        const char* scene;
        int64_t tab = 0;
        std::string code = {};
    };
    const Case cases[] = {
        {"gacha", R"({"tab": 1, "code": "g01"})", "GachaScene", 1, "g01"},
        {"ticketexchange", R"({"tab": "1"})", "TicketExchangeScene"},
        {"combinedsale", "null", "CombinedsaleScene"},
        {"change_partner", "{}", "ChangePartnerScene", -1},
    };
    for (auto& [name, params, scene, tab, code] : cases) {
        EXPECT_TRUE(Run(name, params));
        EXPECT_EQ(LastRecorded(), scene);
        auto place = AppSceneManager::GetArgument().As<ScreenPlace>();
        // Must stop the test here, because the next lines read through place.
        ASSERT_TRUE(place) << name;
        EXPECT_EQ(place->tab, tab);
        EXPECT_EQ(place->code, code);
    }
    // None of these names may be opened through "any". The scene has to stay as it was and the
    // input has to be on again, or the player could tap nothing any more.
    std::string scene = journey.Scene();
    for (const char* name : {"no such scene", "Header", "DebugScene", "../layouts/GachaScene"}) {
        EXPECT_FALSE(Run("any", JsonValue{{"name", name}}.Text().c_str()));
        EXPECT_EQ(journey.Scene(), scene);
        EXPECT_TRUE(journey.game.Keep<Input>().IsOn());
    }
    EXPECT_FALSE(Run("no such action"));
    EXPECT_THAT(journey.TakeErrors(),
                testing::Contains(HasSubstr("[no such action]のアクションの実行に失敗しました")));
}

TEST_F(Actions, TheMovieEndsAtTheTitle) {
    // The players have to be there before the movie scene opens. Nothing is tapped afterwards: the
    // end of the movie itself leads on to the title.
    journey.game.Keep<Platform>().movies = std::make_shared<ScriptedMoviePlayers>();
    Run("any", R"({"name": "movie"})");
    journey.ReachScene("TitleScene");
}

TEST_F(Actions, EnterEventsThatAreThere) {
    auto enter = [&](const char* name, const char* code) {
        Run(name, JsonValue{{"code", code}}.Text().c_str());
        return LastRecorded();
    };
    struct Case {
        const char* name;
        const char* code;
        const char* scene;
    };
    for (auto [name, code, scene] :
         {Case{"scenarioevent_ranking", "star_soiree", "EventScenarioEventCharaRankingScene"},
          {"scenarioevent_minigame", "star_soiree", "EventScenarioEventTopScene"},  // she takes no part yet
          {"collectevent_mypage", "rose_tea", "EventCollectEventChangePartnerScene"}}) {  // nor has a partner
        EXPECT_EQ(enter(name, code), scene) << name;
        EXPECT_TRUE(journey.game.Keep<Input>().IsOn());
    }
    // The same action with the same code led to EventScenarioEventTopScene above; entry_flg 1 is
    // all that changed.
    journey.Server().SetData("event/user/status", R"({"entry_flg": 1})");
    EXPECT_EQ(enter("scenarioevent_minigame", "star_soiree"), "EventScenarioEventMinigameTopScene");

    // Others are over, as the list or the server tells by now.
    MasterRewriter().Rewrite(journey.Server(), "collect/mst", "\"moon_vote\"", "\"next_vote\"");
    // The two events end in different ways: moon_vote is no longer in the rewritten collect/mst,
    // while for star_soiree the status request is answered with 3001.
    journey.Server().Disturb("event/user/status", {.status = "3001"});
    for (auto [name, code] :
         {std::pair{"electevent_mypage", "moon_vote"}, {"scenarioevent_friend", "star_soiree"}}) {
        // Starting from a known scene shows that the event's scene was never recorded. The second
        // round would otherwise begin at the title, where the first one ended.
        OpenScene("ShopScene");
        journey.Wait(1.5);
        EXPECT_EQ(enter(name, code), "ShopScene");
        EXPECT_TRUE(journey.Sees("このイベントは終了しました"));
        journey.Tap("タイトルへ");
        journey.ReachScene("TitleScene");
    }
}

// The page that lets her vote shows what comes of it, and may then open the history.
TEST_F(Actions, VoteWithTickets) {
    // Counted beforehand, so that the one request the vote adds can be told from those made while
    // the game started.
    int asked = journey.Server().Count("user/statusmin");
    journey.Server().SetData("collect/item/use", "{}");
    Run("collectevent_election", R"({"code": "c1", "item_count": 3})");
    EXPECT_EQ(journey.Server().Count("user/statusmin"), asked + 1) << "for the present list of events";
    EXPECT_THAT(journey.Server().Requests().back().data, AllOf(HasSubstr("\"c1\""), HasSubstr("3")));
    EXPECT_TRUE(journey.game.Keep<Input>().IsOn());
    // From here on the server refuses the vote, and the player has to be told so.
    journey.Server().Disturb("collect/item/use", {.status = "3110"});
    Run("collectevent_election", R"({"code": "c1", "item_count": 3})");
    EXPECT_TRUE(journey.Sees("参加情報を確認できません"));
}

TEST_F(Actions, TwoQuickMessagesOfTheElectionPageSpendOnce) {
    // Messages write their strings in single quotes. 'visible':1 keeps the page on the screen, so
    // it can send the next vote.
    const std::string vote =
        "{'name':'collectevent_election','params':{'code':'c1','item_count':3},'visible':1}";
    journey.Server().SetData("collect/item/use", "{}");
    Run("webview", JsonValue{{"url", journey.Server().Url("web/election")}}.Text().c_str());
    Page().Loaded();
    // Sent without the wait that Say adds, so the second message comes while the first is still
    // being handled. The two make one request; the third, sent after the wait, makes the second.
    Page().Say(vote);
    Say(vote);
    EXPECT_EQ(journey.Server().Count("collect/item/use"), 1);
    Say(vote);
    EXPECT_EQ(journey.Server().Count("collect/item/use"), 2);
}

TEST_F(Actions, ComeFromPagesOfTheSite) {
    std::string site = journey.Server().Url("web/");
    Run("webview", JsonValue{{"title", "お知らせ"},
                             {"url", site + "news"},
                             {"storage", {{"_key", "name"}, {"_value", "'O'Hara\\"}}}}
                       .Text()
                       .c_str());
    EXPECT_TRUE(journey.Sees("お知らせ"));
    EXPECT_THAT(Page().loads, ElementsAre(site + "news"));
    Page().Loaded();
    journey.Frame();
    // Scripts that carry data first ask where they are, so they do nothing on a page that has
    // meanwhile moved to another origin. The _platform line carries no such check.
    const std::string ifStillThere = "if (location.origin == '" + OriginOf(site) + "') { ";
    // Quotes and backslashes in the stored value are written as \x27 and \x5c. Left as they are,
    // the quote in O'Hara would end the script's string early.
    EXPECT_THAT(Page().scripts,
                ElementsAre("window.localStorage.setItem('_platform', 'gl');",
                            ifStillThere + R"(window.localStorage.setItem('name', '\x27O\x27Hara\x5c'); })"));

    // An unknown action, a message cut short and 100,000 opening braces, which could exhaust the
    // stack of a parser that recurses without a limit. The page has to outlive all three.
    Say("{'name':'no such action'}");
    Say("{'name':");
    Say(std::string(100'000, '{'));
    EXPECT_TRUE(Page().visible);
    journey.TakeErrors();

    journey.Server().SetData("user/status", R"({"motto": "it's 100% %41"})");
    Page().scripts.clear();
    Say("{'name':'api','visible':1,'params':{'user_api_list':["
        "{'api_name':'user/status','callback':'show'},{'api_name':'user/badge','callback':''}]}}");
    // The answer is percent-decoded on its way: %41 becomes A, while the % before a space stays.
    // Its quotes are escaped after that, so they cannot end the string given to show. The single
    // entry also shows that user/badge adds no script.
    EXPECT_THAT(Page().scripts,
                ElementsAre(ifStillThere + R"(show('{\x22motto\x22:\x22it\x27s 100% A\x22}'); })"));

    ISoundSubSystem& sound = CoreManager::Instance().Sound();
    Say("{'name':'bgm','params':{'code':'1002'}}");
    EXPECT_TRUE(sound.IsPlaying(SoundChannelKind::Bgm, "BUILDIN_BGM/1002"));
    EXPECT_FALSE(Page().visible) << "it did not ask to stay";

    // A link has led elsewhere.
    Page().url = "https://elsewhere.example/";
    Page().scripts.clear();
    Page().Loaded();
    journey.Frame();
    EXPECT_THAT(Page().scripts, ElementsAre("window.localStorage.setItem('_platform', 'gl');"));
    // The same message is ignored while the page is elsewhere and works once its address is back
    // on the site. What counts is where the page is now, not where it was opened.
    Say("{'name':'gacha'}");
    EXPECT_EQ(LastRecorded(), "BasicWebviewScene");
    Page().url = site + "news";
    Say("{'name':'gacha'}");
    EXPECT_EQ(LastRecorded(), "GachaScene");
}

TEST_F(Actions, AServerByHttpsHasNoPagesByHttp) {
    std::string news = journey.Server().Url("web/news");
    Run("webview", JsonValue{{"url", news}}.Text().c_str());
    auto* page = journey.game.SceneRoot().GetBelow<QVWebViewObject>();
    EXPECT_TRUE(page->MayAct(OriginOf(news)));
    // The page and the origin stay the same and just the server's address changes, so MayAct has
    // to go by the address set at the time of the call.
    WWWClientConf::Instance().SetApiUrl("https://game.example/");
    EXPECT_FALSE(page->MayAct(OriginOf(news)));
}

TEST_F(Actions, APageHandsOnNoRights) {
    std::string site = journey.Server().Url("web/");
    // Both rounds start from a page of the site. The page it opens gets the storage either way,
    // but may start gacha only if it lies on the site itself.
    for (const std::string& next : {site + "more", std::string("https://elsewhere.example/")}) {
        Run("webview", JsonValue{{"url", site + "news"}}.Text().c_str());
        Say("{'name':'webview','params':{'url':'" + next + "','storage':{'_key':'code','_value':'moon'}}}");
        // Page() now means the page that was just opened, whose single load is next.
        EXPECT_THAT(Page().loads, ElementsAre(next));
        Page().Loaded();
        journey.Frame();
        EXPECT_THAT(Page().scripts,
                    testing::Contains(HasSubstr("window.localStorage.setItem('code', 'moon');")));
        Say("{'name':'gacha'}");
        EXPECT_EQ(LastRecorded(), next.starts_with(site) ? "GachaScene" : "BasicWebviewScene");
    }
}

TEST_F(Actions, AnAnswerIsOnlyForThePageThatAsked) {
    Run("webview", JsonValue{{"url", journey.Server().Url("web/news")}}.Text().c_str());
    Page().Say(
        "{'name':'api','visible':1,'params':{'user_api_list':[{'api_name':'user/"
        "status','callback':'show'}]}}");
    // Without isBusy the frame ends while the request is still under way, so the address can
    // change before the answer comes. It is put back for the wait that follows.
    auto isBusy = std::exchange(journey.isBusy, nullptr);
    journey.Frame();  // asks, and does not wait for the answer
    journey.isBusy = isBusy;
    Page().url = "https://elsewhere.example/";
    journey.Wait(1);
    // One request was made, so the empty scripts mean that the answer was dropped, not that
    // nothing was asked.
    EXPECT_EQ(journey.Server().Count("user/status"), 1);
    EXPECT_THAT(Page().scripts, testing::IsEmpty());
}

TEST_F(Actions, AStoryLeadsBackToItsPage) {
    std::string site = journey.Server().Url("web/");
    Run("webview", JsonValue{{"title", "予告"}, {"url", site + "trailer"}}.Text().c_str());
    Say("{'name':'playstory','params':{'code':'rehearsal','end_id':4,'redirect':"
        "{'redirect_name':'webview','redirect_params':{'url':'.evil.example/'}}}}");
    auto story = AppSceneManager::GetArgument().As<SimpleStoryParam>();
    ASSERT_TRUE(story);
    EXPECT_EQ(story->storyTicketCode, "rehearsal");
    // Stands in for playing the story to its end.
    story->doneCallback();
    journey.Wait(1.5);
    // The slash between origin and address matters: joined without it, ".evil.example/" would
    // become part of the host name and lead to another site.
    EXPECT_THAT(Page().loads, ElementsAre(OriginOf(site) + "/.evil.example/"));
    // The redirect names no title, so the one of the page that started the story is kept.
    EXPECT_TRUE(journey.Sees("予告"));
    // These lead nowhere.
    for (const char* redirect : {"", "se"}) {
        Run("webview", JsonValue{{"url", site + "trailer"}}.Text().c_str());
        Say(
            fmt::format("{{'name':'playstory','params':{{'code':'rehearsal','end_id':4,'redirect':{{'"
                        "redirect_name':'{}'}}}}}}",
                        redirect));
        AppSceneManager::GetArgument().As<SimpleStoryParam>()->doneCallback();
        journey.Wait(1.5);
        EXPECT_EQ(LastRecorded(), "MyPageScene") << redirect;
    }
    // Away from a page there is nothing to go back to.
    Run("itembox");
    EXPECT_FALSE(Run("playstory", R"({"code": "t1", "end_id": 3})"));
    journey.TakeErrors();
}

TEST_F(Actions, AreSentByARealPage) {
    // Replaces the scripted browser, so Page() is of no use in this test and the page is looked up
    // in the scene instead.
    journey.game.Keep<Platform>().browser = MakeDesktopWebBrowser(journey.game.Keep<Platform>().folders);
    Run("round", R"({"code": "moonlight_letters", "title": "月夜の手紙"})");
    auto* page = journey.game.SceneRoot().GetBelow<QVWebViewObject>();
    ASSERT_TRUE(page);
    page->EvaluateJS("CallFromJS(`{'name':'gacha','params':{'tab':1},'visible':1}`)");
    // A real page answers in its own time, so this sleeps between frames instead of using
    // journey.Wait. It gives up after 2,000 rounds of 10 ms, about 20 seconds.
    for (int ms = 0; LastRecorded() != "GachaScene" && ms < 20000; ms += 10) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        journey.Frame();
    }
    EXPECT_EQ(LastRecorded(), "GachaScene");
}

TEST_F(Actions, TheInquiryFormCanAskNothing) {
    BasicWebview::ChangeSceneToContactUS([] { OpenScene("MyPageScene"); });
    EXPECT_FALSE(journey.input.IsOn()) << "another tap would take her elsewhere before it comes";
    journey.Wait(1.5);
    EXPECT_THAT(Page().loads, ElementsAre(journey.Server().Url("web/contact_us/?id=unidentified_user")));
    // The form lies on the server's own site, where other pages may start gacha. Here the message
    // must change nothing, so the address alone does not give the right.
    Say("{'name':'gacha'}");
    EXPECT_EQ(journey.Scene(), "BasicWebviewScene");
    EXPECT_TRUE(Page().visible);
}

TEST_F(Actions, AnOpenersScriptRunsInItsPage) {
    bool isPrepared = false;
    BasicWebview::ChangeScene({.url = journey.Server().Url("web/store/"),
                               .javascript = "greet()",
                               .preFadeIn = [&] { isPrepared = true; }});
    journey.Wait(1.5);
    EXPECT_TRUE(isPrepared);
    // The script waits for the page to report that it has loaded.
    Page().Loaded();
    journey.Frame(2);
    EXPECT_THAT(Page().scripts, testing::Contains(HasSubstr("greet()")));
}

TEST_F(Actions, APageThatDoesNotLoadLeavesTheWayBack) {
    // Set before the page is opened, so its first load fails.
    browser->failure = "no network";
    Run("round", R"({"code": "moonlight_letters", "title": "月夜の手紙", "back_id": 2})");
    EXPECT_TRUE(journey.Sees("ページをひらけませんでした"));
    journey.Picture("webview_failed");
    // Cleared on the page itself, because the retry loads the page that is already there.
    Page().failure = "";
    journey.Tap("もう一度");
    journey.Wait(1);
    EXPECT_FALSE(journey.Sees("ページをひらけませんでした"));
    EXPECT_TRUE(Page().visible);
    journey.Tap("_backButton");
    journey.Wait(2);
    EXPECT_EQ(LastRecorded(), "MyPageScene");
}

}  // namespace
