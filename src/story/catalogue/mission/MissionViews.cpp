/*
 * Draws what a mission for points needs: the orb, the stamina, the buttons and the partner's line.
 * PointsMission::Show passes points and requirement on to GaugeView and chooses the buttons by
 * comparing the same two numbers. GaugeView keeps the percentage from SetRatio, so Rise has to
 * come after it. BalloonView holds one voice and speaks it on a tap or shortly after the start.
 */
#include "story/catalogue/mission/MissionViews.h"

#include <fmt/format.h>

#include <algorithm>

#include "assets/packages/Packages.h"
#include "assets/sound/Speak.h"
#include "foundations/LanguageManager.h"

namespace rosarium {

REGISTER_COMPONENT(GaugeView);
REGISTER_COMPONENT(MinigameButtonView);
REGISTER_COMPONENT(PointsMission);
REGISTER_COMPONENT(BalloonView);

void GaugeView::Describe(Description& d) {
    d.Field("status", &GaugeView::_status);
    d.Has(MEMBERS(GaugeView, _gauge, _ratioView));
}

int GaugeView::PercentOf(int64_t points, int64_t required) {
    // Also keeps a requirement of zero out of the division below.
    if (points >= required || required <= 0) return 100;
    // 250 of 300 gives 83. 2999 of 3000 would be 99.97 and is held at 99, and negative points give
    // 0.
    return int(std::clamp(100.0 * double(points) / double(required), 0.0, 99.0));
}

void GaugeView::SetRatio(int64_t points, int64_t required) {
    _percent = PercentOf(points, required);
    Draw(float(_percent));
    _status->SetText(points < required ? Localize("PARAM_MISSION_LACK", required - points)
                                       : Localize("PARAM_MISSION_CONDITION_SATISFY"));
}

void GaugeView::Rise() {
    // Scales the kept percentage: at 80, a part of 0.5 draws 40.
    auto draw = [this](float part, bool) { Draw(part * float(_percent)); };
    Tween(*this).Append(0.6f, draw, Ease::OutCubic).Play();
}

void GaugeView::Draw(float percent) {
    constexpr float foot = 50, glass = 228;  // of the orb's drawing
    // The foot is always filled, so 0 percent is 50 high, 50 percent 164 and 100 percent 278.
    _gauge->SetSizeDelta({0, foot + glass * percent / 100});
    _ratioView->SetText(std::to_string(int(percent)));
}

void MinigameButtonView::Describe(Description& d) {
    d.Has(MEMBERS(MinigameButtonView, _staminaText, _staminaGauge));
}

void MinigameButtonView::SetStamina(int64_t current) {
    _staminaText->SetText(fmt::format("{}/{}", current, MaximumStamina));
    _staminaGauge->Show(current, MaximumStamina);
}

void PointsMission::Describe(Description& d) {
    d.Has(MEMBERS(PointsMission, _character, _myValue, _requiredValue, _gaugeView, _minigameButtonView,
                  _trainingButtons, _challengeButton));
}

void PointsMission::Show(const std::string& charaCode, int64_t points, int64_t required, int64_t stamina) {
    _character->Show(PackageTextureChara, charaCode + "/portrait/b.png");
    _myValue->SetText(Localize("PARAM_MISSION_PARAM_FORMAT", points));
    _requiredValue->SetText(Localize("PARAM_MISSION_PARAM_FORMAT", required));
    _gaugeView->SetRatio(points, required);
    _minigameButtonView->SetStamina(stamina);
    // Exactly one of the two is active; 300 points of 300 already bring the challenge.
    _trainingButtons->SetActive(points < required);
    _challengeButton->SetActive(points >= required);
}

void BalloonView::Describe(Description& d) { d.Has(MEMBERS(BalloonView, _serif, PlayVoice)); }

void BalloonView::SetVoice(Option<Voice> voice) {
    _voice = std::move(voice);
    // An empty voice hides the balloon and leaves the old text in the label.
    GetNode().SetActive(_voice.NonEmpty());
    if (_voice) _serif->SetText(_voice->MessageText);
}

void BalloonView::PlayVoice() {
    if (_voice) StartRoutine(Speak(_voice));
}

Routine<> BalloonView::PlayVoiceFirst() {
    co_await Seconds(0.5f);
    // Keeps quiet when another voice has begun in that half second. The line is only started here,
    // so this routine ends before it has been spoken.
    if (!Voice::IsPlaying()) PlayVoice();
}

}  // namespace rosarium
