/*
 * Closes and opens a curtain with tips on it, and shows a separate sign for running requests. Show
 * and Close leave a direction and a callback with Request; one Fade routine moves the curtain a
 * step per frame towards _status and ends in RunCallbacks. Once the curtain is shut, two more
 * routines start, one for the tips and one that hurries the work behind it.
 * ConnectingDisplayControl counts its Shows and goes with the last Close.
 */
#include "ui/shell/LoadingDisplayControl.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Guarded.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "foundations/Period.h"
#include "foundations/Random.h"
#include "foundations/Record.h"
#include "platform/Platform.h"
#include "ui/InputPause.h"

namespace rosarium {

REGISTER_COMPONENT(LoadingDisplayControl);
REGISTER_COMPONENT(LoadingRing);
REGISTER_COMPONENT(ConnectingDisplayControl);

void LoadingTipsMst::Tips::Read(Fields& fields) {
    fields.Optional(NAMED(start, end));
    // These columns are named otherwise than the fields, so their names are given as text, in the
    // order of the fields.
    fields.Optional("chara_cd, tips_text", charaCd, tipsText);
}

LoadingTipsMst::LoadingTipsMst(std::vector<Tips> all, int64_t timeStamp) : TipsList(std::move(all)) {
    std::erase_if(TipsList, [&](const Tips& tips) {
        return !InPeriod(timeStamp, tips.start, tips.end, PeriodEnd::InsideOrNone);
    });
}

void LoadingDisplayControl::Describe(Description& d) {
    d.Has(MEMBERS(LoadingDisplayControl, _root, _curtain, _tipsBox));
}

void LoadingDisplayControl::Show(Action done, bool showLoading, bool withoutFade) {
    if (withoutFade) _curtain->SetAlpha(1);
    if (withoutFade && showLoading) MoveTipsAlpha(1);
    _showLoading = showLoading;
    MoveTipsAlpha(0);
    Request(FadeStatus::FadeOut, std::move(done));
}

void LoadingDisplayControl::Close(Action done, bool withoutFade) {
    // The curtain is set at once, but the request still goes through Fade, which finds it open on
    // its first pass and runs the callbacks as usual.
    if (withoutFade) {
        _curtain->SetAlpha(0);
        MoveTipsAlpha(-1);
    }
    Request(FadeStatus::FadeIn, std::move(done));
}

void LoadingDisplayControl::Request(FadeStatus status, Action done) {
    // The callbacks are running just now: a request from one of them gets its own callback at once
    // and starts no fade.
    if (_status == FadeStatus::FadeOutEnded || _status == FadeStatus::FadeInEnded) {
        if (done) done();
        return;
    }
    _root->SetActive(true);
    if (done) _callbacks.push_back(std::move(done));
    // A running fade turns round from where it is.
    if (std::exchange(_status, status) == FadeStatus::None) (void)StartRoutine(Fade());
}

Routine<> LoadingDisplayControl::Fade() {
    while (true) {
        float step = GetGame().Time().Delta() / fadeTime;
        bool closing = _status == FadeStatus::FadeOut;
        float alpha = std::clamp(_curtain->Alpha() + (closing ? step : -step), 0.0f, 1.0f);
        _curtain->SetAlpha(alpha);
        // Half as fast again as the curtain: full tips are gone when it is two thirds open.
        if (!closing) MoveTipsAlpha(-1.5f * step);
        if (closing && alpha > 0.9999f) {
            // A routine from an earlier closing may still be waiting, and two would raise the tips
            // at double speed.
            _tipsComing.Stop();
            _tipsComing = StartRoutine(ShowTipsLater());
            (void)StartRoutine(HurryBehind());
            co_return RunCallbacks(FadeStatus::FadeOutEnded);
        }
        if (!closing && alpha < 0.0001f) {
            _root->SetActive(false);
            MoveTipsAlpha(-1);
            co_return RunCallbacks(FadeStatus::FadeInEnded);
        }
        co_await NextFrame();
    }
}

// Whatever one of them does, the others are told, and the curtain moves again.
void LoadingDisplayControl::RunCallbacks(FadeStatus during) {
    _status = during;
    for (Action& done : std::exchange(_callbacks, {})) Guarded("what waited for the curtain", done);
    // Comes last, since Request starts a new fade only from None.
    _status = FadeStatus::None;
}

// A screen starts in steps of a frame each, which need not wait for each other. What takes longer than this
// waits for something else.
Routine<> LoadingDisplayControl::HurryBehind() {
    constexpr double longest = 0.5;
    const Clock& clock = GetGame().Time();
    for (double end = clock.Now() + longest; clock.Now() < end && _curtain->Alpha() >= 1;) {
        GetGame().Keep<Pace>().hurries = true;
        co_await NextFrame();
    }
}

Routine<> LoadingDisplayControl::ShowTipsLater() {
    // A load shorter than this shows no tips, as the curtain is no longer full when the loop is
    // reached.
    co_await Seconds(1);
    while (_curtain->Alpha() >= 1 && _tipsBox->GetAlpha() < 1 && _showLoading) {
        MoveTipsAlpha(GetGame().Time().Delta() / fadeTime);
        co_await NextFrame();
    }
}

void LoadingDisplayControl::MoveTipsAlpha(float by) {
    _tipsBox->SetAlpha(_showLoading ? _tipsBox->GetAlpha() + by : 0);
}

void LoadingDisplayControl::SetLoadingTipsMst(LoadingTipsMst tips) {
    _tips = std::move(tips.TipsList);
    // Chosen anew, as the old index could lie beyond a shorter list.
    if (!_tips.empty()) _tip = Random()() % _tips.size();
}

void LoadingDisplayControl::Update() {
    if (GetGame().Keep<Input>().Now().pressed) ShowLoadingTips();
}

// Any but the present one.
void LoadingDisplayControl::ShowLoadingTips() {
    if (_tips.empty()) return;
    // With 4 tips and index 2 shown, 1 to 3 is added, which gives 3, 0 or 1. With a single tip,
    // max keeps the divisor from being 0 and the tip stays.
    size_t others = std::max<size_t>(_tips.size() - 1, 1);
    _tip = (_tip + 1 + Random()() % others) % _tips.size();
    _tipsBox->SetTip(_tips[_tip].charaCd, _tips[_tip].tipsText);
}

// --- the sign of a request ---

void LoadingRing::Update() {
    constexpr float petal = 30;
    // Twelve steps of 30 degrees in 1.2 seconds: at 0.35 s, floor(3.5) is 3 and the ring stands at
    // -90.
    GetNode().SetRotation(-petal * std::floor(std::fmod(float(GetGame().Time().Now()), 1.2f) * 10));
}

void ConnectingDisplayControl::Describe(Description& d) {
    d.Has(MEMBERS(ConnectingDisplayControl, _root, _background));
}

void ConnectingDisplayControl::Show(bool showBackground) {
    _background->SetActive(showBackground);
    // Further calls only raise the count. The first starts the tween, which shows nothing for 0.4
    // s and is full 0.3 s later, so a quick request passes without a sign.
    if (_shown++ > 0) return;
    _root->SetActive(true);
    FadingOf(*_root).SetAlpha(0);
    _appearing = Tween(*_root).Wait(0.4f).Fade(1, 0.3f).Play();
}

void ConnectingDisplayControl::Update() {
    bool isHeldUp = InputPause::IsHeld() && GetGame().Keep<Platform>().http->IsBusy();
    // Acts on changes alone, so that each Show from here is matched by one Close and the count
    // shared with other callers comes out even.
    if (std::exchange(_isHeldUp, isHeldUp) == isHeldUp) return;
    isHeldUp ? Show(true) : Close();
}

void ConnectingDisplayControl::Close() {
    // A Close without a Show is ignored, so the count does not fall below 0.
    if (_shown == 0 || --_shown > 0) return;
    _appearing.Stop();
    _root->SetActive(false);
}

}  // namespace rosarium
