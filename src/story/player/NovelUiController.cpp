/*
 * Carries out what the story driver asks of the reading screen: opening windows, setting texts,
 * marking a voice and asking questions. Windows are sized from their text, and the voice icon is
 * placed by the name window and by whether the interface is hidden. Looping tweens and the routine
 * that watches a voice are held in handles, and HideVoiceIcon or OpenPagePrompt stops them. A
 * question is given to DefaultSelectItemController, whose answer closes the windows before it is
 * passed on.
 */
#include "story/player/NovelUiController.h"

#include "engine/layout/Arrangers.h"
#include "engine/layout/Layouts.h"
#include "engine/scene/Description.h"
#include "engine/scene/Game.h"

namespace rosarium {
namespace {

constexpr const char* choicesAppear = "BUILDIN_SE/2010";
constexpr const char* choiceTaken = "BUILDIN_SE/2011";

}  // namespace

REGISTER_COMPONENT(NovelUiController);

void NovelUiController::Describe(Description& d) {
    d.Has(MEMBERS(NovelUiController, _frame, _windows, _window, _message, _nameWindow, _name, _pagePrompt,
                  _voiceIndicator, _voiceIcon, _titleView, _mainTitle, _subTitle, _choicesPlace));
}

// Has to come before the other calls, since sounds and the background colour go through what is
// stored here.
void NovelUiController::Connect(StoryView& view, ISoundSubSystem& sound) {
    _view = view;
    _sound = &sound;
    _windowLayer = std::make_unique<NovelWindow>(*_window);
    view.Layers().Add(*_windowLayer);
}

void NovelUiController::OpenMessageWindow(bool open) {
    // Stands before the early return, so the icon goes even if the window is closed already.
    if (!open) HideVoiceIcon();
    // Without this, opening an open window would fade it in anew from nothing.
    if (open == _window->IsActive()) return;
    _window->SetActive(open);
    if (!open) return;
    _window->Get<Group>()->SetAlpha(0);
    Tween(*_window).Fade(1, 0.16f).Play();
}

// Four lines have room; a window with more grows upwards.
void NovelUiController::SetMessageText(const std::string& message) {
    constexpr float usualHeight = 300, ends = 86;
    _message->SetText(message);
    float text = _message->WantedHeight(_message->GetNode().Size().x);
    // A text of up to 214 keeps the usual 300; one of 240 makes the frame 326 high.
    _frame->SetSizeDelta({_frame->SizeDelta().x, std::max(usualHeight, text + ends)});
}

void NovelUiController::OpenNameWindow(bool open) {
    if (!open) HideVoiceIcon();
    _nameWindow->SetActive(open);
}

void NovelUiController::SetNameText(const std::string& name) {
    constexpr float usualWidth = 300, ends = 100;
    _name->SetText(name);
    // A name up to 200 wide keeps the usual 300; one of 250 makes the window 350 wide.
    _nameWindow->SetSizeDelta(
        {std::max(usualWidth, _name->WantedWidth() + ends), _nameWindow->SizeDelta().y});
}

void NovelUiController::OpenPagePrompt(bool open) {
    if (open == _pagePrompt->IsActive()) return;
    _pagePrompt->SetActive(open);
    _prompting.Stop();
    if (!open) return;
    constexpr float seconds = 1.2f, height = 6;
    // A tween stopped half-way may have left the prompt off its place.
    _pagePrompt->SetAnchoredPosition({});
    _prompting = Tween(*_pagePrompt)
                     .Move({0, -height}, seconds / 2, Ease::InOutSine)
                     .Move({}, seconds / 2, Ease::InOutSine)
                     .Loop()
                     .Play();
}

void NovelUiController::HideUserInterfaces() {
    _windows->SetActive(false);
    // After the switch, because the place depends on whether the interface is hidden.
    PlaceVoiceIcon();
}

void NovelUiController::ShowUserInterfaces() {
    _windows->SetActive(true);
    PlaceVoiceIcon();
}

// --- voices ---

void NovelUiController::ShowVoiceIcon(const std::string& soundName) {
    // Ends the watch over an earlier voice, which would otherwise hide the new icon when that
    // voice stops.
    HideVoiceIcon();
    _voiceIndicator->SetActive(true);
    PlaceVoiceIcon();
    // Fills in three steps: a part of 0 gives 0.5, 0.4 gives 0.75 and 0.7 gives 1. Each step lasts
    // 0.3 seconds.
    auto spread = [icon = _voiceIcon](float part, bool) { icon->SetFilled(0.5f + std::floor(part * 3) / 4); };
    _voicing = Tween(*_voiceIcon).Append(0.9f, spread).Loop().Play();
    _watching = StartRoutine(WatchVoice(soundName));
}

// Beside the name, and in the corner when nothing is to be before the picture.
void NovelUiController::PlaceVoiceIcon() {
    bool besideName = !AreUserInterfacesHidden() && _nameWindow->IsActive();
    float x = besideName ? _nameWindow->SizeDelta().x : 0;
    // Beside a name window 300 wide the icon is at (322, 34). When hidden, an icon 40 high and a
    // frame of 300 give (22, -260).
    float y = AreUserInterfacesHidden() ? _voiceIndicator->Size().y - _frame->Size().y : 34;
    _voiceIndicator->SetAnchoredPosition({22 + x, y});
}

void NovelUiController::HideVoiceIcon() {
    _voiceIndicator->SetActive(false);
    _voicing.Stop();
    _watching.Stop();
}

// The name is taken by value, because the routine runs on after the caller's string may be gone.
Routine<> NovelUiController::WatchVoice(std::string soundName) {
    co_await NextFrame();  // it is played right after it was announced
    co_await Until([&] { return !_sound->IsPlaying(SoundChannelKind::Voice, soundName); });
    // Has to stay the last step, for it stops this very routine.
    HideVoiceIcon();
}

// --- title and choices ---

void NovelUiController::ShowTitleText(const std::string& mainTitle, const std::string& subTitle) {
    _mainTitle->SetText(mainTitle);
    _subTitle->SetText(subTitle);
    // A long title breaks in its middle, not before its last letter.
    constexpr float room = 660, letter = 46;
    float width = _subTitle->WantedWidth(), lines = std::max(1.0f, std::ceil(width / room));
    auto& item = *_subTitle->Get<LayoutItem>();
    // A width of 700 needs two lines, so the item gets 350 + 46 = 396 and not 660. The extra
    // letter leaves room for lines that do not break exactly in half.
    item.width = std::min(room, width / lines + letter);
    // Measured for the width just chosen, so it has to follow it.
    item.height = _subTitle->WantedHeight(item.width);
    _titleView->SetActive(true);
    _titleView->Get<Group>()->SetAlpha(0);
    Tween(*_titleView).Fade(1, 0.8f, Ease::OutSine).Play();
}

bool NovelUiController::OpenSelectItemDialog(const DefaultSelectItemData& texts,
                                             std::function<void(size_t)> onItemSelected) {
    TemplateRef layout = GetGame().Keep<Layouts>().Find("DefaultSelectItemController");
    // Nothing has been changed yet, so the caller can go on as if it had not asked.
    if (!layout) return false;
    HideVoiceIcon();  // the answers take its place
    _choices = layout->Make<DefaultSelectItemController>(*_choicesPlace);
    _choices->SetSelectItemData(texts, [this, onItemSelected](size_t answer) {
        PlaySe(choiceTaken);
        // The line that she has answered is over.
        OpenMessageWindow(false);
        OpenNameWindow(false);
        // Comes after the windows are closed, so that whatever the answer sets off can open them
        // again.
        onItemSelected(answer);
    });
    PlaySe(choicesAppear);
    return true;
}

}  // namespace rosarium
