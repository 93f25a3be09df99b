/*
 * Declares the command that starts or stops sounds. Play and Stop are the way to make one, as the
 * constructor is private; the command then holds its name, fade and delay until it hands them
 * over, once.
 */
#pragma once

#include "story/driver/Easing.h"
#include "story/driver/INovelCommand.h"

namespace rosarium {

// Plays a sound after a while, or stops one: with its fade, or at once when it has none.
class SoundCommand : public INovelCommand {
  public:
    using Fade = Option<SoundFadeSetting>;
    static constexpr float StopSpeed = 0.2f;  // where nothing else is said

    static Fade FadeIn(float seconds) {
        return SoundFadeSetting{SoundFadeKind::FadeInOnly, Milliseconds(seconds)};
    }
    static Fade FadeOut(float seconds) {
        return SoundFadeSetting{SoundFadeKind::FadeOutOnly, 0, Milliseconds(seconds)};
    }
    static Fade FadeInOut(float secondsIn, float secondsOut) {
        return SoundFadeSetting{SoundFadeKind::FadeInOut, Milliseconds(secondsIn), Milliseconds(secondsOut)};
    }

    // Unless told otherwise a sound gets a fade of the kind FadeOutOnly, with 0 milliseconds in
    // and 200 out.
    static std::unique_ptr<SoundCommand> Play(SoundChannelKind kind, std::string sourceName,
                                              Fade fade = FadeOut(StopSpeed), float delay = 0,
                                              bool willLoop = false);
    // Without a name the whole channel.
    static std::unique_ptr<SoundCommand> Stop(SoundChannelKind kind, std::string sourceName,
                                              Fade fade = FadeOut(StopSpeed));

    // With a delay it runs beside the stream, so the story does not stand still until the sound is
    // due.
    bool IsAsync() const override { return _delay.Length > 0; }
    bool IsBusy() const override { return _isBusy; }
    // Nothing to do yet: the driver calls Update right after Start, in the same frame.
    void Start(NovelContext&) override {}
    void Update(NovelContext& context) override;
    void Flush(NovelContext& context) override;

  private:
    enum class Mode { Play, Stop };

    SoundCommand(Mode mode, SoundChannelKind kind, std::string sourceName, Fade fade, float delay,
                 bool willLoop);
    // Cuts off fractions, so less than a thousandth of a second becomes 0.
    static int Milliseconds(float seconds) { return static_cast<int>(seconds * 1000); }
    void HandOver(NovelContext& context, const Fade& fade);

    Mode _mode;
    SoundChannelKind _kind;
    std::string _sourceName;
    Fade _fade;
    DurationFunction _delay;
    bool _willLoop;
    // True from the beginning, since HandOver does its work only while this is set.
    bool _isBusy = true;
};

}  // namespace rosarium
