#include "engine/scene/Description.h"
#include "story/catalogue/ReadingModes.h"
#include "story/driver/ticket/ResumeSceneService.h"
#include "story/player/PlayStory.h"

namespace rosarium {
namespace {

// His point of view, a premium or a secret story: the server hears nothing of how it is read.
class SimpleStoryPlayController : public Component {
    void Start() override { StartRoutine(Run()); }

    Routine<> Run() {
        ReadingModes& modes = ReadingModes::Around(*this);
        const MainSceneData story = modes.Reading();
        StoryReading reading{.TicketCode = story.TicketCode};
        reading.GetCommandProvider = [story](auto& context, auto ticket) {
            return ResumeSceneService::Resume(context, ticket, story.SceneCode, story.SelectionId);
        };
        co_await PlayStory(GetNode(), std::move(reading));
        bool isPov = story.StoryKind == StoryKind::Pov;
        modes.Complete(isPov ? StorySceneId::PovCompleteTicket : StorySceneId::PremiumStoryComplete, story);
    }
};
REGISTER_COMPONENT(SimpleStoryPlayController);

}  // namespace
}  // namespace rosarium
