/*
 * Carries out the commands for background colour, sprite animations and particles. Only the
 * animation has work after Start: it stays busy while its channel loads.
 */
#include "story/driver/commands/FlowCommands.h"

#include <charconv>

#include "engine/base/Log.h"

namespace rosarium {

void BackgroundColorCommand::Start(NovelContext& context) {
    uint32_t rgb = 0;
    const char* end = _color.data() + _color.size();
    auto [read, error] = std::from_chars(_color.data(), end, rgb, 16);
    // The whole text must be hexadecimal: "12G" stops at the G and "#FF8800" at its first sign, so
    // both leave the colour alone.
    if (error == std::errc() && read == end) {
        context.UiController.SetBackgroundColor(Color::Hex(rgb));
    } else {
        LOG_WARNING("{} is no colour", _color);
    }
}

void AnimationCommand::Start(NovelContext& context) {
    if (_animationId) {
        context.AnimationManager.Start(_channelId, *_animationId, _position);
    } else {
        context.AnimationManager.Stop(_channelId);
    }
}

void AnimationCommand::Update(NovelContext& context) {
    // A stop has no id and is never busy.
    _isBusy = _animationId && context.AnimationManager.IsLoading(_channelId);
}

void ParticleCommand::Start(NovelContext& context) {
    if (_particleId) {
        context.ParticleManager.Add(*_particleId);
    } else {
        context.ParticleManager.RemoveAll();
    }
}

}  // namespace rosarium
