#include <gtest/gtest.h>

#include "events/scenario/story/ChapterRow.h"
#include "foundations/LanguageManager.h"
#include "localgame/Events.h"
#include "tests/journeys/RouteReader.h"
#include "tests/journeys/SceneSample.h"
#include "ui/ForemostCanvasController.h"

namespace {

void PutAtLoveMission(localgame::Server& server) {
    server.SetData(localgame::Endpoint::User, "event/story/nextticket",
                   R"({"mission_cd": "lantern_sorei_love", "required_b_parameter": 600})");
}

const SceneSample invitationSample{"EventScenarioEventTopScene", {}, {.player = "newcomer"}};
const SceneSample loveMissionSample{"EventScenarioEventMissionScene", {}, {.prepare = PutAtLoveMission}};

struct SoireeGuest : RouteReader {
    SoireeGuest()
        : RouteReader([](localgame::Visit& visit) {
              localgame::Event::Running(visit, localgame::Event::Family::Scenario).at(0).hers = {};
          }) {}

    void Step(std::string_view button) {
        Press(button);
        Wait(1);
        Settle();
    }
    void CloseDialogs() {
        for (int i = 0; i < 5 && rosarium::ForemostCanvasController::Instance().IsActiveChildren(); ++i) {
            rosarium::ForemostCanvasController::Instance().DestroyAllChild();
            Wait(1);
        }
    }
    void ReadUntil(std::string_view button, std::string_view sign) {
        ReadOn(button);
        Until([&] { return Find(sign) || Shown<rosarium::DefaultSelectItemController>(); }, 120);
        if (!Find(sign)) Answer(0);
        Until([&] { return Find(sign); }, 120);
        Settle();
    }
};

TEST(ScenarioJourney, FromTheInvitationThroughTheLoveMissionToAnEpilogue) {
    SoireeGuest her;
    her.Open("EventScenarioEventMypageScene");
    her.Wait(1);
    her.CloseDialogs();
    her.Picture("scenario-1-top");
    her.Step("_entryButton");
    her.Picture("scenario-2-partner");
    her.Step("彼と過ごす");
    her.Step("_yes");
    EXPECT_TRUE(her.Sees("参加ボーナス"));
    her.CloseDialogs();
    her.Picture("scenario-3-mypage");
    her.Step("物語を読む");
    her.Picture("scenario-4-list");
    her.ReadUntil("_prompt", "つづきを読む");
    her.ReadUntil("つづきを読む", "_clickTarget");
    her.Step("_clickTarget");
    her.CloseDialogs();
    her.Picture("scenario-5-mission");
    EXPECT_FALSE(her.Find("_challengeButton"));

    her.Step(rosarium::Localize("PARAM_MISSION_ITEM"));
    her.Step("_button");
    her.Step("_yes");
    her.Step("ミッションへ");
    EXPECT_TRUE(her.Sees("100 pt"));
    EXPECT_FALSE(her.Find("_clickTarget"));
    her.Server().Change([](localgame::Visit& visit) { visit.Apply("nml_008_002", 1); });
    her.Open("EventScenarioEventMissionScene");
    her.Step("_challengeButton");
    her.Step("_next");
    her.Step("物語の一覧へ");
    her.ReadUntil("_prompt", "物語の一覧へ");
    her.Step("物語の一覧へ");
    her.Step("_prompt");
    her.Picture("scenario-6-fork");
    her.Step("_a");
    her.Step("この結末へ");
    her.ReadUntil("_yes", "次へ");
    her.Picture("scenario-7-complete");
    her.LeaveCompletion("エピローグへ");
    her.Picture("scenario-8-epilogue");
    her.Step("_purchase");
    her.Step("_yes");
    her.Step("_last");
    EXPECT_TRUE(her.Find("_purchased"));
}

TEST(ScenarioChapters, AreCurrentClearedOrCovered) {
    const struct {
        const char *branch, *begun;
        int ticket;
        std::string states;  // of chapters 1 and 2 and endings a and b: current, cleared (x) or covered
    } cases[] = {{"0", "0", 1, "C---"}, {"0", "1", 2, "C---"}, {"0", "1", 1, "xC--"},
                 {"0", "2", 2, "xC--"}, {"b", "3", 1, "xx-C"}, {"0", "none", 1, "C---"}};
    for (const auto& [branch, begun, ticket, states] : cases) {
        rosarium::scenario::UserStatus status;
        status.route_type = branch;
        status.story_status = begun;
        std::string found;
        for (auto [number, type] : {std::pair{1, ""}, {2, ""}, {3, "a"}, {3, "b"}}) {
            auto state =
                rosarium::scenario::ChapterState::Of({.story_num = number, .route_type = type}, status, ticket);
            found += state.isCurrent ? 'C' : state.isCleared ? 'x' : '-';
        }
        EXPECT_EQ(found, states) << branch << " " << begun << " " << ticket;
    }
}

}  // namespace
