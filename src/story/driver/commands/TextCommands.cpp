/*
 * Puts a scene's words on the screen: the message with its speaker and voice, the wait before the
 * next scene, the message window and the title card. `Start` sets up the widgets, and `Update`
 * serves the two commands that take time. A message that the text command adds to the backlog is
 * committed when the waiting command is flushed, either by its own timer or from outside.
 */
#include "story/driver/commands/TextCommands.h"

#include "story/driver/commands/SoundCommand.h"

namespace rosarium {

void TextCommand::Start(NovelContext& context) {
    IUiController& ui = context.UiController;
    _row.SpeakerName.ForEach([&](auto& name) { ui.SetNameText(NovelString(name, context.BlackBoard)); });
    ui.OpenNameWindow(_row.SpeakerName.NonEmpty());

    std::string message = NovelString(_row.Text, context.BlackBoard);
    // Built from the finished string and not from the raw row, so that the count of visible
    // letters fits what the window holds.
    _typematic = Typematic(message);
    ui.SetMessageText(message);
    ui.SetVisibleLetters(0);
    ui.OpenPagePrompt(false);
    ui.OpenMessageWindow(!message.empty());

    if (_row.Identity) context.TextLog.Add(_row);
    // Without a voice nothing is stopped here, so the voice of an earlier message may play on.
    if (!_row.VoiceName) {
        ui.HideVoiceIcon();
        return;
    }
    ui.ShowVoiceIcon(*_row.VoiceName);
    context.SoundSystem.Stop(SoundChannelKind::Voice);
    context.SoundSystem.Play(SoundChannelKind::Voice, *_row.VoiceName, false, SoundCommand::FadeOut(0.1f));
}

void TextCommand::Update(NovelContext& context) {
    _typematic.Update(context.DeltaTime, ToFloat(context.SkipMode ? TextSpeed::NoWait : context.Speed));
    context.UiController.SetVisibleLetters(_typematic.NumLetters());
}

void TextCommand::Flush(NovelContext& context) {
    _typematic.Flush();
    context.UiController.SetVisibleLetters(_typematic.NumLetters());
}

void WaitUserInteractionCommand::Start(NovelContext& context) {
    float seconds = context.AutoPagingMode ? AutoPagingWaitSeconds : SkipModeWaitSeconds;
    _wait = DurationFunction(_autoPlayWaitSeconds > 0 ? _autoPlayWaitSeconds : seconds);
    // Turned off on the last scene, which then waits for a tap unless it has a wait time of its
    // own or the player is skipping.
    if (_isLastScene) context.AutoPagingMode = false;
}

void WaitUserInteractionCommand::Update(NovelContext& context) {
    if (!_isBusy) return;
    bool isAutoPlay = _autoPlayWaitSeconds > 0 || context.AutoPagingMode || context.SkipMode;
    context.UiController.OpenPagePrompt(!isAutoPlay);
    if (!isAutoPlay) return;
    // The timer stands still while a voice speaks, so the wait counts from its end; skipping does
    // not listen for it.
    if (!context.SkipMode && context.SoundSystem.IsPlaying(SoundChannelKind::Voice)) return;
    // Looked at first, so that every scene is there for a frame: scenes may lead round in a circle.
    if (_wait.IsFinished()) return Flush(context);
    _wait.Update(context.DeltaTime);
}

void WaitUserInteractionCommand::Flush(NovelContext& context) {
    context.TextLog.Commit();
    context.UiController.OpenPagePrompt(false);
    _isBusy = false;
}

void WindowCommand::Start(NovelContext& context) {
    context.UiController.OpenMessageWindow(_showWindow);
    if (_showWindow) return;
    context.UiController.OpenNameWindow(false);
    context.UiController.OpenPagePrompt(false);
}

void TitleCommand::Start(NovelContext& context) {
    IUiController& ui = context.UiController;
    if (_showTitle == ui.IsTitleTextVisible()) return;
    if (_showTitle) {
        ui.ShowTitleText(NovelString(_mainTitle, context.BlackBoard),
                         NovelString(_subTitle, context.BlackBoard));
    } else {
        ui.HideTitleText();
    }
}

}  // namespace rosarium
