/*
 * Gives the touch game timed steps that a tap can cut short: a sound, an effect or a spoken line.
 * Each is an ordinary routine run through Skippable, which watches the input beside it and stops
 * it on a press. Stopping the routine does not undo what it has set going, so the callers tidy up
 * afterwards: they stop the sound, destroy the effect's node or silence the voice.
 */
#include "events/collect/TouchGameSteps.h"

#include <algorithm>

#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "engine/input/Input.h"
#include "engine/layout/Layouts.h"

namespace rosarium::collect {
namespace {

struct EffectRow {
    std::string_view code;
    const char* layout;
    float seconds;
};
using Effects = TouchGameEffectController;
constexpr EffectRow effectRows[] = {{Effects::TitleEffect, "TouchEffectTitle", 1.8f},
                                    {Effects::TitleEffect2, "TouchEffectTitle2", 1.8f},
                                    {Effects::BulkTouchEffect, "TouchEffectBulk", 1.2f},
                                    {Effects::ClearEffect, "TouchEffectClear", 1.8f},
                                    {Effects::CompleteEffect, "TouchEffectComplete", 2.8f}};
constexpr float serifFadeSeconds = 0.2f, voicelessWaitSeconds = 1, spokenWaitSeconds = 2;

Routine<> PlayEffect(Ref<Node> effect, float seconds) {
    effect->Find("emblem")->SetScale(0.6f);
    Tween(*effect->Find("emblem")).Scale(1, 0.45f, Ease::OutBack).Scale(1.05f, seconds).Play();
    Tween(*effect->Find("rays")).Turn(-18 * seconds, seconds + 0.6f, Ease::Linear).Play();
    co_await Played(Tween(*effect).Fade(1, 0.25f).Wait(seconds).Fade(0, 0.3f).Play());
}

// A murmur is shorter than its words take to read.
Routine<> GiveTimeToRead(bool isSpoken) {
    co_await Seconds(isSpoken ? spokenWaitSeconds : voicelessWaitSeconds);
}

Routine<> PlaySeToItsEnd(std::string name) {
    auto& sound = CoreManager::Instance().Sound();
    if (!sound.IsSoundAvailable(name)) co_return;
    sound.Play(SoundChannelKind::Se, name, false);
    co_await Seconds(0.1f);  // all the time that it gets to start
    while (sound.IsPlaying(SoundChannelKind::Se, name)) co_await NextFrame();
}

}  // namespace

REGISTER_COMPONENT(TouchGameEffectController);
REGISTER_COMPONENT(SerifView);

// Looks at the input once a frame while the step runs on the owner. Waiting a frame first keeps
// the press that led here from counting. A press in the very frame in which the step ends still
// gives false, as the input is read before the loop asks again whether the step is running.
Routine<bool> Skippable(Component& owner, Routine<> step) {
    RoutineHandle running = owner.StartRoutine(std::move(step));
    while (running.IsRunning()) {
        co_await NextFrame();
        if (!Game::Current().Keep<Input>().Now().pressed) continue;
        running.Stop();
        co_return false;
    }
    co_return true;
}

Routine<bool> PlaySkippableSe(Component& owner, std::string name) {
    bool hasEnded = co_await Skippable(owner, PlaySeToItsEnd(name));
    if (!hasEnded) CoreManager::Instance().Sound().Stop(SoundChannelKind::Se, name, false);
    co_return hasEnded;
}

void PlayStageBgm(const std::string& name) {
    CoreManager::Instance().Sound().Play(SoundChannelKind::Bgm, name, true,
                                         SoundFadeSetting{SoundFadeKind::FadeInOut, 100, 100});
}

void StopStageBgm() { CoreManager::Instance().Sound().Stop(SoundChannelKind::Bgm); }

Routine<bool> TouchGameEffectController::Show(std::string effectCode, std::string caption) {
    auto row = std::ranges::find(effectRows, effectCode, &EffectRow::code);
    // An unknown code gives the same answer as an effect that ran to its end.
    if (row == std::end(effectRows)) co_return true;
    Ref<Node> effect = GetGame().Keep<Layouts>().Make(row->layout, GetNode());
    effect->Find("caption")->Get<Label>()->SetText(caption);
    bool hasEnded = co_await Skippable(*this, PlayEffect(effect, row->seconds));
    effect->Destroy();
    co_return hasEnded;
}

void SerifView::Describe(Description& d) { d.Has(MEMBERS(SerifView, _serif, _voiceIcon)); }

// The voice is stopped after a tap and after a normal end alike. The fade out is not waited for;
// if another line follows at once, FadeTo stops it before fading in.
Routine<> SerifView::Say(std::string serif, std::string sheet, std::string voiceCode) {
    _serif->SetText(serif);
    co_await Skippable(*this, Show(std::move(sheet), std::move(voiceCode)));
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
    FadeTo(0);
}

// A voice needs both sheet and code. The line stays until the voice and the reading time are both
// over: a voice of 0.8 seconds still holds it for 2, one of 5 seconds for 5.
Routine<> SerifView::Show(std::string sheet, std::string voiceCode) {
    Option<Voice> voice;
    if (!sheet.empty() && !voiceCode.empty()) voice = Voice{.Code = voiceCode, .Sheet = sheet};
    _voiceIcon->SetActive(voice.NonEmpty());
    FadeTo(1);
    co_await Played(_tween);
    co_await All(Speak(voice), GiveTimeToRead(voice.NonEmpty()));
}

void SerifView::FadeTo(float alpha) {
    _tween.Stop();
    _tween = Tween(GetNode()).Fade(alpha, serifFadeSeconds).Play();
}

}  // namespace rosarium::collect
