/*
 * Says one line at a time on the voice channel. Each call takes a number from a counter shared by
 * the whole game, and a call that finds the counter moved on gives way to the newer one.
 */
#include "assets/sound/Speak.h"

#include "assets/packages/PackageSet.h"
#include "assets/packages/Packages.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "core/CoreManager.h"

namespace rosarium {
namespace {

struct LinesSaid {
    int count = 0;
};

}  // namespace

Routine<> Speak(Option<Voice> line, Ref<Label> text, Option<SoundFadeSetting> fade) {
    SonarSoundSubSystem& sound = CoreManager::Instance().Sound();
    int& said = Game::Current().Keep<LinesSaid>().count;
    const int number = ++said;
    sound.Stop(SoundChannelKind::Voice);
    if (text) text->SetText(line.Map(&Voice::MessageText).GetOrElse(""));
    if (!line) co_return;
    const std::string name = line->SoundName();
    if (!sound.IsSoundAvailable(name)) co_await PackageSet{PackageVoiceParametric(line->Sheet)}.Load();
    // If calls 4 and 5 overlap, 4 wakes from its load, finds 5 here and leaves without playing.
    if (number != said) co_return;
    line->Play(fade);
    co_await Until([&] { return number != said || !sound.IsPlaying(SoundChannelKind::Voice, name); });
}

}  // namespace rosarium
