/*
 * Hands a sound request to the sound system when its delay is over. Update and Flush both end in
 * HandOver, the first with the command's own fade, the second with none and without waiting. The
 * command is done at that moment, however long the sound goes on.
 */
#include "story/driver/commands/SoundCommand.h"

namespace rosarium {

SoundCommand::SoundCommand(Mode mode, SoundChannelKind kind, std::string sourceName, Fade fade, float delay,
                           bool willLoop)
    : _mode(mode),
      _kind(kind),
      _sourceName(std::move(sourceName)),
      _fade(fade),
      _delay(delay),
      _willLoop(willLoop) {}

std::unique_ptr<SoundCommand> SoundCommand::Play(SoundChannelKind kind, std::string sourceName, Fade fade,
                                                 float delay, bool willLoop) {
    // The constructor is private, out of reach for make_unique.
    return std::unique_ptr<SoundCommand>(
        new SoundCommand(Mode::Play, kind, std::move(sourceName), fade, delay, willLoop));
}

std::unique_ptr<SoundCommand> SoundCommand::Stop(SoundChannelKind kind, std::string sourceName, Fade fade) {
    return std::unique_ptr<SoundCommand>(
        new SoundCommand(Mode::Stop, kind, std::move(sourceName), fade, 0, false));
}

void SoundCommand::Update(NovelContext& context) {
    _delay.Update(context.DeltaTime);
    if (_delay.IsFinished()) HandOver(context, _fade);
}

void SoundCommand::Flush(NovelContext& context) { HandOver(context, std::nullopt); }

void SoundCommand::HandOver(NovelContext& context, const Fade& fade) {
    // Lets only the first call through, so a flush followed by an update does not play the sound
    // twice.
    if (!std::exchange(_isBusy, false)) return;
    ISoundSubSystem& sound = context.SoundSystem;
    if (_mode == Mode::Play) {
        sound.Play(_kind, _sourceName, _willLoop, fade);
        if (_kind == SoundChannelKind::Voice) context.UiController.ShowVoiceIcon(_sourceName);
    } else if (_sourceName.empty()) {
        // A stop passes on only whether it is to be immediate, which is true when there is no
        // fade.
        sound.Stop(_kind, !fade);
    } else {
        sound.Stop(_kind, _sourceName, !fade);
    }
}

}  // namespace rosarium
