/*
 * Plays a ticket again, reports its end and shows what came of it. The first controller takes the
 * ticket from the ReadingModes around it, waits for the story and then for the reply, and passes
 * ticket and result to the CompleteTicket mode or to the mission scene. The second steps through
 * the news in its dialog and returns to the chapters.
 */
#include "collection/replay/CollectionStrategyScene.h"
#include "engine/scene/Description.h"
#include "foundations/LanguageManager.h"
#include "story/catalogue/complete/CompleteScreen.h"
#include "story/catalogue/complete/TicketNews.h"
#include "story/player/PlayStory.h"
#include "ui/OpenScene.h"

namespace rosarium::collection {
namespace {

// A ticket of the route once more: no answer is sent and no place remembered, but its end is reported.
class StrategyStoryPlaySceneController : public Component {
    void Start() override { StartRoutine(Run()); }

    Routine<> Run() {
        ReadingModes& modes = ReadingModes::Around(*this);
        // Held by value, as it is needed again after both waits.
        const MainSceneData ticket = modes.Reading();
        co_await PlayStory(GetNode(), {.TicketCode = ticket.TicketCode});

        Replies replies = co_await CompleteTicket(ticket.TicketCode);
        auto result = CompleteTicketResult::Of(replies);
        if (!result) {
            // A reply without a result leads back to the chapters, unless it carries a notice;
            // then the mode is left alone here.
            if (!replies.HasNotice()) modes.ChangeMode(StorySceneId::ChapterSelect);
        } else if (result->Missions.empty()) {
            modes.Complete(StorySceneId::CompleteTicket, ticket, *result);
        } else {
            OpenScene(MissionRoute, MissionSceneParam::After(ticket, *result));
        }
    }
};
REGISTER_COMPONENT(StrategyStoryPlaySceneController);

// What that ticket has brought, and then back to the chapters.
class StrategyTicketCompleteController : public CompleteScreen {
    const TicketCompleteParam& Read() { return Given<TicketCompleteParam>(); }
    void BackScene() { ReadingModes::Around(*this).ChangeMode(StorySceneId::ChapterSelect); }

    // The plan depends on the result, so the parameter must have been given before this runs.
    ScreenPlan Plan() override {
        return CompleteScreen::Plan()
            .Masters(TicketNews::MastersFor(Read().Result))
            .Packages(TicketNews::PackagesFor(Read().Result));
    }

    void Build(const Replies& replies) override {
        const TicketCompleteParam& read = Read();
        SetupHeader(replies, read.CharaCode, read.ChapterVoiceCharaCode,
                    Localize("CHAPTER_NO", read.Result.ChapterOrderNo));
        // His point of view is offered on the list of chapters.
        TicketNews(*_dialog, _sceneContext, read).Tell(ReadingModes::Around(*this).lovePointMax, [this] {
            BackScene();
        });
        SetupButton();
    }

    void Opened() override { _dialog->Present(); }
    void SetupButton() { SetButtonTitle(_dialog->HasMore() ? "GO_TO_NEXT" : "GO_TO_STORY_LIST"); }

    void OnClickNext() override {
        // Next answers false when nothing is left to show, and that press leaves the screen.
        // Otherwise the title is chosen anew for the step now shown.
        if (!_dialog->Next()) BackScene();
        SetupButton();
    }
};
REGISTER_COMPONENT(StrategyTicketCompleteController);

}  // namespace
}  // namespace rosarium::collection
