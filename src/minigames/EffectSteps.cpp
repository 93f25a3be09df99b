/*
 * Runs a numbered series of motions spread over several animators, with a sound for a step and
 * voices that the motions call. Begin, a tap and a motion's end all meet in Advance, which raises
 * the step number and starts ProcessAnimation for it. That routine waits for the running voice,
 * then shows the step or signals the end.
 */
#include "minigames/EffectSteps.h"

#include "assets/sound/MotionText.h"
#include "assets/sound/SonarSoundSubSystem.h"
#include "assets/sound/Speak.h"
#include "core/CoreManager.h"
#include "engine/scene/Description.h"
#include "minigames/MinigameRules.h"

namespace rosarium::minigames {

REGISTER_COMPONENT(EffectSteps);

// With counts 2 and 3, number 4 leaves 3, which is past root 0; taking off its 2 leaves 1, so the
// step is root 1, animation 1. Number 6 runs past both roots and gives none, as does 0.
Option<EffectStep> EffectStep::At(std::span<const int> counts, int number) {
    int left = number - 1;
    for (size_t root = 0; left >= 0 && root < counts.size(); left -= counts[root++])
        if (left < counts[root]) return EffectStep{root, size_t(left)};
    return {};
}

void EffectSteps::Describe(Description& d) {
    d.Field("roots", &EffectSteps::_roots).Field("counts", &EffectSteps::_counts);
    d.Field("sounds", &EffectSteps::_sounds);
    d.Has(MEMBERS(EffectSteps, OnTapButton, Advance, PlaySound));
}

void EffectSteps::Begin(std::string firstVoice, std::string secondVoice) {
    _firstVoice = std::move(firstVoice);
    _secondVoice = std::move(secondVoice);
    _isRunning = true;
    Advance();
}

// The voice itself goes on over the next step.
void EffectSteps::OnTapButton() {
    _playingVoice.Stop();
    Advance();
}

void EffectSteps::Advance() {
    if (!_isRunning) return;
    ++_currentAnimationPlayNum;
    // Stopped before the next one starts, so that two steps do not wait side by side.
    _comingStep.Stop();
    _comingStep = StartRoutine(ProcessAnimation());
}

Routine<> EffectSteps::ProcessAnimation() {
    if (_playingVoice.IsRunning()) co_await Until([this] { return !_playingVoice.IsRunning(); });

    Option<EffectStep> step = EffectStep::At(_counts, _currentAnimationPlayNum);
    if (!step) {
        // Cleared before the signal, so that a late tap or motion's end can neither advance nor
        // signal again.
        _isRunning = false;
        co_return onEnd();
    }
    Animator& active = Root(step->root);
    for (const Ref<Animator>& root : _roots) {
        root->Stop();
        root->GetNode().SetActive(root.Get() == &active);
    }
    active.Play(step->animation);
    // Step numbers begin at 1, the list at 0. With two sounds and five steps, steps 3 to 5 begin
    // in silence.
    if (_currentAnimationPlayNum <= std::ssize(_sounds)) CallSE(_sounds[_currentAnimationPlayNum - 1]);
}

void EffectSteps::PlaySound(std::string text) {
    Json data = ParseMotionText(std::move(text));
    CallSE(data.GetAsString("se"));

    std::string voice = data.GetAsString("voice");
    if (voice == "1") _voiceCode = _firstVoice;
    if (voice == "2") _voiceCode = _secondVoice;
    // A motion may call a sound alone, and a cue may be empty; then nothing starts that the next
    // step would wait for.
    if (voice.empty() || _voiceCode.empty()) return;
    _playingVoice = StartRoutine(Speak(Voice{.Code = _voiceCode, .Sheet = MinigameConfig::VOICE_SHEET_NAME}));
}

void CallSE(const std::string& seCode) {
    if (seCode.empty()) return;
    std::string name = std::string(MinigameConfig::SE_SHEET_NAME) + "/" + seCode;
    CoreManager::Instance().Sound().Play(SoundChannelKind::Se, name, false);
}

void StopSeAndVoice() {
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Se);
    CoreManager::Instance().Sound().Stop(SoundChannelKind::Voice);
}

}  // namespace rosarium::minigames
