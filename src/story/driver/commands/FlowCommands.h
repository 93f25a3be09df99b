#pragma once

#include "story/driver/INovelCommand.h"
#include "story/driver/effects/IEffect.h"

namespace rosarium {

class PauseCommand : public INovelCommand {
  public:
    void Start(NovelContext& context) override { context.IsPaused = true; }
};

// Waits for all that runs beside the story.
class WaitAsyncCommand : public INovelCommand {
  public:
    bool IsBusy() const override { return _isBusy; }
    void Start(NovelContext&) override {}
    void Update(NovelContext& context) override { _isBusy = !context.AsyncCommands.empty(); }

  private:
    bool _isBusy = true;
};

// The colour behind the pictures, as "RRGGBB".
class BackgroundColorCommand : public INovelCommand {
  public:
    explicit BackgroundColorCommand(std::string color) : _color(std::move(color)) {}
    void Start(NovelContext& context) override;

  private:
    std::string _color;
};

class EffectCommand : public INovelCommand {
  public:
    EffectCommand(std::unique_ptr<IEffect> effect, bool isAsync)
        : _effect(std::move(effect)), _isAsync(isAsync) {}

    bool IsAsync() const override { return _isAsync; }
    bool IsBusy() const override { return _effect->IsBusy(); }
    bool IsFlushable() const override { return _effect->IsFlushable(); }
    void Start(NovelContext& context) override { _effect->Start(context); }
    void Update(NovelContext& context) override { _effect->Update(context); }
    void Flush(NovelContext& context) override { _effect->Flush(context); }

  private:
    std::unique_ptr<IEffect> _effect;
    bool _isAsync;
};

// What comes after it waits, or goes on beside it.
template <class Effect, class... Args>
std::unique_ptr<INovelCommand> SyncEffect(Args&&... args) {
    return std::make_unique<EffectCommand>(std::make_unique<Effect>(std::forward<Args>(args)...), false);
}
template <class Effect, class... Args>
std::unique_ptr<INovelCommand> AsyncEffect(Args&&... args) {
    return std::make_unique<EffectCommand>(std::make_unique<Effect>(std::forward<Args>(args)...), true);
}

// Plays a sprite animation on its channel, or stops the channel when it names none. Busy until the animation
// is there.
class AnimationCommand : public INovelCommand {
  public:
    AnimationCommand(int channelId, Option<std::string> animationId, Vector3 position)
        : _channelId(channelId), _animationId(std::move(animationId)), _position(position) {}

    bool IsAsync() const override { return true; }
    bool IsBusy() const override { return _isBusy; }
    bool IsFlushable() const override { return false; }
    void Start(NovelContext& context) override;
    void Update(NovelContext& context) override;

  private:
    int _channelId;
    Option<std::string> _animationId;
    Vector3 _position;
    bool _isBusy = false;
};

// Lets particles fly, or takes them all away when it names none. For a reading that adds commands of its own
// (StoryReading::GetCommandProvider): a ticket has no field for it.
class ParticleCommand : public INovelCommand {
  public:
    ParticleCommand() = default;
    explicit ParticleCommand(int particleId) : _particleId(particleId) {}
    void Start(NovelContext& context) override;

  private:
    Option<int> _particleId;
};

}  // namespace rosarium
