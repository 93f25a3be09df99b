/*
 * Runs one reading, from making the driver to telling how it ended. Play sets up the stage, waits
 * behind the curtain for the first pause, opens, and then waits for the ticket to finish or abort.
 * Meanwhile Update moves the driver on frame by frame, unless a dialog is open, and keeps the bar
 * and the buttons in step with it. The menu can end the reading by setting the abort flag, which
 * Play notices through the ticket.
 */
#include "story/player/StoryPlayer.h"

#include "core/store/UserConfig.h"
#include "engine/input/Input.h"
#include "engine/loop/Loop.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"
#include "platform/Platform.h"
#include "story/player/StorySettingDialogController.h"
#include "story/player/TextLogDialogController.h"
#include "story/view/FlipAnimationLoaderFactory.h"
#include "story/view/StoryImageLoaderFactory.h"
#include "ui/Ask.h"
#include "ui/Curtain.h"

namespace rosarium {

REGISTER_COMPONENT(StoryPlayer);

namespace {

// Gathers the voices of this scene and of those ahead, so that they can be prepared before they
// are due.
std::vector<std::string> VoicesFrom(const StoryTicket& ticket, const StoryScene& scene) {
    StoryResources heard;
    heard.Add(scene);
    for (const StoryScene* next : ScenesAhead(ticket, scene)) heard.Add(*next);
    return heard.Voices;
}

}  // namespace

void StoryPlayer::Describe(Description& d) {
    d.Part("_story", &StoryPlayer::_view)
        .Has(MEMBERS(StoryPlayer, _ui, _bar, _autoModeToggle, _hide, OnTogglePagingMode, HideUserInterfaces,
                     OpenTextLogDialog, OpenSettingDialog));
}

void StoryPlayer::Created() {
    Pace& pace = GetGame().Keep<Pace>();
    // The former setting is kept for Destroyed, which gives it back.
    _hadVerticalSync = std::exchange(pace.verticalSync, true);
}

void StoryPlayer::Destroyed() {
    GetGame().Keep<Pace>().verticalSync = _hadVerticalSync;
    // Update no longer runs to undo it, and the device would stay awake after the story.
    KeepAwake(false);
}

// --- reading ---

Routine<StoryEnd> StoryPlayer::Play(std::shared_ptr<StoryTicket> ticket, std::vector<StoryEffect> effects,
                                    StoryReading reading) {
    // Kept for the whole reading, since ShowMenu needs the exit text and the confirmation much
    // later.
    _reading = std::move(reading);
    _view->Get<FlipAnimationLoaderFactory>()->SetEffectMaster(std::move(effects));
    StoryStage stage = _view->MakeStage(*_ui);
    _ui->Connect(*_view, stage.SoundSystem);
    _driver = std::make_unique<StoryDriver>(stage);

    NovelContext& context = _driver->Context();
    context.SetTextSpeed(UserConfig::StoryTextSpeed.Get());
    context.BlackBoard["NAME"] =
        _reading.GetPlayerName ? _reading.GetPlayerName() : UserConfig::PlayerName.Get();
    auto& provide = _reading.GetCommandProvider;
    // Even with another provider, it is the ticket that tells below when the reading is over.
    _driver->SetCommandProvider(provide ? provide(context, ticket) : ticket);
    auto& images = *_view->Get<StoryImageLoaderFactory>();
    // Wraps the handler that was there and calls it first. It is set before the first co_await,
    // because Update may start a scene as soon as frames go by. The ticket is captured by
    // reference: a shared pointer inside its own handler would keep it alive for ever.
    ticket->OnSceneStart = [&images, &sound = stage.SoundSystem, &ticket = *ticket,
                            told = ticket->OnSceneStart](const StoryScene& scene) {
        told(scene);
        images.Prepare(ticket, scene);
        sound.Prepare(VoicesFrom(ticket, scene));
    };
    stage.SoundSystem.Stop(SoundChannelKind::Bgm);
    if (_reading.OnStart) co_await _reading.OnStart();

    // The first scene pauses by ForceToPause; a ticket that finishes without a pause must not
    // leave the curtain closed.
    co_await Until([&] { return context.IsPaused || ticket->IsFinished(); });
    co_await OpenCurtain();
    UIManager::Instance().InputOK();
    if (_reading.OnOpened && !co_await _reading.OnOpened()) _driver->SetAbortFlag();
    // Cleared before the pause is lifted, so that the following scenes do not stop in the same
    // way.
    ticket->ForceToPause = false;
    context.IsPaused = false;
    co_await Until([&] { return ticket->IsFinished() || ticket->IsAborted(); });
    if (_reading.StopsMusic) stage.SoundSystem.Stop(SoundChannelKind::Bgm);
    co_return ticket->IsAborted() ? StoryEnd::Left : StoryEnd::Finished;
}

void StoryPlayer::Update() {
    if (!_driver) return;
    // Nobody reads on behind a dialog or a notice.
    bool isRead = !_dialog.IsRunning() && !GetGame().Keep<Input>().Only();
    // Without this call the story stands still, its time included.
    if (isRead) _driver->Update(GetGame().Time().Delta());
    bool isAuto = _driver->Context().AutoPagingMode;
    _autoModeToggle->SetOn(isAuto, false);
    KeepAwake(isAuto);
    bool canHide = !_ui->IsModal();  // answers cannot be put aside
    if (_hide->IsInteractable() != canHide) _hide->SetInteractable(canHide);
    // With the interface hidden the bar goes too, except during a question.
    _bar->SetActive(_ui->IsModal() || !_ui->AreUserInterfacesHidden());
}

void StoryPlayer::KeepAwake(bool isAwake) {
    Device& device = *GetGame().Keep<Platform>().device;
    int timeout = isAwake ? Device::neverSleep : Device::systemSleep;
    // Update calls this in each frame, so the device is set only when the value differs.
    if (device.SleepTimeout() != timeout) device.SetSleepTimeout(timeout);
}

// --- what the reader does ---

void StoryPlayer::OnPress(const Touch&) {
    if (_driver) _driver->OnPointerDown();
}

void StoryPlayer::OnTogglePagingMode(bool isOn) { _driver->Context().AutoPagingMode = isOn; }

void StoryPlayer::Open(Routine<> dialog) {
    // One dialog at a time: a request during another is dropped, not queued.
    if (!_dialog.IsRunning()) _dialog = StartRoutine(std::move(dialog));
}

Routine<> StoryPlayer::ShowTextLog() {
    co_await Ask<TextLogDialogController>(
        [this](auto& dialog) { dialog.SetTextLogRows(_driver->Context()); });
}

Routine<> StoryPlayer::ShowMenu() {
    // Starts as TextLog just to enter the loop. After the log is closed the menu is asked again,
    // until another answer comes.
    int answer = StorySettingDialogController::TextLog;
    while (answer == StorySettingDialogController::TextLog) {
        answer = co_await Ask<StorySettingDialogController>(
            [this](auto& dialog) { dialog.SetContext(_driver->Context(), _reading.ExitText); });
        if (answer == StorySettingDialogController::TextLog) co_await ShowTextLog();
    }
    if (answer != StorySettingDialogController::Exit) co_return;
    // Whoever declines goes back to the story as it was.
    if (_reading.ConfirmExit && !co_await _reading.ConfirmExit()) co_return;
    _driver->SetAbortFlag();
}

}  // namespace rosarium
