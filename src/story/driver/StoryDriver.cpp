/*
 * Plays a story frame by frame. Update runs the commands beside the stream, then the current one,
 * and once that has ended pulls new ones until one holds the stream, none is left or the story
 * pauses. A tap that reaches Flush ends the same commands early, in the same order. Both work on
 * the context's async list and on the one current command.
 */
#include "story/driver/StoryDriver.h"

#include <algorithm>

namespace rosarium {

NovelContext::NovelContext(const StoryStage& stage) : StoryStage(stage) {}
// Stands here because deleting the async commands needs the whole INovelCommand, which
// NovelContext.h only declares.
NovelContext::~NovelContext() = default;

void StoryDriver::SetCommandProvider(std::shared_ptr<ICommandProvider> provider) {
    _context.CommandProvider = std::move(provider);
}

void StoryDriver::Update(float deltaTime) {
    _context.DeltaTime = deltaTime;
    const IUiController& ui = _context.UiController;
    if (!_context.CommandProvider || _context.IsPaused || ui.IsModal() || ui.AreUserInterfacesHidden())
        return;
    // Goes first, so that a waiting WaitAsyncCommand sees the list without what has ended in this
    // frame.
    UpdateAsyncCommands();
    if (_current) _current->Update(_context);
    if (_current && _current->IsBusy()) return;
    _current.reset();
    PullCommands();
}

void StoryDriver::UpdateAsyncCommands() {
    // No command may add to this list from its Update: the vector could move under the loop.
    for (auto& command : _context.AsyncCommands) command->Update(_context);
    std::erase_if(_context.AsyncCommands, [](auto& command) { return !command->IsBusy(); });
}

void StoryDriver::PullCommands() {
    // A paused story has nothing to follow until its screen is seen: neither a sound nor a letter.
    while (!_context.IsPaused) {
        auto command = _context.CommandProvider->GetCommand(_context);
        if (!command) return;
        command->Start(_context);
        command->Update(_context);
        // A command that is done at once lets the next one start in the same frame.
        if (!command->IsBusy()) continue;
        if (!command->IsAsync()) {
            _current = std::move(command);
            return;
        }
        _context.AsyncCommands.push_back(std::move(command));
    }
}

void StoryDriver::OnPointerDown() {
    IUiController& ui = _context.UiController;
    if (ui.IsModal()) return;
    if (ui.AreUserInterfacesHidden()) {
        ui.ShowUserInterfaces();
    } else if (_context.AutoPagingMode) {
        _context.AutoPagingMode = false;
    } else if (_context.SkipMode) {
        _context.SkipMode = false;
    } else {
        Flush();
    }
}

void StoryDriver::Flush() {
    if (_current && !_current->IsFlushable()) return;
    if (FlushAsyncCommands() && _current) _current->Flush(_context);
}

bool StoryDriver::FlushAsyncCommands() {
    auto& commands = _context.AsyncCommands;
    // One command that cannot be flushed keeps all the others from it.
    if (!std::ranges::all_of(commands, [](auto& command) { return command->IsFlushable(); })) return false;
    for (auto& command : commands) {
        command->Flush(_context);
        // A command still busy after its flush shields those behind it and the current one, which
        // then wait for another tap.
        if (command->IsBusy()) break;
    }
    std::erase_if(commands, [](auto& command) { return !command->IsBusy(); });
    return commands.empty();
}

void StoryDriver::SetAbortFlag() {
    if (_context.CommandProvider) _context.CommandProvider->OnAbort(_context);
}

}  // namespace rosarium
