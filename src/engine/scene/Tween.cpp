/*
 * Plays timed steps over several frames. The building calls lay steps on a timeline; Play moves
 * the tween into shared ownership, lists it with the game and shows its first state. From a later
 * frame on, Tweens::Step passes the frame's time to Advance, which counts rounds and lets RunTo
 * call the steps. Stop, Finish and a throwing step set _ended, and the list drops tweens that are
 * over after its loop.
 */
#include "engine/scene/Tween.h"

#include <algorithm>
#include <numbers>

#include "engine/base/Guarded.h"
#include "engine/scene/Game.h"
#include "engine/view/Group.h"

namespace engine {
namespace {

float EaseIn(int family, float t) {
    switch (family) {
        case 0: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
        case 1: return t * t;
        case 2: return t * t * t;
        default: return t * t * (2.70158f * t - 1.70158f);  // draws back by a tenth before it goes
    }
}

}  // namespace

float Eased(Ease ease, float part) {
    if (ease == Ease::Linear) return part;
    // Past Linear the eases come in threes: in, out, in and out. Value 5 gives index 4, so family
    // 1 and remainder 1: the square, mirrored, which at part 0.5 yields 1 - 0.25 = 0.75.
    int index = static_cast<int>(ease) - 1, family = index / 3;
    switch (index % 3) {
        case 0: return EaseIn(family, part);
        case 1: return 1 - EaseIn(family, 1 - part);
        default: return part < 0.5f ? EaseIn(family, part * 2) / 2 : 1 - EaseIn(family, 2 - part * 2) / 2;
    }
}

Tween& Tween::Append(float seconds, Step step, Ease ease) {
    // With counts for one step. After a step from 0 to 2, With and a step of 3 seconds begin at 0
    // too and make the length 3, where the next one begins.
    float begin = std::exchange(_with, false) && !_steps.empty() ? _steps.back().begin : _length;
    _steps.push_back({begin, seconds, std::move(step), ease});
    _length = std::max(_length, begin + seconds);
    return *this;
}

Tween& Tween::With() {
    _with = true;
    return *this;
}
Tween& Tween::Wait(float seconds) { return Append(seconds, {}); }
Tween& Tween::Call(std::function<void()> action) {
    // With no duration its part is 1 at once, so it is called once a round.
    return Append(0, [action = std::move(action)](float, bool) { action(); });
}
Tween& Tween::Loop(int times) {
    _rounds = times;
    return *this;
}

Ref<Node> Tween::TargetNode() const {
    auto* component = dynamic_cast<Component*>(_target.Get());
    return component ? &component->GetNode() : dynamic_cast<Node*>(_target.Get());
}

Tween& Tween::Fade(float alpha, float seconds, Ease ease) {
    Ref<Node> node = TargetNode();
    return Value<float>([node] { return FadingOf(*node).Alpha(); }, alpha,
                        [node](float a) { FadingOf(*node).SetAlpha(a); }, seconds, ease);
}

Tween& Tween::Move(Vector2 position, float seconds, Ease ease) {
    Ref<Node> node = TargetNode();
    return Value<Vector2>([node] { return node->AnchoredPosition(); }, position,
                          [node](Vector2 p) { node->SetAnchoredPosition(p); }, seconds, ease);
}

Tween& Tween::Scale(float scale, float seconds, Ease ease) {
    Ref<Node> node = TargetNode();
    return Value<Vector3>([node] { return node->Scale(); }, {scale, scale, scale},
                          [node](Vector3 s) { node->SetScale(s); }, seconds, ease);
}

Tween& Tween::Turn(float degrees, float seconds, Ease ease) {
    Ref<Node> node = TargetNode();
    return Value<float>([node] { return node->Rotation().z; }, degrees,
                        [node](float d) { node->SetRotation(d); }, seconds, ease);
}

Tween::Handle Tween::Play() {
    Handle handle;
    _begun = Game::Current().Time().Frame();
    handle._playing = std::make_shared<Tween>(std::move(*this));
    Game::Current().AllTweens().Add(handle._playing);
    // What begins now shows its first state in this very frame.
    handle._playing->Advance(0);
    return handle;
}

void Tween::Advance(float delta) {
    if (IsOver()) return;
    _time += delta;
    RunTo(_time);
    while (!IsOver() && _time >= _length) {
        // A count of 0 never gets here to an end, so the tween repeats until something else ends
        // it.
        _ended = _rounds > 0 && --_rounds == 0;
        if (_ended || _length <= 0) return;
        // The overshoot is kept: with length 1 and time 1.2 the next round starts at 0.2. A length
        // of 0 has returned above, as subtracting it would loop forever.
        _time -= _length;
        for (Timed& step : _steps) step.begun = step.done = false;
        RunTo(_time);
    }
}

void Tween::RunTo(float time) {
    for (Timed& step : _steps) {
        if (IsOver()) return;
        if (step.done || time < step.begin) continue;
        float part = step.seconds > 0 ? std::min(1.0f, (time - step.begin) / step.seconds) : 1;
        // Set before the call, so that a last call which itself uses Finish is not made again by
        // the nested RunTo.
        step.done = part >= 1;
        bool begin = !std::exchange(step.begun, true);
        if (step.step && !Guarded("a tween", [&] { step.step(Eased(step.ease, part), begin); }))
            _ended = true;
    }
}

bool Tween::Handle::IsPlaying() const { return _playing && !_playing->IsOver(); }

void Tween::Handle::Stop() {
    if (_playing) _playing->_ended = true;
}

void Tween::Handle::Finish() {
    if (!IsPlaying()) return;
    // Its calls may begin another one in this very handle.
    auto playing = _playing;
    // Takes each step that is not done to its end in order; rounds still to come are dropped.
    playing->RunTo(playing->_length);
    playing->_ended = true;
}

void Tweens::Step(const Clock& clock) {
    size_t count = _all.size();
    for (size_t i = 0; i < count; ++i) {
        // A step may play another tween and make the list grow, so this holds its own pointer and
        // not a reference into the list.
        auto tween = _all[i];
        // The time of this frame was over before it began.
        if (tween->_begun == clock.Frame()) continue;
        tween->Advance(clock.Delta());
    }
    std::erase_if(_all, [](auto& tween) { return tween->IsOver(); });
}

}  // namespace engine
