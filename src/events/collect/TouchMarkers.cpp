/*
 * Scatters pulsing markers over a stage and takes them away again. A press makes the marker report
 * to its controller, which remembers it and raises OnTouchEvent. The touched marker goes only when
 * RemoveTouched is called, so the listener decides whether the touch counts.
 */
#include "events/collect/TouchMarkers.h"

#include <cmath>
#include <numbers>

#include "engine/layout/Layouts.h"
#include "engine/scene/Tween.h"
#include "foundations/Random.h"

namespace rosarium::collect {

REGISTER_COMPONENT(TouchMarker);
REGISTER_COMPONENT(TouchMarkerController);

void TouchMarker::Describe(Description& d) { d.Has(MEMBERS(TouchMarker, _image, _particle)); }

void TouchMarker::Start() {
    _radian = std::uniform_real_distribution(0.0f, std::numbers::pi_v<float>)(Random());
    _velocity = std::uniform_real_distribution(2.4f, 3.6f)(Random());
}

void TouchMarker::Update() {
    if (_isDying) return;
    _radian = std::fmod(_radian + GetGame().Time().Delta() * _velocity, 2 * std::numbers::pi_v<float>);
    float swell = (std::sin(_radian) + 1) / 2;
    _image->GetNode().SetScale(std::lerp(0.8f, 1.1f, swell));
    _image->SetAlpha(std::lerp(0.85f, 1.0f, swell));
}

void TouchMarker::OnPress(const engine::Touch&) {
    if (!_isDying) GetNode().GetAbove<TouchMarkerController>()->NotifyMarkerTouch(*this);
}

void TouchMarker::DestroySelf(bool cancelEffect) {
    // Set first, so that Update no longer writes scale and alpha against the closing tween and
    // further presses are ignored.
    _isDying = true;
    if (cancelEffect) return GetNode().Destroy();
    Tween(GetNode()).Fade(0, 0.5f).With().Scale(2, 0.5f).Call([this] { GetNode().Destroy(); }).Play();
}

void TouchMarkerController::RestoreMarkers(const std::vector<CollectEvent::Marker>& places, int count,
                                           const SpriteRef& icon) {
    // A negative count is raised to 0 before the cast, as it would become a huge number in size_t.
    for (const CollectEvent::Marker& place : Sample(places, size_t(std::max(count, 0)))) {
        auto& marker = GetGame().Keep<Layouts>().Make<TouchMarker>("TouchMarker", GetNode());
        if (icon) marker.SetIcon(icon);
        marker.GetNode().SetAnchoredPosition({place.x, place.y});
        marker.GetNode().SetRotation(place.rotation);
        _markers.emplace_back(marker);
    }
}

void TouchMarkerController::UpdateMarkerEffect(bool isLast) {
    if (!isLast) return;
    for (const Ref<TouchMarker>& marker : _markers) marker->ShowLastEffect();
}

void TouchMarkerController::NotifyMarkerTouch(TouchMarker& marker) {
    // Stored before the signal, since a listener may call RemoveTouched straight away.
    _touched = marker;
    OnTouchEvent();
}

void TouchMarkerController::RemoveTouched(const std::string& effectCode) {
    // Nothing erased means that the marker is already gone from the list, so a second call plays
    // no second effect. Below, _touched can still give the position, as its node stays for the
    // half second of the fade.
    if (!std::erase_if(_markers, [&](auto& marker) { return marker.Get() == _touched.Get(); })) return;
    _touched->DestroySelf(false);
    if (effectCode.empty()) return;
    Ref<Node> effect = GetGame().Keep<Layouts>().Make("TouchGameMarkerEffect", GetNode());
    effect->SetAnchoredPosition(_touched->GetNode().AnchoredPosition());
    if (Node* pattern = effect->Find(effectCode)) pattern->SetActive(true);
    Tween(*effect).Wait(1.6f).Call([effect] { effect->Destroy(); }).Play();
}

void TouchMarkerController::Remove(int removeCount, bool cancelEffect) {
    for (; removeCount > 0 && !_markers.empty(); --removeCount) {
        _markers.back()->DestroySelf(cancelEffect);
        _markers.pop_back();
    }
}

}  // namespace rosarium::collect
