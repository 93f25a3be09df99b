/*
 * Plays the election event through its page and dialogs: choosing a partner, casting ballots, the
 * rewards that follow and the changes they bring to the stage. Voter adds the steps for choosing a
 * character and a category and leaves the ballot at its confirmation, so a test decides whether to
 * send it. Setups prepare votes, fever or a changed master on the local server before the page
 * opens. The same dialogs are also run with the points of the scenario event, once by a routine
 * without a server request and once from that event's own page.
 */
#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/view/Group.h"
#include "events/shell/BonusPages.h"
#include "events/shell/FamilyScreens.h"
#include "events/shell/VoteDialogs.h"
#include "events/state/EventManager.h"
#include "localgame/Events.h"
#include "story/view/CharacterImage2D.h"
#include "tests/KeepPicture.h"
#include "tests/events/MasterRewriter.h"
#include "tests/journeys/Customer.h"
#include "tests/journeys/Spending.h"
#include "ui/services/BasicWebview.h"
#include "ui/views/TemporaryTextureCapture.h"

namespace {

using namespace rosarium;

struct Voter : Customer {
    using Customer::Customer;

    void Enter() {
        Open("ElectEventMypageScene");
        Wait(1);
    }
    // The name of the figure on the stage; empty when nobody is there.
    std::string Figure() {
        auto* figure = game.SceneRoot().GetBelow<CharacterImage2D>();
        return figure ? figure->Name() : "";
    }
    // In the dialog on top: the page may show the same name.
    void PressChoice(std::string_view name) {
        // Only labels inside a List count, which leaves out the name on the page itself. Later
        // matches replace earlier ones, so the last in the tree is tapped.
        engine::Node* cell = nullptr;
        for (engine::Label* label : game.SceneRoot().GetAllBelow<engine::Label>()) {
            if (label->Text() == name && label->GetNode().GetAbove<List>()) cell = &label->GetNode();
        }
        // Ends this helper before the null cell is used, though not the test that called it.
        ASSERT_TRUE(cell) << name;
        Tap(*cell);
        Wait(0.3);
    }
    void PressCategory(int index) {
        Tap(*Find("_categories")->Get<List>()->CellAt(index));
        Wait(0.3);
    }
    // Up to the confirmation.
    void FillBallot(std::string_view name, int category) {
        // Category and vote go together: the ballot reaches its confirmation only after both, and
        // the caller presses "_yes" or "_no".
        PressChoice(name);
        Press("部門を選ぶ");
        PressCategory(category);
        Press("_choose");
    }
};

// Starts her with the event's master changed by that replacement.
JourneySetup WithVoteMaster(std::string from, std::string to) {
    // The texts are captured by value, because the setup runs after this function has returned and
    // its parameters are gone.
    return {.prepare = [=](localgame::Server& server) {
        MasterRewriter().Rewrite(server, "collect/mst", from, to);
    }};
}

TEST(Vote, ANewcomerIsGuidedAndChoosesHerPartner) {
    Voter voter({.player = "newcomer", .shape = Play::tallPhone});
    voter.Enter();
    // The fallback "?" tells a field that was not sent from one that was sent empty; the
    // newcomer's has to be there and empty.
    EXPECT_EQ(voter.LastAsked("collect/mypage/select").GetAsString("vote_chara_cd", "?"), "");
    // She has chosen nobody, and still somebody stands on the stage.
    EXPECT_NE(voter.Figure(), "");
    voter.Picture("vote-first");
    voter.Press("_nextButton");
    voter.Press("_closeButton");
    EXPECT_TRUE(voter.Find("_itemDescription"));
    voter.Press("_close");

    voter.Press("menu");
    voter.Press("_partner");
    EXPECT_EQ(voter.Find("_selectingCharacterNameText")->Get<engine::Label>()->Text(), "おまかせ");
    voter.PressChoice("ライゴ");
    voter.Picture("vote-partner");
    voter.Press("_decide");
    // The code sent for his name is also the beginning of the figure's name that the stage shows
    // below.
    EXPECT_EQ(voter.LastAsked("collect/mypage/select").GetAsString("vote_chara_cd"), "3");
    voter.Picture("vote-partner-chosen");
    voter.Press("_close");
    voter.Settle();
    voter.Wait(1);
    EXPECT_EQ(voter.Figure(), "3_raigo_court_front");
    EXPECT_FALSE(voter.Find("_nextButton")) << "the guides come once";
    EXPECT_FALSE(voter.Find("_specialPageButton"));
    voter.Picture("vote-page-tall");

    voter.Press("menu");
    voter.Press("_partner");
    voter.PressChoice("おまかせ");
    voter.Press("_decide");
    EXPECT_TRUE(voter.Find("_voiceText"));
    EXPECT_FALSE(voter.Find("_charaImage")) << "nobody knows who it will be";
    voter.Picture("vote-partner-chance");
}

TEST(Vote, ThePageBeginsToComeInBeforeItIsSeen) {
    Voter voter;
    // A part that is not built yet counts as not hidden, so Until goes on waiting for it instead
    // of failing on a null node.
    auto isHidden = [&](const char* part) {
        engine::Node* node = voter.Find(part);
        return node && node->Get<engine::Group>() && node->Get<engine::Group>()->Alpha() == 0;
    };
    // Enter is not used here, since it would wait until the page is there, and the moment before
    // that is the one to look at.
    OpenScene("ElectEventMypageScene");
    EXPECT_TRUE(voter.Until([&] { return isHidden("_statusPanel"); }));
    // The curtain belongs to the lasting root and not to the scene. It must still be down when the
    // panel is already at alpha 0, or she would see the panel vanish first.
    EXPECT_TRUE(voter.game.LastingRoot().Find("_curtain")->IsActiveInTree())
        << "it would be there, go, and come back";
    voter.Settle();
}

TEST(Vote, SheSpendsHerBallotsAndHeShines) {
    Voter voter;
    voter.Enter();
    EXPECT_EQ(voter.Figure(), "1_sorei_court_front");
    voter.Picture("vote-page");

    // Two for another: the fifth of all her votes brings a reward, and the stage stays as it is.
    voter.Press("_goToTouchGameButton");
    voter.PressChoice("シノン");
    EXPECT_FALSE(voter.Find("_decide")->Get<engine::Button>()->IsInteractable()) << "he does not stand";
    // A ballot begins with one vote: minus can't go below that, and plus then makes it two.
    for (auto button : {"minus", "plus"}) voter.Press(button);
    voter.FillBallot("ヨリン", 1);
    voter.Press("_no");
    EXPECT_EQ(voter.Server().Count("collect/item/use"), 0);
    voter.Picture("vote-select");
    // After "_no" the category has to be chosen again, so the button is off until a cell is
    // pressed.
    voter.Press("部門を選ぶ");
    EXPECT_FALSE(voter.Find("_choose")->Get<engine::Button>()->IsInteractable());
    voter.PressCategory(1);
    voter.Picture("vote-category");
    voter.Press("_choose");
    voter.Picture("vote-confirm");
    // The node is looked up once for both taps. The first one turns the input off, so the second
    // may not send another request.
    engine::Node& yes = *voter.Find("_yes");
    voter.Tap(yes);
    EXPECT_FALSE(voter.input.IsOn());
    voter.Tap(yes);
    voter.Wait(1);
    EXPECT_EQ(voter.Server().Count("collect/item/use"), 1);
    EXPECT_TRUE(voter.Sees("「お茶をしたい」部門で\nヨリンに2票を投じました。"));
    // She had 18 ballots and has given two.
    EXPECT_TRUE(voter.Sees("16枚"));
    voter.Picture("vote-result");

    voter.PlaySeen();
    voter.Press("_shareButton");
    voter.PlayUnseen();
    EXPECT_NE(voter.Phone().calls.back().find(
                  "「お茶をしたい」部門でヨリンに2票、投票しました！ #宵月のロザリウム #宵月総選挙"),
              std::string::npos);
    // value() throws if the picture was not written, so a missing file can't pass unnoticed.
    KeepPicture("vote-share", engine::ReadFile(TemporaryTextureCapture::DefaultTexturePath()).value());
    voter.Press("_close");
    EXPECT_TRUE(voter.Sees("投票が5票に届きました"));
    EXPECT_TRUE(voter.Sees("プレゼントから受け取れます。"));
    voter.Press("_next");
    EXPECT_EQ(voter.Figure(), "1_sorei_court_front");

    // All the rest for him.
    voter.Press("_goToTouchGameButton");
    // Pulled to its end, the slider takes all 16 ballots that are left.
    voter.Drag(*voter.Find("_slider"), {300, 0});
    voter.FillBallot("ソレイ", 0);
    voter.Press("_yes");
    Json asked = voter.LastAsked("collect/item/use");
    EXPECT_EQ(asked.GetAsInt("item_count", 0), 16);
    EXPECT_EQ(asked.GetAsString("vote_chara_cd"), "1");
    EXPECT_EQ(asked.GetAsString("vote_category"), "dance");
    voter.Press("_close");
    // The pages come in a fixed order: his letter, his story and his voice, and then the reward
    // for twenty votes, which these sixteen reach on top of the first five.
    EXPECT_TRUE(voter.Sees("ソレイからのお礼"));
    EXPECT_FALSE(voter.Find("_playStoryButton")) << "first his letter";
    voter.Press("_next");
    voter.Picture("vote-reward");
    voter.Press("_playStoryButton");
    // First the vote page has to be gone. Otherwise the next wait would find the old
    // "_playStoryButton" at once and go on before the story had begun.
    voter.Until([&] { return !voter.Find("_goToTouchGameButton"); });
    voter.Until(
        [&] {
            // The condition itself taps the story forward each time it is asked. It stops as soon
            // as the vote page is back, so that no tap falls on the rewards.
            if (!voter.Find("_goToTouchGameButton")) voter.Tap(Play::phone * 0.5f);
            return voter.Find("_playStoryButton");
        },
        600);
    voter.Wait(1);
    voter.Press("_next");
    voter.Picture("vote-reward-voice");
    voter.Press("_next");
    EXPECT_TRUE(voter.Sees("投票が20票に届きました"));
    // The stage keeps the old look until the last reward is closed; only then does he change.
    EXPECT_EQ(voter.Figure(), "1_sorei_court_front");
    voter.Press("_next");
    voter.Wait(2);
    EXPECT_EQ(voter.Figure(), "1_sorei_evening_front");
    EXPECT_TRUE(voter.Find("petals"));
    EXPECT_TRUE(voter.Sees("一票ごとに、名を呼ばれた気がする。\n……もう少し、聞いていたい。"));
    EXPECT_TRUE(voter.Sees("0枚"));
    EXPECT_FALSE(voter.Find("_goToTouchGameButton")->Get<engine::Button>()->IsInteractable());
    voter.Picture("vote-page-risen");

    // His lines go round by themselves.
    voter.Until([&] { return voter.Sees("にぎやかなのは不得手だが、\n君がいるなら、話は別だ。"); }, 20);
}

TEST(Vote, ABonusThatSheWinsIsAdvertisedNoLonger) {
    Voter voter({.prepare = [](localgame::Server& server) {
        server.Change([](localgame::Visit& visit) {
            // 29 votes are already used, so the single ballot below is the thirtieth and wins the
            // crown.
            localgame::Event::Running(visit, localgame::Event::Family::Items).at(1).hers.used = 29;
        });
    }});
    voter.Enter();
    ASSERT_TRUE(voter.Sees("総選挙の小さな王冠"));
    voter.Press("_goToTouchGameButton");
    voter.FillBallot("ヨリン", 1);
    voter.Press("_yes");
    voter.Press("_close");
    voter.Press("_next");
    voter.Wait(1);
    // The crown was the only reward, so one press of "_next" has to be enough.
    EXPECT_FALSE(voter.Find("_next"));
    EXPECT_FALSE(voter.Sees("総選挙の小さな王冠"));
}

TEST(Vote, TheLookRisesWithTheVoteThatReachesIt) {
    Voter voter({.shape = Play::tablet, .prepare = [](localgame::Server& server) {
                     server.Change([](localgame::Visit& visit) {
                         for (auto& event : localgame::Event::Running(visit, localgame::Event::Family::Items))
                             event.hers.votes["1"] = 49;
                     });
                 }});
    voter.Enter();
    EXPECT_FALSE(voter.Find("stars"));
    voter.Press("_goToTouchGameButton");
    voter.FillBallot("ソレイ", 2);
    voter.Press("_yes");
    voter.Press("_close");
    while (voter.Find("_next")) voter.Press("_next");
    // The new look comes after the last reward is closed and takes a moment.
    voter.Wait(2);
    EXPECT_TRUE(voter.Find("stars"));
    voter.Picture("vote-page-tablet");
}

INSTANTIATE_TEST_SUITE_P(Vote, Spends,
                         testing::Values(Spending{.name = "Ballot",
                                                  .scene = "ElectEventMypageScene",
                                                  .taps = {"_goToTouchGameButton", "ヨリン", "_decide",
                                                           "ElectEventVoteCategorySelectCell", "_choose"},
                                                  .button = "_yes",
                                                  .action = "collect/item/use",
                                                  .balance = "nml_016_003"}),
                         Spending::NameOf);

// Her points go to him; the status after that comes when the test says so.
Routine<> VoteWithPoints(ElectEventVoteParam& sent, const bool& isRefreshed) {
    // The event's master has to be there before its row is read, and the files named by the
    // setting before the dialogs that show them.
    co_await EventManager::SetUp(EventFamily::Scenario);
    VoteSetting setting = VoteSetting::Of(Masters::Row<ScenarioEvent>("star_soiree"));
    co_await PackageSet{setting.files.Package()}.Need();
    // Keeps the vote for the test instead of sending it. It has nothing to wait for; co_return is
    // what makes it a routine.
    auto send = [&](const ElectEventVoteParam& vote) -> Routine<> {
        sent = vote;
        co_return;
    };
    // Stands in for the request of the new status and ends when the test sets its flag. Both
    // references belong to the test, which has to outlive the routine.
    auto refresh = [&]() -> Routine<> { co_await Until([&] { return isRefreshed; }); };
    // Of 8,400 points 2,000 are spent, so 6,400 are left to give, the number in the report when
    // the slider is at its end.
    co_await RunVote(setting, {8400, 2000}, send, refresh);
}

TEST(Vote, AVoteWithPointsIsNotSharedAndWaitsForItsStatus) {
    Voter voter;
    ElectEventVoteParam sent;
    bool isRefreshed = false;
    // Started beside the test and not awaited, so the test can work the dialogs while the routine
    // waits for them.
    auto voting = voter.game.AllRoutines().Start(voter.game.SceneRoot(), VoteWithPoints(sent, isRefreshed));
    voter.Wait(1);
    voter.Drag(*voter.Find("_slider"), {300, 0});
    voter.PressChoice("ヨリン");
    voter.Press("_decide");
    voter.Press("_yes");
    EXPECT_EQ(sent.VoteCharaCd, "2");
    EXPECT_TRUE(voter.Sees("ヨリンにときめきを6,400贈りました。"));
    EXPECT_FALSE(voter.Find("_shareButton"));
    voter.Press("_close");
    // Closing the report is not the end: until the status is there the vote goes on and the taps
    // stay off, so she can't vote with points that are already given.
    EXPECT_TRUE(voting.IsRunning());
    EXPECT_FALSE(voter.input.IsOn());
    isRefreshed = true;
    voter.Wait(1);
    EXPECT_FALSE(voting.IsRunning());
    EXPECT_TRUE(voter.input.IsOn());
}

TEST(Vote, TheScenarioEventVotesFromItsFirstPage) {
    Voter voter;
    voter.Open("EventScenarioEventMypageScene");
    voter.Wait(1);
    // Greetings may lie over the page. Ten presses at most, so one that doesn't close can't hold
    // the test forever.
    for (int i = 0; i < 10 && voter.Find("_close"); ++i) voter.Press("_close");
    voter.Press("_voteButton");
    voter.Drag(*voter.Find("_slider"), {300, 0});
    voter.PressChoice("ヨリン");
    for (auto button : {"_decide", "_yes", "_close"}) voter.Press(button);
    EXPECT_EQ(voter.LastAsked("event/parameter/vote").GetAsString("vote_chara_cd"), "2");
    // The slider took all her points, so there is nothing left to vote with.
    EXPECT_FALSE(voter.Find("_voteButton")->Get<engine::Button>()->IsInteractable());
}

TEST(Vote, TheWaysToBallotsShowTheirFever) {
    Voter voter({.prepare = [](localgame::Server& server) {
        server.Change([](localgame::Visit& visit) {
            for (auto& event : localgame::Event::Running(visit, localgame::Event::Family::Items))
                event.StartOwnFever("story", 3600);
        });
    }});
    voter.Enter();
    EXPECT_TRUE(voter.Find("_feverRibbon"));
    voter.Press("_collectItemButton");
    // The fever was started for "story" alone: it shows at the button that leads there, and the
    // minigame's stays without one.
    EXPECT_TRUE(voter.Find("_missionButtonFever"));
    EXPECT_FALSE(voter.Find("_minigameButtonFever"));
    voter.Picture("vote-sources");
    voter.Press("_storyButtonImage");
    voter.ReachScene("StoryScene");
}

TEST(Vote, TheSpecialPageOpensAndLeadsBack) {
    Voter voter;
    voter.Enter();
    voter.Press("_specialPageButton");
    ASSERT_TRUE(voter.ReachScene("BasicWebviewScene") && voter.Settle());
    auto page = AppSceneManager::GetArgument().As<BasicWebviewParam>();
    // Only the beginning and the end of the address are compared, so the test doesn't depend on
    // the host.
    EXPECT_TRUE(page->url.starts_with("http") && page->url.ends_with("/moon_vote/special/index.html"));
    EXPECT_EQ(page->title, "特設ページ");
    voter.Press("_backButton");
    EXPECT_TRUE(voter.ReachScene("ElectEventMypageScene"));
}

TEST(Vote, EarnedBonusesComeInTheirOrder) {
    Voter voter;
    voter.Enter();
    const ElectEvent& event = voter.game.SceneRoot().GetBelow<ElectEventScene>()->Event();
    // The reply's order is not the pages' order: its first list holds the repeated reward, which
    // is expected last. The code "unknown" gives no page, the moon group's single bonus gives
    // three, and the early bonus comes twice because two lists name it.
    Json reply = Json::Parse(R"({"collect_modal": {
        "collection_bonus_list": [{"collect_bonus_cd": "vote_again"}, {"collect_bonus_cd": "unknown"}],
        "bonus_list": [{"bonus_cd": "vote_for_all"}, {"bonus_cd": "vote_early", "count": 3}],
        "touch_bonus": [{"touch_bonus_cd": "vote_group_moon"}],
        "vote_bonus": [{"bonus_cd": "vote_early"}]}})");
    std::vector<std::string> titles;
    for (const EventBonusItem& bonus : GetNormalBonuses(event, reply)) titles.push_back(bonus.Title);
    EXPECT_EQ(titles,
              (std::vector<std::string>{"早期投票ボーナス", "みんなの応援", "月組の応援", "月組の応援",
                                        "月組の応援", "早期投票ボーナス", "投票200票からのくり返し報酬"}));
}

TEST(Vote, ThePageWorksWithoutLooksOrCategories) {
    // The first case hides the list of looks, the second lets the looks begin at seven votes
    // instead of none, and the third takes the categories away. Only without any looks is the
    // stage empty.
    struct {
        const char *from, *to;
        bool hasFigure;
    } masters[] = {{"\"mypage_list\"", "\"unread\"", false},
                   {"\"from\":0", "\"from\":7", true},
                   {"\"vote_category_list\"", "\"unread\"", true}};
    for (auto& [from, to, hasFigure] : masters) {
        // Names the case in each failure of this round, as the checks are the same for all three.
        SCOPED_TRACE(from);
        Voter voter(WithVoteMaster(from, to));
        voter.Enter();
        EXPECT_EQ(voter.Figure() != "", hasFigure);
        voter.Press("_voiceMessage");
        voter.Press("_goToTouchGameButton");
        voter.PressChoice("エイト");
        voter.Press("_decide");
        // With categories the dialog has moved on to them, and the case ends there. Without them
        // "_decide" leads straight to the confirmation, whose text then names no category.
        if (voter.Find("_categories")) continue;
        EXPECT_TRUE(voter.Sees("エイトに1票を投じます。\nよろしいですか？"));
    }
}

}  // namespace
