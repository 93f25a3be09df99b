/*
 * Shows queued toasts one at a time. Update waits for the running toast to end, destroys its node
 * and starts the next when the curtain is open. A toast's Run loads its thumbnail, plays the
 * movement and tells the callbacks of its param. The buttons stop the movement early, which lets
 * Run go on to its end and so frees the place for the next toast.
 */
#include "ui/shell/ModelessController.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/layout/Scenes.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "ui/services/ExpireDateThumbnail.h"
#include "ui/services/QVWebViewObject.h"
#include "ui/views/MyPageStatusControl.h"

namespace rosarium {

REGISTER_COMPONENT(Modeless);
REGISTER_COMPONENT(ModelessController);

void Modeless::Describe(Description& d) {
    d.Has(MEMBERS(Modeless, _tumbnailImage, _titleText, _messageText, OnTargetButtonPressed,
                  OnCloseButtonPressed));
}

RoutineHandle Modeless::Show(ModelessParam modelessParam) {
    _param = std::move(modelessParam);
    // Invisible from the start, as loading the thumbnail may take a while before the movement
    // begins.
    GetNode().GetOrAdd<Group>().SetAlpha(0);
    return StartRoutine(Run());
}

Routine<> Modeless::Run() {
    // A loader takes precedence over a Thumbnail that was set directly.
    if (_param.LoadThumbnail) _param.Thumbnail = co_await _param.LoadThumbnail();
    _tumbnailImage->SetSprite(_param.Thumbnail);
    if (!_param.ItemCode.empty()) {
        (void)StartRoutine(ExpireDateThumbnailFactory::Compose(_param.ItemCode, _tumbnailImage->GetNode()));
    }
    _titleText->SetText(_param.Title);
    _messageText->SetText(_param.Message);
    Node& node = GetNode();
    // The layout's own position is the hidden one. With a y of 0 there, the toast rests at -124.
    Vector2 hidden = node.AnchoredPosition(), shown = hidden - Vector2{0, _moveDistance};
    _param.OnShowStart();
    // With the default times this takes 0.3 + 5 + 0.3 = 5.6 seconds.
    _sequence = Tween(node)
                    .Move(shown, _moveDuration, Ease::OutSine)
                    .With()
                    .Fade(1, _moveDuration, Ease::OutSine)
                    .Call(_param.OnShowEnd)
                    .Wait(_param.ShowTimeSec)
                    .Call(_param.OnHideStart)
                    .Move(hidden, _moveDuration, Ease::InSine)
                    .With()
                    .Fade(0, _moveDuration, Ease::InSine)
                    .Play();
    // Goes on after a Stop too, so OnHideEnd is told even when OnShowEnd or OnHideStart was passed
    // over.
    co_await Played(_sequence);
    node.SetActive(false);
    _param.OnHideEnd();
}

void Modeless::OnTargetButtonPressed() {
    // Whoever reads a page stays there.
    if (GetGame().SceneRoot().GetBelow<QVWebViewObject>()) return LOG_INFO("Cancel Modeless Event");
    // Taken out of the param, so a second tap finds nothing to run.
    auto action = std::exchange(_param.OnClick, nullptr);
    _sequence.Stop();
    if (action) action();
}

void Modeless::OnCloseButtonPressed() {
    _sequence.Stop();
    _param.OnClickClose();
}

void ModelessController::Describe(Description& d) {
    d.Field("toast", &ModelessController::_toast)
        .Field("curtain", &ModelessController::_curtain)
        .Has(MEMBERS(ModelessController, _root));
}

void ModelessController::Start() {
    GetGame().Keep<Scenes>().onActiveChanged.Subscribe(*this, [this](auto&, auto&) { KeepOffBalances(); });
    // The subscription tells only of later changes, so the present scene is looked at here.
    KeepOffBalances();
}

// At home the header has no title, but all that the player owns. There a toast comes to rest on the banners.
void ModelessController::KeepOffBalances() {
    constexpr Vector2 onBanners{-84, -98};
    _root->SetAnchoredPosition(GetGame().SceneRoot().GetBelow<MyPageStatusControl>() ? onBanners : Vector2{});
}

// One whose thumbnail cannot be loaded ends early, and holds nobody up.
void ModelessController::Update() {
    if (_showing.IsRunning()) return;
    if (_modeless) _modeless->GetNode().Destroy();
    // Behind the curtain nobody would see the next one.
    bool shows = !_queue.empty() && _curtain->IsOpen();
    // The root is active only while a toast is on it, and becomes so before the toast is made
    // below it.
    if (_root->IsActive() != shows) _root->SetActive(shows);
    if (!shows) return;
    _modeless = _toast->Make<Modeless>(*_root);
    _showing = _modeless->Show(std::move(_queue.front()));
    _queue.pop_front();
}

}  // namespace rosarium
