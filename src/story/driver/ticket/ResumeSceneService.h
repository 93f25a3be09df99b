#pragma once

#include "story/driver/ticket/StoryTicket.h"

namespace rosarium {

// Goes on with a reading that was left: what still played or stood on the screen comes back first, then the
// ticket takes over at the saved scene.
class SceneResumeContext : public ICommandProvider {
  public:
    explicit SceneResumeContext(std::shared_ptr<StoryTicket> ticket) : _ticket(std::move(ticket)) {}

    // Takes in what outlives a scene that has been read.
    void UpdateContext(const StoryScene& scene);

    bool OnSelectChoices(const SelectItemValue& selectedItem) override {
        return _ticket->OnSelectChoices(selectedItem);
    }
    void OnAbort(NovelContext& context) override { _ticket->OnAbort(context); }
    std::unique_ptr<INovelCommand> GetCommand(NovelContext& context) override;

  private:
    CommandSequence Prepare();

    std::shared_ptr<StoryTicket> _ticket;
    Option<Scenes::Bgm> _bgm;
    Option<Scenes::Se> _se;
    std::vector<Scenes::AnimationEffect> _animationEffects;
    Option<Scenes::CutIn> _cutIn;
    CommandSequence _commands = Prepare();
};

namespace ResumeSceneService {

// The ticket as it goes on at the saved scene, the lines before it in the backlog. Without a saved scene, or
// with one that the ticket does not hold, it begins at its first. `selectionId` is the answer that the server
// has already.
std::shared_ptr<ICommandProvider> Resume(NovelContext& context, std::shared_ptr<StoryTicket> ticket,
                                         const Option<std::string>& lastSceneCode, Option<int> selectionId);

}  // namespace ResumeSceneService

}  // namespace rosarium
