#pragma once

#include "story/driver/ICommandProvider.h"

namespace rosarium {

// Plays a story: pulls command after command, and lets them run.
class StoryDriver {
  public:
    explicit StoryDriver(const StoryStage& stage) : _context(stage) {}

    NovelContext& Context() { return _context; }
    void SetCommandProvider(std::shared_ptr<ICommandProvider> provider);

    // Once a frame.
    void Update(float deltaTime);

    // A tap on the story: brings hidden windows back, else ends auto mode, else skipping, else what is
    // running.
    void OnPointerDown();
    void SetAbortFlag();
    bool IsBusy() const { return _current || !_context.AsyncCommands.empty(); }
    void DebugToggleSkipMode() { _context.SkipMode = !_context.SkipMode; }

  private:
    void UpdateAsyncCommands();
    void PullCommands();
    void Flush();
    bool FlushAsyncCommands();

    NovelContext _context;
    std::unique_ptr<INovelCommand> _current;
};

}  // namespace rosarium
