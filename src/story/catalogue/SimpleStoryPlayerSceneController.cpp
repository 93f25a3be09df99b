#include "engine/scene/Description.h"
#include "story/player/PlayStory.h"
#include "ui/OpenScene.h"
#include "ui/SceneArguments.h"

namespace rosarium {
namespace {

// A story outside the chapters: nothing is paid for it, and nothing is remembered.
class SimpleStoryPlayerSceneController : public Component {
  protected:
    void Start() override { (void)StartRoutine(Run()); }

  private:
    Routine<> Run() {
        // Without an argument there is no such story, and the title comes back.
        auto given = AppSceneManager::GetArgument().As<SimpleStoryParam>();
        SimpleStoryParam story = given ? *given : SimpleStoryParam{};
        co_await PlayStory(GetNode(), {.TicketCode = story.storyTicketCode});
        story.doneCallback ? story.doneCallback() : OpenScene("MyPageScene");
    }
};
REGISTER_COMPONENT(SimpleStoryPlayerSceneController);

}  // namespace
}  // namespace rosarium
