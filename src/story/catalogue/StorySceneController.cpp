#include "engine/scene/Description.h"
#include "story/catalogue/ReadingModes.h"

namespace rosarium {
namespace {

// The partner's story: its chapters, unless a mission hands a reading or its completion back.
class StorySceneController : public ReadingModes {
    void Start() override {
        const SceneArgument& argument = AppSceneManager::GetArgument();
        if (auto completed = argument.As<TicketCompleteParam>()) {
            chapterVoiceCharaCode = completed->ChapterVoiceCharaCode;
            ChangeMode(StorySceneId::CompleteTicket, *completed);
        } else if (auto reading = argument.As<ChangeToPlaySceneData>()) {
            chapterVoiceCharaCode = reading->chapterVoiceCharaCd;
            ChangeMode(StorySceneId::PlayStory, reading->mainSceneData);
        } else {
            ChangeMode(StorySceneId::ChapterSelect);
        }
    }
};
REGISTER_COMPONENT(StorySceneController);

}  // namespace
}  // namespace rosarium
